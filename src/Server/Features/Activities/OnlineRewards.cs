namespace Dravo.Server.Features;

/// <summary>A few gifts a day for staying a while. Each waits a little longer than the one before.</summary>
internal sealed class OnlineRewards : Module
{
    private const string Number = "online_reward.reward_id";

    /// <summary>The gift that waits is one of yesterday's.</summary>
    private const string Kept = $"{PlayerWriter.Hidden}.online_gift_kept";

    /// <summary>The player has stayed for the gift that waits. Only his client counts the time that he is here.</summary>
    private const string Earned = $"{PlayerWriter.Hidden}.online_gift_earned";

    /// <summary>The day has begun without him, so his time doesn't run yet.</summary>
    private const string Awaited = $"{PlayerWriter.Hidden}.online_gift_awaits";

    public override void Prepare(PlayerWriter player)
    {
        if (!player.Has(Number) || player.Bool(Awaited)) Begin(player, 1);
    }

    public override void LookIn(PlayerCall call, JsonTree news)
    {
        if (call.Player.Bool(Awaited)) Begin(call.Player, 1);
        if (call.Body.GetBool("online_gift") && IsReady(call.Player)) call.Player.Set(Earned, true);
    }

    /// <summary>What somebody has stayed for is his, wherever he is when the day begins. He takes it before today's.</summary>
    public override void StartDay(PlayerWriter player)
    {
        bool isHere = World.Gateway.IsConnected(player.Uid);
        if (IsReady(player) && (player.Bool(Earned) || isHere))
        {
            player.Set(Kept, true);
            return;
        }
        Begin(player, 1);
        if (!isHere) player.Set(Awaited, true);
    }

    [Endpoint("online_reward/openOnlineReward")]
    private void Open(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        Refusal.Unless(IsReady(player), "s_online_wait");
        player.GiveReward(player.Tree("online_reward.reward")!);
        player.Did("online.gift");
        Begin(player, player.Bool(Kept) ? 1 : int.Parse(player.Text(Number)) + 1);
    }

    private static bool IsReady(PlayerWriter player) =>
        player.Text("online_reward.status") == "open" && player.Now >= player.Time("online_reward.finish_time", DateTime.MaxValue);

    private static void Begin(PlayerWriter player, int number)
    {
        player.Remove(Kept);
        player.Remove(Earned);
        player.Remove(Awaited);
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
