/*
 * Moves an object or holds its pose for a limited time, in five independent classes with one
 * pattern: a call stores the goal and sets a flag or state, and a frame update acts on it until
 * the time is over or the goal is reached. Bounce and jump run on logic frames, where they time
 * phases and leave the moving to World.Current.Moves. Charge and drift set the position themselves
 * on render frames. The freeze only pauses and resumes the animation controller. Bounce, charge
 * and drift also report their starts to the playback recorder.
 */
namespace Dravo.Client;

public interface IBounceController
{
    void Bounce(float height, float floatingTime, float keepTime);
}

/// <summary>Throws its object straight up, holds it there and lets it fall.</summary>
public sealed class BounceController : XBattleSmartBehaviour, IBounceController
{
    /// <summary>
    /// A throw passes through these in order and returns to IDLE, where the update does nothing.
    /// </summary>
    private enum STATE { IDLE = 0, UP = 1, FLOATING = 2, DOWN = 3 }

    /// <summary>
    /// The two shares split keepTime, and floatingTime is added between them: a keepTime of 2 with
    /// a floatingTime of 1 gives 1.2 up, 1 held and 0.8 down, 3 in all.
    /// </summary>
    private const float RiseShare = 3f / 5;
    private const float FallShare = 2f / 5;

    private float m_height;
    private float m_floatingTime;
    private float m_keepTime;
    private float m_overTime;
    private STATE m_state;
    private Vector3 m_oldPos;

    public void Bounce(float height, float floatingTime, float keepTime)
    {
        (m_height, m_floatingTime, m_keepTime) = (height, floatingTime, keepTime);
        // Kept for Fall, which lands here when no terrain is met.
        m_oldPos = Object.Position;
        // The throw follows the object's own up direction, while the fall looks for ground along
        // the world's vertical.
        Move(m_oldPos + Object.Up * height, keepTime * RiseShare, Ease.OutQuint);
        Enter(STATE.UP, keepTime * RiseShare);
        GlobalManager.instance.playbackRecorder.RecordBounce(Object, height, floatingTime, keepTime);
    }

    public override void OnLogicFrameUpdate()
    {
        // A phase ends on the first logic frame past its time, not on the exact moment.
        if (m_state == STATE.IDLE || GetTime() <= m_overTime) return;
        if (m_state == STATE.UP) Enter(STATE.FLOATING, m_floatingTime);
        else if (m_state == STATE.FLOATING) Fall();
        else m_state = STATE.IDLE;
    }

    private void Fall()
    {
        // Starting m_height above the lifted object lets the ray meet ground that is higher than
        // the object itself.
        var down = new Ray(Object.Position + Vector3.UnitY * m_height, -Vector3.UnitY);
        Vector3 ground = GlobalManager.RaycastTerrain(down, out RayHit hit) is null ? m_oldPos : hit.Point;
        Move(ground, m_keepTime * FallShare, Ease.InQuint);
        Enter(STATE.DOWN, m_keepTime * FallShare);
    }

    /// <summary>
    /// The end is counted from the frame that enters the phase, so a late frame pushes the later
    /// phases back.
    /// </summary>
    private void Enter(STATE state, float time) => (m_state, m_overTime) = (state, GetTime() + time);

    private void Move(Vector3 to, float time, Ease ease) => World.Current.Moves.Move(Object, to, time, ease, isManual: true);
}

public interface IChargeController
{
    void Charge(SceneObject go, float speed, float farDist, CsCallbackFunc? cb);
    void StopCharge();
    void UpdateTarget(SceneObject? go);
}

/// <summary>Rushes its object to the cell before a target and reports the end.</summary>
public sealed class ChargeController : XBattleSmartBehaviour, IChargeController
{
    private const int GapRows = 2;
    /// <summary>
    /// Held against a squared distance: the charge counts as arrived within about 0.32 units.
    /// </summary>
    private const float NearSquared = 0.1f;

    private bool m_isCharging;
    private float m_speed;
    private SceneObject? m_target;
    private float m_farDist;
    private CsCallbackFunc? m_cb;

    /// <param name="farDist">A goal more rows away than this ends the charge.</param>
    public void Charge(SceneObject go, float speed, float farDist, CsCallbackFunc? cb)
    {
        (m_target, m_speed, m_farDist, m_cb) = (go, speed, farDist, cb);
        m_isCharging = true;
        GlobalManager.instance.playbackRecorder.RecordCharge(Object, go, speed, farDist);
    }

    public void UpdateTarget(SceneObject? go)
    {
        // Naming the same target again changes nothing and leaves no record.
        if (go == m_target) return;
        m_target = go;
        GlobalManager.instance.playbackRecorder.RecordUpdateChargeTarget(Object, go);
    }

    public void StopCharge()
    {
        // Goes before the callback, since the callback may begin a new charge that must not be
        // switched off again.
        m_isCharging = false;
        m_cb?.Invoke(XEvent.Empty);
        GlobalManager.instance.playbackRecorder.RecordStopCharge(Object);
    }

