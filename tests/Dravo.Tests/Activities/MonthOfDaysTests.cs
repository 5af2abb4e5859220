namespace Dravo.Tests.Activities;

/// <summary>
/// A month, day by day, of somebody who does a bit of everything and takes what there is: every reward can be taken, every letter says something, and no
/// clock runs below zero.
/// </summary>
[Collection("client"), TakesLong]
public sealed class MonthOfDaysTests
{
    [Theory]
    [InlineData(SamplePlayer.New)]
    [InlineData(SamplePlayer.Middle)]
    [InlineData(SamplePlayer.Complete)]
    public void All_that_a_month_brings_can_be_taken(string stage)
    {
        using PlayingClient player = new PlayingClient(stage);
        for (int day = 0; day < 30; day++)
        {
            player.WakeUp();
            foreach (XCountdown clock in UIMgr.instance.FindUI("MainUI")!.GetComponentsInChildren<XCountdown>())
                Assert.DoesNotContain("-", clock.Object.GetComponent<Label>()?.Text ?? "");
            MorningRound.Follow(player);
            foreach (string deed in ConfigManager.tables.Rows<ActivityRow>().Select(static row => row.Deed).Where(static deed => deed.Length > 0 && deed[0] != '=').Distinct())
                player.Command("did", "id", deed, "count", 5);
            MorningRound.Follow(player);
        }
    }
}
