/*
 * Plays the passage into the stun, then the stun itself, and asks the machine to resume its last
 * state when the keep time is up. The effect put on in Start is taken off in End, so an early exit
 * clears it too.
 */
namespace Dravo.Client;

/// <summary>Reels and sees stars.</summary>
public sealed class XDizzyState(string name, BehaviorController ctrl) : XCompatibleState(name, ctrl)
{
    private new enum STATE { IDLE2STUN = 0, STUN = 1, STUN_FINISH = 2 }

    private STATE m_state;
    private float m_overTime;
    private float m_idle2StunOverTime;
    private float m_keep_time;
    private string m_fx_uid = "";

    public override bool IsCanUseActivateSkill => false;

    public string fx_id => Ps.FxId;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_fx_uid = BattleNews.PutOn(sceneObject, sceneObject, fx_id);
        m_keep_time = XEffect.GetEffectGrowValue(Ps, Ps.Level);
        if (m_keep_time == 0) m_keep_time = Ps.HoldTime;
        // Counted from the start, passage included: with a keep time of 2 and a passage of 0.5,
        // about 1.5 remain for the stun.
        m_overTime = GetTime() + m_keep_time;
        Idle2Stun();
    }

    public override void OnSmartUpdate()
    {
        if (m_state == STATE.IDLE2STUN && GetTime() > m_idle2StunOverTime)
        {
            Stun();
        }
        else if (m_state == STATE.STUN && m_keep_time > 0 && GetTime() > m_overTime)
        {
            m_state = STATE.STUN_FINISH;
            m_behaviorCtrl.ResumeLastState();
        }
    }

    public override void End()
    {
        BattleNews.TakeOff(sceneObject, m_fx_uid);
        base.End();
    }

    public void Idle2Stun()
    {
        Play("Idle2Stun");
        m_state = STATE.IDLE2STUN;
        m_idle2StunOverTime = GetTime() + m_animCtrl.GetAnimationLength("Idle2Stun");
    }

    public void Stun()
    {
        Play("Stun");
        m_state = STATE.STUN;
    }
}
