namespace Dravo.Client;

/// <summary>Brings a dead fighter back to life.</summary>
[EffectType("Reborn")]
public sealed class RebornEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override bool IsCanAddOnDeathState() => true;

    /// <summary>Once he is up nothing of it is left: in the list it would promise him another time.</summary>
    public override string GetFormattedDesc() => "";

    public override bool Start()
    {
        base.Start();
        m_master?.GetBehaviorController()?.GotoState("Reborn", m_prop);
        return true;
    }
}
