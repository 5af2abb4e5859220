using Dravo.Server.Content;

namespace Dravo.Server.Features;

/// <summary>
/// What a role has from its first moment on. The client takes hold of many parts of the record once, when it starts, and
/// never looks for them again; so all of them are there, also for features that a role has not used yet.
/// </summary>
internal sealed class NewPlayer : Module
{
    private const string Given = "private.start_given";

    // The other modules have laid out their own parts by then.
    public override int Order => 1;

    public override void Prepare(PlayerWriter player)
    {
        FeatureFiles start = World.Content.Features;
        FillIn(player, "", start.Record);
        if (player.Bool(Given)) return;
        player.Set(Given, true);
        foreach ((string name, object? amount) in start.Gifts) player.Set(name, amount);
        player.GiveItems(start.Items);
        foreach (string hero in start.Heroes) player.AddHero(hero);
        Formations.LineUpFirstTeam(player);
        player.FollowLevel();
        player.Set("stamina", player.Int("property_cd.stamina.max_value"));
    }

    private static void FillIn(PlayerWriter player, string path, JsonTree parts)
    {
        foreach ((string name, object? value) in parts)
        {
            if (value is JsonTree { Count: > 0 } more) FillIn(player, $"{path}{name}.", more);
            // A tree of its own for each record: one that belonged to two would change in both.
            else player.SetMissing(path + name, value is JsonTree ? new JsonTree() : value!);
        }
    }
}
