/*
 * Draws a dungeon's levels as marks on a road and lets the player choose one. LevelScreen drives
 * it: OnShow calls UpdateUI, which fills m_levelList and then calls UpdateLevelList here. That
 * picks the land, places one mark for each position from SelectNum, and moves the arrow to the
 * next step. A mark has the same index in the widget list as its level has in m_levelList;
 * SetHighlight and PointAtNextStep rely on that.
 */
namespace Dravo.Client;

/// <summary>The levels of a dungeon along a road through its land.</summary>
[Screen("LevelMapUI")]
public sealed class UILevelMap : LevelScreen
{
    /// <summary>Which of the road's 16 places so many levels take.</summary>
    private static readonly int[][] s_places =
    [
        [], [15], [7, 15], [4, 9, 14], [3, 7, 11, 15], [2, 5, 8, 11, 14], [1, 3, 5, 7, 9, 11], [1, 3, 5, 7, 9, 11, 13], [1, 3, 5, 7, 9, 11, 13, 15],
        [0, 2, 4, 6, 8, 10, 12, 14, 15], [0, 2, 4, 6, 8, 10, 12, 13, 14, 15], [0, 1, 3, 5, 7, 9, 11, 12, 13, 14, 15],
        [0, 1, 2, 4, 6, 8, 10, 11, 12, 13, 14, 15], [0, 1, 2, 3, 5, 7, 9, 10, 11, 12, 13, 14, 15], [0, 1, 2, 3, 4, 5, 6, 8, 10, 11, 12, 13, 14, 15],
        [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14], [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15],
    ];

    private string m_bg_name = "";
    /// <summary>
    /// The road of the land now shown. It is null if no land bears the dungeon's name for it; the
    /// marks are then still added and filled, but not put in place.
    /// </summary>
    private XLand? m_line_point;
    private SceneObject[] m_bg_line_list = [];

    /// <summary>
    /// Row n holds exactly n places for 0 to 16 levels, so the count is the index: 3 levels give 4,
    /// 9 and 14. A larger count gets the row of 16, and UpdateLevelList then draws the first 16
    /// levels.
    /// </summary>
    public static IReadOnlyList<int> SelectNum(int levels) => s_places[Math.Min(levels, s_places.Length - 1)];

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("areaID", "1", "dungeonID", "11"));

    public override void OnStart()
    {
        base.OnStart();
        // Inactive lands must be included, since UpdataBackGround searches only this list for the
        // land that it switches on.
        m_bg_line_list = [.. Object.GetComponentsInChildren<XLand>(includeInactive: true).Select(static land => land.Object)];
        xButton("Close").SetListener(static () => GlobalManager.instance.currentState?.ReturnToLastUI());
        xButton("cards").SetListener(() => UIMgr.instance.ShowUI("DungeonUI", JsonTree.Create("areaID", m_area.GetString("id"), "dungeonID", DungeonID)));
        xButton("stars").SetListener(ShowNextBox);
    }

    /// <summary>A jump to a level is there to show that level.</summary>
    protected override void ShowCompanions()
    {
        // OnShow calls this after UpdateUI, which has looked up m_preSelectLevel by then. It is
        // also set when the map was opened without an area or dungeon, as ReadParameters then
        // falls back to the furthest level.
        if (m_preSelectLevel is not null) CheckShowLevelInfo();
    }

    public override void ScreenSizeChanged()
    {
        base.ScreenSizeChanged();
        // The size may change before the first OnShow, when there is neither a controller nor a
        // level to draw.
        if (m_levelList.Count > 0) UpdateUI();
    }

    /// <summary>What was done on a level's page may have changed what comes next.</summary>
    public override void OnForeground()
    {
        base.OnForeground();
        PointAtNextStep();
    }

    protected override void UpdateLevelList()
    {
        // Must come first, because it chooses the road on which the marks are placed below.
        UpdataBackGround();
        Object.GetWidget<Label>("stars/Text")!.Text = WidgetEx.Share(m_mainlineCtrl.GetAreaCurStarNum(m_area), m_mainlineCtrl.GetAreaStarCount(m_area));
        XList list = xWidget<XList>("LevelList")!;
        list.Clear();
        IReadOnlyList<int> places = SelectNum(m_levelList.Count);
        for (int i = 0; i < places.Count; i++)
        {
            Widget element = list.AddElement()!;
            m_line_point?.PutAt(places[i], element);
            Fill(element.Object.GetComponent<XLineLevel>()!, m_levelList[i]);
        }
        PointAtNextStep();
    }

    protected override void SetHighlight(int index, bool isChosen) =>
        xWidget<XList>("LevelList")![index].Object.GetComponent<XLineLevel>()!.SetHighlight(isChosen);

    /// <summary>What the area's next star box holds. One that is ready is taken from the page of the area.</summary>
    private void ShowNextBox()
    {
        int count = ConfigManager.misc.MainlineAreaStarCount;
        // Boxes are numbered from 1, so the default 0 is free to mean that all are opened. With
        // boxes 1 and 2 opened out of 3, the result is 3.
        int box = Enumerable.Range(1, count).FirstOrDefault(number => !m_mainlineCtrl.IsAreaBoxOpened(m_area, number));
        int missing = box == 0 ? 0 : m_mainlineCtrl.StarsMissing(m_area, box);
        // A closed box with enough stars leads to the area's page. Otherwise the contents are
        // shown with the stars still missing, or, when all are opened, those of the last box with
        // 0 missing.
        if (box > 0 && missing <= 0) Roads.Open("MainLineUI", JsonTree.Create("areaID", m_area.GetString("id")));
        else UIMainlineAreaBoxRewards.Show(m_area.GetString("id"), box == 0 ? count : box, missing);
    }

    private void UpdataBackGround()
    {
        m_bg_name = m_dungeon.GetString("bg");
        foreach (SceneObject land in m_bg_line_list) land.SetActive(land.Name == m_bg_name);
        m_line_point = m_bg_line_list.FirstOrDefault(land => land.Name == m_bg_name)?.GetComponent<XLand>();
        if (m_line_point is null) Log.Error($"dungeon {m_dungeon.GetString("id")} has no land '{m_bg_name}'");
    }

    private void Fill(XLineLevel mark, JsonTree level)
    {
        mark.SetStage(level);
        bool isChoosable = IsChoosable(level);
        mark.SetWhite(isChoosable);
        // The listener passes the id and not the tree, so that SelectLevel finds the level's
        // current record in m_levelList.
        if (isChoosable) mark.SetListener(() => SelectLevel(level.GetString("id")));
        else mark.SetDisable();
    }

    private void PointAtNextStep()
    {
        string? next = IsTask ? null : m_mainlineCtrl.NextStep?.Id;
        // The place is -1 in task mode, when no step is advised, or when the step lies in another
        // dungeon; the arrow is then hidden.
        int place = m_levelList.FindIndex(level => level.GetString("id") == next);
        SceneObject arrow = xSubObject("next_step")!;
        arrow.SetActive(place >= 0);
        // The position is copied from the mark itself, so the marks must have been placed before.
        if (place >= 0) arrow.Position = xWidget<XList>("LevelList")![place].Object.Position;
    }
}