    public override void OnRenderFrameUpdate()
    {
        // A null or dead target suspends the charge without calling back, until UpdateTarget names
        // a living one or StopCharge is called.
        if (!m_isCharging || m_target.IsNullOrDead()) return;
        // Worked out on each frame, so a target that walks is followed, and one that gets out of
        // reach ends the charge before another step is made.
        if (m_target.GetFrontGridPosition(GapRows) is not { } goal || GridManager.instance.GetGridZDistance(Object.Position, goal) > m_farDist)
        {
            StopCharge();
            return;
        }
        // The step grows with the frame's time, so the pace does not hang on the frame rate: speed
        // 6 over 0.05 seconds gives 0.3 units.
        Object.Position = Moves.Towards(Object.Position, goal, m_speed * BattleTime.deltaTime);
        Object.LookAt(m_target.Position);
        if (Vector3.DistanceSquared(Object.Position, goal) < NearSquared) StopCharge();
    }
}

/// <summary>Drifts its object toward a point for a time.</summary>
public sealed class PositionModifier : XBattleSmartBehaviour
{
    private float m_speed;
    private Vector3 m_target_pos;
    /// <summary>
    /// A point in time on the GetTime clock, not a duration.
    /// </summary>
    private float m_over_time;
    private bool m_isRunning;

    public void ModifyPosition(Vector3 target, float speed, float keep_time)
    {
        (m_target_pos, m_speed, m_over_time) = (target, speed, GetTime() + keep_time);
        m_isRunning = true;
        GlobalManager.instance.playbackRecorder.RecordModifyPosition(Object, target, speed, keep_time);
    }

    /// <summary>
    /// The object stays where the last frame put it, and nothing is recorded.
    /// </summary>
    public void Stop() => m_isRunning = false;

    public override void OnRenderFrameUpdate()
    {
        if (!m_isRunning) return;
        // Only time or death ends the drift here; arriving at the target does not.
        if (GetTime() > m_over_time || Object.IsNullOrDead())
        {
            m_isRunning = false;
            return;
        }
        Vector3 pos = Object.Position;
        // Each step begins at ground height for the present x and z, so the drift keeps to the
        // terrain instead of cutting through a slope.
        pos.Y = GlobalManager.GetHeight(pos.X, pos.Z);
        Object.Position = Moves.Towards(pos, m_target_pos, m_speed * BattleTime.deltaTime);
    }
}

/// <summary>Jumps a replay's object along an arc to a point.</summary>
public sealed class JumpAndAttackController : XBattleSmartBehaviour
{
    private Vector3 m_midPoint;
    private Vector3 m_targetPos;
    private float m_time;
    private float m_startTime;
    private bool m_isJumping;

    public void JumpAndAttack(Vector3 targetPos, float time, float fireAngle)
    {
        Vector3 start = Object.Position;
        // Kept in a field because the second move starts from this point.
        m_midPoint = MoveController.MidOfArc(start, targetPos, fireAngle);
        (m_targetPos, m_time, m_startTime, m_isJumping) = (targetPos, time, GetTime(), true);
        Object.LookAt(targetPos);
        World.Current.Moves.Move(Object, [start, m_midPoint], time * 2 / 3, Ease.OutQuint, "", 0, isManual: true);
    }

    public override void OnLogicFrameUpdate()
    {
        // The rise has two thirds of the time and the fall the rest: 1.0 and 0.5 for a time of
        // 1.5.
        if (!m_isJumping || GetTime() - m_startTime <= m_time * 2 / 3) return;
        // Without this the fall would be started again on each later frame.
        m_isJumping = false;
        World.Current.Moves.Move(Object, [m_midPoint, m_targetPos], m_time / 3, Ease.InQuint, "", 0, isManual: true);
    }
}

/// <summary>Holds a replay's object in its pose for a time.</summary>
public sealed class FrozenController : XBattleSmartBehaviour
{
    private IAnimationController? m_animCtrl;
    private float m_overTime;
    private bool m_isFrozen;

    /// <summary>
    /// Null if the object has no animation controller; the freeze then only counts its time.
    /// </summary>
    public override void OnStart() => m_animCtrl = Object.GetAnimationController();

    /// <summary>
    /// The latest call decides the end, whether that lengthens or shortens a running freeze.
    /// </summary>
    public void Frozen(float keepTime)
    {
        m_animCtrl?.PauseCurrentAnimation();
        (m_isFrozen, m_overTime) = (true, GetTime() + keepTime);
    }

    public override void OnLogicFrameUpdate()
    {
        if (!m_isFrozen || GetTime() <= m_overTime) return;
        // Cleared with the resume, so a later pause from elsewhere is not undone by this class.
        m_isFrozen = false;
        m_animCtrl?.ResumeCurrentAnimation();
    }
}
