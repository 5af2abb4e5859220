namespace Dravo.Client;

/// <summary>
/// The rules let fighters stand closer than their bodies are wide. In the picture neighbours in touch make room for each
/// other; where they stand for the rules does not change.
/// </summary>
public sealed class ElbowRoom : Component
{
    /// <summary>Nobody is drawn further from his place along the field than this, or his blows would miss.</summary>
    private const float MostAside = 2.4f;

    /// <summary>From the nearest lane to the far edge of the road it is so far.</summary>
    private const float MostAway = 6.4f, MostTowardsCamera = 0.6f;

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

    /// <summary>A camera that has left its place beside the field for a close-up says nothing about it.</summary>
    private const float NearestEye = 6;

    private readonly List<FighterBody> m_bodies = [];

    /// <summary>Those who may hide each other, and how far apart they must be seen.</summary>
    private readonly List<(FighterBody, FighterBody, float)> m_neighbours = [];

    /// <summary>Where the camera is, along and across the field.</summary>
    private Vector2 m_eye;

    public static ElbowRoom instance => GlobalManager.hudRoot.CheckAddComponent<ElbowRoom>();

    public void Enter(FighterBody body) => m_bodies.Add(body);

    public void Leave(FighterBody body) => m_bodies.Remove(body);

    /// <summary>How far bodies would hide each other, if one stood beside somebody.</summary>
    public float Crowd(FighterBody body, FighterBody neighbour, Vector3 aside)
    {
        Vector2 place = OnField(neighbour.Place + aside);
        float crowd = 0;
        foreach (FighterBody other in m_bodies)
        {
            if (other == body || other == neighbour) continue;
            Vector2 its = OnField(other.Place);
            crowd += MathF.Max(0, Distance(body, other, its.Y - place.Y) - MathF.Abs(Seen(its) - Seen(place)));
        }
        return crowd;
    }

    protected override void OnLateFrame()
    {
        if (m_bodies.Count == 0) return;
        if (GlobalManager.mainCamera is { } camera) m_eye = OnField(camera.Object.Position);
        foreach (FighterBody body in m_bodies)
        {
            body.Ground = OnField(body.Object.Position);
            body.Wish = new Vector2(0, Lane(body, body.Ground.Y));
        }
        FindNeighbours();
        for (int round = 0; round < Rounds; round++)
            foreach ((FighterBody a, FighterBody b, float distance) in m_neighbours) Part(a, b, distance);
        Vector3 along = GridManager.instance.GetForwardDirection(), across = GridManager.instance.GetRightDirection();
        float share = Math.Min(1, World.Current.Clock.DeltaTime * Speed);
        foreach (FighterBody body in m_bodies)
        {
            if (body.IsPosing) continue;
            Vector2 wish = Vector2.Clamp(body.Wish, new Vector2(-MostAside, -MostAway), new Vector2(MostAside, MostTowardsCamera));
            body.Room = Vector3.Lerp(body.Room, along * wish.X + across * wish.Y, share);
        }
    }

    private static float Lane(FighterBody body, float place)
    {
        float drawn = place < 0 ? place * (1 + Spread) : place - MathF.Max(0, place - GridManagerBase.GRID_SIZE_X) * Pressed;
        float giant = Math.Clamp((body.Bulk - Broad) / (Giant - Broad), 0, 1);
        return drawn + MathF.Min(0, FarEdge - drawn) * giant - place;
    }

    /// <summary>Bodies only move along the field, so what they need stays the same in all rounds.</summary>
    private void FindNeighbours()
    {
        m_neighbours.Clear();
        for (int i = 0; i < m_bodies.Count; i++)
            for (int j = i + 1; j < m_bodies.Count; j++)
            {
                (FighterBody a, FighterBody b) = (m_bodies[i], m_bodies[j]);
                // A giant comes forward to strike: his foes stand beside his way.
                bool isGiantsWay = a.IsFriend != b.IsFriend && MathF.Max(a.Bulk, b.Bulk) > Broad;
                float distance = Distance(a, b, isGiantsWay ? 0 : b.Ground.Y + b.Wish.Y - a.Ground.Y - a.Wish.Y);
                if (distance > 0) m_neighbours.Add((a, b, distance));
            }
    }

    /// <summary>Whoever hides more of another than his legs steps aside, and so does the other.</summary>
    private void Part(FighterBody a, FighterBody b, float distance)
    {
        Vector2 at = a.Ground + a.Wish, its = b.Ground + b.Wish;
        float seen = Seen(its) - Seen(at);
        float order = a.IsFriend == b.IsFriend ? seen : its.X - at.X + (a.IsFriend ? OwnSide : -OwnSide);
        int side = order < 0 ? -1 : 1;
        float missing = distance - seen * side;
        if (missing <= 0) return;
        Vector2 step = new Vector2(missing * side / 2, 0);
        a.Wish -= step;
        b.Wish += step;
    }

    /// <summary>How far from each other two must be seen along the field.</summary>
    /// <param name="lanes">From the first to the second, towards the camera.</param>
    private static float Distance(FighterBody a, FighterBody b, float lanes)
    {
        (FighterBody near, FighterBody far) = lanes > 0 ? (b, a) : (a, b);
        lanes = MathF.Abs(lanes);
        float hidden = (near.Top + BarHeight - lanes * Slope) / far.Top;
        return (a.HalfLength + b.HalfLength) * (lanes < LeastLane ? 1 : Math.Clamp((hidden - FreelyHidden) / (Hidden - FreelyHidden), 0, 1));
    }

    /// <summary>Along the field and across it, towards the camera.</summary>
    private static Vector2 OnField(Vector3 place)
    {
        Vector3 way = place - GridManager.instance.GetRefPos();
        return new Vector2(Vector3.Dot(way, GridManager.instance.GetForwardDirection()), Vector3.Dot(way, GridManager.instance.GetRightDirection()));
    }

    /// <summary>Where in the middle lane one sees what stands at a place: the further off, the nearer to the middle of the picture.</summary>
    private float Seen(Vector2 place) => m_eye.Y < NearestEye ? place.X : m_eye.X + (place.X - m_eye.X) * m_eye.Y / (m_eye.Y - place.Y);
}
