namespace Dravo.Engine.Scenes;

/// <summary>A building made of props: the content of one file in content/buildings/.</summary>
public sealed record BuildingDescription
{
    /// <summary>Colours that all parts share. A scene can replace them.</summary>
    public Dictionary<string, string> Colours { get; init; } = [];

    public required PlacedProp[] Parts { get; init; }
}
