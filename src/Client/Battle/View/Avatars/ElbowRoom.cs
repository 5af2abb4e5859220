namespace Dravo.Client;

/// <summary>
/// The rules let fighters stand closer than their bodies are wide. In the picture neighbours in touch make room for each
/// other; where they stand for the rules does not change.
/// </summary>
public sealed class ElbowRoom : Component
{
    /// <summary>Nobody is drawn further from his place along the field than this, or his blows would miss.</summary>
    private const float MostAside = 2.4f;

    private const float MostAway = 3.2f, MostTowardsCamera = 0.6f;

    /// <summary>Two that stand further apart than this across the field never stand in each other.</summary>
    private const float LeastLane = 1.2f;

    /// <summary>The lanes behind the middle one are drawn further apart by this share.</summary>
    private const float Spread = 0.35f;

    /// <summary>Who stands nearer to the camera than the next lane is drawn closer to it by this share: there are the cards.</summary>
    private const float Pressed = 0.75f;

    /// <summary>Who is broader than a hero goes to the far edge of the road: he is seen over the others, and they before him.</summary>
    private const float Broad = 1.8f, Giant = 2.3f, FarEdge = -3.6f;

    /// <summary>Over a head, for the bar.</summary>
    private const float BarHeight = 0.45f;

    /// <summary>How much lower in the picture something is that is one nearer to the camera, against what is one high.</summary>
    private const float Slope = 0.5f;

    /// <summary>This share of a body may be behind others, from the feet up; with the second share hidden it needs its whole room.</summary>
    private const float FreelyHidden = 0.25f, Hidden = 0.7f;

    /// <summary>Of two from both sides in one place the friend stands on the left.</summary>
    private const float OwnSide = 0.8f;

    private const int Rounds = 8;
    private const float Speed = 5;

    private readonly List<StepGlide> m_bodies = [];

    public static ElbowRoom instance => GlobalManager.hudRoot.CheckAddComponent<ElbowRoom>();

    public void Enter(StepGlide body) => m_bodies.Add(body);

    public void Leave(StepGlide body) => m_bodies.Remove(body);

    /// <summary>How far a body would stand in others, at a place beside somebody.</summary>
    public float Crowd(StepGlide body, StepGlide neighbour, Vector3 aside)
    {
        Vector3 along = GridManager.instance.GetForwardDirection(), across = GridManager.instance.GetRightDirection();
        float crowd = 0;
        foreach (StepGlide other in m_bodies)
        {
            if (other == body || other == neighbour) continue;
            Vector3 way = other.Place - neighbour.Place - aside;
            float length = body.HalfLength + other.HalfLength - MathF.Abs(Vector3.Dot(way, along)), width = LeastLane - MathF.Abs(Vector3.Dot(way, across));
            if (length > 0 && width > 0) crowd += length * width;
        }
        return crowd;
    }

    protected override void OnLateFrame()
    {
        if (m_bodies.Count == 0) return;
        Vector3 along = GridManager.instance.GetForwardDirection(), across = GridManager.instance.GetRightDirection();
        Vector3 middle = GridManager.instance.GetRefPos();
        foreach (StepGlide body in m_bodies) body.Wish = new Vector2(0, Lane(body, Vector3.Dot(body.Object.Position - middle, across)));
        for (int round = 0; round < Rounds; round++)
            for (int i = 0; i < m_bodies.Count; i++)
                for (int j = i + 1; j < m_bodies.Count; j++)
                    Part(m_bodies[i], m_bodies[j], along, across);
        float share = Math.Min(1, World.Current.Clock.DeltaTime * Speed);
        foreach (StepGlide body in m_bodies)
        {
            if (body.IsPosing) continue;
            Vector2 wish = Vector2.Clamp(body.Wish, new Vector2(-MostAside, -MostAway), new Vector2(MostAside, MostTowardsCamera));
            body.Room = Vector3.Lerp(body.Room, along * wish.X + across * wish.Y, share);
        }
    }

    private static float Lane(StepGlide body, float place)
    {
        float drawn = place < 0 ? place * (1 + Spread) : place - MathF.Max(0, place - GridManagerBase.GRID_SIZE_X) * Pressed;
        float giant = Math.Clamp((body.Bulk - Broad) / (Giant - Broad), 0, 1);
        return drawn + MathF.Min(0, FarEdge - drawn) * giant - place;
    }

    /// <summary>Whoever hides more of another than his legs steps aside, and so does the other.</summary>
    private static void Part(StepGlide a, StepGlide b, Vector3 along, Vector3 across)
    {
        Vector3 way = b.Object.Position - a.Object.Position;
        Vector2 between = new Vector2(Vector3.Dot(way, along), Vector3.Dot(way, across)) + b.Wish - a.Wish;
        float lanes = MathF.Abs(between.Y);
        (StepGlide near, StepGlide far) = between.Y > 0 ? (b, a) : (a, b);
        float hidden = (near.Height + BarHeight - lanes * Slope) / far.Height;
        float room = lanes < LeastLane ? 1 : Math.Clamp((hidden - FreelyHidden) / (Hidden - FreelyHidden), 0, 1);
        float bias = a.IsFriend == b.IsFriend ? 0 : a.IsFriend ? OwnSide : -OwnSide;
        int side = between.X + bias < 0 ? -1 : 1;
        float missing = (a.HalfLength + b.HalfLength) * room - between.X * side;
        if (missing <= 0) return;
        Vector2 step = new Vector2(missing * side / 2, 0);
        a.Wish -= step;
        b.Wish += step;
    }
}
