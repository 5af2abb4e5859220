/*
 * Checks a state machine, two kinds of timed call sequence and a queue that carries actions to the
 * main thread. The tests share one pattern: whatever runs writes a word to _log, and the expected
 * list then proves both what ran and in which order. Plain is the state under test; it logs "+" at
 * its start, "-" at its end, its bare name for a frame and "!" for an event. xUnit builds a new
 * instance for each test, so machine and log begin empty. Time moves when a test runs or steps the
 * world.
 */
namespace Dravo.Tests.Core;

[Collection("client")]
public sealed class StateTests : IDisposable
{
    private readonly CoreWorld _core = new();
    private readonly List<string> _log = [];
    private readonly FSM<Plain> _machine = new();

    public StateTests()
    {
        // These names are taken from here on: adding a second "walk" throws, which a test below
        // relies on.
        foreach (string name in new[] { "walk", "fight", "sleep" }) _machine.AddState(new Plain(name, _log));
    }

    public void Dispose() => _core.Dispose();

    private sealed class Plain : IState
    {
        private readonly List<string> _log;

        public Plain(string name, List<string> log) => (m_name, _log) = (name, log);

        public bool IsStubborn { get; init; }
        public string TakesIn { get; init; } = "";

        public override void Start(JsonTree? cfg)
        {
            base.Start(cfg);
            _log.Add("+" + name);
        }

        public override void End()
        {
            base.End();
            _log.Add("-" + name);
        }

        public override void OnRenderFrameUpdate() => _log.Add(name);
        public override void OnEvent(JsonTree e) => _log.Add(name + "!");
        /// <summary>
        /// Refuses whatever comes next while stubborn, unless the parameters carry "force".
        /// </summary>
        public override bool CanTransferTo(string new_state, JsonTree ps) => !IsStubborn;
        public override bool CanComposite(string new_state, JsonTree ps) => new_state == TakesIn;
        /// <summary>
        /// Called on the state that stays current once its CanComposite has agreed; the tree names
        /// the newcomer.
        /// </summary>
        public override void AddCompatibleState(JsonTree cfg) => _log.Add($"{name} takes in {cfg.GetString("name")}");
    }

    [Fact]
    public void A_pushed_state_waits_and_goes_on()
    {
        // Naming a default starts nothing: the log below begins with "+walk".
        _machine.SetDefaultState("sleep");
        JsonTree walking = JsonTree.Create("speed", 2);
        _machine.GotoState("walk", false, false, walking);
        _machine.GotoState("fight", false, pauseCurrent: true);
        Assert.Equal(IState.STATE.PAUSE, _machine.GetState("walk")!.state);
        Assert.Equal("walk", _machine.GetLastState());
        // Ends "fight" and lets "walk" go on with the very tree it was given, without a second
        // "+walk". The next call finds nothing waiting, so "walk" ends and the default "sleep"
        // starts.
        _machine.ResumeLastState();
        Assert.Same(walking, _machine.current!.state_ps);
        _machine.ResumeLastState();
        Assert.Equal(["+walk", "+fight", "-fight", "-walk", "+sleep"], _log);
    }

    [Fact]
    public void A_paused_state_gets_events_but_no_frames()
    {
        _machine.GotoState("walk");
        _machine.PauseCurrentState();
        // Leaves no entry, because the state is paused; the bare "walk" in the log comes from the
        // frame after the resume.
        _machine.OnRenderFrameUpdate();
        _machine.OnEvent(JsonTree.Empty);
        _machine.ResumeCurrentState();
        _machine.OnRenderFrameUpdate();
        Assert.Equal(["+walk", "walk!", "walk"], _log);
    }

    [Fact]
    public void A_state_may_refuse_or_take_in_what_comes()
    {
        _machine.AddState(new Plain("stubborn", _log) { IsStubborn = true });
        _machine.AddState(new Plain("open", _log) { TakesIn = "walk" });
        _machine.GotoState("stubborn");
        Assert.False(_machine.GotoState("walk"));
        Assert.True(_machine.GotoState("open", false, false, JsonTree.Create("force", true)));
        // Succeeds although "open" stays current: "walk" is merely noted as nextState and is not
        // started, so no "+walk" appears.
        Assert.True(_machine.GotoState("walk"));
        Assert.Equal(("open", "walk"), (_machine.current!.name, _machine.nextState!.name));
        Assert.Equal(["+stubborn", "-stubborn", "+open", "open takes in walk"], _log);
    }

