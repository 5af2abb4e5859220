/*
 * Shows the product of an order and, through UIAltPayPrompt.FillModes, a button for each mode that
 * Show was given. The data must use the keys "payReq" and "payModes", since FillModes reads them.
 */
namespace Dravo.Client;

/// <summary>The player chooses how to pay for a product.</summary>
[Screen("SelectPayModeUI")]
public sealed class UISelectPayMode : XUI
{
    public static void Show(JsonTree req, List<JsonTree> methods) => UIMgr.instance.ShowUI("SelectPayModeUI", JsonTree.Create("payReq", req, "payModes", methods));

    [Sample]
    private static void OpenSample() =>
        Show(JsonTree.Create("recharge_id", RechargeTable.Rows.First().Id), GlobalManager.main_actor!.GetAltPayController()!.GetPayMethods());

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        ProductView.Fill(xSubObject("Detail")!, RechargeTable.Find(e.ps!.GetString("payReq.recharge_id"))!);
        UIAltPayPrompt.FillModes(this, e);
    }
}
