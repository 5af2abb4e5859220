namespace Dravo.Client;

/// <summary>Rushes at the target of a charge skill and strikes on arrival.</summary>
public sealed class XChargeState : XSkillExecuteState
{
    private const float Speed = 32;

    private readonly CsCallbackFunc m_onChargeOver;
    private bool m_isCharging;
    private IChargeController m_chargeCtrl = null!;

    public XChargeState(string name, BehaviorController ctrl) : base(name, ctrl) => m_onChargeOver = _ => OnChargeOver();

    public override bool IsCanUseActivateSkill => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_chargeCtrl = sceneObject.GetChargeController()!;
        if (FirstTarget is not { } target)
        {
            m_isCharging = false;
            m_behaviorCtrl.Alert();
            return;
        }
        List<int> band = m_skillProp.BvrSkillDistance;
        m_isCharging = true;
        // Without an upper bound the charge goes as far as it must.
        m_chargeCtrl.Charge(target, Speed, band.Count > 1 ? band[1] : float.MaxValue, m_onChargeOver);
    }

    public override void OnRenderFrameUpdate()
    {
        // Whoever is rushed at stays the goal: on the way past others a new search would send the fighter back and forth.
        if (!m_isCharging || FirstTarget.IsTrackable()) return;
        if (m_behaviorCtrl.refTarget is not null) m_find_r = SkillHelper.FindTarget(sceneObject, m_skillProp);
        else m_find_r = new SkillFindTargetsResult();
        m_chargeCtrl.UpdateTarget(FirstTarget);
    }

    /// <summary>Stopped on the way, the fighter neither rushes on nor strikes.</summary>
    public override void End()
    {
        if (m_isCharging)
        {
            m_isCharging = false;
            m_chargeCtrl.StopCharge();
        }
        base.End();
    }

    private void OnChargeOver()
    {
        if (!m_isCharging) return;
        m_isCharging = false;
        if (sceneObject.IsNullOrDead()) return;
        AttackMgr.instance.ExecSkillAttack(GetAttackContext());
        ResumeIfAlive();
    }
}
