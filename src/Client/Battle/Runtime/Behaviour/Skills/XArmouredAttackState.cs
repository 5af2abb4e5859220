namespace Dravo.Client;

/// <summary>Base of the special attacks that put on super armour while they run.</summary>
public abstract class XArmouredAttackState(string name, BehaviorController ctrl) : XSkillExecuteState(name, ctrl)
{
    private bool m_hasBati;

    protected void PutOnArmour()
    {
        m_hasBati = true;
        m_behaviorCtrl.AddBati();
    }

    protected void TakeOffArmour()
    {
        if (!m_hasBati) return;
        m_hasBati = false;
        m_behaviorCtrl.ReduceBati();
    }

    /// <summary>However the state is left, it lowers what it raised.</summary>
    public override void End()
    {
        TakeOffArmour();
        base.End();
    }
}
