using Dravo.Engine;

namespace Dravo.Tests.Resources;

/// <summary>Nobody waits for a place that he has only just left.</summary>
[Collection("client")]
[TakesLong]
public sealed class LeftPlacesTests
{
    [Fact]
    public void The_last_place_and_the_way_home_are_there_whatever_else_was_left()
    {
        using GameDriver game = new GameDriver();
        game.Step(2);
        World.Current.Visuals.AreDrawn = true; // a landscape takes memory only where it can be seen
        SceneObject home = GoTo(CityStateV2.Scene), field = GoTo("meadow");
        Leftovers.Shared.Add(new LargePage());
        Leftovers.Shared.Add(new LargePage());
        Assert.Same(home, GoTo(CityStateV2.Scene));
        Assert.Same(field, GoTo("meadow"));
        GoTo("swamp");
        Assert.Same(home, GoTo(CityStateV2.Scene));

        SceneObject GoTo(string place)
        {
            WaitForLoadLevel load = ResourceManager.LoadLevelAsync(place, null, new JsonTree());
            game.Until(() => load.isLoadOver, what: place);
            return GlobalManager.FindObject($"/{place}_logic")!;
        }
    }

    private sealed class LargePage : ILeftover
    {
        public long Bytes => 500_000_000;

        public void Drop() { }
    }
}
