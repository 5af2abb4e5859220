/*
 * Sets up the team screen, takes in what the opener passed and calls him back. OnShow resets the
 * filter, reads the parameters and then draws the buttons, the list and the line-up, in that order
 * because the drawing depends on the parameters. The callbacks get an empty tree: the team itself
 * is read from the static s_team, which remains after closing. The static s_teamParam does not, as
 * OnClose empties it.
 */
namespace Dravo.Client;

/// <summary>
/// Where the player picks the heroes of a team. Whoever needs one opens it with a team and callbacks, and reads the edited
/// team back from here when he is called; the screen stays open until he closes it.
/// </summary>
[Screen("AdjustTeamUI")]
public sealed partial class UIAdjustTeam : XUI
{
    public const int TEAM_HERO_COUNT_MAX = 6;

    private const string ScreenName = "AdjustTeamUI";
    private const string RankMatch = "rank_arena";
    private const string KingArena = "king_arena";
    private const string UnionMine = "union_mine";

    /// <summary>The team in hand, records by uid. It outlives the screen, so that its opener can read it.</summary>
    public static JsonTree s_team { get; private set; } = new();

    /// <summary>Which team of a mode with three is in hand.</summary>
    public static int m_curIndex { get; set; }

    /// <summary>
    /// Not among the screen's parameters: openers set it just before they show the screen, and
    /// after any closing, which would empty it.
    /// </summary>
    private static string s_teamParam = "";

    private HeroController? m_heroCtrl;
    /// <summary>
    /// Null means all heroes that the player owns, until the list under All has been drawn and is
    /// stored here.
    /// </summary>
    private List<JsonTree>? m_avail_hero_list;
    private JsonTree? m_hero_states;
    private int m_teamCountLimit = TEAM_HERO_COUNT_MAX;
    private Action<JsonTree>? m_okCB, m_goNextCB, m_saveCB;
    private Action? m_back;
    private UIToggleEx m_heroFilterTab = null!, m_three_team_tabs = null!;

    public override void OnStart()
    {
        base.OnStart();
        m_heroFilterTab = xWidget<UIToggleEx>("HeroFilterTab")!;
        m_heroFilterTab.SetListener(UpdateHeroList);
        m_three_team_tabs = Object.GetWidget<UIToggleEx>("three_team_tabs")!;
        m_three_team_tabs.SetListener(OnTeamTab);
        m_myteamModelPreviewer = xSubObject("team_model")!;
        talent_tabList = GetTabList("Tank", "Warrior", "Assassin", "Priest", "Mage", "Archer");
        eType_tabList = GetTabList("Water", "Fire", "Electricity", "Earth", "Holy", "Dark", "Poison");
        xButton("Close").SetListener(() =>
        {
            // Closing comes first, so that whatever m_back opens is not closed again, even if it
            // is this screen.
            CloseUI();
            m_back?.Invoke();
        });
        xButton("OK").SetListener(() => CallWithTeam(m_okCB));
        xButton("GoNext").SetListener(() => CallWithTeam(m_goNextCB));
        xButton("Save").SetListener(() => CallWithTeam(m_saveCB));
        xButton("Formation").SetListener(OpenSavedTeams);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        m_heroCtrl = actor.GetHeroController();
        (m_selectAll, m_switch) = (true, false);
        UpdateTabState();
        // Must come before UpdateUI, which reads the lit tab: one left on Switch would flip the
        // tabs to elements at once.
        m_heroFilterTab.SetTab(All, false);
        ReadParameters(e.ps);
        ShowButtons();
        UpdateUI();
        ShowTeamTabs();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        s_teamParam = "";
        m_avail_hero_list = null;
        // While the program quits, the tip and the other screens are left alone.
        if (GlobalManager.isQuitting) return;
        UITip.Close();
        UIMgr.instance.OnEvent("ArenaUI", "UpdateTopThree", null);
        UIMgr.instance.OnEvent("TwmUI", "UpdateTopThree", null);
    }

    public void UpdateUI()
    {
        UpdateHeroList();
        UpdateMyTeamPreview();
    }

    private void ReadParameters(JsonTree ps)
    {
        m_hero_states = ps.GetSubJsonTree("herosState");
        m_avail_hero_list = ps.GetObject("avail_hero_list") as List<JsonTree>;
        // Openers that name no limit, such as ShowAdjustTeamByChangeTeam, get 6.
        m_teamCountLimit = ps.GetInt("teamCountLimit", TEAM_HERO_COUNT_MAX);
        s_team = ps.GetSubJsonTree("team") ?? new JsonTree();
        m_okCB = ps.GetUIEventCallback("okCB");
        m_goNextCB = ps.GetUIEventCallback("goNextCB");
        m_saveCB = ps.GetUIEventCallback("saveCB");
        m_back = ps.GetObject("back") as Action;
    }

    private void ShowButtons()
    {
        // Saving excludes the rest: with a save callback neither Formation, GoNext nor OK is
        // shown. Otherwise GoNext and OK depend on their callbacks, so a rank match team, opened
        // with okCB alone, has OK and Formation.
        bool isSaving = m_saveCB is not null;
        xSubObject("Save")!.SetActive(isSaving);
        xSubObject("Formation")!.SetActive(!isSaving);
        xSubObject("GoNext")!.SetActive(!isSaving && m_goNextCB is not null);
        xSubObject("OK")!.SetActive(!isSaving && m_okCB is not null);
    }

    private void OpenSavedTeams()
    {
        // Without any saved team the player is asked to create one, which needs at least one hero
        // in hand; ChooseSavedTeam is handed on to follow that.
        if (SavedTeams.All.Count > 0) ChooseSavedTeam();
        else if (s_team.IsEmpty()) UIMgr.instance.ShowMessage("s_at_last_select_a_hero");
        else UIMgr.instance.ShowOKCancelMessageBox("s_need_create_team_1", () => UITeamName.CreateTeamShow(ChooseSavedTeam), null);
    }

    /// <summary>The other screen goes on with the task of this one, which forgets it by closing.</summary>
    private void ChooseSavedTeam()
    {
        (Action? ok, Action? next) = (Plain(m_okCB), Plain(m_goNextCB));
        (JsonTree? states, List<JsonTree> heroes, string param) = (m_hero_states, m_avail_hero_list ?? [], s_teamParam);
        // All that is needed later is gathered before CloseUI, since OnClose empties s_teamParam
        // and m_avail_hero_list. The way back sets s_teamParam again before it shows the screen.
        // The save callback is not carried along, because the Formation button is hidden when
        // there is one.
        JsonTree task = JsonTree.Create("team", s_team, "herosState", states, "avail_hero_list", m_avail_hero_list, "teamCountLimit", m_teamCountLimit,
            "okCB", m_okCB, "goNextCB", m_goNextCB);
        CloseUI();
        UIEditTeam.Show(ok, next, states, heroes, param, 1, true, () =>
        {
            s_teamParam = param;
            UIMgr.instance.ShowUI(ScreenName, task);
        });
    }

    /// <summary>
    /// No callback stays null instead of becoming an action that does nothing.
    /// </summary>
    private static Action? Plain(Action<JsonTree>? callback) => callback is null ? null : () => callback(JsonTree.Empty);

    private static void CallWithTeam(Action<JsonTree>? callback)
    {
        if (callback is null) return;
        // An empty team never reaches the opener. The screen is not closed here; that is up to the
        // callback.
        if (s_team.IsEmpty()) UIMgr.instance.ShowMessage("s_at_last_select_a_hero");
        else callback(JsonTree.Empty);
    }
}
