using Dravo.Server.Neighbours;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>Who is ahead. People and neighbours of a nation stand together; when a round is over, the mail brings what a place is worth.</summary>
internal sealed partial class Activities
{
    /// <summary>The record that knows which rounds have scores.</summary>
    private const string Book = "activities";

    private const int Leaders = 10;
    private const int CultureRows = 50;

    /// <summary>Whoever has much to pay leaves time for the others in between.</summary>
    private const int PaidAtOnce = 20;
    private static readonly TimeSpan s_betweenPayments = TimeSpan.FromMilliseconds(100);

    /// <summary>Rounds in which somebody has a part: for each activity by their first days.</summary>
    private static JsonTree Begun(GameWorld world) => world.Records.Get($"shared:{Book}").Tree.GetSubJsonTree("rounds") ?? JsonTree.Empty;

    /// <summary>Contests in which somebody has a place, and the day on which the prizes come.</summary>
    public static IEnumerable<(string Id, DateOnly End)> Unpaid(RecordBook records) =>
        from contest in records.Get($"shared:{Book}").Tree.GetSubJsonTree("rounds") ?? JsonTree.Empty
        from round in ((JsonTree)contest.Value!).Values.Cast<JsonTree>()
        where !round.GetBool("paid") && round.GetBool("has_places", true)
        select (contest.Key, DateOnly.FromDayNumber(round.GetInt("end")));

    public override void StartDay(WorldCall call)
    {
        RecordWriter book = call.Shared(Book);
        foreach (ActivityRound round in Known.FindAll(one => one.IsOfGuilds && one.IsOn(World.Clock.Day))) EnterMembers(call, round);
        foreach (string id in book.Keys("rounds"))
            foreach (string first in book.Keys($"rounds.{id}"))
            {
                string path = $"rounds.{id}.{first}";
                // It may have been moved or made longer since it began.
                if (Known.Find(one => one.Id == id && $"{one.First}" == first) is { } known) book.Set($"{path}.end", known.End);
                ActivityRound? round = World.Tables.Row<ActivityRow>(id) is { } row ? new ActivityRound(row, int.Parse(first), book.Int($"{path}.end")) : null;
                if (round is not null && World.Clock.Day < round.End) continue;
                if (round is not null && !book.Bool($"{path}.paid"))
                {
                    book.Set($"{path}.paid", true);
                    Pay(call, round);
                }
                if (round is not null && World.Clock.Day < round.End + ActivityRound.DaysClosed) continue;
                call.ClearScores(ListOf(id, first));
                book.Remove(path);
            }
    }

    [Endpoint("activity/getActivityRank")]
    private void ListPlaces(PlayerCall call)
    {
        ActivityRound asked = Asked(call, "id");
        Refusal.Unless(asked.IsRanked, "s_error_input");
        call.Reply["rank"] = Places(asked, call.Role.Nation).Take(CultureRows).Select(object? (one) =>
        {
            JsonTree row = RowOf(asked, one);
            row["nobility"] = World.Roles.Find(one.Uid)?.Nobility ?? 0;
            return row;
        }).ToList();
    }

    [Endpoint("activity/getScoreActivityRank")]
    private void ListPage(PlayerCall call)
    {
        ActivityRound asked = Asked(call, "id");
        Refusal.Unless(asked.IsRanked, "s_error_input");
        List<Standing> all = Places(asked, call.Role.Nation);
        int rows = Math.Max(1, World.Tables.Misc.ScoreRankPaging);
        int first = (Math.Clamp(call.Body.GetInt("page", 1), 1, Math.Max(1, (all.Count + rows - 1) / rows)) - 1) * rows;
        call.Reply["count"] = all.Count;
        call.Reply["rank_list"] = all.Skip(first).Take(rows).Select(object? (one, i) =>
        {
            JsonTree row = RowOf(asked, one);
            row["no"] = first + i;
            return row;
        }).ToList();
    }

    /// <summary>What collecting together or alone has brought so far is taken by hand.</summary>
    [Endpoint("activity/takeActivtiyReward")]
    private void TakeStep(PlayerCall call)
    {
        ActivityRound asked = Asked(call, "id");
        int step = call.Body.GetInt("index");
        Refusal.Unless(asked.Type == ACTIVITY_TYPE.SCORE_RANK && step >= 1 && step <= asked.Steps.Count, "s_error_input");
        Refusal.Unless(asked.IsOn(World.Clock.Day), "s_activity_is_over");
        string taken = $"{PathOf(call.Player, asked)}.taken.{asked.Steps[step - 1].Goal}";
        Refusal.When(call.Player.Bool(taken), "s_error_input");
        Refusal.When(ScoreOf(call.Player, asked) < asked.Steps[step - 1].Goal, "s_no_gain");
        call.Player.Set(taken, true);
        JsonTree reward = StepReward(asked, step);
        call.Player.GiveReward(reward);
        call.Reply["reward"] = reward;
        call.Reply["info"] = Show(call.Player, asked);
    }

    private static JsonTree StepReward(ActivityRound round, int step) => round.Row.Tree.GetSubJsonTree($"score_mail_reward.{round.Steps[step - 1].Reward}")!;

