/*
 * Moves the fighter along a path given relative to the sender, closed at the place where the
 * sender stood. Start builds the world points and begins the move, the logic update resumes the
 * earlier state after the keep time, and End stops the path and puts a living sender back.
 */
namespace Dravo.Client;

/// <summary>Follows a path given in the sender's frame and ends where the sender began.</summary>
public sealed class XCircleMoveState(string name, BehaviorController ctrl) : XPathMoveState(name, ctrl)
{
    private Vector3 oldPosition;
    private float m_overTime;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_sender = Sender;
        List<float> path = Ps.Path;
        // Fewer than three numbers make no point. With m_sender cleared, End does not apply an
        // oldPosition that this run never stored.
        if (path.Count < 3 || m_sender.IsNullOrDead())
        {
            m_sender = null;
            ResumeIfAlive();
            return;
        }
        oldPosition = m_sender.Position;
        float time = Ps.KeepTime;
        m_overTime = GetTime() + time;
        sceneObject.GetMoveController()!.PathMove(WorldPath(m_sender, path), time, Ease.OutSine, 0);
    }

    public override void OnLogicFrameUpdate()
    {
        if (GetTime() > m_overTime) ResumeIfAlive();
    }

    public override void End()
    {
        World.Current.Moves.Stop(sceneObject, MoveController.PathName);
        if (m_sender.IsAlive()) m_sender.Position = oldPosition;
        base.End();
    }

    private Vector3[] WorldPath(SceneObject sender, List<float> path)
    {
        // A sender facing against the grid's forward direction, or square to it, gets the path's x
        // mirrored.
        int side = Vector3.Dot(sender.Forward, GridManager.instance.GetForwardDirection()) > 0 ? 1 : -1;
        // Three numbers make a point, plus one for the end: 7 numbers give 7 / 3 + 1 = 3 points,
        // and the seventh is ignored.
        Vector3[] points = new Vector3[path.Count / 3 + 1];
        for (int i = 0; i < points.Length - 1; i++)
            points[i] = sender.TransformPoint(new Vector3(side * path[i * 3], path[i * 3 + 1], path[i * 3 + 2]));
        points[^1] = oldPosition;
        return points;
    }
}
