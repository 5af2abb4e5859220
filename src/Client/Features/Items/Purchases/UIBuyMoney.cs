/*
 * Sells one of the resources in MainActorController.c_resource for diamonds, picked by the index
 * buyType. Show chooses between the packages in the bag, a refusal when the allowed purchases are
 * used up, and this screen. The buy button starts a row of one, while the other button opens
 * UIThreeBuyMoneyConfirm, which sends BuyThreeTimes back here. Buy sets the length of the row;
 * BuyMoney and OnBought then take turns, one request after each answer, until the row is done.
 */
namespace Dravo.Client;

/// <summary>Coins, wood, water or crystal for diamonds, once or three times in a row. Now and then a purchase counts double.</summary>
[Screen("BuyMoneyUI")]
public sealed class UIBuyMoney : XUI
{
    private const string ScreenName = "BuyMoneyUI";

    private int buyType;
    /// <summary>
    /// Purchases answered in the current row; Buy sets it to 0 before a new one.
    /// </summary>
    private int buyTimes;
    /// <summary>
    /// Length of the running row, and 0 while none runs, which is what lets Buy start.
    /// </summary>
    private int curButtonTime;

    private static MainActorController Player => GlobalManager.main_actor!.GetMainActorController()!;

    private string Resource => ResourceOf(buyType);

    /// <summary>
    /// An index outside the list, such as the -1 of a failed Array.IndexOf, gives an empty string,
    /// and Show then does nothing.
    /// </summary>
    private static string ResourceOf(int type) => MainActorController.c_resource.ElementAtOrDefault(type) ?? "";

    /// <param name="type">0 coins, 1 wood, 2 water, 3 crystal.</param>
    /// <param name="check">Who has packages of it in the bag is led to them first.</param>
    public static void Show(int type, bool check)
    {
        string resource = ResourceOf(type);
        if (resource.Length == 0) return;
        (int bought, int allowed) = Player.CountPurchases(resource);
        // UIBuyResource calls with check false, or a player who has packages would be sent back
        // there instead of reaching the purchase.
        if (check && UIBuyResource.HaveResourcePackage(resource)) UIBuyResource.Show(resource);
        else if (bought >= allowed) UIMgr.instance.ShowMessage("s_buy_times_used_up");
        else UIMgr.instance.ShowUI(ScreenName, JsonTree.Create("buyType", type));
    }

    [Road(ScreenName)]
    private static void Open(JsonTree ps) => Show(ps.GetInt("buyType"), true);

    [Sample]
    private static void OpenSample() => Show(0, false);

    public override void OnStart()
    {
        base.OnStart();
        xButton("buy").SetListener(() => Buy(1));
        xButton("buythree").SetListener(() => UIThreeBuyMoneyConfirm.ShowThreeBuyMoneyConfirmUI(Resource));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        buyType = e.ps.GetInt("buyType");
        UpdateUI();
    }

    [Message]
    public void BuyThreeTimes() => Buy(3);

    [Message]
    public void UpdateUI()
    {
        if (GlobalManager.main_actor is null || Resource.Length == 0) return;
        (int bought, int allowed) = Player.CountPurchases(Resource);
        xLabel("name")!.SetTextKey("s_buy_" + Resource);
        xLabel("s_desc")!.SetTextKey($"s_buy_{Resource}_desc");
        xLabel("buy_times")!.Text = WidgetEx.Share(bought, allowed);
        xWidget<SpriteWidget>("icon")!.SetSpriteName(buyType == 0 ? "icon_money_4" : "icon_" + Resource);
        xWidget<SpriteWidget>("get_icon")!.SetSpriteName(buyType == 0 ? "icon_money_3" : "icon_" + Resource);
        xLabel("get_count")!.SetInt(Player.NextAmount(Resource));
        // The price is looked up by the number of purchases already made, 0 for the first; without
        // a row it shows 0.
        xWidget<XMoneyNeed>("diamond_count")!.SetMoneyCount("diamond", MainActorController.GetBuyResourceCfg(bought)?.Tree.GetInt("buy_" + Resource) ?? 0, false);
    }

    private void Buy(int times)
    {
        // Between two answers nobody may begin another row, or this one would count its purchases.
        if (curButtonTime > 0) return;
        (int bought, int allowed) = Player.CountPurchases(Resource);
        (buyTimes, curButtonTime) = (0, Math.Min(times, allowed - bought));
        if (curButtonTime > 0) BuyMoney(Resource);
        else UIMgr.instance.ShowMessage("s_buy_times_used_up");
    }

    private void BuyMoney(string resource)
    {
        // Read before the request, because the tip belongs to this purchase and the next amount
        // may differ.
        int amount = Player.NextAmount(resource);
        string name = char.ToUpperInvariant(resource[0]) + resource[1..];
        Server.Ask("/vip/buy" + name, null, reply => OnBought(resource, amount, reply.GetInt("factor")), error =>
        {
            // Drops the rest of the row and lets the buttons work again.
            curButtonTime = 0;
            UIMgr.instance.ShowMessage(error);
        });
    }

    private void OnBought(string resource, int amount, int factor)
    {
        if (factor < 2) UIFlowTip.FlowGetResourceTip(resource, Vector3.Zero, amount, "flow_resource_tip");
        else UIFlowTip.FlowGetResourceTip(resource, Vector3.Zero, amount, factor);
        // The row goes on even if the screen has closed. The resource is handed along because
        // buyType may have changed by then.
        if (++buyTimes < curButtonTime) BuyMoney(resource);
        else (buyTimes, curButtonTime) = (0, 0);
        if (!this.IsAlive() || !IsActive()) return;
        UpdateUI();
        UIMgr.instance.OnEvent("DailyTaskUI", "UpdateUI", null);
    }
}
