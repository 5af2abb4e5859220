/*
 * Lists the items that help on the map, with the time left for those that run, and buys or uses
 * one. UpdateUI rebuilds the whole list and runs when the screen opens, when the player's items
 * change, after a purchase or use, and when a countdown ends. Buying and using end in the same
 * request, which names only the item.
 */
namespace Dravo.Client;

/// <summary>Helpers for some hours on the map: what there is, what runs, and for how long.</summary>
[Screen("BuffUseUI")]
public sealed class UIBuffUse : XUI
{
    private List<ItemRow> m_bufItems = [];

    private static PropController Player => GlobalManager.main_actor!.GetPropController()!;

    [Sample]
    public static void Show() => UIMgr.instance.ShowUI("BuffUseUI", new JsonTree());

    public override void OnStart()
    {
        base.OnStart();
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items"], this, UpdateUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    public void UpdateUI()
    {
        m_bufItems = [.. ConfigManager.tables.Rows<ItemRow>()
            .Where(static row => row.Type == 1 && row.SubType is "11" or "12").OrderBy(static row => row.BuyPriceDiamond)];
        xWidget<XList>("buffUseList")!.Fill(m_bufItems, ShowItem);
    }

    private void ShowItem(Widget row, ItemRow item)
    {
        string id = item.Id;
        int owned = GlobalManager.main_actor!.GetItemController()!.GetItemCount(id);
        XViewBox box = row.GetWidget<XViewBox>("viewbox")!;
        box.showCount = owned > 0;
        // With none owned the box still gets a count of 1, but the number is hidden.
        box.SetItem(id, Math.Max(1, owned));
        row.GetWidget<Label>("name")!.Text = $"{Localization.Get(item.Name)} ({Localization.Get("s_hours_text", item.Mins / 60)})";
        row.GetWidget<Label>("desc")!.SetTextKey(item.Desc);
        Button button = row.GetWidget<Button>("btn")!;
        button.SetText(owned < 1 ? Localization.Get("s_buy_accelerate_diamond", item.BuyPriceDiamond) : Localization.Get("s_use"));
        button.SetListener(() => BuyOrUse(item));
        // Without an end_time for the item, the earliest date gives a time below zero, and the bar
        // is hidden.
        ShowTime(row.Object.FindSubObjectRecursive("progress")!, Player.__GetJsonTree().GetTime($"buff.{id}.end_time", DateTime.MinValue));
    }

    private void ShowTime(SceneObject progress, DateTime end)
    {
        int remaining = XDateEx.SecondsTo(end);
        progress.SetActive(remaining > 0);
        if (remaining <= 0) return;
        progress.GetComponentInChildren<XCountDownSlideBar>()!.StartCountDown(remaining);
        // Draws the list again at the end, which hides the bar.
        progress.GetComponentInChildren<XCountdown>()!.StartCountdown(end, UpdateUI);
    }

    private void BuyOrUse(ItemRow item)
    {
        int price = item.BuyPriceDiamond;
        // Counted again at the click, since the stock may have changed after the row was drawn.
        if (GlobalManager.main_actor!.GetItemController()!.GetItemCount(item.Id) >= 1) Use(item);
        else UIDiamondMessageBox.ShowOKCancelDiamondMessageBox(Localization.Get("s_speed_upgrade_build_need_diamond_tip", price), () =>
        {
            // Checked only after the player has agreed, against the diamonds he has at that
            // moment.
            if (Player.GetInt("diamond") < price) UIMgr.instance.ShowMessage("s_no_enough_diamond");
            else Use(item);
        }, null, null);
    }

    private void Use(ItemRow item) => Ask("/buff/buyBuff", JsonTree.Create("item_id", item.Id), () =>
    {
        UIMgr.instance.ShowMessage(Localization.Get("s_use_world_buff_success", Localization.Get(item.Name)));
        UpdateUI();
    });
}
