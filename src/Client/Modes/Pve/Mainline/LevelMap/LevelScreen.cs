namespace Dravo.Client;

/// <summary>What the two screens with the levels of one dungeon share: which level is chosen, and what opens with it.</summary>
public abstract partial class LevelScreen : XUI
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

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        m_itemCtrl = actor.GetItemController();
        m_mainlineCtrl = actor.GetMainlineController()!;
        m_guideCtrl = actor.GetGuideController();
        ReadParameters(e.ps);
        UpdateUI();
        if (m_lastActivateLevel is { } next) ResourceManager.ExpectLevel(next.GetString("map")); // all levels of a dungeon are fought for in one place
        ShowCompanions();
        m_guideCtrl?.OnMainlineDungeonUIShow();
    }

    /// <summary>What opens with the screen, before a lesson begins, which may lead to another one.</summary>
    protected virtual void ShowCompanions() { }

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

    protected bool IsOpen(JsonTree level) => m_mainlineCtrl.IsMainlineLevelActivate(level.GetString("id"));

    /// <summary>In task mode only the level of the task can be chosen.</summary>
    protected bool IsChoosable(JsonTree level) => IsTask ? level.GetString("id") == m_preSelectLevelID : IsOpen(level);

    protected abstract void UpdateLevelList();

    protected abstract void SetHighlight(int index, bool isChosen);

    private void ReadParameters(JsonTree ps)
    {
        m_preSelectLevelID = ps.GetString("sub_ui");
        awakeTaskID = ps.GetString("awakeTaskID");
        (string area, string dungeon) = (ps.GetString("areaID"), ps.GetString("dungeonID"));
        if (area.Length == 0 || dungeon.Length == 0)
        {
            // Asked for nothing, it shows how far the player has come.
            if (m_preSelectLevelID.Length == 0) m_preSelectLevelID = m_mainlineCtrl.GetLastActivateLevelID() ?? "";
            LevelsRow row = ConfigManager.tables.Row<LevelsRow>(m_preSelectLevelID) ?? new();
            (area, dungeon) = (row.AreaId, row.DungeonId);
        }
        if (DungeonID != dungeon) m_curLevel = null;
        m_area = m_mainlineCtrl.GetArea(area) ?? throw new KeyNotFoundException("there is no area " + area);
        m_dungeon = m_mainlineCtrl.GetDungeon(m_area, dungeon) ?? throw new KeyNotFoundException("there is no dungeon " + dungeon);
    }
}
