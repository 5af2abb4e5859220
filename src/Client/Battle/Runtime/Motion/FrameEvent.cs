/*
 * Pairs a callback with the moment it is due; the code that drives the clip has to test the range,
 * make the call and set triggered itself.
 */
namespace Dravo.Client;

/// <summary>A moment in a clip.</summary>
public sealed class FrameEvent : IResetable
{
    private CsCallbackFunc? handler;

    public float ntime { get; private set; }

    public bool triggered { get; set; }

    public FrameEvent Init(float ntime, CsCallbackFunc? handler)
    {
        (this.ntime, this.handler, triggered) = (ntime, handler, false);
        return this;
    }

    /// <summary>
    /// Stays true for all later moments, so triggered is what tells a first hit from a repeat.
    /// </summary>
    public bool IsInRange(float now) => now >= ntime;

    public void OnCall(XEvent e) => handler?.Invoke(e);

    /// <summary>
    /// Also lets go of the handler and whatever it holds on to.
    /// </summary>
    public void Reset() => Init(0, null);
}
