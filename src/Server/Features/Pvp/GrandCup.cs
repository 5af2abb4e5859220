using System.Globalization;
using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>
/// The Grand Cup. Whoever asks for a zone, and every hour at which something begins or ends, brings it to the present: it draws the
/// bracket, lets those fight who don't do it themselves, and pays the prizes.
/// </summary>
internal sealed class GrandCup : Module
{
    private const string Table = "world_rank_match";
    private const int Wednesday = 3;

    private int StartHour => World.Tables.Misc.RankArenaTime[0];

    private int EndHour => World.Tables.Misc.RankArenaTime[1];

    public override void Prepare(PlayerWriter player) => FollowWeek(player);

    // A week of the cup begins at midnight, some hours before the game day.
    public override void PassTime(PlayerWriter player) => FollowWeek(player);

    /// <summary>The zone of a player's sign-up, or null.</summary>
    public static string? ZoneOf(PlayerWriter player) => player.Int("rank_arena.zone_id") is not 0 and var zone ? zone.ToString(CultureInfo.InvariantCulture) : null;

    /// <summary>A sign-up holds for one week, and until the end of a match that was begun in it.</summary>
    public void FollowWeek(PlayerWriter player)
    {
        const string Counted = $"{PlayerWriter.Hidden}.cup_week";
        int week = CupZone.WeekOf(World.Clock.LocalNow);
        if (player.Int(Counted) == week || CupMatches.IsIn(player)) return;
        player.Set(Counted, week);
        player.Set("rank_arena.zone_id", 0);
        player.Set("rank_arena.score_match_times", 0);
    }

    [Endpoint("rank_arena/signUp2")]
    private void SignUp(PlayerCall call)
    {
        call.Player.RequireFeature("WorldRankMatchUI");
        FollowWeek(call.Player);
        Refusal.When(ZoneOf(call.Player) is not null, "s_zone_already_enroll");
        Refusal.Unless(Phase == CupPhase.SignUp, "s_zone_cannot_signup");
        WorldRankMatchRow? row = World.Tables.Rows<WorldRankMatchRow>().FirstOrDefault(zone => zone.LevelRange is [var low, var high] && call.Role.Level >= low && call.Role.Level <= high);
        Refusal.When(row is null, "s_world_rank_match_does_meet");
        call.Player.Pay("money", row!.NeedMoney);
        CupZone zone = Present(call, row.Id);
        zone.Sign(call.Player.Uid, CupZone.WeekOf(World.Clock.LocalNow));
        call.Player.Set("rank_arena.zone_id", int.Parse(row.Id, CultureInfo.InvariantCulture));
        call.Player.Did("cup.sign");
        if (zone.Entrants == 1) PlanNext(call, row.Id);
    }

    [Endpoint("rank_arena/signUpCount")]
    private void CountSignUps(PlayerCall call)
    {
        CupZone zone = Asked(call);
        call.Reply["count"] = zone.Signed.Count + zone.Neighbours().Count;
    }

    [Endpoint("rank_arena/scoreRank")]
    private void SendScores(PlayerCall call)
    {
        List<Standing> all = Asked(call) is var zone && zone.Round == 0 && Phase == CupPhase.SignUp ? [] : zone.Scores(Progress);
        call.Reply["rank"] = all.Take(Math.Clamp(call.Body.GetInt("count", 20), 1, 50)).Select(object? (one) =>
        {
            Role role = World.Roles.Find(one.Uid)!;
            return Trees.Of(("uid", role.Uid), ("name", role.Name), ("nation_id", role.Nation), ("score", one.Score));
        }).ToList();
        call.Reply["my_rank_no"] = all.FindIndex(one => one.Uid == call.Player.Uid);
    }

    [Endpoint("rank_arena/recordRank")]
    private void SendFame(PlayerCall call) =>
        call.Reply["rank"] = Asked(call).Fame().Take(Math.Clamp(call.Body.GetInt("count", 20), 1, 50)).Select(object? (one) =>
        {
            JsonTree row = one.Counts.CopyTrees();
            foreach ((string key, object? value) in Trees.Of(("uid", one.Role.Uid), ("name", one.Role.Name), ("nation_id", one.Role.Nation))) row[key] = value;
            return row;
        }).ToList();

