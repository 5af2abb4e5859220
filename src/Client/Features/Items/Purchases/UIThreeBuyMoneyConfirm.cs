/*
 * Adds up the price and the amount of the next purchases of one resource and asks the player to
 * confirm them. ShowThreeBuyMoneyConfirmUI refuses when none are left, OnShow takes over the
 * resource and UpdateUI does the sums. Buy sends no request itself: it passes BuyThreeTimes to the
 * screen that sells the resource.
 */
namespace Dravo.Client;

/// <summary>What the next three purchases cost and give together, or as many as are left today.</summary>
[Screen("ThreeBuyMoneConfirmUI")]
public sealed class UIThreeBuyMoneyConfirm : XUI
{
    private const int Most = 3;

    private string m_type = "";
    /// <summary>
    /// Sum from the last UpdateUI, which Buy compares with the diamonds owned.
    /// </summary>
    private int m_costDiamond;

    /// <param name="buyType">"stamina", "energy" or one of the resources. The screen that sells it buys when the player agrees.</param>
    public static void ShowThreeBuyMoneyConfirmUI(string buyType)
    {
        (int bought, int allowed) = GlobalManager.main_actor!.GetMainActorController()!.CountPurchases(buyType);
        if (bought >= allowed) UIMgr.instance.ShowMessage("s_buy_times_used_up");
        else UIMgr.instance.ShowUI("ThreeBuyMoneConfirmUI", JsonTree.Create("buyType", buyType));
    }

    [Sample]
    private static void OpenSample() => ShowThreeBuyMoneyConfirmUI("money");

    public override void OnStart()
    {
        base.OnStart();
        xButton("Buy").SetListener(Buy);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_type = e.ps.GetString("buyType");
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        if (m_type.Length == 0 || GlobalManager.main_actor?.GetMainActorController() is not { } player) return;
        (int bought, int allowed) = player.CountPurchases(m_type);
        (m_costDiamond, int amount) = (0, 0);
        // With 4 of 5 bought, only one purchase is added up and named in the title.
        int times = Math.Min(Most, allowed - bought);
        // Price and amount can differ from one purchase to the next, so each is looked up by its
        // own place: with 2 bought, the loop asks for 2, 3 and 4.
        for (int i = 0; i < times; i++)
        {
            (int price, int each) = IsCounted(m_type) ? player.GetOffer(m_type, bought + i)
                : (MainActorController.GetBuyResourceCfg(bought + i)?.Tree.GetInt("buy_" + m_type) ?? 0, Prices.Amount(ConfigManager.tables, m_type, player.level, bought + i));
            m_costDiamond += price;
            amount += each;
        }
        xLabel("title")!.Text = Localization.Get("s_buy_several", times);
        xLabel("cost_currency")!.SetPrice("diamond", m_costDiamond, WidgetEx.Times(m_costDiamond));
        xLabel("get_currency")!.Text = WidgetEx.Times(amount);
        xWidget<SpriteWidget>("reward_icon")!.SetSpriteName(m_type switch { "money" => "icon_money_3", "stamina" => "Icon_stamina", _ => "icon_" + m_type });
    }

    /// <summary>Others are sold by an amount that rises with the player's level.</summary>
    private static bool IsCounted(string type) => type is "energy" or "stamina";

    private void Buy()
    {
        // The whole sum must be there: 50 diamonds against 60 buy nothing, even if they would pay
        // for the first purchase.
        if (Goods.Owned("diamond") < m_costDiamond) UIMgr.instance.ShowMessage("s_no_enough_diamond");
        else UIMgr.instance.OnEvent(IsCounted(m_type) ? "BuyEnergyOrStaminaUI" : "BuyMoneyUI", "BuyThreeTimes", null);
        CloseUI();
    }
}
