/*
 * Opens a mall and switches between its shops. ShowShopAsync asks the server first, then shows the
 * screen with the mall and an optional shop; OnShow stores both, and UpdateUI names the tabs after
 * the shop ids before it selects one. A click on a tab goes to OnOpenShop, which refuses closed
 * shops, swaps the goods and VIP panels and calls UpdateShop. The restock button, the pool window
 * and the sync listener work on m_curShopID, the shop chosen last.
 */
namespace Dravo.Client;

/// <summary>A mall: its shops as tabs, and packages by VIP rank. The server lays out the goods before the screen opens.</summary>
[Screen("ShopUI")]
public sealed partial class UIShop : XUI
{
    private const string ScreenName = "ShopUI";
    private const string VipTab = "shop_vip";

    /// <summary>As the server calls the packages among the shops.</summary>
    private const string VipShop = "vip_shop";

    /// <summary>Points that only one mode gives are shown beside its goods.</summary>
    private static readonly Dictionary<string, (string Property, string Icon)> s_scores = new()
    {
        ["honor"] = ("honor", "arena_honor"),
        ["blood_battle_shop"] = ("b_score", "blood_battle_score"),
        ["world_boss_shop"] = ("w_boss_score", "world_boss_score"),
        ["guild"] = ("union_score", "union_score"),
        ["king"] = ("king_score", "king_score"),
        ["endless"] = ("endless_score", "wujinjifen_1"),
    };

    private string m_mall = "";
    /// <summary>
    /// Keeps the last ordinary shop while the VIP tab is open, because OnOpenShop does not write it
    /// for that tab. Empty until a parameter or the first tab fills it.
    /// </summary>
    private string m_curShopID = "";
    private UIToggleEx m_shopTab = null!;

    public UIShop()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    /// <summary>
    /// Compares tab names, which works because UpdateShopTab renames the shop tabs but leaves the
    /// VIP tab its own name.
    /// </summary>
    private bool IsVipOpen => m_shopTab.currentTab?.Name == VipTab;

    /// <summary>
    /// Needs a main actor; OnShow returns before it uses this when there is none.
    /// </summary>
    private static PropController Player => GlobalManager.main_actor!.GetPropController()!;

    /// <summary>The goods of the chosen shop; what they lack is in the shop's row.</summary>
    private JsonTree? cur_shop
    {
        get
        {
            // Null while no shop is chosen or the player's data holds no such shop, so callers
            // must check.
            if (m_curShopID.Length == 0 || Player.GetSubJsonTree("shop." + m_curShopID) is not { } shop) return null;
            // The row is attached once per tree; a tree that already has a prototype keeps it.
            shop.prototype ??= ConfigManager.tables.Row<ShopRow>(m_curShopID);
            return shop;
        }
    }

    /// <param name="param_1">The shop whose tab opens; empty for the first one.</param>
    public static void ShowShop(string mall, string param_1) => GlobalManager.instance.StartRoutine(ShowShopAsync(mall, param_1));

    public static IEnumerator ShowShopAsync(string mall, string param_1)
    {
        // A mall of exactly one shop that is still closed ends here with a message, and the server
        // is not asked. A mall of two or more opens anyway, and OnOpenShop turns the player back
        // at each closed tab.
        if (ConfigManager.tables.Row<MallRow>(mall)?.ShopList is [var only] && !IsOpen(only))
        {
            TellWhenOpen(only);
            yield break;
        }
        // Null means that no reply has come; the callbacks put "ok" or the error text here, and
        // the loop below waits for either.
        string? answer = null;
        JsonTree ps = JsonTree.Create("mall", mall);
        Server.Ask("/shop/openShop", ps, () => answer = "ok", error => answer = error);
        while (answer is null) yield return null;
        if (answer != "ok")
        {
            UIMgr.instance.ShowMessage(answer);
            yield break;
        }
        // Added after the reply, so the request carries the mall alone; the same tree then serves
        // as the screen's parameters.
        if (param_1.Length > 0) ps.SetString("param_1", param_1);
        // The routine ends once the screen is active, so a caller that waits for it can use the
        // screen's widgets next.
        UIMgr.instance.ShowUI(ScreenName, ps);
        while (!UIMgr.instance.IsUIActive(ScreenName)) yield return null;
    }

    /// <summary>
    /// False without a main actor; an id without a row is judged by an empty ShopRow.
    /// </summary>
    public static bool IsOpen(string shop_id) => GlobalManager.main_actor?.GetMainActorController() is { } player
        && Shops.IsOpen(ConfigManager.tables.Row<ShopRow>(shop_id) ?? new(), player.level, player.vip_level);

    private static void TellWhenOpen(string shop)
    {
        ShopRow row = ConfigManager.tables.Need<ShopRow>(shop);
        UIMgr.instance.ShowMessage(Localization.Get("s_shop_open_level_prompt", row.OpenLevel, row.VipOpenLevel));
    }

    [Road("goblin")]
    private static void OpenGoblin() => ShowShop("goblin", "");

    /// <summary>
    /// Here param_1 names the mall, while in OpenMall it names the shop whose tab opens.
    /// </summary>
    [Road("shop")]
    private static void OpenShop(JsonTree ps) => ShowShop(ps.GetString("param_1"), "");

