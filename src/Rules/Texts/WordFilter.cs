using System.Text.RegularExpressions;

namespace Dravo.Rules;

/// <summary>Lists of words that nobody may type, written as regular expressions.</summary>
public static class WordFilter
{
    /// <returns>None for a list that can't be read or would refuse every text, as one bar too many does: the talk goes on without it.</returns>
    public static Regex? Read(string words, TimeSpan patience)
    {
        try
        {
            Regex filter = new Regex(words, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant, patience);
            return filter.IsMatch("") ? null : filter;
        }
        catch (ArgumentException)
        {
            return null;
        }
    }
}
