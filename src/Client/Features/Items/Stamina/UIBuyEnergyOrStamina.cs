/*
 * Sells stamina or energy for diamonds. OnShow stores the kind in m_buyType, which the drawing and
 * the requests both use. The single button calls Buy at once, while the triple one opens a
 * confirmation window and BuyThreeTimes makes the purchase. Every finished request redraws price
 * and count through OnBought.
 */
namespace Dravo.Client;

/// <summary>Stamina or energy for diamonds, once or three times.</summary>
[Screen("BuyEnergyOrStaminaUI")]
public sealed class UIBuyEnergyOrStamina : XUI
{
    private string m_buyType = "";

    private static MainActorController Player => GlobalManager.main_actor!.GetMainActorController()!;

    /// <param name="buyType">"stamina" or "energy".</param>
    public static void ShowBuyEnergyOrStaminaUI(string buyType) =>
        UIMgr.instance.ShowUI("BuyEnergyOrStaminaUI", JsonTree.Create("buyType", buyType));

    [Sample]
    private static void OpenSample() => ShowBuyEnergyOrStaminaUI("stamina");

    public override void OnStart()
    {
        base.OnStart();
        xButton("buy").SetListener(() => Buy(1));
        xButton("buyThree").SetListener(() => UIThreeBuyMoneyConfirm.ShowThreeBuyMoneyConfirmUI(m_buyType));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_buyType = e.ps.GetString("buyType");
        UpdateUI();
    }

    /// <summary>
    /// Reached as a message, so the triple purchase can be started from outside this screen.
    /// </summary>
    [Message]
    public void BuyThreeTimes() => Buy(3);

    [Message]
    public void UpdateUI()
    {
        // Any other kind would have no texts or offer to show. The offer is looked up by the
        // purchases already made, so the count must be read first.
        if (m_buyType is not ("stamina" or "energy") || GlobalManager.main_actor is null) return;
        (int bought, int allowed) = Player.CountPurchases(m_buyType);
        (int price, int amount) = Player.GetOffer(m_buyType, bought);
        xLabel("name")!.SetTextKey("s_buy_" + m_buyType);
        xLabel("buy_times")!.Text = WidgetEx.Share(bought, allowed);
        xWidget<XMoneyNeed>("diamond_count")!.SetMoneyCount("diamond", price, false);
        xLabel("get_count")!.SetInt(amount);
        foreach (string icon in (ReadOnlySpan<string>)["get_icon", "title_icon"])
            xWidget<SpriteWidget>(icon)!.SetSpriteName(UIMgr.GetResourceIcon(m_buyType));
    }

    /// <summary>The requests wait for each other.</summary>
    private void Buy(int times)
    {
        (int bought, int allowed) = Player.CountPurchases(m_buyType);
        // Asks for no more than remain: with 4 of 6 bought, three times becomes Math.Min(3, 2) = 2
        // requests, one purchase each.
        if (bought >= allowed) UIMgr.instance.ShowMessage("s_buy_times_used_up");
        else for (int i = Math.Min(times, allowed - bought); i > 0; i--) Player.RequestPurchase(m_buyType, OnBought);
    }

    private void OnBought()
    {
        // Replies can arrive after the player has closed the window.
        if (this.IsAlive() && IsActive()) UpdateUI();
    }
}
