using Dravo.Desktop.Shots;
using Dravo.Engine;

namespace Dravo.Desktop.Sheets;

/// <summary>The lands of the campaign from above. <c>tools/maps/make</c> takes these pictures for the game itself.</summary>
public static class MapSheets
{
    /// <summary>Each is called like its scene.</summary>
    public static IReadOnlyList<string> Names { get; } =
        [.. Directory.GetFiles(ContentFolder.At("scenes"), "map_*.json").Select(static file => Path.GetFileNameWithoutExtension(file)).Order(StringComparer.Ordinal)];

    public static WorldShot Of(string scene) => new(scene, static (_, _) => { }, 1.5f);
}
