/*
 * Compares one property of bearer and sender once, in Start, casts its effects if the sender's is
 * greater, and stops; later changes don't matter.
 */
namespace Dravo.Client;

/// <summary>Casts its effects on a bearer that is weaker in some property than the sender.</summary>
[EffectType("ConditionProperty")]
public sealed class ConditionPropertyEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override bool Start()
    {
        if (!base.Start()) return false;
        if (!m_master.IsNullOrDead() && !m_attacker.IsNullOrDead() && IsWeaker(m_master, m_attacker)) CastEffects(m_prop.CastEffect, m_master);
        Stop();
        return true;
    }

    private bool IsWeaker(SceneObject master, SceneObject sender)
    {
        string own = m_prop.NumericType;
        // The sender may be measured by another property: "rage" named against "hp" sets his rage
        // against the bearer's HP.
        string other = m_prop.BasePropertyName is { Length: > 0 } named ? named : own;
        // The bearer's property decides where both numbers are read: "hp" and "rage" from the prop
        // controllers, others from the combat numbers, where a sender without any counts as 0.
        // Equal values are not weaker.
        return own is "hp" or "rage"
            ? sender.GetPropController()!.GetFloat(other) > master.GetPropController()!.GetFloat(own)
            : (m_attacker_cp?.GetFloat(other) ?? 0) > master.GetCombatController()!.GetCombatProps().GetFloat(own);
    }
}
