namespace Dravo.Engine.Effects;

/// <summary>The swing of a blade: an arc that runs ahead quickly and fades from its tail.</summary>
public sealed record RibbonLayer : EffectLayer
{
    private const int Points = 26;

    /// <summary>Degrees at which it begins and ends; 0 is towards the target, 90 is up.</summary>
    public Between Arc { get; init; } = new(140, -40);

    public float Radius { get; init; } = 1.2f;

    public float Width { get; init; } = 0.3f;

    /// <summary>0 is upright, 90 is flat on the ground.</summary>
    public float Tilt { get; init; } = 20;

    /// <summary>Share of the life in which the blade passes.</summary>
    public float Swing { get; init; } = 0.45f;

    protected override void Draw(in LayerMoment moment, Look look, EffectFrame frame)
    {
        float head = Math.Clamp(moment.Age / Swing, 0, 1);
        float tail = Math.Clamp((moment.Age - Swing * 0.35f) / (1 - Swing * 0.35f), 0, 1);
        if (head - tail < 0.02f)
        {
            return;
        }
        Vector3 centre = FindPlace(moment);
        Vector3 ahead = moment.Place.Target - moment.Place.SourceFeet;
        float side = Vector3.Dot(ahead, moment.View.Right) < 0 ? -1 : 1;
        Vector3 right = moment.View.Right * side;
        (float sin, float cos) = MathF.SinCos(Tilt * MathF.PI / 180);
        Vector3 up = Vector3.UnitY * cos + Vector3.Cross(moment.View.Right, Vector3.UnitY) * -sin;
        Span<Vector3> points = stackalloc Vector3[Points];
        for (int i = 0; i < Points; i++)
        {
            float share = tail + (head - tail) * i / (Points - 1);
            (float high, float along) = MathF.SinCos(Arc.Pick(share) * MathF.PI / 180);
            points[i] = centre + (right * along + up * high) * Radius;
        }
        frame.AddRibbon(
            moment.View, look, points, Width, static share => MathF.Sin(MathF.Pow(share, 1.5f) * MathF.PI * 0.93f),
            static share => MathF.Sqrt(share), moment.Age);
    }
}
