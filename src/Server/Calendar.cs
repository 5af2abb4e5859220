using Dravo.Server.Storage;

namespace Dravo.Server;

/// <summary>Begins days and weeks for what all share: once each, at their hour, also when nobody is there to ask.</summary>
internal sealed class Calendar : Module
{
    private const string Record = "calendar";

    /// <summary>Runs at each start of the server. What was missed meanwhile is due at once.</summary>
    public void Begin(WorldCall call)
    {
        RecordWriter calendar = call.Shared(Record);
        calendar.SetMissing("day", World.Clock.Day);
        calendar.SetMissing("week", World.Clock.Week);
        if (calendar.Int("day") is var day && WrongDate.Is(day, World.Clock))
        {
            WrongDate.Correct(calendar, day, World.Clock);
            World.Due.Correct(call, day);
        }
        if (!World.Due.Has(calendar.Int("next"))) Await(call, calendar.Int("day") + 1);
    }

    [Due("day")]
    private void BeginDay(WorldCall call, JsonTree what)
    {
        (int day, int week) = (World.Clock.Day, World.Clock.Week);
        Await(call, day + 1);
        RecordWriter calendar = call.Shared(Record);
        // After the clock was set back, a day that has been begins no second time.
        if (calendar.Int("day") >= day) return;
        World.Village.Wake();
        bool isNewWeek = calendar.Int("week") < week;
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
