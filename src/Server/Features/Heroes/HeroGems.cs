/*
 * Fills, empties and improves the gem slots of heroes. A slot holds only the gem's item id, and
 * empty text means that it is free. Requests name the hero by hero_id, which FindHero turns into
 * the uid that the paths use. Setting moves a gem from the bag to the slot, taking out brings it
 * back for money, and improving turns several lower gems into one better. RefreshHero follows the
 * writes.
 */
namespace Dravo.Server.Features;

/// <summary>Gems are set, taken out and made into better ones.</summary>
internal sealed class HeroGems : Module
{
    [Endpoint("gem/loadGem")]
    private void Set(PlayerCall call)
    {
        (string uid, string path) = Slot(call);
        HeroRecord hero = call.Player.Tree($"hero.{uid}")!;
        string group = call.Body.GetString("slot_group");
        // Setting does not swap: a filled slot is refused, and its gem has to be taken out first.
        Refusal.Unless(Gems.IsOpen(hero, group, call.Body.GetInt("index"), call.Tables) && call.Player.Text(path).Length == 0, "s_error_input");
        ItemRow? gem = call.Tables.Row<ItemRow>(call.Body.GetString("gem_id"));
        // An unknown gem_id gives null and ends here, so the lines below may use the gem without a
        // check.
        Refusal.Unless(gem is not null && Gems.Fits(hero, group, gem, call.Tables), "s_error_input");
        Refusal.Unless(Gems.IsReadyFor(hero, gem!.Quality, call.Tables), "s_gem_needs_better_hero");
        call.Player.TakeItem(gem.Id, 1);
        call.Player.Set(path, gem.Id);
        call.Player.RefreshHero(uid);
        call.Player.Did("gem.set", of: gem.Id);
    }

    [Endpoint("gem/unloadGem")]
    private void TakeOut(PlayerCall call)
    {
        (string uid, string path) = Slot(call);
        string gem = call.Player.Text(path);
        Refusal.When(gem.Length == 0, "s_error_input");
        call.Player.Pay("money", call.Tables.Need<ItemRow>(gem).UninstallNeedMoney);
        // Empty text frees the slot, as Set tests the length before it fills one.
        call.Player.Set(path, "");
        call.Player.GiveItem(gem, 1);
        call.Player.RefreshHero(uid);
    }

    /// <summary>The gem in the slot asked about becomes the new one, else another that the hero wears, if the bag has too few without it.</summary>
    [Endpoint("gem/upgradeGem")]
    private void Improve(PlayerCall call)
    {
        string uid = call.Player.FindHero(call.Body.GetString("hero_id")) ?? throw new Refusal("s_error_input");
        ItemRow? target = call.Tables.Row<ItemRow>(call.Body.GetString("target_gem_id"));
        Refusal.Unless(target?.Type == Gems.ItemType && Gems.Below(target).Length > 0, "s_error_input");
        Refusal.Unless(Gems.IsReadyFor(call.Player.Tree($"hero.{uid}")!, target!.Quality, call.Tables), "s_gem_needs_better_hero");
        (string made, string below, int need) = (target.Id, Gems.Below(target), Gems.NeededCount(call.Tables));
        (string group, int slot) = (call.Body.GetString("slot_group"), call.Body.GetInt("gem_slot"));
        string? place = Gems.PlaceOf(call.Player.Tree($"hero.{uid}")!, group, slot, below);
        // With need 4 and 4 lower gems in the bag, a gem worn in another slot is left alone: 4 are
        // taken and the new gem goes to the bag. With 3 in the bag that worn gem is used up too.
        // The slot asked about is used whatever the bag holds.
        if (place != Gems.PathOf(group, slot) && call.Player.CountItem(below) >= need) place = null;
        // The worn gem counts as one of those needed; it is overwritten below, not taken from the
        // bag.
        call.Player.TakeItem(below, place is null ? need : need - 1);
        foreach (string resource in (string[])["money", "wood", "water", "crystal"]) call.Player.Pay(resource, target.Tree.GetInt($"need_{resource}"));
        if (place is not null) call.Player.Set($"hero.{uid}.{place}", made);
        else call.Player.GiveItem(made, 1);
        call.Player.RefreshHero(uid);
        call.Player.Did("gem.make", of: made);
        call.Reply["item_list"] = new List<string> { made, "1" };
    }

    /// <summary>
    /// Hero is the bare uid, for RefreshHero, while Path is the full path of the gem slot.
    /// </summary>
    private static (string Hero, string Path) Slot(PlayerCall call)
    {
        string uid = call.Player.FindHero(call.Body.GetString("hero_id")) ?? throw new Refusal("s_error_input");
        string path = Gems.PathOf(call.Body.GetString("slot_group"), call.Body.GetInt("index")) ?? throw new Refusal("s_error_input");
        return (uid, $"hero.{uid}.{path}");
    }
}
