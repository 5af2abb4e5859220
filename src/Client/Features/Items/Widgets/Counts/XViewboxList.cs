/*
 * Fills the elements of an XList from item data, one entry to an element by index. In XViewboxList
 * the overloads end in Fill, which may resize the list and then visits its elements;
 * XGetViewBoxList has a loop of its own and resizes on each call.
 */
namespace Dravo.Client;

/// <summary>A list of item boxes, with or without a count beside each.</summary>
public sealed class XViewboxList : XUIBehaviour
{
    /// <summary>
    /// The callback gets indices past the end of item_list when the list isn't resized, hence the
    /// check before reading.
    /// </summary>
    public void SetItemList(List<JsonTree> item_list, bool resize_list_size) => Fill(item_list.Count, resize_list_size, (element, i) =>
    {
        XViewBox box = element.GetComponentInChildren<XViewBox>()!;
        if (i < item_list.Count) box.SetItem(item_list[i]);
        else box.Clear();
    });

    /// <param name="item_list">Id, count, id, count, …</param>
    public void SetItemList(List<string> item_list, bool resize_list_size) => SetItemList(JsonTree.ToID_CountArray(item_list), resize_list_size, 0);

    public void SetItemList(List<ID_Count> item_list, bool resize_list_size, int columns)
    {
        Object.GetComponent<XList>()!.m_columns = columns;
        Fill(item_list.Count, resize_list_size, (element, i) =>
        {
            XItemCount count = element.GetComponent<XItemCount>()!;
            if (i < item_list.Count) count.SetItemCount(item_list[i].id, item_list[i].count);
            else count.Clear();
        });
    }

    /// <summary>
    /// Without resize the list's own size decides: with 5 elements and 3 items, elements 3 and 4
    /// are cleared; with 5 elements and 7 items, the last two aren't shown.
    /// </summary>
    private void Fill(int count, bool resize, Action<SceneObject, int> fill)
    {
        XList list = Object.GetComponent<XList>()!;
        if (resize) list.Resize(count);
        for (int i = 0; i < list.count; i++) fill(list[i].Object, i);
    }
}

/// <summary>What was obtained, with counts in the boxes.</summary>
public sealed class XGetViewBoxList : XUIBehaviour
{
    public void SetItemList(List<ID_Count> item_list)
    {
        XList list = Object.GetComponent<XList>()!;
        list.Resize(item_list.Count);
        for (int i = 0; i < item_list.Count; i++)
        {
            XViewBox box = list[i].Object.GetComponentInChildren<XViewBox>()!;
            box.showCount = true;
            box.SetItem(item_list[i].id, item_list[i].count);
        }
    }
}