    [Fact]
    public void Unknown_states_lead_to_the_default_one()
    {
        // Without a default there is nowhere to go, so the call fails and logs an error. Once
        // "sleep" is the default, the same name succeeds and leads there.
        Assert.False(_machine.GotoState("nowhere"));
        _core.ExpectErrors("fail to find state nowhere");
        _machine.SetDefaultState("sleep");
        JsonTree given = JsonTree.Create("x", 1);
        Assert.True(_machine.GotoState("nowhere", false, false, given));
        // Parameters meant for the unknown state must not reach the default one.
        Assert.NotSame(given, _machine.current!.state_ps);
        Assert.Throws<ArgumentException>(() => _machine.AddState(new Plain("walk", _log)));
    }

    [Fact]
    public void Planned_calls_move_with_their_pause()
    {
        TimeSequence sequence = new SceneObject("s").AddComponent<TimeSequence>();
        // Added out of order on purpose: the number handed to Note follows the time of the call,
        // so "early" gets 0.
        sequence.AddDelayedAction(0.5f, "late", Note);
        sequence.AddDelayedAction(0.2f, "early", Note);
        sequence.Begin();
        _core.World.Run(0.3f);
        sequence.Pause();
        _core.World.Run(1);
        sequence.Resume();
        _core.World.Run(0.1f);
        // The second spent in the pause doesn't count: 0.3 + 0.1 makes 0.4, still short of 0.5.
        // Another 0.2 makes 0.6 and brings "late".
        Assert.Equal(["early 0"], _log);
        _core.World.Run(0.2f);
        Assert.Equal(["early 0", "late 1"], _log);
        Assert.Equal(TimeSequence.STATE.OVER, sequence.state);

        void Note(object? what, int k) => _log.Add($"{what} {k}");
    }

    [Fact]
    public void Timed_calls_come_newest_first_and_ignore_an_idle_resume()
    {
        DynamicTimeSequence sequence = new SceneObject("s").AddComponent<DynamicTimeSequence>();
        _core.World.Run(1);
        double soon = _core.World.Clock.Time + 0.1f;
        sequence.AddTimedAction(soon, "a", what => _log.Add((string)what!));
        sequence.AddTimedAction(soon, "b", what => _log.Add((string)what!));
        // Nothing was paused, so this must leave the planned moment alone. A shift by the second
        // already run would put both calls beyond the 0.2 that follow.
        sequence.Resume();
        _core.World.Run(0.2f);
        Assert.Equal(["b", "a"], _log);
    }

    [Fact]
    public async Task Actions_from_other_threads_run_once_each_in_the_next_frame()
    {
        ThreadManager.Initialize();
        await Task.WhenAll(Enumerable.Range(0, 4).Select(thread => Task.Run(() =>
        {
            for (int i = 0; i < 100; i++) ThreadManager.RunOnMainThread(p => _log.Add((string)p!), thread + " " + i);
        })));
        // Stands between the 400 actions and the next one, so that a failure which stopped the
        // queue would hold back the action after it and spoil the count of 401.
        ThreadManager.RunOnMainThread(_ => throw new InvalidOperationException("one fails"), null);
        ThreadManager.RunOnMainThread(_ => ThreadManager.RunOnMainThread(_ => _log.Add("posted by an action"), null), null);
        _core.Step();
        // Distinct shows that none is lost; the full count of 401 below shows that none ran twice.
        // The action posted by an action is still missing here, since it waits for the next step.
        Assert.Equal(400, _log.Distinct().Count());
        // Order is promised among the actions of one thread, so a single thread's entries are
        // picked out.
        Assert.Equal(Enumerable.Range(0, 100).Select(i => "2 " + i), _log.Where(l => l.StartsWith("2 ", StringComparison.Ordinal)));
        _core.Step();
        Assert.Equal((401, "posted by an action"), (_log.Count, _log[^1]));
        _core.ExpectErrors("one fails");
    }
}
