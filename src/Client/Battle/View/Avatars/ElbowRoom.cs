namespace Dravo.Client;

/// <summary>
/// The rules let fighters stand closer than their bodies are wide. In the picture neighbours in touch make room for each
/// other; where they stand for the rules does not change.
/// </summary>
public sealed class ElbowRoom : Component
{
    /// <summary>Nobody is drawn further from his place than this, or his blows would miss.</summary>
    private const float MostAside = 1.6f;

    /// <summary>Closer than this, side by side seen from the camera, two also step apart across the field.</summary>
    private const float LeastLane = 1.2f;

    /// <summary>Who stands this much nearer to the camera than another hides nothing of him.</summary>
    private const float FreeLane = 6;

    /// <summary>The lanes behind the middle one are drawn further apart by this share.</summary>
    private const float Spread = 0.35f;

    /// <summary>Who stands nearer to the camera than the next lane is drawn closer to it by this share: there are the cards.</summary>
    private const float Pressed = 0.75f;

    private const float MostTowardsCamera = 0.3f;

    private const int Rounds = 4;
    private const float Speed = 5;

    private readonly List<StepGlide> m_bodies = [];

    public static ElbowRoom instance => GlobalManager.hudRoot.CheckAddComponent<ElbowRoom>();

    public void Enter(StepGlide body) => m_bodies.Add(body);

    public void Leave(StepGlide body) => m_bodies.Remove(body);

    protected override void OnLateFrame()
    {
        if (m_bodies.Count == 0) return;
        Vector3 along = GridManager.instance.GetForwardDirection(), across = GridManager.instance.GetRightDirection();
        Vector3 middle = GridManager.instance.GetRefPos();
        foreach (StepGlide body in m_bodies) body.Wish = new Vector2(0, Lane(Vector3.Dot(body.Object.Position - middle, across)));
        for (int round = 0; round < Rounds; round++)
            for (int i = 0; i < m_bodies.Count; i++)
                for (int j = i + 1; j < m_bodies.Count; j++)
                    Part(m_bodies[i], m_bodies[j], along, across);
        float share = Math.Min(1, World.Current.Clock.DeltaTime * Speed);
        foreach (StepGlide body in m_bodies)
        {
            Vector2 wish = Vector2.Clamp(body.Wish, new Vector2(-MostAside, -MostAside * 2), new Vector2(MostAside, MostTowardsCamera));
            body.Room = Vector3.Lerp(body.Room, along * wish.X + across * wish.Y, share);
        }
    }

    private static float Lane(float place) =>
        place < 0 ? place * Spread : -MathF.Max(0, place - GridManagerBase.GRID_SIZE_X) * Pressed;

    /// <summary>Whoever stands nearer to the camera than another also steps aside a little, so that both faces are seen.</summary>
    private static void Part(StepGlide a, StepGlide b, Vector3 along, Vector3 across)
    {
        Vector3 way = b.Object.Position - a.Object.Position;
        Vector2 between = new Vector2(Vector3.Dot(way, along), Vector3.Dot(way, across)) + b.Wish - a.Wish;
        float lanes = MathF.Abs(between.Y);
        float missing = (a.HalfLength + b.HalfLength) * (1 - lanes / FreeLane) - MathF.Abs(between.X), missingLane = LeastLane - lanes;
        if (missing <= 0) return;
        Vector2 step = missingLane > 0 && missingLane < missing
            ? new Vector2(0, between.Y < 0 ? -missingLane : missingLane)
            : new Vector2(between.X < 0 ? -missing : missing, 0);
        a.Wish -= step / 2;
        b.Wish += step / 2;
    }
}
