/*
 * Holds calls until a moment of game time, so a scaled clock stretches or shortens the wait. Add
 * stores a call with its due time, and Run makes the calls that are due and then drops those that
 * are over.
 */
namespace Dravo.Engine;

/// <summary>A call that waits for its time; stop it with <see cref="Cancel"/>.</summary>
public sealed class DelayedCall
{
    internal DelayedCall(Component owner, Action action, double at, float interval) =>
        (Owner, Action, At, Interval) = (owner, action, at, interval);

    internal Component Owner { get; }
    internal Action Action { get; }
    internal double At { get; set; }
    internal float Interval { get; }
    internal bool IsOver { get; private set; }

    /// <summary>
    /// Only marks the call; Run skips it and takes it off the list.
    /// </summary>
    public void Cancel() => IsOver = true;
}

/// <summary>Delayed and repeating calls on game time.</summary>
internal sealed class DelayedCalls(GameClock clock)
{
    private readonly List<DelayedCall> _calls = [];

    public DelayedCall Add(Component owner, Action action, float delay, float interval)
    {
        var call = new DelayedCall(owner, action, clock.Time + delay, interval);
        _calls.Add(call);
        return call;
    }

    public void Run()
    {
        // Counted beforehand, so a call added by an action waits for the next Run, even without
        // delay.
        int count = _calls.Count;
        for (int i = 0; i < count; i++)
        {
            DelayedCall call = _calls[i];
            if (call.Owner.IsDestroyed) call.Cancel();
            if (call.IsOver || call.At > clock.Time) continue;
            // Counts from the due time, so lateness does not add up: due at 1.0 with interval 0.5
            // and run at 1.1, it is next due at 1.5.
            if (call.Interval > 0) call.At += call.Interval;
            else call.Cancel();
            Guard.Run(call, static c => c.Action());
        }
        if (count > 0) _calls.RemoveAll(static c => c.IsOver);
    }
}
