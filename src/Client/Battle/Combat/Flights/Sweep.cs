/*
 * Flies at an even speed to a goal fixed in SetOut and reports living logic objects near its way.
 * Move advances it; Look searches once it has gone far enough since m_lastLook, and ends it at the
 * goal or when its time is up. Flights makes a new one for each launch, so m_met and m_lastLook
 * are not reset here.
 */
namespace Dravo.Client;

/// <summary>Flies straight to a point and tells of every fighter it passes closely, of each once.</summary>
public sealed class Sweep : Flight
{
    private const float Arrived = 0.05f;

    /// <summary>The look around reaches further than the way between two looks, so that nobody slips through.</summary>
    private const float Reach = 1.6f;

    private static readonly List<Collider> s_near = [];

    private readonly HashSet<SceneObject> m_met = [];
    private float m_radius;
    private float m_speed;
    private float m_delay;
    private float m_keepTime;
    private float m_overTime;
    private Vector3 m_goal;
    private Vector3 m_lastLook;

    protected override void SetOut(FxRecord ps)
    {
        float height = ps.Height;
        (m_radius, m_speed) = (ps.Width, ps.Speed);
        m_delay = GetTime() + ps.FlyDelay;
        m_keepTime = ps.KeepTime;
        // Counts from setting out, delay included: keep time 3 with delay 1 leaves 2 for flying. 0
        // sets no limit.
        m_overTime = GetTime() + m_keepTime;
        Position = ps.SrcObject is { IsDestroyed: false } src
            ? AttachPointOf(src, ps.Muzzle).Position
            : AtHeight(ps.Start, height);
        m_goal = AtHeight(ps.Goal, height);
    }

    protected override void Move()
    {
        if (GetTime() < m_delay) return;
        Position = Steering.Towards(Position, m_goal, m_speed * BattleTime.deltaTime);
        Heading = m_goal - Position;
    }

    protected override void Look()
    {
        if (m_keepTime != 0 && GetTime() > m_overTime)
        {
            End();
            return;
        }
        if (GetTime() < m_delay) return;
        // Squared distance against the plain radius: with m_radius 4 it looks after more than 2
        // units, and reaches 6.4.
        if (Vector3.DistanceSquared(Position, m_lastLook) > m_radius) LookAround();
        if (IsOver || Vector3.DistanceSquared(Position, m_goal) >= Arrived) return;
        End();
        ShowHit(null, HitPoint);
    }

    private void LookAround()
    {
        m_lastLook = Position;
        s_near.Clear();
        World.Current.Physics.OverlapSphere(Layers.Number(GlobalManager.TAG_LOGIC_OBJECT), Position, m_radius * Reach, s_near);
        // IsOver is asked each time, as a listener may cancel midway. The dead are noted in m_met
        // too, so one who rises later is not hit.
        foreach (Collider near in s_near)
            if (!IsOver && near.Object.IsLogicObject() && m_met.Add(near.Object) && !near.Object.IsDead()) Hit(near.Object);
    }

    private static Vector3 AtHeight(Vector3 place, float height) => height > 0 ? place with { Y = height } : place;
}
