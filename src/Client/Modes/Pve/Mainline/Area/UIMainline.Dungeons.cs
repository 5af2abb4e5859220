/*
 * Builds the dungeon tiles of one area page anew at each update. UpdateDungeons makes a tile for
 * each dungeon, puts it at its place on the land and lets ShowOpen try it first. When that returns
 * false, ShowLocked greys the tile out, and just the first locked one gets the hint from HintOf.
 */
namespace Dravo.Client;

/// <summary>The dungeons of an area as tiles on its land.</summary>
public sealed partial class UIMainline
{
    private void UpdateDungeons(JsonTree area, SceneObject page)
    {
        List<JsonTree> dungeons = [.. m_mainlineCtrl.GetDungeonList(area).OfType<JsonTree>()];
        XLand land = page.GetComponentInChildren<XLand>()!;
        // The first dungeon's background decides the picture for the whole page; an area without
        // dungeons leaves the picture as it is.
        if (dungeons is [var first, ..]) land.picture = XLand.AreaOf(first.GetString("bg"));
        XList tiles = page.GetComponentInChildren<XList>()!;
        tiles.Clear();
        // Null when there is no next step; then no tile matches and all the "next" marks are
        // switched off.
        string? next = m_mainlineCtrl.NextStep?.DungeonId;
        bool isFirstLocked = true;
        for (int i = 0; i < dungeons.Count; i++)
        {
            Widget tile = tiles.AddElement()!;
            land.PutAt(i, tile);
            tile.Object.Name = dungeons[i].GetString("id");
            tile.Object.Find("next")!.SetActive(tile.Object.Name == next);
            tile.Object.GetComponentInChildren<XDungeon>()!.SetDungeon(dungeons[i]);
            if (ShowOpen(tile, area, dungeons[i])) continue;
            ShowLocked(tile, isFirstLocked ? HintOf(area, dungeons[i]) : "");
            // Cleared even if the hint was empty. With dungeons 1 and 2 open and 3 and 4 locked, 3
            // may show a hint and 4 never does.
            isFirstLocked = false;
        }
    }

    /// <returns>False for a dungeon that is still closed.</returns>
    private bool ShowOpen(Widget tile, JsonTree area, JsonTree dungeon)
    {
        (string areaID, string dungeonID) = (area.GetString("id"), dungeon.GetString("id"));
        // Returns before touching the tile, so the caller can still dress it as locked.
        if (!m_mainlineCtrl.IsDungeonActivate(areaID, dungeonID, false)) return false;
        XDungeon shown = tile.Object.GetComponentInChildren<XDungeon>()!;
        shown.SetListener(JsonTree.Create("areaID", areaID, "dungeonID", dungeonID), static road => UIMgr.instance.ShowUI("LevelMapUI", road));
        shown.SetProcess(m_mainlineCtrl.GetDungeonCurStarNum(area, dungeon), m_mainlineCtrl.GetDungeonStarCount(area, dungeon));
        tile.Object.Find("Tip")!.SetActive(false);
        return true;
    }

    private static void ShowLocked(Widget tile, string hint)
    {
        XDungeon shown = tile.Object.GetComponentInChildren<XDungeon>()!;
        shown.SetGray(true);
        shown.SetLock(true);
        shown.SetEnable(false);
        // An empty hint hides the tip altogether, which is how later locked tiles and those that
        // miss more than a level stay without text.
        tile.Object.Find("Tip")!.SetActive(hint.Length > 0);
        if (hint.Length > 0) tile.GetWidget<Label>("Tip")!.Text = hint;
    }

    /// <summary>Which level of the player opens a dungeon, when nothing else is missing.</summary>
    private string HintOf(JsonTree area, JsonTree dungeon) =>
        m_mainlineCtrl.IsDungeonActivate(area.GetString("id"), dungeon.GetString("id"), true)
            ? Localization.Get("s_n_level_activate", dungeon.GetInt("activate_level")) : "";
}
