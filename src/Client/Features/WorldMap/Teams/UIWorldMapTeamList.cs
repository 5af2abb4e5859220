/*
 * Shows teams of heroes in one of three modes. The static Show methods pack the mode and its data
 * into a tree for UIMgr; OnShow unpacks it, resets the fields and passes on to Redraw, ShowOwn or
 * ShowMarch. In PRIVATE mode the teams gather in the static s_myTeam, which the opener reads
 * through teams and IsTeamEmpty from its callback. OnShow empties that list in every mode, so it
 * must be read before the screen is shown again.
 */
namespace Dravo.Client;

/// <summary>Several teams for one march: those that the player puts together now, his own of a march, or what somebody else sends.</summary>
[Screen("WorldMapTeamListUI")]
public sealed partial class UIWorldMapTeamList : XUI
{
    /// <summary>
    /// Travels as an int under "type" and is cast back in OnShow, where a value outside these three
    /// draws no teams.
    /// </summary>
    public enum TEAM_TYPE { PRIVATE = 1, CHECKMYTEAM = 3, RELATION = 4 }

    private const string ScreenName = "WorldMapTeamListUI";

    /// <summary>The chosen teams. They outlive the screen, so that its opener can read them.</summary>
    private static readonly List<JsonTree> s_myTeam = [];

    /// <summary>
    /// States by hero uid, such as health, absence and the mark of being placed. Panels read it,
    /// and only the choosing of teams writes into it.
    /// </summary>
    private JsonTree m_heroUseState = new();
    private JsonTree? m_formation;
    /// <summary>
    /// Null in the modes that pass no callback; the sure button then does nothing.
    /// </summary>
    private Action<JsonTree>? m_okCB;
    private HeroController m_heroCtrl = null!;
    private CastleController m_castleCtrl = null!;
    private int m_team_power;
    private string m_name = "";
    private string m_relationUID = "";
    private TEAM_TYPE m_type;

    public UIWorldMapTeamList() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Heroes by team number, as marches are ordered.</summary>
    public static JsonTree teams
    {
        get
        {
            JsonTree all = new JsonTree();
            // Keys are positions in the list, so two teams give "0" and "1", and removing the
            // first makes the second "0".
            for (int i = 0; i < s_myTeam.Count; i++) all[Number(i)] = s_myTeam[i].GetSubJsonTree("team");
            return all;
        }
    }

    private XList Panels => xWidget<XList>("list")!;

    /// <param name="heroUseState">What keeps heroes from marching; it is only read.</param>
    /// <param name="cb">Called when the player is done; whoever gets it closes the screen.</param>
    public static void ShowPrivate(JsonTree heroUseState, Action<JsonTree> cb) => Show(TEAM_TYPE.PRIVATE, JsonTree.Create("cb", cb, "heroUseState", heroUseState));

    /// <param name="teams">Own heroes by team number.</param>
    public static void ShowCheckMyTeam(JsonTree teams) => Show(TEAM_TYPE.CHECKMYTEAM, JsonTree.Create("teams", teams));

    /// <summary>Who marches there. Others are seen through a telescope, which costs diamonds.</summary>
    public static void ShowRelationDetectUI(MarchRecord relation)
    {
        JsonTree what = JsonTree.Create("name", relation.AName, "relationUID", relation.Uid);
        // The march of somebody else opens without pk_data, which makes ShowMarch offer the
        // telescope. For the player's own the data is fetched first and the screen opens from the
        // reply.
        if (relation.AUid != GlobalManager.main_actor!.GetPropController()!.GetString("uid")) Show(TEAM_TYPE.RELATION, what);
        else Server.Ask("castle/getRelationTeam", JsonTree.Create("relation_uid", relation.Uid), reply =>
        {
            what["pk_data"] = reply.GetSubJsonTree("pk_data");
            Show(TEAM_TYPE.RELATION, what);
        });
    }

    public static new void CloseUI() => UIMgr.instance.CloseUI(ScreenName);

    /// <summary>
    /// Also true when there are no teams, since TrueForAll holds for an empty list.
    /// </summary>
    public static bool IsTeamEmpty() => s_myTeam.TrueForAll(static team => JsonTree.IsNullOrEmpty(team.GetSubJsonTree("team")));

    [Sample]
    private static void OpenSample()
    {
        JsonTree team = new JsonTree();
        // Empty trees will do as values, because ShowOwn uses only the keys to look the heroes up.
        foreach (HeroRecord hero in GlobalManager.main_actor!.GetHeroController()!.Take(4)) team[hero.Uid] = new JsonTree();
        ShowCheckMyTeam(JsonTree.Create("0", team));
    }

    public override void OnStart()
    {
        base.OnStart();
        m_heroCtrl = GlobalManager.main_actor!.GetHeroController()!;
        m_castleCtrl = GlobalManager.main_actor!.GetCastleController()!;
        xButton("addTeamBtn").SetListener(AddTeam);
        xButton("clearBtn").SetListener(ClearTeams);
        // The callback gets an empty tree; the chosen teams are to be read from teams.
        xButton("sureBtn").SetListener(() => m_okCB?.Invoke(JsonTree.Empty));
        // m_relationUID is read at the click, so it may be wired here before OnShow has set it.
        // ShowMarch then runs a second time, now on the reply.
        xButton("detectBtn").SetListener(() => Ask("castle/getRelationTeam", JsonTree.Create("relation_uid", m_relationUID), ShowMarch));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        s_myTeam.Clear();
        m_type = (TEAM_TYPE)e.ps.GetInt("type");
        JsonTree what = e.ps.GetSubJsonTree("object") ?? JsonTree.Empty;
        (m_okCB, m_formation, m_team_power) = (what.GetUIEventCallback("cb"), null, 0);
        (m_name, m_relationUID) = (what.GetString("name"), what.GetString("relationUID"));
        // A copy, because AddTeam and Free change the marks in it and the caller's tree must stay
        // as it was.
        m_heroUseState = what.GetSubJsonTree("heroUseState")?.CopyTrees() ?? new JsonTree();
        // Undoes what an unseen march may have left from an earlier showing; ShowMarch decides
        // anew.
        SetKnown(true);
        xSubObject("private_area")!.SetActive(m_type == TEAM_TYPE.PRIVATE);
        xSubObject("detect_area")!.SetActive(m_type == TEAM_TYPE.RELATION);
        xSubObject("hurt")!.SetActive(false);
        switch (m_type)
        {
            case TEAM_TYPE.PRIVATE: Redraw(); break;
            case TEAM_TYPE.CHECKMYTEAM: ShowOwn(what.GetSubJsonTree("teams") ?? JsonTree.Empty); break;
            case TEAM_TYPE.RELATION: ShowMarch(what); break;
        }
    }

    private static void Show(TEAM_TYPE type, JsonTree what) => UIMgr.instance.ShowUI(ScreenName, JsonTree.Create("type", (int)type, "object", what));

    /// <summary>
    /// Invariant, so that the keys don't depend on the language of the device.
    /// </summary>
    private static string Number(int i) => i.ToString(CultureInfo.InvariantCulture);

    private void UpdateTeamCountAndPower(int teamCount, int totalPower)
    {
        xLabel("totalTeam")!.Text = Localization.Get("s_castle_all_team", teamCount);
        xLabel("totalCombat")!.SetInt(totalPower);
    }
}
