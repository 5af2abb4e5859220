using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of the campaign's screens.</summary>
public static class MainlineShots
{
    [Shot("level-map")]
    public static IEnumerator LevelMap() => Map("11", 5);

    [Shot("level-map-won")]
    public static IEnumerator WonMap() => Map("21", 16 + 8 + 3);

    [Shot("level-map-flats")]
    public static IEnumerator FlatsMap() => Map("31", 48 + 6);

    [Shot("areas")]
    public static IEnumerator Areas()
    {
        yield return Player(13);
        UIMgr.instance.ShowUI("MainLineUI");
    }

    [Shot("areas-woods")]
    public static IEnumerator Woods()
    {
        yield return Player(34);
        UIMgr.instance.ShowUI("MainLineUI");
    }

    [Shot("star-box")]
    public static IEnumerator StarBox()
    {
        yield return Areas();
        yield return new WaitSeconds(0.5f);
        UITakeBabelBigBoxReward.Show(Localization.Get("s_mainline_area_box_rewards"), UITakeBabelBigBoxReward.State.CanTake, ["5021", "5"], static () => { }, false);
    }

    private static IEnumerator Map(string dungeon, int won)
    {
        yield return Player(won);
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("areaID", dungeon[..1], "dungeonID", dungeon));
    }

    /// <summary>Somebody who has won so many levels, not all of them well.</summary>
    private static IEnumerator Player(int won)
    {
        yield return SampleScenes.RichPlayer();
        PropController properties = GlobalManager.main_actor!.GetPropController()!;
        foreach (string id in ConfigManager.GetConfig("levels")!.Keys.Order().Take(won))
        {
            JsonTree row = ConfigManager.GetConfig("levels", id)!;
            string level = $"mainline.areas.{row.GetString("area_id")}.dungeons.{row.GetString("dungeon_id")}.levels.{id}";
            properties.SetInt(level + ".star_level", int.Parse(id) % 5 == 3 ? 2 : 3, fireEvent: false);
            properties.SetBool(level + ".pass", true, fireEvent: false);
        }
    }
}
