using Dravo.Desktop.Shots;
using Dravo.Engine.Shots;

namespace Dravo.Desktop.Sheets;

/// <summary>The lands of the campaign from above. <c>tools/maps/make</c> takes these pictures for the game itself.</summary>
public static class MapSheets
{
    [Shot("map_pingyuanhuangmo-1")] public static WorldShot Plains() => From("pingyuanhuangmo-1");
    [Shot("map_youansenlin-1")] public static WorldShot Woods() => From("youansenlin-1");
    [Shot("map_shuijingdigong-1")] public static WorldShot Flats() => From("shuijingdigong-1");
    [Shot("map_rongyanshandi-1")] public static WorldShot Embers() => From("rongyanshandi-1");
    [Shot("map_dungeon-1")] public static WorldShot Cavern() => From("dungeon-1");
    [Shot("map_pingyuanhuangmo-area")] public static WorldShot PlainsArea() => From("pingyuanhuangmo-area");
    [Shot("map_youansenlin-area")] public static WorldShot WoodsArea() => From("youansenlin-area");
    [Shot("map_shuijingdigong-area")] public static WorldShot FlatsArea() => From("shuijingdigong-area");
    [Shot("map_rongyanshandi-area")] public static WorldShot EmbersArea() => From("rongyanshandi-area");
    [Shot("map_dungeon-area")] public static WorldShot CavernArea() => From("dungeon-area");

    private static WorldShot From(string name) => new("map_" + name, static (_, _) => { }, 1.5f);
}
