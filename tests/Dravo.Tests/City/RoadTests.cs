/*
 * Collects the names of roads and screens written in the C# sources, the .ui.xml templates, the
 * JSON content and the item table, and checks that each exists. The collectors yield a name with
 * the place where it was found, so a failure tells where to look. Two further tests play with a
 * new player and check which roads are closed, before and after a rise in level, and what a closed
 * house says.
 */
using System.Text.RegularExpressions;

namespace Dravo.Tests.City;

/// <summary>Wherever a button, a building or a table leads, there is something.</summary>
[Collection("client")]
public sealed partial class RoadTests
{
    /// <summary>Screens of other editions of the game, which are told something if they are there.</summary>
    private static readonly string[] s_elsewhere = ["ExploreUI"];

    [Fact]
    public void Every_road_leads_somewhere()
    {
        using GameDriver game = new GameDriver();
        List<(string Road, string Where)> named = [.. InSources(NamedRoad()), .. InContent()];
        // A pattern that no longer fits the sources would find nothing and so lose nothing; the
        // lower bound makes that fail.
        Assert.True(named.Count > 30, $"only {named.Count} roads are named anywhere");
        string[] lost = [.. named.Where(static n => !Roads.Exists(n.Road)).Select(static n => $"{n.Where}: nothing is called '{n.Road}'")];
        Assert.True(lost.Length == 0, string.Join('\n', lost));
    }

    [Fact]
    public void Every_screen_that_is_called_by_its_name_is_there()
    {
        using GameDriver game = new GameDriver();
        List<(string Screen, string Where)> named = [.. InSources(NamedScreen())];
        Assert.True(named.Count > 300, $"only {named.Count} screens are named anywhere");
        string[] lost = [.. named.Where(static n => !Screens.Names.Contains(n.Screen) && !s_elsewhere.Contains(n.Screen)).Select(static n => $"{n.Where}: no screen is called '{n.Screen}'")];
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
        // Level 6 opens both ways to the friends, while the guild stays closed, so the level alone
        // does not open every road.
        player.Command("setHeroLevel", "level", 6);
        Assert.Equal([false, false, false, true], roads.Select(Roads.IsClosed));
    }

    /// <summary>Some houses open with another one.</summary>
    [Fact]
    public void A_closed_house_tells_of_itself_by_the_name_over_its_door()
    {
        using PlayingClient player = new PlayingClient();
        player.Do(SampleScenes.City());
        // The plate's object name doubles as the name of the road, so the same word picks the
        // closed houses and opens them.
        foreach (BuildingPlate house in UIMgr.instance.FindUI("MainUI")!.GetComponentsInChildren<BuildingPlate>().Where(static plate => Roads.IsClosed(plate.Object.Name)))
        {
            Roads.Open(house.Object.Name);
            player.Game.Run(0.5f);
            Assert.StartsWith(house.Object.GetWidget<Label>("name")!.Text, player.Game.Widget("AutoHiddenMessageUI", "UI").GetComponentInChildren<Label>()!.Text);
        }
    }

    /// <summary>
    /// Works with any pattern that has a group called "name". Build output under /obj/ is skipped,
    /// so generated code is not searched.
    /// </summary>
    private static IEnumerable<(string Road, string Where)> InSources(Regex names) =>
        from file in Directory.EnumerateFiles(UiTemplates.SourceFolder!, "*", SearchOption.AllDirectories)
        where file.EndsWith(".cs", StringComparison.Ordinal) || file.EndsWith(".ui.xml", StringComparison.Ordinal)
        where !file.Contains("/obj/")
        from Match match in names.Matches(File.ReadAllText(file))
        select (match.Groups["name"].Value, Path.GetFileName(file));

    private static IEnumerable<(string Road, string Where)> InContent()
    {
        foreach (string file in Directory.EnumerateFiles(ContentFolder.At(), "*.json", SearchOption.AllDirectories))
            foreach (Match jump in Jump().Matches(File.ReadAllText(file))) yield return (jump.Groups["road"].Value, Path.GetFileName(file));
        foreach (string id in ConfigManager.tables.Table<ItemRow>().GetKeys())
        {
            List<string> sources = ConfigManager.tables.Row<ItemRow>(id)!.DropSourceList;
            // The list is read in pairs of kind and value, and a single last entry is ignored. For
            // kind "3" the road ends at the first colon or dot: "shop:2" gives "shop".
            for (int i = 0; i + 1 < sources.Count; i += 2)
                if (sources[i] == "3") yield return (sources[i + 1].Split(':', '.')[0], "item " + id);
        }
    }

    /// <summary>
    /// The name may end at a question mark, so "guild?page=2" counts as "guild". Only literals are
    /// found; a name put together at run time is not.
    /// </summary>
    [GeneratedRegex("""(Roads\.(Open|OpenAsync|CanOpen|Exists)\(|\sroad=)"(?<name>\w+)["?]""")]
    private static partial Regex NamedRoad();

    /// <summary>
    /// Both alternatives fill the same group, which .NET allows, so InSources need not know which
    /// of them matched.
    /// </summary>
    [GeneratedRegex("""\b(ShowUI|ShowUIAsync|CloseUI|SystemCloseUI|FindUI|IsUIActive|OnEvent)\("(?<name>\w+)"|const string ScreenName = "(?<name>\w+)""")]
    private static partial Regex NamedScreen();

    /// <summary>
    /// The key stands in a lookbehind, and an empty value does not match because at least one
    /// letter is needed.
    /// </summary>
    [GeneratedRegex("""(?<="(m_uiName|open_ui|cmd|screen)":\s*")(?<road>\w+)""")]
    private static partial Regex Jump();
}
