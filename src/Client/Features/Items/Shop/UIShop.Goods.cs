/*
 * Fills the shop with pages of goods and carries out their purchase. UpdateShop sorts the goods,
 * cuts them into pages and lets FillPage and FillGood build the cards. A tap on a card goes
 * through Offer to UIBuy, whose choice comes back to BuyItem; after the server's reply UpdateShop
 * draws everything again, so cards are not changed one by one. The VIP shop branches off early and
 * is drawn by UpdateVIPShop.
 */
namespace Dravo.Client;

/// <summary>The goods of the chosen shop, in pages.</summary>
public sealed partial class UIShop
{
    private const int MostColumns = 6, GoodsPerPage = 12;

    private int m_pageIndex;

    private UICenterXListOnScrollView Pager => xWidget<UICenterXListOnScrollView>("inventory_panel")!;

    [Message]
    public void UpdateShop()
    {
        if (!IsActive() || m_mall.Length == 0) return;
        if (IsVipOpen)
        {
            UpdateVIPShop();
            return;
        }
        // The chosen shop may be gone when the message comes, and then there is nothing left to
        // show.
        if (cur_shop is not { } shop)
        {
            CloseUI();
            return;
        }
        // The sort is stable, so goods of the same group keep the order in which the shop lists
        // them.
        List<JsonTree> goods = [.. shop.GetSubJsonTreeList("items").OrderBy(static good => good.As<GoodRecord>().Group, StringComparer.Ordinal)];
        Engine.Ui.Layouts.UpdateAll(); // a page is as large as the panel
        xWidget<XList>("inventory")!.Fill(goods.Chunk(GoodsPerPage), FillPage);
        // The new pages need their places before the pager can go back to the page the player was
        // on.
        Engine.Ui.Layouts.UpdateAll();
        Pager.Recenter(m_pageIndex);
        ShowHours(shop.GetIntList("refresh_time"));
        UpdateCurrency();
        // The first good speaks for the whole shop: if its currency has a source text, that
        // replaces the usual slogan.
        if (goods.Count > 0 && SourceOf(CurrencyOf(goods[0]).Property) is { Length: > 0 } source) xLabel("slogan")!.Text = source;
        else xLabel("slogan")!.SetTextKey(Player.GetString("slogan.shop_tip", m_mall == "goblin" ? "s_shop_tip" : ""));
    }

    private void ShowHours(List<int> hours) =>
        xLabel("desc")!.Text = Localization.Get("s_shop_refresh_time", LocalizationMgr.Habits.List(hours.Select(static hour => LocalizationMgr.FormatServerHours([hour]))));

    private void FillPage(Widget page, JsonTree[] goods)
    {
        Widget panel = xWidget<Widget>("inventory_panel")!;
        (page.Width, page.Height) = (panel.Width, panel.Height);
        XList list = page.GetWidget<XList>("goods")!;
        // Rounds up: 7 goods need (7 + 5) / 6 = 2 rows. The page named "0" then takes (7 + 1) / 2
        // = 4 columns, giving 4 and 3 instead of 6 and 1. Chunk yields no empty page, so rows is
        // at least 1.
        int rows = (goods.Length + MostColumns - 1) / MostColumns;
        // Few goods share the room, but what is left over for a last page looks like the others.
        list.m_columns = page.Object.Name == "0" ? (goods.Length + rows - 1) / rows : MostColumns;
        list.Fill(goods, (card, good) => FillGood(card, good));
        page.UpdateLayout();
    }

    /// <summary>
    /// Of three pages the first shows only next_page, the last only pre_page; the VIP shop shows
    /// neither.
    /// </summary>
    private void ShowArrows(int pages)
    {
        xSubObject("pre_page")!.SetActive(!IsVipOpen && m_pageIndex > 0);
        xSubObject("next_page")!.SetActive(!IsVipOpen && m_pageIndex < pages - 1);
    }

