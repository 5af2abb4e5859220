/*
 * Sets up the campaign's screens with made-up players so that pictures can be taken of them. Most
 * shots run Player first, which writes won levels straight into the property store, and then open
 * a screen that reads them. Shots of a window build on another shot: they run it, wait half a
 * second and open the window on top. Maps is a film instead, going through the dungeons with a
 * single player.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the campaign's screens.</summary>
public static class MainlineShots
{
    [Shot("level-map")]
    public static IEnumerator LevelMap() => Map("11", 5);

    /// <summary>
    /// The first 27 levels are won.
    /// </summary>
    [Shot("level-map-won")]
    public static IEnumerator WonMap() => Map("21", 16 + 8 + 3);

    [Shot("level-map-flats")]
    public static IEnumerator FlatsMap() => Map("31", 48 + 6);

    /// <summary>All of them, after <c>tools/maps/make</c>.</summary>
    [Shot("level-maps")]
    public static Film Maps() => new(static look => TakeMaps(look));

    [Shot("areas")]
    public static IEnumerator Areas()
    {
        yield return Player(13);
        UIMgr.instance.ShowUI("MainLineUI");
    }

    [Shot("level")]
    public static IEnumerator Level() => Info("2103", 16 + 3);

    [Shot("level-won")]
    public static IEnumerator WonLevel() => Info("1207", 16 + 3);

    [Shot("level-boss")]
    public static IEnumerator Boss() => Info("1108", 7);

    /// <summary>
    /// Uses the sample player as he is, without the wins that Player would write.
    /// </summary>
    [Shot("level-first")]
    public static IEnumerator First()
    {
        yield return SamplePlayer.Enter();
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("sub_ui", "1101"));
    }

    [Shot("sweeps")]
    public static IEnumerator Sweeps()
    {
        yield return Level();
        yield return new WaitSeconds(0.5f);
        // These rewards are invented for the picture; no sweep is asked of the server. The three
        // entries differ on purpose: several drops, none, and a single one.
        JsonTree drops = JsonTree.Create("5033", 1, "5001", 2, "market_archer", 1);
        UISweepsLevelReward.ShowMainLine(JsonTree.Create("rewards", JsonTree.Create(
            "0", JsonTree.Create("actor_exp", 60, "money", 510, "drop_items", drops), "1", JsonTree.Create("actor_exp", 60, "money", 510),
            "2", JsonTree.Create("actor_exp", 60, "money", 510, "drop_items", JsonTree.Create("5004", 2))), "extra_items", JsonTree.Create("5004", 10)));
        yield return new WaitSeconds(4);
    }

    [Shot("tries")]
    public static IEnumerator Tries()
    {
        yield return Boss();
        yield return new WaitSeconds(0.5f);
        // Takes the same way as a press in the game, so the window shows only while the boss has
        // purchases left.
        GlobalManager.main_actor!.GetMainlineController()!.ResetBossLevel("1", "11", "1108");
    }

    [Shot("drop-rates")]
    public static IEnumerator DropRates()
    {
        yield return Boss();
        yield return new WaitSeconds(0.5f);
        UIItemDropRate.Show("1108");
    }

    [Shot("area-box")]
    public static IEnumerator AreaBox()
    {
        yield return Areas();
        yield return new WaitSeconds(0.5f);
        UIMainlineAreaBoxRewards.Show("1", 2, 12);
    }

    /// <summary>
    /// Opens the map by a level id in "sub_ui", where Map names area and dungeon.
    /// </summary>
    private static IEnumerator Info(string level, int won)
    {
        yield return Player(won);
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("sub_ui", level));
    }

    [Shot("dungeon")]
    public static IEnumerator Dungeon()
    {
        yield return Player(5);
        UIMgr.instance.ShowUI("DungeonUI", JsonTree.Create("areaID", "1", "dungeonID", "11"));
        yield return new WaitSeconds(0.5f);
        UIMgr.instance.CloseUI("LevelInfoUI");
    }

    [Shot("star-box")]
    public static IEnumerator StarBox()
    {
        yield return Areas();
        yield return new WaitSeconds(0.5f);
        UITakeBabelBigBoxReward.Show(Localization.Get("s_mainline_area_box_rewards"), UITakeBabelBigBoxReward.State.CanTake, ["5021", "5"], static () => { }, false);
    }

    private static IEnumerator TakeMaps(Func<string, IEnumerator> look)
    {
        // Take stops at the end of the table, so this wins every level. One player serves for all
        // the maps.
        yield return Player(int.MaxValue);
        foreach (string dungeon in ConfigManager.tables.Table<DungeonsRow>().Keys)
        {
            // Clears away the map before, so that the next one isn't opened over it.
            UIMgr.instance.ResetAllUI();
            // The area's id is the dungeon's without its last character: "21" lies in area "2".
            UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("areaID", dungeon[..^1], "dungeonID", dungeon));
            yield return new WaitSeconds(1);
            yield return look(dungeon);
        }
    }

    private static IEnumerator Map(string dungeon, int won)
    {
        yield return Player(won);
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("areaID", dungeon[..^1], "dungeonID", dungeon));
    }

    /// <summary>Somebody who has won so many levels, not all of them well.</summary>
    private static IEnumerator Player(int won)
    {
        yield return SampleScenes.RichPlayer();
        PropController properties = GlobalManager.main_actor!.GetPropController()!;
        // Ids are sorted as text, so "1101" comes before "1108" and that before "2103". This fits
        // the campaign's order only while ids are equally long.
        foreach (string id in ConfigManager.tables.Table<LevelsRow>().Keys.Order().Take(won))
        {
            LevelsRow row = ConfigManager.tables.Row<LevelsRow>(id)!;
            string level = $"mainline.areas.{row.AreaId}.dungeons.{row.DungeonId}.levels.{id}";
            // Ids ending in 3 or 8 get two stars, the others three: 1108 % 5 is 3, 1107 % 5 is 2.
            // Events are held back, so a screen has to be opened after this to show the wins.
            properties.SetInt(level + ".star_level", int.Parse(id) % 5 == 3 ? 2 : 3, fireEvent: false);
            properties.SetBool(level + ".pass", true, fireEvent: false);
        }
    }
}
