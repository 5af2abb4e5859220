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

    /// <summary>What travels: others may play in another language, so names in brackets give way to what they stand for.</summary>
    public string Send(string words) => Bracketed().Replace(words, name => m_links.TryGetValue(name.Groups[1].Value, out string? link) ? $"[{link}]" : name.Value);

    /// <summary>What has come, with the names that this player knows.</summary>
    public static string Receive(string words) => Bracketed().Replace(words, static name =>
        Find(name.Groups[1].Value) is { } thing ? Write(thing) : name.Value);

    public static void Open(string link)
    {
        if (link.StartsWith(Item, StringComparison.Ordinal)) UIShowItemInfo.Show(link[Item.Length..]);
        else if (Find(link) is { } hero) UIHeroIntro.Show(hero);
    }

    private static JsonTree? Find(string link) =>
        link.StartsWith(Item, StringComparison.Ordinal) ? ConfigManager.tables.Row<ItemRow>(link[Item.Length..])?.Tree
        : link.StartsWith(Hero, StringComparison.Ordinal) ? ConfigManager.tables.Row<ObjectRow>(link[Hero.Length..])?.Tree : null;

    // Heroes carry their title as "name".
    private static string NameOf(JsonTree thing) => Localization.Get(thing.GetString(thing.GetString("name2").Length > 0 ? "name2" : "name"));

    [GeneratedRegex(@"\[([^\[\]]+)\]")]
    private static partial Regex Bracketed();

    // Escaped brackets have a sign behind them that nobody sees.
    [GeneratedRegex(@"\[\u2060([^\[\]]+)\]")]
    private static partial Regex Named();
}
