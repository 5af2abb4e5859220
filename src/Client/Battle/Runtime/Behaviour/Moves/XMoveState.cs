/*
 * Walks the fighter to the front line of a target object or to a fixed point. Start asks the move
 * controller for the walk and falls back to the last state if it is refused or the target is of
 * another kind. While walking, each smart update ends the state when the controller has stopped
 * moving or a charge skill can be used; otherwise it may mix in a jump clip.
 */
namespace Dravo.Client;

/// <summary>Walks toward an enemy or to a point.</summary>
public sealed class XMoveState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private new enum STATE { RUN = 0, JUMP = 1 }

    private const float JumpPause = 2;
    /// <summary>
    /// Compared with a whole number by a strict test, so jumps begin at a distance of 8.
    /// </summary>
    private const int LongReach = 7;

    private STATE m_state;
    private int m_dist;
    private float m_jumpOverTime;
    private MoveController m_movCtrl = null!;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_movCtrl = sceneObject.GetMoveController()!;
        m_state = STATE.RUN;
        bool goes;
        switch (Ps.Tree.GetObject("target"))
        {
            case SceneObject go:
                m_dist = Ps.Distance;
                goes = m_movCtrl.MoveToFrontLine(go, m_dist, MoveController.OwnSpeed);
                break;
            case Vector3 pos:
                goes = m_movCtrl.RunToFixedPos(pos, MoveController.OwnSpeed);
                break;
            default:
                Log.Error("bad move state paras");
                goes = false;
                break;
        }
        if (goes) Play("Run");
        else m_behaviorCtrl.ResumeLastState();
    }

    public override void Restart(JsonTree? cfg) => Start(cfg);

    public override void End()
    {
        base.End();
        // The state can also be left in mid-walk, for instance for a charge, and the controller
        // would then still be moving.
        m_movCtrl.StopMove();
    }

    public override void OnSmartUpdate()
    {
        if (m_movCtrl.state != MoveController.STATE.MOVING || MayCharge()) m_behaviorCtrl.ResumeLastState();
        else JumpNowAndThen();
    }

    private bool MayCharge()
    {
        // Without a reference target there is nothing to charge at. The distance handed to the
        // skill choice is counted in rows only, columns play no part.
        if (m_behaviorCtrl.refTarget is not { } target) return false;
        int rows = GridManager.instance.GetGridZDistance(sceneObject.Position, target.Position);
        return m_combatCtrl.SelectChargeSkill(rows, out _) is not null;
    }

    /// <summary>Only a clip: the walk goes on underneath.</summary>
    private void JumpNowAndThen()
    {
        // The pause counts from the end of the clip, not its start: a clip of 1.5 begun at 10 sets
        // m_jumpOverTime to 11.5, Run returns just after that, and the next jump can start at
        // 13.5.
        float now = GetTime();
        if (m_state == STATE.JUMP && now > m_jumpOverTime)
        {
            m_state = STATE.RUN;
            Play("Run");
        }
        else if (m_state == STATE.RUN && m_dist > LongReach && now - m_jumpOverTime >= JumpPause && m_animCtrl.HaveState("Jump"))
        {
            m_state = STATE.JUMP;
            Play("Jump");
            m_jumpOverTime = now + m_animCtrl.GetAnimationLength("Jump");
        }
    }
}
