/*
 * Lists requests between players that must be refused, each with its expected error, and one that
 * must be accepted, as cases for the base class to run. The helper bodies are well formed, so that
 * the refusal comes from the state of the player or from a bad id.
 */
namespace Dravo.Tests.Pvp;

internal sealed class PvpRequests : RequestCases
{
    private const string Closed = "s_feature_no_open";

    /// <summary>
    /// Takes any object, so that a case can send text, an empty string or a negative number as the
    /// id.
    /// </summary>
    private static (string, object?)[] Zone(object id) => [("zone_id", id), ("count", 20)];

    /// <summary>
    /// Claims a won battle along with the opponent, though the requests that get this body only
    /// begin one.
    /// </summary>
    private static (string, object?)[] Against(string uid) => [("opponent_uid", uid), ("battle_index", 0), ("result", "success"), ("all_over", true)];

    private static (string, object?)[] Room(string uid) => [("room_uid", uid), ("report_uid", "r1"), ("result", "success")];

    /// <summary>
    /// "1.reward" would lead into a row if the id were used as a dotted path, so it has to be
    /// refused like an unknown zone.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("twm/assessTw", [], Closed),
        ("twm/matchOpponents", [], Closed),
        ("twm/startCombat", Against("n1-1"), Closed),
        ("vip/buyTwmChallengeTimes", [], Closed),
        ("arena/matchOpponents", [], Closed),
        ("arena/startCombat", Against("n1-1"), Closed),
        ("vip/buyArenaChallengeTimes", [], Closed),
        ("rank_arena/signUp2", [], Closed),
        ("rank_arena/signUpCount", Zone("9"), Input),
        ("rank_arena/scoreRank", Zone("1.reward"), Input),
        ("rank_arena/recordRank", Zone(""), Input),
        ("rank_arena/getArenaHistoryInfo", Zone("nowhere"), Input),
        ("rank_arena/getArenaInfo", Zone(-1), Input),
        ("rank_arena/matchOpponent2", [], "s_world_rank_match_no_enroll"),
        ("rank_arena/matchSixteenBattleOpponent2", [], "s_world_rank_match_no_enroll"),
        ("rank_arena/startCombat", Against("n1-1"), Input),
        ("rank_arena/startSixteenCombat", Against("n1-1"), Input),
        ("guild_match/setTeam", Room("1-1-1-0"), Input),
        ("guild_match/startBattle", Room("nowhere"), Input),
        ("guild_match/startOneBattle", [], "s_match_not_open"),
        ("guild_match/endOneBattle", Room(""), "s_match_not_open"),
        ("guild_match/endBattle", Room("1-1-1-0"), "s_match_not_open"),
    ];

    /// <summary>
    /// Looking at the arena is allowed even to a player for whom matching and fighting there are
    /// closed.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) => [("arena/openArenaView", [])];
}
