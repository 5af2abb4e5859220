using Dravo.Server;
using Dravo.Tests.Server;

namespace Dravo.Tests.WorldMap;

internal sealed class WorldMapRequests : RequestCases
{
    private const string Closed = "s_feature_no_open";

    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("castle/castleInit", [], Closed),
        ("castle/searchCastle", [("types", new List<string> { "wood" }), ("level", 10)], Closed),
        ("castle/startOutCastle", [("castle_uid", "field-wood-1-1-1"), ("teams", Trees.Of(("0", Trees.Of((hero, new JsonTree())))))], Closed),
        ("castle/accelerate", [("relation_uid", "nobody"), ("item_id", "5050")], Input),
        ("castle/attackStart", [("relation_uid", "nobody")], "s_march_not_there"),
        ("castle/getTeamContrast", [("uid", "nobody")], "s_march_not_there"),
    ];
}
