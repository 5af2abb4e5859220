/*
 * Times a throw in phases while World.Current.Moves does the moving. Bounce starts the rise, and
 * OnLogicFrameUpdate passes from UP to FLOATING to DOWN and back to IDLE as each phase runs out. A
 * new Bounce during a running one starts over from the present position.
 */
namespace Dravo.Client;

public interface IBounceController
{
    void Bounce(float height, float floatingTime, float keepTime);
}

/// <summary>Throws its object straight up, holds it there and lets it fall.</summary>
public sealed class BounceController : XFreezableBehaviour, IBounceController
{
    private enum STATE { IDLE = 0, UP = 1, FLOATING = 2, DOWN = 3 }

    /// <summary>
    /// Rise and fall share keepTime, and floating comes on top: a keepTime of 1 with a floatingTime
    /// of 0.5 gives 0.6 up, 0.5 held and 0.4 down.
    /// </summary>
    private const float RiseShare = 3f / 5;
    private const float FallShare = 2f / 5;

    private float m_height;
    private float m_floatingTime;
    private float m_keepTime;
    private float m_overTime;
    private STATE m_state;
    private Vector3 m_oldPos;

    public override void OnStart() => ListenToFreeze();

    public void Bounce(float height, float floatingTime, float keepTime)
    {
        (m_height, m_floatingTime, m_keepTime) = (height, floatingTime, keepTime);
        // Serves as the landing point when the ray in Fall meets no terrain.
        m_oldPos = Object.Position;
        Move(m_oldPos + Object.Up * height, keepTime * RiseShare, Ease.OutQuint);
        Enter(STATE.UP, keepTime * RiseShare);
        BattleNews.ThrownUp(Object, height, floatingTime, keepTime);
    }

    /// <summary>Leaves the object where it is.</summary>
    public void Stop()
    {
        // While idle there is nothing of its own to stop, and StopAll would end moves that others
        // began.
        if (m_state == STATE.IDLE) return;
        m_state = STATE.IDLE;
        World.Current.Moves.StopAll(Object);
    }

    public override void OnLogicFrameUpdate()
    {
        if (m_state == STATE.IDLE || GetTime() <= m_overTime) return;
        if (m_state == STATE.UP) Enter(STATE.FLOATING, m_floatingTime);
        else if (m_state == STATE.FLOATING) Fall();
        else m_state = STATE.IDLE;
    }

    private void Fall()
    {
        // The ray starts a further m_height above the lifted object, so ground somewhat higher
        // than the object is still met.
        Ray down = new Ray(Object.Position + Vector3.UnitY * m_height, -Vector3.UnitY);
        Vector3 ground = GlobalManager.RaycastTerrain(down, out RayHit hit) is null ? m_oldPos : hit.Point;
        Move(ground, m_keepTime * FallShare, Ease.InQuint);
        Enter(STATE.DOWN, m_keepTime * FallShare);
    }

    private void Enter(STATE state, float time) => (m_state, m_overTime) = (state, StandingTime + time);

    private void Move(Vector3 to, float time, Ease ease) => World.Current.Moves.Move(Object, to, time, ease, isManual: true);
}

public static partial class BattleComponentEx
{
    public static BounceController? GetBounceController(this SceneObject o) => o.GetComponent<BounceController>();
}
