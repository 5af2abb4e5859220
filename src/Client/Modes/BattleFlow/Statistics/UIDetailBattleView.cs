using Dravo.Engine.Ui;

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
        xLabel("OwnName")!.SetTextKey(NameOf(battle?.GetAPlayer));
        xLabel("EnemyName")!.SetTextKey(NameOf(battle?.GetBPlayer));
        ShowSide("OwnList", "OwnLayout", UICombatStat.GetHeroList("a"), hasTips: true);
        ShowSide("EnemyList", "EnemyLayout", UICombatStat.GetHeroList("b"), hasTips: false);
    }

    private void ShowSide(string name, string layoutName, List<JsonTree> heroes, bool hasTips)
    {
        XList list = xWidget<XList>(name)!;
        list.Clear();
        list.Resize(heroes.Count);
        for (int i = 0; i < heroes.Count; i++)
        {
            XViewBox box = list[i].GetWidget<XViewBox>("hero")!;
            box.showTip = hasTips;
            box.SetHero(heroes[i]);
            list[i].GetWidget<Label>("Power")!.SetInt(HeroController.GetCombatPower(heroes[i]));
            XLayout layout = list[i].GetWidget<XLayout>(layoutName)!;
            layout.Clear();
            HeroPropertySheet.AddProperties(layout, heroes[i], withBonuses: false);
            layout.Layout();
        }
    }

    private static string? NameOf(SceneObject? side) => side?.GetPropController()?.GetString("name");
}
