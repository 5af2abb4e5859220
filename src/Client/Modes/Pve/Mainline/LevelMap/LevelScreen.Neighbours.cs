/*
 * Finds the neighbours of the shown dungeon by its place in two ordered lists, the area's
 * dungeon_ids and the configured big_areas. The IsCanGo methods ask whether a neighbour is open,
 * while the Go methods move there without asking, so a caller must ask first, as SetSwitchButtons
 * does for its buttons. All of it reads m_area and m_dungeon, which ReadParameters must have set
 * before UpdateUI calls SetSwitchButtons.
 */
namespace Dravo.Client;

/// <summary>The ways to the dungeons before and behind this one, also across the border of an area.</summary>
public abstract partial class LevelScreen
{
    private static List<string> AreaIDs => ConfigManager.GetStringList("mainline", "big_areas");

    private List<string> Dungeons => m_area.GetStringList("dungeon_ids");

    private string AreaID => m_area.GetString("id");

    internal string DungeonID => m_dungeon.GetString("id");

    public bool IsCanGoPreDungeon()
    {
        int place = Dungeons.IndexOf(DungeonID), area = AreaIDs.IndexOf(AreaID);
        // The false means that the player's level counts as well, not just his progress.
        if (place > 0) return m_mainlineCtrl.IsDungeonActivate(AreaID, Dungeons[place - 1], false);
        // The very first dungeon of the first area has place 0 and area 0: it simply has no
        // predecessor, and no error is logged. Otherwise the area before decides alone; its last
        // dungeon is not asked about.
        if (place == 0 && area >= 0) return area > 0 && m_mainlineCtrl.IsAreaActivate(AreaIDs[area - 1], false);
        Log.Error($"IsCanGoPreDungeon curDungeonID:{DungeonID} areaID:{AreaID}");
        return false;
    }

    public bool IsCanGoNextDungeon()
    {
        int next = Dungeons.IndexOf(DungeonID) + 1;
        // With three dungeons and the last one shown, next is 3 and equals Count, so the question
        // passes to the next area.
        if (next < Dungeons.Count) return m_mainlineCtrl.IsDungeonActivate(AreaID, Dungeons[next], false);
        return NextArea is { } area && m_mainlineCtrl.IsAreaActivate(area, false);
    }

    public void GoPreDungeon()
    {
        int place = Dungeons.IndexOf(DungeonID), area = AreaIDs.IndexOf(AreaID);
        // The list pattern takes the last dungeon of the area before; if that area is missing or
        // has no dungeons, nothing opens.
        if (place > 0) Open(AreaID, Dungeons[place - 1]);
        else if (area > 0 && m_mainlineCtrl.GetArea(AreaIDs[area - 1])?.GetStringList("dungeon_ids") is [.., var last]) Open(AreaIDs[area - 1], last);
    }

    public void GoNextDungeon()
    {
        int next = Dungeons.IndexOf(DungeonID) + 1;
        if (next < Dungeons.Count) Open(AreaID, Dungeons[next]);
        else if (NextArea is { } area && FirstDungeon(area) is { } first) Open(area, first);
    }

    /// <summary>Why the next dungeon is still closed.</summary>
    public string GetNextTip()
    {
        int next = Dungeons.IndexOf(DungeonID) + 1;
        bool isLast = next >= Dungeons.Count;
        if (isLast && NextArea is null) return Localization.Get("s_mainland_not_open");
        // A missing row counts as level 0, which any player reaches, so the general text is shown
        // and not a demand for a level.
        int level = ConfigManager.tables.Row<DungeonsRow>(isLast ? FirstDungeon(NextArea!) ?? "" : Dungeons[next])?.ActivateLevel ?? 0;
        bool isLevelEnough = GlobalManager.main_actor!.GetPropController()!.GetInt("level") >= level;
        return isLevelEnough ? Localization.Get("s_dungeons_not_activate") : Localization.Get("s_n_level_activate", level);
    }

    private void SetSwitchButtons()
    {
        xSubObject("PreBtn")!.SetActive(!IsTask && IsCanGoPreDungeon());
        // The button stays visible before a closed dungeon, because pressing it then tells the
        // player why. Its listener asks at the moment of the press.
        xSubObject("NextBtn")!.SetActive(!IsTask);
        xSubObject("PreBtn")!.SetListener(GoPreDungeon);
        xSubObject("NextBtn")!.SetListener(() =>
        {
            if (IsCanGoNextDungeon()) GoNextDungeon();
            else UIMgr.instance.ShowMessage(GetNextTip());
        });
    }

    /// <summary>
    /// The pattern "is var next" only names the index. In the last of four areas it is 4, not below
    /// Count, and the result is null.
    /// </summary>
    private string? NextArea => AreaIDs.IndexOf(AreaID) + 1 is var next && next < AreaIDs.Count ? AreaIDs[next] : null;

    private static string? FirstDungeon(string areaID) => ConfigManager.tables.Row<MainlineAreaRow>(areaID)?.DungeonIds.FirstOrDefault();

    /// <summary>
    /// Opens the same kind of screen again through uiName. No sub_ui is passed, so no level is
    /// preselected, and ReadParameters drops m_curLevel because the dungeon differs.
    /// </summary>
    private void Open(string areaID, string dungeonID) => UIMgr.instance.ShowUI(uiName, JsonTree.Create("areaID", areaID, "dungeonID", dungeonID));
}
