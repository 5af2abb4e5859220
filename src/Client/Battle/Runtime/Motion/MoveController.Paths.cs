namespace Dravo.Client;

/// <summary>Paths that carry a fighter without its own doing, and placing and turning it at once.</summary>
public sealed partial class MoveController
{
    /// <summary>The name of every path of <see cref="PathMove"/>, by which it is stopped.</summary>
    public const string PathName = "CircleMove";

    public const string HitFlyName = "HitFly";

    public void PathMove(Vector3[] points, float keepTime, Ease ease, float delayTime)
    {
        EnterPath();
        BattleNews.WentAlong(Object, points, keepTime);
        World.Current.Moves.Move(Object, points, keepTime, ease, PathName, delayTime, isManual: true);
    }

    /// <summary>Stops the path and sets the fighter down on the ground.</summary>
    public void StopPathMove()
    {
        World.Current.Moves.Stop(Object, PathName);
        Vector3 pos = Object.Position;
        Teleport(Object, pos with { Y = GlobalManager.GetHeight(pos.X, pos.Z) }, (SceneObject?)null);
    }

    /// <summary>An arc whose middle is raised by the tangent of the angle (in degrees).</summary>
    public void HitFly(Vector3 targetPos, float time, float fireAngle)
    {
        EnterPath();
        World.Current.Moves.Move(Object, [Object.Position, MidOfArc(Object.Position, targetPos, fireAngle), targetPos], time,
            Ease.OutCirc, HitFlyName, 0, isManual: true);
        BattleNews.Thrown(Object, targetPos, time, fireAngle);
    }

    public void MoveTo(Vector3 pos, float time)
    {
        EnterPath();
        World.Current.Moves.Move(Object, pos, time, isManual: true);
        BattleNews.Pushed(Object, pos, time);
    }

    public static Vector3 MidOfArc(Vector3 from, Vector3 to, float angle)
    {
        Vector3 half = (to - from) / 2;
        return from + half + Vector3.UnitY * (Steady.Tan(angle * MathF.PI / 180) * half.Length());
    }

    public static void Teleport(SceneObject go, Vector3 pos, Vector3 Locktarget)
    {
        go.Position = pos;
        go.LookAt(Locktarget);
        BattleNews.Teleported(go, pos, Locktarget);
    }

    public static void Teleport(SceneObject go, Vector3 pos, SceneObject? LocktargetGo)
    {
        go.Position = pos;
        if (LocktargetGo.IsAlive()) go.LookAt(LocktargetGo);
        BattleNews.Teleported(go, pos, LocktargetGo);
    }

    public static void LookAt(SceneObject go, Vector3 pos)
    {
        go.LookAt(pos);
        BattleNews.Turned(go);
    }

    public static void SetForward(SceneObject go, Vector3 forward)
    {
        go.SetForward(forward);
        BattleNews.Turned(go);
    }

    /// <summary>What a walk toward the target would find, without taking it.</summary>
    public static FIND_GRID_RESULT CanMoveForward(SceneObject go, SceneObject target, int dist) =>
        GridManager.instance.FindEmptyGridToGo(go, GridManager.instance.GetGridPos(target.Position), dist).result;

    private void EnterPath()
    {
        LeavePath();
        m_moveMode = MoveMode.PATH;
    }
}
