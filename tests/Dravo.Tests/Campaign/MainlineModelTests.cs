/*
 * Checks the client's rules for which part of the mainline is open and which level can be entered,
 * by writing progress into the player's properties instead of fighting. Win marks a level as
 * passed with three stars under the path that PathOf builds, and the tests then question
 * MainlineController, which has to see the change at once. The writes pass fireEvent as false, so
 * the answers can't depend on an event for them.
 */
namespace Dravo.Tests.Campaign;

/// <summary>What of the campaign is open to whom.</summary>
[Collection("client")]
public sealed class MainlineModelTests
{
    [Fact]
    public void The_road_opens_level_by_level_and_waits_for_the_players_own_level()
    {
        using PlayingClient playing = new PlayingClient();
        MainlineController campaign = playing.Actor.GetMainlineController()!;
        PropController player = playing.Actor.GetPropController()!;
        Assert.Equal("1101", campaign.GetLastActivateLevelID());
        Assert.False(campaign.IsMainlineLevelActivate("1102"));
        // Closed even with the player's level left aside, so it is the progress that is missing.
        Assert.False(campaign.IsAreaActivate("2", ignoreLevel: true));

        Win(player, "1101");
        Assert.Equal("1102", campaign.GetLastActivateLevelID());
        foreach (string level in Levels("11")) Win(player, level);
        Assert.True(campaign.IsDungeonActivate("1", "12", ignoreLevel: true));
        // The same dungeon as one line above: now only the player's level is in the way, which is
        // why the last open level stays 1108 and becomes 1201 after the level is raised.
        Assert.False(campaign.IsDungeonActivate("1", "12", ignoreLevel: false));
        Assert.Equal("1108", campaign.GetLastActivateLevelID());

        player.SetInt("level", 30, fireEvent: false);
        Assert.Equal("1201", campaign.GetLastActivateLevelID());
        foreach (string level in Levels("12").Concat(Levels("13"))) Win(player, level);
        Assert.True(campaign.IsAreaActivate("2", ignoreLevel: false));
        Assert.Equal("2101", campaign.GetLastActivateLevelID());
        // The area's dungeons 11, 12 and 13 have 24 levels together, and Win gives each three
        // stars: 72.
        Assert.Equal(24 * 3, campaign.GetAreaCurStarNum(campaign.GetArea("1")!));

        // An open area whose first dungeon is still closed leads back to where the player can fight.
        player.SetInt("level", 9, fireEvent: false);
        Assert.Equal("1308", campaign.GetLastActivateLevelID());
    }

    [Fact]
    public void Only_bosses_run_out_of_tries()
    {
        using PlayingClient playing = new PlayingClient();
        MainlineController campaign = playing.Actor.GetMainlineController()!;
        PropController player = playing.Actor.GetPropController()!;
        foreach (string level in Levels("11"))
        {
            Win(player, level);
            // Every level gets the same count of tries, so only the kind of level can explain why
            // 1107 is let in and 1108 is not.
            player.SetInt(PathOf(level) + ".cur_times", 20, fireEvent: false);
        }
        Assert.True(campaign.IsCanEnterLevel(JsonTree.Create("level_id", "1107"), out _));
        Assert.False(campaign.IsCanEnterLevel(JsonTree.Create("level_id", "1108"), out string error));
        Assert.Equal("s_mainline_not_enough_times", error);

        player.SetInt("stamina", 6, fireEvent: false);
        Assert.True(campaign.IsCanEnterLevel(JsonTree.Create("level_id", "1107"), out _));
        // One less than the 6 that were just enough: the limit itself still lets the player in.
        player.SetInt("stamina", 5, fireEvent: false);
        Assert.False(campaign.IsCanEnterLevel(JsonTree.Create("level_id", "1107"), out error));
        Assert.Equal("s_stamina_not_enough", error);
    }

    private static List<string> Levels(string dungeon) => ConfigManager.tables.Row<DungeonsRow>(dungeon)!.LevelIds;

    /// <summary>
    /// The id carries its own place: "1308" lies in area "1" and dungeon "13". It needs at least
    /// two characters to be cut.
    /// </summary>
    private static string PathOf(string level) => $"mainline.areas.{level[..1]}.dungeons.{level[..2]}.levels.{level}";

    private static void Win(PropController player, string level)
    {
        player.SetBool(PathOf(level) + ".pass", true, fireEvent: false);
        player.SetInt(PathOf(level) + ".star_level", 3, fireEvent: false);
    }
}
