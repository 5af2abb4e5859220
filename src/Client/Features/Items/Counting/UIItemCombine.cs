/*
 * Lets the player choose how many whole things to make of the pieces he holds, and asks the server
 * to make them. OnShow takes the piece from the screen parameters, and UpdateUI works out the
 * possible number and sets up the selector, which reports its choice into m_count. Combine sends
 * that number through ItemCraftController.
 */
namespace Dravo.Client;

/// <summary>Pieces become whole things.</summary>
[Screen("ItemCombineUI")]
public sealed class UIItemCombine : XUI
{
    private ItemRecord m_item = JsonTree.Empty;
    /// <summary>
    /// Optional: Show passes no "cb", which leaves this null.
    /// </summary>
    private Action? m_cb;
    private int m_count;

    public UIItemCombine()
    {
        modal = MODAL_TYPE.NONE;
        animationMode = ANIMATION_MODE.NONE;
        mutexGroup = "item_op";
    }

    public static void Show(ItemRow item) => UIMgr.instance.ShowUI("ItemCombineUI", JsonTree.Create("item", item));

    [Sample]
    private static void OpenSample() => Show(ConfigManager.tables.Row<ItemRow>("piece_star")!);

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_combine").SetListener(Combine);
        xButton("source").SetListener(() => UIItemOutput.ShowItemOutputUI(m_item));
        // The number of pieces can change while the screen is open, so the limit is worked out
        // anew with each change of "items".
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items"], this, UpdateUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_item = e.ps.GetSubJsonTree("item") ?? JsonTree.Empty;
        m_cb = e.ps.GetObject("cb") as Action;
        UpdateUI();
    }

    private void UpdateUI()
    {
        int need = m_item.Tree.GetInt("compose_need_count");
        // Also guards the division below, which would fail with a need of 0.
        if (need < 1) return;
        int held = GlobalManager.main_actor?.GetItemController()?.GetItemCount(m_item.Id) ?? 0;
        xLabel("EquipName")!.SetItemName(m_item);
        xLabel("ItemCount")!.Text = Localization.Get("s_has_item_count", WidgetEx.Digits(held));
        xLabel("need")!.Text = Localization.Get("s_combine_need", need);
        xLabel("desc")!.SetTextKey(m_item.Desc);
        xWidget<XViewBox>("Header")!.SetItem(m_item);
        // Integer division drops the remainder: 25 pieces at 10 each make 2 wholes, 9 make none
        // and turn the button off.
        int most = Math.Min(held / need, Sale.MostWholesAtOnce);
        xButton("btn_combine")!.IsInteractable = most > 0;
        // Starts at 1 if at least one whole is possible, otherwise at 0.
        xWidget<XSelectNumWidget>("progress")!.SetSelectNumWidget(0, most, Math.Min(1, most), 1, chosen => m_count = chosen.GetInt("num"));
    }

    private void Combine()
    {
        if (m_count < 1)
        {
            UIMgr.instance.ShowMessage("s_item_can_not_zero");
            return;
        }
        // Only consumables of the frag subtype are sent to the server; for others the button does
        // nothing.
        if ((ITEM_TYPE)m_item.Type != ITEM_TYPE.CONSUMABLE || m_item.SubType != ItemSubtype.frag) return;
        GlobalManager.main_actor!.GetItemCraftController()!.CombineItem(m_item.Id, m_count, WhileShown<JsonTree>(reward =>
        {
            UIFlowTip.FlowGetRewards(Vector3.Zero, reward, "flow_item", 1.5f, null);
            m_cb?.Invoke();
            CloseUI();
        }));
    }
}
