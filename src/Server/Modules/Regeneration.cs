using Dravo.Server.Players;

namespace Dravo.Server.Modules;

/// <summary>
/// Amounts that grow back with time, such as stamina. The record "property_cd" says for each of them when the next step
/// is due; the client asks at that moment, and every other request that needs the amount brings it up to date first.
/// </summary>
internal sealed class Regeneration : Module
{
    private const string Root = "property_cd";

    private static readonly (string Name, int Seconds, string MaximumOfLevel)[] Amounts =
    [
        ("stamina", 360, "max_stamina"),
        ("energy", 1800, "max_energy"),
    ];

    public override void Prepare(PlayerCall call)
    {
        foreach (var (name, seconds, _) in Amounts)
        {
            var maximum = Maximum(call, name);
            call.Player.SetMissing(name, maximum);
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
        foreach (var (name, seconds, _) in Amounts) Grow(call, name, seconds);
    }

    private static void Grow(PlayerCall call, string name, int seconds)
    {
        var player = call.Player;
        var maximum = Maximum(call, name);
        var path = $"{Root}.{name}";
        var amount = player.Int(name);
        var counted = player.Time($"{path}.restore_time", call.Now);
        // While an amount was full no step was running; the first one begins when it falls below.
        if (player.Bool($"{path}.full_state") || counted > call.Now) counted = call.Now;

        var steps = (int)Math.Min((call.Now - counted).TotalSeconds / seconds, Math.Max(0, maximum - amount));
        if (steps > 0) player.Set(name, amount + steps);
        player.Set($"{path}.max_value", maximum);
        player.Set($"{path}.full_state", amount + steps >= maximum);
        player.Set($"{path}.restore_time", counted.AddSeconds((double)steps * seconds));
    }

    private static int Maximum(PlayerCall call, string name)
    {
        var column = Array.Find(Amounts, amount => amount.Name == name).MaximumOfLevel;
        return call.Tables.Row("actor_grow", call.Player.Int("level", 1))?.GetInt(column, 0) ?? 0;
    }
}
