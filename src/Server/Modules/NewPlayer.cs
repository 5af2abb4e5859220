namespace Dravo.Server.Modules;

/// <summary>What a role owns from its first moment on.</summary>
internal sealed class NewPlayer : Module
{
    private const string Given = "private.start_given";

    // The other modules have laid out the record by then.
    public override int Order => 1;

    public override void Prepare(PlayerCall call)
    {
        if (call.Player.Bool(Given)) return;
        call.Player.Set(Given, true);
        foreach (var (name, value) in World.Content.NewPlayer)
            if (value is long or int) call.Player.Set(name, value);
        call.GiveItems(World.Content.NewPlayer.GetStringList("items"));
        foreach (var hero in World.Content.NewPlayer.GetStringList("heroes")) call.AddHero(hero);
        Formations.LineUpFirstTeam(call);
        call.FollowLevel();
        call.Player.Set("stamina", call.Player.Int("property_cd.stamina.max_value"));
    }
}
