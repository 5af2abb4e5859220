/*
 * Plans its pulses over keep_time in the constructor and hands the same depth and flat amount to
 * each of them.
 */
namespace Dravo.Client;

/// <summary>Healing over time, the first of it at once.</summary>
[EffectType("Heal")]
public sealed class HealEffect : PulsingEffect
{
    private readonly float m_depth;
    private readonly int m_directHealValue;

    public HealEffect(EffectRecord prop) : base(prop)
    {
        m_pulses = Pulses.Over(keep_time, prop.Times);
        m_depth = prop.Depth;
        // Summed up once, so a "heal_val" that changes in the context later doesn't reach an
        // effect already running.
        m_directHealValue = GetIntInContext("heal_val", 0) + (int)MathF.Round(GetEffectGrowValue(prop, effectLevel));
    }

    protected override void Pulse(SceneObject master) => DoEffectHeal(master, m_depth, m_directHealValue);
}
