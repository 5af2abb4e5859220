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
    [Shot("map_saltglass-1")] public static WorldShot Dunes() => From("saltglass-1");
    [Shot("map_frostfork-1")] public static WorldShot Snows() => From("frostfork-1");
    [Shot("map_applefell-1")] public static WorldShot Orchards() => From("applefell-1");
    [Shot("map_thunderlawn-1")] public static WorldShot Lawn() => From("thunderlawn-1");
    [Shot("map_hush-1")] public static WorldShot Hush() => From("hush-1");
    [Shot("map_starbridge-1")] public static WorldShot Bridge() => From("starbridge-1");
    [Shot("map_saltglass-area")] public static WorldShot DunesArea() => From("saltglass-area");
    [Shot("map_frostfork-area")] public static WorldShot SnowsArea() => From("frostfork-area");
    [Shot("map_applefell-area")] public static WorldShot OrchardsArea() => From("applefell-area");
    [Shot("map_thunderlawn-area")] public static WorldShot LawnArea() => From("thunderlawn-area");
    [Shot("map_hush-area")] public static WorldShot HushArea() => From("hush-area");
    [Shot("map_starbridge-area")] public static WorldShot BridgeArea() => From("starbridge-area");

    [Shot("map_world")] public static WorldShot World() => From("world");

    private static WorldShot From(string name) => new("map_" + name, static (_, _) => { }, 1.5f);
}
