using Dravo.Engine.Text;

namespace Dravo.Engine.Ui;

/// <summary>Where the cursor stands in a laid text, in lines that are read from either side.</summary>
internal sealed class CaretMap(TextBlock block)
{
    private readonly Line?[] _lines = new Line?[block.Lines.Count];

    /// <summary>For each letter where it begins and where it ends; the second is smaller in what is read from the right.</summary>
    private sealed record Line(int Start, float[] Begins, float[] Ends)
    {
        public int End => Start + Begins.Length;
    }

    public float LineHeight => block.Style.Size * Drawing.Canvas.LineHeight;

    /// <summary>A place at which a long line was broken belongs to the lower line.</summary>
    public int LineOf(int place)
    {
        int line = block.Lines.Count - 1;
        while (line > 0 && block.Lines[line].Start > place) line--;
        return line;
    }

    public int StartOf(int line) => block.Lines[line].Start;

    /// <summary>The last place of a line; of one that goes on below, that before its last sign.</summary>
    public int EndOf(int line)
    {
        int end = At(line).End;
        bool goesOn = line + 1 < block.Lines.Count && block.Lines[line + 1].Start == end && end > StartOf(line);
        return goesOn ? end - 1 : end;
    }

    public float XOf(int place) => XOf(LineOf(place), place);

    public bool IsRightToLeft(int place)
    {
        Line line = At(LineOf(place));
        int letter = Math.Min(place - line.Start, line.Begins.Length - 1);
        return letter >= 0 && line.Ends[letter] < line.Begins[letter];
    }

    /// <summary>The place nearest to a point; the caller takes care of whole signs.</summary>
    public int PlaceAt(float x, float y) => PlaceIn(Math.Clamp((int)MathF.Floor(y / LineHeight), 0, block.Lines.Count - 1), x);

    public int PlaceIn(int line, float x)
    {
        int nearest = StartOf(line);
        float least = float.MaxValue;
        for (int place = nearest; place <= EndOf(line); place++)
        {
            float distance = MathF.Abs(XOf(line, place) - x);
            if (distance >= least) continue;
            (nearest, least) = (place, distance);
        }
        return nearest;
    }

    /// <summary>What of a line lies between two places. Lines read from both sides have several parts.</summary>
    public IEnumerable<(float Left, float Right)> PartsOf(int line, int from, int to)
    {
        Line letters = At(line);
        (float left, float right) = (0, 0);
        for (int i = Math.Max(0, from - letters.Start); i < Math.Min(letters.Begins.Length, to - letters.Start); i++)
        {
            (float low, float high) = (MathF.Min(letters.Begins[i], letters.Ends[i]), MathF.Max(letters.Begins[i], letters.Ends[i]));
            if (right > left && (low == right || high == left))
            {
                (left, right) = (MathF.Min(left, low), MathF.Max(right, high));
                continue;
            }
            if (right > left) yield return (left, right);
            (left, right) = (low, high);
        }
        if (right > left) yield return (left, right);
    }

    private float XOf(int line, int place)
    {
        Line letters = At(line);
        if (letters.Begins.Length == 0) return block.Lines[line].X;
        int letter = place - letters.Start;
        return letter < letters.Begins.Length ? letters.Begins[letter] : letters.Ends[^1];
    }

    private Line At(int line) => _lines[line] ??= Measure(line);

    private Line Measure(int number)
    {
        PlacedLine line = block.Lines[number];
        string text = block.Text.Plain;
        int end = number + 1 < block.Lines.Count ? block.Lines[number + 1].Start : text.Length;
        if (number + 1 < block.Lines.Count && end > line.Start && text[end - 1] == '\n') end--;
        int length = end - line.Start;
        Line measured = new Line(line.Start, new float[length], new float[length]);
        int[] nextGroup = FindGroups(line.Shaped.Glyphs, length);
        foreach (TextRun run in TextDirection.Split(text.Substring(line.Start, length), block.Text.IsWritten))
            Measure(line, run, nextGroup, measured);
        return measured;
    }

    /// <summary>Several letters can share one form ("ffi", a letter and its accent): each gets its share of the width.</summary>
    private void Measure(PlacedLine line, TextRun run, int[] nextGroup, Line measured)
    {
        PlacedGlyph[] glyphs = line.Shaped.Glyphs;
        for (int i = 0; i < glyphs.Length;)
        {
            int first = glyphs[i].Letter;
            float left = glyphs[i].X;
            while (i < glyphs.Length && glyphs[i].Letter == first) i++;
            if (first < run.Start || first >= run.Start + run.Length) continue;
            float right = i < glyphs.Length ? glyphs[i].X : line.Shaped.Width;
            int count = nextGroup[first] - first;
            for (int k = 0; k < count; k++)
            {
                (float begin, float end) = (k / (float)count, (k + 1) / (float)count);
                if (run.RightToLeft) (begin, end) = (1 - begin, 1 - end);
                measured.Begins[first + k] = line.X + (left + (right - left) * begin) * block.Style.Size;
                measured.Ends[first + k] = line.X + (left + (right - left) * end) * block.Style.Size;
            }
        }
    }

    /// <summary>For the first letter of each form, the first letter of the next one.</summary>
    private static int[] FindGroups(PlacedGlyph[] glyphs, int length)
    {
        int[] next = new int[length + 1];
        foreach (PlacedGlyph glyph in glyphs) next[glyph.Letter] = -1;
        for (int i = length - 1, after = length; i >= 0; i--)
        {
            if (next[i] != -1) continue;
            next[i] = after;
            after = i;
        }
        return next;
    }
}
