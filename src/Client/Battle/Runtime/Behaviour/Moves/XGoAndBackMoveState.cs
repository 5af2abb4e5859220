/*
 * Sends the fighter in a straight line to a grid cell and then lets two waiting times pass before
 * the earlier state resumes. Start picks the cell, begins the path and enters Go; each logic
 * update past m_overTime moves on through Attack and Back to Idle. Only Go has a movement here,
 * the other steps are mere delays.
 */
namespace Dravo.Client;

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
        // The line begins at the sender's place if there is one, not at the fighter's own.
        Vector3 from = (m_sender ?? sceneObject).Position;
        Vector3 to = Destination();
        MoveController.LookAt(sceneObject, to);
        BattleNews.Show(Ps.HitFxId, to, m_sender);
        float time = Ps.GoTime;
        sceneObject.GetMoveController()!.PathMove([from, to], time, Ease.Linear, 0);
        Enter(MoveState.Go, time);
    }

    public override void OnLogicFrameUpdate()
    {
        // Idle returns early, so the earlier state is resumed once per run and not on later
        // updates.
        if (m_moveState == MoveState.Idle || GetTime() <= m_overTime) return;
        if (m_moveState == MoveState.Go) Enter(MoveState.Attack, Ps.DelayTime);
        else if (m_moveState == MoveState.Attack) Enter(MoveState.Back, Ps.BackTime);
        else Enter(MoveState.Idle, 0);
        if (m_moveState == MoveState.Idle) ResumeIfAlive();
    }

    /// <summary>The area's column in the first target's row.</summary>
    private Vector3 Destination()
    {
        Vector3 center = Ps.AreaCenter is Vector3 area ? area : sceneObject.Position;
        if (Ps.Targets is not List<SceneObject> { Count: > 0 } targets || !targets[0].IsAlive()) return center;
        // The column comes from the area and the row from the target: an area in column 4 and a
        // target in row 2 give the centre of cell (4, 2).
        GridManager.instance.GetGridXZ(center, out int x, out _);
        GridManager.instance.GetGridXZ(targets[0], out _, out int z);
        return GridManager.instance.GetGridCenter(x, z);
    }

    /// <summary>
    /// Each deadline counts from the update that enters the step, so a late frame pushes back the
    /// steps after it.
    /// </summary>
    private void Enter(MoveState state, float time) => (m_moveState, m_overTime) = (state, GetTime() + time);
}
