namespace Dravo.Tests.City;

/// <summary>The red points of the hub in the morning: few enough to follow, and gone when they were followed.</summary>
[Collection("client"), TakesLong]
public sealed class MorningPointTests
{
    [Theory]
    [InlineData(SamplePlayer.New, 5)]
    [InlineData(SamplePlayer.Middle, 8)]
    [InlineData(SamplePlayer.Complete, 10)]
    public void A_morning_has_few_points_and_each_can_be_followed(string stage, int most)
    {
        using PlayingClient player = new PlayingClient(stage);
        player.WakeUp();
        player.Game.Run(6); // some points look at the clock every few seconds
        List<string> morning = MorningRound.Points();
        Assert.True(morning.Count <= most, $"{morning.Count} red points wait in the morning, {most} are enough: {string.Join(' ', morning)}. A new one needs a place behind another button, or a higher number here.");
        // What is taken may open something else, but that comes to an end.
        for (int round = 0; MorningRound.Points() is { Count: > 0 } points; round++)
        {
            Assert.True(round < 12, $"no end: {string.Join(' ', points)}");
            MorningRound.Follow(player);
        }
    }
}
