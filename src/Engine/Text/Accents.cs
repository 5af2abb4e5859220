using System.Globalization;
using System.Text;
using HarfBuzzSharp;

namespace Dravo.Engine.Text;

/// <summary>
/// Some keyboards, such as the Vietnamese one of Windows, write an accent as a sign of its own behind its letter. Here both become the
/// one sign that fonts, names and searches know; .NET could do that only with its cultures.
/// </summary>
public static class Accents
{
    /// <summary>What stands there when letters are written behind a text.</summary>
    public static string Join(string text, string letters)
    {
        if (letters.All(static c => c < '\u0300')) return text + letters;
        StringBuilder joined = new StringBuilder(text);
        foreach (Rune letter in letters.EnumerateRunes())
        {
            if (joined.Length > 0 && Rune.GetUnicodeCategory(letter) == UnicodeCategory.NonSpacingMark && Put(joined[^1], letter) is { } one) joined[^1] = one;
            else joined.Append(letter);
        }
        return joined.ToString();
    }

    private static char? Put(char letter, Rune accent)
    {
        UnicodeFunctions signs = UnicodeFunctions.Default;
        uint mark = (uint)accent.Value;
        if (signs.TryCompose(letter, mark, out uint one)) return (char)one;
        // An accent below belongs before one above: "ê" takes its dot as "ẹ" does its hat.
        return signs.TryDecompose(letter, out uint bare, out uint above) && signs.TryCompose(bare, mark, out one) && signs.TryCompose(one, above, out one) ? (char)one : null;
    }
}
