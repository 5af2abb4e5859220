/*
 * The constructor plans the pulses, and each Pulse deals either a share of the bearer's full HP or
 * damage by depth.
 */
namespace Dravo.Client;

/// <summary>Damage over time, the first of it at once.</summary>
[EffectType("Curse")]
public sealed class CurseEffect : PulsingEffect
{
    private readonly float m_depth;
    private readonly float m_damagePercent;

    public CurseEffect(EffectRecord prop) : base(prop)
    {
        int count = prop.Times;
        // A count spreads that many pulses over keep_time; only a count of 0 lets the interval
        // decide.
        m_pulses = count != 0 ? Pulses.Over(keep_time, count) : Pulses.Every(prop.Interval, keep_time);
        m_depth = prop.Depth;
        m_damagePercent = prop.Share;
    }

    protected override void Pulse(SceneObject master)
    {
        int direct = m_damagePercent > 0 ? (int)MathF.Round(m_damagePercent * master.GetCombatController()!.GetMaxHP()) : 0;
        int extra = (int)MathF.Round(GetEffectGrowValue(m_prop, m_skillProp.Level));
        // A share that rounds to less than a point gives way to damage by depth: 0.001 of 400 HP
        // is 0. The grown extra goes along either way.
        if (direct < 1) DoEffectDamage(master, m_depth, GetDamageType(), extra);
        else DoDirectDamage(master, direct, GetDamageType(), extra);
    }
}
