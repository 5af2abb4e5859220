using System.Text.Json.Serialization;

namespace Dravo.Engine.Effects;

/// <summary>The moment at which a layer is drawn. Layers have no memory: the same moment always looks the same.</summary>
/// <param name="Age">0 when the layer begins, 1 when it ends.</param>
/// <param name="Seconds">Since the layer began.</param>
public readonly record struct LayerMoment(float Age, float Seconds, EffectDescription Effect, EffectPlace Place, EffectView View);

/// <summary>
/// One piece of an effect. "kind" in the file chooses the class; each class draws itself.
/// Every visible layer can have a core: the same shape again, smaller and made of light.
/// On sunny ground light alone turns white, so the coloured shape has to come first.
/// </summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "kind")]
[JsonDerivedType(typeof(SpriteLayer), "sprite")]
[JsonDerivedType(typeof(EmitterLayer), "emitter")]
[JsonDerivedType(typeof(RibbonLayer), "ribbon")]
[JsonDerivedType(typeof(TrailLayer), "trail")]
[JsonDerivedType(typeof(BeamLayer), "beam")]
[JsonDerivedType(typeof(RingLayer), "ring")]
[JsonDerivedType(typeof(DecalLayer), "decal")]
[JsonDerivedType(typeof(LightLayer), "light")]
[JsonDerivedType(typeof(FigureLayer), "figure")]
public abstract record EffectLayer
{
    /// <summary>Seconds after the effect has begun.</summary>
    public float Start { get; init; }

    /// <summary>Seconds; zero lasts as long as the effect.</summary>
    public float Length { get; init; }

    public Anchor At { get; init; } = Anchor.Target;

    public Vector3 Offset { get; init; }

    /// <summary>Over the life of the layer, or of each particle.</summary>
    public Gradient Colour { get; init; } = Gradient.White;

    public Gradient? Core { get; init; }

    public float CoreSize { get; init; } = 0.55f;

    /// <summary>The whole layer is light; for things that only shine.</summary>
    public bool IsLight { get; init; }

    /// <summary>How far it is drawn in front of its place, so that the body it belongs to does not hide it.</summary>
    public float Nearer { get; init; } = 0.6f;

    /// <summary>Belongs to the thing on its way, not to where it starts or hits.</summary>
    public virtual bool Flies => At == Anchor.Flight;

    public virtual void Draw(in LayerMoment moment, EffectFrame frame)
    {
        Draw(moment, new Look(Colour, 1, IsLight, Nearer), frame);
        if (Core != null)
        {
            Draw(moment, new Look(Core, CoreSize, true, Nearer), frame);
        }
    }

    protected virtual void Draw(in LayerMoment moment, Look look, EffectFrame frame)
    {
    }

    protected Vector3 FindPlace(in LayerMoment moment)
    {
        return moment.Place.Find(At, moment.Age, moment.Effect.Arch) + Offset;
    }
}
