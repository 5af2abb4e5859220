namespace Dravo.Client;

/// <summary>
/// Whether an item can be made of what the player has, missing parts made on the way. Marks and toasts go by it; the server
/// has the last word.
/// </summary>
public sealed partial class ItemController
{
    public static bool IsCanCompoundByOthers(ItemRow item) => item.NeedItem.Count > 1;

    public bool IsCanCompound(string id) => IsCanCompound(id, new JsonTree());

    /// <param name="reserved">By item, how many earlier steps have set aside.</param>
    public bool IsCanCompound(string id, JsonTree reserved) => IsCanCompound(id, reserved, []);

    /// <param name="wanted">By item, how many are still to be made.</param>
    public bool IsCanCompound1(string id, JsonTree wanted) => IsCanCompound1(id, wanted, []);

    /// <summary>What making an item takes: "money", and below "item" the count of each basic material.</summary>
    public JsonTree GetCompoundNeedInfo(string id, JsonTree? info)
    {
        info ??= new JsonTree();
        ItemRow row = ConfigManager.tables.Row<ItemRow>(id) ?? new();
        if (!IsCanCompoundByOthers(row))
        {
            info.SetInt("item." + id, info.GetInt("item." + id) + 1);
            return info;
        }
        info.SetInt("money", info.GetInt("money") + row.NeedMoney);
        foreach (ID_Count part in PartsOf(row)) AddNeed(part, info);
        return info;
    }

    private void AddNeed(ID_Count part, JsonTree info)
    {
        string path = "item." + part.id;
        int known = info.GetInt(path);
        int free = Math.Max(0, GetItemCount(part.id) - known);
        int missing = Math.Max(0, part.count - free);
        info.SetInt(path, known + part.count - missing);
        if (!IsCanCompoundByOthers(ConfigManager.tables.Row<ItemRow>(part.id) ?? JsonTree.Empty)) info.SetInt(path, known + part.count);
        else for (; missing > 0; missing--) GetCompoundNeedInfo(part.id, info);
    }

    // The items on the way down: a recipe that leads back to itself can't be finished.
    private bool IsCanCompound(string id, JsonTree reserved, HashSet<string> making)
    {
        if (ConfigManager.tables.Row<ItemRow>(id) is not { } row || !IsCanCompoundByOthers(row) || !making.Add(id)) return false;
        foreach (ID_Count part in PartsOf(row))
        {
            if (part.count >= 2)
            {
                making.Remove(id);
                return IsCanCompound1(id, reserved, making);
            }
            int taken = reserved.GetInt(part.id);
            if (GetItemCount(part.id) - taken >= part.count) reserved.SetInt(part.id, taken + part.count);
            else if (!IsCanCompound(part.id, reserved, making)) return false;
        }
        making.Remove(id);
        return true;
    }

    private bool IsCanCompound1(string id, JsonTree wanted, HashSet<string> making)
    {
        if (ConfigManager.tables.Row<ItemRow>(id) is not { } row || !IsCanCompoundByOthers(row) || !making.Add(id)) return false;
        int times = Math.Max(1, wanted.GetInt(id));
        foreach (ID_Count part in PartsOf(row))
        {
            int missing = part.count * times - GetItemCount(part.id);
            if (missing <= 0) continue;
            wanted.SetInt(part.id, wanted.GetInt(part.id) + missing);
            if (!IsCanCompound1(part.id, wanted, making)) return false;
        }
        making.Remove(id);
        return true;
    }

    private static List<ID_Count> PartsOf(ItemRow row) => JsonTree.ToID_CountArray(row.NeedItem);
}
