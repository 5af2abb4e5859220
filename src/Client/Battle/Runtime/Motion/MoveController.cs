/*
 * Walks a fighter either straight to a fixed point or after an enemy to a grid cell booked for it,
 * and shares its mode with the paths that carry it. RunToFixedPos and MoveToFrontLine set the
 * speed, leave a running path and, when there is somewhere to go, set the state to MOVING. From
 * then on OnRenderFrameUpdate checks for the end of the walk and takes a step each frame. The walk
 * ends in REACH or a FAIL state, which stays until another walk or StopMove. OnStart has to run
 * first, because the speed is read through m_propCtrl.
 */
namespace Dravo.Client;

/// <summary>
/// Moves a fighter: walks it to a booked cell near an enemy or to a point, carries it along paths, places and turns it.
/// Everything one can see of it is told to the replay recorder.
/// </summary>
public sealed partial class MoveController : XFreezableBehaviour
{
    public enum STATE { IDLE = 0, MOVING = 1, REACH = 2, FAIL_NO_ENEMY = 3, FAIL_NO_GRID_TO_GO = 4, FAIL_NO_PATH = 5 }

    public enum MoveMode { SEEK_ENEMY = 0, RUN_TO_POSITION = 1, PATH = 2 }

    /// <summary>Asks for the speed that the fighter's properties give.</summary>
    public const float OwnSpeed = -1;

    /// <summary>
    /// Compared with a squared distance on the ground plane, so a walk to a point counts as arrived
    /// within 0.1 units.
    /// </summary>
    private const float NearSquared = 0.01f;

    private STATE m_state;
    private MoveMode m_moveMode;
    private SceneObject? m_target;
    private int m_dist;
    private float m_view_dist;
    private Vector3 m_targetPos;
    /// <summary>
    /// The cell booked with SetWantGo. Release it with ClearWantGo before overwriting this field,
    /// since nothing else here remembers which cell was booked.
    /// </summary>
    private int m_target_grid_id = GridManagerBase.NO_GRID;
    private readonly float m_baseSpeed = 8;
    private float m_speed;
    private PropController m_propCtrl = null!;

    public STATE state => m_state;

    public override void OnStart()
    {
        m_propCtrl = Object.GetPropController()!;
        EventController bus = Object.GetEventController()!;
        bus.SetEventListener("property_change.n_cp.move_speed", this, SyncSpeed, false);
        bus.SetEventListener("property_change.e_cp.move_speed", this, SyncSpeed, false);
        bus.SetEventListener("property_change.e_cp_p.move_speed", this, SyncSpeed, false);
        // The event tells only that the property changed, so the behavior controller is asked
        // whether walking is forbidden now.
        bus.SetEventListener("property_change.no_move", this, _ => { if (Object.GetBehaviorController() is { isNoMove: true }) StopMove(); }, false);
        ListenToFreeze();
    }

    public void SetSpeed(float speed)
    {
        // Resolved before the comparison, so asking for the own speed again records no new pace
        // when nothing has changed.
        if (speed == OwnSpeed) speed = SpeedOfProperties();
        if (speed == m_speed) return;
        m_speed = speed;
        BattleNews.ChangedPace(Object, speed);
    }

    /// <summary>
    /// A change of a speed property also replaces a speed that the caller had passed for the walk
    /// under way.
    /// </summary>
    public void SyncSpeed(XEvent e) => SetSpeed(SpeedOfProperties());

    public bool RunToFixedPos(Vector3 pos, float speed)
    {
        SetSpeed(speed);
        BattleNews.WentTo(Object, pos, m_speed);
        // Must come before the new mode is set: LeavePath stops a path only while the mode is
        // still PATH.
        LeavePath();
        m_state = STATE.MOVING;
        m_moveMode = MoveMode.RUN_TO_POSITION;
        m_targetPos = pos;
        return true;
    }

    /// <summary>Chases a fighter to a free cell within some rows; false when there is none.</summary>
    public bool MoveToFrontLine(SceneObject go, int dist, float speed)
    {
        SetSpeed(speed);
        m_target = go;
        LeavePath();
        m_moveMode = MoveMode.SEEK_ENEMY;
        GridManager.instance.SetStandPos(Object);
        m_dist = dist;
        FindGridResult found = GridManager.instance.FindEmptyGridToGo(Object, GridManager.instance.GetGridPos(go.Position), dist);
        // REACH gives false as well as NO_SPACE: only FOUND books a cell and starts a walk, and
        // otherwise m_state keeps its value.
        if (found.result != FIND_GRID_RESULT.FOUND) return false;

        BattleNews.WentToFight(Object, go, dist, m_speed);
        MoveToGrid(found.grid_id);
        m_view_dist = Object.GetBehaviorController()?.behaviorCfg.AlertRadius ?? 0;
        return true;
    }

