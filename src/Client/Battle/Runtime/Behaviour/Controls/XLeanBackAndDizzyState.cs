/*
 * Leads the fighter through flinch, passage and stun, one clip after the other, and then resumes
 * the last state. PlayPhase starts each clip and sets its end time, and OnSmartUpdate moves on
 * when that time has passed.
 */
namespace Dravo.Client;

/// <summary>Flinches and then reels.</summary>
public sealed class XLeanBackAndDizzyState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private new enum STATE { LEAN_BACK = 0, IDLE2STUN = 1, DIZZY = 2, FINISH = 3 }

    private STATE m_state;
    private float m_overTime;
    private string m_fx_uid = "";

    public override bool IsCanUseActivateSkill => false;

    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state is "Happy" or "CombatOver" or "Death";

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        // The effect comes only with the stun; an exit before that must not hand End the id of an
        // earlier run.
        m_fx_uid = "";
        PlayPhase("Damage", STATE.LEAN_BACK);
    }

    public override void OnSmartUpdate()
    {
        if (m_state == STATE.FINISH || GetTime() <= m_overTime) return;
        switch (m_state)
        {
            case STATE.LEAN_BACK:
                PlayPhase("Idle2Stun", STATE.IDLE2STUN);
                break;
            case STATE.IDLE2STUN:
                PlayPhase("Stun", STATE.DIZZY);
                m_fx_uid = BattleNews.PutOn(sceneObject, sceneObject, Ps.FxId);
                // Replaces the clip length that PlayPhase has just set: the stun lasts for the
                // hold time, however long its clip is.
                m_overTime = GetTime() + Ps.HoldTime;
                break;
            case STATE.DIZZY:
                m_state = STATE.FINISH;
                m_behaviorCtrl.ResumeLastState();
                break;
        }
    }

    public override void End()
    {
        BattleNews.TakeOff(sceneObject, m_fx_uid);
        base.End();
    }

    private void PlayPhase(string clip, STATE state)
    {
        Play(clip);
        m_state = state;
        m_overTime = GetTime() + m_animCtrl.GetAnimationLength(clip);
    }
}
