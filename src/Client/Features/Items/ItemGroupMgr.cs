namespace Dravo.Client;

/// <summary>What a group of items can give.</summary>
public static class ItemGroupMgr
{
    /// <summary>Groups with chances have them as a third value of each entry.</summary>
    private const string WithChances = "icp";

    public static List<ID_Count> GetItemList(string id)
    {
        List<ID_Count> list = new List<ID_Count>();
        if (ConfigManager.tables.Row<ItemGroupRow>(id) is not { } group) return list;
        List<string> items = group.Items;
        int step = group.Category == WithChances ? 3 : 2;
        for (int i = 0; i + 1 < items.Count; i += step) list.Add(new ID_Count(items[i], int.Parse(items[i + 1], CultureInfo.InvariantCulture)));
        return list;
    }
}
