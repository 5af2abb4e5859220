/*
 * Lists the watch's requests for RequestCases: cheats with the refusal each must get, and a
 * successful leave that names no expected message.
 */
namespace Dravo.Tests.Challenges;

internal sealed class PieWatchRequests : RequestCases
{
    private const string Closed = "s_feature_no_open";

    /// <summary>
    /// Entering and buying tries fail because the watch is closed, the other two with Input.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("endless/enter", [("level_id", 1)], Closed),
        ("endless/resetStartWave", [], Input),
        ("endless/useskill", [("skill_id", "watch_pepper")], Input),
        ("vip/buyEndlessTimes", [], Closed),
    ];

    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) =>
        [("endless/leave", [("id", 1), ("result", "success"), ("wave", 40), ("drop_score", 1000)])];
}
