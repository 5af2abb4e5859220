namespace Dravo.Tests.Activities;

[Collection("client")]
public sealed class KeptGiftTests
{
    [Fact]
    public void Whoever_is_here_when_the_day_begins_takes_what_was_ready_before_the_gifts_of_today()
    {
        using PlayingClient player = new PlayingClient();
        player.WakeUp(GlobalManager.gameDate.Midnight().AddDays(1).AddHours(5));
        player.Ask("online_reward/openOnlineReward");
        player.Command("modify_time", "seconds", 3000);
        player.WakeUp(GlobalManager.serverLocalTime.AddHours(1));
        Assert.Equal("2", player.Record.GetString("online_reward.reward_id"));
        Assert.Equal(0, player.Actor.GetOnlineController()!.GetRewardNeedTime());

        player.Ask("online_reward/openOnlineReward");
        Assert.Equal("1", player.Record.GetString("online_reward.reward_id"));
        Assert.InRange(player.Actor.GetOnlineController()!.GetRewardNeedTime(), 100, 125);
    }
}
