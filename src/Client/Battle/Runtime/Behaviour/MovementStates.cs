/*
 * Moves fighters in four ways: a walk, a charge, a straight run to an area and a path round the
 * sender. Each Start hands the motion to a controller and the state then watches for its end: the
 * walk by the controller's state, the charge by a callback, the two path states by their own
 * clock. A walk, charge or circle that can't begin leaves its state within Start. The path states
 * share XPathMoveState, which pauses and resumes the path along with the state.
 */
namespace Dravo.Client;

/// <summary>Walks toward an enemy or to a point.</summary>
public sealed class XMoveState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private new enum STATE { RUN = 0, JUMP = 1 }

    private const float JumpPause = 2;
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
        // The type of the target decides: a fighter is approached up to the given distance, a
        // point is run to as it is. Anything else is logged and the state is left.
        switch (Ps.GetObject("target"))
        {
            case SceneObject go:
                m_dist = Ps.GetInt("distance");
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

    /// <summary>
    /// A new order during the walk sets a new goal without passing through End.
    /// </summary>
    public override void Restart(JsonTree? cfg) => Start(cfg);

    public override void End()
    {
        base.End();
        m_movCtrl.StopMove();
    }

    public override void OnSmartUpdate()
    {
        // The walk ends on arrival, when it is stopped from outside, or as soon as a charge skill
        // fits the distance.
        if (m_movCtrl.state != MoveController.STATE.MOVING || MayCharge()) m_behaviorCtrl.ResumeLastState();
        else JumpNowAndThen();
    }

    private bool MayCharge()
    {
        // Only the rows between the two count here; without a reference target no charge is looked
        // for.
        if (m_behaviorCtrl.refTarget is not { } target) return false;
        int rows = GridManager.instance.GetGridZDistance(sceneObject.Position, target.Position);
        return m_combatCtrl.SelectChargeSkill(rows, out _) is not null;
    }

    /// <summary>Only a clip: the walk goes on underneath.</summary>
    private void JumpNowAndThen()
    {
        float now = GetTime();
        if (m_state == STATE.JUMP && now > m_jumpOverTime)
        {
            m_state = STATE.RUN;
            // JumpPause runs from the end of the last jump: one that ended at 10 allows the next
            // from 12. The distance must be above LongReach, so 8 will do and 7 won't.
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

/// <summary>Rushes at the target of a charge skill and strikes on arrival.</summary>
public sealed class XChargeState : XSkillExecuteState
{
    private const float Speed = 32;

    /// <summary>
    /// Built once and used for each charge; OnChargeOver doesn't need the callback's argument.
    /// </summary>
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
            // Must be false before Alert, or End would stop a charge that never began.
            m_isCharging = false;
            m_behaviorCtrl.Alert();
            return;
        }
        // The second entry is the upper bound: [3, 8] limits the charge to 8.
        List<int> band = m_skillProp.GetIntList("bvr_skill_distance");
        m_isCharging = true;
        // Without an upper bound the charge goes as far as it must.
        m_chargeCtrl.Charge(target, Speed, band.Count > 1 ? band[1] : float.MaxValue, m_onChargeOver);
    }

    public override void OnRenderFrameUpdate()
    {
        // Whoever is rushed at stays the goal: on the way past others a new search would send the fighter back and forth.
        if (!m_isCharging || FirstTarget.IsTrackable()) return;
        // With no reference target the search is skipped and an empty result takes its place.
        if (m_behaviorCtrl.refTarget is not null) m_find_r = SkillHelper.FindTarget(sceneObject, m_skillProp);
        else m_find_r = new SkillFindTargetsResult();
        m_chargeCtrl.UpdateTarget(FirstTarget);
    }

    /// <summary>Stopped on the way, the fighter neither rushes on nor strikes.</summary>
    public override void End()
    {
        if (m_isCharging)
        {
            // Cleared before the stop: should StopCharge raise the callback, OnChargeOver returns
            // at its first line and no blow falls.
            m_isCharging = false;
            m_chargeCtrl.StopCharge();
        }
        base.End();
    }

    private void OnChargeOver()
    {
        if (!m_isCharging) return;
        // Cleared before the strike, so the End that follows takes the charge as finished and
        // doesn't stop it.
        m_isCharging = false;
        // Someone who died on the way neither strikes nor resumes a state.
        if (sceneObject.IsNullOrDead()) return;
        AttackMgr.instance.ExecSkillAttack(GetAttackContext());
        m_behaviorCtrl.ResumeLastState();
    }
}

/// <summary>Base of the states that a path carries along; the path stands still with the state.</summary>
public abstract class XPathMoveState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    protected SceneObject? m_sender;

    public override bool IsCanUseActivateSkill => false;

    public override void Pause()
    {
        base.Pause();
        // Depends on the sender, not on the one who moves: with the sender dead or absent, the
        // path is left to run on.
        if (!m_sender.IsNullOrDead()) World.Current.Moves.Pause(sceneObject);
    }

    public override void Resume()
    {
        base.Resume();
        if (!m_sender.IsNullOrDead()) World.Current.Moves.Resume(sceneObject);
    }

    protected void ResumeIfAlive()
    {
        // The path may outlast the fighter, and a dead one must not be brought back to an earlier
        // state.
        if (!sceneObject.IsNullOrDead()) m_behaviorCtrl.ResumeLastState();
    }
}

