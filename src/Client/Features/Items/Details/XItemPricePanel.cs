namespace Dravo.Client;

/// <summary>What so many of an item bring when they are sold, used or taken apart.</summary>
public sealed class XItemPricePanel : XUIBehaviour
{
    private const int MostOfBox = 5;

    private ItemRecord m_item = JsonTree.Empty;
    private int m_num = 1;

    /// <summary>The same as a reward, ready to be shown once the server has agreed.</summary>
    public JsonTree reward { get; private set; } = new();

    public void SetPrice(ItemRow item) => SetPrice(item, 1);

    public void SetPrice(ItemRow item, int num)
    {
        (m_item, m_num) = (item.Tree, num);
        UpdateUI();
    }

    private void UpdateUI()
    {
        reward = new JsonTree();
        List<ID_Count> shown = [];
        foreach (string currency in Sale.Amounts)
        {
            int each = m_item.Tree.GetInt("sale_get_" + currency);
            if (each < 1) continue;
            shown.Add(new ID_Count(currency, each * m_num));
            reward.SetInt(currency, each * m_num);
        }
        if (JsonTree.ToID_CountArray(m_item.SaleGetItem) is [{ } item])
        {
            shown.Add(new ID_Count(item.id, item.count * m_num));
            reward.SetObject("item_list", new List<string> { item.id, (item.count * m_num).ToString(CultureInfo.InvariantCulture) });
        }
        // Each box holds one of these, however many are opened.
        if (m_item.IgBox is { Length: > 0 } box) shown.AddRange(ItemGroupMgr.GetItemList(box).Take(MostOfBox));
        // It may be filled before it is shown.
        Object.GetWidget<XRewardRow>("CanGetPanel")!.SetRewards(shown);
    }
}
