namespace Dravo.Engine.Effects;

/// <summary>A circle that grows or shrinks: a wave on the ground, a halo, a band round a figure.</summary>
public sealed record RingLayer : EffectLayer
{
    private const int Points = 37;

    public Curve Radius { get; init; } = new(0.2f, 1.5f);

    public Curve Width { get; init; } = 0.1f;

    /// <summary>Stands upright and faces the camera instead of lying flat.</summary>
    public bool Upright { get; init; }

    protected override void Draw(in LayerMoment moment, Look look, EffectFrame frame)
    {
        Vector3 centre = FindPlace(moment);
        float radius = Radius.At(moment.Age);
        float width = Width.At(moment.Age) * look.Scale;
        Vector3 right = Upright ? moment.View.Right : Vector3.UnitX;
        Vector3 up = Upright ? moment.View.Up : -Vector3.UnitZ;
        Vector4 colour = look.Colour.At(moment.Age);
        for (int i = 0; i < Points - 1; i++)
        {
            Vector3 from = Direction(i, right, up);
            Vector3 to = Direction(i + 1, right, up);
            frame.Sprites.Add(new Sprite(
                SpriteShape.Band, centre + from * (radius - width), centre + from * (radius + width),
                centre + to * (radius + width), centre + to * (radius - width), colour, colour, look.IsLight));
        }
    }

    private static Vector3 Direction(int number, Vector3 right, Vector3 up)
    {
        (float sin, float cos) = MathF.SinCos(number * MathF.Tau / (Points - 1));
        return right * cos + up * sin;
    }
}
