namespace Dravo.Server.Features;

/// <summary>Broth of wood, water and crystal heals hurt heroes after a while.</summary>
internal sealed class BrothHouse : Module
{
    private const string Patients = "altar.heal_hero_list";

    /// <summary>Of a patient: the health that his broth was paid for.</summary>
    private const string Paid = "paid";

    /// <summary>The same in points, which are what broth is measured in.</summary>
    private const string Ordered = "broth";

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        foreach ((int number, string hero) in player.Keys("hero").Take(4).Index()) player.SetHealth(hero, 0.2f * (number + 1));
    }

    /// <summary>The client sends the amount it has shown; the server reckons its own, since heroes recover meanwhile.</summary>
    [Endpoint("altar/startHeal")]
    private void Start(PlayerCall call)
    {
        PlayerWriter player = call.Player;
        player.RequireFeature(TownBuilding.Feature);
        Refusal.When(player.Keys(Patients).Count > 0, "s_heal_is_running");
        List<string> heroes = call.Body.GetStringList("hero_uids").Distinct().ToList();
        foreach (string hero in heroes) player.RequireHero(hero);
        heroes.RemoveAll(hero => !HomeHeroes.IsHurt(player, hero) || !HomeHeroes.IsHome(player, hero));
        int broth = heroes.Sum(hero => HomeHeroes.Missing(player, hero));
        Refusal.When(broth <= 0, "s_at_last_select_a_hero");
        (int wood, int water, int crystal) = TownPrices.Broth(call.Tables, broth);
        player.Pay("wood", wood);
        player.Pay("water", water);
        player.Pay("crystal", crystal);
        foreach (string hero in heroes) player.Set($"{Patients}.{hero}", Trees.Of(("uid", hero), (Paid, HomeHeroes.MissingParts(player, hero)), (Ordered, HomeHeroes.Missing(player, hero))));
        player.Set("altar.produce_hp", broth);
        player.Set("altar.heal_start_time", player.Now);
        player.Set("altar.heal_finish_time", player.Now.AddSeconds(TownPrices.BrothSeconds(call.Tables, player.Int("altar.level"), broth)));
    }

    [Endpoint("altar/speedupHeal")]
    private void Hurry(PlayerCall call)
    {
        if (call.Player.Keys(Patients).Count == 0 || SecondsLeft(call.Player) == 0) return;
        call.Player.Pay("diamond", TownPrices.Healing(call.Tables, SecondsLeft(call.Player)));
        call.Player.Set("altar.heal_finish_time", call.Now);
    }

    [Endpoint("altar/finishHeal")]
    private void Finish(PlayerCall call)
    {
        Refusal.When(SecondsLeft(call.Player) > 0, "s_heal_is_running");
        List<string> healed = call.Player.Keys(Patients);
        foreach (string hero in healed) Discharge(call.Player, hero);
        if (healed.Count > 0) call.Player.Did("town.heal", healed.Count);
    }

    /// <summary>
    /// A patient goes, and has had his broth as far as it is ready, by whole batches; what isn't goes back to the Larder. Whatever has hurt him
    /// since is another matter.
    /// </summary>
    public static void Discharge(PlayerWriter player, string hero)
    {
        if (!player.Has($"{Patients}.{hero}")) return;
        DateTime start = player.Time("altar.heal_start_time", player.Now), end = player.Time("altar.heal_finish_time", player.Now);
        (int broth, int batch) = (player.Int($"{Patients}.{hero}.{Ordered}"), Math.Max(1, player.Tables.Misc.BloodPoolProduce.LastOrDefault()));
        int cooked = end > player.Now ? (int)(Math.Clamp((player.Now - start) / (end - start), 0, 1) * broth / batch) * batch : broth;
        double ready = broth > 0 ? (double)cooked / broth : 1;
        HomeHeroes.Recover(player, hero, (long)(player.Int($"{Patients}.{hero}.{Paid}", TownTime.FullHealth) * ready));
        (int wood, int water, int crystal) = TownPrices.Broth(player.Tables, broth - cooked);
        player.Add("wood", wood);
        player.Add("water", water);
        player.Add("crystal", crystal);
        player.Remove($"{Patients}.{hero}");
    }

    private static int SecondsLeft(PlayerWriter player) =>
        Math.Max(0, (int)(player.Time("altar.heal_finish_time", player.Now) - player.Now).TotalSeconds);
}
