/*
 * Looks up the item id given to Show in the item table and fills the box, name and description
 * from that row.
 */
namespace Dravo.Client;

/// <summary>What an item is, and nothing more.</summary>
[Screen("ShowItemInfoUI")]
public sealed class UIShowItemInfo : XUI
{
    public static void Show(string itemId) => UIMgr.instance.ShowUI("ShowItemInfoUI", JsonTree.Create("itemId", itemId));

    [Sample]
    private static void OpenSample() => Show("5023");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // An id without a row ends here, after the base call, and leaves box and labels untouched.
        if (ConfigManager.tables.Row<ItemRow>(e.ps.GetString("itemId")) is not { } row) return;
        xWidget<XViewBox>("vb")!.SetItem(row.Tree);
        xLabel("name")!.SetTextKey(row.Name);
        xLabel("desc")!.SetTextKey(row.Desc);
    }
}