    private static string ListOf(string id, string first) => $"activity:{id}:{first}";

    private void Rank(PlayerWriter player, ActivityRound running, int points)
    {
        player.SetScore(ListOf(running.Id, $"{running.First}"), points);
        player.Call!.Shared(Book).SetMissing($"rounds.{running.Id}.{running.First}.end", running.End);
        if (running.IsOfGuilds && player.Text("guild.gid") is { Length: > 0 } guild) player.Call!.Shared(Book).SetMissing($"{GuildsOf(running)}.{player.Uid}", guild);
    }

    private void ShowPlaces(PlayerWriter player, ActivityRound one, JsonTree shown)
    {
        List<Standing> all = Places(one, player.Role.Nation);
        string uid = one.IsOfGuilds ? GuildIn(one, player.Uid) : player.Uid;
        shown["rank_no"] = all.FindIndex(standing => standing.Uid == uid);
        shown["score"] = shown["ps_0"] = ScoreOf(player, one);
        JsonTree leaders = new JsonTree();
        foreach ((int i, Standing leader) in all.Take(Leaders).Index())
            leaders[$"{i}"] = Trees.Of(("name", NameOf(one, leader.Uid)), ("diamond", leader.Score));
        shown["rank_list"] = leaders;
        for (int step = 1; step <= one.Steps.Count && one.Type == ACTIVITY_TYPE.SCORE_RANK; step++)
            shown[$"reward_{step}_take_state"] = player.Int($"{Mine}.{one.Id}.round") == one.First && player.Bool($"{Mine}.{one.Id}.taken.{one.Steps[step - 1].Goal}");
    }

    /// <summary>What the player himself has, or his guild together.</summary>
    private int ScoreOf(PlayerWriter player, ActivityRound one)
    {
        if (one.IsOfGuilds && Guild.Find(World, GuildIn(one, player.Uid)) is { } guild) return Sum(one, guild, PointsOf(one, player.Role.Nation));
        return player.Int($"{Mine}.{one.Id}.round") == one.First ? player.Int($"{Mine}.{one.Id}.value") : 0;
    }

    /// <summary>The best first; of two equals the person stands before the neighbour.</summary>
    private List<Standing> Places(ActivityRound round, string nation)
    {
        List<Standing> all = PointsOf(round, nation);
        if (round.IsOfGuilds) all = Guild.Known(World, nation).Select(guild => new Standing(guild.Uid, Sum(round, guild, all))).Where(static one => one.Score > 0).ToList();
        return all.OrderByDescending(static one => one.Score).ToList();
    }

    private int Sum(ActivityRound round, Guild guild, List<Standing> points)
    {
        HashSet<string> members = [.. guild.Members];
        return (int)Math.Min(int.MaxValue, points.Where(one => World.Village.Has(one.Uid) ? members.Contains(one.Uid) : GuildIn(round, one.Uid) == guild.Uid).Sum(static one => (long)one.Score));
    }

    private static string GuildsOf(ActivityRound round) => $"rounds.{round.Id}.{round.First}.guilds";

    /// <summary>For whom somebody collects: the first guild that he was in since the round has begun. Who goes to the best one on the last evening gets nothing by it.</summary>
    private string GuildIn(ActivityRound round, string uid) => World.Records.Get($"shared:{Book}").Tree.GetString($"{GuildsOf(round)}.{uid}");

    private List<Standing> PointsOf(ActivityRound round, string nation)
    {
        List<Standing> all = World.Scores[ListOf(round.Id, $"{round.First}")].Range(0, int.MaxValue)
            .Where(one => World.Roles.Find(one.Uid)?.Nation == nation).Select(static one => new Standing(one.Uid, (int)one.Points)).ToList();
        double gone = GoneOf(round);
        foreach (Neighbour neighbour in World.Village.In(nation).Walkers)
            if ((int)(Zeal(neighbour, round) * round.Row.Typical * gone) is > 0 and var points) all.Add(new Standing(neighbour.Uid, points));
        return all;
    }

    /// <summary>Everybody has his part in what his guild collects, also whoever adds nothing to it or isn't there.</summary>
    private void EnterMembers(WorldCall call, ActivityRound round)
    {
        RecordWriter book = call.Shared(Book);
        foreach (Guild guild in World.Roles.Nations.SelectMany(nation => Guild.Known(World, nation)))
            foreach (string uid in guild.Members.Where(uid => World.Roles.FindPerson(uid)?.Level >= round.Row.Level))
            {
                book.SetMissing($"rounds.{round.Id}.{round.First}.end", round.End);
                book.SetMissing($"{GuildsOf(round)}.{uid}", guild.Uid);
            }
    }

    /// <summary>All people who have a part in a round, each with what he has added to it.</summary>
    private IEnumerable<Standing> PeopleIn(ActivityRound round)
    {
        Dictionary<string, Score> scores = World.Scores[ListOf(round.Id, $"{round.First}")].All.ToDictionary(static one => one.Uid);
        IEnumerable<string> uids = round.IsOfGuilds ? scores.Keys.Union(World.Records.Get($"shared:{Book}").Tree.GetSubJsonTree(GuildsOf(round))?.GetKeys() ?? []) : scores.Keys;
        return uids.Where(World.Roles.Has).Select(uid => new Standing(uid, (int)(scores.TryGetValue(uid, out Score score) ? score.Points : 0)));
    }

