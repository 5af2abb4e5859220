/*
 * Holds the started routines and steps each when its wait is over. Start runs the first step at
 * once and keeps only routines that still wait. RunFrame then serves waits for frames, seconds and
 * operations, while RunFixedStep and RunEndOfFrame serve those for their own phase. StopAll ends
 * routines but leaves them listed, and RunFrame alone removes them.
 */
using System.Collections;

namespace Dravo.Engine;

/// <summary>
/// Steps all routines in their phases. A routine ends with its component, and when the component's object becomes inactive.
/// </summary>
public sealed class RoutineRunner(GameClock clock)
{
    private readonly List<Routine> _routines = [];

    /// <summary>Somebody waits for what happens outside the game, such as an answer from the network.</summary>
    public bool AwaitsOutside => _routines.Exists(static routine => routine.AwaitsOutside);

    internal Routine Start(Component owner, IEnumerator steps)
    {
        Routine routine = new Routine(owner, steps);
        if (owner.IsDestroyed || !owner.Object.ActiveInHierarchy)
        {
            Log.Warning($"{owner} is not active: its routine does not start");
            routine.Stop();
            return routine;
        }
        routine.Step(clock);
        if (!routine.IsDone) _routines.Add(routine);
        return routine;
    }

    internal void StopAll(Component owner)
    {
        for (int i = _routines.Count - 1; i >= 0; i--)
            if (i < _routines.Count && _routines[i].Owner == owner) _routines[i].Stop();
    }

    internal void StopAll(SceneObject owner)
    {
        for (int i = _routines.Count - 1; i >= 0; i--)
            if (i < _routines.Count && _routines[i].Owner.Object == owner) _routines[i].Stop();
    }

    internal void RunFrame()
    {
        // Steps may start routines, which are appended. Those have had their first step already
        // and wait for a later pass.
        int count = _routines.Count;
        for (int i = 0; i < count; i++)
        {
            Routine routine = _routines[i];
            if (!routine.IsDone && routine.IsReady(clock.FrameCount, clock.Time)) routine.Step(clock);
        }
        _routines.RemoveAll(static r => r.IsDone);
    }

    internal void RunFixedStep() => RunWaiting(Routine.Wait.FixedStep);

    internal void RunEndOfFrame() => RunWaiting(Routine.Wait.EndOfFrame);

    private void RunWaiting(Routine.Wait wait)
    {
        int count = _routines.Count;
        // Waits from before this phase count now. A wait that begins in the loop below sets the
        // mark again.
        for (int i = 0; i < count; i++) _routines[i].IsFresh = false;
        for (int i = 0; i < count; i++)
        {
            Routine routine = _routines[i];
            if (!routine.IsDone && !routine.IsFresh && routine.WaitsFor == wait) routine.Step(clock);
        }
    }
}
