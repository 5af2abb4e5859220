namespace Dravo.Client;

/// <summary>Nothing heals its bearer. Of two the first to end lifts it.</summary>
[EffectType("CanNotBeHeal")]
public sealed class CanNotBeHealEffect(EffectRecord prop) : XObjectEffect(prop)
{
    private const string Flag = "can_not_be_heal";

    public override bool Start()
    {
        base.Start();
        m_master?.GetPropController()?.SetBool(Flag, true, true);
        return true;
    }

    protected override void OnStop()
    {
        base.OnStop();
        m_master?.GetPropController()?.SetBool(Flag, false, true);
    }
}
