/*
 * Works out in the constructor how many beats there are and how far apart, then casts on each
 * until none is left.
 */
namespace Dravo.Client;

/// <summary>Casts effects on its bearer at regular intervals, the first time after one of them.</summary>
[EffectType("TimerTrigger")]
public sealed class TimerTriggerEffect : XObjectEffect
{
    private Pulses m_pulses;

    public TimerTriggerEffect(EffectRecord prop) : base(prop)
    {
        int count = prop.Times;
        float interval = prop.Interval;
        // 6 seconds and 3 times give beats at 2, 4 and 6. A given interval overrides the times.
        if (interval <= 0) interval = keep_time / count;
        else count = keep_time != 0 ? Numbers.ToInt(keep_time / interval) : Pulses.Endless;
        m_pulses = new Pulses(count, interval, GetTime() + interval);
    }

    public override void SmartUpdate()
    {
        if (state != STATE.STARTED || m_master.IsNullOrDead()) return;
        if (!m_pulses.IsOver && m_pulses.Take(GetTime())) CastEffects(m_prop.CastEffect, m_master);
        // Also ends an effect that had no beat to begin with.
        if (m_pulses.IsOver) Stop();
    }
}
