/*
 * Lists the heroes of both sides with their power and properties. The records come from
 * UICombatStat.GetHeroList, which reads the statistics that screen stored when it was last shown,
 * so it has to be shown before this one; otherwise both lists are empty. The names come from the
 * current battle state instead.
 */
namespace Dravo.Client;

/// <summary>The properties with which both sides fought.</summary>
[Screen("DetailBattleViewUI")]
public sealed class UIDetailBattleView : XUI
{
    public static void Show() => UIMgr.instance.ShowUI("DetailBattleViewUI");

    public override void OnStart()
    {
        base.OnStart();
        xLabel("TitleLab")!.SetTextKey("s_detail_power_report");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        BattleState? battle = GlobalManager.instance.currentBattleState;
        // Without a battle both names fall back to their usual text keys, while the lists can
        // still be full, as they don't depend on the battle state.
        xLabel("OwnName")!.SetTextKey(NameOf(battle?.GetAPlayer, "s_detail_own"));
        xLabel("EnemyName")!.SetTextKey(NameOf(battle?.GetBPlayer, "s_detail_enemies"));
        ShowSide("OwnList", "OwnLayout", UICombatStat.GetHeroList("a"), hasTips: true);
        ShowSide("EnemyList", "EnemyLayout", UICombatStat.GetHeroList("b"), hasTips: false);
    }

    /// <summary>
    /// Both sides share this code; they differ in the names of the list and of the layout inside
    /// each row, and only the player's own heroes show tips.
    /// </summary>
    private void ShowSide(string name, string layoutName, List<JsonTree> heroes, bool hasTips) => xWidget<XList>(name)!.Fill(heroes, (row, hero) =>
    {
        XViewBox box = row.GetWidget<XViewBox>("hero")!;
        box.showTip = hasTips;
        box.SetHero(hero);
        row.GetWidget<Label>("Power")!.SetInt(HeroController.GetCombatPower(hero));
        XLayout layout = row.GetWidget<XLayout>(layoutName)!;
        // Emptied first, so that properties from an earlier filling don't pile up.
        layout.Clear();
        HeroPropertySheet.AddProperties(layout, hero, withBonuses: false);
        layout.auto_adjust_size = true; // the card is as high as they are
        layout.Layout();
    });

    /// <param name="otherwise">For beasts, who have no name, and once the battle is over.</param>
    private static string NameOf(SceneObject? side, string otherwise) =>
        side?.GetPropController()?.GetString("name") is { Length: > 0 } name ? Localization.Get(name) : otherwise;
}
