using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>The way into the campaign: a page for each area with its dungeons, and boxes for the stars won there.</summary>
[Screen("MainLineUI")]
public sealed partial class UIMainline : XUI
{
    private MainlineController m_mainlineCtrl = null!;
    private UICenterXListOnScrollView? m_centerXlist;
    private SceneObject? preBtn;
    private SceneObject? nextBtn;
    private int m_lastActivateIdx = -1;

    public UIMainline()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        modal = MODAL_TYPE.MODAL_WITH_BLUR;
        isNeedGoBack = true;
    }

    public override void OnStart()
    {
        base.OnStart();
        preBtn = xSubObject("PreBtn");
        nextBtn = xSubObject("NextBtn");
        preBtn?.SetListener(() => m_centerXlist?.CenterPre());
        nextBtn?.SetListener(() => m_centerXlist?.CenterNext());
        xButton("pass").SetListener(static () => Roads.Open("RankUI", JsonTree.Create("param_1", "pass")));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UISystemBar.ShowSystemBar();
        if (GlobalManager.main_actor is not { } actor) return;
        m_mainlineCtrl = actor.GetMainlineController()!;
        m_centerXlist = xWidget<UICenterXListOnScrollView>("SubPanel");
        UpdateUI();
        actor.GetGuideController()?.OnMainlineUIShow();
    }

    public override void ScreenSizeChanged()
    {
        base.ScreenSizeChanged();
        if (m_lastActivateIdx >= 0) UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        try
        {
            List<JsonTree?> areas = m_mainlineCtrl.GetAreaList();
            XList pages = xWidget<XList>("AreaList")!;
            pages.Resize(areas.Count);
            int last = 0;
            for (int i = 0; i < areas.Count; i++)
            {
                FitToScreen(pages[i]);
                if (areas[i] is not { } area) continue;
                UpdateDungeons(area, pages[i].Object);
                if (m_mainlineCtrl.IsAreaActivate(area.GetString("id"), false)) last = i;
            }
            pages.Layout(isDepthRecursive: true);
            m_centerXlist?.SetListener((_, count, index) => ShowPage(areas[index]!, count, index));
            if (m_lastActivateIdx < 0 || m_lastActivateIdx > last) m_lastActivateIdx = last;
            m_centerXlist?.Recenter(m_lastActivateIdx);
            xLabel("stars")!.SetInt(m_mainlineCtrl.GetAllDungeonCurStarNum());
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
        }
    }

    private static void FitToScreen(Widget page)
    {
        Vector2 screen = UiRoot.Current!.Size;
        (page.Width, page.Height) = ((int)screen.X, (int)screen.Y);
        page.UpdateLayout();
    }

    private void UpdateDungeons(JsonTree area, SceneObject page)
    {
        List<JsonTree> dungeons = [.. m_mainlineCtrl.GetDungeonList(area).OfType<JsonTree>()];
        XLand land = page.GetComponentInChildren<XLand>()!;
        if (dungeons is [var first, ..]) land.picture = first.GetString("bg").Replace("-1", "-area");
        XList tiles = page.GetComponentInChildren<XList>()!;
        tiles.Clear();
        string next = m_mainlineCtrl.GetLastActivateLevelID() ?? "";
        if (next.Length > 0 && m_mainlineCtrl.IsLevelPass(m_mainlineCtrl.GetLevel(next)!)) next = "";
        bool isFirstLocked = true;
        for (int i = 0; i < dungeons.Count; i++)
        {
            Widget tile = tiles.AddElement()!;
            land.PutAt(i, tile);
            tile.Object.Name = dungeons[i].GetString("id");
            XDungeon shown = tile.Object.GetComponentInChildren<XDungeon>()!;
            shown.SetDungeon(dungeons[i]);
            string tip = "";
            if (m_mainlineCtrl.IsDungeonActivate(area.GetString("id"), tile.Object.Name, false))
            {
                ShowOpen(shown, area, dungeons[i]);
            }
            else
            {
                ShowLocked(shown);
                // Only the next one says which level opens it, and only when nothing else is missing.
                if (isFirstLocked && m_mainlineCtrl.IsDungeonActivate(area.GetString("id"), tile.Object.Name, true))
                    tip = string.Format(Localization.Get("s_n_level_activate"), dungeons[i].GetInt("activate_level"));
                isFirstLocked = false;
            }
            tile.Object.Find("next")!.SetActive(dungeons[i].GetStringList("level_ids").Contains(next));
            tile.Object.Find("Tip")!.SetActive(tip.Length > 0);
            if (tip.Length > 0) tile.GetWidget<Label>("Tip")!.Text = tip;
        }
    }

    private void ShowOpen(XDungeon tile, JsonTree area, JsonTree dungeon)
    {
        tile.SetListener(JsonTree.Create("areaID", area.GetString("id"), "dungeonID", dungeon.GetString("id")), static road => UIMgr.instance.ShowUI("LevelMapUI", road));
        tile.SetProcess(m_mainlineCtrl.GetDungeonCurStarNum(area, dungeon), m_mainlineCtrl.GetDungeonStarCount(area, dungeon));
    }

    private static void ShowLocked(XDungeon tile)
    {
        tile.SetGray(true);
        tile.SetLock(true);
        tile.SetEnable(false);
    }

    private void ShowPage(JsonTree area, int count, int index)
    {
        m_lastActivateIdx = index;
        xLabel("XLabel")!.Text = $"{area.GetString("id")}-{Localization.Get(area.GetString("name"))}";
        UpdateAchievement(area);
        nextBtn?.SetActive(count != index + 1);
        preBtn?.SetActive(index != 0);
    }
}
