using Dravo.Engine.Style;

namespace Dravo.Engine.Text;

/// <summary>Cuts texts into lines that fit a width. Results are kept, because the same text is drawn in every frame.</summary>
public sealed class LineBreaker(TextShaper shaper)
{
    private readonly Dictionary<(string Text, TextStyle Style, float Width), string[]> _known = [];

    public string[] Break(string text, TextStyle style, float width)
    {
        if (!_known.TryGetValue((text, style, width), out string[]? lines))
        {
            lines = FindLines(text, style, width);
            _known.Add((text, style, width), lines);
        }
        return lines;
    }

    public void Clear() => _known.Clear();

    private string[] FindLines(string text, TextStyle style, float width)
    {
        var lines = new List<string>();
        int lineStart = 0;
        float lineWidth = 0;
        for (int start = 0; start < text.Length;)
        {
            int end = FindWordEnd(text, start);
            string word = text[start..end];
            if (lineWidth > 0 && lineWidth + Measure(word.TrimEnd(), style) > width)
            {
                lines.Add(text[lineStart..start].TrimEnd());
                lineStart = start;
                lineWidth = 0;
            }
            lineWidth += Measure(word, style);
            start = end;
        }
        lines.Add(text[lineStart..]);
        return [.. lines];
    }

    private float Measure(string word, TextStyle style)
    {
        return (shaper.Shape(word, style.Weight).Width + word.Length * style.Tracking) * style.Size;
    }

    /// <summary>A word ends after its spaces. Chinese and Japanese may break after every sign.</summary>
    private static int FindWordEnd(string text, int start)
    {
        int end = start + 1;
        while (end < text.Length && !IsBreak(text[end - 1], text[end]))
        {
            end++;
        }
        return end;
    }

    private static bool IsBreak(char before, char after)
    {
        return (before == ' ' && after != ' ') || before is >= '\u2E80' and <= '\u9FFF';
    }
}
