/*
 * Shows a mode's teams as rows, lets the player add or clear them and hands the whole formation to
 * the opener at the end. The ModeFormationController holds the data: a change is sent there, and
 * its callback runs UpdateUI, which reads everything again. A new team is picked in UIAdjustTeam,
 * which is told who already stands in a team and from which the result is then read.
 */
namespace Dravo.Client;

/// <summary>All teams that the player keeps for a mode which may take several. A hero stands in one of them only.</summary>
[Screen("TeamListEditUI")]
public sealed class UITeamListEdit : XUI
{
    /// <summary>
    /// Uids of the heroes in any team of the mode, each with the flag temp_use; UIAdjustTeam gets
    /// it as the heroes' states.
    /// </summary>
    private readonly JsonTree m_heroUseState = new();
    private string m_mode = "";
    private int m_most;
    private XUIEventCallback? m_okCB;
    private ModeFormationController m_fCtrl = null!;
    private JsonTree m_formation = new();

    /// <param name="cb">Gets the mode's whole formation when the player is done.</param>
    /// <param name="most">How many teams the mode takes.</param>
    public static void Show(string mode, XUIEventCallback? cb, int most = 1) => UIMgr.instance.ShowUI("TeamListEditUI", JsonTree.Create("mode", mode, "cb", cb, "most", most));

    [Sample]
    private static void OpenSample() => Show("guild_match", null);

    public static new void CloseUI() => UIMgr.instance.CloseUI("TeamListEditUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("addTeamBtn").SetListener(__on_add_team);
        xButton("sureBtn").SetListener(() =>
        {
            // Closed first, so that the callback can open another screen on a clear stage;
            // m_formation still holds what was last shown.
            CloseUI();
            m_okCB?.Callback(m_formation);
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        m_fCtrl = actor.GetModeFormationController()!;
        m_mode = e.ps.GetString("mode");
        m_okCB = e.ps.GetObject("cb") as XUIEventCallback;
        m_most = e.ps.GetInt("most");
        UpdateUI();
    }

    public void UpdateUI()
    {
        // A mode without a formation counts as having no teams: the list is empty, and a team can
        // be added if the mode takes any.
        m_formation = m_fCtrl.GetCompleteModeFormation(m_mode) ?? new JsonTree();
        __update_hero_use_state();
        // A row's number is the team's index in the mode, used to read its heroes and to remove
        // it.
        xWidget<XList>("list")!.Fill(Enumerable.Range(0, m_formation.Count).ToArray(), ShowTeam);
        xSubObject("addTeamBtn")!.SetActive(m_formation.Count < m_most);
        xLabel("t_cp")!.SetInt(m_fCtrl.GetFormationCombatPower(m_mode));
    }

    private void ShowTeam(Widget row, int team)
    {
        List<JsonTree> heroes = m_fCtrl.GetHeroList(m_mode, team);
        XCastleHeroViewList panel = row.GetWidget<XCastleHeroViewList>("team")!;
        panel.heroListState = ModeFormationController.GetModeFormationHeroState(m_fCtrl.GetModeFormation(m_mode));
        panel.heroList = heroes;
        row.GetWidget<Label>("power")!.SetInt(HeroController.GetTeamCombatPower(heroes));
        row.GetWidget<Button>("clear").SetListener(() => m_fCtrl.RemoveTeam(m_mode, team, new XUIEventCallback(this, _ => UpdateUI())));
    }

    private void __update_hero_use_state()
    {
        // Built anew from all teams, so the heroes of a cleared team become free again.
        m_heroUseState.Clear();
        foreach (JsonTree team in m_formation.Values.OfType<JsonTree>())
            foreach (string uid in team.GetSubJsonTree("heroes")?.Keys ?? []) m_heroUseState[uid] = JsonTree.Create("temp_use", true);
    }

    /// <summary>
    /// Begins with nobody chosen. The callback can count on at least one hero, because UIAdjustTeam
    /// turns back an empty team.
    /// </summary>
    private void __on_add_team() => UIAdjustTeam.ShowAdjustTeamUI(new JsonTree(), m_heroUseState, _ =>
    {
        JsonTree team = UIAdjustTeam.GetTeam();
        UIAdjustTeam.CloseUI();
        // The count is the next free index: after teams 0 and 1 the new one is stored as 2.
        m_fCtrl.UpdateModeFormation(m_mode, m_formation.Count, team, new XUIEventCallback(this, _ => UpdateUI()));
    }, null, null);
}
