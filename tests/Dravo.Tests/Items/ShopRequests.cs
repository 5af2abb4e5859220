/*
 * Lists shop, lottery, exchange, combining and jackpot requests as data for RequestCases: gifts,
 * requests with the error code they should bring, and requests without one. The order within
 * Orders matters, since some requests prepare the ground for later ones.
 */
namespace Dravo.Tests.Items;

internal sealed class ShopRequests : RequestCases
{
    /// <summary>
    /// Combining two from "piece_star" uses 40 of these 60, and the tickets become tries for the
    /// jackpot.
    /// </summary>
    public override IEnumerable<(string Item, int Count)> Gifts => [("5019", 5000), ("5021", 30), ("piece_star", 60), ("ticket_luck", 2)];

    /// <summary>
    /// Several cases need a player without the gifts: one combined star is too much and there is no
    /// try for the pot. The shop and the mall named in a request must belong together. "1.items" is
    /// refused because ids become parts of dotted paths such as "vip_shop.package.1", where it
    /// would point inside a package. Ten at once can't be free, even for lottery 10, which does
    /// have free single draws.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("shop/openShop", [("mall", "nowhere")], Input),
        ("shop/openShop", [("mall", "king")], "s_shop_closed"),
        ("shop/buyItem", [("mall", "goblin"), ("shop_id", "king"), ("item_id", "5021"), ("count", 1)], Input),
        ("shop/buyItem", [("mall", "honor"), ("shop_id", "goblin"), ("item_id", "5021"), ("count", 1)], Input),
        ("shop/restock", [("shop_id", "king")], Input),
        ("vip_shop/buy", [("package_id", "1")], Input),
        ("vip_shop/buy", [("package_id", "1.items")], Input),
        ("res_exchange/exchange", [("id", "1-1")], "s_feature_no_open"),
        ("res_exchange/lockPackage", [("id", "1-1")], "s_feature_no_open"),
        ("res_exchange/unlockPackage", [("id", "1-1")], "s_feature_no_open"),
        ("lottery/drop", [("lottery_id", "10"), ("consec_ten", true), ("free", true)], Input),
        ("lottery/drop", [("lottery_id", "4"), ("free", true)], "s_lottery_not_free"),
        ("lottery/drop", [("lottery_id", "2"), ("consec_ten", true)], "s_error_no_enough_diamond"),
        ("lottery/drop", [("lottery_id", "11")], Input),
        ("item/oneKeyCompound", [("item_id", "5004")], "s_not_enough_items"),
        ("item_craft/combine", [("item_id", "piece_star"), ("out_count", 1)], TooFew),
        ("item_craft/combine", [("item_id", "piece_star"), ("out_count", -1)], "s_item_can_not_zero"),
        ("item_craft/combine", [("item_id", "5060"), ("out_count", 1)], Input),
        ("jackpot/luckDraw", [("count", 1)], "s_luck_chance_times_no_enough"),
    ];

    /// <summary>
    /// The goblin's shop is opened before it is restocked, and refreshLuckData comes before
    /// luckDraw because it turns tickets into tries. Lottery 10 and lottery 2 are each drawn both
    /// free and as a ten.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) =>
    [
        ("shop/openShop", [("mall", "goblin")]),
        ("shop/restock", [("shop_id", "goblin")]),
        ("lottery/drop", [("lottery_id", "10"), ("consec_ten", true), ("free", false)]),
        ("lottery/drop", [("lottery_id", "10"), ("free", true)]),
        ("lottery/drop", [("lottery_id", "2"), ("free", true)]),
        ("lottery/drop", [("lottery_id", "2"), ("consec_ten", true)]),
        ("lottery/drop", [("lottery_id", "4"), ("free", false)]),
        ("item_craft/combine", [("item_id", "piece_star"), ("out_count", 2)]),
        ("jackpot/refreshLuckData", [("count", 1)]),
        ("jackpot/luckDraw", [("count", 1)]),
    ];
}
