/*
 * Runs a challenge from the first check to the reward screen. StartCombat asks the server for a
 * seed and a report uid, then __start_one_battle and OnOneBattleOver take turns until three
 * battles are done, and OnArenaBattleOver sends the total. The opponent, report uid, seed, battle
 * number and wins are fields shared by these steps, so only one challenge can be under way at a
 * time.
 */
namespace Dravo.Client;

/// <summary>A challenge: always three battles, each between the teams of one number.</summary>
public sealed partial class NobilityArenaController
{
    private const int Teams = 3;

    private JsonTree m_opponent = new();
    private string m_report_uid = "";
    private uint m_seed;
    private JsonTree m_a = new();
    private JsonTree m_b = new();
    private int m_battle_index;
    private int m_a_win;
    private int m_b_win;

    private ModeFormationController Formations => Object.GetModeFormationController()!;

    public void StartCombat(JsonTree opponent)
    {
        // The first reason that applies wins: no tickets, then fewer than three teams, then
        // whatever IsValidFormation finds. That last call answers "ok" or the key of a message.
        string refusal = challenge_times < 1 ? "s_arena_no_challenge_times"
            : Formations.GetTeamCount(Mode) < Teams ? "s_no_enough_team_hero"
            : Formations.IsValidFormation(Mode, Teams);
        if (refusal != "ok")
        {
            UIMgr.instance.ShowMessage(refusal);
            return;
        }
        m_opponent = opponent;
        Server.Ask("arena/startCombat", JsonTree.Create("opponent_uid", opponent.GetString("uid")), reply =>
        {
            // He may have changed his teams since he was found.
            m_opponent = reply.GetSubJsonTree("opponent") ?? opponent;
            m_report_uid = reply.GetString("report_uid");
            m_seed = reply.GetUint("seed", 0);
            (m_battle_index, m_a_win, m_b_win) = (0, 0, 0);
            __start_one_battle();
        });
    }

    public void __start_one_battle()
    {
        // The battle number picks the team on both sides, so team 0 meets team 0. It is also added
        // to the seed: with seed 100 the battles get 100, 101 and 102.
        m_a = BattleHelper.InitPkDataByHeroes(Properties.__GetJsonTree(), Formations.GetHeroTeam(Mode, m_battle_index));
        m_b = BattleHelper.InitPkDataByServerFormation(m_opponent, m_battle_index);
        GlobalManager.instance.StartBattle(GlobalManager.SN_ARENA, new BattleParameters
        {
            APlayer = m_a,
            BPlayer = m_b,
            MaxBattleTime = ConfigManager.misc.ArenaMaxBattleTime,
            SceneName = "jingjichang",
            BgmName = "bgm_arena",
            BattleIndex = m_battle_index,
            OnOver = new XEventHandler(OnOneBattleOver),
            CombatName = "s_nobility_arena",
            Seed = m_seed + (uint)m_battle_index,
            NeedRecord = true,
        });
    }

    public void OnOneBattleOver(XEvent ev)
    {
        string result = ev.ps.GetString("result");
        JsonTree report = BattleHelper.Report(Report(result));
        report["playback_seq"] = PlaybackRecorder.instance.GetPlaybackData();
        Server.Ask("/arena/oneBattleOver", report, reply =>
        {
            // A repeated request ends the challenge in the city: nothing is counted and no further
            // battle starts.
            if (reply.GetBool("repeat_request"))
            {
                CityMgr.instance.EnterCity();
                return;
            }
            // The verdict is taken from the server's reply together with the local result, and
            // anything but "success" counts for the opponent.
            if (BattleHelper.Verdict(reply, result) == "success") m_a_win++;
            else m_b_win++;
            // All three battles are fought even after two wins. Three wins in total are shared
            // out, so there is no tie: 2 to 1 is a success, 1 to 2 a failure.
            if (++m_battle_index < Teams) __start_one_battle();
            else OnArenaBattleOver(m_a_win < m_b_win ? "fail" : "success");
        });
    }

    public void OnArenaBattleOver(string result)
    {
        JsonTree report = Report(result);
        report.SetInt("a_win", m_a_win);
        report.SetInt("b_win", m_b_win);
        Server.Ask("/arena/endCombat", report, reply =>
        {
            if (reply.GetBool("repeat_request"))
            {
                CityMgr.instance.EnterCity();
                return;
            }
            // The reply may bring new opponents; they are stored before the reward screen opens.
            UpdateMatchedOpponents(reply);
            UIMgr.instance.ShowUI("ArenaRewardUI", reply);
        });
    }

    /// <summary>
    /// The report uid from the start of the challenge goes with each battle and with the end.
    /// </summary>
    private JsonTree Report(string result) =>
        JsonTree.Create("result", result, "opponent_uid", m_opponent.GetString("uid"), "report_uid", m_report_uid);
}
