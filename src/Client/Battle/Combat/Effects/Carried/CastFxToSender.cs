namespace Dravo.Client;

/// <summary>Sends something from its bearer to the sender and ends when it arrives: its end effects come in that moment.</summary>
[EffectType("CastFxToSender")]
public sealed class CastFxToSender(EffectRecord prop) : XObjectEffect(prop)
{
    public override bool Start()
    {
        base.Start();
        string fx = m_prop.HitFxId;
        if (fx.Length > 0 && m_master.IsAlive() && !m_attacker.IsNullOrDead()) SendFx(fx, m_master, m_master.Position, m_attacker, _ => Stop());
        return true;
    }
}
