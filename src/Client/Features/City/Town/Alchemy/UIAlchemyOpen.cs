/*
 * Lists the ingredients named in the alchemy table, remembers the one picked, and asks the server
 * to brew it in the kettle whose number came with the show event. OnStart reads the table once and
 * listens for changes of the bag, so the counts are redrawn while the item list stays the same.
 * Confirm checks the choice again, and on success closes this screen and has AlchemyUI redraw its
 * kettles.
 */
namespace Dravo.Client;

/// <summary>Lets the player choose what goes into a kettle.</summary>
[Screen("AlchemyOpenUI")]
public sealed class UIAlchemyOpen : XUI
{
    private List<string> items = [];
    private string m_selectId = "";
    private int m_slot_id;
    private AlchemyController m_alchemyCtrl = null!;
    private ItemController m_itemCtrl = null!;

    public static void Show(int slot_id) => UIMgr.instance.ShowUI("AlchemyOpenUI", JsonTree.Create("slot_id", slot_id));

    public override void OnStart()
    {
        base.OnStart();
        items = [.. ConfigManager.tables.Rows<AlchemyRow>().Select(static row => row.NeedItemId)];
        m_alchemyCtrl = GlobalManager.main_actor!.GetAlchemyController()!;
        m_itemCtrl = GlobalManager.main_actor!.GetItemController()!;
        xButton("btn").SetListener(Confirm);
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items"], this, ShowItems);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_slot_id = e.ps.GetInt("slot_id");
        // An earlier choice is kept as long as the player still holds one. Otherwise the first
        // held item in table order is chosen, or "" when there is none, which Confirm answers with
        // a message.
        if (m_itemCtrl.GetItemCount(m_selectId) == 0) m_selectId = items.Find(id => m_itemCtrl.GetItemCount(id) > 0) ?? "";
        ShowItems();
    }

    private void ShowItems() => xWidget<XList>("list")!.Fill(items, ShowItem);

    private void ShowItem(Widget row, string id)
    {
        int held = m_itemCtrl.GetItemCount(id);
        XViewBox box = row.GetWidget<XViewBox>("vb")!;
        box.SetItem(id, held);
        box.SetRbText(WidgetEx.Digits(held));
        box.SetGray(held < 1);
        box.SetSelected(id == m_selectId);
        row.GetWidget<Label>("name")!.Text = Goods.NameOf(id);
        // Finds the row by its ingredient, so each ingredient should stand in one row only; with
        // two, the first would be shown for both.
        AlchemyRow brew = ConfigManager.tables.Rows<AlchemyRow>().First(one => one.NeedItemId == id);
        row.GetWidget<Label>("box")!.SetTextKey(brew.Name);
        row.GetWidget<Label>("time")!.Text = XCountdown.FormatTimeString(Brewing.Seconds(ConfigManager.tables, brew, GlobalManager.main_actor!.GetTownController()!.GetSkillBySkillID(Brewing.Lesson).GetInt("level")));
        box.SetListener(null, _ =>
        {
            m_selectId = id;
            XList list = xWidget<XList>("list")!;
            // Only the marks change, without filling the list again. This relies on row i showing
            // items[i], as ShowItems filled it.
            for (int i = 0; i < items.Count; i++) list[i].GetWidget<XViewBox>("vb")!.SetSelected(items[i] == id);
        });
    }

    private void Confirm()
    {
        // The bag can change after the choice, so the count is checked here too; an item that has
        // run out leads to the places that give it.
        if (m_selectId.Length == 0) UIMgr.instance.ShowMessage("s_select_alchemy_item");
        else if (m_itemCtrl.GetItemCount(m_selectId) < 1)
        {
            UIMgr.instance.ShowMessage("s_error_no_enough_items");
            UIItemOutput.ShowItemOutputUI(m_selectId);
        }
        else m_alchemyCtrl.OpenAlchemyBox(m_slot_id, m_selectId, () =>
        {
            CloseUI();
            UIMgr.instance.OnEvent("AlchemyUI", "UpdateUI", null);
        });
    }
}
