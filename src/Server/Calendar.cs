using Dravo.Server.Storage;

namespace Dravo.Server;

/// <summary>Begins days and weeks for what all share: once each, at their hour, whoever is there. Those on which the server was off follow when it is there again.</summary>
internal sealed class Calendar : Module
{
    private const string Record = "calendar";

    /// <summary>Runs at each start of the server. What was missed meanwhile is due at once.</summary>
    public void Begin(WorldCall call)
    {
        RecordWriter calendar = call.Shared(Record);
        // A new world begins with its first day.
        calendar.SetMissing("day", World.Clock.Day - 1);
        calendar.SetMissing("week", World.Clock.Week);
        if (WrongDate.Is(calendar.Int("day"), World.Clock)) PutRight(call, calendar);
        if (!World.Due.Has(calendar.Int("next"))) Await(call, calendar.Int("day") + 1);
    }

    /// <summary>For whoever was there on a wrong date. The clock may have been put right while the server goes on.</summary>
    public void PutRight(PlayerWriter player, int day)
    {
        JsonTree calendar = World.Records.Get($"shared:{Record}").Tree;
        if (WrongDate.Is(calendar.GetInt("day"), World.Clock) && player.Call is { } call) World.Due.Add(call, call.Now, "day.right", new JsonTree());
        WrongDate known = new WrongDate(calendar.GetInt("wrong.last"), calendar.GetInt("wrong.ahead"));
        (known.Last >= day && known.First <= day ? known : new WrongDate(day, day - World.Clock.Today)).Correct(player, World.Clock);
    }

    [Due("day.right")]
    private void PutRight(WorldCall call, JsonTree what) => Begin(call);

    private void PutRight(WorldCall call, RecordWriter calendar)
    {
        int last = calendar.Int("day");
        WrongDate wrong = new WrongDate(last, last - World.Clock.Today);
        List<string> shared = World.Records.Shared();
        World.Records.Bring(shared);
        foreach (string id in shared) wrong.Correct(call.Shared(id["shared:".Length..]), World.Clock);
        wrong.Correct(call);
        foreach (Role role in World.Roles.People.Where(role => role.LoginTime > call.Now.AddDays(1)).ToList())
        {
            role.LoginTime = call.Now;
            call.Write(World.Roles.Enter(role));
        }
        calendar.Set("wrong", Trees.Of(("last", wrong.Last), ("ahead", wrong.Ahead)));
        World.Due.Recover(isFull: false);
    }

    [Due("day")]
    private void BeginDay(WorldCall call, JsonTree what)
    {
        (int day, int week) = (World.Clock.Day, World.Clock.Week);
        Await(call, day + 1);
        RecordWriter calendar = call.Shared(Record);
        // After the clock was set back, a day that has been begins no second time.
        if (calendar.Int("day") >= day) return;
        bool isNewWeek = calendar.Int("week") < week;
        if (day == World.Clock.Today) World.Village.Wake();
        World.Village.WalkOn();
        calendar.Set("day", day);
        if (isNewWeek) calendar.Set("week", week);
        // Each on its own, so that a fault in one feature costs the others nothing.
        foreach (Module module in World.Endpoints.Modules)
        {
            if (IsOwn(module.StartDay)) World.Due.Add(call, call.Now, "day.of", Trees.Of(("module", module.GetType().Name)));
            if (isNewWeek && IsOwn(module.StartWeek)) World.Due.Add(call, call.Now, "week.of", Trees.Of(("module", module.GetType().Name)));
        }
    }

    [Due("day.of")]
    private void BeginDayOf(WorldCall call, JsonTree what) => Find(what)?.StartDay(call);

    [Due("week.of")]
    private void BeginWeekOf(WorldCall call, JsonTree what) => Find(what)?.StartWeek(call);

    private Module? Find(JsonTree what) => World.Endpoints.Modules.FirstOrDefault(module => module.GetType().Name == what.GetString("module"));

    private void Await(WorldCall call, int day) =>
        call.Shared(Record).Set("next", World.Due.Add(call, World.Clock.StartOf(day), "day", new JsonTree()));

    private static bool IsOwn(Action<WorldCall> start) => start.Method.DeclaringType != typeof(Module);
}