    [Endpoint("rank_arena/getArenaHistoryInfo")]
    private void SendHistory(PlayerCall call) => call.Reply["sixteen"] = Asked(call).History;

    [Endpoint("rank_arena/getArenaInfo")]
    private void SendBracket(PlayerCall call)
    {
        CupZone zone = Asked(call);
        call.Reply["sixteen"] = zone.Sixteen;
        call.Reply["my_index"] = zone.PlaceOf(call.Player.Uid);
    }

    [Due("cup.next")]
    private void Continue(WorldCall call, JsonTree what)
    {
        string id = what.GetString("zone");
        Present(call, id);
        PlanNext(call, id);
    }

    [Due("cup.won")]
    private void EndMatch(WorldCall call, JsonTree what)
    {
        CupZone zone = new CupZone(call, what.GetString("zone"));
        int place = what.GetInt("place", 0);
        if (zone.Week != what.GetInt("week", 0) || zone.IsDecided(place)) return;
        Decide(call, zone, place, what.GetString("match.winner") == "a", what.GetSubJsonTreeList("match.battles"));
        // What comes next may have been due long ago, too.
        Present(call, zone.Id);
        PlanNext(call, zone.Id);
    }

    /// <summary>Enters a result, with a report that everybody may watch.</summary>
    public void Decide(WorldCall call, CupZone zone, int place, bool hasAWon, List<JsonTree> battles)
    {
        (int a, int b) = CupWeek.Before(place);
        string report = "";
        if (battles.Count > 0)
        {
            BattleReport kept = new BattleReport(World, zone.UidAt(a), zone.UidAt(b), hasAWon, battles).ForEverybody($"cup {zone.Id}");
            kept.For(zone.UidAt(a), "rank_arena_stage").For(zone.UidAt(b), "rank_arena_stage").Keep(call);
            report = kept.Uid;
        }
        zone.Decide(place, hasAWon, report);
    }

    /// <summary>The zone as it is now.</summary>
    public CupZone Present(WorldCall call, string id)
    {
        CupZone zone = new CupZone(call, id);
        if (zone.Week == 0) zone.BeginWeek(CupZone.WeekOf(World.Clock.LocalNow));
        if (zone.Round == 0 && Phase != CupPhase.SignUp) zone.CloseSignUp();
        while (GoOn(call, zone))
        {
        }
        return zone;
    }

    /// <summary>Begins the match for a place, unless it runs already. The teams are those of now.</summary>
    public void LetFight(CupZone zone, int place)
    {
        (int a, int b) = CupWeek.Before(place);
        World.Matches.Begin($"cup {zone.Id} {zone.Week} {place}", Card(zone, a), Card(zone, b), isTeamByTeam: false, "cup.won", Trees.Of(("zone", zone.Id), ("week", zone.Week), ("place", place)), CupMatches.Title);
    }

    private JsonTree Card(CupZone zone, int place) => PlayerCard.Of(World, zone.UidAt(place), "world_rank");

    internal CupPhase Phase => CupWeek.At(World.Clock.LocalNow, StartHour, EndHour).Phase;

    /// <summary>How much of the day of the score matches has passed.</summary>
    internal double Progress
    {
        get
        {
            DateTimeOffset now = World.Clock.LocalNow;
            return CupWeek.DayOf(now) switch
            {
                < Wednesday => 0,
                Wednesday => Math.Clamp((now.TimeOfDay.TotalHours - StartHour) / Math.Max(1, EndHour - StartHour), 0, 1),
                _ => 1,
            };
        }
    }

    private CupZone Asked(PlayerCall call)
    {
        string id = call.Body.GetString("zone_id");
        Refusal.When(id.Contains('.') || World.Tables.Row<WorldRankMatchRow>(id) is null, "s_error_input");
        return Present(call, id);
    }

    /// <returns>False when the next step has to wait, for a match or for its hour.</returns>
    private bool GoOn(WorldCall call, CupZone zone)
    {
        DateTimeOffset now = HowFar(call, zone);
        switch (zone.Round)
        {
            // Whoever looks before the first round begins sees whom he will meet.
            case 0 when now >= zone.At(Wednesday, EndHour):
                Draw(call, zone);
                return true;
            case >= 1 and <= CupWeek.Rounds:
                return now >= zone.At(CupWeek.DayOfRound(zone.Round), StartHour) && AreDecided(call, zone, now) && EndRound(call, zone, now);
            case > CupWeek.Rounds when CupZone.WeekOf(now) > zone.Week:
                zone.BeginWeek(zone.NextWeek(CupZone.WeekOf(now)));
                return true;
            default:
                return false;
        }
    }

