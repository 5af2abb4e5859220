/*
 * Supplies table data for the shared request cases: castle, monster, buff and immigrant calls,
 * each paired with the code expected back. Nothing is sent from here; the members only yield
 * paths, bodies and items, and the gift and the order must name the same item.
 */
using Dravo.Server;

namespace Dravo.Tests.WorldMap;

internal sealed class WorldMapRequests : RequestCases
{
    /// <summary>
    /// Must match the server's string exactly, since the rows compare by code and not by message
    /// text.
    /// </summary>
    private const string Closed = "s_feature_no_open";

    /// <summary>
    /// Rows depend on the state of the player as well as the body: those expecting "s_guild_none"
    /// need one without a guild. Only startOutCastle uses the hero, nested as team "0", then hero
    /// id, then an empty tree.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("castle/castleInit", [], Closed),
        ("castle/searchCastle", [("types", new List<string> { "wood" }), ("level", 10)], Closed),
        ("castle/startOutCastle", [("castle_uid", "field-wood-1-1-1"), ("teams", Trees.Of(("0", Trees.Of((hero, new JsonTree())))))], Closed),
        ("castle/accelerate", [("relation_uid", "nobody"), ("item_id", "5050")], Input),
        ("castle/attackStart", [("relation_uid", "nobody")], "s_march_not_there"),
        ("castle/getTeamContrast", [("uid", "nobody")], "s_march_not_there"),
        ("castle/getRelationTeam", [("relation_uid", "nobody")], "s_march_not_there"),
        ("castle/createJijie", [("target_uid", "mine-1"), ("time_type", 0)], "s_guild_none"),
        ("castle/JoinRally", [("jijie_uid", "nobody")], "s_guild_none"),
        ("castle/getAllJijie", [], "s_guild_none"),
        ("castle/getUnionMineList", [], "s_guild_none"),
        ("castle/getCastleRankInfo", [], Closed),
        ("monster/getWorldBossList", [], Closed),
        ("monster/getWorldBossDetailInfo", [("boss_uid", "world_boss:1:1")], Closed),
        ("monster/attackWorldBossStart", [("boss_uid", "world_boss:1:1")], Closed),
        ("monster/getUnionBossList", [], "s_guild_none"),
        ("monster/attackUnionBossStart", [("boss_uid", "union_boss:1:1")], "s_boss_dead"),
        ("buff/buyBuff", [("item_id", "5050")], Input),
        ("immigrant/immigrant", [("nation_id", "2")], Closed),
        ("immigrant/check", [("nation_id", "2")], Closed),
    ];

    public override IEnumerable<(string Item, int Count)> Gifts => [("buff_harvest", 1)];

    /// <summary>
    /// Spends the single buff_harvest listed in Gifts, so a second order for it would need a higher
    /// count there.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) => [("buff/buyBuff", [("item_id", "buff_harvest")])];
}
