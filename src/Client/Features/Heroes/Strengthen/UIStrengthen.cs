/*
 * Holds the tabs for halo, rehearsals and ranking and opens the screen behind each. Show passes
 * the hero and the flags of open pages; OnShow stores both, draws the locks and sets a tab.
 * PopupDetailUI then opens the page or, if it is closed, says why and goes back. The keys of
 * s_screens must match the names of the tab objects and the flags in m_openState, and their order
 * decides which open page is tried next.
 */
namespace Dravo.Client;

/// <summary>The last page of the hero list: halo, rehearsals and ranking of a hero, each a screen of its own.</summary>
[Screen("StrengthenUI")]
public sealed class UIStrengthen : XUI
{
    private static readonly OrderedDictionary<string, string> s_screens = new() { ["aureole"] = "AureoleMainUI", ["refine"] = "RefineUI", ["rank"] = "HeroRankUI" };

    private JsonTree m_hero = JsonTree.Empty, m_openState = JsonTree.Empty;
    private UIToggleEx m_funcTab = null!;
    /// <summary>
    /// The last page that opened. OnShow tries it first and then the others in the order of
    /// s_screens: after "refine", a hero without refine or aureole lands on "rank".
    /// </summary>
    private string curTabName = "aureole";
    private GuideController? guideCtrl;

    public UIStrengthen() => m_mutexGroup = "Hero";

    private static FeatureController Features => GlobalManager.main_actor!.GetFeatureController()!;

    public static void Show(HeroRecord hero, JsonTree openState)
    {
        // OpenStateOf leaves the ranking out, so it is added here and again in FollowHero. With no
        // page open, the search for a first tab in OnShow would throw.
        openState["rank"] = true;
        UIMgr.instance.ShowUI("StrengthenUI", JsonTree.Create("hero", hero, "openState", openState));
    }

    /// <summary>Which of the pages are open for a hero.</summary>
    public static JsonTree OpenStateOf(HeroRecord hero)
    {
        int level = ConfigManager.tables.Row<FeatureRow>("RefineUI")?.LimitLevel.FirstOrDefault() ?? 0;
        // The setting holds a quality and, if given, a step within it: [3, 1] becomes step 1 of
        // quality 3, [3] becomes step 0, and an empty list gives the default.
        QualityStep first = ConfigManager.misc.AureoleOpenQuality is [var quality, .. var rest] ? new QualityStep(quality, rest.FirstOrDefault()) : default;
        return JsonTree.Create("aureole", Features.IsFeatureOpen("aureole") && QualityStep.Of(hero).CompareTo(first) >= 0,
            "refine", Features.IsFeatureOpen("RefineUI") && hero.Level >= level);
    }

    [Sample]
    private static void OpenSample()
    {
        HeroRecord hero = GlobalManager.main_actor!.GetHeroController()!.First();
        Show(hero, OpenStateOf(hero));
    }

    public override void OnStart()
    {
        base.OnStart();
        m_funcTab = xWidget<UIToggleEx>("FuncTab")!;
        m_funcTab.SetListener(PopupDetailUI);
        guideCtrl = GlobalManager.main_actor?.GetGuideController();
        guideCtrl?.SetEventListener("actor.hero", this, _ => UpdatePoint());
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["hero", "level"], this, FollowHero);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (e.ps.GetSubJsonTree("hero")?.As<HeroRecord>() is not { } hero) return;
        (m_hero, m_openState) = (hero, e.ps.GetSubJsonTree("openState") ?? JsonTree.Empty);
        UpdatePoint();
        ShowLocks();
        // The ranking is open for everybody.
        m_funcTab.SetTab(s_screens.Keys.Prepend(curTabName).First(page => m_openState.GetBool(page)), true);
    }

    /// <summary>"Level up" stands beside this page.</summary>
    private void FollowHero()
    {
        // The listener is set in OnStart, so a change may come before any hero has been shown.
        if (m_hero.IsEmpty()) return;
        m_openState = OpenStateOf(m_hero);
        m_openState["rank"] = true;
        ShowLocks();
    }

    private void ShowLocks()
    {
        foreach (string page in s_screens.Keys) m_funcTab.Object.Find(page)!.FindSubObjectRecursive("lock")?.SetActive(!m_openState.GetBool(page));
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (GlobalManager.isQuitting) return;
        // The pages are screens of their own and would stay open after this one closes.
        foreach (string screen in s_screens.Values)
            if (UIMgr.instance.IsUIActive(screen)) UIMgr.instance.CloseUI(screen);
    }

    private void UpdatePoint() => m_funcTab.Object.Find("aureole")!.ShowGuidePoint(guideCtrl?.IsHeroAureoleNeedHandle(m_hero.As<HeroRecord>().Uid) == true);

    private void PopupDetailUI()
    {
        string page = m_funcTab.currentTab!.Name;
        if (m_openState.GetBool(page))
        {
            curTabName = page;
            // The ranking has to be asked for and is shown when the reply comes; the other pages
            // open at once with the hero.
            if (page == "rank") UIHeroRank.Ask(m_hero.As<HeroRecord>().Id, WhileShown<JsonTree>(ShowRanks));
            else UIMgr.instance.ShowUI(s_screens[page], m_hero);
        }
        else
        {
            UIMgr.instance.ShowMessage(WhyClosed(page));
            // Puts the tab back on the page that last opened, which curTabName still names.
            m_funcTab.SetTab(curTabName, false);
        }
    }

    /// <summary>The player may have gone on to another page before they came.</summary>
    private void ShowRanks(JsonTree ranks)
    {
        if (curTabName == "rank") UIHeroRank.Show(ranks);
    }

    private static string WhyClosed(string page)
    {
        if (page != "aureole") return Features.GetFeatureOpenStr("RefineUI");
        // If the feature itself is open, the hero's quality is what keeps the halo closed, so the
        // text names the quality needed.
        return Features.IsFeatureOpen("aureole")
            ? Localization.Get("s_aureole_open_tip", HeroController.QualityToName(ConfigManager.misc.AureoleOpenQuality.FirstOrDefault()))
            : Features.GetFeatureOpenStr("aureole");
    }
}
