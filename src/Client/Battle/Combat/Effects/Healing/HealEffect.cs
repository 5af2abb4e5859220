namespace Dravo.Client;

/// <summary>Healing over time, the first of it at once.</summary>
[EffectType("Heal")]
public sealed class HealEffect : XObjectEffect
{
    private readonly float m_depth;
    private readonly int m_directHealValue;
    private Pulses m_pulses;

    public HealEffect(JsonTree prop) : base(prop)
    {
        m_pulses = Pulses.Over(keep_time, prop.GetInt("count"));
        m_depth = prop.GetFloat("depth", 1);
        m_directHealValue = GetIntInContext("heal_val", 0) + (int)MathF.Round(GetEffectGrowValue(prop, effectLevel));
    }

    public override void SmartUpdate()
    {
        if (state != STATE.STARTED) return;
        if (m_pulses.Take(GetTime()))
        {
            if (m_master.IsNullOrDead())
            {
                Stop();
                return;
            }
            DoEffectHeal(m_master, m_depth, m_directHealValue);
        }
        if (m_pulses.IsOver) Stop();
    }
}
