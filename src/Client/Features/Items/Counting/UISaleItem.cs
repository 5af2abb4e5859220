/*
 * Asks for a number of one item and then sells it, takes it apart, uses it or opens it, as its
 * type demands. OnShow fills the labels and sets the range of the selector, whose choice reaches
 * m_count and the price panel through UpdateCount. Confirm sends boxes to OpenRandomBox and
 * everything else to SaleItem. Both ways end in Finish, which shows the reward, tells the caller
 * and closes the screen.
 */
namespace Dravo.Client;

/// <summary>How many of an item are sold, taken apart, used up or opened.</summary>
[Screen("SaleItemUI")]
public sealed class UISaleItem : XUI
{
    private ItemRecord m_item = JsonTree.Empty;
    private Action? m_cb;
    private int m_count;

    private static ItemController Items => GlobalManager.main_actor!.GetItemController()!;

    private bool IsBox => (ITEM_TYPE)m_item.Type == ITEM_TYPE.CONSUMABLE && m_item.SubType == ItemSubtype.rand_box;

    public static void ShowSaleItemUI(ItemRow item) => ShowSaleItemUI(item, null);

    /// <param name="cb">Called once it has been done.</param>
    public static void ShowSaleItemUI(ItemRow item, Action? cb) => UIMgr.instance.ShowUI("SaleItemUI", JsonTree.Create("item", item, "cb", cb));

    [Sample]
    private static void OpenSample() => ShowSaleItemUI(ConfigManager.tables.Row<ItemRow>("5060")!);

    public override void OnStart()
    {
        base.OnStart();
        xButton("SaleBtn").SetListener(Confirm);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_item = e.ps.GetSubJsonTree("item") ?? JsonTree.Empty;
        m_cb = e.ps.GetObject("cb") as Action;
        // Items relies on a main actor, so nothing below may run without one.
        if (GlobalManager.main_actor is null || m_item.Id.Length == 0) return;
        int held = Items.GetItemCount(m_item.Id);
        xLabel("EquipName")!.SetTextKey(m_item.Name);
        xLabel("ItemCount")!.Text = Localization.Get("s_has_item_count", WidgetEx.Digits(held));
        // Of equal pieces the plainest goes, whichever was chosen.
        xWidget<XViewBox>("Header")!.SetItem(Items.FirstToGo(m_item.Id, 1).FirstOrDefault() ?? m_item);
        ShowTitles();
        // A box gives one of the same things each time, so there is no sum to show. Nor is there one of a single thing.
        xSubObject("CurPrice")!.SetActive(!IsBox && (held != 1 || !m_item.CanSale));
        xLabel("SelectCountTitle")!.Object.SetActive(held != 1);
        xSubObject("Price")!.SetActive(m_item.CanSale);
        Object.GetWidget<XItemPricePanel>("Price")?.SetPrice(m_item);
        // The choice runs from 0 to the number held, for boxes with an upper limit as well. It
        // starts at 1, or at 0 when none is held.
        xWidget<XSelectNumWidget>("progress")!.SetSelectNumWidget(0, IsBox ? Math.Min(held, Sale.MostBoxesAtOnce) : held, Math.Min(1, held), 1, chosen => UpdateCount(chosen.GetInt("num")));
    }

    public override void OnClickScreen() => CloseUI();

    private void ShowTitles()
    {
        // The first fitting arm wins, so the box arm has to stand before the general one for
        // consumables, which a box would fit too. Equipment of quality 3 is taken apart, of
        // quality 2 sold; consumables of subtype exp fall through to the sale.
        ITEM_TYPE type = (ITEM_TYPE)m_item.Type;
        (string single, string select, string sure) = type switch
        {
            ITEM_TYPE.EQUIP when m_item.Quality > 2 => ("s_decompose_can_get", "s_select_decompose_count", "s_make_sure_decompose"),
            ITEM_TYPE.CONSUMABLE when IsBox => ("s_use_single_random_can_get", "s_select_use_count", "s_make_sure_use"),
            ITEM_TYPE.CONSUMABLE when m_item.SubType != ItemSubtype.exp => ("s_use_single_can_get", "s_select_use_count", "s_make_sure_use"),
            _ => ("s_selling_price", "s_select_sale_count", "s_make_sure_sale"),
        };
        Object.GetWidget<Label>("SinglePriceTitle")!.SetTextKey(single);
        xLabel("SelectCountTitle")!.SetTextKey(select);
        Object.GetWidget<Label>("TotalPriceTitle")!.SetTextKey(IsBox ? single : "s_can_get");
        xButton("SaleBtn")!.SetTextKey(sure);
    }

    private void UpdateCount(int count)
    {
        m_count = count;
        // Confirm later reads the reward from this panel, so it has to follow the chosen number.
        Object.GetWidget<XItemPricePanel>("CurPrice")?.SetPrice(m_item, count);
    }

    private void Confirm()
    {
        string id = m_item.Id;
        // What a random box gives is known only from the answer, which goes straight to Finish.
        // For the rest the reward is the sum on the "CurPrice" panel. AskToUseUp gets the very
        // pieces that would go first, and the sale waits in its callback.
        if (m_count < 1) UIMgr.instance.ShowMessage("s_item_can_not_zero");
        else if (IsBox) Items.OpenRandomBox(id, m_count, Finish);
        else ItemController.AskToUseUp(Items.FirstToGo(id, m_count), () => Items.SaleItem(id, m_count, () => Finish(Object.GetWidget<XItemPricePanel>("CurPrice")!.reward)));
    }

    private void Finish(JsonTree reward)
    {
        UIFlowTip.FlowGetRewards(Vector3.Zero, reward, "flow_item", 1.5f, null);
        m_cb?.Invoke();
        CloseUI();
    }
}
