/*
 * Rolls random changes to a hero's attack and defences and keeps those that meet the player's
 * conditions. Rehearse works on a copy of the values: Roll makes a change within the bounds,
 * IsWanted judges it, and a wanted one enters the copy at once, so that the next roll starts from
 * there. The last unwanted change waits under xilian.prop_temp, by hero uid, until Keep applies it
 * or a later one replaces it. Payment and writes come after the loop, for the rolls really made.
 */
namespace Dravo.Server.Features;

/// <summary>Rehearsals of heroes: chance decides, the player's conditions keep what he asked for.</summary>
internal sealed class HeroRehearsals : Module
{
    /// <summary>
    /// Holds at most one change for each hero. An empty tree there means that nothing waits.
    /// </summary>
    private const string Waiting = "xilian.prop_temp";
    private const string Feature = "RefineUI";

    /// <summary>Defences move by less than attack.</summary>
    private const float DefenceShare = 0.4f;

    /// <summary>How far attack falls and rises in the lowest band, by grade.</summary>
    private static readonly (int Least, int Most)[] s_rolls = [(-2, 3), (-1, 4), (0, 5)];

    /// <summary>
    /// The client sends these as text. Attack and the two defences stand in the order of
    /// Rehearsals.Properties, on which IsWanted relies. None is accepted as input but never
    /// fulfilled, so with it no roll is kept.
    /// </summary>
    private enum Condition { None = 0, All = 1, Attack = 2, PhysicalDefence = 3, MagicalDefence = 4 }

