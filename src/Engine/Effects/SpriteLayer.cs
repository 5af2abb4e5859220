namespace Dravo.Engine.Effects;

/// <summary>One picture that faces the camera: a star, a glow, a bubble.</summary>
public sealed record SpriteLayer : EffectLayer
{
    public SpriteShape Shape { get; init; } = SpriteShape.Glow;

    /// <summary>Half the width, over the life of the layer.</summary>
    public Curve Size { get; init; } = 0.5f;

    /// <summary>Height divided by width.</summary>
    public float Tall { get; init; } = 1;

    public float Turn { get; init; }

    /// <summary>Degrees a second.</summary>
    public float Spin { get; init; }

    /// <summary>Points where it flies, like an arrow.</summary>
    public bool Points { get; init; }

    protected override void Draw(in LayerMoment moment, Look look, EffectFrame frame)
    {
        float size = Size.At(moment.Age);
        Vector3 centre = FindPlace(moment);
        float turn = Points ? FindDirection(moment) : Turn + Spin * moment.Seconds;
        frame.AddFacing(moment.View, look, Shape, centre, new Vector2(size, size * Tall), turn, moment.Age);
    }

    private float FindDirection(in LayerMoment moment)
    {
        Vector3 before = moment.Place.Find(At, moment.Age - 0.03f, moment.Effect.Arch);
        Vector3 after = moment.Place.Find(At, moment.Age + 0.03f, moment.Effect.Arch);
        Vector3 along = after - before;
        return MathF.Atan2(Vector3.Dot(along, moment.View.Up), Vector3.Dot(along, moment.View.Right)) * 180 / MathF.PI;
    }
}
