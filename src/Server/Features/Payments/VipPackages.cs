/*
 * Sells the parcel of a VIP rank for diamonds, and a mark under "vip.package" keeps a player from
 * buying the same one twice.
 */
namespace Dravo.Server.Features;

/// <summary>The parcel of each VIP rank, once, for diamonds.</summary>
internal sealed class VipPackages : Module
{
    [Endpoint("vip/buyVipPackage")]
    private void Buy(PlayerCall call)
    {
        int level = call.Body.GetInt("vip_level");
        VipRow? row = call.Tables.Row<VipRow>(level);
        // A level without a row gives an empty list and is refused next, so the row exists from
        // there on.
        List<string> items = row?.PackageItemList ?? [];
        Refusal.Unless(items.Count > 0, "s_error_input");
        Refusal.Unless(call.Player.Int("vip_level") >= level, "s_vip_package_is_for_later");
        string path = $"vip.package.{level}";
        Refusal.When(call.Player.Has(path), "s_bought");
        call.Player.Pay("diamond", row!.PackageCurPrice);
        call.Player.Set(path, 1);
        call.Player.GiveItems(items);
        JsonTree rewards = Trees.Of(("item_list", items));
        if (row.PackageHeroId is { Length: > 0 } hero) rewards["hero"] = Inviting.Welcome(call.Player, hero);
        call.Reply["rewards"] = rewards;
    }
}