    /// <summary>How much of what an eager player reaches a neighbour will reach: a few try hard, most only look in.</summary>
    private static double Zeal(Neighbour neighbour, ActivityRound round) => 1.2 * Math.Pow(neighbour.Luck($"{round.Id} {round.First}"), 8);

    /// <summary>The part of a round that has gone by.</summary>
    private double GoneOf(ActivityRound round)
    {
        DateTime start = World.Clock.StartOf(round.First);
        return Math.Clamp((World.Clock.UtcNow - start) / (World.Clock.StartOf(round.End) - start), 0, 1);
    }

    private JsonTree RowOf(ActivityRound round, Standing one)
    {
        JsonTree row = Trees.Of(("uid", one.Uid), ("name", NameOf(round, one.Uid)), ("score", $"{one.Score}"));
        if (World.Roles.Find(one.Uid) is { } role) (row["level"], row["head_id"]) = (role.Level, role.HeadId);
        return row;
    }

    private string NameOf(ActivityRound round, string uid) => (round.IsOfGuilds ? Guild.Find(World, uid)?.Name : World.Roles.Find(uid)?.Name) ?? "";

    /// <summary>Prizes for places go by mail. What was earned on the way to them stands in the records of those who took part; they are opened a few at a time.</summary>
    private void Pay(WorldCall call, ActivityRound round)
    {
        JsonTree earned = new JsonTree();
        foreach (IGrouping<string, Standing> people in PeopleIn(round).GroupBy(one => World.Roles.Find(one.Uid)!.Nation).ToList())
        {
            string nation = people.Key;
            Dictionary<string, (int Index, Standing Item)> places = Places(round, nation).Index().ToDictionary(static one => one.Item.Uid);
            foreach (Standing one in people)
            {
                bool hasPlace = places.TryGetValue(round.IsOfGuilds ? GuildIn(round, one.Uid) : one.Uid, out (int Index, Standing Item) reached);
                if (hasPlace && one.Score > 0 && PrizeOf(round, nation, reached.Index, reached.Item.Score) is { } prize)
                    call.Post(one.Uid, "place", [("ps_0", round.Row.Name), ("ps_1", $"{reached.Index + 1}"), .. prize.Select(static part => (part.Key, part.Value))]);
                // Whoever is in no guild has collected for himself.
                if (round.Type == ACTIVITY_TYPE.SCORE_RANK) earned[one.Uid] = hasPlace ? reached.Item.Score : one.Score;
            }
        }
        foreach ((int number, KeyValuePair<string, object?>[]? some) in earned.Chunk(PaidAtOnce).Index())
            World.Due.Add(call, call.Now + number * s_betweenPayments, "activity.steps", Trees.Of(("id", round.Id), ("first", round.First), ("scores", Trees.Of([.. some.Select(static one => (one.Key, one.Value))]))));
    }

    private JsonTree? PrizeOf(ActivityRound round, string nation, int place, int score)
    {
        if (PlacePrize.KeyFor(round.Row, place, score) is not { } key) return null;
        JsonTree reward = round.RewardOf(World.Tables, key);
        return round.Type == ACTIVITY_TYPE.ACT_LOTTERY ? FestivalGuest.Scaled(World.Tables, reward, GuestOf(round, nation).Level) : reward;
    }

    /// <summary>What was earned and not taken is not lost.</summary>
    [Due("activity.steps")]
    private void SendStepsLeft(WorldCall call, JsonTree what)
    {
        if (World.Tables.Row<ActivityRow>(what.GetString("id")) is not { } row) return;
        ActivityRound round = new ActivityRound(row, what.GetInt("first"), 0);
        JsonTree scores = what.GetSubJsonTree("scores")!;
        List<string> uids = scores.GetKeys().FindAll(World.Roles.Has);
        World.Records.Bring(uids);
        World.Post.Bring(uids);
        foreach (string uid in uids) SendStepsLeft(call.Other(uid), round, scores.GetInt(uid));
    }

    private void SendStepsLeft(PlayerWriter player, ActivityRound round, int score)
    {
        Guild? guild = round.IsOfGuilds ? Guild.Find(World, GuildIn(round, player.Uid)) : null; // he may be in another by now
        string path = $"{Mine}.{round.Id}";
        if (round.IsOfGuilds && player.Int($"{path}.round") < round.First) PathOf(player, round);
        if (player.Int($"{path}.round") != round.First) return;
        for (int step = 1; step <= round.Steps.Count && score >= round.Steps[step - 1].Goal; step++)
        {
            string taken = $"{path}.taken.{round.Steps[step - 1].Goal}";
            if (player.Bool(taken)) continue;
            player.Set(taken, true);
            Send(player, guild is null ? "event" : Mailbox.GuildParcel, StepReward(round, step), ("ps_0", guild?.Name ?? round.Row.Name));
        }
    }
}
