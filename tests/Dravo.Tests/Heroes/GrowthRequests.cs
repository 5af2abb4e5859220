using Dravo.Tests.Server;

namespace Dravo.Tests.Heroes;

internal sealed class GrowthRequests : RequestCases
{
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("aureole/upgradeAureoleStar", [("hero_uid", hero)], "s_feature_no_open"),
        ("aureole/upgradeAureoleStar", [("hero_uid", "somebody")], Input),
    ];
}
