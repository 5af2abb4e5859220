/*
 * Shows one product with the names of two stores, taken from "more_pay_options" or, where a name
 * is missing there, from the defaults given here. The id in "sku.recharge_id" must belong to a
 * known product.
 */
namespace Dravo.Client;

/// <summary>A product with the names of two stores, for editions that are sold through both.</summary>
[Screen("SelectPayGeneralUI")]
public sealed class UISelectPayGeneral : XUI
{
    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("SelectPayGeneralUI",
        JsonTree.Create("sku", JsonTree.Create("recharge_id", RechargeTable.Rows.First().Id)));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        JsonTree options = ResourceManager.serverConfig.GetSubJsonTree("more_pay_options") ?? JsonTree.Empty;
        xLabel("Google")!.SetTextKey(options.GetString("google_pay_name", "Google"));
        xLabel("Tokra")!.SetTextKey(options.GetString("tokra_pay_name", "Tokra"));
        ProductView.Fill(xSubObject("Detail")!, RechargeTable.Find(e.ps!.GetString("sku.recharge_id"))!);
    }
}
