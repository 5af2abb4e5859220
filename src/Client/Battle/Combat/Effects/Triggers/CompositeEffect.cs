namespace Dravo.Client;

/// <summary>Several effects in one: it casts them and is gone.</summary>
[EffectType("Composite")]
public sealed class CompositeEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override void SmartUpdate()
    {
        base.SmartUpdate();
        CastEffects("attach_effect_id", m_master);
        CastEffects("attacker_attach_effect_id", m_attacker);
        Stop();
    }
}
