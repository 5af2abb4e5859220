/*
 * Lists item and vip requests as data for RequestCases: what a player is given, requests paired
 * with the error code they should bring, and requests without one. The cases don't depend on the
 * hero passed in.
 */
namespace Dravo.Tests.Items;

internal sealed class ItemRequests : RequestCases
{
    public override IEnumerable<(string Item, int Count)> Gifts => [("5019", 4500), ("chest_wood", 9), ("5060", 9)];

    /// <summary>
    /// The TooFew cases ask for a single piece of things that Gifts hands out by nines, so they
    /// count on a player without the gifts. Zero and negative counts share one code, while
    /// int.MaxValue must end as too few and not overflow on the way.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("item/saleItem", Item("5060", 1), TooFew),
        ("item/saleItem", Item("5060", int.MaxValue), TooFew),
        ("item/saleItem", Item("5060", 0), "s_item_can_not_zero"),
        ("item/saleItem", Item("5020", 1), Input),
        ("item/saleItem", Item("invite_bear_warden", 1), Input),
        ("item/openRandomBox", Item("chest_wood", 1), TooFew),
        ("item/openRandomBox", Item("chest_wood", -3), "s_item_can_not_zero"),
        ("item/openRandomBox", Item("5020", 1), Input),
        ("item/openRewardBox", [("item_id", "chest_gem"), ("select_id", "GATK3")], TooFew),
        ("item/compound", [("item_id", "5004")], "s_not_enough_items"),
        ("item/useActorExpMultiItem", [("item_id", "5020")], Input),
        ("vip/buySkillPoints", [], "s_skill_points_full"),
        ("vip/buyEnergy", [], "s_buy_times_used_up"),
        ("vip/buyWarHornTimes", [], "s_buy_times_used_up"),
    ];

    /// <summary>
    /// The counts stay below the gifts: two of nine are sold, two of nine chests opened.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) =>
    [
        ("vip/buyStamina", []),
        ("vip/buyMoney", []),
        ("vip/buyWood", []),
        ("vip/buyWater", []),
        ("vip/buyCrystal", []),
        ("item/saleItem", Item("5060", 2)),
        ("item/openRandomBox", Item("chest_wood", 2)),
    ];
}
