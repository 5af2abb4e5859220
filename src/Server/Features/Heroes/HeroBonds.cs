namespace Dravo.Server.Features;

/// <summary>Keeps up to date what a player's heroes gain from each other: bonds of two, and groups of the Hall of Friends.</summary>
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
        foreach (HeroRecord hero in joined)
        {
            JsonTree bonds = Bonds.Of(hero, joined, player.Tables);
            JsonTree hall = Halls.Of(hero, joined, player.Tables);
            if (IsKnown(hero, "fetter", bonds) && IsKnown(hero, "hall", hall)) continue;
            player.Set($"hero.{hero.Uid}.hall", hall);
            player.Set($"hero.{hero.Uid}.fetter", bonds);
            player.RefreshHero(hero.Uid);
        }
    }

    private static bool IsKnown(HeroRecord hero, string part, JsonTree present) => present.ToString() == (hero.Tree.GetSubJsonTree(part) ?? JsonTree.Empty).ToString();
}
