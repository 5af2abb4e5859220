namespace Dravo.Engine.Effects;

/// <summary>A picture on the ground: a magic circle, a crater, frost.</summary>
public sealed record DecalLayer : EffectLayer
{
    /// <summary>Just above the ground and above shadows, or they would flicker.</summary>
    private const float Lift = 0.03f;

    public DecalLayer()
    {
        At = Anchor.TargetFeet;
    }

    public SpriteShape Shape { get; init; } = SpriteShape.Soft;

    public Curve Size { get; init; } = 1;

    public float Turn { get; init; }

    /// <summary>Degrees a second.</summary>
    public float Spin { get; init; }

    protected override void Draw(in LayerMoment moment, Look look, EffectFrame frame)
    {
        Vector3 centre = FindPlace(moment) + new Vector3(0, Lift, 0);
        float size = Size.At(moment.Age);
        frame.AddFlat(look with { Scale = 1 }, Shape, centre, new Vector2(size), Turn + Spin * moment.Seconds, moment.Age);
    }
}
