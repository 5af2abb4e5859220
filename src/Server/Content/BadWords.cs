using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Dravo.Server.Content;

/// <summary>
/// Tells whether a text holds a word that nobody wants to read. Some words are refused everywhere; others only from those
/// who play in a language in which they are rude, since they may be harmless in another.
/// </summary>
internal sealed class BadWords(GameTables tables)
{
    /// <summary>Where a role's record keeps the language in which it is played.</summary>
    public const string Language = $"{PlayerWriter.Hidden}.language";

    private const string Everywhere = "bad_word";

    private readonly ConcurrentDictionary<string, Regex?> _lists = new();

    /// <param name="language">The writer's, as his client names it.</param>
    public bool Matches(string text, string language)
    {
        text = TypedText.Seen(text);
        return Holds(text, Everywhere) || (tables.Row<BadWordRow>(language) is not null && Holds(text, language));
    }

    private bool Holds(string text, string list) => _lists.GetOrAdd(list, Compile)?.IsMatch(text) ?? false;

    private Regex? Compile(string list) => WordFilter.Read(tables.Row<BadWordRow>(list)?.Words ?? "", Regex.InfiniteMatchTimeout);
}
