/*
 * Listens for "teamate_die" from Start until OnStop and answers each one with direct damage to its
 * own bearer, followed by the attached effect.
 */
namespace Dravo.Client;

/// <summary>Costs its bearer a part of its HP whenever one of its friends dies.</summary>
[EffectType("BloodSacrifice")]
public sealed class BloodSacrificeEffect(EffectRecord prop) : XObjectEffect(prop)
{
    private readonly float m_damagePercent = prop.Share;

    public override bool Start()
    {
        base.Start();
        m_master?.GetEventController()?.SetEventListener("teamate_die", null, OnDie, false);
        return true;
    }

    public void OnDie(XEvent e)
    {
        if (IsStopped() || m_master.IsNullOrDead()) return;
        // The share is of the HP he has now, not of his full HP: at 0.2, 1000 HP lose 200, and the
        // next death takes 160 of the 800 left.
        int lost = (int)MathF.Round(m_damagePercent * m_master.GetCombatController()!.GetHP());
        DoDirectDamage(m_master, lost, GetDamageType(), 0);
        CastEffects(m_prop.AttachEffectId, m_master);
    }

    protected override void OnStop()
    {
        m_master?.GetEventController()?.RemoveEventListener("teamate_die", null, OnDie);
        base.OnStop();
    }
}
