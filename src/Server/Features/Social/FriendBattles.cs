/*
 * Lets a player fight a friend's arena team and keeps the score of the pair in both records, under
 * the other's uid. Challenge shows the opponent, Start opens the battle and spends one of the
 * day's attempts, End passes a fitting report on, and Settle writes the result. "combat_num" holds
 * the battles left, not those fought.
 */
namespace Dravo.Server.Features;

/// <summary>Friendly battles: nothing is won but the better score. Each pair has so many a day.</summary>
internal sealed class FriendBattles() : BattleMode(Mode)
{
    private const string Scores = "friend_combat";
    private const string Mode = "friend";
    private const int MostScores = 200;

    private int MostBattles => World.Tables.Misc.TwmFriendCombatMaxNum;

    public override void StartDay(PlayerWriter player)
    {
        // Only pairs that have an entry need this; Left reads a missing one as the full number.
        foreach (string friend in player.Keys(Scores)) player.Set($"{Scores}.{friend}.combat_num", MostBattles);
    }

    [Endpoint("friend/isCanFriendCombat")]
    private void Challenge(PlayerCall call)
    {
        PlayerWriter friend = Challenged(call);
        JsonTree opponent = PlayerCard.Of(World, friend.Uid, "arena");
        opponent["server_name"] = World.Nations.NameOf(friend.Role.Nation);
        call.Reply["opponent"] = opponent;
    }

    [Endpoint("friend/startFriendCombat", BeginsFight = true)]
    private void Start(PlayerCall call)
    {
        PlayerWriter friend = Challenged(call);
        Refusal.When(Formations.Team(call.Player, "arena").Count == 0, "s_no_enough_team_hero");
        call.Challenge(Mode, friend.Uid, "arena", "s_friend");
        call.Player.MakeRoom(Scores, friend.Uid, MostScores);
        // Spent at the start, so a battle that is never ended still costs one. If MostBattles were
        // 3, the third start would leave 0 and Challenged would refuse the fourth. The friend's
        // own number for this pair stays as it is.
        call.Player.Set($"{Scores}.{friend.Uid}.combat_num", Left(call, friend.Uid) - 1);
    }

    [Endpoint("friend/endFriendCombat", EndsFight = true)]
    private void End(PlayerCall call)
    {
        // A report that doesn't fit the running battle ends nothing and gets no refusal here.
        if (call.Reports(Mode, call.Body.GetString("opponent_uid"))) call.EndBattle();
    }

    public override void Settle(PlayerCall call, ContestEnd end)
    {
        (string uid, bool hasWon) = (end.Opponent, end.HasWon);
        // The old numbers must be read before Count raises them, because the reply carries both
        // old and new.
        string score = $"{Scores}.{uid}";
        (int wins, int losses) = (call.Player.Int($"{score}.win_num"), call.Player.Int($"{score}.fail_num"));
        Count(call.Player, uid, hasWon);
        // Both have the same report. Neighbours need no chance to win.
        if (World.Roles.Has(uid) && !World.Village.Has(uid)) Count(call.Other(uid), call.Player.Uid, !hasWon);
        call.Player.Did("friend.battle", of: uid);
        new BattleReport(World, call.Player.Uid, uid, hasWon, end.Battles).For(call.Player.Uid, Mode).For(uid, Mode).Keep(call);
        VillageVoices.WhisperLater(call, uid, call.Player.Uid, hasWon ? "match_lost" : "match");
        call.Reply["result"] = hasWon ? "success" : "fail";
        call.Reply["info"] = Trees.Of(("type", "friend_combat"), ("old_win_num", wins), ("old_fail_num", losses),
            ("win_num", call.Player.Int($"{score}.win_num")), ("fail_num", call.Player.Int($"{score}.fail_num")));
    }

    /// <summary>
    /// Writes one side of the score, so Settle calls it once per record with the result turned
    /// round. The opponent may have no entry yet: he gets one with all his battles left, since he
    /// has spent none.
    /// </summary>
    private void Count(PlayerWriter player, string friend, bool hasWon)
    {
        string score = $"{Scores}.{friend}";
        player.MakeRoom(Scores, friend, MostScores);
        player.SetMissing($"{score}.combat_num", MostBattles);
        player.Add(hasWon ? $"{score}.win_num" : $"{score}.fail_num", 1);
    }

    /// <summary>
    /// Both endpoints pass through here, so Start checks friendship and battles left anew and
    /// doesn't rely on an earlier Challenge.
    /// </summary>
    private PlayerWriter Challenged(PlayerCall call)
    {
        PlayerWriter friend = Friends.Friend(call, "opponent_uid");
        Refusal.When(Left(call, friend.Uid) < 1, "s_friend_combat_used_up");
        return friend;
    }

    private int Left(PlayerCall call, string friend) => call.Player.Int($"{Scores}.{friend}.combat_num", MostBattles);
}
