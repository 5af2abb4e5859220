/*
 * Shows the goods a shop can draw from, sorted into three tabs. OnShow expands the shop's item
 * groups into m_goods by kind, hides empty tabs and selects one; the tab listener then fills the
 * list from m_goods.
 */
namespace Dravo.Client;

/// <summary>Everything that a shop may offer one day.</summary>
[Screen("ShopPoolUI")]
public sealed class UIShopPool : XUI
{
    private readonly Dictionary<string, List<ID_Count>> m_goods = [];
    private UIToggleEx m_toggle = null!;

    public static void Show(string shop_id)
    {
        if (shop_id.Length > 0) UIMgr.instance.ShowUI("ShopPoolUI", JsonTree.Create("shop_id", shop_id));
    }

    [Sample]
    private static void OpenSample() => Show("goblin");

    public override void OnStart()
    {
        base.OnStart();
        m_toggle = xWidget<UIToggleEx>("Category")!;
        m_toggle.SetListener(() => UpdateCurrentCategory(m_toggle.currentTab!.Name));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (ConfigManager.tables.Row<ShopRow>(e.ps.GetString("shop_id")) is not { } shop) return;
        // Fresh lists drop the goods of the shop shown before, and give every result of KindOf a
        // list to go into.
        foreach (string kind in (ReadOnlySpan<string>)["hero_stone", "equip", "item"]) m_goods[kind] = [];
        List<string> groups = shop.IgGroup;
        // A group's id stands at every third place, 0, 3, 6 and so on; the two entries after it
        // are skipped here.
        for (int i = 0; i < groups.Count; i += 3)
            foreach (ID_Count good in ItemGroupMgr.GetItemList(groups[i])) m_goods[KindOf(good.id)].Add(good);
        foreach ((string kind, List<ID_Count> goods) in m_goods) m_toggle.Object.Find(kind)!.SetActive(goods.Count > 0);
        // "item" is accepted even when empty, so First finds a tab for a shop without goods.
        m_toggle.SetTab(m_goods.First(static kind => kind.Value.Count > 0 || kind.Key == "item").Key, true);
    }

    private static string KindOf(string id) => (ITEM_TYPE)(ConfigManager.tables.Row<ItemRow>(id)?.Type ?? 0) switch
    {
        ITEM_TYPE.EQUIP => "equip",
        ITEM_TYPE.HERO_MEMORY => "hero_stone",
        _ => "item",
    };

    private void UpdateCurrentCategory(string kind)
    {
        // A tab whose name is not one of the three kinds leaves the list as it is.
        if (!m_goods.TryGetValue(kind, out List<ID_Count>? goods)) return;
        ScrollView.At(xSubObject("Packet"))?.ResetPosition();
        xWidget<XList>("list")!.Fill(goods, static (cell, good) => cell.Object.GetComponent<XViewBox>()!.SetItem(good.id, good.count));
    }
}
