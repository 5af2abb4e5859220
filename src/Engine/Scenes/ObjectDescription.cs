using System.Text.Json;

namespace Dravo.Engine.Scenes;

/// <summary>A scene object as a file describes it: one of content/templates/, or an object of a scene.</summary>
public sealed record ObjectDescription
{
    public string Name { get; init; } = "";

    public string Tag { get; init; } = "";

    public string Layer { get; init; } = "";

    public Vector3 At { get; init; }

    /// <summary>Pitch, yaw and roll in degrees.</summary>
    public Vector3 Turn { get; init; }

    public float Scale { get; init; } = 1;

    public bool Active { get; init; } = true;

    public string? Figure { get; init; }

    public string? Effect { get; init; }

    /// <summary>A prop or building that is drawn by itself, so that it can move and go away.</summary>
    public string? Prop { get; init; }

    /// <summary>Width, height and depth of a box that rays hit; it stands on the object's place.</summary>
    public Vector3? Box { get; init; }

    /// <summary>Components by the name of their class, with what their layout members are set to.</summary>
    public Dictionary<string, Dictionary<string, JsonElement>> Components { get; init; } = [];

    public ObjectDescription[] Children { get; init; } = [];
}
