/*
 * Lists the march's requests for RequestCases: cheats with the refusal each must get, and one
 * order, which names no expected message.
 */
namespace Dravo.Tests.Challenges;

internal sealed class MarchRequests : RequestCases
{
    private const string Closed = "s_feature_no_open";

    /// <summary>
    /// An empty team gets a message of its own; the other cheats are refused because the march is
    /// closed.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("blood_battle/checkAndMatchCurrentLevelArmy", [], Closed),
        ("blood_battle/enter", [("team", new JsonTree())], Closed),
        ("blood_battle/sweepsAll", [], Closed),
        ("blood_battle/reset", [("mode", 1)], Closed),
        ("vip/buyResetBloodBattleTimes", [], Closed),
        ("blood_battle/updateTeam", [("team", new JsonTree())], "s_at_last_select_a_hero"),
    ];

    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) => [("blood_battle/leave", [("result", "success")])];
}
