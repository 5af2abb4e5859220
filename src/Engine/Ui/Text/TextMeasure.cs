using Dravo.Engine.Style;
using Dravo.Engine.Text;

namespace Dravo.Engine.Ui;

/// <summary>Lays out texts in design pixels. Needs no window and no drawing board, so that layouts are the same everywhere.</summary>
public static class TextMeasure
{
    /// <summary>Texts that count up would fill the memory.</summary>
    private const int MostTexts = 20_000;

    private static readonly FontBook s_fonts = new();
    private static readonly TextShaper s_shaper = new(s_fonts);
    private static readonly TextLayouter s_layouter = new(s_shaper);
    private static int s_count;

    public static TextBlock Lay(string markup, TextStyle style, TextRoom room)
    {
        if (++s_count > MostTexts) Forget();
        return s_layouter.Lay(markup, style, room);
    }

    /// <summary>A text in a field: what the player types is no markup.</summary>
    public static TextBlock LayTyped(string text, TextStyle style, float width)
    {
        if (++s_count > MostTexts) Forget();
        return s_layouter.LayTyped(text, style, width);
    }

    /// <summary>Texts that are laid from now on use its letter forms.</summary>
    /// <param name="code">Short code like "ja" or "zh-tw".</param>
    public static void ChooseLanguage(string code)
    {
        if (s_fonts.Language == code) return;
        s_fonts.Choose(code);
        Forget();
    }

    private static void Forget()
    {
        s_count = 0;
        s_shaper.Clear();
    }
}
