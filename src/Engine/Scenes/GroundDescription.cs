namespace Dravo.Engine.Scenes;

/// <summary>What the ground is painted with. Tones go from the darkest patches to the lightest.</summary>
public sealed record GroundDescription
{
    /// <summary>Width of the painted square. Beyond it the edge colours go on.</summary>
    public float Size { get; init; } = 36;

    /// <summary>Points along each of its sides. More than this is for scenes of which only pictures are kept.</summary>
    public int Points { get; init; } = 2048;

    /// <summary>The ground exists only in here (least x, least z, most x, most z): bridges and floating islands.</summary>
    public float[]? Bounds { get; init; }

    public required Vector3[] Tones { get; init; }

    /// <summary>Trodden earth: the stage of a battle and the roads.</summary>
    public PathDescription? Path { get; init; }

    public LiquidDescription? Liquid { get; init; }
}

public sealed record PathDescription
{
    public required Vector3[] Tones { get; init; }

    public required AreaShape[] Area { get; init; }

    /// <summary>How far the edge wanders.</summary>
    public float Ragged { get; init; } = 0.5f;

    /// <summary>Width of the shade where grass meets earth, and of the ground beside the path that it changes.</summary>
    public float Edge { get; init; } = 0.4f;

    public FlagstoneDescription? Flagstones { get; init; }
}

public sealed record FlagstoneDescription
{
    /// <summary>Each stone gets a colour between these two.</summary>
    public required Vector3[] Tones { get; init; }

    public Vector3 Joint { get; init; } = new(0.59f, 0.44f, 0.30f);

    public float StoneSize { get; init; } = 0.7f;

    /// <summary>1 paves everything, 0.5 leaves patches.</summary>
    public float Coverage { get; init; } = 1;
}

/// <summary>Water, swamp or lava with a shore.</summary>
public sealed record LiquidDescription
{
    public required AreaShape[] Area { get; init; }

    public float Ragged { get; init; } = 0.9f;

    public required Vector3 Shallow { get; init; }

    public required Vector3 Deep { get; init; }

    public Vector3 Foam { get; init; } = new(0.95f, 1, 1);

    /// <summary>How much narrower its foam is than on a battlefield, and how much sooner it gets deep.</summary>
    public float Finer { get; init; } = 1;

    /// <summary>Above 0 it shines by itself, like lava.</summary>
    public float Glow { get; init; }

    public required Vector3[] Shore { get; init; }

    public float ShoreWidth { get; init; } = 0.75f;

    /// <summary>How far the bed lies below the shore.</summary>
    public float Depth { get; init; }
}

/// <summary>One piece of an area: either an ellipse or a line with a width.</summary>
public sealed record AreaShape
{
    /// <summary>x, z, radius along x, radius along z</summary>
    public float[]? Ellipse { get; init; }

    /// <summary>x, z, x, z …</summary>
    public float[]? Line { get; init; }

    /// <summary>Half the width of the line.</summary>
    public float Width { get; init; } = 1;
}

/// <summary>The height of the ground at each place.</summary>
public sealed record TerrainDescription
{
    /// <summary>Nothing rises within this distance from the middle, so that fighters stand level.</summary>
    public float FlatRadius { get; init; } = 9;

    /// <summary>The level ground goes on this far to the left and right.</summary>
    public float FlatLength { get; init; }

    /// <summary>Height of the rolling hills.</summary>
    public float Roll { get; init; }

    public float HillsPerUnit { get; init; } = 0.12f;

    public Mound[] Mounds { get; init; } = [];
}

/// <summary>A hill, or a hollow if its height is below zero.</summary>
public sealed record Mound
{
    public required Vector2 At { get; init; }

    public float Radius { get; init; } = 4;

    public float Height { get; init; } = 1;
}
