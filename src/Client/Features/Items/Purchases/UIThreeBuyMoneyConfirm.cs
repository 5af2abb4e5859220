using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>What three purchases cost and give together.</summary>
[Screen("ThreeBuyMoneConfirmUI")]
public sealed class UIThreeBuyMoneyConfirm : XUI
{
    private int m_costDiamond;

    /// <param name="buyType">"money", "energy" or "stamina".</param>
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
        string type = e.ps.GetString("buyType");
        if (type is not ("money" or "energy" or "stamina") || GlobalManager.main_actor?.GetMainActorController() is not { } player) return;
        int bought = player.CountPurchases(type).Bought;
        (m_costDiamond, int amount) = (0, 0);
        for (int i = 0; i < 3; i++)
        {
            (int price, int each) = type == "money"
                ? (MainActorController.GetBuyResourceCfg(bought + i)?.BuyMoney ?? 0, Prices.Amount(ConfigManager.tables, "money", player.level, bought + i))
                : player.GetOffer(type, bought + i);
            m_costDiamond += price;
            amount += each;
        }
        xLabel("cost_currency")!.Text = WidgetEx.Times(m_costDiamond);
        xLabel("get_currency")!.Text = WidgetEx.Times(amount);
        xWidget<SpriteWidget>("reward_icon")!.SetSpriteName(type switch { "money" => "icon_money_3", "energy" => "icon_energy", _ => "Icon_stamina" });
    }

    private void Buy()
    {
        if (Goods.Owned("diamond") < m_costDiamond) UIMgr.instance.ShowMessage("s_no_enough_diamond");
        else UIMgr.instance.OnEvent("BuyMoneyUI", "BuyThreeTimes", null);
        CloseUI();
    }
}
