using Xunit.Abstractions;

namespace Dravo.Tests.Campaign;

/// <summary>
/// How hard the campaign is for people who own only what they have won on the way. The tables of both roads stand in the
/// tests' output: run them after every change to skills or to the strength of monsters.
/// </summary>
[Collection("client")]
[TakesLong]
public sealed class PlayerRoadTests(ITestOutputHelper output)
{
    private const int AllDungeons = 9;
    private const int Bosses = 8;

    [Fact]
    public void Who_raises_his_heroes_wins_all_three_areas()
    {
        (PlayerRoad road, string? stuckAt) = Walk(isRaising: true);
        Assert.Null(stuckAt);
        Assert.True(road.Stops.Sum(static stop => stop.Lost) <= 8, "somebody who raises his heroes loses too often");
        Assert.All(road.Stops.Take(Bosses - 1), static stop =>
        {
            Assert.Equal(0, stop.Lost);
            Assert.InRange(stop.Seconds, 12, 45);
        });
        Assert.All(road.Stops, static stop => Assert.True(!IsBoss(stop) || stop.Seconds > 30, $"the boss of {stop.Level} is no event: {stop.Seconds} s"));
    }

    [Fact]
    public void Who_never_raises_anybody_gets_stuck_early()
    {
        (PlayerRoad road, string? stuckAt) = Walk(isRaising: false);
        Assert.NotNull(stuckAt);
        Assert.InRange(int.Parse(stuckAt), 1201, 2308);
        Assert.All(road.Stops.Take(Bosses), static stop => Assert.Equal(0, stop.Lost));
    }

    private (PlayerRoad Road, string? StuckAt) Walk(bool isRaising)
    {
        using PlayingClient playing = new PlayingClient();
        PlayerRoad road = new PlayerRoad(playing, isRaising);
        string? stuckAt = road.Walk(AllDungeons);
        output.WriteLine(road.Table);
        return (road, stuckAt);
    }

    private static bool IsBoss(PlayerRoad.Stop stop) =>
        ConfigManager.GetConfig("levels", stop.Level)!.GetInt("type") == (int)MAINLINE_LEVEL_TYPE.Boss;
}
