namespace Dravo.Engine;

/// <summary>Where the cursor of a text field stands.</summary>
/// <param name="Foot">Its lower end, in pixels from the bottom left.</param>
/// <param name="Height">In pixels.</param>
public readonly record struct CaretPlace(Vector2 Foot, float Height);
