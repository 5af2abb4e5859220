namespace Dravo.Server.Features;

/// <summary>A few gifts a day for staying a while. Each waits a little longer than the one before.</summary>
internal sealed class OnlineRewards : Module
{
    private const string Number = "online_reward.reward_id";

    public override void Prepare(PlayerWriter player)
    {
        if (!player.Has(Number)) Begin(player, 1);
    }

    public override void StartDay(PlayerWriter player) => Begin(player, 1);

    [Endpoint("online_reward/openOnlineReward")]
    private void Open(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        Refusal.Unless(player.Text("online_reward.status") == "open" && player.Now >= player.Time("online_reward.finish_time", DateTime.MaxValue), "s_online_wait");
        player.GiveReward(player.Tree("online_reward.reward")!);
        player.Did("online.gift");
        Begin(player, int.Parse(player.Text(Number)) + 1);
    }

    private static void Begin(PlayerWriter player, int number)
    {
        if (player.Tables.Row<OnlineRewardRow>(number) is not { } row)
        {
            player.Set("online_reward.status", "finish");
            return;
        }
        player.Set("online_reward.status", "open");
        player.Set("online_reward.reward", row.Reward);
        player.Set(Number, $"{number}");
        player.Set("online_reward.finish_time", player.Now.AddMinutes(row.Minutes));
    }
}
