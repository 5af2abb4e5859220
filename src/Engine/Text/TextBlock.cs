using Dravo.Engine.Style;

namespace Dravo.Engine.Text;

/// <summary>A line with its place in the block. X and the base line count from the block's upper left corner.</summary>
/// <param name="Start">Number of its first letter in the whole text.</param>
public readonly record struct PlacedLine(ShapedText Shaped, int Start, float X, float BaseLine, float Width);

/// <summary>
/// A text with markup, measured and broken into lines. Make one when the text changes and keep it:
/// drawing it costs no more than its letters.
/// </summary>
/// <param name="Style">The style that was asked for; its size may have shrunk.</param>
public sealed record TextBlock(MarkedText Text, TextStyle Style, IReadOnlyList<PlacedLine> Lines, float Width, float Height)
{
    /// <summary>The address of the link at a point of the block.</summary>
    public string? LinkAt(float x, float y)
    {
        if (Text.Spans.Count == 0)
        {
            return null;
        }
        foreach (PlacedLine line in Lines)
        {
            bool isInLine = y >= line.BaseLine - Style.Size * 1.1f && y < line.BaseLine + Style.Size * 0.35f;
            if (isInLine && x >= line.X && x <= line.X + line.Width)
            {
                return FindLink(line, x - line.X);
            }
        }
        return null;
    }

    private string? FindLink(PlacedLine line, float x)
    {
        PlacedGlyph[] glyphs = line.Shaped.Glyphs;
        for (int i = glyphs.Length - 1; i >= 0; i--)
        {
            if ((glyphs[i].X + i * Style.Tracking) * Style.Size <= x)
            {
                return Text.SpanAt(line.Start + glyphs[i].Letter).Link;
            }
        }
        return null;
    }
}
