/*
 * Sells the day's gift packages for money and lets the player swap them for others at the price of
 * an item. OnStart fetches the controllers and the refresh price, and OnShow marks the day as seen
 * and draws. UpdateUI builds a card for each package through ShowPackage, and runs again when the
 * player's items or packages change. Buy and Refresh hand the work to the pay controller.
 */
namespace Dravo.Client;

/// <summary>The gift packages of the day, for money. A bell brings others.</summary>
[Screen("PushUI")]
public sealed class UIPush : XUI
{
    private PropController m_record = null!;
    private PayController m_payCtrl = null!;
    private ID_Count m_refreshCost = null!;

    public UIPush()
    {
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL_WITH_DARK;
    }

    [Road("PushUI")]
    [Sample]
    public static void Show() => UIMgr.instance.ShowUI("PushUI");

    public override void OnStart()
    {
        base.OnStart();
        m_record = GlobalManager.main_actor!.GetPropController()!;
        m_payCtrl = GlobalManager.main_actor!.GetPayController()!;
        // Only the first entry of the configured price is used, so the list must hold at least
        // one.
        m_refreshCost = JsonTree.ToID_CountArray(ConfigManager.misc.RefreshGiftPackageItems)[0];
        xButton("btn").SetListener(Refresh);
        // The line with the refresh price shows how many of the item are owned, so it has to
        // follow the items.
        m_record.SetPropertyChangeEventListener(["items"], this, UpdateUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_record.SetPropertyChangeEventListener("gift_package", this, _ => { if (IsActive()) UpdateUI(); });
        // The key begins with the uid, so each player on this device has a mark of their own.
        World.Current.Device.Store.SetInt(m_record.GetString("uid") + "daily_gift_package", GlobalManager.gameDate.DayOfYear);
        UIMgr.instance.OnEvent("MainUI", "HideGiftPackageLight", null);
        UpdateUI();
    }

    private void UpdateUI()
    {
        // The packages are the values of a tree and are put in order by price_type; values that
        // are not trees are left out.
        List<JsonTree> packages = [.. (m_record.GetSubJsonTree("gift_package.package") ?? JsonTree.Empty).Values.OfType<JsonTree>().OrderBy(static package => package.GetInt("price_type"))];
        xWidget<XList>("package_list")!.Fill(packages, ShowPackage);
        int owned = Goods.Owned(m_refreshCost.id);
        xLabel("desc")!.Text = WidgetEx.Share(owned, m_refreshCost.count);
        xLabel("desc")!.TextColour = XColorTable.NameToColor(owned >= m_refreshCost.count ? "green" : "red");
    }

    private void ShowPackage(Widget card, JsonTree package)
    {
        RechargeRow? row = PayController.GetSkuCfgByGiftPriceType(package.GetString("price_type"));
        int diamonds = row?.Diamond ?? 0;
        float ratio = package.GetFloat("value_ratio");
        card.GetWidget<Label>("packageTitle")!.SetTextKey(package.GetString("name"));
        card.GetWidget<Label>("ratioValue")!.Text = LocalizationMgr.Habits.Percent(ratio);
        card.Object.FindSubObjectRecursive("once")!.SetActive(package.GetBool("once"));
        // The diamonds of the recharge row are added to the package's own: 100 in the package and
        // 60 in the row show as 160, while the line for VIP points below names only the 60.
        card.GetWidget<XRewardRow>("reward_layout")!.SetRewards(JsonTree.Create(
            "diamond", package.GetInt("diamond") + diamonds, "money", package.GetInt("money"), "item_list", package.GetStringList("items")));
        card.GetWidget<Label>("vip")!.Text = diamonds > 0 ? $"{Localization.Get("s_vip_exp")} +{diamonds}" : "";

        (int most, int bought) = (package.GetInt("daily_buy_times"), package.GetInt("buy_times"));
        // With a daily limit the package is sold out once the purchases reach it; with a limit of
        // 0 the buy flag decides. At a limit of 3 with 2 bought, the label gives 1 of 3 left.
        bool isSoldOut = most > 0 ? bought >= most : package.GetBool("buy");
        card.GetWidget<Label>("left")!.Text = most > 0 ? $"({WidgetEx.Share(Math.Max(0, most - bought), most)})" : "";
        card.Object.FindSubObjectRecursive("sold_out")!.SetActive(isSoldOut);
        // The worth is the price times value_ratio: a price of 5 at a ratio of 3 is shown as 15.
        card.GetWidget<Label>("oldPrice")!.Text = row is null ? "" : Localization.Get("s_package_worth", LocalPrice.Write(row.Price * ratio, row.Unit, World.Current.Device.Region));
        Button buy = card.GetWidget<Button>("buy_btn")!;
        buy.SetTextKey(row is null ? "" : RechargeTable.PriceOf(row));
        // Without a recharge row there is nothing to order, so the button is off; the handler
        // below relies on this when it passes the row as not null.
        buy.IsInteractable = row is not null && !isSoldOut;
        buy.SetListener(() => Buy(package.GetString("id"), row!));
    }

    private void Buy(string id, RechargeRow row)
    {
        // The package id goes into a copy, so that the row in the config tables stays as it is.
        JsonTree order = row.Tree.CopyTrees();
        order.SetString("gift_package_id", id);
        // Payment is requested only from the callback, after the pay controller has been given the
        // package id.
        m_payCtrl.SetWantToBuyPackageID(id, _ => m_payCtrl.RequestPay(order));
    }

    private void Refresh()
    {
        // With too few of the item no request goes out, and the message names what is missing.
        if (Goods.Owned(m_refreshCost.id) < m_refreshCost.count) UIMgr.instance.ShowMessage(Localization.Get("s_package_no_bell", Goods.NameOf(m_refreshCost.id)));
        else m_payCtrl.RefreshGiftPackgeByGd(static _ => UIMgr.instance.ShowMessage("s_refresh_success"));
    }
}
