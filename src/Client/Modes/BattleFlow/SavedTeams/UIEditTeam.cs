/*
 * Shows the player's saved teams and hands the chosen one to the callbacks given to Show. Show
 * packs its arguments into a JsonTree, OnShow unpacks them into fields, and the buttons set up in
 * OnStart work on those fields. Changing or adding a team closes this screen and opens
 * UIAdjustTeam; when that is done or given up, Reopen shows this screen again with the same
 * arguments. A caller that wants only a look uses the short Show, which passes no callbacks and no
 * hero states.
 */
namespace Dravo.Client;

/// <summary>The player's own teams: to look at, to change, and to send on the task that opened this screen.</summary>
[Screen("EditTeamUI")]
public sealed partial class UIEditTeam : XUI
{
    private const string ScreenName = "EditTeamUI";

    private List<JsonTree> hero_list = [];
    /// <summary>
    /// The number of the chosen team, counted from 1; it is the key in the saved teams, not an
    /// index.
    /// </summary>
    private int No = 1;
    private Action? m_okCB, m_goNextCB, m_back;
    private JsonTree? m_heroListState;
    private List<JsonTree> m_canUseHeroList = [];
    private bool m_showUseBtn;
    private string team_param = "";

    /// <param name="heroListState">By uid, why a hero can't come.</param>
    /// <param name="canUseHeroList">Empty means all.</param>
    /// <param name="back">Where the player stood before, and stands again when he chooses none.</param>
    public static void Show(Action? ok, Action? next, JsonTree? heroListState, List<JsonTree> canUseHeroList, string team_param, int No, bool showUseBtn, Action? back = null) =>
        UIMgr.instance.ShowUI(ScreenName, JsonTree.Create("okCB", ok, "goNextCB", next, "herosState", heroListState, "canUseHeroList", canUseHeroList,
            "team_param", team_param, "No", No, "showUseBtn", showUseBtn, "back", back));

    public static void Show(int No, bool showUseBtn) =>
        Show(null, null, null, GlobalManager.main_actor!.GetHeroController()!.GetOwnHeros(static _ => true), "", No, showUseBtn);

    [Road("team")]
    private static void OpenFirst()
    {
        // A player without a saved team is first asked to make one, so the screen doesn't open
        // with no tabs.
        if (GlobalManager.main_actor!.GetPropController()!.GetSubJsonTree("formation") is { Count: > 0 }) Show(1, false);
        else UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_need_create_team"), CreateFirst, null);
    }

    /// <summary>The first team is lined up, beginning with the campaign's, named and shown.</summary>
    public static void CreateFirst() => UIAdjustTeam.ShowAdjustTeamByCreateFormation(UIAdjustTeam.OrCampaignTeam(new JsonTree()), new JsonTree(), null, "", static _ =>
        UITeamName.CreateTeamShow(static () =>
        {
            UIAdjustTeam.CloseUI();
            Show(1, false);
        }));

    [Sample]
    private static void OpenSample() => Show(1, true);

    public override void OnStart()
    {
        base.OnStart();
        xButton("Close").SetListener(() =>
        {
            // Closed first, so that whatever m_back opens comes after this screen has gone.
            CloseUI();
            m_back?.Invoke();
        });
        xButton("UseTeam").SetListener(Use);
        xButton("ChangeTeam").SetListener(Change);
        // The heroes go along because a rename sends the whole team again; UpdateTeamList then
        // redraws the tabs with the new name.
        xButton("ChangeNameBtn").SetListener(() => UITeamName.ChangeNameShow(No, JsonTree.Create("team", hero_list), UpdateTeamList));
        xButton("addBtn").SetListener(Add);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_okCB, m_goNextCB, m_back) = (e.ps.GetObject("okCB") as Action, e.ps.GetObject("goNextCB") as Action, e.ps.GetObject("back") as Action);
        m_heroListState = e.ps.GetSubJsonTree("herosState");
        m_canUseHeroList = e.ps.GetSubJsonTreeList("canUseHeroList");
        m_showUseBtn = e.ps.GetBool("showUseBtn");
        team_param = e.ps.GetString("team_param");
        // A number below 1 becomes 1, as teams are counted from 1.
        No = Math.Max(1, e.ps.GetInt("No"));
        UpdateTeamList();
    }

    public override void OnClose(XEvent e)
    {
        hero_list = [];
        base.OnClose(e);
    }

    /// <summary>
    /// The fields still hold what the last OnShow read, so the task, its callbacks and the way back
    /// survive a detour through UIAdjustTeam. Only the number may differ.
    /// </summary>
    private void Reopen(int number) => Show(m_okCB, m_goNextCB, m_heroListState, m_canUseHeroList, team_param, number, m_showUseBtn, m_back);

    private void Use()
    {
        if (!ThisTeamCanUse())
        {
            UIMgr.instance.ShowMessage("s_no_use_team");
            return;
        }
        // m_okCB comes before m_goNextCB, and each one given is called back through its own
        // SetTeam with the shown heroes. With neither, the button only closes the screen.
        foreach (Action? cb in (Action?[])[m_okCB, m_goNextCB])
            if (cb is not null) UIAdjustTeam.SetTeam(hero_list, _ => cb());
        CloseUI();
    }

    private void Change()
    {
        JsonTree team = new JsonTree();
        // A team that can't be used as a whole is not carried over: one unusable hero is enough
        // for the editor to start empty.
        if (ThisTeamCanUse())
            foreach (HeroRecord hero in hero_list) team[hero.Uid] = hero;
        // Copied, so that the callbacks, which run later, save and reopen the team chosen at the
        // press even if No has changed by then.
        int number = No;
        // The first callback saves under the same number, with null for the name so that it stays,
        // and returns here only once the save has succeeded. The second returns without saving.
        UIAdjustTeam.ShowAdjustTeamByChangeTeam(team, m_heroListState, m_canUseHeroList, team_param, _ =>
            SavedTeams.Save(number, UIAdjustTeam.GetTeam(), null, "s_set_team_success", () =>
            {
                UIAdjustTeam.CloseUI();
                Reopen(number);
            }), () => Reopen(number));
        CloseUI();
    }

    private void Add()
    {
        // Checked before the editor opens, so nobody lines up a team that can't be kept.
        if (SavedTeams.IsFull)
        {
            SavedTeams.TellFull();
            return;
        }
        int number = No;
        CloseUI();
        UIAdjustTeam.ShowAdjustTeamByCreateFormation(new JsonTree(), m_heroListState, m_canUseHeroList, team_param, _ => UITeamName.CreateTeamShow(() =>
        {
            UIAdjustTeam.CloseUI();
            // UITeamName saves a new team under the old count plus one, so the new count is its
            // number: with two teams kept it becomes 3, and 3 is shown. Without a task to serve,
            // it opens without the use button.
            if (m_okCB is null && m_goNextCB is null) Show(SavedTeams.All.Count, false);
            else Reopen(SavedTeams.All.Count);
        }), () => Reopen(number));
    }
}
