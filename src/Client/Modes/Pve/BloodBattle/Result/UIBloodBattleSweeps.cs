namespace Dravo.Client;

/// <summary>What was won on a stretch of the march that nobody fought for.</summary>
[Screen("BloodBattleSweepsUI")]
public sealed class UIBloodBattleSweeps : XUI
{
    public UIBloodBattleSweeps() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("BloodBattleSweepsUI", UIBloodBattleSuccess.SampleRewards);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        MarchRewards.Show(this, e.ps.GetSubJsonTree("rewards") ?? JsonTree.Empty);
    }
}
