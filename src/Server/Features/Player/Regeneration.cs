using Dravo.Server.Content;

namespace Dravo.Server.Features;

/// <summary>
/// Amounts that grow back with time, such as stamina. The record "property_cd" says for each of them when the next step
/// is due; the client asks at that moment, and every other request that needs the amount brings it up to date first.
/// </summary>
internal sealed class Regeneration : Module
{
    private const string Root = "property_cd";

    public override void Prepare(PlayerWriter player)
    {
        foreach (var (name, property, seconds, maximum) in player.World.Content.Features.Regrowing)
        {
            player.SetMissing(property, Maximum(player, maximum));
            player.Set($"{Root}.{name}.property", property);
            player.Set($"{Root}.{name}.cd", seconds);
            player.SetMissing($"{Root}.{name}.restore_time", ServerClock.Text(player.Now));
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
        var (path, seconds, maximum) = ($"{Root}.{what.Name}", what.Seconds, Maximum(player, what.Most));
        var amount = player.Int(what.Property);
        player.Set($"{path}.max_value", maximum);
        // While an amount is full no step is running; the first one begins when it falls below.
        var wasFull = player.Bool($"{path}.full_state");
        if (wasFull && amount >= maximum) return;
        DateTime counted = player.Time($"{path}.restore_time", player.Now);
        if (wasFull || counted > player.Now) counted = player.Now;

        var steps = (int)Math.Min((player.Now - counted).TotalSeconds / seconds, Math.Max(0, maximum - amount));
        if (steps > 0) player.Set(what.Property, amount + steps);
        player.Set($"{path}.full_state", amount + steps >= maximum);
        player.Set($"{path}.restore_time", counted.AddSeconds((double)steps * seconds));
    }

    private static int Maximum(PlayerWriter player, string name) =>
        player.Tables.Row<ActorGrowRow>(player.Int("level", 1))?.Tree.GetInt(name, player.Int(name)) ?? player.Int(name);
}
