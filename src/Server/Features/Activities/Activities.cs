namespace Dravo.Server.Features;

/// <summary>
/// What is on: festivals, the days of a week and what never ends. All of it follows from the calendar, so nobody has to start or
/// end anything. Rewards come by mail as soon as they are earned.
/// </summary>
internal sealed partial class Activities : Module
{
    private const string Mine = $"{PlayerWriter.Hidden}.activities";
    private const string LastVisit = $"{PlayerWriter.Hidden}.visit";

    private const string FundBought = "fund_mail_time";

    /// <summary>The kind of purchase that pays into the fund.</summary>
    private const int Fund = 1;

    private static readonly string[] s_shown =
    [
        "name", "desc", "order", "tag", "reward", "mail_reward", "hide_on_ui", "model_id", "model_preview", "rewards_start_new_row",
        "score_type", "score_reward", "score_mail_reward",
    ];

    private (int Day, List<ActivityRound> Rounds) _known = (-1, []);

    public override int Order => 60;

    /// <summary>Everything that is on, or was a few days ago.</summary>
    private List<ActivityRound> Known
    {
        get
        {
            int today = World.Clock.Day;
            if (_known.Day != today) _known = (today, ActivityRound.Known(World.Tables, today, Begun(World)));
            return _known.Rounds;
        }
    }

    public override void Prepare(PlayerWriter player)
    {
        TellWhatIsOn(player);
        Visit(player);
    }

    public override void LookIn(PlayerCall call, JsonTree news) => Visit(call.Player);

    public override void Notice(PlayerWriter player, Deed deed)
    {
        // A higher level takes part in more.
        if (deed.Name == Deeds.LevelUp) TellWhatIsOn(player);
        if (deed.Name == Inviting.Paid && Running(player).Find(static one => one.Type == ACTIVITY_TYPE.ACT_LOTTERY) is { } tent)
            Feed(player, tent, deed.Count / player.Tables.Misc.ScoreActivityDiamondExBase);
        if (deed.Name == Deeds.Recharged && player.Tables.Row<RechargeRow>(deed.Of)?.Tag2 == Fund) player.Set(FundBought, player.Now);
        // What somebody pays for counts from his first day on, long before he is shown what it brings.
        foreach (ActivityRound running in deed.Name is Deeds.Recharged or Deeds.CardBought ? Known.FindAll(one => one.IsOn(World.Clock.Day)) : Running(player))
        {
            if (running.Deed == deed.Name && (running.Of.Length == 0 || running.Of == deed.Of)) Count(player, running, deed.Count);
            else if (deed.Name is Deeds.LevelUp or Deeds.Recharged && StateOf(player, running) is { } state) Reach(player, running, state);
        }
    }

    [Endpoint("activity/getActivityShowList")]
    private void List(PlayerCall call)
    {
        Visit(call.Player);
        call.Reply["alist"] = Known.Where(one => IsFor(call.Player, one)).Select(object? (one) => Show(call.Player, one)).ToList();
    }

    [Endpoint("activity/getActivityShowInfo")]
    private void Describe(PlayerCall call)
    {
        foreach ((string key, object? value) in Show(call.Player, Asked(call, "id"))) call.Reply[key] = value;
    }

    [Endpoint("activity/viewActivity")]
    private void View(PlayerCall call)
    {
        if (Running(call.Player).Find(one => one.Id == call.Body.GetString("activity_id")) is not { } seen) return;
        call.Player.Set($"{PathOf(call.Player, seen)}.viewed", true);
        CountNew(call.Player);
    }

    [Endpoint("activity/getRunningActivityListByTag")]
    private void ListByTag(PlayerCall call) => call.Reply["list"] =
        Running(call.Player).Where(one => one.Row.Tag == call.Body.GetInt("tag")).Select(object? (one) => Show(call.Player, one)).ToList();

