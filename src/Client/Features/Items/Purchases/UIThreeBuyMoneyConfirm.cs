namespace Dravo.Client;

/// <summary>What three purchases cost and give together.</summary>
[Screen("ThreeBuyMoneConfirmUI")]
public sealed class UIThreeBuyMoneyConfirm : XUI
{
    private string m_type = "";
    private int m_costDiamond;

    /// <param name="buyType">"stamina", "energy" or one of the resources. The screen that sells it buys when the player agrees.</param>
    public static void ShowThreeBuyMoneyConfirmUI(string buyType) => UIMgr.instance.ShowUI("ThreeBuyMoneConfirmUI", JsonTree.Create("buyType", buyType));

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
        if (m_type.Length == 0 || GlobalManager.main_actor?.GetMainActorController() is not { } player) return;
        int bought = player.CountPurchases(m_type).Bought;
        (m_costDiamond, int amount) = (0, 0);
        for (int i = 0; i < 3; i++)
        {
            (int price, int each) = IsCounted(m_type) ? player.GetOffer(m_type, bought + i)
                : (MainActorController.GetBuyResourceCfg(bought + i)?.Tree.GetInt("buy_" + m_type) ?? 0, Prices.Amount(ConfigManager.tables, m_type, player.level, bought + i));
            m_costDiamond += price;
            amount += each;
        }
        xLabel("cost_currency")!.Text = WidgetEx.Times(m_costDiamond);
        xLabel("get_currency")!.Text = WidgetEx.Times(amount);
        xWidget<SpriteWidget>("reward_icon")!.SetSpriteName(m_type switch { "money" => "icon_money_3", "stamina" => "Icon_stamina", _ => "icon_" + m_type });
    }

    /// <summary>Others are sold by an amount that rises with the player's level.</summary>
    private static bool IsCounted(string type) => type is "energy" or "stamina";

    private void Buy()
    {
        if (Goods.Owned("diamond") < m_costDiamond) UIMgr.instance.ShowMessage("s_no_enough_diamond");
        else UIMgr.instance.OnEvent(IsCounted(m_type) ? "BuyEnergyOrStaminaUI" : "BuyMoneyUI", "BuyThreeTimes", null);
        CloseUI();
    }
}