    public override void Prepare(PlayerWriter player) => player.SetMissing(Waiting, new JsonTree());

    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        foreach (string uid in player.Keys("hero"))
        {
            if (Rehearsals.BandOf(player.Int($"hero.{uid}.level"), player.Tables) is not { } band) continue;
            // Half of the most allowed, so that the sample hero has room to move both ways.
            foreach (string name in Rehearsals.Properties) player.Set($"hero.{uid}.xilian.{name}", Rehearsals.MostOf(band, name) / 2);
            player.Set($"{Waiting}.{uid}", Trees.Of(("attack", 2), ("physical_defense", -1), ("magical_defense", 1)));
        }
    }

    [Endpoint("xilian/xilian")]
    private void Rehearse(PlayerCall call)
    {
        string uid = call.Body.GetString("hero_uid");
        string path = call.Player.RequireHero(uid);
        call.Player.RequireFeature(Feature);
        XilianLimitRow band = Rehearsals.BandOf(call.Player.Int($"{path}.level"), call.Tables) ?? throw new Refusal("s_refine_too_young");
        int number = call.Body.GetInt("type");
        XilianRow? grade = call.Tables.Row<XilianRow>(number);
        // The number also picks the entry of s_rolls, so a row in the table is not enough: it must
        // lie from 1 to the length of that array.
        Refusal.Unless(grade is not null && number >= 1 && number <= s_rolls.Length, "s_error_input");
        int times = call.Body.GetInt("times");
        Refusal.Unless(times == 1 || call.Tables.Misc.RefineTimeSwitch.Contains(times), "s_error_input");
        // Enum.TryParse also takes bare numbers, even those without a name, such as 9. IsDefined
        // refuses these.
        List<Condition> conditions = [.. call.Body.GetStringList("save_condition").Select(static text => Enum.TryParse(text, out Condition one) && Enum.IsDefined(one) ? one : throw new Refusal("s_error_input"))];
        JsonTree kept = Kept(call.Player, path);
        Refusal.When(Rehearsals.IsComplete(kept, band), "s_renifne_max_prop");

        string currency = grade!.Currency == 1 ? "money" : "diamond";
        // Diamonds must do for all that was asked for; with coins it is as many as the purse allows, at least one.
        Refusal.When(currency == "diamond" && Rehearsals.Price(grade, band, times) > call.Player.Int(currency), "s_error_no_enough_diamond");
        times = Rehearsals.Affordable(grade, band, times, call.Player.Int(currency));
        List<object?> record = [];
        JsonTree? waiting = null;
        int tried = 0;
        // Stops early once nothing is left to gain. If 10 were asked for and the hero is complete
        // after 4, tried is 4, and only 4 are paid and told as a deed.
        for (; tried < times && !Rehearsals.IsComplete(kept, band); tried++)
        {
            JsonTree change = Roll(s_rolls[number - 1], kept, band);
            bool isKept = IsWanted(conditions, change, kept, band);
            // The entry holds the tree from before the change, so Rehearsals.Changed must return a
            // new tree and leave its argument alone. Roll needs this too.
            record.Add(Trees.Of(("origin", kept), ("xilian", change), ("is_save", isKept)));
            if (isKept) kept = Rehearsals.Changed(kept, change, band);
            else waiting = change;
        }
        call.Player.Pay(currency, Rehearsals.Price(grade, band, tried));
        call.Player.Set($"{path}.xilian", kept);
        // If all rolls were kept, a change waiting from an earlier request stays where it is.
        if (waiting is not null) call.Player.Set($"{Waiting}.{uid}", waiting);
        call.Player.RefreshHero(uid);
        call.Player.Did("hero.rehearse", tried);
        call.Reply["record"] = record;
    }

    [Endpoint("xilian/saveXilian")]
    private void Keep(PlayerCall call)
    {
        string uid = call.Body.GetString("hero_uid");
        string path = call.Player.RequireHero(uid);
        JsonTree waiting = call.Player.Tree($"{Waiting}.{uid}") ?? throw new Refusal("s_refine_nothing_waits");
        // Keep leaves an empty tree behind, so a second save of the same change ends here.
        Refusal.When(waiting.Count == 0, "s_refine_nothing_waits");
        call.Player.Set($"{path}.xilian", Rehearsals.Raised(call.Player.Tree(path)!, waiting, call.Tables).GetSubJsonTree("xilian")!);
        call.Player.Set($"{Waiting}.{uid}", new JsonTree());
        call.Player.RefreshHero(uid);
    }

    /// <summary>
    /// Copies the values into a new tree with an entry for each property, so the loop can change
    /// them without touching the player's record before the payment.
    /// </summary>
    private static JsonTree Kept(PlayerWriter player, string path)
    {
        JsonTree kept = new JsonTree();
        foreach (string name in Rehearsals.Properties) kept.SetInt(name, player.Int($"{path}.xilian.{name}"));
        return kept;
    }

    private JsonTree Roll((int Least, int Most) range, JsonTree kept, XilianLimitRow band)
    {
        JsonTree change = new JsonTree();
        foreach (string name in Rehearsals.Properties)
        {
            // Both ends of the range can come up: from -2 to 3 there are 6 outcomes. The band's id
            // is the factor, so in band 2 the same range gives -4 to 6 in steps of 2. The id must
            // therefore be a whole number.
            int roll = (range.Least + World.Dice.Below(range.Most - range.Least + 1)) * int.Parse(band.Id);
            // Each property has its own roll. For a defence, 3 becomes 1.2 and so 1, while 1
            // becomes 0.4 and so 0.
            change.SetInt(name, name == "attack" ? roll : (int)Math.Round(roll * DefenceShare));
        }
        // What the bounds cut off is never shown.
        JsonTree after = Rehearsals.Changed(kept, change, band);
        // With 98 kept, a bound of 100 and a roll of 5, the change is told as 2. At the bound it
        // is 0, which IsWanted counts as good enough.
        foreach (string name in Rehearsals.Properties) change.SetInt(name, after.GetInt(name) - kept.GetInt(name));
        return change;
    }

    private static bool IsWanted(List<Condition> conditions, JsonTree change, JsonTree kept, XilianLimitRow band)
    {
        // All conditions must hold together. Without any, nothing is kept by itself and the last
        // change waits for the player to save it.
        return conditions.Count > 0 && conditions.TrueForAll(condition => condition switch
        {
            Condition.All => Rehearsals.Properties.All(Rises),
            Condition.Attack => Rises(Rehearsals.Properties[0]),
            Condition.PhysicalDefence => Rises(Rehearsals.Properties[1]),
            Condition.MagicalDefence => Rises(Rehearsals.Properties[2]),
            _ => false,
        });

        // What has come to its end cannot rise, and must not keep the others from rising.
        bool Rises(string name) => change.GetInt(name) > 0 || (change.GetInt(name) == 0 && kept.GetInt(name) >= Rehearsals.MostOf(band, name));
    }
}
