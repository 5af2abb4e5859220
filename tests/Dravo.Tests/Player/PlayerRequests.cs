/*
 * Supplies RequestCases with requests about the player: Cheats pairs each with the answer it must
 * get, such as s_actor_name_can_not_empty for a name of one space, while Orders gives only path
 * and body.
 */
namespace Dravo.Tests.Player;

internal sealed class PlayerRequests : RequestCases
{
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("avatar/activate_pp", [("pp_id", "nobody")], Input),
        ("rename/updateActorName", [("name", " ")], "s_actor_name_can_not_empty"),
        ("test/execCmd", [("name", "nothing")], "s_feature_no_open"),
        ("guide/setFinishFlag", [("type_id", "")], Input),
    ];

    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) =>
    [
        ("rename/updateActorName", [("name", "Somebody Else")]),
        ("review/reviewResult", []),
    ];
}
