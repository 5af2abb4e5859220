namespace Dravo.Tests.Challenges;

/// <summary>What a day of the challenges brings to somebody who has come as far as most and plays with care. No two days are alike, so it takes some to tell.</summary>
[Collection("client")]
[TakesLong]
public sealed class DayOfChallengesTests
{
    /// <summary>Yawns and crumbs of a day; the shops' prices are made for so many.</summary>
    private const int Planned = 300;

    [Theory]
    [InlineData("25")]
    [InlineData("42")]
    [InlineData("60")]
    [InlineData("85")]
    public void A_march_ends_shortly_before_its_last_battles(string level) => Expect(level, "b_score", days: 14, RoadChallenges.March);

    [Fact]
    public void Two_watches_bring_the_crumbs_of_a_day() => Expect("25", "endless_score", days: 5, RoadChallenges.Watch);

    private static void Expect(string level, string score, int days, Action spendDay)
    {
        using PlayingClient playing = new PlayingClient(level);
        int before = playing.Record.GetInt(score);
        for (int day = 0; day < days; day++)
        {
            playing.Server.Clock.Shift += TimeSpan.FromDays(1);
            playing.Ask("sync/syncActorData");
            spendDay();
        }
        Assert.InRange((playing.Record.GetInt(score) - before) / days, 0.9 * Planned, 1.1 * Planned);
    }
}
