/*
 * Checks what becomes of a gift for staying when a new day begins, for a player who is there at
 * that moment and for one who is away. In both tests he takes the first gift, so that the second
 * is the one in question.
 */
namespace Dravo.Tests.Activities;

[Collection("client")]
public sealed class KeptGiftTests
{
    [Fact]
    public void Whoever_is_here_when_the_day_begins_takes_what_was_ready_before_the_gifts_of_today()
    {
        using PlayingClient player = new PlayingClient();
        // That is 5:36 in the morning. The new day begins within the hour that the second WakeUp
        // adds.
        player.WakeUp(GlobalManager.gameDate.Midnight().AddDays(1).AddHours(5.6));
        player.Ask("online_reward/openOnlineReward");
        player.Command("modify_time", "seconds", 1000);
        player.WakeUp(GlobalManager.serverLocalTime.AddHours(1));
        Assert.Equal("2", player.Record.GetString("online_reward.reward_id"));
        Assert.Equal(0, player.Actor.GetOnlineController()!.GetRewardNeedTime());

        player.Ask("online_reward/openOnlineReward");
        Assert.Equal("1", player.Record.GetString("online_reward.reward_id"));
        // The wait is that of a first gift begun anew, so the kept one has cost him nothing of
        // today.
        Assert.InRange(player.Actor.GetOnlineController()!.GetRewardNeedTime(), 100, 125);
    }

    /// <summary>What he hasn't stayed for is not kept: he begins the day with its first gift.</summary>
    [Theory]
    [InlineData(true, "2")]
    [InlineData(false, "1")]
    public void Whoever_is_away_when_the_day_begins_finds_the_gift_that_he_had_stayed_for(bool hasStayed, string gift)
    {
        using PlayingClient player = new PlayingClient();
        player.Command("modify_time", "seconds", 120);
        player.Ask("online_reward/openOnlineReward");
        player.Command("modify_time", "seconds", 300);
        // The command adds the same in both cases, so the run decides: the wait for the second
        // gift ends somewhere between the two.
        player.Game.Run(hasStayed ? 330 : 30);
        // He has to be gone before the clock moves, or he would be there when the day begins. The
        // request below brings him back.
        player.Server.World.Gateway.Close(player.Record.GetString("uid"));
        player.Server.Clock.Shift += TimeSpan.FromDays(1);
        player.Ask("mail/getMails");
        Assert.Equal(gift, player.Record.GetString("online_reward.reward_id"));
    }
}
