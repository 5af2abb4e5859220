/*
 * Shows the player's name, the store's level and the "consume" values of the table's last row, all
 * read again at each UpdateUI.
 */
namespace Dravo.Client;

/// <summary>The Larder at its last level: nothing left to build, something to be proud of.</summary>
[Screen("MaxStroeLevelUI")]
public sealed class UIMaxStroeLevel : XUI
{
    private StoreRow m_storeMaxLevelCfg = new();

    public static void ShowMaxStoreLevelUI() => UIMgr.instance.ShowUI("MaxStroeLevelUI", new JsonTree());

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        SceneObject actor = GlobalManager.main_actor!;
        xLabel("name")!.SetActorName(actor.GetPropController()!.GetString("name"));
        xLabel("lbl_level/val")!.SetInt(actor.GetTownController()!.storelevel);
        // The number of rows serves as the id of the last level, which holds as long as the ids
        // run from 1 without a gap: 10 rows make it "10".
        int last = ConfigManager.tables.Table<StoreRow>().Count;
        m_storeMaxLevelCfg = ConfigManager.tables.Row<StoreRow>(last.ToString(CultureInfo.InvariantCulture)) ?? new();
        foreach (string resource in (ReadOnlySpan<string>)["wood", "water", "crystal"])
            xLabel(resource)!.Text = WidgetEx.Times(m_storeMaxLevelCfg.Tree.GetInt($"{resource}_consume"));
    }
}
