/*
 * Shows the player's old and new VIP rank from the integers "lastLevel" and "curLevel", which
 * whoever opens the screen has to pass.
 */
namespace Dravo.Client;

/// <summary>A new VIP rank.</summary>
[Screen("VIPLevelUpUI")]
public sealed class UIVIPLevelUp : XUI
{
    public UIVIPLevelUp() => holdsNews = true;

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("VIPLevelUpUI", JsonTree.Create("lastLevel", 1, "curLevel", 2));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xLabel("lastVip")!.SetInt(e.ps!.GetInt("lastLevel"));
        xLabel("curVip")!.SetInt(e.ps.GetInt("curLevel"));
    }
}
