using Dravo.Server.Accounts;

namespace Dravo.Server.Features;

/// <summary>
/// Heroes put on equipment, take it off and have it enchanted. A worn piece is a record in the hero's; it leaves the bag and comes
/// back with all that was done to it.
/// </summary>
internal sealed class HeroEquipment : Module
{
    private const int MostFoodAtOnce = 10_000;
    private static readonly string[] s_kept = ["enhance_level", "enhance_exp", "gem"];

    [Endpoint("equip/gear")]
    private void PutOn(PlayerCall call)
    {
        (string hero, int slot) = Slot(call);
        string item = RequireItem(call.Player, call.Body.GetString("item_uid"));
        ItemRow row = call.Tables.Need<ItemRow>(call.Player.Text($"{item}.id"));
        Refusal.Unless(Equipment.Categories(call.Player.Tree(hero)!, slot, call.Tables).Contains(row.Category), "s_error_input");
        Refusal.When(call.Player.Int($"{hero}.level") < row.LimitLevel, "s_equip_needs_level");
        ItemRecord piece = Piece(call.Player.Tree(item)!);
        call.Player.Remove(item);
        PutAway(call.Player, hero, slot);
        call.Player.Set($"{hero}.equip.{slot}", piece);
        call.Player.RefreshHero(call.Body.GetString("hero_uid"));
        call.Player.Did("hero.equip", of: row.Id);
    }

    [Endpoint("equip/remove")]
    private void TakeOff(PlayerCall call)
    {
        (string hero, int slot) = Slot(call);
        Refusal.Unless(PutAway(call.Player, hero, slot), "s_error_input");
        call.Player.RefreshHero(call.Body.GetString("hero_uid"));
    }

    /// <summary>Feeds energy items and spare equipment to a worn piece.</summary>
    [Endpoint("equip/enhance")]
    private void Enchant(PlayerCall call)
    {
        (string hero, int slot) = Slot(call);
        ItemRecord piece = call.Player.Tree($"{hero}.equip.{slot}") is { Count: > 0 } worn ? worn : throw new Refusal("s_error_input");
        ItemRow row = call.Tables.Need<ItemRow>(piece.Id);
        Refusal.When(row.Quality < Enchanting.LeastQuality, "s_error_input");
        Refusal.When(piece.EnhanceLevel >= Enchanting.HighestLevel(piece, call.Tables), "s_error_sequip_enchant_max_level");

        int energy = Feed(call);
        Refusal.When(energy == 0, "s_error_pls_select_enchant_items");
        (int money, int level, int gathered) = Enchanting.Add(piece, energy, call.Tables);
        call.Player.Pay("money", money);
        if (row.Category == Equipment.Armour)
            foreach ((string item, object? count) in Enchanting.Materials(piece, level, call.Tables)) call.Player.TakeItem(item, Convert.ToInt32(count));
        call.Player.Set($"{hero}.equip.{slot}.enhance_level", level);
        call.Player.Set($"{hero}.equip.{slot}.enhance_exp", gathered);
        call.Player.RefreshHero(call.Body.GetString("hero_uid"));
        call.Player.Did("equip.enchant", of: row.Id);
    }

    // Some heroes stay bare, so that there is something to do.
    public override void GrowSample(PlayerWriter player, SampleStage stage)
    {
        Wardrobe wardrobe = new Wardrobe(player.Tables);
        JsonTree step = QualitySteps.RowOf(Math.Min(QualitySteps.HighestLevel, stage.Place.Whole("quality")), player.Tables);
        foreach ((int number, string uid) in player.Keys("hero").Index())
        {
            if (number % 5 == 4) continue;
            JsonTree dressed = player.Tree($"hero.{uid}")!.CopyTrees();
            dressed["quality"] = step.GetInt("quality");
            dressed["sub_quality"] = step.GetInt("sub_quality");
            wardrobe.Dress(dressed, stage.Place, luck: 0);
            foreach (string part in Wardrobe.Parts)
                if (dressed.GetSubJsonTree(part) is { } gear) player.Set($"hero.{uid}.{part}", gear);
        }
    }

    /// <summary>Takes what was sent out of the bag and tells how much energy it gave.</summary>
    private static int Feed(PlayerCall call)
    {
        RequestBody food = call.Body.GetSubJsonTree("items");
        long energy = 0L;
        // Each spare piece has a name of its own, and somebody who throws nothing away has hundreds.
        foreach (string uid in food.GetKeys(MostFoodAtOnce))
        {
            int count = food.GetInt(uid);
            Refusal.Unless(count is >= 0 and <= MostFoodAtOnce, "s_error_input");
            if (count == 0) continue;
            JsonTree eaten = call.Player.Tree(RequireItem(call.Player, uid))!;
            Refusal.Unless(Enchanting.IsFood(call.Tables.Need<ItemRow>(eaten.GetString("id"))), "s_error_input");
            energy += (long)count * Enchanting.EnergyOf(eaten, call.Tables);
            call.Player.UseUp(uid, count);
        }
        return (int)Math.Min(energy, int.MaxValue);
    }

    private static (string Hero, int Slot) Slot(PlayerCall call)
    {
        int slot = call.Body.GetInt("slot_id");
        Refusal.Unless(slot is >= 1 and <= Equipment.Slots, "s_error_input");
        return (call.Player.RequireHero(call.Body.GetString("hero_uid")), slot);
    }

    private static string RequireItem(PlayerWriter player, string uid)
    {
        Refusal.Unless(uid.Length > 0 && !uid.Contains('.') && player.Tree($"items.{uid}") is { Count: > 0 }, "s_error_no_enough_items");
        return $"items.{uid}";
    }

    /// <summary>Brings a worn piece back into the bag; false when the slot was empty.</summary>
    private static bool PutAway(PlayerWriter player, string hero, int slot)
    {
        string path = $"{hero}.equip.{slot}";
        if (player.Tree(path) is not { Count: > 0 } worn) return false;
        ItemRecord item = Piece(worn);
        item.Tree["count"] = 1;
        if (item.Uid.Length == 0) item.Tree["uid"] = $"i{Secrets.NewReadable(9)}";
        player.Set($"items.{item.Uid}", item);
        // The client must get the next piece as a new record.
        player.Remove(path);
        return true;
    }

    private static JsonTree Piece(JsonTree record)
    {
        ItemRecord piece = Trees.Of(("uid", record.GetString("uid")), ("id", record.GetString("id")));
        foreach (string key in s_kept)
            if (record.HaveOwnValue(key)) piece.Tree[key] = record[key] is JsonTree tree ? tree.CopyTrees() : record[key];
        return piece;
    }
}
