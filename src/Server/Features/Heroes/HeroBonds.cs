namespace Dravo.Server.Features;

/// <summary>Keeps the bonds between a player's heroes up to date: who has joined, and how far both have come.</summary>
internal sealed class HeroBonds : Module
{
    /// <summary>After the heroes themselves.</summary>
    public override int Order => 10;

    public override void Prepare(PlayerWriter player) => Tie(player);

    public override void GrowSample(PlayerWriter player, SampleStage stage) => Tie(player);

    public override void Notice(PlayerWriter player, Deed deed)
    {
        if (deed.Name is "hero.join" or "hero.memory") Tie(player);
    }

    private static void Tie(PlayerWriter player)
    {
        List<JsonTree> joined = player.Keys("hero").ConvertAll(uid => player.Tree($"hero.{uid}")!);
        foreach (JsonTree hero in joined)
        {
            JsonTree bonds = Bonds.Of(hero, joined, player.Tables);
            if (bonds.ToString() == (hero.GetSubJsonTree("fetter") ?? JsonTree.Empty).ToString()) continue;
            player.Set($"hero.{hero.GetString("uid")}.fetter", bonds);
            player.RefreshHero(hero.GetString("uid"));
        }
    }
}
