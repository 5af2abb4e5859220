using System.Text.RegularExpressions;

namespace Dravo.Server.Content;

/// <summary>Tells whether a text holds a word that nobody wants to read. Without a list every text is fine.</summary>
internal sealed class BadWords
{
    private static readonly TimeSpan s_longestSearch = TimeSpan.FromSeconds(1);

    private readonly Regex? _words;

    public BadWords(GameTables tables)
    {
        var pattern = tables.Table<BadWordRow>().GetString("bad_word.words");
        if (pattern.Length > 0) _words = new Regex(pattern, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant, s_longestSearch);
    }

    public bool Matches(string text) => _words?.IsMatch(TypedText.Seen(text)) ?? false;
}
