/*
 * Opens a fifth of the screens in three rounds and compares the memory after the second with that
 * after the third. What is loaded once and kept is there after the first round, whose result is
 * therefore dropped.
 */
namespace Dravo.Tests.Ui;

/// <summary>Whoever plays all day opens the same screens again and again.</summary>
[Collection("client")]
[TakesLong]
public sealed class LongDayTests
{
    private const int EachOf = 5;
    private const double MostGrowth = 4e6;

    [Fact]
    public void Screens_that_were_closed_leave_the_memory()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        OpenAll(player.Game);
        double before = OpenAll(player.Game);
        double growth = OpenAll(player.Game) - before;
        Assert.True(growth < MostGrowth, $"memory grew by {growth / 1e6:0.0} MB");
    }

    /// <returns>What is in use afterwards, once closed screens have been destroyed.</returns>
    private static double OpenAll(GameDriver game)
    {
        // The fixed order makes each round pick the same screens: the first, the sixth, the
        // eleventh and so on.
        foreach (string screen in Screens.Names.Order(StringComparer.Ordinal).Where(static (_, i) => i % EachOf == 0))
        {
            UIMgr.instance.ResetAllUI();
            Screens.OpenSample(screen);
            game.Waits(() => UIMgr.instance.IsUIActive(screen), seconds: 3);
            game.Run(0.5f);
            game.TakeErrors();
        }
        UIMgr.instance.ResetAllUI();
        // Memory is counted only after this wait.
        game.Run(200);
        return GC.GetTotalMemory(forceFullCollection: true);
    }
}