    public bool MoveToGrid(int grid_id)
    {
        if (grid_id != m_target_grid_id) GridManager.instance.ClearWantGo(Object, m_target_grid_id);
        m_target_grid_id = grid_id;
        m_targetPos = GridManager.instance.GetGridCenter(grid_id);
        m_state = STATE.MOVING;
        GridManager.instance.SetWantGo(Object, grid_id);
        return true;
    }

    public void StopMove()
    {
        if (m_target_grid_id != GridManagerBase.NO_GRID) GridManager.instance.ClearWantGo(Object, m_target_grid_id);
        m_target_grid_id = GridManagerBase.NO_GRID;
        m_state = STATE.IDLE;
        m_targetPos = Vector3.Zero;
        m_target = null;
        GridManager.instance.SetStandPos(Object);
        BattleNews.Stopped(Object);
    }

    public bool IsReachTarget() => m_state == STATE.REACH;

    public bool IsNearTargetPos() => GridManager.SqrDistanceXZ(Object.Position, m_targetPos) < NearSquared;

    public override void OnRenderFrameUpdate()
    {
        if (m_state != STATE.MOVING) return;
        CheckStop();
        // CheckStop may just have ended the walk, so the state is asked again before moving.
        if (m_state == STATE.MOVING) Step();
    }

    private void CheckStop()
    {
        if (m_moveMode == MoveMode.RUN_TO_POSITION && IsNearTargetPos()) m_state = STATE.REACH;
        else if (m_moveMode == MoveMode.SEEK_ENEMY) Chase();
    }

    /// <summary>Who is chased, and to which cell, is open until the fighter is there.</summary>
    private void Chase()
    {
        // The target is chosen anew each frame, so the fighter given to MoveToFrontLine decides
        // only the first cell. When the battle state yields no enemy, refTarget takes over.
        m_target = GlobalManager.instance.currentBattleState?.FindEnemy(Object, m_view_dist) ?? Object.GetBehaviorController()?.refTarget;
        if (m_target is null)
        {
            m_state = STATE.FAIL_NO_ENEMY;
            return;
        }
        FindGridResult found = GridManager.instance.FindEmptyGridToGo(Object, GridManager.instance.GetGridPos(m_target.Position), m_dist);
        if (found.result == FIND_GRID_RESULT.NO_SPACE) m_state = STATE.FAIL_NO_GRID_TO_GO;
        else if (found.result == FIND_GRID_RESULT.REACH) m_state = STATE.REACH;
        else if (found.grid_id != m_target_grid_id) MoveToGrid(found.grid_id);
    }

    private void Step()
    {
        float dt = BattleTime.deltaTime;
        Vector3 next = Steering.Towards(Object.Position, m_targetPos, m_speed * dt);
        // Half of the height gap a frame: the fighter follows the ground without jerks.
        next.Y += (GlobalManager.GetHeight(next.X, next.Z) - next.Y) * 0.5f;
        Object.Position = next;
        if (next == m_targetPos) return;
        Vector3 way = (m_targetPos - next) with { Y = 0 };
        // A zero vector has no direction to normalize, hence the check. The turn covers the share
        // dt of the remaining angle: with dt 0.05, a gap of 90 degrees shrinks by 4.5.
        if (way != Vector3.Zero) Object.SetForward(Steering.TurnTowards(Object.Forward, Vector3.Normalize(way), dt));
    }

    /// <summary>
    /// The property is a percentage: 100, which is also the default, gives a speed of 8, and 150
    /// gives 12.
    /// </summary>
    private float SpeedOfProperties() => m_propCtrl.GetFloat("cp.move_speed", 100) / 100 * m_baseSpeed;

    private void LeavePath()
    {
        if (m_moveMode == MoveMode.PATH) StopPathMove();
    }
}

public static partial class BattleComponentEx
{
    public static MoveController? GetMoveController(this SceneObject o) => o.GetComponent<MoveController>();
}
