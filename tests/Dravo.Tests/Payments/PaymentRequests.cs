/*
 * Lists payment, activity, advertisement and rank requests that a player isn't entitled to, each
 * with the answer the server has to give.
 */
namespace Dravo.Tests.Payments;

internal sealed class PaymentRequests : RequestCases
{
    /// <summary>
    /// Each case is a path, its body and the expected code; the hero plays no part here. Rank
    /// package 1 exists but is too early, while 0 is no valid rank and counts as bad input.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        // Nobody has paid anything.
        ("pay/queryOrderResult", [], "s_pay_nothing_yet"),
        ("payMgr/createEmptyOrder", [("order", JsonTree.Create("c_order_id", "somebody_c-1-1", "recharge_id", "diamonds_60"))], Input),
        ("payMgr/getAlipayOrder", [("order_id", "somebody_c-1-1"), ("recharge_id", "diamonds_60")], Input),
        ("pay/start_pay", [("sku", JsonTree.Create("id", "diamonds_for_all"))], Input),
        ("activity/getActivity", [("id", "nothing")], "s_activity_is_over"),
        ("ad/play_ad_over", [("error", "ok")], "s_film_not_seen"),
        ("vip/buyVipPackage", [("vip_level", 1)], "s_vip_package_is_for_later"),
        ("vip/buyVipPackage", [("vip_level", 0)], Input),
    ];
}
