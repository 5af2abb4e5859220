/*
 * Lists requests about gear, gems, runes and opinions on heroes for the tests built on
 * RequestCases. Cheats pairs each request with the error it must bring, Orders holds requests
 * without an expected error, and Gifts names what the player is given. The small helpers build the
 * bodies, so that a case shows only what is special about it.
 */
using Dravo.Server;

namespace Dravo.Tests.Heroes;

internal sealed class GearRequests : RequestCases
{
    private const string Closed = "s_feature_no_open";

    private static (string, object?)[] Piece(string hero, string item, object slot) => [("hero_uid", hero), ("item_uid", item), ("slot_id", slot)];

    private static (string, object?)[] Food(string hero, string item, object count) => [("hero_uid", hero), ("slot_id", 1), ("items", Trees.Of((item, count)))];

    private static (string, object?)[] Gem(string gem, string group, object slot) => [("hero_id", "100"), ("gem_id", gem), ("slot_group", group), ("index", slot)];

    private static (string, object?)[] Better(string gem) => [("hero_id", "100"), ("target_gem_id", gem), ("slot_group", "A"), ("gem_slot", 1)];

    private static (string, object?)[] Rune(string rune, object count) => [("rune_id", rune), ("count", count)];

    public override IEnumerable<(string Item, int Count)> Gifts => [("rune_bite_1", 3)];

    /// <summary>
    /// Which error comes shows the order of the checks: the unknown item "nothing" brings TooFew in
    /// slot 1, but Input in slot 7 or for an unknown hero, so hero and slot are judged before the
    /// bag. Decomposing one rune_bite_1 expects TooFew and thus counts on a player who has none.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("equip/gear", Piece(hero, "nothing", 1), TooFew),
        ("equip/gear", Piece(hero, "", 1), TooFew),
        ("equip/gear", Piece(hero, "nothing", 7), Input),
        ("equip/gear", Piece("somebody", "nothing", 1), Input),
        ("equip/remove", Piece(hero, "", 1), Input),
        ("equip/enhance", Food(hero, "nothing", 1), Input),
        ("gem/loadGem", Gem("GWA1", "A", 1), Input),
        ("gem/loadGem", Gem("GHP1", "2", 1), Input),
        ("gem/loadGem", Gem("GHP1", "A.1", 1), Input),
        ("gem/unloadGem", Gem("", "A", 1), Input),
        ("gem/upgradeGem", Better("GHP1"), Input),
        ("gem/upgradeGem", Better("5001"), Input),
        ("gem/upgradeGem", Better("GHP2"), "s_gem_needs_better_hero"),
        ("rune/install", [("hero_id", "100"), ("slot_id", 0), ("rune_id", "rune_bite_1")], Closed),
        ("rune/uninstall", [("hero_id", "100"), ("slot_id", 0)], Input),
        ("rune/akeyCompose", Rune("rune_bite_1", 1), Closed),
        ("rune/akeyDecompose", Rune("rune_bite_1", 1), TooFew),
        ("rune/akeyDecompose", Rune("rune_bite_1", -1), Input),
        ("rune/akeyDecompose", Rune("5004", 1), Input),
        ("hero_appraise/getAppraiseRank", [("hero_id", "201"), ("type", 1)], Input),
        ("hero_appraise/like", [("hero_id", "100"), ("who", "nobody")], Input),
        ("hero_appraise/appraise", [("hero_id", "100"), ("text", " ")], Input),
    ];

    /// <summary>
    /// Decomposing takes two of the three runes from Gifts, so a smaller gift would make this order
    /// fail.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) =>
    [
        ("rune/akeyDecompose", Rune("rune_bite_1", 2)),
        ("hero_appraise/appraise", [("hero_id", "100"), ("text", "A wall with good manners.")]),
    ];
}