    /// <summary>The moment that a zone has come to: its day isn't over while somebody still fights there.</summary>
    private DateTimeOffset HowFar(WorldCall call, CupZone zone)
    {
        DateTimeOffset now = World.Clock.LocalNow, end = World.Clock.At(now.AddHours(-EndHour).DayNumber(), EndHour);
        bool isFought = now - end < PlayedMatch.Longest && zone.Signed.Exists(uid => World.Roles.Find(uid) is not null && CupMatches.IsIn(call.Reach(uid)));
        return isFought ? end.AddTicks(-1) : now;
    }

    private void Draw(WorldCall call, CupZone zone)
    {
        List<Standing> scores = zone.Scores(progress: 1);
        zone.Draw(scores);
        zone.SetRound(1);
        List<string> rewards = World.Tables.Need<WorldRankMatchRow>(zone.Id).ScoresMatchReward;
        foreach ((int place, Standing one) in scores.Index())
            for (int i = 0; i + 2 < rewards.Count; i += 3)
                if (place >= int.Parse(rewards[i]) && (rewards[i + 1] == "-1" || place <= int.Parse(rewards[i + 1])))
                    call.Post(one.Uid, rewards[i + 2], ("ps_0", (place + 1).ToString(CultureInfo.InvariantCulture)));
    }

    // People have the whole day to fight for themselves.
    private bool AreDecided(WorldCall call, CupZone zone, DateTimeOffset now)
    {
        bool isDayOver = now >= zone.At(CupWeek.DayOfRound(zone.Round), EndHour);
        // The world catches up with a week of which nobody can watch anything any more.
        bool isPast = zone.Week < CupZone.WeekOf(World.Clock.ToLocal(World.Clock.Present));
        bool areAll = true;
        for (int place = 17; place <= CupZone.Champion; place++)
        {
            (int a, int b) = CupWeek.Before(place);
            if (CupWeek.RoundOf(a) != zone.Round || zone.IsDecided(place)) continue;
            if (zone.UidAt(a).Length == 0 || zone.UidAt(b).Length == 0)
            {
                Decide(call, zone, place, hasAWon: zone.UidAt(a).Length > 0, []);
                continue;
            }
            bool isAside = isDayOver || !zone.HasPerson(a) && !zone.HasPerson(b);
            if (isAside && isPast)
            {
                Decide(call, zone, place, PlayerCard.PowerOf(Card(zone, a)) > PlayerCard.PowerOf(Card(zone, b)), []);
                continue;
            }
            areAll = false;
            if (isAside) LetFight(zone, place);
        }
        return areAll;
    }

    private bool EndRound(WorldCall call, CupZone zone, DateTimeOffset now)
    {
        if (zone.Round < CupWeek.Rounds && now < zone.At(CupWeek.DayOfRound(zone.Round + 1), StartHour)) return false;
        if (zone.Round == CupWeek.Rounds)
        {
            List<string> rewards = World.Tables.Need<WorldRankMatchRow>(zone.Id).Reward;
            foreach ((string uid, int place) in zone.Finish())
                if (rewards.ElementAtOrDefault(place) is { } letter) call.Post(uid, letter);
        }
        zone.SetRound(zone.Round + 1);
        return true;
    }

    /// <summary>Wakes the zone at the next hour at which a day's matches begin or end, as long as somebody takes part.</summary>
    private void PlanNext(WorldCall call, string id)
    {
        CupZone zone = new CupZone(call, id);
        if (zone.Entrants == 0) return;
        DateTimeOffset now = World.Clock.LocalNow;
        DateTimeOffset next = Enumerable.Range(now.DayNumber() - 1, 4)
            .SelectMany(day => new[] { World.Clock.At(day, StartHour), World.Clock.At(day, EndHour), World.Clock.At(day, EndHour) + PlayedMatch.Longest })
            .Where(time => time > now).Min();
        zone.Await(next.UtcDateTime);
    }
}
