/*
 * Turns pieces into whole things: the row of the piece names the group to draw from and how many
 * pieces each whole costs.
 */
namespace Dravo.Server.Features;

/// <summary>Pieces become whole things, each drawn from what the pieces belong to.</summary>
internal sealed class Crafting : Module
{
    [Endpoint("item_craft/combine")]
    private void Combine(PlayerCall call)
    {
        (string id, int count) = (call.Body.GetString("item_id"), call.Body.GetInt("out_count"));
        Refusal.Unless(count is > 0 and <= Sale.MostWholesAtOnce, "s_item_can_not_zero");
        ItemRow? row = call.Tables.Row<ItemRow>(id);
        ItemGroupRow? whole = call.Tables.Row<ItemGroupRow>(row?.ComposeGroup ?? "");
        Refusal.When(whole is null, "s_error_input");
        // At 20 pieces each, 3 wholes take 60; a product too large for an int throws instead of
        // wrapping.
        call.Player.TakeItem(id, checked(count * row!.ComposeNeedCount));
        call.Reply["item_list"] = call.Player.DrawItems(whole!, count);
    }
}
