using Dravo.Engine.Style;
using Dravo.Engine.Text;

namespace Dravo.Engine.Ui;

/// <summary>Lays out texts in design pixels. Needs no window and no drawing board, so that layouts are the same everywhere.</summary>
public static class TextMeasure
{
    /// <summary>Texts that count up would fill the memory.</summary>
    private const int MostTexts = 20_000;

    private static readonly TextShaper s_shaper = new(new FontBook());
    private static readonly LineBreaker s_breaker = new(s_shaper);
    private static readonly TextLayouter s_layouter = new(s_shaper, s_breaker);
    private static int s_count;

    public static TextBlock Lay(string markup, TextStyle style, TextRoom room)
    {
        if (++s_count > MostTexts)
        {
            s_count = 0;
            s_breaker.Clear();
            s_shaper.Clear();
        }
        return s_layouter.Lay(markup, style, room);
    }
}
