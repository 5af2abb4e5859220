using Dravo.Engine.Figures;

namespace Dravo.Client;

/// <summary>
/// The body that one sees of a fighter. A battle moves him in whole steps, fewer than a good screen has pictures: it is drawn on its way from the last
/// step to the next, off neighbours that it would stand in, leaping at whom it strikes, and sinking when it has fallen. Where it stands for the rules
/// does not change; others ask <see cref="SeenPlace"/> where it is.
/// </summary>
public sealed class FighterBody : Component
{
    /// <summary>Whoever gets further in one step has been put there, and is not seen on the way.</summary>
    private const float LongestStep = 1.2f;

    private const float LeastHalf = 0.62f, MostHalf = 1.8f;

    /// <summary>Of what a beast is taller than this, only a share is drawn: it is still a giant, and hides nobody.</summary>
    private const float Tall = 2.6f, DrawnShare = 0.2f;

    /// <summary>Of the box round the resting body: weapons and tails may touch a neighbour.</summary>
    private const float Solid = 0.8f;

    /// <summary>A fallen body is in the ground long before its place is free.</summary>
    private const float SinkTime = 0.9f;

    /// <summary>No slope of a field is so steep that a step goes up so far.</summary>
    private const float LeastThrow = 0.15f;

    private readonly SideView m_view = new();
    private Model[] m_bodies = [];
    private Vector3 m_from;
    private int m_step = -1;
    private float m_sunk = -1;
    private float m_thrown;

    /// <summary>The jump to a picture lasts so long, and is so high at most.</summary>
    private const float JumpTime = 0.6f, JumpHeight = 1.1f;

    private Vector3 m_pose, m_poseFrom;
    private float m_jump, m_arc;

    /// <summary>From the head as the rules know it, which is the mount's of a rider, up to the highest one that is drawn.</summary>
    private float m_overHead;

    /// <summary>The battle is paused, or a great skill holds the fighter. Who is falling falls on afterwards.</summary>
    public bool IsHeld { get; set; }

    /// <summary>Half of what the body takes along the field.</summary>
    public float HalfLength { get; private set; } = LeastHalf;

    /// <summary>Where the highest head is drawn, over the ground: a rider's.</summary>
    public float Top { get; private set; }

    /// <summary>How wide it is from wherever one looks.</summary>
    public float Bulk { get; private set; }

    /// <summary>Of those who come from the left.</summary>
    public bool IsFriend => m_bodies.Length == 0 || !m_bodies[0].IsMirrored;

    /// <summary>Where it stands for the rules, along and across the field.</summary>
    public Vector2 Ground { get; set; }

    /// <summary>How far neighbours push it along and across the field.</summary>
    public Vector2 Wish { get; set; }

    /// <summary>How far it has made room so far.</summary>
    public Vector3 Room { get; set; }

    /// <summary>It stands for a picture, and no neighbour pushes it.</summary>
    public bool IsPosing { get; private set; }

    /// <summary>Where it is seen when it strikes nobody.</summary>
    public Vector3 Home => Object.Position + Room;

    public Vector3 Place => Home + Leap.Aside;

    /// <summary>From its head as the rules know it to the highest one, as this picture shows it.</summary>
    internal Vector3 HeadAside { get; private set; }

    internal Leap Leap { get; } = new();

    /// <summary>Call it in each step before the fighter moves.</summary>
    public void BeginStep()
    {
        LastWay(); // between two pictures there may be several steps
        (m_from, m_step) = (Object.Position, BattleTime.instance!.frameCount);
    }

    /// <summary>Jumps to where the picture wants it.</summary>
    public void PoseAt(Vector3 place) => (IsPosing, m_pose, m_poseFrom, m_jump) = (true, place, Room, 0);

    public void StopPosing() => IsPosing = false;

    /// <summary>The clip that has just begun strikes somebody, or several.</summary>
    public void LeapAt(params IReadOnlyList<SceneObject> victims)
    {
        FighterBody[] seen = [.. victims.Select(static victim => victim.GetComponent<FighterBody>()).OfType<FighterBody>()];
        if (seen.Length > 0) Leap.Begin(this, seen, Clip);
    }

    /// <summary>The fallen go into the ground, and the living need not keep off them.</summary>
    public void Sink()
    {
        m_sunk = 0;
        ElbowRoom.instance.Leave(this);
    }

    public void Rise()
    {
        if (m_sunk < 0) return;
        m_sunk = -1;
        ElbowRoom.instance.Enter(this);
    }

