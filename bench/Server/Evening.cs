/*
 * Holds the fixed script of requests that the load benchmarks replay, so that their figures rest
 * on the same mixture. LoadPlayer.PlayEvening walks through it in a circle from a place of its own
 * for each player, the rush in EveningFigures gives each player a single entry, and Year.Play
 * sends the whole list once from top to bottom.
 */
namespace Dravo.Bench.Server;

/// <summary>What players ask for on a typical evening, in the order in which one of them might.</summary>
internal static class Evening
{
    /// <summary>
    /// Readers wrap their index round with the length: of these 36 entries, player 40 in the rush
    /// gets number 4, shop/buyItem. The order counts where the list is sent in sequence, as
    /// mainline/leave names the level that mainline/enter has just begun. Bodies leave out
    /// session_id and msg_uid, which the sender adds.
    /// </summary>
    public static (string Path, (string Key, object Value)[] Body)[] Requests { get; } =
    [
        ("sync/slowSync", []),
        ("mail/getMails", []),
        ("guild/listGuilds", []),
        ("shop/openShop", [("mall", "goblin")]),
        ("shop/buyItem", [("mall", "goblin"), ("shop_id", "goblin"), ("item_id", "5021"), ("count", 1)]),
        ("mainline/enter", [("area_id", "1"), ("dungeon_id", "11"), ("level_id", "1101")]),
        ("mainline/leave", [("area_id", "1"), ("dungeon_id", "11"), ("level_id", "1101"), ("result", "fail")]),
        ("property_cd/sync", []),
        ("arena/openArenaView", []),
        ("arena/matchOpponents", []),
        ("arena/getRankList", []),
        ("castle/castleInit", []),
        ("castle/searchCastle", [("types", new List<string> { "wood" }), ("level", 20)]),
        ("castle/getAllMyRelation", []),
        ("castle/getCastleRankInfo", []),
        ("monster/getWorldBossList", []),
        ("guide/setFinishFlag", [("type_id", "evening")]),
        ("rank/getRankList", [("rank_type", "level"), ("category", "nation")]),
        ("rank/getRankList", [("rank_type", "wz_stars"), ("category", "nation")]),
        ("rank/getRankList", [("rank_type", "cp"), ("category", "world")]),
        ("rank/getRankList", [("rank_type", "s_hero_cp"), ("sub_type", "139"), ("category", "nation")]),
        ("twm/assessTw", []),
        ("twm/matchOpponents", []),
        ("twm/getRankList", []),
        ("twm/getTopRankInfo", []),
        ("guild_match/getSeasonBasicInfo", []),
        ("guild_match/listRooms", []),
        ("rank_arena/getArenaInfo", [("zone_id", "1")]),
        ("friend/refreshSuggestFriends", []),
        ("friend/giveAllStamina", []),
        ("chat/syncChat", []),
        ("endless/getWaveRankList", []),
        ("babel/getMasters", []),
        ("hero_appraise/getAppraiseRank", [("hero_id", "139")]),
        ("activity/getActivityShowList", []),
        ("signin/signin", []),
    ];
}
