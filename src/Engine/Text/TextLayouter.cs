using System.Globalization;
using Dravo.Engine.Drawing;
using Dravo.Engine.Style;

namespace Dravo.Engine.Text;

/// <summary>Fits texts into their places.</summary>
public sealed class TextLayouter(TextShaper shaper)
{
    /// <summary>From the top of a line to its base line, in type sizes; puts capitals into the middle of the line.</summary>
    private const float Ascent = Canvas.LineHeight / 2 + 0.355f;

    /// <summary>Smaller letters can't be read, so the rest is cut.</summary>
    private const float SmallestSize = 6;

    private const int ShrinkSteps = 6;

    /// <summary>Tells that the text goes on where there is no room for it.</summary>
    private const string More = "…";

    private readonly LineBreaker _breaker = new(shaper);

    public TextBlock Lay(string markup, TextStyle style, TextRoom room)
    {
        MarkedText text = MarkedText.Parse(markup);
        TextBlock block = LayOnce(text, style, room);
        return room.Overflow == TextOverflow.Shrink && !Fits(block, room) ? Shrink(text, style, room) : block;
    }

    /// <summary>A text as the player types it: brackets are no markup, and spaces count at the end of a line, too.</summary>
    /// <param name="width">0 keeps it in one line.</param>
    public TextBlock LayTyped(string text, TextStyle style, float width)
    {
        List<TextLine> lines = _breaker.FindLines(text, style, width > 0 ? width : float.MaxValue);
        for (int i = 0; i < lines.Count; i++)
        {
            int end = i + 1 < lines.Count ? lines[i + 1].Start : text.Length;
            if (i + 1 < lines.Count && end > lines[i].Start && text[end - 1] == '\n')
            {
                end--;
            }
            lines[i] = lines[i] with { Length = end - lines[i].Start };
        }
        return Place(new MarkedText(text, []) { IsWritten = true }, style, lines, default);
    }

    /// <summary>Halves the span between a size that fits and one that does not.</summary>
    private TextBlock Shrink(MarkedText text, TextStyle style, TextRoom room)
    {
        (float fitting, float tooLarge) = (MathF.Min(style.Size, SmallestSize), style.Size);
        TextBlock best = LayOnce(text, style with { Size = fitting }, room);
        for (int i = 0; i < ShrinkSteps; i++)
        {
            float size = (fitting + tooLarge) / 2;
            TextBlock attempt = LayOnce(text, style with { Size = size }, room);
            if (Fits(attempt, room))
            {
                (best, fitting) = (attempt, size);
            }
            else
            {
                tooLarge = size;
            }
        }
        return best;
    }

    private static bool Fits(TextBlock block, TextRoom room)
    {
        return (room.Width <= 0 || block.Width <= room.Width + 0.01f)
            && (room.Height <= 0 || block.Height <= room.Height + 0.01f)
            && (room.MostLines == 0 || block.Lines.Count <= room.MostLines);
    }

    private TextBlock LayOnce(MarkedText text, TextStyle style, TextRoom room)
    {
        bool isOneLine = room.MostLines == 1 || (room.Overflow == TextOverflow.Shrink && room.Height < style.Size * Canvas.LineHeight * 1.9f);
        float breakWidth = isOneLine || room.Width <= 0 ? float.MaxValue : room.Width;
        List<TextLine> lines = _breaker.FindLines(text.Plain, style, breakWidth);
        bool isCut = DropHiddenLines(lines, style.Size * Canvas.LineHeight + room.Spacing, room);
        return Place(text, style, lines, room, isCut);
    }

    private TextBlock Place(MarkedText text, TextStyle style, List<TextLine> lines, TextRoom room, bool isCut = false)
    {
        float step = style.Size * Canvas.LineHeight + room.Spacing;
        float width = 0;
        PlacedLine[] placed = new PlacedLine[lines.Count];
        for (int i = 0; i < placed.Length; i++)
        {
            string line = text.Plain.Substring(lines[i].Start, lines[i].Length);
            if (isCut && i == placed.Length - 1) line = BreakOff(line, style, room.Width, text.IsWritten);
            ShapedText shaped = shaper.Shape(line, style.Weight, text.IsWritten);
            float lineWidth = WidthOf(shaped, style);
            placed[i] = new PlacedLine(shaped, lines[i].Start, 0, i * step + style.Size * Ascent, lineWidth);
            width = MathF.Max(width, lineWidth);
        }
        for (int i = 0; i < placed.Length; i++)
        {
            placed[i] = placed[i] with { X = (width - placed[i].Width) * room.Align };
        }
        return new TextBlock(text, style, placed, width, lines.Count * step - room.Spacing);
    }

    private static float WidthOf(ShapedText shaped, TextStyle style) => (shaped.Width + style.Tracking * Math.Max(0, shaped.Glyphs.Length - 1)) * style.Size;

    /// <summary>The last line that has room, without the letters that would push the sign for more over the edge.</summary>
    private string BreakOff(string line, TextStyle style, float width, bool isWritten)
    {
        int[] letters = StringInfo.ParseCombiningCharacters(line);
        for (int count = letters.Length; ; count--)
        {
            string cut = line[..(count < letters.Length ? letters[count] : line.Length)].TrimEnd(' ', ',', '.', LineBreaker.WordEnd) + More;
            if (count == 0 || width <= 0 || WidthOf(shaper.Shape(cut, style.Weight, isWritten), style) <= width) return cut;
        }
    }

    /// <returns>Whether there were any.</returns>
    private static bool DropHiddenLines(List<TextLine> lines, float step, TextRoom room)
    {
        if (room.Overflow != TextOverflow.Clamp)
        {
            return false;
        }
        int most = room.MostLines > 0 ? room.MostLines : int.MaxValue;
        if (room.Height > 0)
        {
            most = Math.Min(most, Math.Max(1, (int)((room.Height + room.Spacing + 0.5f) / step)));
        }
        if (lines.Count <= most)
        {
            return false;
        }
        lines.RemoveRange(most, lines.Count - most);
        return true;
    }
}
