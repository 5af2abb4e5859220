/*
 * Shows goods by kind, each tab filling the same list with its own cards. The tab listener looks
 * the goods up in s_goods by the tab's name and passes them to Fill, which derives count and price
 * from the position. The refresh button takes the same way by choosing the daily tab again.
 */
namespace Dravo.Client;

/// <summary>To copy for a shop.</summary>
[Screen("SampleStallUI")]
public sealed class UISampleStall : XUI
{
    /// <summary>
    /// The keys must match the names of the tabs, or the lookup in the listener throws.
    /// </summary>
    private static readonly Dictionary<string, string[]> s_goods = new()
    {
        ["daily"] = ["5004", "5005", "5060", "5021", "5040", "5016", "5006", "5001", "5002", "5003"],
        ["gear"] = ["market_helm", "market_armour", "gatehouse_boots", "gatehouse_ring", "harbour_archer"],
        ["letters"] = ["invite_knight_m", "invite_shield_maiden_f", "invite_wizard_m"],
    };

    public UISampleStall() => uiType = UI_TYPE.FULL_SCREEN;

    public override void OnStart()
    {
        base.OnStart();
        UIToggleEx kinds = xWidget<UIToggleEx>("kinds")!;
        // The listener comes first, because nothing else calls Fill for the first tab.
        kinds.SetListener(() => Fill(s_goods[kinds.currentTab!.Name])).SetTab("daily", true);
        xWidget<XPriceButton>("refresh")!.SetPrice("diamond", 20, () => kinds.SetTab("daily", true));
        xWidget<XCountdown>("new_goods")!.StartCountdown(8049, null);
        xLabel("money")!.SetInt(Goods.Owned("money"));
        xLabel("diamond")!.SetInt(Goods.Owned("diamond"));
    }

    private void Fill(string[] goods)
    {
        XList list = xWidget<XList>("goods")!;
        list.Resize(goods.Length);
        // Counts run 1, 5, 9 and begin again, prices rise by 120. The fifth card has count 5 and
        // price 600, and FillCard asks diamonds for a count of 5.
        for (int i = 0; i < goods.Length; i++) FillCard(list[i], goods[i], count: i % 3 * 4 + 1, price: 120 * (i + 1));
    }

    private static void FillCard(Widget card, string good, int count, int price)
    {
        card.GetWidget<Label>("name")!.Text = Goods.NameOf(good);
        card.GetWidget<XViewBox>("vb")!.SetItem(good, count);
        card.GetWidget<Label>("left")!.Text = Localization.Get("s_stall_left", 3);
        card.GetWidget<XPriceButton>("buy")!.SetPrice(count == 5 ? "diamond" : "money", price, () => UIMgr.instance.ShowOKCancelMessageBox(
            Localization.Get("s_stall_sure", Goods.NameOf(good), count), null, null));
    }
}
