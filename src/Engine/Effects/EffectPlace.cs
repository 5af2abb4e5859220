namespace Dravo.Engine.Effects;

/// <summary>Where a layer is fixed.</summary>
public enum Anchor
{
    /// <summary>Front of the target's chest, where blows land.</summary>
    Target,

    TargetFeet,

    /// <summary>Tip of the caster's weapon.</summary>
    Source,

    SourceFeet,

    /// <summary>On the way from the source to the target; arrives when the layer ends.</summary>
    Flight,
}

/// <summary>The two ends of an effect. The game moves them while it runs.</summary>
public readonly record struct EffectPlace(Vector3 Source, Vector3 SourceFeet, Vector3 Target, Vector3 TargetFeet)
{
    /// <summary>Of whom it sits on, against a human: everything is stretched from the target's feet by this.</summary>
    public float Size { get; init; } = 1;

    public static EffectPlace At(Vector3 feet) => new(feet, feet, feet, feet);

    /// <param name="share">0 is the start of a flight, 1 its end.</param>
    public Vector3 Find(Anchor anchor, float share, float arch) => anchor switch
    {
        Anchor.Target => Target,
        Anchor.TargetFeet => TargetFeet,
        Anchor.Source => Source,
        Anchor.SourceFeet => SourceFeet,
        _ => Vector3.Lerp(Source, Target, share) + Vector3.UnitY * arch * MathF.Sin(share * MathF.PI),
    };
}

/// <summary>Directions of the camera, so that flat pictures can face it.</summary>
public readonly record struct EffectView(Vector3 Eye, Vector3 Right, Vector3 Up)
{
    /// <summary>Moves a point towards the eye. In the picture it stays where it is.</summary>
    public Vector3 BringNearer(Vector3 point, float distance)
    {
        return distance == 0 ? point : point + Vector3.Normalize(Eye - point) * distance;
    }

    public static EffectView From(Vector3 eye, Vector3 target)
    {
        Vector3 forward = Vector3.Normalize(target - eye);
        Vector3 right = Vector3.Normalize(Vector3.Cross(forward, Vector3.UnitY));
        return new EffectView(eye, right, Vector3.Cross(right, forward));
    }
}
