/*
 * Checks when a component's hooks and delayed calls run, what a fault in them does and how a
 * routine comes to its result. Teller is driven by the world's Step, while Fighter gets its frames
 * only from the manual calls in the last test. The test class is created anew for each case, so
 * world and log start fresh, and Dispose ends the world. Errors provoked on purpose are named to
 * ExpectErrors.
 */
using System.Collections;

namespace Dravo.Tests.Core;

[Collection("client")]
public sealed class BehaviourTests : IDisposable
{
    private readonly CoreWorld _core = new();
    private readonly List<string> _log = [];

    public void Dispose() => _core.Dispose();

    private sealed class Teller : XSmartBehaviour
    {
        public List<string> Log = [];
        public string? Fault;

        public override void OnStart() => Tell("start");
        public override void OnLateStart() => Tell("late start");
        public override void SmartUpdate() => Tell("smart");
        public override void OnRenderFrameUpdate() => Tell("render");
        public override void OnLogicFrameUpdate() => Tell("logic");
        public override void OnLateLogicFrameUpdate() => Tell("late logic");

        private void Tell(string what)
        {
            // The entry is written before the throw, so a failing hook still shows in the log.
            Log.Add(what);
            if (what == Fault) throw new InvalidOperationException("fault in " + what);
        }
    }

    private sealed class Fighter : XBattleSmartBehaviour
    {
        public int Renders;
        public override void OnRenderFrameUpdate() => Renders++;
    }

    [Fact]
    public void Logic_hooks_run_every_third_frame()
    {
        Teller teller = new SceneObject("a").AddComponent<Teller>();
        _core.Step(3);
        Assert.Equal("start,late start,render,render,render,logic,late logic", string.Join(',', teller.Log));
    }

    [Fact]
    public void A_paused_component_gets_its_late_start_but_no_hooks()
    {
        Teller teller = new SceneObject("a").AddComponent<Teller>();
        _core.Step();
        // The first step has brought both starts; from here on the log shows only what happens
        // after the pause.
        teller.Log.Clear();
        teller.StartSmartUpdate();
        teller.Pause();
        _core.Step(30);
        Assert.Empty(teller.Log);
        float paused = teller.GetTime();
        teller.Resume();
        // GetTime still counts the pause while it lasts, and Resume takes it off again: 30 steps
        // are one second.
        Assert.Equal(paused - 1, teller.GetTime(), 1e-3f);
        _core.Step();
        Assert.Equal("smart", teller.Log[0]);
    }

    [Theory]
    [InlineData("start", true)]
    [InlineData("late start", false)]
    [InlineData("render", false)]
    [InlineData("smart", false)]
    public void A_hook_that_throws_switches_its_component_off(string fault, bool staysOn)
    {
        Teller teller = new SceneObject("a").AddComponent<Teller>();
        teller.Fault = fault;
        teller.StartSmartUpdate();
        _core.Step(10);
        Assert.Equal(staysOn, teller.Enabled);
        // Single counts only the entries equal to the fault. Ten steps would call a repeating hook
        // again and again, so one entry means that it was not called after its fault.
        Assert.Single(teller.Log, fault);
        _core.ExpectErrors("fault in " + fault);
    }

    [Fact]
    public void Delayed_calls_come_at_their_time()
    {
        Teller teller = new SceneObject("a").AddComponent<Teller>();
        _core.Step();
        int start = _core.World.Clock.FrameCount;
        teller.CallOnTheFrameEnd(_ => Note("frame end"));
        teller.NextFrame(_ => Note("next"));
        teller.DelayCall(0.09f, _ => Note("delayed"));
        _core.Step(5);
        // At 30 frames a second 0.09 s are 2.7 frames, so the delayed call comes with the third.
        // The call for the frame's end, asked for between two steps, belongs to the next frame.
        Assert.Equal(["frame end 1", "next 1", "delayed 3"], _log);

        void Note(string what) => _log.Add($"{what} {_core.World.Clock.FrameCount - start}");
    }

    [Fact]
    public void The_first_value_of_its_type_is_a_routines_result()
    {
        Teller owner = new SceneObject("a").AddComponent<Teller>();
        AsyncRoutine<string> routine = owner.StartRoutine<string>(Steps());
        Assert.False(routine.isOver);
        _core.Step(2);
        // The wait is no string and only delays; "ok" is the first string and ends the routine.
        // The iterator is not resumed, so "too far" stays out, yet its finally block still runs.
        Assert.Equal("ok", routine.Value);
        Assert.Equal(["waited", "clean"], _log);

        AsyncRoutine<string> failed = owner.StartRoutine<string>(Fail());
        // StartRoutine runs the iterator up to its first yield at once, so this fault is there
        // without a step.
        Assert.True(failed.isOver);
        Assert.Null(failed.Value);
        Assert.Equal("no way", failed.Error);
        _core.ExpectErrors("no way");

        IEnumerator Steps()
        {
            try
            {
                yield return new WaitSeconds(0.01f);
                _log.Add("waited");
                yield return "ok";
                _log.Add("too far");
            }
            finally
            {
                _log.Add("clean");
            }
        }

        static IEnumerator Fail()
        {
            // The condition always holds. The yield break makes the method an iterator, so the
            // throw comes when the routine is advanced and not when Fail is called.
            if (DateTime.UnixEpoch.Year == 1970) throw new InvalidOperationException("no way");
            yield break;
        }
    }

    [Fact]
    public void A_battle_component_is_driven_by_hand()
    {
        BattleTime clock = new SceneObject("clock").AddComponent<BattleTime>();
        Fighter fighter = new SceneObject("a").AddComponent<Fighter>();
        _core.Step();
        clock.ManualUpdate();
        Assert.Equal(0, fighter.Renders);

        // This call fails before the next one in the queue has had its turn; "first" must come
        // nonetheless.
        fighter.DelayCall(0, _ => throw new InvalidOperationException("lost"));
        fighter.DelayCall(0, _ => _log.Add("first"));
        fighter.NextFrame(_ => _log.Add("next"));
        fighter.CallOnTheFrameEnd(_ =>
        {
            _log.Add("end");
            // Asked for while the calls of the frame's end are running, so it has to wait for a
            // later round: "next" comes before it.
            fighter.CallOnTheFrameEnd(_ => _log.Add("later end"));
        });
        for (int i = 0; i < 3; i++)
        {
            fighter.ManualUpdate();
            fighter.ManualStartRoutine();
            fighter.ManualCallOnTheFrameEnd();
            clock.ManualUpdate();
        }
        Assert.Equal(["first", "end", "next", "later end"], _log);
        Assert.Equal(3, fighter.Renders);
        _core.ExpectErrors("lost");
    }
}
