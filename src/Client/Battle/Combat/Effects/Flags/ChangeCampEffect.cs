namespace Dravo.Client;

/// <summary>Its bearer fights for the other side from now on.</summary>
[EffectType("ChangeCamp")]
public sealed class ChangeCampEffect(EffectRecord prop) : XObjectEffect(prop)
{
    public override bool IsCanAddOnDeathState() => true;

    public override bool Start()
    {
        base.Start();
        if (m_master.IsAlive()) GlobalManager.instance.currentBattleState?.CaptureHero(m_master);
        return true;
    }
}
