using Dravo.Engine.Scenes;

namespace Dravo.Engine.Effects;

/// <summary>Two places joined by light: a ray, a pillar, or a jagged bolt that changes its way many times a second.</summary>
public sealed record BeamLayer : EffectLayer
{
    private const float JagsPerSecond = 22;

    public Anchor To { get; init; } = Anchor.Target;

    public Vector3 ToOffset { get; init; }

    public Curve Width { get; init; } = 0.1f;

    /// <summary>How far a bolt strays; zero is a straight ray.</summary>
    public float Jagged { get; init; }

    protected override void Draw(in LayerMoment moment, Look look, EffectFrame frame)
    {
        Vector3 from = FindPlace(moment);
        Vector3 to = moment.Place.Find(To, moment.Age, moment.Effect.Arch) + ToOffset;
        float width = Width.At(moment.Age);
        if (Jagged == 0)
        {
            // A pillar of light round a figure: its front half covers the rear half of the pillar.
            look = At == Anchor.TargetFeet ? look with { Nearer = 0 } : look;
            frame.AddBand(moment.View, look, SpriteShape.Streak, from, to, width, moment.Age);
            return;
        }
        int count = Math.Clamp((int)(Vector3.Distance(from, to) * 5), 6, 40);
        int shape = (int)(moment.Seconds * JagsPerSecond);
        Span<Vector3> points = stackalloc Vector3[count];
        for (int i = 0; i < count; i++)
        {
            float share = i / (count - 1f);
            float calm = MathF.Sin(share * MathF.PI); // both ends are fixed
            float right = Noise.Hash(i, shape, 1) * 2 - 1;
            float up = Noise.Hash(i, shape, 2) * 2 - 1;
            points[i] = Vector3.Lerp(from, to, share) + (moment.View.Right * right + moment.View.Up * up) * Jagged * calm;
        }
        frame.AddRibbon(moment.View, look, points, width, static _ => 1, static _ => 1, moment.Age);
    }
}
