namespace Dravo.Client;

/// <summary>An effect that acts again and again, the first time at once. Its last beat ends it, not its time.</summary>
public abstract class PulsingEffect(EffectRecord prop) : XObjectEffect(prop)
{
    protected Pulses m_pulses;

    public override void SmartUpdate()
    {
        if (state != STATE.STARTED) return;
        // What somebody always has waits for him while he lies on the ground: he may get up again.
        if (m_prop.Forever && m_master.IsNullOrDead()) return;
        if (m_pulses.Take(GetTime()))
        {
            if (m_master.IsNullOrDead() || !CanPulse)
            {
                Stop();
                return;
            }
            Pulse(m_master);
        }
        if (m_pulses.IsOver && !IsStopped()) OnLastPulse();
    }

    protected virtual bool CanPulse => true;

    protected abstract void Pulse(SceneObject master);

    protected virtual void OnLastPulse() => Stop();
}
