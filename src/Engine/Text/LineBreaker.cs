using System.Globalization;
using Dravo.Engine.Style;

namespace Dravo.Engine.Text;

/// <summary>Part of a text that stands on one line.</summary>
public readonly record struct TextLine(int Start, int Length);

/// <summary>Cuts texts into lines that fit a width, by the habits of the script they are written in.</summary>
public sealed class LineBreaker(TextShaper shaper)
{
    /// <summary>They never begin a line in Chinese and Japanese.</summary>
    private const string ClosingSigns = "、。，．：；？！）］｝」』】〉》”’…ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ・〜,.!?:;)]}%";

    /// <summary>They never end a line.</summary>
    private const string OpeningSigns = "（［｛「『【〈《“‘([{";

    /// <summary>Takes no room. Translations of languages without spaces between words have it where a line may end.</summary>
    public const char WordEnd = '\u200B';

    /// <summary>In signs. A narrower text would be torn to rags by whole phrases.</summary>
    private const float ShortestPhraseLine = 12;

    /// <summary>From here on a line is measured in one piece: signs behind Korean, Chinese or Thai letters are wider than alone.</summary>
    private const float NearlyFull = 0.85f;

    /// <summary>Where nobody has told the ends of Thai words: these vowels always begin a syllable.</summary>
    private const string ThaiFirstVowels = "เแโใไ";

    public List<TextLine> FindLines(string text, TextStyle style, float width)
    {
        List<TextLine> lines = new List<TextLine>();
        for (int start = 0; start <= text.Length;)
        {
            int end = text.IndexOf('\n', start);
            end = end < 0 ? text.Length : end;
            BreakParagraph(text, start, end, style, width, lines);
            start = end + 1;
        }
        return lines;
    }

    private void BreakParagraph(string text, int from, int to, TextStyle style, float width, List<TextLine> lines)
    {
        bool knowsWords = text.IndexOf(WordEnd, from, to - from) >= 0;
        bool keepsPhrases = width > ShortestPhraseLine * style.Size && JapanesePhrase.IsIn(text.AsSpan(from, to - from));
        int lineStart = from;
        float lineWidth = 0;
        for (int start = from; start < to;)
        {
            int end = FindWordEnd(text, start, to, knowsWords, keepsPhrases);
            float wordWidth = Measure(text, start, end, style);
            if (lineWidth + wordWidth > width || (lineWidth > 0 && lineWidth + wordWidth > width * NearlyFull && Measure(text, lineStart, end, style) > width))
            {
                if (lineWidth > 0)
                {
                    AddLine(text, lineStart, start, lines);
                    (lineStart, lineWidth) = (start, 0);
                }
                if (wordWidth > width)
                {
                    end = FindFittingPart(text, start, end, style, width);
                    wordWidth = Measure(text, start, end, style);
                }
            }
            lineWidth += wordWidth + MeasureSpaces(text, start, end, style);
            start = end;
        }
        AddLine(text, lineStart, to, lines);
    }

    /// <summary>A line ends without its spaces.</summary>
    private static void AddLine(string text, int start, int end, List<TextLine> lines)
    {
        lines.Add(new TextLine(start, text.AsSpan(start, end - start).TrimEnd(' ').Length));
    }

    /// <summary>As many whole signs of a word that is too long as fit; at least one.</summary>
    private int FindFittingPart(string text, int start, int end, TextStyle style, float width)
    {
        int fitting = start + StringInfo.GetNextTextElementLength(text, start);
        while (fitting < end)
        {
            int next = fitting + StringInfo.GetNextTextElementLength(text, fitting);
            if (Measure(text, start, next, style) > width)
            {
                break;
            }
            fitting = next;
        }
        return fitting == end ? end : FindLastBreak(text, start, fitting);
    }

    /// <summary>The end itself where no other place is better.</summary>
    private static int FindLastBreak(string text, int start, int end)
    {
        int last = end;
        while (last > start && !IsBreak(text[last - 1], text[last], knowsWords: false))
        {
            last--;
        }
        for (int i = last; i > start + ((last - start) / 4); i--)
        {
            if (JapanesePhrase.BeginsWord(text[i - 1], text[i]))
            {
                return i;
            }
        }
        return last > start ? last : end;
    }

    private float Measure(string text, int start, int end, TextStyle style)
    {
        string word = text[start..end].TrimEnd(' ');
        return (shaper.Shape(word, style.Weight).Width + word.Length * style.Tracking) * style.Size;
    }

    private float MeasureSpaces(string text, int start, int end, TextStyle style)
    {
        int count = end - start - text.AsSpan(start, end - start).TrimEnd(' ').Length;
        return count == 0 ? 0 : count * (shaper.Shape(" ", style.Weight).Width + style.Tracking) * style.Size;
    }

    /// <summary>A word ends after its spaces.</summary>
    private static int FindWordEnd(string text, int start, int limit, bool knowsWords, bool keepsPhrases)
    {
        int end = start + 1;
        while (end < limit && (!IsBreak(text[end - 1], text[end], knowsWords) || keepsPhrases && !JapanesePhrase.EndsBetween(text[end - 1], text[end])))
        {
            end++;
        }
        return end;
    }

    private static bool IsBreak(char before, char after, bool knowsWords)
    {
        if (before is ' ' or WordEnd)
        {
            return after is not (' ' or WordEnd);
        }
        if (after is >= '\u0E00' and <= '\u0E7F' && before is >= '\u0E00' and <= '\u0E7F')
        {
            return !knowsWords && ThaiFirstVowels.Contains(after);
        }
        return !knowsWords && (IsEastAsian(before) || IsEastAsian(after)) && after != ' '
            && !ClosingSigns.Contains(after) && !OpeningSigns.Contains(before);
    }

    /// <summary>Chinese breaks after every sign, Japanese only in narrow texts. Korean writes spaces.</summary>
    private static bool IsEastAsian(char sign) => sign is (>= '\u2E80' and <= '\u9FFF') or (>= '\uF900' and <= '\uFAFF') or (>= '\uFF00' and <= '\uFFEF');
}
