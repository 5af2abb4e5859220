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

    /// <summary>The last open area when the page was seen last.</summary>
    private int m_lastOpen = int.MaxValue;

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
        if (e.ps.GetString("areaID") is { Length: > 0 } area) TurnTo(area, e.ps);
        UpdateUI();
        actor.GetGuideController()?.OnMainlineUIShow();
    }

    public override void ScreenSizeChanged()
    {
        base.ScreenSizeChanged();
        if (m_lastActivateIdx >= 0) UpdateUI();
    }

    /// <summary>The way is the same on all days, and the player stays where he has scrolled to.</summary>
    public override void OnNewDay() { }

    [Message]
    public void UpdateUI()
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
        // A new area is where the player goes on.
        if (m_lastActivateIdx < 0 || m_lastActivateIdx > last || last > m_lastOpen) m_lastActivateIdx = last;
        m_lastOpen = last;
        m_centerXlist?.Recenter(m_lastActivateIdx);
        xLabel("stars")!.SetInt(m_mainlineCtrl.GetAllDungeonCurStarNum());
    }

    /// <summary>Once: the way back leads to the page that was seen last.</summary>
    private void TurnTo(string area, JsonTree road)
    {
        (m_lastActivateIdx, m_lastOpen) = (m_mainlineCtrl.GetAreaList().FindIndex(one => one?.GetString("id") == area), int.MaxValue);
        road.Remove("areaID");
    }

    private static void FitToScreen(Widget page)
    {
        Vector2 screen = UiRoot.Current!.Size;
        (page.Width, page.Height) = ((int)screen.X, (int)screen.Y);
        page.UpdateLayout();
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
