namespace Dravo.Client;

/// <summary>The Grand Cup: sign-up, score matches and the last sixteen, with three teams in which no hero stands twice.</summary>
[ActorComponent(57)]
public sealed partial class WorldRankMatchController : XActorBehaviour
{
    private const string Mode = "world_rank";

    private PropController m_psCtrl = null!;
    private List<int> m_scoreMatchTime = [];

    /// <summary>The zone of this week's sign-up; 0 without one.</summary>
    public int zone => m_psCtrl.GetInt("rank_arena.zone_id");

    public int score_match_times => m_psCtrl.GetInt("rank_arena.score_match_times");
    public string Battle_No => m_psCtrl.GetString("rank_arena.battle_no");

    /// <summary>The first hour of a day's matches and the first one after them.</summary>
    public List<int> scoreMatchTime => m_scoreMatchTime.Count == 2 ? m_scoreMatchTime : m_scoreMatchTime = ConfigManager.misc.RankArenaTime;

    public Dictionary<string, JsonTree> ownHeros =>
        (m_psCtrl.GetSubJsonTree("hero") ?? JsonTree.Empty).Values.OfType<JsonTree>().ToDictionary(static hero => hero.As<HeroRecord>().Uid);

    private ModeFormationController Formations => Object.GetModeFormationController()!;

    public static WorldRankMatchRow GetCfgByID(string id) => ConfigManager.tables.Row<WorldRankMatchRow>(id) ?? new();

    public static WorldRankMatchRow GetCfgByID(int id) => GetCfgByID(id.ToString(CultureInfo.InvariantCulture));

    /// <summary>"Level 52 to 69".</summary>
    public static string NameOfZone(string id) => GetCfgByID(id).LevelRange is [var low, var high]
        ? Localization.Get("s_zone", low, high)
        : "";

    public override void OnStart()
    {
        base.OnStart();
        m_psCtrl = Object.GetPropController()!;
    }

    /// <summary>What goes on at a moment of the server's local time, as a text key, and until when.</summary>
    public (string Text, DateTimeOffset End) PhaseAt(DateTimeOffset local)
    {
        (CupPhase phase, DateTimeOffset end) = CupWeek.At(local, scoreMatchTime[0], scoreMatchTime[1]);
        return (phase switch
        {
            CupPhase.SignUp => "s_match_in_enroll",
            CupPhase.Score => "s_match_in_integra",
            CupPhase.ScoreOver => "s_match_in_integra_end",
            CupPhase.Sixteen => "s_match_in_sixteen",
            _ => "s_this_match_end",
        }, TimeMgr.instance!.WhenServerShows(end));
    }

    /// <summary>That team's heroes and those that stand in no team.</summary>
    public List<JsonTree> GetCanSelectHeros(int index) => Formations.GetAvailableHeroes(Mode, index);

    /// <summary>By uid; empty when there is none yet.</summary>
    public JsonTree GetTeam(int index) => Formations.GetHeroTeam(Mode, index);

    /// <summary>Whoever lines up the second and the third team only fights with two, which the server counts from 0.</summary>
    public JsonTree GetAFormation()
    {
        JsonTree formation = new JsonTree();
        foreach (var (_, team) in (Formations.GetCompleteModeFormation(Mode) ?? JsonTree.Empty).OrderBy(static team => team.Key, StringComparer.Ordinal))
            if (!JsonTree.IsNullOrEmpty((team as JsonTree)?.GetSubJsonTree("heroes"))) formation[formation.Count.ToString(CultureInfo.InvariantCulture)] = team;
        return formation;
    }

    public void UpdateTeam2(JsonTree heroes, int index, Action<JsonTree> cb) =>
        Formations.UpdateModeFormation(Mode, index, heroes, new XUIEventCallback(this, cb));

    public void ZoneSignUp(Action cb) => Server.Ask("rank_arena/signUp2", null, () => cb());

    public void GetZoneSignUpCount(int zoneID, Action<JsonTree> cb) => Ask("signUpCount", JsonTree.Create("zone_id", zoneID), cb);

    public void GetScore(Action<JsonTree> cb) => Ask("getScore", new JsonTree(), cb);

    public void GetScoreRank(string zoneID, int count, Action<JsonTree> cb) => Ask("scoreRank", JsonTree.Create("zone_id", zoneID, "count", count), cb);

    public void GetHallOfFameRank(string zoneID, int count, Action<JsonTree> cb) => Ask("recordRank", JsonTree.Create("zone_id", zoneID, "count", count), cb);

    public void GetHistoryInfo(string zoneID, Action<JsonTree> cb) => Ask("getArenaHistoryInfo", JsonTree.Create("zone_id", zoneID), cb);

    public void GetReportDetail(string key, Action<JsonTree> cb) =>
        Server.Ask("battleReportMgr/req_getReport", JsonTree.Create("report_uid", key), reply => cb(reply));

    public void ShowScoreBattleReports() => UIBattleReport.Show("rank_arena_score");

    private static void Ask(string path, JsonTree body, Action<JsonTree> cb) => Server.Ask("rank_arena/" + path, body, reply => cb(reply));
}

public static partial class SceneObjectComponentEx
{
    public static WorldRankMatchController? GetWorldRankMatchController(this SceneObject o) => o.GetComponent<WorldRankMatchController>();
}