    [Endpoint("activity/getActivityMinEndTimeByType")]
    private void FindFirstEnd(PlayerCall call)
    {
        List<ActivityRound> running = Running(call.Player).FindAll(one => (int)one.Type == call.Body.GetInt("type"));
        if (running.Count > 0) call.Reply["end_time"] = ServerClock.Text(World.Clock.StartOf(running.Min(static one => one.End)));
    }

    /// <summary>The most important thing that will end some day and that the player has not looked at yet. His first day is full enough without.</summary>
    [Endpoint("activity/getRunningRecommendActivity")]
    private void Recommend(PlayerCall call)
    {
        if (World.Clock.DayOf(call.Player.Time("create_time", DateTime.MinValue)) == World.Clock.Day) return;
        ActivityRound? first = Running(call.Player).Where(one => one.Row.Days > 1 && !one.Row.HideOnUi && !IsViewed(call.Player, one))
            .MaxBy(static one => one.Row.Order);
        if (first is not null) call.Reply["act"] = Show(call.Player, first);
    }

    /// <summary>The first purchase together with its letter, which names what is in it.</summary>
    [Endpoint("activity/getActivity")]
    private void DescribeWithLetter(PlayerCall call)
    {
        ActivityRound asked = AskedOf(call, "id", ACTIVITY_TYPE.FIRST_CHARGE);
        call.Reply["activity"] = Show(call.Player, asked);
        call.Reply["mail"] = asked.RewardOf(World.Tables, asked.Steps[0].Reward);
    }

    private ActivityRound Asked(PlayerCall call, string key)
    {
        ActivityRound? asked = Known.Find(one => one.Id == call.Body.GetString(key) && IsFor(call.Player, one));
        Refusal.When(asked is null, "s_activity_is_over");
        return asked!;
    }

    private ActivityRound AskedOf(PlayerCall call, string key, ACTIVITY_TYPE type)
    {
        ActivityRound asked = Asked(call, key);
        Refusal.Unless(asked.Type == type, "s_error_input");
        Refusal.Unless(asked.IsOn(World.Clock.Day), "s_activity_is_over");
        return asked;
    }

    /// <summary>Once a day, when the player is there himself.</summary>
    private void Visit(PlayerWriter player)
    {
        if (player.Int(LastVisit) == World.Clock.Day) return;
        player.Set(LastVisit, World.Clock.Day);
        foreach (string id in player.Keys(Mine))
            if (Known.TrueForAll(one => one.Id != id)) player.Remove($"{Mine}.{id}");
        foreach (ActivityRound running in Running(player))
        {
            // Also whoever adds nothing has his part in what his guild collects.
            if (running.IsOfGuilds) Rank(player, running, player.Int($"{PathOf(player, running)}.value"));
            if (running.Deed.Length == 0 && running.Steps.Count > 0 && !running.IsRanked) Count(player, running, 1);
            else if (StateOf(player, running) is { } state) Reach(player, running, state);
        }
        CountNew(player);
    }

    /// <summary>What the record itself says, where no deeds count: the level, or the days since the fund was bought.</summary>
    private int? StateOf(PlayerWriter player, ActivityRound running) => running.Deed switch
    {
        "=level" => player.Int("level"),
        "=fund" => player.Has(FundBought) ? World.Clock.Day - World.Clock.DayOf(player.Time(FundBought, player.Now)) + 1 : 0,
        _ => null,
    };

    /// <summary>News are what has begun today: whoever doesn't care for a festival is not reminded of it every morning.</summary>
    private void CountNew(PlayerWriter player) =>
        player.Set("new_act_count", Running(player).Count(one => one.First == World.Clock.Day && !one.Row.HideOnUi && !IsViewed(player, one)));

    /// <summary>Only what will end some day is news.</summary>
    private static bool IsViewed(PlayerWriter player, ActivityRound one) => one.IsLasting || player.Bool($"{PathOf(player, one)}.viewed");

    private void Count(PlayerWriter player, ActivityRound running, int count)
    {
        int before = player.Int($"{PathOf(player, running)}.value");
        Reach(player, running, running.Type == ACTIVITY_TYPE.SINGLE_CHARGE ? Math.Max(before, count) : (int)Math.Min(int.MaxValue, (long)before + count));
    }

