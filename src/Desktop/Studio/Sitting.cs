using System.Numerics;
using Dravo.Engine;
using Dravo.Engine.Figures;
using Dravo.Engine.Reading;

namespace Dravo.Desktop.Studio;

/// <summary>How somebody sits for a picture, as far as he differs from others: an entry of <c>content/portraits/sittings.json</c>.</summary>
public sealed record Sitting
{
    /// <summary>Bones that differ from the clip's, written as in clips.</summary>
    public ClipKey Pose { get; init; } = new();

    /// <summary>Degrees from looking at the viewer; below zero to the viewer's left.</summary>
    public float Turn { get; init; } = -20;

    /// <summary>From how high the camera looks down, in degrees.</summary>
    public float Height { get; init; } = 4;

    /// <summary>Above 1 comes nearer.</summary>
    public float Zoom { get; init; } = 1;

    /// <summary>Moves the sitter right and up, in shares of the picture's width.</summary>
    public Vector2 Shift { get; init; }

    private static readonly Lazy<Dictionary<string, Sitting>> s_all = new(() => JsonFile.Read<Dictionary<string, Sitting>>(ContentFolder.At("portraits", "sittings.json")));

    /// <param name="picture">Name of the picture, such as "captain_m" or "captain_m.large".</param>
    public static Sitting Find(string picture) => s_all.Value.GetValueOrDefault(picture) ?? new Sitting();
}
