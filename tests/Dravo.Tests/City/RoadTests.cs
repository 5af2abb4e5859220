using System.Text.RegularExpressions;

namespace Dravo.Tests.City;

/// <summary>Wherever a button, a building or a table leads, there is something, or it is known that it will be built.</summary>
[Collection("client")]
public sealed partial class RoadTests
{
    [Fact]
    public void Every_road_leads_somewhere()
    {
        using GameDriver game = new GameDriver();
        HashSet<string> toCome = [.. File.ReadAllLines(Path.Combine(TestFolder(), "screens-to-come.txt"))];
        List<(string Road, string Where)> named = [.. InSources(), .. InContent()];
        Assert.True(named.Count > 30, $"only {named.Count} roads are named anywhere");
        string[] lost = [.. named.Where(n => !Roads.Exists(n.Road) && !toCome.Contains(Roads.ScreenOf(n.Road)))
            .Select(static n => $"{n.Where}: nothing is called '{n.Road}'")];
        Assert.True(lost.Length == 0, string.Join('\n', lost));
    }

    [Fact]
    public void A_road_is_as_closed_as_its_feature()
    {
        using PlayingClient player = new PlayingClient();
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        // By its own name, by the screen that a feature names, and by what the road itself says.
        string[] roads = ["goblin", "FriendMainUI", "friend", "guild"];
        Assert.Equal([false, true, true, true], roads.Select(Roads.IsClosed));
        player.Command("setHeroLevel", "level", 6);
        Assert.Equal([false, false, false, true], roads.Select(Roads.IsClosed));
    }

    private static IEnumerable<(string Road, string Where)> InSources() =>
        from file in Directory.EnumerateFiles(UiTemplates.SourceFolder!, "*", SearchOption.AllDirectories)
        where file.EndsWith(".cs", StringComparison.Ordinal) || file.EndsWith(".ui.xml", StringComparison.Ordinal)
        where !file.Contains("/obj/")
        from Match match in NamedRoad().Matches(File.ReadAllText(file))
        select (match.Groups["road"].Value, Path.GetFileName(file));

    private static IEnumerable<(string Road, string Where)> InContent()
    {
        foreach (string file in Directory.EnumerateFiles(ContentFolder.At(), "*.json", SearchOption.AllDirectories))
            foreach (Match jump in Jump().Matches(File.ReadAllText(file))) yield return (jump.Groups["road"].Value, Path.GetFileName(file));
        foreach (string id in ConfigManager.tables.Table<ItemRow>().GetKeys())
        {
            List<string> sources = ConfigManager.tables.Row<ItemRow>(id)!.DropSourceList;
            for (int i = 0; i + 1 < sources.Count; i += 2)
                if (sources[i] == "3") yield return (sources[i + 1].Split(':', '.')[0], "item " + id);
        }
    }

    [GeneratedRegex("""(Roads\.(Open|OpenAsync|CanOpen|Exists)\(|\sroad=)"(?<road>\w+)["?]""")]
    private static partial Regex NamedRoad();

    [GeneratedRegex("""(?<="(m_uiName|open_ui|cmd|screen)":\s*")(?<road>\w+)""")]
    private static partial Regex Jump();

    private static string TestFolder([System.Runtime.CompilerServices.CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}
