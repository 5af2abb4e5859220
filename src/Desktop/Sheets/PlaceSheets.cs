using System.Numerics;
using Dravo.Desktop.Shots;
using Dravo.Engine.Scenes;
using Dravo.Engine.Shots;

namespace Dravo.Desktop.Sheets;

/// <summary>
/// What stands large on a page stands in one of these places: foes on the battlefield where they wait, the castle's houses in their street. <c>tools/places/make</c>
/// takes them for the game itself.
/// </summary>
public static class PlaceSheets
{
    /// <summary>A little above a hero's head, so that there is as much ground as figures need, and the land behind them.</summary>
    private static readonly CameraMark s_low = new() { From = new Vector3(0, 3.1f, 8.6f), To = new Vector3(0, 2.2f, 0), FieldOfView = 36 };

    [Shot("place-crystal_cave")]
    public static WorldShot Cave() => Picture("crystal_cave");

    [Shot("place-desert_ruin")]
    public static WorldShot Desert() => Picture("desert_ruin");

    [Shot("place-dungeon")]
    public static WorldShot Dungeon() => Picture("dungeon");

    [Shot("place-lava_cave")]
    public static WorldShot Lava() => Picture("lava_cave");

    [Shot("place-meadow")]
    public static WorldShot Meadow() => Picture("meadow");

    [Shot("place-snow_pass")]
    public static WorldShot Snow() => Picture("snow_pass");

    [Shot("place-star_bridge")]
    public static WorldShot Stars() => Picture("star_bridge");

    [Shot("place-swamp")]
    public static WorldShot Swamp() => Picture("swamp");

    /// <summary>The city's houses where they stand, for the pages of what is in them.</summary>
    [Shot("place-city_wall")]
    public static WorldShot Gate() => House("zhucheng", 0, 5.7f, 1.7f) with { Seconds = 3 };

    [Shot("place-blood_pool")]
    public static WorldShot Fountain() => House("zhucheng", 0, 0, 0.8f) with
    {
        Populate = static (world, _) =>
        {
            foreach (string stroller in (string[])["elf_archer_f", "berserker_m", "sun_priestess_f", "fox_scout_f"]) world.Find(stroller)?.SetActive(false); // they would stand before it
        },
    };

    [Shot("place-store")]
    public static WorldShot Store() => InStreet(-24, 1.04f);

    [Shot("place-prison")]
    public static WorldShot Prison() => InStreet(-12, 1.25f);

    [Shot("place-battle_temple")]
    public static WorldShot Barracks() => InStreet(0, 1.2f);

    [Shot("place-nature_temple")]
    public static WorldShot Garden() => InStreet(12, 0.86f);

    [Shot("place-college")]
    public static WorldShot College() => InStreet(24, 1.05f);

    /// <summary>The tower's kettles from above, so that one sees what brews.</summary>
    [Shot("place-alchemy")]
    public static WorldShot Alchemy() => Kettle(-10);

    [Shot("place-alchemy_2")]
    public static WorldShot SecondAlchemy() => Kettle(10);

    /// <summary>In the city others stand before them.</summary>
    private static WorldShot InStreet(float place, float size) => House("house_street", place, 0, size);

    private static WorldShot Kettle(float x) => new("kettles", static (_, _) => { })
    {
        View = new() { From = new Vector3(x, 5.6f, 5.2f), To = new Vector3(x, 2.6f, 0), FieldOfView = 34 },
    };

    private static WorldShot Picture(string scene) => new(scene, static (_, _) => { }, 3) { View = s_low };

    private static WorldShot House(string scene, float x, float z, float size) => new(scene, static (_, _) => { })
    {
        View = new() { From = new Vector3(x, 0, z) + new Vector3(-1.1f, 3.1f, 6.2f) * size, To = new Vector3(x, 0.95f * size, z), FieldOfView = 31 },
    };
}
