/*
 * Checks in a running game that places and maps left behind are kept in memory and not loaded
 * again. Places are compared by their scene object: the same instance means that it was kept,
 * while a fresh load would give another. Large leftovers are added to the shared store to press
 * the others out.
 */
using Dravo.Engine;
using Dravo.Engine.Drawing;

namespace Dravo.Tests.Resources;

/// <summary>Nobody waits for a place that he has only just left.</summary>
[Collection("client")]
[TakesLong]
public sealed class LeftPlacesTests
{
    [Fact]
    public void The_last_place_and_the_way_home_are_there_whatever_else_was_left()
    {
        using (GameDriver earlier = new GameDriver()) // its places are gone with it
        {
            earlier.Step(2);
            foreach (string place in new[] { CityStateV2.Scene, "meadow", "swamp" }) GoTo(earlier, place);
        }
        using GameDriver game = new GameDriver();
        game.Step(2);
        World.Current.Visuals.AreDrawn = true; // a landscape takes memory only where it can be seen
        SceneObject home = GoTo(game, CityStateV2.Scene), field = GoTo(game, "meadow");
        // Two pages of 500,000,000 bytes each take so much room that older leftovers would have to
        // go.
        Leftovers.Shared.Add(new LargePage());
        Leftovers.Shared.Add(new LargePage());
        Assert.Same(home, GoTo(game, CityStateV2.Scene));
        Assert.Same(field, GoTo(game, "meadow"));
        GoTo(game, "swamp");
        // The city was not the place left last, yet it has to be there still.
        Assert.Same(home, GoTo(game, CityStateV2.Scene));

        // Runs the game until the place is loaded and returns the root object of its logic.
        static SceneObject GoTo(GameDriver game, string place)
        {
            WaitForLoadLevel load = ResourceManager.LoadLevelAsync(place, null, new JsonTree());
            game.Until(() => load.isLoadOver, what: place);
            return GlobalManager.FindObject($"/{place}_logic")!;
        }
    }

    [Fact]
    public void Maps_that_a_page_waits_for_are_read_once_though_there_is_no_room_for_all()
    {
        using GameDriver game = new GameDriver();
        string[] maps = [.. new[] { "saltglass", "frostfork", "rongyanshandi" }.Select(static land => ContentFolder.At("maps", land + "-area.webp"))];
        foreach (string map in maps) PictureLoader.Expect(map);
        game.Until(() => !maps.Any(PictureLoader.IsReading), what: "the maps");
        // Asking a second time must not start reading again, though the three maps together are
        // more than there is room for.
        foreach (string map in maps) PictureLoader.Expect(map);
        Assert.DoesNotContain(maps, PictureLoader.IsReading);
    }

    private sealed class LargePage : ILeftover
    {
        public long Bytes => 500_000_000;

        public void Drop() { }
    }
}
