/*
 * Lets the player choose how many batches of one good to buy and returns the choice through a
 * callback, without asking the server itself. OnShow takes good and callback from the event,
 * describes the good and sets up the choice. Each change goes through ShowCount, which keeps
 * m_count and the shown price in step, and Confirm turns batches into pieces for the caller.
 */
namespace Dravo.Client;

/// <summary>A good of a shop, and how many batches of it the player wants. Whoever asks sends the purchase.</summary>
[Screen("BuyUI")]
public sealed class UIBuy : XUI
{
    private Action<JsonTree>? m_buyCB;
    private GoodRecord m_good = JsonTree.Empty;
    private CurrencyRow m_currency = new();
    /// <summary>
    /// Counted in batches, not pieces; Confirm multiplies it by base_count.
    /// </summary>
    private int m_count = 1;
    /// <summary>
    /// Pieces in one batch, kept at 1 or more because Confirm divides by it.
    /// </summary>
    private int base_count = 1;

    /// <param name="cb">Gets "count", in pieces, and "unit_price".</param>
    public static void Show(ItemRow item, Action<JsonTree> cb) => UIMgr.instance.ShowUI("BuyUI", JsonTree.Create("item", item, "cb", cb));

    [Sample]
    private static void OpenSample()
    {
        GoodRecord good = JsonTree.Create("id", "harbour_helm", "count", 1, "currency", 2, "total_price", 8);
        good.Tree.prototype = ConfigManager.tables.Row<ItemRow>("harbour_helm");
        Show(good, static _ => { });
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("buy").SetListener(Confirm);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_buyCB = e.ps.GetUIEventCallback("cb");
        m_good = e.ps.GetSubJsonTree("item") ?? JsonTree.Empty;
        // The steps below read main_actor without a check, so they must not run before there is
        // one.
        if (m_good.Id.Length == 0 || GlobalManager.main_actor is null) return;
        base_count = Math.Max(1, m_good.Amount);
        m_currency = ConfigManager.tables.Row<CurrencyRow>(m_good.Currency) ?? new();
        Describe();
        ShowWearers();
        ChooseCount();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        m_count = 1;
    }

    private void Describe()
    {
        xLabel("name")!.SetTextKey(m_good.Name);
        xWidget<XViewBox>("vb")!.SetItem(m_good.Tree);
        xLabel("ItemCount")!.Text = Localization.Get("s_has_item_count", WidgetEx.Digits(Goods.Owned(m_good.Id)));
        JsonTree properties = m_good.NCp ?? JsonTree.Empty;
        bool hasAny = properties.Count > 0;
        xSubObject("property")!.SetActive(hasAny);
        xSubObject("desc_lbl")!.SetActive(!hasAny);
        xLabel("desc_lbl")?.SetTextKey(m_good.Desc);
        if (hasAny) xWidget<XList>("property")!.Fill(properties.GetKeysArray().Where(name => properties.GetFloat(name) != 0).ToArray(), (row, name) =>
        {
            row.GetWidget<Label>("name")!.SetTextKey(name);
            row.GetWidget<Label>("value")!.Text = PropertyFormatMgr.FormatPropValue(name, properties.GetFloat(name));
        });
    }

    /// <summary>
    /// Without an equip controller or any fitting hero the whole part is hidden. Heroes below the
    /// level of the good are marked in gray.
    /// </summary>
    private void ShowWearers()
    {
        List<string> heroes = GlobalManager.main_actor!.GetEquipController()?.GetItemCanOnEquipHeroList(m_good.Id) ?? [];
        xSubObject("canUseHeroList")!.SetActive(heroes.Count > 0);
        if (heroes.Count > 0) xWidget<XList>("heroList")!.Fill(heroes, (cell, id) =>
        {
            if (GlobalManager.main_actor!.GetHeroController()!.GetHeroByID(id)?.As<HeroRecord>() is not { } hero) return;
            XViewBox box = cell.Object.GetComponent<XViewBox>()!;
            box.SetHero(hero);
            if (hero.Level < m_good.Level) box.SetRTPlusGray(true);
            else box.SetRTPlus(true);
        });
    }

    /// <summary>At least one batch can be chosen, also by who can't pay it: the price says so.</summary>
    private void ChooseCount()
    {
        // A free good counts as price 1 here, which keeps the division below from failing.
        int currency = m_good.CurrencyId, price = Math.Max(1, m_good.TotalPrice);
        int most = Shops.MostBatches(ConfigManager.tables, currency, GlobalManager.main_actor!.GetMainActorController()!.vip_level);
        // With 50 owned and a price of 8 the purse allows 6 batches, unless the limit for the VIP
        // level is lower. With 5 owned it gives 0, which is raised to 1.
        most = Math.Max(1, Math.Min(most, Goods.Owned(m_good.Currency) / price));
        xSubObject("changeCount")!.SetActive(currency == Shops.Diamonds && most > 1);
        xWidget<SpriteWidget>("need_diamond/icon")!.SetSpriteName(m_currency.Icon);
        xWidget<XViewBox>("get_count/vb")!.SetItem(m_good.Tree);
        // Fills in price and pieces even when the selector is missing or hidden, as it is for
        // currencies other than diamonds.
        ShowCount(1);
        xWidget<XSelectNumWidget>("progress")?.SetSelectNumWidget(1, most, 1, 1, chosen => ShowCount(chosen.GetInt("num")));
    }

    private void ShowCount(int batches)
    {
        m_count = batches;
        int price = batches * m_good.TotalPrice;
        Label need = xLabel("price")!;
        need.Text = WidgetEx.Times(price);
        need.TextColour = XColorTable.NameToColor(Goods.Owned(m_good.Currency) < price ? "red" : "white");
        xLabel("items")!.Text = WidgetEx.Times(batches * base_count);
    }

    private void Confirm()
    {
        if (m_buyCB is not { } cb) return;
        // Three batches of 5 pieces at 40 each give count 15 and unit_price 8. This has to be
        // built before CloseUI, because OnClose sets m_count back to 1.
        JsonTree choice = JsonTree.Create("count", m_count * base_count, "unit_price", m_good.TotalPrice / base_count);
        CloseUI();
        cb(choice);
    }
}
