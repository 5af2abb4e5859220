/*
 * Raises a hero's halo star by star and stores it with the lasting effect that shows it. The
 * request, the sample data and the tester command all write through Wear, which sets aureole and
 * fx.aureole from the same row so that they agree. HalosOfNeighbours puts the same two entries
 * straight into a neighbour's hero tree, without a PlayerWriter.
 */
using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>Heroes light the stars of their halos.</summary>
internal sealed class HeroHalos : Module
{
    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        foreach (string uid in player.Keys("hero")) Wear(player, $"hero.{uid}", Aureoles.After(stage.Place.Whole("aureole"), player.Tables));
    }

    [Endpoint("aureole/upgradeAureoleStar")]
    private void Light(PlayerCall call)
    {
        string uid = call.Body.GetString("hero_uid");
        string path = call.Player.RequireHero(uid);
        HeroRecord hero = call.Player.Tree(path)!;
        call.Player.RequireFeature("aureole");
        Refusal.Unless(Aureoles.IsOpen(hero, call.Tables), "s_error_input");
        AureoleStarRow star = Aureoles.NextStar(hero, call.Tables) ?? throw new Refusal("s_max_level");
        // Only a lower quality is refused; a hero exactly at the star's quality may light it.
        Refusal.When(QualityStep.Of(hero).CompareTo(QualityStep.Of(star)) < 0, "s_aureole_needs_quality");

        call.Player.Pay("money", star.NeedMoney);
        call.Player.TakeItems(star.NeedItem);
        string invitations = call.Tables.Need<ObjectRow>(hero.Id).FragmentId;
        // The price is worked out from the hero as read above, still with the old halo, so it must
        // be settled before Wear stores the raised one.
        if (invitations.Length > 0) call.Player.TakeItem(invitations, Aureoles.Invitations(hero, star, call.Tables));
        Wear(call.Player, path, Aureoles.Raised(hero, call.Tables).GetSubJsonTree("aureole")!);
        call.Player.RefreshHero(uid);
        call.Player.Did("hero.halo", of: hero.Id);
    }

    [TesterCommand("setAureole")]
    private static void SetHalos(PlayerCall call)
    {
        foreach (string uid in call.Player.Keys("hero"))
        {
            // Without a level the command gives 1, and negative levels count as 0.
            Wear(call.Player, $"hero.{uid}", Aureoles.After(Math.Max(0, call.Body.GetInt("level", 1)), call.Tables));
            call.Player.RefreshHero(uid);
        }
    }

    private static void Wear(PlayerWriter player, string path, JsonTree halo)
    {
        // A halo without an id has no row to take an effect from. Nothing is written then, and
        // what the hero wore before stays.
        if (halo.GetString("id").Length == 0) return;
        player.Set($"{path}.aureole", halo);
        player.Set($"{path}.fx.aureole", LastingFx.Of(player.Tables.Need<AureoleRow>(halo.GetString("id"))));
    }
}

/// <summary>What is seen around a hero without an end: a row's effect, in the form in which heroes carry it.</summary>
internal static class LastingFx
{
    /// <summary>
    /// The effect record carries a time in ot, so an effect without end gets a moment far ahead.
    /// </summary>
    private static readonly DateTime s_never = new(2099, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    public static JsonTree Of(AureoleRow row) => Trees.Of(("id", row.FxId), ("ot", ServerClock.Text(s_never)));
}

/// <summary>Neighbours wear the halos of their day.</summary>
internal sealed class HalosOfNeighbours : NeighbourTrait
{
    public override void Equip(Neighbour neighbour, HeroRecord hero, RoadPlace place)
    {
        // Zero or fewer stars leave the neighbour's hero as he was.
        if (place.Whole("aureole") is not (> 0 and var stars)) return;
        JsonTree halo = Aureoles.After(stars, Tables);
        hero.Tree["aureole"] = halo;
        // This puts a new fx tree in place of the whole old one, where Wear sets a single entry
        // under it.
        hero.Tree["fx"] = Trees.Of(("aureole", LastingFx.Of(Tables.Need<AureoleRow>(halo.GetString("id")))));
    }
}
