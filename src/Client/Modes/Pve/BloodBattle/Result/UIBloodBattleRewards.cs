namespace Dravo.Client;

/// <summary>Coins of the march, until somebody touches the screen.</summary>
[Screen("BloodBattleRewardsUI")]
public sealed class UIBloodBattleRewards : XUI
{
    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("BloodBattleRewardsUI", JsonTree.Create("money", 480));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xLabel("Money")!.Text = WidgetEx.Times(e.ps.GetInt("money"));
    }

    public override void OnClickScreen() => CloseUI();
}
