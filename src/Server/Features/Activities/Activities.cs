namespace Dravo.Server.Features;

/// <summary>
/// What is on: festivals, the days of a week and what never ends. All of it follows from the calendar, so nobody has to start or
/// end anything. Rewards come by mail as soon as they are earned.
/// </summary>
internal sealed class Activities : Module
{
    /// <summary>How long one that is over is still told, so that every client hears of its end.</summary>
    private const int DaysClosed = 5;

    private const int YearsOfLasting = 10;
    private const string Mine = $"{PlayerWriter.Hidden}.activities";
    private const string LastVisit = $"{PlayerWriter.Hidden}.visit";

    public override int Order => 60;

    public override void Prepare(PlayerWriter player) => Visit(player);

    public override void LookIn(PlayerCall call, JsonTree news) => Visit(call.Player);

    public override void Notice(PlayerWriter player, Deed deed)
    {
        if (player.Role is not { IsNeighbour: false }) return;
        foreach (Event running in Running())
        {
            var counted = running.Row.GetString("deed");
            if (counted == deed.Name) Count(player, running, deed.Count);
            else if (counted == "=level" && deed.Name == Deeds.LevelUp) Reach(player, running, player.Int("level"));
        }
    }

    [Endpoint("activity/getActivityShowList")]
    private void List(PlayerCall call)
    {
        Visit(call.Player);
        call.Reply["alist"] = Known().ConvertAll(object? (one) => Show(call.Player, one));
    }

    [Endpoint("activity/getActivityShowInfo")]
    private void Describe(PlayerCall call)
    {
        Event? asked = Known().Find(one => one.Id == call.Body.GetString("id"));
        Refusal.When(asked is null, "s_activity_is_over");
        foreach (var (key, value) in Show(call.Player, asked!)) call.Reply[key] = value;
    }

    [Endpoint("activity/viewActivity")]
    private void View(PlayerCall call)
    {
        if (Running().Find(one => one.Id == call.Body.GetString("activity_id")) is not { } seen) return;
        call.Player.Set($"{PathOf(call.Player, seen)}.viewed", true);
        CountNew(call.Player);
    }

    /// <summary>Once a day, when the player is there himself.</summary>
    private void Visit(PlayerWriter player)
    {
        if (player.Int(LastVisit) == World.Clock.Day) return;
        player.Set(LastVisit, World.Clock.Day);
        foreach (var id in player.Keys(Mine))
            if (Known().TrueForAll(one => one.Id != id)) player.Remove($"{Mine}.{id}");
        foreach (Event running in Running())
        {
            if (running.Row.GetString("deed").Length == 0) Count(player, running, 1);
            else if (running.Row.GetString("deed") == "=level") Reach(player, running, player.Int("level"));
        }
        CountNew(player);
    }

    private void CountNew(PlayerWriter player) =>
        player.Set("new_act_count", Running().Count(one => !player.Bool($"{PathOf(player, one)}.viewed")));

    private static void Count(PlayerWriter player, Event running, int count) =>
        Reach(player, running, (int)Math.Min(int.MaxValue, (long)player.Int($"{PathOf(player, running)}.value") + count));

    /// <summary>Notes how far somebody has come, and sends what he has earned with it.</summary>
    private static void Reach(PlayerWriter player, Event running, int value)
    {
        var path = PathOf(player, running);
        player.Set($"{path}.value", value);
        List<string> steps = running.Row.GetStringList("reward");
        for (var given = player.Int($"{path}.given"); 2 * given + 1 < steps.Count && value >= int.Parse(steps[2 * given]); given++)
        {
            JsonTree reward = running.Row.GetSubJsonTree($"mail_reward.{steps[2 * given + 1]}")!;
            player.Set($"{path}.given", given + 1);
            player.SendMail("festival", [("ps_0", running.Row.GetString("name")), .. reward.Select(static part => (part.Key, part.Value))]);
        }
    }

    /// <summary>Where a role's part in an activity is kept; a new round begins with nothing.</summary>
    private static string PathOf(PlayerWriter player, Event one)
    {
        var path = $"{Mine}.{one.Id}";
        if (player.Int($"{path}.round") != one.First) player.Set(path, Trees.Of(("round", one.First), ("value", 0), ("given", 0), ("viewed", false)));
        return path;
    }

    private JsonTree Show(PlayerWriter player, Event one)
    {
        var isRunning = one.IsOn(World.Clock.Day);
        JsonTree shown = Trees.Of(("id", one.Id), ("type", one.Row.GetString("type")), ("status", isRunning ? "running" : "closed"), ("tag", 0),
            ("start_time", ServerClock.Text(World.Clock.StartOf(one.First))), ("end_time", ServerClock.Text(World.Clock.StartOf(one.End))),
            ("viewed", !isRunning || player.Bool($"{PathOf(player, one)}.viewed")), ("value", isRunning ? player.Int($"{Mine}.{one.Id}.value") : 0));
        foreach (var part in (string[])["name", "desc", "order", "reward", "mail_reward"]) shown[part] = one.Row[part];
        return shown;
    }

    private List<Event> Running() => Known().FindAll(one => one.IsOn(World.Clock.Day));

    /// <summary>Everything that is on, or was a few days ago.</summary>
    private List<Event> Known()
    {
        var today = World.Clock.Day;
        return World.Tables.Rows("activity").Select(row => Latest(row, today)).Where(one => today < one.End + DaysClosed).ToList();
    }

    /// <summary>The round that has begun last. Game days are counted from a Monday.</summary>
    private static Event Latest(JsonTree row, int today)
    {
        var (id, days) = (row.GetString("id"), row.GetInt("days", 0));
        if (row.GetInt("week_day", 0) is > 0 and var weekDay)
        {
            var first = today - (today - (weekDay - 1)) % 7;
            return new Event(id, row, first, first + days);
        }
        var year = new DateTime(today * TimeSpan.TicksPerDay).Year;
        if (row.GetInt("month", 0) is > 0 and var month)
        {
            int In(int y) => (int)(new DateTime(y, month, row.GetInt("day")).Ticks / TimeSpan.TicksPerDay);
            var first = In(year) <= today ? In(year) : In(year - 1);
            return new Event(id, row, first, first + days);
        }
        return new Event(id, row, 1, (int)(new DateTime(year + YearsOfLasting, 1, 1).Ticks / TimeSpan.TicksPerDay));
    }

    /// <summary>One round of an activity, from its first game day to the one after its last.</summary>
    private sealed record Event(string Id, JsonTree Row, int First, int End)
    {
        public bool IsOn(int day) => day >= First && day < End;
    }
}
