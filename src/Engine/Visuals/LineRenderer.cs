using Dravo.Engine.Effects;
using Dravo.Engine.Figures;

namespace Dravo.Engine;

/// <summary>A line between two points of the world. An effect on the same object runs between them instead of a plain line.</summary>
public sealed class LineRenderer : Renderer
{
    public Vector3 From { get; set; }

    public Vector3 To { get; set; }

    /// <summary>White leaves an effect's own colours.</summary>
    [Layout] public Vector4 StartColour { get; set; } = Vector4.One;

    [Layout] public Vector4 EndColour { get; set; } = Vector4.One;

    [Layout] public float Width { get; set; } = 0.1f;

    public override Bounds Bounds => new((From + To) / 2, Vector3.Abs(To - From));

    protected internal override void Draw(in EffectView view, EffectFrame frame)
    {
        if (Object.GetComponent<ParticleSystem>() is not null || From == To) return;
        Look look = new Look(new Gradient(StartColour, EndColour), 1, false);
        frame.AddBand(view, look, SpriteShape.Band, Handedness.Flip(From), Handedness.Flip(To), Width / 2, 0.5f);
    }
}
