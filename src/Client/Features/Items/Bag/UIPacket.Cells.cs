using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>What the cells hold, in which order, and what touching one does.</summary>
public sealed partial class UIPacket
{
    private List<string> m_shownIDs = [];

    /// <summary>Owned items first, then equipment that can be made, then, if asked for, the rest.</summary>
    public List<JsonTree> GetItemsByType(ITEM_TYPE type, bool all)
    {
        List<JsonTree> owned = [], makeable = [], others = [];
        Dictionary<string, JsonTree> records = [];
        foreach (JsonTree record in Items!.GetItems(type)) records.TryAdd(record.GetString("id"), record);
        foreach (JsonTree row in ConfigManager.tables.Rows("item"))
        {
            if (row.GetInt("type") != (int)type || row.GetBool("force_hide")) continue;
            string id = row.GetString("id");
            if (records.TryGetValue(id, out JsonTree? record)) owned.Add(record);
            else if (row.GetBool("is_hide")) continue;
            else if (type == ITEM_TYPE.EQUIP && Items.IsCanCompound(id)) makeable.Add(row);
            else others.Add(row);
        }
        foreach (List<JsonTree> group in (List<JsonTree>[])[owned, makeable, others]) group.Sort(Comparison);
        List<JsonTree> entries = [.. owned, .. makeable];
        if (all) entries.AddRange(others);
        m_shownIDs = entries.ConvertAll(static entry => entry.GetString("id"));
        return entries;
    }

    public List<JsonTree> GetOwnEquips()
    {
        List<JsonTree> entries = Items!.GetItems(ITEM_TYPE.EQUIP);
        entries.Sort(Comparison);
        m_shownIDs = entries.ConvertAll(static entry => entry.GetString("id"));
        return entries;
    }

    public static int Comparison(JsonTree x, JsonTree y) => KeyOf(x).CompareTo(KeyOf(y));

    private static int KeyOf(JsonTree entry) => entry.GetInt("quality") * 10 + entry.GetInt("limit_level") + entry.GetInt("gem_level");

    private void FillCell(Widget cell, JsonTree? entry)
    {
        XViewBox box = cell.Object.GetComponent<XViewBox>()!;
        if (entry is null)
        {
            box.Clear();
            box.SetEnable(false);
            return;
        }
        string id = entry.GetString("id");
        int count = entry.GetInt("count");
        box.SetItem(entry);
        if (count < 1) ShowMissing(box, entry, id);
        box.SetSelected(NameOf(entry) == m_selected);
        box.SetEnable(true);
        box.SetListener(entry, _ => Touch(box, entry, count));
    }

    private void ShowMissing(XViewBox box, JsonTree entry, string id)
    {
        box.SetGray(true);
        ITEM_TYPE type = entry.GetEnum<ITEM_TYPE>("type");
        if (type == ITEM_TYPE.EQUIP && Items!.IsCanCompound(id))
        {
            box.SetRTPlus(true);
            return;
        }
        int level = entry.GetInt("limit_level");
        if (type is not (ITEM_TYPE.EQUIP or ITEM_TYPE.MATERIAL) || level <= m_level) return;
        box.ShowIcon(false);
        box.SetLock(true);
        box.SetMidText(string.Format(Localization.Get("s_packet_s_n_level_activate"), level));
    }

    private void Touch(XViewBox box, JsonTree entry, int count)
    {
        int level = entry.GetInt("limit_level");
        if (count < 1 && m_level < level)
        {
            UIMgr.instance.ShowMessage(string.Format(Localization.Get("s_item_no_activate"), level));
            return;
        }
        foreach (Widget cell in m_list)
            if (cell.Object.GetComponentInChildren<XViewBox>() is { } other) other.SetSelected(false);
        m_selected = NameOf(entry);
        box.SetSelected(true);
        if (entry.GetString("sub_type") == ItemSubtype.frag) UIItemCombine.Show(entry);
        else UIItemDetail.Show(entry);
    }

    private static string NameOf(JsonTree entry) => entry.GetString("uid", entry.GetString("id"));
}
