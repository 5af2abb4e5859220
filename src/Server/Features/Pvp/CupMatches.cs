namespace Dravo.Server.Features;

/// <summary>The matches that people fight themselves in the Grand Cup: for score, and among the last sixteen.</summary>
internal sealed class CupMatches() : BattleMode(Score, Sixteen)
{
    public const string Title = "s_world_rank_match_name";

    private const string Mode = "world_rank";
    private const string Score = "rank_arena_score";
    private const string Sixteen = "rank_arena_stage";
    private const string Before = $"{PlayerWriter.Hidden}.cup_before";
    private const int MostBattles = 12;
    private const int Won = 15;
    private const int Lost = 5;

    /// <summary>The opponent is drawn from so many of about the player's strength.</summary>
    private const int Nearest = 5;

    /// <summary>Whether somebody is in the middle of a match.</summary>
    public static bool IsIn(PlayerWriter player) => player.IsInContest(Score) || player.IsInContest(Sixteen);

    private GrandCup Cup => World.Endpoints.Modules.OfType<GrandCup>().Single();

    [Endpoint("rank_arena/getScore")]
    private void SendScore(PlayerCall call)
    {
        Cup.FollowWeek(call.Player);
        call.Reply["score"] = GrandCup.ZoneOf(call.Player) is { } zone ? ScoreOf(call, Cup.Present(call, zone)) : 0;
    }

    [Endpoint("rank_arena/matchOpponent2", BeginsFight = true)]
    private void FindOpponent(PlayerCall call)
    {
        CupZone zone = RequireZone(call);
        Refusal.Unless(Cup.Phase == CupPhase.Score, "s_world_rank_match_integral_time");
        Refusal.When(call.Player.Int("rank_arena.score_match_times") >= call.Tables.Misc.ScoreMatchMaxTimes, "s_cup_no_matches_left");
        int power = PlayerCard.BestPower(call.Player.Record.Tree);
        List<string> near = zone.Neighbours().Select(one => (Uid: one.Role.Uid, Power: one.TeamPower))
            .Concat(zone.Signed.Where(uid => uid != call.Player.Uid && World.Roles.Find(uid) is not null).Select(uid => (Uid: uid, Power: PlayerCard.BestPower(World.Records.Get(uid).Tree))))
            .OrderBy(one => Math.Abs(one.Power - power)).Take(Nearest).Select(one => one.Uid).ToList();
        Refusal.When(near.Count == 0, "s_world_rank_match_no_opponent");
        string opponent = near[World.Dice.Below(near.Count)];
        call.Player.Add("rank_arena.score_match_times", 1);
        Begin(call, Score, opponent);
        // Whoever leaves his match has lost it, so it is lost until he has won.
        int before = ScoreOf(call, zone);
        call.Player.Set(Before, before);
        call.Player.SetScore(zone.ScoreList, Math.Max(0, before - Lost));
    }

    [Endpoint("rank_arena/startCombat")]
    private void StartScoreBattle(PlayerCall call) => RequireNext(call, Score);

    [Endpoint("rank_arena/endCombat", EndsFight = true)]
    private static void EndScoreBattle(PlayerCall call) => EndBattle(call, Score);

    /// <returns>False when the sixteen are drawn already, or another week has begun.</returns>
    private bool SettleScore(PlayerCall call, CupZone zone, ContestEnd end)
    {
        if (zone.Round > 0 || !zone.Signed.Contains(call.Player.Uid)) return false;
        int before = call.Player.Int(Before);
        int now = Math.Max(0, before + (end.HasWon ? Won : -Lost));
        call.Player.SetScore(zone.ScoreList, now);
        new BattleReport(World, call.Player.Uid, end.Opponent, end.HasWon, end.Battles).For(call.Player.Uid, Score).For(end.Opponent, Score).Keep(call);
        call.Player.Did("cup.match");
        int other = zone.Scores(Cup.Progress).Find(one => one.Uid == end.Opponent).Score;
        foreach ((string key, object? value) in Trees.Of(("a_score", before), ("a_score_change", now), ("b_score", other), ("b_score_change", other))) call.Reply[key] = value;
        return true;
    }

