/*
 * Runs the hero list screen and keeps its parts on the same hero. OnStart fetches widgets and
 * controllers and sets listeners; without a player it stops early and m_heroCtrl stays null, which
 * OnShow and ScreenSizeChanged check. OnShow sorts the list and chooses a hero through
 * OnSetCurrentHero, which changes m_hero first and then refreshes what depends on him. Later
 * events redraw the list in the order it has, while a new filter sorts it again.
 */
namespace Dravo.Client;

/// <summary>
/// The heroes: on the left all of them, owned ones first; beside them the chosen one, and a page about him. The pages are
/// screens of their own that share the group "Hero".
/// </summary>
[Screen("HeroListUI")]
public sealed partial class UIHeroList : XUI
{
    private const string FirstTab = "Detail";

    private UIToggleEx m_funcTab = null!;
    private XModelPreviewer m_modelPreviewer = null!;
    private XVirtualList m_heroListCtrl = null!;
    private HeroController? m_heroCtrl;
    private ItemController m_itemCtrl = null!;
    private PropController m_propCtrl = null!;
    private GuideController m_guideCtrl = null!;
    private JsonTree? m_last_hero, m_hero;
    private int m_framePointsChanged;
    private bool m_selectAll = true;
    private HERO_TALENT_TYPE m_talentType = HERO_TALENT_TYPE.TANK;

    public UIHeroList()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    internal JsonTree? Chosen => m_hero;

    public override void OnStart()
    {
        base.OnStart();
        m_funcTab = xWidget<UIToggleEx>("FuncTab")!;
        m_modelPreviewer = xWidget<XModelPreviewer>("ModelPreviewer")!;
        m_heroListCtrl = xWidget<XVirtualList>("MyHeroList")!;
        m_funcTab.SetListener(OnTabClick);
        if (GlobalManager.main_actor is not { } actor) return;
        m_heroCtrl = actor.GetHeroController();
        m_itemCtrl = actor.GetItemController()!;
        m_propCtrl = actor.GetPropController()!;
        m_guideCtrl = actor.GetGuideController()!;
        BindButtons();
        m_propCtrl.SetPropertyChangeEventListener(["hero", "items", "skill_points", "money"], this, OnMeansChanged);
        m_guideCtrl.SetEventListener("actor.hero", this, _ => OnPointChanged());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (m_heroCtrl is null) return;
        (m_selectAll, m_broughtIntoView) = (true, null);
        FitColumns();
        FitFigure();
        SortHeroList();
        // The tab is set before OnSetCurrentHero, which opens the page of the current tab. "Equip"
        // has no row in s_pages and leads to the first tab.
        if (e.ps.GetString("param_1") is { Length: > 0 } tab) m_funcTab.SetTab(tab == "Equip" ? FirstTab : tab, false);
        // The hero asked for goes first, then the one chosen last time, then the top of the
        // freshly sorted list.
        OnSetCurrentHero(e.ps.GetSubJsonTree("hero") ?? m_hero ?? m_myHeroes[0]);
        // Follows the choice, because it gives the elements their heroes and can then scroll to
        // m_hero and mark him.
        UpdateHeroList();
        m_propCtrl.SetPropertyChangeEventListener("hero", this, OnHeroesChanged);
        StartTalking();
        m_guideCtrl.OnHeroListUIShow();
    }

    public override void ScreenSizeChanged()
    {
        base.ScreenSizeChanged();
        if (m_heroCtrl is null) return;
        FitColumns();
        FitFigure();
        UpdateHeroList();
    }

    public override void OnForeground()
    {
        base.OnForeground();
        UpdatePower();
    }

    /// <summary>A class to show alone, or an empty tree for all.</summary>
    [Message]
    public void notify_filter_hero(JsonTree? ps)
    {
        m_selectAll = JsonTree.IsNullOrEmpty(ps);
        if (!m_selectAll) m_talentType = (HERO_TALENT_TYPE)ps!.GetInt("talent");
        // Lets the list scroll to the chosen hero again, since his place may have moved; he stays
        // chosen even if the filter hides him.
        m_broughtIntoView = null;
        SortHeroList();
        UpdateHeroList();
    }

    [Message] public void SetTab() => m_funcTab.SetTab(FirstTab, true);

    [Message]
    public void OnEvent()
    {
        UpdateHeroList();
        UpdateFuncBtnPointState();
    }

    private void OnMeansChanged()
    {
        // Asked here too, because a call put off to the frame's end may find the screen closed.
        if (!IsActive()) return;
        UpdateHeroEquipRedPointState();
        OnEvent();
    }

    /// <summary>Some points follow only when the window that has changed them closes, and many change at once.</summary>
    private void OnPointChanged()
    {
        int frame = World.Current.Clock.FrameCount;
        // One refresh per frame is enough: of three points changed in frame 500, the first books
        // it and the other two return.
        if (m_framePointsChanged == frame || !IsActive()) return;
        m_framePointsChanged = frame;
        CallOnTheFrameEnd(_ => OnMeansChanged());
    }

    private void OnHeroesChanged(XEvent e)
    {
        UpdatePower();
        UpdateHeroView();
        UpdataHeroEquip();
    }

    private void OnSetCurrentHero(JsonTree hero)
    {
        if (hero != m_hero) HideSayObj(); // those were his words
        (m_last_hero, m_hero) = (m_hero, hero);
        UpdateProprety();
        UpdateHeroView();
        UpdataHeroEquip();
        UpdateFuncBtnPointState();
        // Without a live tab the first one is set, so that OnTabClick has a page to open for the
        // new hero.
        if (!m_funcTab.currentTab.IsAlive()) m_funcTab.SetTab(FirstTab, false);
        OnTabClick();
        UpdateSelectedVB(m_last_hero, hero);
    }
}
