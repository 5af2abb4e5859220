/*
 * Shows the products sold for money and, behind a switch, the rights of the VIP ranks. Show asks
 * the server for the running activities and opens the page with the reply, which OnShow keeps in
 * activityCfg; Switch then chooses the side in view and draws it. UpdateProducts picks the
 * first-recharge activity out of activityCfg and binds the cards, whose clicks go to Choose. A
 * completed payment or a new day leads to EventUpdateUI, which asks for the activities again and
 * redraws.
 */
namespace Dravo.Client;

/// <summary>Diamonds for money, and what the VIP ranks bring that follow from it.</summary>
[Screen("RechargeShopUI")]
public sealed partial class UIRechargeShop : XUI
{
    private const string ScreenName = "RechargeShopUI";
    private const string ActivityList = "activity/getActivityShowList";
    private const int FirstRechargeDouble = (int)ACTIVITY_TYPE.FIRST_RECHARGE_DOUBLE;

    /// <summary>
    /// Which side is in view; EventUpdateUI reads it to know what to redraw.
    /// </summary>
    private bool m_showRule;
    /// <summary>
    /// The rank from which the two arrows step. It may differ from the player's own, at which
    /// Switch starts.
    /// </summary>
    private int m_curVipLevel;
    private JsonTree activityCfg = JsonTree.Empty;
    /// <summary>
    /// Empty unless the activity is running, and UpdateProducts takes empty to mean that nothing is
    /// doubled.
    /// </summary>
    private JsonTree activityFirstRechargeDoubleCfg = JsonTree.Empty;

    public UIRechargeShop() => isNeedGoBack = true;

    private static MainActorController Player => GlobalManager.main_actor!.GetMainActorController()!;

    private static PayController Payments => GlobalManager.main_actor!.GetPayController()!;

    [Road(ScreenName)]
    [Sample]
    public static void Show() => Server.Ask(ActivityList, null, static reply => UIMgr.instance.ShowUI(ScreenName, reply));

    public override void OnStart()
    {
        base.OnStart();
        GlobalManager.instance.eventService.SetEventListener("order_server_pay_ok", this, _ => EventUpdateUI(), once: false);
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener(["vip_exp"], this, UpdateHeader);
        xButton("vip_rights").SetListener(() => Switch(!m_showRule));
        xButton("prev_vip_btn").SetListener(() => Browse(m_curVipLevel - 1));
        xButton("next_vip_btn").SetListener(() => Browse(m_curVipLevel + 1));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        activityCfg = e.ps ?? JsonTree.Empty;
        UpdateHeader();
        Switch(showRule: false);
    }

    public override void OnNewDay() => EventUpdateUI();

    /// <summary>What is on may have changed.</summary>
    [Message]
    public void EventUpdateUI()
    {
        // A page out of view spares the request, since Show fetches the activities anew anyway.
        if (!IsActive()) return;
        Ask(ActivityList, null, reply =>
        {
            activityCfg = reply;
            UpdateHeader();
            // Going through Switch instead would throw a browsing player back to his own rank.
            if (m_showRule) UpdatePackageUI();
            else UpdateProducts();
        });
    }

    private void UpdateHeader()
    {
        // No row for the next rank means that the player is at the top: the bar is full and the
        // bare experience is shown. Below it, 300 of 500 gives 0.6; the cast comes before the
        // division to keep the fraction.
        VipRow? next = ConfigManager.tables.Row<VipRow>(Player.vip_level + 1);
        int need = next?.Diamond ?? 0;
        xLabel("cur_vip")!.SetInt(Player.vip_level);
        xSubObject("IconNext")!.SetActive(next is not null);
        xSubObject("maxVip")!.SetActive(next is null);
        xLabel("next_vip")!.Text = next is null ? "" : WidgetEx.Digits(Player.vip_level + 1);
        xLabel("vip_exp")!.Text = next is null ? WidgetEx.Digits(Player.vip_exp) : WidgetEx.Share(Player.vip_exp, need);
        xWidget<Slider>("vip_progress")!.Value = next is null ? 1 : (float)Player.vip_exp / need;
    }

    private void Switch(bool showRule)
    {
        m_showRule = showRule;
        // The button names the side it leads to, not the one in view.
        xButton("vip_rights")!.SetTextKey(showRule ? "s_recharge" : "s_vip_rights");
        xSubObject("switch")!.MutualActivate(showRule ? "vip_rule_area" : "inventory_area");
        if (showRule) Browse(Player.vip_level);
        else UpdateProducts();
    }

    private void UpdateProducts()
    {
        JsonTree? twice = activityCfg.GetSubJsonTreeList("alist").Find(static one => one.GetInt("type") == FirstRechargeDouble);
        activityFirstRechargeDoubleCfg = twice?.GetString("status") == "running" ? twice : JsonTree.Empty;
        bool hasClub = YellowDiamondController.IsOffered;
        xSubObject("YellowDiamondTip")!.SetActive(hasClub);
        xWidget<XList>("inventory")!.Fill(Payments.GetActiveSkuList(), (card, row) =>
        {
            // With the activity running, row 5 is doubled until "first_give_5" is true. The count
            // must be tested too, because an empty activity has no such flags and would otherwise
            // double everything.
            bool isDoubled = activityFirstRechargeDoubleCfg.Count > 0 && !activityFirstRechargeDoubleCfg.GetBool("first_give_" + row.Id);
            ProductView.Fill(card.Object, row, isDoubled);
            if (hasClub) ProductView.Mark(card.Object, "extra_info", "s_yellow_diamond_vip_price");
            // Filling sets the click again, which also revives a card that Choose has silenced.
            card.Object.SetListener(() => Choose(card, row));
        });
    }

    private void Choose(Widget card, RechargeRow row)
    {
        // A row with a Tag2 other than 0 goes straight to payment; the rest pass through the
        // details page, which gets the activities as well.
        if (row.Tag2 != 0) Payments.RequestPay(row);
        else UIMgr.instance.ShowUI("RechargeDetailsUI", JsonTree.Create("sku", row, "activity", activityCfg));
        // Only once until the list is drawn anew.
        if (row.BuyTimes > 0) card.Object.SetListener(static () => { });
    }
}