/// <summary>Goes straight to an area and waits there.</summary>
public sealed class XGoAndBackMoveState(string name, BehaviorController ctrl) : XPathMoveState(name, ctrl)
{
    private enum MoveState { Idle = 0, Go = 1, Attack = 2, Back = 3 }

    private MoveState m_moveState;
    private float m_overTime;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_sender = Sender;
        // The path begins at the sender, so the fighter is moved there first if it stands
        // elsewhere.
        Vector3 from = (m_sender ?? sceneObject).Position;
        Vector3 to = Destination();
        MoveController.LookAt(sceneObject, to);
        string fx = Ps.GetString("hit_fx_id");
        if (fx.Length > 0) FxBuilder.instance.CreateFxEffect(JsonTree.Create("sender", m_sender, "src_pos", to, "fx_id", fx), false);
        float time = Ps.GetFloat("go_time");
        sceneObject.GetMoveController()!.PathMove([from, to], time, Ease.Linear, 0);
        Enter(MoveState.Go, time);
    }

    public override void OnLogicFrameUpdate()
    {
        if (m_moveState == MoveState.Idle || GetTime() <= m_overTime) return;
        // Only Go has a motion; Attack and Back just let time pass. With times of 0.5, 1 and 0.5,
        // the state is over after about 2.
        if (m_moveState == MoveState.Go) Enter(MoveState.Attack, Ps.GetFloat("delay_time"));
        else if (m_moveState == MoveState.Attack) Enter(MoveState.Back, Ps.GetFloat("back_time"));
        else Enter(MoveState.Idle, 0);
        if (m_moveState == MoveState.Idle) ResumeIfAlive();
    }

    /// <summary>The area's column in the first target's row.</summary>
    private Vector3 Destination()
    {
        Vector3 center = Ps.GetObject("area_center") is Vector3 area ? area : sceneObject.Position;
        // With no targets, or the first one dead, the centre itself is the goal.
        if (Ps.GetObject("targets") is not List<SceneObject> { Count: > 0 } targets || !targets[0].IsAlive()) return center;
        // Column from the centre, row from the target: a centre in cell (2, 5) and a target in (4,
        // 8) give cell (2, 8).
        GridManager.instance.GetGridXZ(center, out int x, out _);
        GridManager.instance.GetGridXZ(targets[0], out _, out int z);
        return GridManager.instance.GetGridCenter(x, z);
    }

    private void Enter(MoveState state, float time) => (m_moveState, m_overTime) = (state, GetTime() + time);
}

/// <summary>Follows a path given in the sender's frame and ends where the sender began.</summary>
public sealed class XCircleMoveState(string name, BehaviorController ctrl) : XPathMoveState(name, ctrl)
{
    private Vector3 oldPosition;
    private float m_overTime;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_sender = Sender;
        List<float> path = Ps.GetFloatList("path");
        if (path.Count < 3 || m_sender.IsNullOrDead())
        {
            // Forgotten here, so that End doesn't move the sender to an oldPosition this run has
            // not set.
            m_sender = null;
            ResumeIfAlive();
            return;
        }
        // Must come before WorldPath, which takes it as the last point.
        oldPosition = m_sender.Position;
        float time = Ps.GetFloat("keep_time");
        m_overTime = GetTime() + time;
        sceneObject.GetMoveController()!.PathMove(WorldPath(m_sender, path), time, Ease.OutSine, 0);
    }

    public override void OnLogicFrameUpdate()
    {
        if (GetTime() > m_overTime) ResumeIfAlive();
    }

    public override void End()
    {
        // The path is stopped first, or it could move the sender off the position restored next.
        World.Current.Moves.Stop(sceneObject, MoveController.PathName);
        if (m_sender.IsAlive()) m_sender.Position = oldPosition;
        base.End();
    }

    private Vector3[] WorldPath(SceneObject sender, List<float> path)
    {
        // Mirrors the sideways part for a sender that doesn't face the field's forward direction,
        // so an x of 2 becomes -2.
        int side = Vector3.Dot(sender.Forward, GridManager.instance.GetForwardDirection()) > 0 ? 1 : -1;
        // Three numbers make a point, and one place is added for the return: 6 numbers give 3
        // points. One or two left over at the end are ignored.
        var points = new Vector3[path.Count / 3 + 1];
        for (int i = 0; i < points.Length - 1; i++)
            points[i] = sender.TransformPoint(new Vector3(side * path[i * 3], path[i * 3 + 1], path[i * 3 + 2]));
        points[^1] = oldPosition;
        return points;
    }
}
