/*
 * Runs the player's cup matches, each a series of battles between two line-ups. Begin asks the
 * server for an opponent and hands the reply to ScoreSeries or SixteenSeries; Start keeps the
 * opponent's and the report's uid, which later requests send back. CupSeries fills in the hooks of
 * BattleSeries: Announce and Report tell the server of a battle's start and end, Describe sets the
 * scene, and Finish opens the result screen. The two kinds differ in their server paths, battle
 * names and what Finish passes on.
 */
namespace Dravo.Client;

/// <summary>Both kinds of matches: a team fights until all of it is beaten, then the one behind it takes its place.</summary>
public sealed partial class WorldRankMatchController
{
    /// <summary>
    /// Each object serves one match after another, so Start must overwrite what the last match left
    /// in its fields.
    /// </summary>
    private readonly ScoreSeries m_score = new();
    private readonly SixteenSeries m_sixteen = new();

    /// <summary>
    /// Makes a new tree at each call, so ScoreSeries.Finish can add scores to it without writing
    /// into the player's properties.
    /// </summary>
    public JsonTree GetAPlayer() => JsonTree.Create(
        "name", m_psCtrl.GetString("name"), "nobility", m_psCtrl.GetString("arena.nobility"), "formation", GetAFormation());

    public void StartScoreBattle()
    {
        (CupPhase phase, _) = CupWeek.At(GlobalManager.serverLocalTime, scoreMatchTime[0], scoreMatchTime[1]);
        // Only on Wednesday itself, after the matches, is the player told that they are over;
        // outside the score phase he otherwise gets the other text.
        bool isOver = phase == CupPhase.ScoreOver && CupWeek.DayOf(GlobalManager.serverLocalTime) == 3;
        if (phase == CupPhase.Score) Begin(m_score, "rank_arena/matchOpponent2");
        else UIMgr.instance.ShowMessage(isOver ? "s_scores_match_over" : "s_world_rank_match_integral_time");
    }

    public void StartTop16Battle() => Begin(m_sixteen, "rank_arena/matchSixteenBattleOpponent2");

    private void Begin(CupSeries series, string path) => Server.Ask(path, null, reply => series.Start(this, reply));

    private abstract class CupSeries : BattleSeries
    {
        /// <summary>Two teams that only heal each other would never come to an end.</summary>
        private const int MostBattles = 12;

        protected WorldRankMatchController m_cup = null!;
        protected string m_opponent = "";
        private string m_report = "";
        private string m_name = "";

        protected override string StateName => GlobalManager.SN_RANK_ARENA_SIXTEEN;

        /// <summary>
        /// BattleIndex counts from 0, so the series ends at the latest with index 11, the twelfth
        /// battle.
        /// </summary>
        protected override bool IsOver => IsAllOver || BattleIndex + 1 >= MostBattles;

        protected abstract string StartPath { get; }

        protected abstract string EndPath { get; }

        public void Start(WorldRankMatchController cup, JsonTree reply)
        {
            // m_cup and the two uids must be set before the base's Start is called, since
            // Announce, Report and Finish read them.
            m_cup = cup;
            JsonTree opponent = reply.GetSubJsonTree("opponent") ?? new JsonTree();
            m_opponent = opponent.GetString("uid");
            m_report = reply.GetString("report_uid");
            Start(cup.GetAPlayer(), opponent, reply);
        }

        protected virtual string NameOf(string battle) => battle;

        /// <summary>
        /// The battle starts only in the reply, so the server has answered before it is fought.
        /// </summary>
        protected override void Announce(Action fight) => Server.Ask(StartPath, JsonTree.Create("opponent_uid", m_opponent, "battle_index", BattleIndex), () => fight());

        protected override void Describe(BattleParameters ps)
        {
            m_name = NameOf(Localization.Get("s_battle_n", BattleIndex + 1));
            ps.MaxBattleTime = ConfigManager.misc.ArenaMaxBattleTime;
            ps.SceneName = "jingjichang";
            ps.BgmName = "bgm_arena";
            ps.CombatName = m_name;
        }

        protected override void Report(BattleResult battle, JsonTree payload, Action<JsonTree> goOn) => Server.Ask(EndPath, BattleHelper.Report(JsonTree.Create(
            "report_uid", m_report, "result", battle.result, "opponent_uid", m_opponent, "playback_seq", battle.record, "all_over", IsOver)), reply => goOn(reply));
    }

    private sealed class ScoreSeries : CupSeries
    {
        protected override string StartPath => "rank_arena/startCombat";

        protected override string EndPath => "rank_arena/endCombat";

        protected override void Finish(string result, JsonTree reply)
        {
            JsonTree a = m_cup.GetAPlayer();
            SetScores(a, reply, "a");
            SetScores(BPlayer, reply, "b");
            UIWorldRankMatchEnd.ShowScoreMatch(JsonTree.Create("a_player", a, "b_player", BPlayer, "result", result));
        }

        private static void SetScores(JsonTree player, JsonTree reply, string side)
        {
            player.SetInt("old_score", reply.GetInt($"{side}_score"));
            // The reply's score_change field goes in as the new score itself, not as a difference;
            // UIWorldRankMatchEnd works out the difference by subtracting old_score.
            player.SetInt("new_score", reply.GetInt($"{side}_score_change"));
        }
    }

    private sealed class SixteenSeries : CupSeries
    {
        protected override string StartPath => "rank_arena/startSixteenCombat";

        protected override string EndPath => "rank_arena/endSixteenCombat2";

        protected override string NameOf(string battle) => $"{Localization.Get("s_world_rank_match_name")} {battle}";

        protected override void Finish(string result, JsonTree reply) =>
            UIWorldRankMatchEnd.ShowTop16Match(JsonTree.Create("a_player", m_cup.GetAPlayer(), "b_player", BPlayer, "result", result));
    }
}
