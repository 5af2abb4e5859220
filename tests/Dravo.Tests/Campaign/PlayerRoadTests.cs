/*
 * Lets a simulated player live through two days and holds the outcome against the plan for the
 * same day. Play runs the days and prints each one, then hands the player to the check that the
 * test has passed in.
 */
using Dravo.Bench.Balance;
using Xunit.Abstractions;

namespace Dravo.Tests.Campaign;

/// <summary>
/// How far people get who own only what they have won on the way, and fight every battle. "bench days" goes on where these stop.
/// </summary>
[Collection("client")]
[TakesLong]
public sealed class PlayerRoadTests(ITestOutputHelper output)
{
    /// <summary>
    /// A share of the planned value to either side: a planned level of 20 allows 17 to 23.
    /// </summary>
    private const double Margin = 0.15;
    /// <summary>
    /// The day has to match the days that the tests give to Play, or the two sides would be
    /// compared at different times.
    /// </summary>
    private static readonly PlannedRoad s_planned = PlannedRoad.On(day: 2);

    [Fact]
    public void Who_raises_his_heroes_comes_as_far_as_planned_and_loses_now_and_then() => Play(days: 2, isRaising: true, static player =>
    {
        Assert.InRange(player.Level, s_planned.Level * (1 - Margin), s_planned.Level * (1 + Margin));
        Assert.InRange(player.Power, s_planned.Power * (1 - Margin), s_planned.Power * (1 + Margin));
        Assert.InRange(player.Cleared, s_planned.Cleared * (1 - Margin), s_planned.Cleared * (1 + Margin));
        // At least one defeat, but no more than one for every five new levels: 20 of them allow 1
        // to 4.
        Assert.InRange(player.LostAtFirst, 1, player.NewLevels / 5);
    });

    [Fact]
    public void Who_never_raises_anybody_gets_stuck_early() => Play(days: 2, isRaising: false, static player => Assert.InRange(player.Cleared, 7, s_planned.Cleared / 2));

    private void Play(int days, bool isRaising, Action<RoadPlayer> look)
    {
        using PlayingClient playing = new PlayingClient();
        RoadPlayer player = new RoadPlayer(isRaising);
        // Ends only because PlayDay moves the player's Day on.
        while (player.Day < days)
        {
            player.PlayDay();
            output.WriteLine(player.ToString());
        }
        look(player);
    }
}