    [Road(ScreenName)]
    private static void OpenMall(JsonTree ps) => ShowShop(ps.GetString("mall", "goblin"), ps.GetString("param_1"));

    [Sample]
    private static void OpenSample() => OpenGoblin();

    public override void OnStart()
    {
        base.OnStart();
        m_shopTab = xWidget<UIToggleEx>("shop_tab")!;
        m_shopTab.SetListener(OnOpenShop);
        xButton("restock").SetListener(Restock);
        // The id is read at the click, so one listener serves whichever shop is chosen then.
        xButton("shop_pool").SetListener(() => UIShopPool.Show(m_curShopID));
        xButton("pre_page").SetListener(() => Pager.CenterPre());
        xButton("next_page").SetListener(() => Pager.CenterNext());
        Pager.SetListener((_, pages, page) =>
        {
            m_pageIndex = page;
            ShowArrows(pages);
        });
        xButton("vip_help").SetListener(static () => Roads.Open("VipShopDiscountUI"));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        m_mall = e.ps.GetString("mall");
        m_curShopID = e.ps.GetString("param_1");
        actor.GetSyncController()?.SetSlowSyncListener(this, OnSlowSync);
        foreach (string currency in (ReadOnlySpan<string>)["money", "diamond"])
            Player.SetPropertyChangeEventListener(currency, this, _ => UpdateShop());
        // Without a mall there are no tabs to lay out, so the listeners are set but UpdateUI is
        // not called.
        if (m_mall.Length > 0) UpdateUI();
    }

    public override void ScreenSizeChanged()
    {
        base.ScreenSizeChanged();
        UpdateShop();
    }

    /// <summary>New goods come at hours of their own, and the player stays in the shop that he has chosen.</summary>
    public override void OnNewDay() { }

    /// <summary>
    /// The tabs come first: UpdateShopTab gives them the shop ids by which SetTab finds one, and
    /// chooses the first shop when none was asked for. In a mall without shops the id stays empty
    /// and no tab is set.
    /// </summary>
    [Message]
    public void UpdateUI()
    {
        UpdateShopTab();
        if (m_curShopID.Length > 0) m_shopTab.SetTab(m_curShopID, true);
    }

    /// <summary>
    /// Hands the mall's shops to the tabs in the order of the scene. With two shops and three
    /// ordinary tabs, the first two take the ids, the third is hidden and the VIP tab is shown;
    /// with one shop the VIP tab is hidden too. Shops beyond the number of tabs get none.
    /// </summary>
    private void UpdateShopTab()
    {
        List<string> shops = ConfigManager.tables.Row<MallRow>(m_mall)?.ShopList ?? [];
        int i = 0;
        foreach (SceneObject tab in m_shopTab.Object.Children.ToArray())
        {
            bool isVip = tab.Name == VipTab;
            tab.SetActive(isVip ? shops.Count > 1 : i < shops.Count);
            // The VIP tab uses up no shop, so it may stand anywhere among the tabs.
            if (isVip || i >= shops.Count) continue;
            tab.Name = shops[i++];
            tab.GetComponentInChildren<Label>()!.SetTextKey(ConfigManager.tables.Row<ShopRow>(tab.Name)!.Name);
            // A shop that was asked for, or that the player has chosen, is kept when the tabs are
            // laid out again.
            if (m_curShopID.Length == 0) m_curShopID = tab.Name;
        }
    }

    private void OnOpenShop()
    {
        string tab = m_shopTab.currentTab!.Name;
        bool isVip = IsVipOpen;
        // The toggle already reports the new tab here, so a refusal has to set it back. Whether
        // Vip_Panel is visible tells which view that was, as m_curShopID does not record the VIP
        // tab.
        if (!isVip && !IsOpen(tab))
        {
            TellWhenOpen(tab);
            // The goods in view are still those of the other shop.
            m_shopTab.SetClickState(xSubObject("Vip_Panel")!.ActiveSelf ? VipTab : m_curShopID);
            return;
        }
        foreach (string part in (ReadOnlySpan<string>)["viewBtns", "Vip_Panel"]) xSubObject(part)!.SetActive(isVip);
        foreach (string part in (ReadOnlySpan<string>)["inventory_panel", "bt", "slogan", "currency_count"]) xSubObject(part)!.SetActive(!isVip);
        if (!isVip) m_curShopID = tab;
        // The page of the former shop means nothing in the new one; the arrows start from zero
        // pages until the pager reports its count.
        m_pageIndex = 0;
        ShowArrows(0);
        UpdateShop();
    }

    private void Restock()
    {
        if (cur_shop is not { } shop) return;
        int times = shop.GetInt("restock_times");
        // The price is worked out from the restocks already made, and the window gets the same
        // number.
        UIRestock.ShowShop(shop.GetString("refresh_currency"), Shops.RestockPrice(shop, times), times, m_curShopID);
    }

    private void OnSlowSync(XEvent e)
    {
        // Only a refresh of the view that is open counts. On the "honor" tab a list with just
        // "vip_shop" is ignored; on the VIP tab the name to look for is "vip_shop", not the tab's
        // "shop_vip".
        if (!IsActive() || !e.ps.GetStringList("shop.refreshed_shop_list").Contains(IsVipOpen ? VipShop : m_curShopID)) return;
        UIMgr.instance.ShowMessage("s_shop_stock_refreshed");
        UpdateShop();
    }
}
