/*
 * Answers the requests that use up items: selling, compounding, opening boxes and chests, and
 * learning. The handlers refuse what doesn't fit, take the items and any price from the player,
 * and only then give him what they bring. What may be sold, opened or learned from is read from
 * the item's row, while Recipe works out the parts and the money for compounding. Opening a box or
 * a chest is also reported as the deed item.open.
 */
namespace Dravo.Server.Features;

/// <summary>Items are made, sold and opened.</summary>
internal sealed class Inventory : Module
{
    /// <summary>Sub-type of the items that give the player experience.</summary>
    public const string ExperienceCard = "8";

    public override void Prepare(PlayerWriter player) => player.SetMissing("items", new JsonTree());

    [Endpoint("item/saleItem")]
    private void Sell(PlayerCall call)
    {
        (string id, int count) = (call.Body.GetString("item_id"), call.Body.GetInt("count"));
        // The count multiplies both what is taken and what is paid, so it has to be at least 1.
        Refusal.When(count <= 0, "s_item_can_not_zero");
        ItemRow? row = call.Tables.Row<ItemRow>(id);
        Refusal.Unless(row is not null && row.CanSale, "s_error_input");
        call.Player.TakeItem(id, count);
        // The fields are found by name, and a missing one counts as 0 and pays nothing. At 50
        // apiece, 3 items bring 150.
        foreach (string amount in Sale.Amounts)
            if (row!.Tree.GetInt($"sale_get_{amount}", 0) is > 0 and var each) call.Player.Add(amount, checked(each * count));
        foreach ((string item, int each) in Bag.Pairs(row!.SaleGetItem)) call.Player.GiveItem(item, checked(each * count));
    }

    /// <summary>Makes one item; parts that are missing but can be made are made on the way.</summary>
    [Endpoint("item/compound")]
    private void Compound(PlayerCall call)
    {
        string id = call.Body.GetString("item_id");
        // The recipe is worked out against what the player holds, and having none is refused
        // before any part is taken.
        Recipe recipe = Recipe.Of(id, call.Player.CountItem, call.Tables) ?? throw new Refusal("s_not_enough_items");
        foreach ((string part, int count) in recipe.Parts) call.Player.TakeItem(part, count);
        call.Player.Pay("money", recipe.Money);
        call.Player.GiveItem(id, 1);
    }

    /// <summary>
    /// Compound already makes missing parts on the way, so the same code serves here, and one
    /// request makes one item.
    /// </summary>
    [Endpoint("item/oneKeyCompound")]
    private void CompoundAll(PlayerCall call) => Compound(call);

    /// <summary>Opens boxes; each holds one thing drawn from its group.</summary>
    [Endpoint("item/openRandomBox")]
    private void OpenBoxes(PlayerCall call)
    {
        (string id, int count) = (call.Body.GetString("item_id"), call.Body.GetInt("count", 1));
        // A request without a count opens one box; the upper limit bounds the draws of a single
        // request.
        Refusal.Unless(count is > 0 and <= Sale.MostBoxesAtOnce, "s_item_can_not_zero");
        ItemGroupRow? group = call.Tables.Row<ItemGroupRow>(call.Tables.Row<ItemRow>(id)?.IgBox ?? "");
        Refusal.When(group is null, "s_error_input");
        call.Player.TakeItem(id, count);
        call.Reply["item_list"] = call.Player.DrawItems(group!, count);
        call.Player.Did("item.open", count, id);
    }

    /// <summary>Opens a chest from which the player takes one thing of his choice.</summary>
    [Endpoint("item/openRewardBox")]
    private void OpenChest(PlayerCall call)
    {
        string id = call.Body.GetString("item_id");
        ItemRow? row = call.Tables.Row<ItemRow>(id);
        (string Id, int Count) choice = Bag.Pairs(row?.SpecialBoxItem ?? []).FirstOrDefault(one => one.Id == call.Body.GetString("select_id"));
        // The Id is null if the item has no row, if it is no chest, or if the choice isn't in it.
        // Past this line the row is therefore known to exist.
        Refusal.When(choice.Id is null, "s_error_input");
        call.Player.TakeItem(id, 1);
        call.Player.Pay("diamond", row!.SpecialBoxDiamond);
        call.Player.GiveItem(choice.Id!, choice.Count);
        call.Player.Did("item.open", of: id);
    }

    /// <summary>Advice brings experience at once; a double sandwich doubles what is won for a while.</summary>
    [Endpoint("item/useActorExpMultiItem")]
    private void Learn(PlayerCall call)
    {
        string id = call.Body.GetString("item_id");
        ItemRow? row = call.Tables.Row<ItemRow>(id);
        (int experience, int minutes) = (row?.Exp ?? 0, row?.Mins ?? 0);
        // The double item is known by its id and needs minutes; anything else must be an
        // ExperienceCard that has experience.
        bool isDouble = id == call.Tables.Misc.DoubleExpItemId && minutes > 0;
        Refusal.Unless(isDouble || (row?.SubType == ExperienceCard && experience > 0), "s_error_input");
        // Asked before the item is taken, so that at the highest level neither kind is used up.
        Refusal.When(call.Player.Int("level") >= call.Tables.Misc.ActorMaxLevel, "s_nothing_left_to_learn");
        call.Player.TakeItem(id, 1);
        if (isDouble) call.Player.DoubleExperience(TimeSpan.FromMinutes(minutes));
        else call.Player.GainExperience(experience);
    }
}
