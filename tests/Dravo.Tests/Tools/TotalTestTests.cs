/*
 * Starts the game's own total test from the city, runs the game until it is no longer testing, and
 * takes the verdict from the log, since the end alone doesn't tell success from failure.
 */
namespace Dravo.Tests.Tools;

/// <summary>The testers' round through everything that can test itself.</summary>
[Collection("client")]
[TakesLong]
public sealed class TotalTestTests
{
    [Fact]
    public void Everything_that_tests_itself_is_fine()
    {
        using PlayingClient playing = new PlayingClient();
        playing.Do(SampleScenes.City());
        TestManager.instance.TotalTest();
        playing.Game.Until(static () => !TestManager.instance.isTesting, 2000, "the end of the total test");
        Assert.Contains("total test finish, result: ok", playing.Game.LogLines);
    }
}
