/*
 * Asks the player to confirm a paid restock or reset and then sends the request for it. ShowShop,
 * ShowLevel and ShowBloodBattle put what their type needs into a JsonTree, and Show adds price,
 * times and type and opens the screen. OnShow writes the texts and ties the Sure button to Buy
 * with that same tree. Buy picks the request by m_type, and Ask sends it, closes the screen on the
 * answer and tells the screen concerned to refresh.
 */
namespace Dravo.Client;

/// <summary>Asks before something is bought anew: a shop's goods, the tries of a level, another round of a mode.</summary>
[Screen("RestockUI")]
public sealed class UIRestock : XUI
{
    /// <summary>
    /// Travels as a number in the screen's parameters: Show writes it and OnShow reads it back into
    /// m_type.
    /// </summary>
    public enum RESTOCK_TYPE { SHOP = 1, LEVEL = 2, BLOODBATTLE = 3 }

    private RESTOCK_TYPE m_type;

    public static void ShowShop(string refresh_currency, int count, int restock_times, string shop_id) =>
        Show(refresh_currency, count, restock_times, RESTOCK_TYPE.SHOP, JsonTree.Create("shop_id", shop_id));

    /// <param name="msg">area_id, dungeon_id, level_id and the type, "boss" or "common".</param>
    public static void ShowLevel(string refresh_currency, int count, int restock_times, JsonTree msg) =>
        Show(refresh_currency, count, restock_times, RESTOCK_TYPE.LEVEL, JsonTree.Create("msg", msg));

    public static void ShowBloodBattle(string refresh_currency, int count, int restock_times) =>
        Show(refresh_currency, count, restock_times, RESTOCK_TYPE.BLOODBATTLE, new JsonTree());

    [Sample]
    private static void OpenSample() => ShowLevel("2", 30, 1, new JsonTree());

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        JsonTree ps = e.ps ?? JsonTree.Empty;
        m_type = ps.GetEnum<RESTOCK_TYPE>("type");
        ShowPrice(ps.GetString("refresh_currency"), ps.GetInt("count"));
        xLabel("times")!.Text = Localization.Get("s_refine_time", ps.GetInt("restock_times"));
        // One stem gives all three text keys: a level uses s_reset, s_reset_cost and
        // s_reset_times, a shop the same with s_restock.
        string what = m_type == RESTOCK_TYPE.SHOP ? "s_restock" : "s_reset";
        xLabel("title")!.SetTextKey(what);
        xLabel("needCount/Label")!.SetTextKey(what + "_cost");
        xLabel("restockTimes/Label")!.SetTextKey(what + "_times");
        // Bound on each show and not once at the start, because the listener holds the parameters
        // of this showing.
        xButton("Sure").SetListener(() => Buy(ps));
    }

    /// <summary>What it asks is no longer true: prices begin anew.</summary>
    public override void OnNewDay() => CloseUI();

    private static void Show(string currency, int count, int times, RESTOCK_TYPE type, JsonTree ps)
    {
        // Merge changes the tree it is called on, so each caller passes a new one; ShowLevel wraps
        // msg in its own tree and leaves it as it is.
        ps.Merge(JsonTree.Create("refresh_currency", currency, "count", count, "restock_times", times, "type", (int)type));
        UIMgr.instance.ShowUI("RestockUI", ps);
    }

    private void ShowPrice(string currencyID, int price)
    {
        CurrencyRow currency = ConfigManager.tables.Row<CurrencyRow>(currencyID) ?? new();
        xWidget<SpriteWidget>("typeIcon")!.SetSpriteName(currency.Icon);
        xLabel("typeName")!.SetTextKey(currency.Name);
        Label label = xLabel("count")!;
        label.SetInt(price);
        // Without a player the comparison with null is false and the price turns red. An equal
        // amount is enough: 30 for a price of 30 stays white.
        bool isEnough = GlobalManager.main_actor?.GetPropController()?.GetInt(currency.Property) >= price;
        label.TextColour = isEnough ? SkiaSharp.SKColors.White : XColorTable.NameToColor("red");
    }

    private void Buy(JsonTree ps)
    {
        switch (m_type)
        {
            case RESTOCK_TYPE.SHOP:
                Ask("/shop/restock", JsonTree.Create("shop_id", ps.GetString("shop_id")), "s_shop_stock_refreshed", "ShopUI", "UpdateShop");
                break;
            case RESTOCK_TYPE.LEVEL:
                BuyTries(ps.GetSubJsonTree("msg") ?? JsonTree.Empty);
                break;
            case RESTOCK_TYPE.BLOODBATTLE:
                Ask("/vip/buyResetBloodBattleTimes", new JsonTree(), "s_buy_success", "BloodBattleUI", "UpdateUI");
                break;
        }
    }

    private void BuyTries(JsonTree msg)
    {
        string type = msg.GetString("type");
        // Only these two types have a request. The sample opens with an empty message, so Sure
        // does nothing there.
        if (type is not ("boss" or "common")) return;
        // The event carries the type in its name, for example reset_mainline_boss_level, and the
        // level_id as its data.
        Ask(type == "boss" ? "/mainline/resetBossLevelTimes" : "/mainline/resetCommonLevelTimes", msg, "s_buy_success", "LevelInfoUI", "UpdateUI", () =>
            GlobalManager.instance.eventService.FireEvent($"reset_mainline_{type}_level", JsonTree.Create("level_id", msg.GetString("level_id"))));
    }

    private void Ask(string url, JsonTree body, string toast, string screen, string message, Action? bought = null) =>
        Server.Ask(url, body, () =>
        {
            CloseUI();
            UIMgr.instance.ShowMessage(toast);
            // Runs before the other screen is told to refresh, so that whatever it changes is in
            // place when that screen draws.
            bought?.Invoke();
            UIMgr.instance.OnEvent(screen, message, null);
        });
}
