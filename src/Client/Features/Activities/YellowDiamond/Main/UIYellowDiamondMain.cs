/*
 * Opens the gift page that belongs to the chosen tab and offers the ways to buy a membership.
 * OnShow picks the tab, sets the button texts from the membership flags and then calls OpenPage,
 * which is also the listener of the tabs. OpenPage looks up the current tab's object name in
 * s_pages and calls that page's Show.
 */
namespace Dravo.Client;

/// <summary>The club's house, with a page for each kind of gift. The pages are screens of their own.</summary>
[Screen("YellowDiamondMainUI")]
public sealed class UIYellowDiamondMain : XUI
{
    /// <summary>
    /// The keys must equal the object names of the tabs in FuncTab, and are also the values
    /// accepted as the "tab" parameter. A tab without an entry makes OpenPage throw.
    /// </summary>
    private static readonly Dictionary<string, Action> s_pages = new()
    {
        ["novice"] = UINoviceYellowDiamond.Show,
        ["daily"] = UIDailyYellowDiamond.Show,
        ["level"] = UILevelYellowDiamond.Show,
    };

    public UIYellowDiamondMain()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    private static YellowDiamondController Club => GlobalManager.main_actor!.GetYellowDiamondController()!;

    private UIToggleEx Tabs => xWidget<UIToggleEx>("FuncTab")!;

    public static void Show() => UIMgr.instance.ShowUI("YellowDiamondMainUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("openYellowBtn").SetListener(static () => Leave(Club.OpenYellowDiamondHttp));
        xButton("yearBtn").SetListener(static () => Leave(Club.OpenYellowDiamondYearHttp));
        xButton("tencentYellowBtn").SetListener(static () => UITencentYellowDiamond.Show(true));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Tabs.SetListener(OpenPage);
        // A missing or empty parameter means novice; an unknown name leaves the toggle on the tab
        // it had.
        string wanted = e.ps.GetString("tab") is { Length: > 0 } tab ? tab : "novice";
        if (s_pages.ContainsKey(wanted)) Tabs.SetTab(wanted, false);
        xButton("openYellowBtn")!.SetText(Localization.Get(Club.IsYellowVip() ? "s_yellow_diamond_renew" : "s_yellow_diamond_open"));
        xButton("yearBtn")!.SetText(Localization.Get(Club.IsYellowYearVip() ? "s_yellow_diamond_renew_year" : "s_yellow_diamond_open_year"));
        OpenPage();
    }

    private void OpenPage()
    {
        if (Tabs.currentTab is { } tab) s_pages[tab.Object.Name]();
    }

    private static void Leave(Action buy)
    {
        buy();
        GlobalManager.instance.currentState?.ReturnToLastUI();
    }

    [Sample]
    private static void OpenSample()
    {
        // The controller must be on the actor first, because OnShow uses Club without a null
        // check.
        GlobalManager.main_actor!.CheckAddComponent<YellowDiamondController>();
        Show();
    }
}
