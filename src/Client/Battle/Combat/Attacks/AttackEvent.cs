namespace Dravo.Client;

/// <summary>A call that waits in an attack for its time.</summary>
public sealed class AttackEvent : IResetable
{
    /// <summary>Sums of fractions may lie a hair behind the frame they are meant for, and the next one is a tenth of a second off.</summary>
    private const float Rounding = 0.001f;

    private CsCallbackFunc? handler;

    public float ntime { get; private set; }

    public bool triggered { get; set; }

    public void Init(float ntime, CsCallbackFunc? handler) => (this.ntime, this.handler, triggered) = (ntime, handler, false);

    public bool IsInRange(float now) => now >= ntime - Rounding;

    public void OnCall(XEvent e) => handler?.Invoke(e);

    public void Reset() => Init(0, null);
}