    private void FillGood(Widget card, GoodRecord good)
    {
        good.Tree.prototype ??= ConfigManager.tables.Row<ItemRow>(good.Id);
        card.GetWidget<Label>("name")!.SetItemName(good);
        XViewBox box = card.GetWidget<XViewBox>("item")!;
        box.SetItem(good.Tree);
        CurrencyRow currency = CurrencyOf(good);
        card.GetWidget<SpriteWidget>("money_count/icon")!.SetSpriteName(currency.Icon);
        Label price = card.GetWidget<Label>("money_count/value")!;
        price.SetInt(good.TotalPrice);
        price.TextColour = XColorTable.NameToColor(Player.GetInt(currency.Property) < good.TotalPrice ? "red" : "white");
        float discount = good.Discount;
        SceneObject badge = card.Object.FindSubObjectRecursive("discount")!;
        badge.SetActive(discount < 1);
        // Discount is the part of the price still to pay. For 0.8 the float result lies just under
        // 20, and the added 0.01 keeps the cast from cutting it to 19; Percent then gets 0.2.
        badge.GetComponentInChildren<Label>(includeInactive: true)!.Text = Localization.Get("s_off", LocalizationMgr.Habits.Percent((int)((1 - discount) * 100 + 0.01f) / 100d));
        bool isSold = good.Sold;
        card.Object.FindSubObjectRecursive("sold_out")!.SetActive(isSold);
        box.SetGray(isSold);
        // The picture takes touches for itself, because holding it explains the good.
        box.SetListener(null, _ => Offer(good));
        card.Object.SetListener(() => Offer(good));
    }

    private void Offer(GoodRecord good)
    {
        // Sold is checked at the tap, because both listeners stay on a card that is sold out.
        if (!good.Sold) UIBuy.Show(good, choice => BuyItem(good, choice));
    }

    /// <summary>Where points come from that only one mode gives.</summary>
    private static string SourceOf(string currency) => LocalizationMgr.Exists($"s_shop_source_{currency}") ? Localization.Get($"s_shop_source_{currency}") : "";

    /// <summary>
    /// An unknown currency gives an empty row, so callers need no null check.
    /// </summary>
    private static CurrencyRow CurrencyOf(GoodRecord good) => ConfigManager.tables.Row<CurrencyRow>(good.Currency) ?? new();

    private void BuyItem(GoodRecord good, JsonTree choice)
    {
        CurrencyRow currency = CurrencyOf(good);
        int count = choice.GetInt("count");
        // Multiplied as long, since pieces times unit price could overflow an int and pass as
        // affordable.
        if (Player.GetInt(currency.Property) < (long)count * choice.GetInt("unit_price"))
        {
            string missing = Localization.Get("s_no_enough_some_currency", Localization.Get(currency.Name));
            UIMgr.instance.ShowMessage(SourceOf(currency.Property) is { Length: > 0 } source ? $"{missing} {source}" : missing);
            return;
        }
        string id = good.Id;
        // The count is in pieces, while total_price is the good's own price for one batch,
        // whatever the count.
        JsonTree body = JsonTree.Create("mall", m_mall, "shop_id", m_curShopID, "item_id", id, "count", count, "total_price", good.TotalPrice);
        Server.Ask("/shop/buyItem", body, reply =>
        {
            // The goods have changed while the player was thinking: he has paid nothing.
            if (reply.GetBool("result")) UIFlowTip.FlowGetRewards(Vector3.Zero, [new ID_Count(id, count)], "flow_item", null);
            else UIMgr.instance.ShowMessage("s_shop_stock_refreshed");
            // The reply can come after the screen is gone. A refusal also redraws, as the goods on
            // show may be outdated.
            if (this.IsAlive()) UpdateShop();
        });
    }

    private void UpdateCurrency()
    {
        // Nib's stall shows all shops, each with points of its own.
        bool isKnown = s_scores.TryGetValue(m_mall, out (string Property, string Icon) score) || s_scores.TryGetValue(m_curShopID, out score);
        // The mall is looked up first and the single shop only if that fails, so score is filled
        // whenever isKnown is true.
        SceneObject widget = xSubObject("currency_count")!;
        widget.SetActive(isKnown);
        if (!isKnown) return;
        widget.GetWidget<SpriteWidget>("icon")!.SetSpriteName(score.Icon);
        widget.GetWidget<Label>("value")!.SetInt(Player.GetInt(score.Property));
    }
}
