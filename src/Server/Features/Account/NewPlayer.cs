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

    public override void Prepare(PlayerCall call)
    {
        JsonTree start = World.Content.NewPlayer;
        FillIn(call, "", start.GetSubJsonTree("record")!);
        if (call.Player.Bool(Given)) return;
        call.Player.Set(Given, true);
        foreach (var (name, amount) in start.GetSubJsonTree("gifts")!) call.Player.Set(name, amount);
        call.GiveItems(start.GetStringList("items"));
        foreach (var hero in start.GetStringList("heroes")) call.AddHero(hero);
        Formations.LineUpFirstTeam(call);
        call.FollowLevel();
        call.Player.Set("stamina", call.Player.Int("property_cd.stamina.max_value"));
    }

    private static void FillIn(PlayerCall call, string path, JsonTree parts)
    {
        foreach (var (name, value) in parts)
        {
            if (value is JsonTree { Count: > 0 } more) FillIn(call, $"{path}{name}.", more);
            // A tree of its own for each record: one that belonged to two would change in both.
            else call.Player.SetMissing(path + name, value is JsonTree ? new JsonTree() : value!);
        }
    }
}
