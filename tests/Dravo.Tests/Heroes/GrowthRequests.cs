/*
 * Lists growth requests for the shared request cases: those that must be refused, with the
 * expected error, and one that carries no expected error. The server is thereby held to its own
 * checks, whatever a client sends.
 */
namespace Dravo.Tests.Heroes;

internal sealed class GrowthRequests : RequestCases
{
    /// <summary>
    /// The hero given here is one the player owns; "somebody" is not. The two aureole rows show the
    /// order of checks: an unknown hero is refused as bad input even while the feature is still
    /// closed, and a known hero gets as far as the closed feature.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("aureole/upgradeAureoleStar", [("hero_uid", hero)], "s_feature_no_open"),
        ("aureole/upgradeAureoleStar", [("hero_uid", "somebody")], Input),
        ("awake/setCurrentTask", [("task_id", "1001")], "s_feature_no_open"),
        ("awake/doAwake", [("hero_uid", hero)], "s_awake_task_waits"),
        ("hero_form/reqActivateHeroForm", [("hero_uid", "somebody"), ("form_id", "1")], Input),
        ("hero_form/reqActivateHeroForm", [("hero_uid", hero), ("form_id", "no form")], Input),
        ("hero_form/reqUpgradeHeroForm", [("hero_uid", "somebody"), ("form_id", "1")], Input),
        ("sacrifice/sacrifice", [("hero_uid", hero), ("res_name", "diamond")], Input),
        ("xilian/xilian", [("hero_uid", hero), ("type", 1), ("times", 1)], "s_feature_no_open"),
        ("xilian/saveXilian", [("hero_uid", hero)], "s_refine_nothing_waits"),
        ("skin/upgradeSkin", [("skin_id", "1")], "s_feature_no_open"),
        ("skin/selectSkin", [("skin_id", "1")], "s_feature_no_open"),
        ("skin/pullOffSkin", [], "s_feature_no_open"),
        ("title/activateTitle", [("id", "no title")], Input),
        ("ride/levelup", [("id", "1")], "s_feature_no_open"),
        ("ride/changeMount", [("id", "1")], "s_feature_no_open"),
        ("ride/skilllevelup", [("id", "1")], "s_feature_no_open"),
    ];

    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) => [("awake/quitCurrentTask", [])];
}
