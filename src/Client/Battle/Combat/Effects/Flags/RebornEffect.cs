namespace Dravo.Client;

/// <summary>Brings a dead fighter back to life.</summary>
[EffectType("Reborn")]
public sealed class RebornEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override bool IsCanAddOnDeathState() => true;

    public override bool Start()
    {
        base.Start();
        m_master?.GetBehaviorController()?.GotoState("Reborn", m_prop);
        return true;
    }
}
