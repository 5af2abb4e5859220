namespace Dravo.Engine.Scenes;

/// <summary>Many props by rule: where they may grow, how dense, how large.</summary>
public sealed record ScatterRule : PropLook
{
    public required int Number { get; init; }

    /// <summary>least x, least z, most x, most z</summary>
    public required float[] Within { get; init; }

    public Between Scale { get; init; } = 1;

    /// <summary>Least and greatest distance to the edge of the path; below zero is on the path.</summary>
    public Between FromPath { get; init; } = new(0.2f, 1000);

    /// <summary>The same for the shore; below zero is in the liquid.</summary>
    public Between FromShore { get; init; } = new(0.3f, 1000);

    /// <summary>Least distance between two of them.</summary>
    public float Spacing { get; init; }

    /// <summary>0 spreads evenly, 0.5 leaves wide clearings.</summary>
    public float Clumped { get; init; }

    /// <summary>How far they lean at most, in degrees.</summary>
    public float Lean { get; init; }

    /// <summary>How many different ones are built; the rest are copies.</summary>
    public int Variants { get; init; } = 4;

    public int Seed { get; init; }
}
