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

    /// <summary>A controller that lights a point has to listen to everything that its rule reads. Whatever happens, nobody has to start the game again to see it.</summary>
    [Theory]
    [InlineData("activateAllHeros")]
    [InlineData("setHeroLevel", "level", 66)]
    [InlineData("addItem", "id", "ticket_luck", "count", 1)]
    public void Who_stays_sees_the_points_that_a_fresh_start_shows(string command, params object[] what)
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.WakeUp();
        player.Command(command, what);
        List<string> shown = Lit();
        player.StartAgain();
        player.ReadAdvice();
        Assert.Equal(Lit(), shown);

        List<string> Lit()
        {
            player.Game.Run(6);
            GuideController points = player.Actor.GetGuideController()!;
            // A new title is news until the game ends.
            return [.. MorningRound.Points().Where(static point => point != "portrait_area").Order(), .. player.Actor.GetHeroController()!.Where(hero => points.IsHeroNeedHandle(hero.GetString("uid"))).Select(static hero => hero.GetString("id")).Order()];
        }
    }
}
