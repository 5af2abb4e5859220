using Dravo.Server.Players;

namespace Dravo.Server.Features;

/// <summary>
/// s_amounts that grow back with time, such as stamina. The record "property_cd" says for each of them when the next step
/// is due; the client asks at that moment, and every other request that needs the amount brings it up to date first.
/// </summary>
internal sealed class Regeneration : Module
{
    private const string Root = "property_cd";

    // The most of an amount stands in the row of the player's level, else in his record.
    private static readonly (string Name, int Seconds, string Maximum)[] s_amounts =
    [
        ("stamina", 360, "max_stamina"),
        ("energy", 1800, "max_energy"),
        ("skill_points", 720, "max_skill_points"),
    ];

    public override void Prepare(PlayerCall call)
    {
        foreach (var (name, seconds, maximum) in s_amounts)
        {
            call.Player.SetMissing(name, Maximum(call, maximum));
            call.Player.Set($"{Root}.{name}.property", name);
            call.Player.Set($"{Root}.{name}.cd", seconds);
            call.Player.SetMissing($"{Root}.{name}.restore_time", ServerClock.Text(call.Now));
        }
        BringUpToDate(call);
    }

    [Endpoint("property_cd/sync")]
    private void Synchronize(PlayerCall call) => BringUpToDate(call);

    public static void BringUpToDate(PlayerCall call)
    {
        foreach (var (name, seconds, maximum) in s_amounts) Grow(call, name, seconds, Maximum(call, maximum));
    }

    /// <summary>Does nothing for an amount that doesn't grow back.</summary>
    public static void BringUpToDate(PlayerCall call, string amount)
    {
        foreach (var (name, seconds, maximum) in s_amounts)
            if (name == amount) Grow(call, name, seconds, Maximum(call, maximum));
    }

    private static void Grow(PlayerCall call, string name, int seconds, int maximum)
    {
        PlayerWriter player = call.Player;
        var path = $"{Root}.{name}";
        var amount = player.Int(name);
        DateTime counted = player.Time($"{path}.restore_time", call.Now);
        // While an amount was full no step was running; the first one begins when it falls below.
        if (player.Bool($"{path}.full_state") || counted > call.Now) counted = call.Now;

        var steps = (int)Math.Min((call.Now - counted).TotalSeconds / seconds, Math.Max(0, maximum - amount));
        if (steps > 0) player.Set(name, amount + steps);
        player.Set($"{path}.max_value", maximum);
        player.Set($"{path}.full_state", amount + steps >= maximum);
        player.Set($"{path}.restore_time", counted.AddSeconds((double)steps * seconds));
    }

    private static int Maximum(PlayerCall call, string name) =>
        call.Tables.Row("actor_grow", call.Player.Int("level", 1))?.GetInt(name, call.Player.Int(name)) ?? call.Player.Int(name);
}
