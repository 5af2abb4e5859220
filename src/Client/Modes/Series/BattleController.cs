namespace Dravo.Client;

/// <param name="a">The player's side, with its teams under "formation".</param>
/// <param name="b">The other side.</param>
/// <param name="combatName">The name that every battle shows.</param>
/// <param name="sink">Who wants to know the results.</param>
/// <param name="sceneName">Where all battles are fought.</param>
/// <param name="report_uid">The report to show at the end; may be empty.</param>
public sealed record BattleReq(JsonTree a, JsonTree b, string combatName, IBattleSink sink, string sceneName, string report_uid)
{
    /// <summary>The server's answer to the begin of the series.</summary>
    public JsonTree Begun { get; init; } = JsonTree.Empty;
}

/// <summary>
/// Takes the results of a series. Each callback must be called once, or the series waits for ever; with an "error" in its tree
/// the player is told and led back to the city.
/// </summary>
public interface IBattleSink
{
    void onOneBattleOver(BattleResult r, Action<JsonTree> cb);
    void onAllBattleOver(string result, Action<JsonTree> cb);
}

/// <summary>Lets team 0 fight team 0, then team 1 team 1 and so on, until a side has no team of that number.</summary>
[ActorComponent(33)]
public sealed class BattleController : XActorBehaviour
{
    private readonly TeamByTeam m_series = new();

    public int m_a_team_index => m_series.ATeamIndex;
    public int m_b_team_index => m_series.BTeamIndex;
    public int m_battle_index => m_series.BattleIndex;
    public int m_a_win => m_series.AWins;
    public int m_b_win => m_series.BWins;
    public JsonTree m_a_player => m_series.APlayer;
    public JsonTree m_b_player => m_series.BPlayer;

    public void StartBattle(BattleReq req) => m_series.Start(req);

    private sealed class TeamByTeam : BattleSeries
    {
        private const string ReportScreen = "BattleReportDetailUI";

        private BattleReq m_req = null!;

        protected override bool IsOver => false;

        public void Start(BattleReq req)
        {
            m_req = req;
            Start(req.a, req.b, req.Begun);
        }

        protected override void Describe(BattleParameters ps)
        {
            ps.MaxBattleTime = ConfigManager.misc.CastleMaxBattleTime;
            ps.SceneName = m_req.sceneName;
            ps.CombatName = m_req.combatName;
        }

        protected override void Report(BattleResult battle, JsonTree payload, Action<JsonTree> goOn) => m_req.sink.onOneBattleOver(battle, goOn);

        protected override void Advance()
        {
            ATeamIndex++;
            BTeamIndex++;
        }

        /// <summary>As many wins as the other side are too few.</summary>
        protected override void Finish(string result, JsonTree reply)
        {
            string overall = AWins > BWins ? "success" : "fail";
            m_req.sink.onAllBattleOver(overall, Once(_ => ShowEnd(overall)));
        }

        private void ShowEnd(string overall)
        {
            if (m_req.report_uid.Length > 0)
            {
                Moments.Ended(overall == "success");
                ShowReport(m_req.report_uid);
            }
            else if (overall == "fail") UILevelCombatFail.ShowCombatLevelFail("battle", "");
            else UILevelCombatSuccess.ShowCombatLevelSuccessUI("battle", new JsonTree());
        }

        private static void ShowReport(string uid) => GlobalManager.requestMgr.Request(
            "/battleReportMgr/req_getReport", JsonTree.Create("report_uid", uid), static (_, _, _, msg) => UIMgr.instance.ShowUI(ReportScreen, msg ?? new JsonTree()));
    }
}
