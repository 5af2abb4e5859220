/*
 * Starts the monkey with a limit of 1, which ends at once without a round, and then with 11, which
 * allows ten at most.
 */
namespace Dravo.Tests.Tools;

/// <summary>The test by chance counts its rounds and ends.</summary>
[Collection("client")]
public sealed class MonkeyTests
{
    [Fact]
    public void A_limit_counts_one_more_than_the_rounds_played()
    {
        using PlayingClient player = new PlayingClient();
        player.Do(SampleScenes.City());
        MonkeyTest.instance!.StartMonkeyTest(1);
        Assert.Contains("monkey test over used_f=0", player.Game.LogLines);
        Assert.Equal(0, MonkeyTest.instance.m_succ);

        MonkeyTest.instance.StartMonkeyTest(11);
        // The line of the first run is still in the log, so the second run is over when there are
        // two.
        player.Game.Until(() => player.Game.LogLines.Count(line => line.StartsWith("monkey test over", StringComparison.Ordinal)) == 2, 60, "the end of the test");
        Assert.InRange(MonkeyTest.instance.m_succ, 1, 10);
    }
}
