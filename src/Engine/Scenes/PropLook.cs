namespace Dravo.Engine.Scenes;

/// <summary>Which prop or building, and how it looks.</summary>
public record PropLook
{
    /// <summary>Name of a prop in code or of a file in content/buildings/.</summary>
    public required string Prop { get; init; }

    /// <summary>Width, height and depth for props that have no fixed size, like blocks and roofs.</summary>
    public Vector3? Size { get; init; }

    /// <summary>How many merlons, bars, planks … Zero leaves it to the prop.</summary>
    public int Count { get; init; }

    /// <summary>Seen from afar only, or in great numbers: coarser, at a third of the triangles.</summary>
    public bool IsFar { get; init; }

    /// <summary>Replaces colours of the prop, by name: "leaf", "roof", "wall" …</summary>
    public Dictionary<string, string> Colours { get; init; } = [];
}
