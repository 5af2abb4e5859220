using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>What the two screens with the levels of one dungeon share: which level is chosen, and the ways to the neighbours.</summary>
public abstract class LevelScreen : XUI
{
    protected JsonTree m_area = JsonTree.Empty;
    protected JsonTree m_dungeon = JsonTree.Empty;
    protected JsonTree? m_curLevel;
    protected JsonTree? m_preSelectLevel;
    protected List<JsonTree> m_levelList = [];
    protected ItemController? m_itemCtrl;
    protected MainlineController m_mainlineCtrl = null!;
    protected JsonTree? m_lastActivateLevel;
    protected string m_preSelectLevelID = "";
    protected GuideController? m_guideCtrl;
    protected string awakeTaskID = "";

    protected LevelScreen()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        modal = MODAL_TYPE.MODAL_WITH_BLUR;
        isNeedGoBack = true;
    }

    protected bool IsTask => awakeTaskID.Length > 0;

    private static List<string> AreaIDs => ConfigManager.GetStringList("mainline", "big_areas");

    private List<string> Dungeons => m_area.GetStringList("dungeon_ids");

    private string AreaID => m_area.GetString("id");

    private string DungeonID => m_dungeon.GetString("id");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        m_itemCtrl = actor.GetItemController();
        m_mainlineCtrl = actor.GetMainlineController()!;
        m_guideCtrl = actor.GetGuideController();
        ReadParameters(e.ps);
        UpdateUI();
        m_guideCtrl?.OnMainlineDungeonUIShow();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        awakeTaskID = "";
        if (!GlobalManager.isQuitting) UIMgr.instance.CloseUI("LevelInfoUI");
    }

    public virtual void UpdateUI()
    {
        m_preSelectLevel = m_preSelectLevelID.Length > 0 ? m_mainlineCtrl.GetLevel(m_dungeon, m_preSelectLevelID) : null;
        m_levelList = [.. m_mainlineCtrl.GetLevelList(m_area, m_dungeon).OfType<JsonTree>()];
        // A first win turns the table's row into a record of the player's own.
        if (m_curLevel is { } chosen) m_curLevel = m_levelList.Find(level => level.GetString("id") == chosen.GetString("id"));
        m_lastActivateLevel = m_levelList.FindLast(IsOpen) ?? m_levelList.FirstOrDefault();
        xLabel("Title")!.SetTextKey(m_dungeon.GetString("name"));
        SetSwitchButtons();
        UpdateLevelList();
    }

    public void SelectLevel(string levelID)
    {
        for (int i = 0; i < m_levelList.Count; i++)
        {
            bool isChosen = m_levelList[i].GetString("id") == levelID;
            SetHighlight(i, isChosen);
            if (isChosen) m_curLevel = m_levelList[i];
        }
        if (m_curLevel?.GetString("id") == levelID) ShowLevelInfo();
    }

    public void ShowLevelInfo()
    {
        JsonTree shown = JsonTree.Create("level", m_curLevel, "dungeon", m_dungeon, "area", m_area, "awakeTaskID", awakeTaskID);
        if (UIMgr.instance.IsUIActive("LevelInfoUI")) UIMgr.instance.OnEvent("LevelInfoUI", "SetLevelInfo", shown);
        else UIMgr.instance.ShowUI("LevelInfoUI", shown);
    }

    /// <summary>Chooses the level that was asked for, the one chosen last, or the next to win.</summary>
    public void CheckShowLevelInfo()
    {
        if (m_preSelectLevel is not null) SelectLevel(m_preSelectLevelID);
        else if (m_lastActivateLevel is null) return;
        else if (!m_mainlineCtrl.IsLevelPass(m_lastActivateLevel)) SelectLevel(m_lastActivateLevel.GetString("id"));
        else SelectLevel((m_curLevel ?? m_levelList[0]).GetString("id"));
    }

    public bool IsCanGoPreDungeon()
    {
        int place = Dungeons.IndexOf(DungeonID), area = AreaIDs.IndexOf(AreaID);
        if (place > 0) return m_mainlineCtrl.IsDungeonActivate(AreaID, Dungeons[place - 1], false);
        if (place == 0 && area >= 0) return area > 0 && m_mainlineCtrl.IsAreaActivate(AreaIDs[area - 1], false);
        GlobalManager.LogError($"IsCanGoPreDungeon curDungeonID:{DungeonID} areaID:{AreaID}");
        return false;
    }

    public bool IsCanGoNextDungeon()
    {
        int next = Dungeons.IndexOf(DungeonID) + 1;
        if (next < Dungeons.Count) return m_mainlineCtrl.IsDungeonActivate(AreaID, Dungeons[next], false);
        return NextArea is { } area && m_mainlineCtrl.IsAreaActivate(area, false);
    }

    public void GoPreDungeon()
    {
        int place = Dungeons.IndexOf(DungeonID), area = AreaIDs.IndexOf(AreaID);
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
        int level = ConfigManager.GetConfig("dungeons", isLast ? FirstDungeon(NextArea!) ?? "" : Dungeons[next])?.GetInt("activate_level") ?? 0;
        bool isLevelEnough = GlobalManager.main_actor!.GetPropController()!.GetInt("level") >= level;
        return !isLast && isLevelEnough ? Localization.Get("s_dungeons_not_activate") : string.Format(Localization.Get("s_n_level_activate"), level);
    }

    protected bool IsOpen(JsonTree level) => m_mainlineCtrl.IsMainlineLevelActivate(level.GetString("id"));

    /// <summary>In task mode only the level of the task can be chosen.</summary>
    protected bool IsChoosable(JsonTree level) => IsTask ? level.GetString("id") == m_preSelectLevelID : IsOpen(level);

    protected abstract void UpdateLevelList();

    protected abstract void SetHighlight(int index, bool isChosen);

    private string? NextArea => AreaIDs.IndexOf(AreaID) + 1 is var next && next < AreaIDs.Count ? AreaIDs[next] : null;

    private static string? FirstDungeon(string areaID) => ConfigManager.GetConfig("mainline_area", areaID)?.GetStringList("dungeon_ids").FirstOrDefault();

    private void Open(string areaID, string dungeonID) => UIMgr.instance.ShowUI(uiName, JsonTree.Create("areaID", areaID, "dungeonID", dungeonID));

    private void ReadParameters(JsonTree ps)
    {
        m_preSelectLevelID = ps.GetString("sub_ui");
        awakeTaskID = ps.GetString("awakeTaskID");
        (string area, string dungeon) = (ps.GetString("areaID"), ps.GetString("dungeonID"));
        if (area.Length == 0 || dungeon.Length == 0)
        {
            JsonTree row = ConfigManager.GetConfig("levels", m_preSelectLevelID) ?? JsonTree.Empty;
            (area, dungeon) = (row.GetString("area_id"), row.GetString("dungeon_id"));
        }
        if (DungeonID != dungeon) m_curLevel = null;
        m_area = m_mainlineCtrl.GetArea(area) ?? throw new KeyNotFoundException("there is no area " + area);
        m_dungeon = m_mainlineCtrl.GetDungeon(m_area, dungeon) ?? throw new KeyNotFoundException("there is no dungeon " + dungeon);
    }

    private void SetSwitchButtons()
    {
        xSubObject("PreBtn")!.SetActive(!IsTask && IsCanGoPreDungeon());
        xSubObject("NextBtn")!.SetActive(!IsTask);
        xSubObject("PreBtn")!.SetListener(GoPreDungeon);
        xSubObject("NextBtn")!.SetListener(() =>
        {
            if (IsCanGoNextDungeon()) GoNextDungeon();
            else UIMgr.instance.ShowMessage(GetNextTip());
        });
    }
}
