/*
 * Hands RequestCases the hero requests as plain data: gifts, bad requests paired with the error
 * code each must earn, and orders that name no error. A body is a list of name and value pairs,
 * and the hero's uid comes in as a parameter because it is known only once a player exists. Meal
 * and Skill build the bodies that several cases share.
 */
using Dravo.Server;

namespace Dravo.Tests.Heroes;

internal sealed class HeroRequests : RequestCases
{
    /// <summary>
    /// The item's id is itself a key, so 2 of item 5004 become hero_use_info = {"5004": {"itemAdd":
    /// 2}}.
    /// </summary>
    private static (string, object?)[] Meal(string hero, string item, object count) =>
        [("hero_uid", hero), ("hero_use_info", Trees.Of((item, Trees.Of(("itemAdd", count)))))];

    private static (string, object?)[] Skill(string hero, string skill, object times) => [("hero_uid", hero), ("skill_id", skill), ("times", times)];

    public override IEnumerable<(string Item, int Count)> Gifts => [("EXP", 2000), ("5004", 9), ("invite_shield_maiden_f", 80)];

    /// <summary>
    /// One single 5004 must already be too many here, so these cases count on a bag without it; the
    /// nine from Gifts would break them.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("hero/activate", [("id", "101")], TooFew),
        ("hero/activate", [("id", "100")], Input),
        ("hero/activate", [("id", "landmine")], Input),
        ("hero/activate", [("id", "101.skill.1011")], Input),
        ("hero/rename_hero", [("hero_uid", "somebody"), ("name2", "Fen")], Input),
        ("hero/rename_hero", [("hero_uid", hero + ".skill"), ("name2", "Fen")], Input),
        ("memory/activate", [("hero_uid", hero), ("memory_id", "5")], Input),
        ("memory/activate", [("hero_uid", "somebody"), ("memory_id", "2")], Input),
        ("awake/breach", [("hero_id", "101")], Input),
        ("awake/breach", [("hero_id", "100")], "s_feature_no_open"),
        ("formation/update_mode_formation", [("mode", "nothing"), ("formation", new JsonTree())], Input),
        ("skill/upgradeSkill", Skill(hero, "1001", 0), Input),
        ("skill/upgradeSkill", Skill(hero, "1001", -1), Input),
        ("skill/upgradeSkill", Skill(hero, "1001", 1_000_000), Input),
        ("skill/upgradeSkill", Skill(hero, "1011", 1), "s_error_skill_cannot_use"),
        ("item/useExpItems", Meal(hero, "5004", 1), TooFew),
        ("item/useExpItems", Meal(hero, "5004", int.MaxValue), TooFew),
        ("item/useExpItems", Meal(hero, "5004", -5), Input),
        ("item/useExpItems", Meal(hero, "5020", 1), Input),
        ("item/useExpItems", Meal("somebody", "5004", 1), Input),
        ("formation/updateFormation", [("no", 7), ("name", "Late"), ("team", new JsonTree())], Input),
    ];

    /// <summary>
    /// The meal takes 2 of the nine 5004 in Gifts, so a larger meal here needs a larger gift there.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) =>
    [
        ("hero/activate", [("id", "101")]),
        ("memory/activate", [("hero_uid", hero), ("memory_id", "2")]),
        ("item/useExpItems", Meal(hero, "5004", 2)),
    ];
}
