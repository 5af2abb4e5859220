using System.Text.RegularExpressions;

namespace Dravo.Client;

/// <summary>
/// Up to version 12.3 the names of heroes and things travelled as "[hero:101]" and "[item:5019]". Such lines are kept until fifty newer
/// ones have come.
/// </summary>
internal static partial class NamedThings
{
    public static string Read(string words) => Marked().Replace(words, static mark =>
    {
        JsonTree? thing = mark.Groups["kind"].Value == "hero"
            ? ConfigManager.tables.Row<ObjectRow>(mark.Groups["id"].Value)?.Tree : ConfigManager.tables.Row<ItemRow>(mark.Groups["id"].Value)?.Tree;
        // Heroes carry their title as "name".
        return thing is null ? mark.Value : Localization.Get(thing.GetString(thing.GetString("name2").Length > 0 ? "name2" : "name"));
    });

    [GeneratedRegex(@"\[(?<kind>hero|item):(?<id>\w+)\]")]
    private static partial Regex Marked();
}
