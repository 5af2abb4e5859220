namespace Dravo.Client;

/// <summary>A plain skill: the attack starts at once, the fighter is free when its action has played out.</summary>
public sealed class XSkillExecuteGeneralState : XSkillExecuteState
{
    private readonly CsCallbackFunc m_onActionOver;

    public XSkillExecuteGeneralState(string name, BehaviorController ctrl) : base(name, ctrl) =>
        m_onActionOver = _ => { if (!sceneObject.IsNullOrDead()) m_behaviorCtrl.Alert(); };

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_animCtrl.AddAnimationEvent(1, m_onActionOver);
        AttackMgr.instance.ExecSkillAttack(GetAttackContext());
    }
}
