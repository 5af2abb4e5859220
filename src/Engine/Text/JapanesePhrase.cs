namespace Dravo.Engine.Text;

/// <summary>Japanese has no spaces, but a reader stumbles over a line that ends within a word. A phrase mostly ends with a particle or the
/// ending of a verb, and the next one begins with a Chinese sign or a katakana.</summary>
internal static class JapanesePhrase
{
    /// <summary>Without those that stand within words just as often, such as in 思い出 or 守り手.</summary>
    private const string Endings = "はがをにへでとのもやてたるなくうすむぶらばか";

    /// <summary>What they count often is a katakana word: 九ペニー.</summary>
    private const string Numbers = "一二三四五六七八九十百千万";

    private const string Stops = " 　、。，．！？…：；/";

    public static bool IsIn(ReadOnlySpan<char> text) => text.ContainsAnyInRange('\u3041', '\u30FF');

    public static bool EndsBetween(char before, char after)
    {
        return Stops.Contains(before) || before == 'を'
            || (!IsHiragana(after) && (Endings.Contains(before) || IsOpening(after)))
            || (IsKatakana(after) && IsChinese(before) && !Numbers.Contains(before));
    }

    /// <summary>Less sure than the end of a phrase, for one that is longer than its line.</summary>
    public static bool BeginsWord(char before, char after) => IsHiragana(before) && (IsChinese(after) || IsKatakana(after));

    private static bool IsOpening(char sign) => "（「『【〈《".Contains(sign);

    private static bool IsHiragana(char sign) => sign is >= '\u3041' and <= '\u309F';

    private static bool IsKatakana(char sign) => sign is >= '\u30A1' and <= '\u30FA';

    private static bool IsChinese(char sign) => sign is >= '\u4E00' and <= '\u9FFF';
}
