/*
 * Sells war horns for diamonds, one request for each click on buy. UpdateUI takes the number of
 * purchases made so far, finds the table row for it and shows that row's price and amount.
 * OnBought announces the gain and then redraws for the next purchase.
 */
namespace Dravo.Client;

/// <summary>War horns for diamonds.</summary>
[Screen("BuyWarHornUI")]
public sealed class UIBuyWarHorn : XUI
{
    /// <summary>
    /// Amount on offer when last drawn; OnBought has to show it before UpdateUI replaces it with
    /// the next one.
    /// </summary>
    private int getWarHornCount;

    public static void Show() => UIMgr.instance.ShowUI("BuyWarHornUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("buy").SetListener(() => Server.Ask("vip/buyWarHornTimes", null, OnBought));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        if (GlobalManager.main_actor?.GetMainActorController() is not { } player) return;
        (int bought, int allowed) = player.CountPurchases("war_horn");
        BuyResourceRow row = MainActorController.GetBuyResourceCfg(bought) ?? new();
        getWarHornCount = row.BuyWarHornCount;
        xLabel("buy_times")!.Text = WidgetEx.Share(bought, allowed);
        xWidget<XMoneyNeed>("diamond_count")!.SetMoneyCount("diamond", row.BuyWarHorn, false);
        xLabel("get_count")!.Text = WidgetEx.Times(getWarHornCount);
    }

    private void OnBought()
    {
        UIFlowTip.FlowGetResourceTip("war_horn", Vector3.Zero, getWarHornCount, "flow_resource_tip");
        if (this.IsAlive() && IsActive()) UpdateUI();
    }
}
