/*
 * Decides which entries the bag lists, sorts them, fills each cell and answers a touch.
 * UpdateCurrentCategory takes its list from GetOwnEquips or GetItemsByType, keeps it in m_entries
 * and hands FillCell to the virtual list. A touch runs through Touch to Choose, which works with
 * an index into that same m_entries. Choose stores the name and the place of the chosen thing;
 * cells filled later find their mark by the name.
 */
namespace Dravo.Client;

/// <summary>What the cells hold, in which order, and what touching one does.</summary>
public sealed partial class UIPacket
{
    private List<JsonTree> m_entries = [];
    private string m_selected = "";
    /// <summary>
    /// Index of the last choice. When that thing is gone, OnForeground takes what stands there now:
    /// after place 7 of 8 entries is used up, Math.Min(7, 6) chooses 6.
    /// </summary>
    private int m_place;

    /// <summary>Owned items first, then equipment that can be made, then, if asked for, the rest.</summary>
    public List<JsonTree> GetItemsByType(ITEM_TYPE type, bool all)
    {
        List<JsonTree> owned = [], makeable = [], others = [];
        Dictionary<string, JsonTree> records = [];
        // TryAdd keeps the first record of an id, so copies become one entry. The table rows lead
        // the loop: ForceHide drops a row even when it is owned, IsHide only when it is not.
        foreach (JsonTree record in Items!.GetItems(type)) records.TryAdd(record.GetString("id"), record);
        foreach (ItemRow row in ConfigManager.tables.Rows<ItemRow>())
        {
            if (row.Type != (int)type || row.ForceHide) continue;
            string id = row.Id;
            if (records.TryGetValue(id, out JsonTree? record)) owned.Add(record);
            else if (row.IsHide) continue;
            else if (type == ITEM_TYPE.EQUIP && CanMake(id)) makeable.Add(row);
            else others.Add(row);
        }
        foreach (List<JsonTree> group in (List<JsonTree>[])[owned, makeable, others]) group.Sort(Comparison);
        List<JsonTree> entries = [.. owned, .. makeable];
        if (all) entries.AddRange(others);
        return entries;
    }

    public List<JsonTree> GetOwnEquips()
    {
        List<JsonTree> entries = Items!.GetItems(ITEM_TYPE.EQUIP);
        entries.Sort(Comparison);
        return entries;
    }

    /// <summary>By worth; what is worth the same stands by id, copies by uid, so that nothing changes places while one works here.</summary>
    public static int Comparison(JsonTree x, JsonTree y)
    {
        int order = KeyOf(x).CompareTo(KeyOf(y));
        if (order == 0) order = string.CompareOrdinal(x.GetString("id"), y.GetString("id"));
        return order == 0 ? string.CompareOrdinal(NameOf(x), NameOf(y)) : order;
    }

    /// <summary>
    /// Ten levels weigh as much as one step of quality: with no gem level, quality 3 at level 20
    /// gives 50, and so does quality 4 at level 10. Lower sums come first.
    /// </summary>
    private static int KeyOf(ItemRow item) => item.Quality * 10 + item.LimitLevel + item.GemLevel;

    private void FillCell(Widget cell, JsonTree? entry)
    {
        XViewBox box = cell.Object.GetComponent<XViewBox>()!;
        cell.Object.ShowGuidePoint(entry is not null && ItemController.IsBox(entry));
        // Nulls pad the grid to full rows: 7 entries in 4 columns make 5 rows of 4, so 13 cells
        // end here.
        if (entry is null)
        {
            box.Clear();
            box.SetBg("item_none");
            box.SetSelected(false);
            box.SetEnable(false);
            return;
        }
        box.SetItem(entry);
        if (entry.GetInt("count") < 1) ShowMissing(box, entry, entry.GetString("id"));
        box.SetSelected(NameOf(entry) == m_selected);
        box.SetEnable(true);
        box.SetListener(entry, _ => Touch(entry));
    }

    private bool CanMake(string id) => Recipe.Of(id, Items!.GetItemCount, ConfigManager.tables) is not null;

    private void ShowMissing(XViewBox box, JsonTree entry, string id)
    {
        box.SetGray(true);
        ITEM_TYPE type = entry.GetEnum<ITEM_TYPE>("type");
        if (type == ITEM_TYPE.EQUIP && CanMake(id))
        {
            box.SetRTPlus(true);
            return;
        }
        int level = entry.GetInt("limit_level");
        // Only equipment and materials above the player's level get the lock; limit 30 locks at
        // level 29, while at 30 the cell is merely gray.
        if (type is not (ITEM_TYPE.EQUIP or ITEM_TYPE.MATERIAL) || level <= m_level) return;
        box.ShowIcon(false);
        box.SetLock(true);
        box.SetMidText(Localization.Get("s_packet_s_n_level_activate", level));
    }

    private void Touch(JsonTree entry)
    {
        int level = entry.GetInt("limit_level");
        if (entry.GetInt("count") > 0 || m_level >= level) Choose(m_entries.IndexOf(entry));
        else UIMgr.instance.ShowMessage(Localization.Get("s_item_no_activate", level));
    }

    /// <summary>Marks a thing and opens it beside the list.</summary>
    private void Choose(int index)
    {
        // Catches the -1 that comes from an empty list or from an entry no longer in m_entries.
        if (index < 0 || index >= m_entries.Count) return;
        JsonTree entry = m_entries[index];
        (m_selected, m_place) = (NameOf(entry), index);
        // Places without a real element are skipped; FillCell marks them from m_selected when they
        // are filled.
        for (int i = 0; i < m_list.VES.Count; i++) m_list.VES[i].real_element?.GetComponent<XViewBox>()?.SetSelected(i == index);
        if (entry.GetString("sub_type") == ItemSubtype.frag) UIItemCombine.Show(entry);
        else UIItemDetail.Show(entry);
        ShowHint();
    }

    private int IndexOf(string name) => m_entries.FindIndex(entry => entry.GetString("id") == name || NameOf(entry) == name);

    private static string NameOf(JsonTree entry) => entry.GetString("uid", entry.GetString("id"));
}
