namespace Dravo.Engine.Effects;

/// <summary>What a flying thing leaves behind on its way from the source to the target.</summary>
public sealed record TrailLayer : EffectLayer
{
    private const int Points = 20;

    /// <summary>Share of the way that it covers.</summary>
    public float Tail { get; init; } = 0.5f;

    public float Width { get; init; } = 0.2f;

    /// <summary>It winds round its way this far.</summary>
    public float Coil { get; init; }

    public override bool Flies => true;

    protected override void Draw(in LayerMoment moment, Look look, EffectFrame frame)
    {
        float tail = MathF.Max(0, moment.Age - Tail);
        if (moment.Age - tail < 0.01f)
        {
            return;
        }
        Span<Vector3> points = stackalloc Vector3[Points];
        for (int i = 0; i < Points; i++)
        {
            float share = tail + (moment.Age - tail) * i / (Points - 1);
            (float up, float right) = MathF.SinCos(share * 22);
            Vector3 coil = (moment.View.Right * right + moment.View.Up * up) * Coil;
            points[i] = moment.Place.Find(Anchor.Flight, share, moment.Effect.Arch) + Offset + coil;
        }
        frame.AddRibbon(moment.View, look, points, Width, static share => 0.15f + 0.85f * share * share, static share => share, moment.Age);
    }
}
