using Dravo.Engine.Style;
using Dravo.Engine.Text;

namespace Dravo.Engine.Ui;

/// <summary>Widths and line breaks in design pixels. Needs no window and no drawing board, so that layouts are the same everywhere.</summary>
public static class TextMeasure
{
    /// <summary>Texts that count up would fill the memory.</summary>
    private const int MostTexts = 20_000;

    private static readonly TextShaper s_shaper = new(new FontBook());
    private static readonly LineBreaker s_breaker = new(s_shaper);
    private static int s_count;

    public static float Width(string line, in TextStyle style)
    {
        if (line.Length == 0) return 0;
        if (++s_count > MostTexts) Forget();
        ShapedText shaped = s_shaper.Shape(line, style.Weight);
        return (shaped.Width + style.Tracking * Math.Max(0, shaped.Glyphs.Length - 1)) * style.Size;
    }

    public static string[] Break(string text, in TextStyle style, float width) => s_breaker.Break(text, style, width);

    private static void Forget()
    {
        s_count = 0;
        s_breaker.Clear();
        s_shaper.Clear();
    }
}
