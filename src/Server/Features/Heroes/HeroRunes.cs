/*
 * Makes runes from dust and money, fits them into heroes, takes them out for money and grinds them
 * to dust. In the bag a rune is a counted item, while a fitted one is only an id in the hero's
 * slot. Slot, Rune and Count read the request for the handlers. Fit and TakeOut change a hero and
 * so end with a refresh or a deed after it; Make and Grind leave heroes alone.
 */
namespace Dravo.Server.Features;

/// <summary>Runes are made, fitted into heroes, taken out and ground to dust again.</summary>
internal sealed class HeroRunes : Module
{
    private const int MostAtOnce = 100_000;

    /// <summary>The new rune swallows the one below it.</summary>
    [Endpoint("rune/install")]
    private void Fit(PlayerCall call)
    {
        call.Player.RequireFeature("RuneUI");
        (string uid, int slot) = Slot(call);
        HeroRecord hero = call.Player.Tree($"hero.{uid}")!;
        ItemRow rune = Rune(call);
        // Fits also gets the rune now in the slot, or null for an empty one, since the new rune
        // may have to follow on it.
        Refusal.Unless(Runes.IsOpen(hero, slot, call.Tables) && Runes.Fits(slot, Runes.In(hero, slot, call.Tables), rune, call.Tables), "s_error_input");
        call.Player.TakeItem(rune.Id, 1);
        // Overwrites the id of the rune below, which does not go back to the bag.
        call.Player.Set($"hero.{uid}.rune.slots.{slot}.rune_id", rune.Id);
        call.Player.RefreshHero(uid);
        call.Player.Did("rune.fit", of: rune.Id);
    }

    [Endpoint("rune/uninstall")]
    private void TakeOut(PlayerCall call)
    {
        (string uid, int slot) = Slot(call);
        // An empty slot gives null and is refused before any money is taken.
        ItemRow rune = Runes.In(call.Player.Tree($"hero.{uid}")!, slot, call.Tables) ?? throw new Refusal("s_error_input");
        call.Player.Pay("money", rune.UninstallNeedMoney);
        call.Player.Remove($"hero.{uid}.rune.slots.{slot}");
        call.Player.GiveItem(rune.Id, 1);
        call.Player.RefreshHero(uid);
    }

    [Endpoint("rune/akeyCompose")]
    private void Make(PlayerCall call)
    {
        call.Player.RequireFeature("RuneUI");
        (ItemRow rune, int count) = (Rune(call), Count(call));
        // Count allows up to 100,000, and 30,000 dust for each would make 3,000,000,000, more than
        // an int holds. checked then throws, where a plain product could wrap round to a negative
        // price.
        call.Player.TakeItem(Runes.Dust, checked(rune.ComposeNeedCrystal * count));
        call.Player.Pay("money", checked(rune.ComposeNeedMoney * count));
        call.Player.GiveItem(rune.Id, count);
        call.Player.Did("rune.make", count, rune.Id);
    }

    [Endpoint("rune/akeyDecompose")]
    private void Grind(PlayerCall call)
    {
        (ItemRow rune, int count) = (Rune(call), Count(call));
        call.Player.TakeItem(rune.Id, count);
        // The product is checked here as well, so that too large a yield ends in an exception and
        // not in a wrong amount of dust.
        call.Player.GiveItem(Runes.Dust, checked(rune.DecomposeCrystal * count));
    }

    private static ItemRow Rune(PlayerCall call)
    {
        ItemRow? row = call.Tables.Row<ItemRow>(call.Body.GetString("rune_id"));
        // An id without a row and an item that is no rune are refused alike.
        return row?.Type == Runes.ItemType ? row : throw new Refusal("s_error_input");
    }

    private static int Count(PlayerCall call)
    {
        int count = call.Body.GetInt("count");
        Refusal.Unless(count is >= 1 and <= MostAtOnce, "s_error_input");
        return count;
    }

    /// <summary>
    /// The slot number is passed on as sent. Fit leaves it to Runes.IsOpen to judge, and TakeOut
    /// refuses where Runes.In finds no rune.
    /// </summary>
    private static (string Hero, int Slot) Slot(PlayerCall call) =>
        (call.Player.FindHero(call.Body.GetString("hero_id")) ?? throw new Refusal("s_error_input"), call.Body.GetInt("slot_id"));
}
