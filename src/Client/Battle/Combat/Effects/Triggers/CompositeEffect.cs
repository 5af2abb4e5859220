namespace Dravo.Client;

/// <summary>Several effects in one: it casts them and is gone.</summary>
[EffectType("Composite")]
public sealed class CompositeEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override void SmartUpdate()
    {
        base.SmartUpdate();
        CastEffects(m_prop.AttachEffectId, m_master);
        CastEffects(m_prop.AttackerAttachEffectId, m_attacker);
        Stop();
    }
}
