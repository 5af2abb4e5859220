/*
 * Shows how many of one item the player has against how many are needed, and redraws when either
 * number changes. Setting need_count redraws the part but setting item_id does not, so item_id has
 * to be set first; a change of the player's "items" property redraws it too. A click on the part
 * or on its icon box opens the list of sources.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>An item that something costs, against what the player has. A click tells where it is found.</summary>
public sealed class XItemNeed : XPart
{
    private ItemController? m_itemCtrl;
    private int m_needCount;

    public string item_id { get; set; } = "";

    public int need_count
    {
        get => m_needCount;
        set
        {
            m_needCount = value;
            UpdateUI();
        }
    }

    public override void OnStart()
    {
        base.OnStart();
        Object.SetTipListener(isShown =>
        {
            if (!isShown) UITip.Close();
            else if (ConfigManager.tables.Row<ItemRow>(item_id) is { } item) UITip.ShowItemTip(item, false);
        });
        Object.SetListener(ShowSources);
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items"], this, () =>
        {
            if (item_id.Length > 0) UpdateUI();
        });
    }

    private void ShowSources() => UIItemOutput.ShowItemOutputUI(item_id);

    private void UpdateUI()
    {
        // A cached controller that is no longer alive is fetched anew; when there is none, the
        // part stays as it was drawn.
        if (!m_itemCtrl.IsAlive()) m_itemCtrl = GlobalManager.main_actor?.GetItemController();
        if (m_itemCtrl is null) return;
        int have = m_itemCtrl.GetItemCount(item_id);
        Label value = Part<Label>("value");
        value.Text = $"({WidgetEx.Share(have, need_count)})";
        value.TextColour = have < need_count ? SKColors.Red : SKColors.White;
        if (Find<XViewBox>("vb") is not { } box) return;
        box.showTip = true;
        box.SetItem(item_id);
        box.Object.SetListener(ShowSources);
    }
}
