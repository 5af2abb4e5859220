using Dravo.Engine.Scenes;

namespace Dravo.Engine.Effects;

/// <summary>Lights the bodies near an effect; this ties sparks to the world.</summary>
public sealed record LightLayer : EffectLayer
{
    private const float FlickersPerSecond = 14;

    public Curve Radius { get; init; } = 2.5f;

    public Curve Strength { get; init; } = new(1, 0);

    /// <summary>0 is steady, 1 goes out now and then.</summary>
    public float Flicker { get; init; }

    public override void Draw(in LayerMoment moment, EffectFrame frame)
    {
        float unrest = 1 - Flicker * Noise.Smooth(moment.Seconds * FlickersPerSecond, 0, 5);
        Vector3 colour = Colour.At(moment.Age).AsVector3() * Strength.At(moment.Age) * unrest;
        frame.Lights.Add(new PointLight(FindPlace(moment), Radius.At(moment.Age), colour));
    }
}
