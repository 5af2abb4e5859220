/*
 * Raises a hero's sacrifice count for one resource by one per request and charges that same
 * resource for it. The count may not pass the hero's level. The refusals written here come before
 * the payment, and RefreshHero runs once the new count is stored.
 */
namespace Dravo.Server.Features;

/// <summary>Comforts for heroes, paid with wood, water or crystal.</summary>
internal sealed class HeroComforts : Module
{
    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        if (!player.IsFeatureOpen("pantheon")) return;
        // Half the level, rounded down but at least 1: level 1 gives 1, level 45 gives 22.
        foreach (string uid in player.Keys("hero"))
            foreach (string resource in Comforts.Resources) player.Set($"hero.{uid}.sacrifice.{resource}", Math.Max(1, player.Int($"hero.{uid}.level") / 2));
    }

    [Endpoint("sacrifice/sacrifice")]
    private void Comfort(PlayerCall call)
    {
        (string uid, string resource) = (call.Body.GetString("hero_uid"), call.Body.GetString("res_name"));
        string path = call.Player.RequireHero(uid);
        Refusal.Unless(Comforts.Resources.Contains(resource), "s_error_input");
        call.Player.RequireFeature("pantheon");
        HeroRecord hero = call.Player.Tree(path)!;
        int price = Comforts.Price(hero, resource, call.Tables) ?? throw new Refusal("s_max_level");
        // A hero of level 30 may go from 29 to 30, but not beyond.
        Refusal.When(Comforts.LevelOf(hero, resource) >= hero.Level, "s_sacrifice_tip");
        call.Player.Pay(resource, price);
        call.Player.Set($"{path}.sacrifice.{resource}", Comforts.LevelOf(hero, resource) + 1);
        call.Player.RefreshHero(uid);
        call.Player.Did("hero.comfort", of: hero.Id);
    }
}
