/*
 * Supplies RequestCases with the town's requests: what a player is given, what must be refused and
 * with which message, and what is ordered properly. The gifts and the orders belong together,
 * since the orders spend what the gifts hand out.
 */
using Dravo.Server;

namespace Dravo.Tests.City;

internal sealed class TownRequests : RequestCases
{
    private const string Closed = "s_feature_no_open";

    /// <summary>Opens the castle.</summary>
    public override IEnumerable<(string Item, int Count)> Gifts => [("EXP", 9000), ("5051", 3), ("5022", 2), ("brew_herb", 2)];

    /// <summary>
    /// Most of these are refused because the feature is still closed; the others name something
    /// that is not there, is not ready or is out of range. The hero passed in is used wherever a
    /// request needs one.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        .. TownBuilding.All.Select(static building => (EndpointPath(building.UpgradeUrl), ((string, object?)[])[], Closed)),
        ("speed_up/speedUp", [("speed_up_type", 9)], Input),
        ("altar/startHeal", [("produceCount", 1), ("hero_uids", new List<string> { hero })], Closed),
        ("town/updateCollegeSkill", [("skill_id", "1000")], Closed),
        ("town/resetCollegeSkill", [], "s_college_nothing_learned"),
        ("town/updateTownDefenseTeam", [("team", Trees.Of((hero, new JsonTree())))], Closed),
        ("war_temple/upgradeWarTempleSkill", [("skill_id", "1001")], Closed),
        ("prison/torture", [("hero_uid", hero)], "s_guest_has_left"),
        ("prison/releaseHero", [("hero_uid", "")], "s_guest_has_left"),
        ("alchemy/openAlchemyBox", [("slot_id", 1), ("item_id", "brew_herb")], Closed),
        ("alchemy/getAlchemyBox", [("slot_id", 1)], "s_alchemy_not_ready"),
        ("alchemy/getAlchemyBox", [("slot_id", 3)], Input),
        ("castle/buyProtect", [], Closed),
        ("castle/getCastleDetailInfo", [("castle_uid", "nobody")], "s_player_gone"),
    ];

    /// <summary>
    /// These fit the gifts: three of item 5051 are used up in one go, and brew_herb goes into the
    /// kettle.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) =>
    [
        ("nature_temple/upgradeNatureTemple", []),
        ("town/updateStoreLevel", []),
        ("speed_up/speedUp", [("speed_up_type", 1), ("cost_type", 1), ("params", Trees.Of(("item_id", "5051"), ("item_count", 3)))]),
        ("nature_temple/speedUpUpgrade", [("diamond", 0)]),
        ("town/updateTownDefenseTeam", [("team", Trees.Of((hero, new JsonTree())))]),
        ("war_temple/upgradeWarTempleSkill", [("skill_id", "1001")]),
        ("alchemy/openAlchemyBox", [("slot_id", 2), ("item_id", "brew_herb")]),
        ("castle/buyProtect", []),
    ];

    /// <summary>
    /// The upgrade addresses may begin with a slash, the paths written here do not: "/town/x"
    /// becomes "town/x".
    /// </summary>
    private static string EndpointPath(string url) => url.TrimStart('/');
}
