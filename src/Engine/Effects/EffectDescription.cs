using System.Text.Json.Serialization;

namespace Dravo.Engine.Effects;

/// <summary>What one effect looks like: the content of one file in content/effects/.</summary>
public sealed record EffectDescription
{
    /// <summary>Seconds until everything is over; for repeating effects the length of one round.</summary>
    public required float Length { get; init; }

    /// <summary>Goes on until it is stopped: burning, auras, falling snow.</summary>
    public bool Repeats { get; init; }

    /// <summary>How high a flight from source to target rises in its middle.</summary>
    public float Arch { get; init; }

    /// <summary>Starts here, seen from the target, instead of at the caster: for things that fall from the sky.</summary>
    public Vector3? FallsFrom { get; init; }

    /// <summary>Drawn in this order, all saturated shapes before all light.</summary>
    public required EffectLayer[] Layers { get; init; }

    /// <summary>Seconds until what flies has arrived; 0 if nothing flies.</summary>
    [JsonIgnore]
    public float FlightLength => _flightLength ??= Layers.Where(layer => layer.Flies).Select(layer => layer.Length).DefaultIfEmpty().Max();

    /// <summary>Needs a start and an end of its own, like lightning from one figure to another.</summary>
    [JsonIgnore]
    public bool RunsBetweenEnds => Layers.Any(layer => layer is BeamLayer { At: Anchor.Source });

    [JsonIgnore]
    public bool ChangesFigure => Layers.Any(layer => layer is FigureLayer);

    private float? _flightLength;
}
