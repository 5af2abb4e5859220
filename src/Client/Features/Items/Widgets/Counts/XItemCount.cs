/*
 * Writes counts beside an icon or an item box, finding the child objects by name on each call.
 * SetItemCount goes through SetCount, and both that and Clear end in Write.
 */
namespace Dravo.Client;

/// <summary>An icon and how many.</summary>
public sealed class XIconCount : XUIBehaviour
{
    public void SetIconCount(string spriteName, int count)
    {
        xWidget<SpriteWidget>("Icon")!.SetSpriteName(spriteName);
        xLabel("Value")!.Text = " X " + count;
    }

    /// <summary>
    /// Only the text goes; the icon keeps its last sprite.
    /// </summary>
    public void Clear() => xLabel("Value")!.Text = "";
}

/// <summary>An item and how many.</summary>
public sealed class XItemCount : XUIBehaviour
{
    public void SetItemCount(string itemID, int count)
    {
        // An id without a row empties the box and the text, so a reused element doesn't go on
        // showing its previous item.
        if (ConfigManager.tables.Row<ItemRow>(itemID) is null)
        {
            Log.Error("cannot found the item config, itemID:" + itemID);
            Clear();
            return;
        }
        Object.Find("vb")!.GetComponent<XViewBox>()!.SetItem(itemID, count);
        SetCount(count);
    }

    public void SetCount(int count) => Write(" X " + count);

    public void Clear()
    {
        Object.Find("vb")!.GetComponent<XViewBox>()!.Clear();
        Write("");
    }

    private void Write(string text) => Object.Find("value")!.GetComponent<Label>()!.Text = text;
}
