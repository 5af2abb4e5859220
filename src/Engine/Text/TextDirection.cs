using System.Globalization;

namespace Dravo.Engine.Text;

/// <summary>Neighbouring letters that are read in the same direction.</summary>
public readonly record struct TextRun(int Start, int Length, bool RightToLeft);

/// <summary>
/// Cuts a line into runs and puts them into the order in which they stand on the screen.
/// This is the Unicode rule (UAX 9) without its invisible control characters, which game texts do not use.
/// </summary>
public static class TextDirection
{
    private const char FirstRightToLeft = '\u0590';

    /// <summary>They belong to a number when they stand inside it: 1,284 or 12:30 or 3-7.</summary>
    private const string NumberSigns = ".,:/-+";

    private enum Kind
    {
        Neutral,
        Left,
        Right,
        Number,
    }

    /// <param name="isWritten">
    /// A player's own words, whose first letter tells how they are read. All languages of the game are read from the left, whatever
    /// names stand in its sentences.
    /// </param>
    public static List<TextRun> Split(string text, bool isWritten)
    {
        if (!text.AsSpan().ContainsAnyInRange(FirstRightToLeft, '\uFFFF'))
        {
            return [new TextRun(0, text.Length, false)];
        }
        Kind[] kinds = FindKinds(text);
        Kind main = isWritten ? kinds.FirstOrDefault(kind => kind is Kind.Left or Kind.Right, Kind.Left) : Kind.Left;
        ResolveNumbers(kinds, main, isWritten);
        ResolveNeutrals(kinds, main);
        return Reorder(CollectRuns(kinds, main));
    }

    private static Kind[] FindKinds(string text)
    {
        Kind[] kinds = new Kind[text.Length];
        for (int i = 0; i < text.Length; i++)
        {
            bool followsLetter = char.IsLowSurrogate(text[i])
                || CharUnicodeInfo.GetUnicodeCategory(text[i]) == UnicodeCategory.NonSpacingMark;
            kinds[i] = followsLetter && i > 0 ? kinds[i - 1] : FindKind(text[i]);
        }
        for (int i = 1; i < text.Length - 1; i++)
        {
            bool isBetweenDigits = kinds[i - 1] == Kind.Number && kinds[i + 1] == Kind.Number;
            if (isBetweenDigits && NumberSigns.Contains(text[i]))
            {
                kinds[i] = Kind.Number;
            }
        }
        return kinds;
    }

    private static Kind FindKind(char letter)
    {
        return letter switch
        {
            _ when char.IsDigit(letter) => Kind.Number,
            _ when !char.IsLetter(letter) && !char.IsSurrogate(letter) => Kind.Neutral,
            >= FirstRightToLeft and <= '\u08FF' => Kind.Right,
            >= '\uFB1D' and <= '\uFDFF' => Kind.Right,
            >= '\uFE70' and <= '\uFEFC' => Kind.Right,
            _ => Kind.Left,
        };
    }

    /// <summary>Numbers belong to the text before them, unless that is read from the right. Behind a name they are the game's own.</summary>
    private static void ResolveNumbers(Kind[] kinds, Kind main, bool isWritten)
    {
        Kind before = main;
        for (int i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] is Kind.Left or Kind.Right)
            {
                before = kinds[i];
            }
            else if (kinds[i] == Kind.Number && (before == Kind.Left || !isWritten))
            {
                kinds[i] = Kind.Left;
            }
        }
    }

    /// <summary>Spaces and signs join their neighbours if both agree, else the direction of the whole line.</summary>
    private static void ResolveNeutrals(Kind[] kinds, Kind main)
    {
        for (int start = 0; start < kinds.Length; start++)
        {
            if (kinds[start] != Kind.Neutral)
            {
                continue;
            }
            int end = Array.FindIndex(kinds, start, kind => kind != Kind.Neutral);
            Kind before = start == 0 ? main : Side(kinds[start - 1]);
            Kind after = end < 0 ? main : Side(kinds[end]);
            end = end < 0 ? kinds.Length : end;
            Array.Fill(kinds, before == after ? before : main, start, end - start);
        }
    }

    private static Kind Side(Kind kind) => kind == Kind.Number ? Kind.Right : kind;

    private static List<(TextRun Run, int Level)> CollectRuns(Kind[] kinds, Kind main)
    {
        List<(TextRun, int)> runs = new List<(TextRun, int)>();
        int start = 0;
        for (int i = 1; i <= kinds.Length; i++)
        {
            if (i < kinds.Length && kinds[i] == kinds[start])
            {
                continue;
            }
            int level = kinds[start] switch
            {
                Kind.Right => 1,
                Kind.Left when main == Kind.Left => 0,
                _ => 2,
            };
            runs.Add((new TextRun(start, i - start, level == 1), level));
            start = i;
        }
        return runs;
    }

    /// <summary>Turns round what is read against its surroundings, innermost first.</summary>
    private static List<TextRun> Reorder(List<(TextRun Run, int Level)> runs)
    {
        for (int level = 2; level >= 1; level--)
        {
            for (int start = 0; start < runs.Count; start++)
            {
                int end = start;
                while (end < runs.Count && runs[end].Level >= level)
                {
                    end++;
                }
                runs.Reverse(start, end - start);
                start = Math.Max(start, end);
            }
        }
        return runs.ConvertAll(run => run.Run);
    }
}
