namespace Dravo.Server.Features;

/// <summary>Pieces become whole things, each drawn from what the pieces belong to.</summary>
internal sealed class Crafting : Module
{
    private const int MostAtOnce = 100;

    [Endpoint("item_craft/combine")]
    private void Combine(PlayerCall call)
    {
        var (id, count) = (call.Body.GetString("item_id"), call.Body.GetInt("out_count"));
        Refusal.Unless(count is > 0 and <= MostAtOnce, "s_item_can_not_zero");
        JsonTree? row = call.Tables.Row("item", id);
        JsonTree? whole = call.Tables.Row("item_group", row?.GetString("compose_group") ?? "");
        Refusal.When(whole is null, "s_error_input");
        call.Player.TakeItem(id, checked(count * row!.GetInt("compose_need_count", 1)));
        call.Reply["item_list"] = call.Player.DrawItems(whole!, count);
    }
}
