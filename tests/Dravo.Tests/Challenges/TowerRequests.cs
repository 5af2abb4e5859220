/*
 * Lists the tower's requests for RequestCases: cheats with their refusals, and one order to leave
 * a floor.
 */
namespace Dravo.Tests.Challenges;

internal sealed class TowerRequests : RequestCases
{
    /// <summary>
    /// Takes any object as the floor, so that a path can be sent where a number belongs.
    /// </summary>
    private static (string, object?)[] Floor(object floor, params (string, object?)[] more) => [("level_id", floor), .. more];

    /// <summary>
    /// Floor 10 has a box that is not earned yet; floor 9 has none, so asking for it is bad input,
    /// as is an index of -1 or 10.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("babel/enter", Floor(1), "s_feature_no_open"),
        ("babel/oneBattleOver", Floor(1, ("result", "success"), ("report_uid", "")), Input),
        ("babel/reqTakeBigRewards", Floor(10), "s_babel_not_pass"),
        ("babel/reqTakeBigRewards", Floor(9), Input),
        ("babel/reqTakeBigRewards", Floor("10.big_rewards"), Input),
        ("babel/changeMaster", Floor(1), "s_babel_not_pass"),
        ("babel/getMasters", [("index", -1)], Input),
        ("babel/getMasters", [("index", 10)], Input),
        ("babel/updateTeam", [("team", new JsonTree())], "s_at_last_select_a_hero"),
    ];

    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) =>
        [("babel/leave", Floor(1, ("result", "success"), ("report_uid", "")))];
}