    protected override void OnStarted()
    {
        m_bodies = [.. Object.GetComponentsInChildren<Model>(includeInactive: true)];
        foreach (Model body in m_bodies)
        {
            float height = body.Shape.RestPoints[AttachPoint.Top].Y * body.Object.WorldScale.Y;
            if (height > Tall) body.DrawnSize = (Tall + (height - Tall) * DrawnShare) / height;
            (Vector3 least, Vector3 most) = body.Shape.RestBox;
            HalfLength = MathF.Max(HalfLength, (most.Z - least.Z) / 2 * Solid * body.Object.WorldScale.Z * body.DrawnSize);
            Bulk = MathF.Max(Bulk, MathF.Min(most.X - least.X, most.Z - least.Z) * body.Object.WorldScale.X);
        }
        Top = m_bodies.Select(TopOf).DefaultIfEmpty().Max();
        if (m_bodies is [var first, ..]) m_overHead = Top - first.Shape.RestPoints[AttachPoint.Top].Y * first.Object.WorldScale.Y;
        HalfLength = MathF.Min(HalfLength, MostHalf);
        ElbowRoom.instance.Enter(this);
    }

    protected override void OnDestroyed()
    {
        if (!GlobalManager.isQuitting) ElbowRoom.instance.Leave(this);
    }

    protected override void OnLateFrame()
    {
        if (IsPosing) Jump();
        // Who stands still while others go on has no step behind it.
        Vector3 way = m_step == BattleTime.instance!.frameCount ? LastWay() : Vector3.Zero;
        Leap.Update(this, Clip, World.Current.Clock.DeltaTime);
        Vector3 aside = Room + Leap.Aside + way * (BattleTime.stepShare - 1);
        if (m_sunk >= 0) aside.Y -= Depth();
        float turn = m_view.Turn(this, World.Current.Clock.DeltaTime);
        LookUp(way.Y);
        foreach (Model body in m_bodies) (body.DrawnAside, body.DrawnTurn, body.Lift) = (aside, turn, m_thrown + m_arc + Leap.Aside.Y);
        if (way != Vector3.Zero) Gait.Run(m_bodies, way.Length() / BattleTime.NominalFrame);
        HeadAside = aside with { Y = aside.Y + m_overHead };
    }

    /// <summary>From the beginning of its last step to where it stands; nothing for whoever has been put there.</summary>
    private Vector3 LastWay()
    {
        Vector3 way = Object.Position - m_from;
        if (way.LengthSquared() <= LongestStep * LongestStep) return way;
        if (!Leap.StayAt(m_from + Room + Leap.Aside, this)) m_view.Forget();
        m_from = Object.Position;
        return Vector3.Zero;
    }

    /// <summary>How high the rules have thrown it. Who only walks is asked nothing.</summary>
    private void LookUp(float climb)
    {
        if (m_thrown == 0 && MathF.Abs(climb) < LeastThrow) return;
        float height = Object.Position.Y - GlobalManager.GetHeight(Object.Position.X, Object.Position.Z);
        m_thrown = height > LeastThrow ? height : 0;
        if (m_bodies is [var only]) Gait.Tumble(only, m_thrown > 0);
    }

    /// <summary>Of two in a saddle the rider strikes, and is aimed at.</summary>
    public Model? Body => m_bodies is [.., var last] ? last : null;

    private ClipState? Clip => Body?.Animation?.Current;

    /// <summary>How high over the ground a resting body is drawn, also in a saddle.</summary>
    private static float TopOf(Model body)
    {
        float top = body.Shape.RestPoints[AttachPoint.Top].Y;
        if (body.Mount is not { } mount) return top * body.Object.WorldScale.Y * body.DrawnSize;
        return (mount.Shape.RestPoints[AttachPoint.RideOn].Y + top + body.SeatLift * body.Shape.Description.Size) * mount.Object.WorldScale.Y * mount.DrawnSize;
    }

    private void Jump()
    {
        m_jump = MathF.Min(1, m_jump + World.Current.Clock.DeltaTime / JumpTime);
        Vector3 way = m_pose - Object.Position - m_poseFrom;
        m_arc = MathF.Min(JumpHeight, way.Length() * 0.4f) * 4 * m_jump * (1 - m_jump);
        Room = m_poseFrom + way * m_jump + new Vector3(0, m_arc, 0);
    }

    private float Depth()
    {
        if (!IsHeld) m_sunk += World.Current.Clock.DeltaTime;
        float share = Math.Min(1, m_sunk / SinkTime);
        return share * share * HalfLength * 2;
    }
}
