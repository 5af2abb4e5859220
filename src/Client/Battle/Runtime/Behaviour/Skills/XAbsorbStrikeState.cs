/*
 * Holds still under super armour while adding up the damage suffered, then adds the sum to one
 * attack. The smart update leads from ABSORB through ATTACK to END, with m_overTime as the
 * deadline of the first two, and resumes the last state on the update after the strike. Start
 * registers the damage listener and End must remove it; the base class takes the armour off.
 */
namespace Dravo.Client;

/// <summary>Stands and takes in the damage it suffers, then strikes with all of it.</summary>
public sealed class XAbsorbStrikeState : XArmouredAttackState
{
    private new enum STATE { ABSORB = 0, ATTACK = 1, END = 2 }

    /// <summary>
    /// Kept in a field so that End removes the same delegate that Start registered.
    /// </summary>
    private readonly CsCallbackFunc m_onDamage;
    private STATE m_state;
    private float m_overTime;
    private int m_totalDamage;

    public XAbsorbStrikeState(string name, BehaviorController ctrl) : base(name, ctrl) =>
        m_onDamage = e => m_totalDamage += (e.ps.GetObject("damage_result") as DamageCalContext)?.value ?? 0;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        // The same state object can be started again, so the sum of an earlier run must go first.
        m_totalDamage = 0;
        m_eventCtrl.SetEventListener("damage_modify", m_propCtrl, m_onDamage, false);
        m_state = STATE.ABSORB;
        m_overTime = GetTime() + KeepTime;
        Play("Attack2_Run");
        PutOnArmour();
    }

    public override void OnSmartUpdate()
    {
        if (m_state == STATE.END) m_behaviorCtrl.ResumeLastState();
        else if (GetTime() <= m_overTime) return;
        else if (m_state == STATE.ABSORB) WindUp();
        else Strike();
    }

    public override void End()
    {
        m_eventCtrl.RemoveEventListener("damage_modify", m_propCtrl, m_onDamage);
        base.End();
    }

    private void WindUp()
    {
        m_state = STATE.ATTACK;
        Play("Attack2_Attack");
        if (FirstTarget is { } target) BattleNews.SetAbout(sceneObject, m_skillProp, target);
        // The blow falls at 70 percent of the clip: a length of 2 gives a wait of 1.4.
        m_overTime = GetTime() + 0.7f * m_animCtrl.GetAnimationLength("Attack2_Attack");
    }

    private void Strike()
    {
        AttackContext context = GetAttackContext();
        // The listener is still active during the wind-up, so that damage counts too: hits of 120
        // and 80 add 200.
        context.extraAttack += m_totalDamage;
        m_state = STATE.END;
        AttackMgr.instance.ExecSkillAttack(context);
    }
}
