/*
 * Shows the bracket of a zone in one of two ways: the live cup, or the last finished one with zone
 * tabs. ShowPromotion fetches the live bracket before the screen opens and passes the reply itself
 * as the event, so OnShow can draw at once; ShowLastHistory passes only the type, and OnShow then
 * fetches the bracket through ShowHistory. Either reply ends up in m_top16_map, from which the
 * screen is drawn. m_type decides later which of the two is fetched again.
 */
namespace Dravo.Client;

/// <summary>The last sixteen of a zone: who meets whom, who has won, the player's own match, and the last finished cup.</summary>
[Screen("WorldRankMainUI")]
public sealed partial class UIWorldRankMain : XUI
{
    private const string LiveBracket = "rank_arena/getArenaInfo";

    public enum SHOW_TYPE { PROMOTION = 0, HISTORY = 1 }

    private WorldRankMatchController m_matchCtrl = null!;
    private JsonTree m_top16_map = JsonTree.Empty;
    private int m_zone_id;
    private string m_uid = "";
    /// <summary>
    /// The history tab last drawn, as a zone's key. It is kept when the same screen object is shown
    /// again; zone 1 comes first.
    /// </summary>
    private string historyID = "1";
    private SHOW_TYPE m_type;

    public UIWorldRankMain()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    private XZoneTabs Tabs => Object.GetWidget<XZoneTabs>("ZoneWidget")!;

    public static void ShowPromotion(int zone_id) => Server.Ask(LiveBracket, JsonTree.Create("zone_id", zone_id), reply =>
    {
        if (JsonTree.IsNullOrEmpty(reply.GetSubJsonTree("sixteen")))
        {
            UIMgr.instance.ShowMessage("s_world_rank_match_no_player");
            return;
        }
        reply.SetInt("type", (int)SHOW_TYPE.PROMOTION);
        reply.SetInt("zoneID", zone_id);
        UIMgr.instance.ShowUI("WorldRankMainUI", reply);
    });

    [Sample] public static void ShowLastHistory() => UIMgr.instance.ShowUI("WorldRankMainUI", JsonTree.Create("type", (int)SHOW_TYPE.HISTORY));

    public override void OnStart()
    {
        base.OnStart();
        m_matchCtrl = GlobalManager.main_actor!.GetWorldRankMatchController()!;
        m_uid = GlobalManager.main_actor!.GetPropController()!.GetString("uid");
        // The zone is read at the click, not here, since OnShow and the tabs change it later. Each
        // box's object name is the number of its place.
        foreach (Button box in xSubObject("RewardBox")!.GetComponentsInChildren<Button>())
            box.SetListener(() => UIWorldRankMatchReward.ShowMatchReward(m_type == SHOW_TYPE.HISTORY ? int.Parse(historyID, CultureInfo.InvariantCulture) : m_zone_id, box.Name));
        Tabs.Build(ShowHistory);
        xButton("places").SetListener(static () => UIMgr.instance.ShowUI("MatchLastRankUI"));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_top16_map = e.ps;
        m_type = e.ps.GetEnum<SHOW_TYPE>("type");
        if (m_type == SHOW_TYPE.HISTORY)
        {
            // Hides the live parts before the reply arrives, as the event holds no bracket here.
            Arrange(isLive: false);
            ShowHistory(historyID);
            return;
        }
        m_zone_id = e.ps.GetInt("zoneID");
        xLabel("titleLbl")!.Text = WorldRankMatchController.NameOfZone(m_zone_id.ToString(CultureInfo.InvariantCulture));
        DrawLive();
    }

    /// <summary>The player may come from his own match, which has changed the bracket.</summary>
    public override void OnRestore(XEvent e)
    {
        base.OnRestore(e);
        if (m_type == SHOW_TYPE.PROMOTION) AskForBracket();
    }

    /// <summary>Each day has its round, and a new week a new cup.</summary>
    public override void OnNewDay()
    {
        if (m_type == SHOW_TYPE.PROMOTION) AskForBracket();
        else ShowHistory(historyID);
    }

    /// <summary>
    /// Only ShowPromotion writes type and zoneID into a reply, so a refresh relies on m_type and
    /// m_zone_id from OnShow.
    /// </summary>
    private void AskForBracket() =>
        Ask(LiveBracket, JsonTree.Create("zone_id", m_zone_id), reply =>
        {
            m_top16_map = reply;
            DrawLive();
        });

    public static void ShowTeam(JsonTree match_record, SceneObject anchor) => UIModeFormationView.Show(anchor, match_record.GetString("uid"), "world_rank");

    private void DrawLive()
    {
        DrawBracket();
        // Arrange must come before UpdateCombat: it switches CombatWidget on for everyone, and
        // UpdateCombat then hides it from a player without a seat.
        Arrange(isLive: true);
        UpdateCombat();
    }

    private void ShowHistory(string zone)
    {
        Action<JsonTree> draw = WhileShown<JsonTree>(reply =>
        {
            // Set only with the reply, so a tab whose answer never comes leaves the old zone in
            // place for the next refresh and for the rewards.
            historyID = zone;
            m_top16_map = reply;
            DrawBracket();
            Tabs.Light(zone);
            Arrange(isLive: false);
        });
        m_matchCtrl.GetHistoryInfo(zone, reply => draw(reply));
    }

    private void Arrange(bool isLive)
    {
        foreach (string part in (string[])["Foot", "RewardBox", "combatTime", "CombatWidget"]) xSubObject(part)!.SetActive(isLive);
        Tabs.Object.SetActive(!isLive);
        xSubObject("places")!.SetActive(!isLive);
        if (!isLive) xLabel("titleLbl")!.SetTextKey("s_world_rank_match_last_rank");
    }
}
