using System.Text.RegularExpressions;
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>Whoever says "[Maren Vale]" or the name of a thing in brackets gives all others a way to look at it.</summary>
internal sealed partial class ChatLinks
{
    private const string Hero = "hero:";
    private const string Item = "item:";

    private readonly Dictionary<string, string> m_links = new(StringComparer.OrdinalIgnoreCase);

    public ChatLinks()
    {
        foreach (ObjectRow row in ConfigManager.tables.Rows<ObjectRow>())
            if (row.Type == "hero") m_links.TryAdd(NameOf(row), Hero + row.Id);
        foreach (ItemRow row in ConfigManager.tables.Rows<ItemRow>())
            if (!row.ForceHide) m_links.TryAdd(NameOf(row), Item + row.Id);
    }

    /// <summary>A hero or an item, as one writes it into a message.</summary>
    public static string Write(JsonTree thing) => $"[{NameOf(thing)}]";

    /// <summary>What somebody has said, with the links in it. All other brackets stay what they are.</summary>
    public string Mark(string words) => Named().Replace(MarkedText.Escape(words), name =>
        m_links.TryGetValue(name.Groups[1].Value, out string? link) ? $"[url={link}][FFD789][u]{name.Value}[/u][-][/url]" : name.Value);

    public static void Open(string link)
    {
        if (link.StartsWith(Item, StringComparison.Ordinal)) UIShowItemInfo.Show(link[Item.Length..]);
        else if (ConfigManager.tables.Row<ObjectRow>(link[Hero.Length..]) is { } hero) UIHeroIntro.Show(hero);
    }

    // Heroes carry their title as "name".
    private static string NameOf(JsonTree thing) => Localization.Get(thing.GetString(thing.GetString("name2").Length > 0 ? "name2" : "name"));

    // Escaped brackets have a sign behind them that nobody sees.
    [GeneratedRegex(@"\[\u2060([^\[\]]+)\]")]
    private static partial Regex Named();
}
