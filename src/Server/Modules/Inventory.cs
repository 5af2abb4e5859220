/*
 * Sells items and makes them from recipes, both read from the item table. A sale takes the pieces,
 * then pays for them. Making works depth first: a part that runs short is made by the same method
 * before it is used up.
 */
using Dravo.Rules;

namespace Dravo.Server.Modules;

/// <summary>Items are made, sold and opened.</summary>
internal sealed class Inventory : Module
{
    private static readonly string[] SaleAmounts = ["money", "diamond", "stamina", "energy", "wood", "water", "crystal"];

    public override void Prepare(PlayerCall call) => call.Player.SetMissing("items", new JsonTree());

    [Endpoint("item/saleItem")]
    private void Sell(PlayerCall call)
    {
        var (id, count) = (call.Body.GetString("item_id"), call.Body.GetInt("count", 0));
        Refusal.When(count <= 0, "s_item_can_not_zero");
        var row = call.Tables.Row("item", id);
        Refusal.Unless(row is not null && row.GetBool("can_sale", false), "s_error_input");
        call.TakeItem(id, count);
        // The row holds the yield of one piece: 50 money at a count of 3 adds 150. An overflow
        // throws instead of wrapping.
        foreach (var amount in SaleAmounts)
            if (row!.GetInt($"sale_get_{amount}", 0) is > 0 and var each) call.Player.Add(amount, checked(each * count));
        foreach (var (item, each) in PlayerCall.Pairs(row!.GetStringList("sale_get_item"))) call.GiveItem(item, checked(each * count));
    }

    /// <summary>Makes one item; parts that are missing but can be made are made on the way.</summary>
    [Endpoint("item/compound")]
    private void Compound(PlayerCall call) => Make(call, call.Body.GetString("item_id"), []);

    private static void Make(PlayerCall call, string id, HashSet<string> making)
    {
        var row = call.Tables.Row("item", id);
        // An item without row or recipe gives an empty list, so a missing raw part ends in the
        // refusal below.
        var needs = row?.GetStringList("need_item") ?? [];
        // A recipe that leads back to itself could never be finished.
        Refusal.Unless(needs.Count > 0 && making.Add(id), "s_not_enough_items");
        foreach (var (part, count) in PlayerCall.Pairs(needs))
        {
            while (call.CountItem(part) < count) Make(call, part, making);
            // Taken at once, so that making the next part can't use these up.
            call.TakeItem(part, count);
        }
        // Only the chain in progress is barred; the loop above may need the same part made twice.
        making.Remove(id);
        call.Pay("money", row!.GetInt("need_money", 0));
        call.GiveItem(id, 1);
    }
}