    /// <summary>Notes how far somebody has come, and sends what he has earned with it.</summary>
    private void Reach(PlayerWriter player, ActivityRound running, int value)
    {
        string path = PathOf(player, running);
        player.Set($"{path}.value", value);
        if (running.IsRanked)
        {
            Rank(player, running, value);
            return;
        }
        // Another gift may have been put in front of those that he has.
        int given = player.Int($"{path}.given");
        foreach ((int goal, string reward) in running.Steps.Where(step => step.Goal > given && step.Goal <= value))
        {
            player.Set($"{path}.given", Math.Max(goal, player.Int($"{path}.given")));
            Send(player, "festival", running.RewardOf(World.Tables, reward), ("ps_0", running.Row.Name));
        }
    }

    private static void Send(PlayerWriter player, string letter, JsonTree reward, params ReadOnlySpan<(string Key, object? Value)> words) =>
        player.SendDailyMail(letter, [.. words, .. reward.Select(static part => (part.Key, part.Value))]);

    /// <summary>Where a role's part in an activity is kept; a new round begins with nothing.</summary>
    private static string PathOf(PlayerWriter player, ActivityRound one)
    {
        string path = $"{Mine}.{one.Id}", round = $"rounds.{one.Id}.{one.First}";
        // Contests are noted with the first score, and somebody who is just being made leaves it to his first visit.
        if (!one.IsRanked && player.Call?.Shared(Book) is { } book && !book.Has(round)) book.Set(round, Trees.Of(("end", one.End), ("has_places", false)));
        if (player.Int($"{path}.round") == one.First) return path;
        player.Set(path, Trees.Of(("round", one.First), ("value", 0), ("given", 0), ("viewed", false)));
        player.Remove($"activity.{one.Id}");
        return path;
    }

    private JsonTree Show(PlayerWriter player, ActivityRound one)
    {
        int today = World.Clock.Day;
        // What is over or not yet begun must not start a new round in the record.
        string path = one.IsOn(today) ? PathOf(player, one) : $"{Mine}.{one.Id}";
        int value = player.Int($"{path}.round") == one.First ? player.Int($"{path}.value") : 0;
        JsonTree shown = Trees.Of(("id", one.Id), ("type", $"{one.Row.Type}"), ("status", StatusOf(player, one)),
            ("start_time", ServerClock.Text(World.Clock.StartOf(one.Shown))), ("end_time", ServerClock.Text(World.Clock.StartOf(one.End))),
            ("viewed", !one.IsOn(today) || IsViewed(player, one)), ("value", value), ("ps_0", value));
        foreach (string part in s_shown)
            if (one.Row.Tree.HaveProperty(part)) shown[part] = one.Row.Tree[part];
        if (one.IsRanked) ShowPlaces(player, one, shown);
        if (one.Type == ACTIVITY_TYPE.ACT_LOTTERY) ShowTent(player, one, path, shown);
        if (one.Type == ACTIVITY_TYPE.SCORE_EXCHANGE_GOODS) ShowExchanges(player, path, shown);
        if (one.Type == ACTIVITY_TYPE.FIRST_RECHARGE_DOUBLE && one.IsOn(today)) ShowFirstGifts(player, path, shown);
        return shown;
    }

    private string StatusOf(PlayerWriter player, ActivityRound one)
    {
        bool isUsedUp = one.Type == ACTIVITY_TYPE.FIRST_CHARGE && player.Int($"{Mine}.{one.Id}.given") > 0;
        return isUsedUp ? "closed" : one.IsOn(World.Clock.Day) ? "running" : one.IsShowing(World.Clock.Day) ? "showing" : "closed";
    }

    private List<ActivityRound> Running(PlayerWriter player) => Known.FindAll(one => one.IsOn(World.Clock.Day) && IsFor(player, one));

    private static bool IsFor(PlayerWriter player, ActivityRound one) => player.Int("level") >= one.Row.Level;
}
