namespace Dravo.Client;

/// <summary>Brings every shape in which rewards travel into one: pairs of good and count, currencies first.</summary>
public static class RewardList
{
    /// <summary>Where a reward keeps its items: as a flat list "id, count, …" or as a tree of counts by id.</summary>
    private static readonly string[] s_itemKeys = ["item_list", "items", "item"];

    public static List<ID_Count> Of(JsonTree? reward)
    {
        List<ID_Count> found = [];
        if (reward is null) return found;
        foreach (string key in reward.GetKeysArray())
            if (IsGood(key) && reward.GetInt(key) is not 0 and var count) found.Add(new ID_Count(key, count));
        foreach (string key in s_itemKeys) found.AddRange(ItemsIn(reward, key));
        if (reward.GetString("ig_id") is { Length: > 0 } group) found.AddRange(ItemGroupMgr.GetItemList(group));
        return found;
    }

    private static IEnumerable<ID_Count> ItemsIn(JsonTree reward, string key) =>
        reward.IsArray(key) ? JsonTree.ToID_CountArray(reward.GetStringList(key))
        : reward.GetSubJsonTree(key) is { } counts ? JsonTree.ToID_CountArray(counts)
        : [];

    /// <summary>A reward may also be nothing but counts by item id.</summary>
    private static bool IsGood(string key) =>
        XViewBox.IsCurrency(key) || UIMgr.GetResourceIcon(key).Length > 0 || ConfigManager.tables.Row<ItemRow>(key) is not null;
}
