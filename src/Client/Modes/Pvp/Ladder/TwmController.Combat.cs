/*
 * Runs the two kinds of battle of this controller: a challenge on the ladder and a fight with a
 * friend. Both ask the server to begin, keep the opponent in m_opponent, and start the battle in
 * Fight with the server's seed. When it is over, Report sends the result and the recording, and
 * the answer picks the screen to show. m_opponent must stay unchanged from the start until Report,
 * which reads the uid from it.
 */
namespace Dravo.Client;

/// <summary>A challenge on the ladder, or a battle with a friend. The server's verdict decides what is shown at the end.</summary>
public sealed partial class TwmController
{
    private const string FriendCombat = "friend_combat";

    public void StartCombat(string opponent_uid)
    {
        // Both checks come before the request, so a refused challenge never reaches the server.
        if (challenge_times < 1)
        {
            UIMgr.instance.ShowMessage("s_arena_no_challenge_times");
            return;
        }
        if (team.IsEmpty())
        {
            UIMgr.instance.ShowMessage("s_no_enough_team_hero");
            return;
        }
        Server.Ask("twm/startCombat", JsonTree.Create("opponent_uid", opponent_uid), reply =>
        {
            m_opponent = reply.GetSubJsonTree("opponent") ?? new JsonTree();
            Fight("feature_twm_name", reply, OnBattleOver);
        });
        // Stands outside the callback, so it doesn't wait for the server's answer.
        GlobalManager.instance.eventService.FireEvent("start_twm_combat", JsonTree.Empty);
    }

    /// <param name="opponent">A friend's record with "uid" and "formation.0".</param>
    public void StartFriendCombat(JsonTree opponent)
    {
        m_opponent = opponent;
        Server.Ask("friend/startFriendCombat", JsonTree.Create("opponent_uid", opponent.GetString("uid")), reply =>
        {
            // The server's record wins; the friend's record from the list is used when the answer
            // has none.
            m_opponent = reply.GetSubJsonTree("opponent") ?? opponent;
            Fight("s_friend", reply, OnFriendCombatOver);
        });
    }

    /// <summary>
    /// Reads m_opponent, so the caller must set it first. The own side is built from the saved
    /// team, the other from formation 0 of the opponent.
    /// </summary>
    private void Fight(string name, JsonTree begun, CsCallbackFunc over)
    {
        m_a = BattleHelper.InitPkDataByHeroes(m_psCtrl.__GetJsonTree(), team);
        m_b = BattleHelper.InitPkDataByServerFormation(m_opponent, 0);
        GlobalManager.instance.StartBattle(GlobalManager.SN_TWM, new BattleParameters
        {
            APlayer = m_a,
            BPlayer = m_b,
            MaxBattleTime = ConfigManager.misc.ArenaMaxBattleTime,
            SceneName = "jingjichang",
            BgmName = "bgm_arena",
            OnOver = new XEventHandler(over),
            CombatName = name,
            Seed = begun.GetUint("seed"),
            NeedRecord = true,
        });
    }

    private void OnBattleOver(XEvent e) => Report("twm/endCombat", e.ps, static reply =>
    {
        // Reads the result from the server's answer, not from the battle's own event.
        if (reply.GetString("result") == "success") UITwmReward.Show(reply);
        else UILevelCombatFail.ShowCombatLevelFail("twm");
    });

    private void OnFriendCombatOver(XEvent e) => Report("friend/endFriendCombat", e.ps, static reply =>
    {
        if (reply.GetString("result") == "success") UITwmReward.Show(reply);
        else UILevelCombatFail.ShowCombatLevelFail(FriendCombat);
        // Tells the friend list that the fight is over, whether it was won or lost.
        UIMgr.instance.OnEvent("FriendListUI", "FriendCombatOverCallback", null);
    });

    /// <summary>
    /// Sends what the battle has recorded, which is why Fight sets NeedRecord.
    /// </summary>
    private void Report(string path, JsonTree battle, Action<JsonTree> show) => Server.Ask(path, BattleHelper.Report(JsonTree.Create(
        "result", battle.GetString("result"),
        "opponent_uid", m_opponent.GetString("uid"),
        "playback_seq", PlaybackRecorder.instance.GetPlaybackData())), reply =>
    {
        BattleHelper.Verdict(reply, battle.GetString("result"));
        // For a repeated request no result is shown; the player goes back to the city.
        if (reply.GetBool("repeat_request")) CityMgr.instance.EnterCity();
        else show(reply);
    });
}
