namespace Dravo.Client;

/// <summary>Finishes a bearer whose share of HP is below the effect's value.</summary>
[EffectType("Kill_Percent")]
public sealed class KillPercentEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override void SmartUpdate()
    {
        base.SmartUpdate();
        if (!m_attacker.IsNullOrDead() && !m_master.IsNullOrDead() && m_master.GetCombatController() is { } combat
            && BattleHelper.Share(combat.GetHP(), combat.GetMaxHP()) < GetAddValue())
        {
            DoDirectDamage(m_master, combat.GetHP(), GetDamageType(), 0);
            FlowTip();
        }
        Stop();
    }
}
