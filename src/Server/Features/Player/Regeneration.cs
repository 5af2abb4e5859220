using Dravo.Server.Content;

namespace Dravo.Server.Features;

/// <summary>
/// Amounts that grow back with time, such as stamina. The record "property_cd" says for each of them when the next step
/// is due; the client asks at that moment, and every other request that needs the amount brings it up to date first.
/// </summary>
internal sealed class Regeneration : Module
{
    public override void Prepare(PlayerWriter player)
    {
        // For an amount that no longer grows back the client would ask again and again.
        foreach (string old in player.Keys(RegrowingAmount.Root).Except(player.World.Content.Features.Regrowing.Select(static one => one.Name)))
            player.Remove($"{RegrowingAmount.Root}.{old}");
        foreach (RegrowingAmount one in player.World.Content.Features.Regrowing)
        {
            player.SetMissing(one.Property, Maximum(player, one.Most));
            player.Set($"{one.State}.property", one.Property);
            player.Set($"{one.State}.cd", one.Seconds);
            player.SetMissing(one.RestoreTime, ServerClock.Text(player.Now));
        }
        BringUpToDate(player);
    }

    [Endpoint("property_cd/sync")]
    private void Synchronize(PlayerCall call) => BringUpToDate(call.Player);

    public static void BringUpToDate(PlayerWriter player)
    {
        foreach (RegrowingAmount one in player.World.Content.Features.Regrowing) Grow(player, one);
    }

    /// <summary>Does nothing for an amount that doesn't grow back.</summary>
    public static void BringUpToDate(PlayerWriter player, string amount)
    {
        foreach (RegrowingAmount one in player.World.Content.Features.Regrowing)
            if (one.Property == amount) Grow(player, one);
    }

    private static void Grow(PlayerWriter player, RegrowingAmount what)
    {
        (int amount, int maximum) = (player.Int(what.Property), Maximum(player, what.Most));
        player.Set(what.MaxValue, maximum);
        // While an amount is full no step is running; the first one begins when it falls below.
        bool wasFull = player.Bool(what.FullState);
        if (wasFull && amount >= maximum) return;
        DateTime counted = player.Time(what.RestoreTime, player.Now);
        if (wasFull || counted > player.Now) counted = player.Now;

        int steps = (int)Math.Min((player.Now - counted).TotalSeconds / what.Seconds, Math.Max(0, maximum - amount));
        if (steps > 0) player.Set(what.Property, amount + steps);
        player.Set(what.FullState, amount + steps >= maximum);
        player.Set(what.RestoreTime, counted.AddSeconds((double)steps * what.Seconds));
    }

    private static int Maximum(PlayerWriter player, string name) =>
        player.Tables.Row<ActorGrowRow>(player.Int("level", 1))?.Tree.GetInt(name, player.Int(name)) ?? player.Int(name);
}
