namespace Dravo.Engine.Effects;

/// <summary>Changes the figure that is hit: a flash of colour, or falling to ashes.</summary>
public sealed record FigureLayer : EffectLayer
{
    /// <summary>Strength of the colour over the whole figure.</summary>
    public Curve Flash { get; init; } = 0;

    /// <summary>0 is whole, 1 is gone; the colour burns along the edge.</summary>
    public Curve Dissolve { get; init; } = 0;

    public FigureLook LookAt(float age)
    {
        Vector4 colour = Colour.At(age);
        return new FigureLook(colour with { W = Flash.At(age) }, colour with { W = Dissolve.At(age) });
    }
}