    [Endpoint("rank_arena/matchSixteenBattleOpponent2", BeginsFight = true)]
    private void FindSixteenOpponent(PlayerCall call)
    {
        CupZone zone = RequireZone(call);
        (int own, int next) = OwnMatch(call, zone);
        string opponent = zone.UidAt(own % 2 == 1 ? own + 1 : own - 1);
        // Only one of them can decide it.
        Refusal.When(zone.MayBeIn(next, opponent) && call.Reach(opponent).IsInContest(Sixteen), "s_cup_fought");
        // A match that was left can't be begun again: the teams finish it without their player.
        if (!zone.OpenMatch(next, call.Player.Uid))
        {
            Cup.LetFight(zone, next);
            throw new Refusal("s_cup_left");
        }
        Begin(call, Sixteen, opponent);
    }

    [Endpoint("rank_arena/startSixteenCombat")]
    private void StartSixteenBattle(PlayerCall call) => RequireNext(call, Sixteen);

    [Endpoint("rank_arena/endSixteenCombat2", EndsFight = true)]
    private static void EndSixteenBattle(PlayerCall call) => EndBattle(call, Sixteen);

    /// <summary>A match that its player leaves is lost, or finished by the teams.</summary>
    public override void Settle(PlayerCall call, ContestEnd end)
    {
        // Not as it is by now: it has waited for this match, if it wasn't too long.
        CupZone? zone = GrandCup.ZoneOf(call.Player) is { } id ? new CupZone(call, id) : null;
        if (zone is null || !(end.Name == Sixteen ? SettleSixteen(call, zone, end) : SettleScore(call, zone, end))) call.Reply["error"] = "s_round_match_over";
    }

    /// <returns>False when it was decided without him.</returns>
    private bool SettleSixteen(PlayerCall call, CupZone zone, ContestEnd end)
    {
        int own = zone.PlaceOf(call.Player.Uid);
        int next = CupWeek.Next(own);
        // He may stand before the next one by now.
        if (own is 0 or CupZone.Champion || zone.IsDecided(next) || zone.UidAt(own % 2 == 1 ? own + 1 : own - 1) != end.Opponent) return false;
        Cup.Decide(call, zone, next, hasAWon: end.HasWon == (own % 2 == 1), end.Battles);
        call.Player.Did("cup.match");
        Cup.Present(call, zone.Id);
        return true;
    }

    private static void EndBattle(PlayerCall call, string mode)
    {
        if (call.Reports(mode, call.Body.GetString("opponent_uid"), call.Body.GetString("report_uid"))) call.EndBattle();
    }

    private void Begin(PlayerCall call, string contest, string opponent)
    {
        Refusal.When(call.Player.Keys($"mode_form.{Mode}").TrueForAll(team => call.Player.Keys($"mode_form.{Mode}.{team}.heroes").Count == 0), "s_no_enough_team_hero");
        call.Reply["opponent_uid"] = opponent;
        call.Reply["report_uid"] = call.Challenge(contest, opponent, Mode, Title, new() { MostBattles = MostBattles });
        call.Player.Set("rank_arena.battle_no", call.Reply.GetString("report_uid"));
    }

    private static void RequireNext(PlayerCall call, string mode) =>
        Refusal.Unless(call.Player.IsIn(mode, call.Body.GetString("opponent_uid")) && call.Body.GetInt("battle_index") == call.Player.Battles(), "s_error_input");

    private CupZone RequireZone(PlayerCall call)
    {
        Cup.FollowWeek(call.Player);
        Refusal.When(GrandCup.ZoneOf(call.Player) is null, "s_world_rank_match_no_enroll");
        return Cup.Present(call, GrandCup.ZoneOf(call.Player)!);
    }

    /// <summary>The player's place and the one that he can win today.</summary>
    private (int Own, int Next) OwnMatch(PlayerCall call, CupZone zone)
    {
        int own = zone.PlaceOf(call.Player.Uid);
        int next = own is 0 or CupZone.Champion ? 0 : CupWeek.Next(own);
        DateTimeOffset today = World.Clock.LocalNow;
        List<int> hours = World.Tables.Misc.RankArenaTime;
        bool isOn = next > 0 && CupWeek.DayOf(today) == CupWeek.DayOfRound(CupWeek.RoundOf(own)) && today.Hour >= hours[0] && today.Hour < hours[1];
        Refusal.Unless(isOn && !zone.IsDecided(next), "s_match_not_open");
        return (own, next);
    }

    private int ScoreOf(PlayerCall call, CupZone zone) => (int)(World.Scores[zone.ScoreList].Find(call.Player.Uid)?.Points ?? CupZone.BaseScore);
}
