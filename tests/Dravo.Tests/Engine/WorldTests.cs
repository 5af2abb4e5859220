/*
 * Checks the core of the engine: the hooks of components, routines, poses below a parent, copies,
 * and frames that allocate nothing. Time passes only when a test calls Step for one frame or Run
 * for a stretch of seconds, so each order of events is repeatable. Teller notes its hooks in a
 * list of its own, while the routines write to _log of the test class.
 */
using System.Collections;

namespace Dravo.Tests.Engine;

[Collection("client")]
public sealed class WorldTests : IDisposable
{
    private readonly World _world = new(Whereabouts.NewClock());
    private readonly List<string> _log = [];

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Writes one word for each hook, so that a whole life can be compared as one line of text.
    /// </summary>
    private sealed class Teller : Component
    {
        [Layout] public SceneObject? Friend;
        public List<string> Log = [];

        protected override void OnEnabled() => Log.Add("on");
        protected override void OnDisabled() => Log.Add("off");
        protected override void OnStarted() => Log.Add("start");
        protected override void OnFrame() => Log.Add("frame");
        protected override void OnLateFrame() => Log.Add("late");
        protected override void OnDestroyed() => Log.Add("gone");

        [Message] private void OnClick(string how) => Log.Add("click " + how);
        /// <summary>
        /// Lacks the Message attribute, so SendMessage must pass it over in silence.
        /// </summary>
        private void Secret() => Log.Add("secret");
    }

    [Fact]
    public void A_component_lives_through_its_hooks_in_order()
    {
        SceneObject o = new SceneObject("a");
        Teller teller = o.AddComponent<Teller>();
        _world.Step(0.02f);
        o.SetActive(false);
        _world.Step(0.02f);
        // Switching on again brings a second "on" but no second "start": that hook comes once in a
        // life, before the first frame.
        o.SetActive(true);
        o.SendMessage("OnClick", "twice");
        o.SendMessage("Secret");
        _world.Step(0.02f);
        // Destroying is put off: the object still gets "frame" and "late" in the next step, and
        // only then "off" and "gone".
        o.Destroy();
        _world.Step(0.02f);
        Assert.Equal("on,start,frame,late,off,on,click twice,frame,late,frame,late,off,gone", string.Join(',', teller.Log));
        Assert.False(o.IsAlive());
    }

    [Fact]
    public void Routines_wait_for_what_they_yield()
    {
        Teller owner = new SceneObject("a").AddComponent<Teller>();
        Routine routine = owner.StartRoutine(Outer());
        // StartRoutine runs at once up to the first yield, without waiting for a step.
        Assert.Equal(["begin"], _log);
        // One step of 0.1 is less than the 0.3 seconds to wait, so nothing more may be logged yet.
        _world.Step(0.1f);
        Assert.Equal(["begin"], _log);
        _world.Run(1, 0.1f);
        Assert.Equal(["begin", "inner", "end of frame", "end"], _log);
        Assert.True(routine.IsDone);

        IEnumerator Outer()
        {
            _log.Add("begin");
            yield return new WaitSeconds(0.3f);
            // The outer routine goes on only when the inner one has ended.
            yield return Inner();
            yield return WaitEndOfFrame.Instance;
            _log.Add("end of frame");
            yield return null;
            _log.Add("end");
        }

        IEnumerator Inner()
        {
            _log.Add("inner");
            yield return null;
        }
    }

    [Fact]
    public void A_routine_ends_with_its_inactive_object_and_cleans_up()
    {
        Teller owner = new SceneObject("a").AddComponent<Teller>();
        owner.StartRoutine(Endless());
        // Switching off ends the routine for good: its finally block runs, and switching on again
        // doesn't resume it, so a whole second adds no further "step".
        owner.Object.SetActive(false);
        owner.Object.SetActive(true);
        _world.Run(1);
        Assert.Equal(["step", "clean"], _log);

        IEnumerator Endless()
        {
            try
            {
                while (true)
                {
                    _log.Add("step");
                    yield return null;
                }
            }
            finally
            {
                _log.Add("clean");
            }
        }
    }

    [Fact]
    public void Poses_follow_the_parent_and_survive_a_new_one()
    {
        SceneObject parent = new SceneObject("p") { Position = new(10, 0, 0), EulerAngles = new(0, 90, 0) };
        SceneObject child = new SceneObject("c", parent) { LocalPosition = new(0, 0, 2) };
        // The parent's turn of 90 degrees takes the child's 2 along z to 2 along x: 10 + 2 = 12.
        Near(new(12, 0, 0), child.Position);
        Near(new(1, 0, 0), child.Forward);
        // Without a parent the child keeps its place in the world, so the turn that it had from
        // the parent becomes its own.
        child.Reparent(null);
        Near(new(12, 0, 0), child.Position);
        Near(new(0, 90, 0), child.EulerAngles);

        static void Near(Vector3 wanted, Vector3 real) => Assert.True((wanted - real).Length() < 1e-3f, $"{wanted} is not {real}");
    }

    [Fact]
    public void References_inside_a_copy_point_into_the_copy()
    {
        SceneObject original = new SceneObject("a");
        SceneObject child = new SceneObject("b", original);
        original.AddComponent<Teller>().Friend = child;
        SceneObject copy = original.Clone();
        // Friend pointed to the child of the original. In the copy it must point to the copied
        // child, or a change there would reach the original.
        Assert.Same(copy.Find("b"), copy.GetComponent<Teller>()!.Friend);
        // One "on" shows that the copy has a list of its own: in a shared one the original's entry
        // would stand there too.
        Assert.Equal(["on"], copy.GetComponent<Teller>()!.Log);
    }

    [Fact]
    public void Ten_thousand_quiet_components_allocate_nothing()
    {
        for (int i = 0; i < 10_000; i++) new SceneObject("o").AddComponent<Silent>();
        // Runs before the measuring, so that what is allocated only at the start isn't counted.
        _world.Run(1);
        // Two seconds in steps of 0.02 are 100 frames, about a million calls of OnFrame, without a
        // single byte.
        Assert.Equal(0, Support.Quiet.Bytes(() => _world.Run(2, 0.02f)));
    }

    private sealed class Silent : Component
    {
        private int _count;
        /// <summary>
        /// Counts in a field and allocates nothing, so any byte that is measured comes from the
        /// engine's own loop.
        /// </summary>
        protected override void OnFrame() => _count++;
    }
}
