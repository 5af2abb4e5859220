/*
 * Shows a table with one line per level of a building and up to three columns of gains. Show
 * passes the type, OnShow turns it into a name, and that name picks the text keys, the gains and
 * the table's rows.
 */
namespace Dravo.Client;

/// <summary>What a building is for, and what each of its levels gives.</summary>
[Screen("WorldBuildingDetailUI")]
public sealed class UIWorldBuildingDetail : XUI
{
    private int m_typeIndex;

    public static void Show(int type) => UIMgr.instance.ShowUI("WorldBuildingDetailUI", JsonTree.Create("type", type));

    [Sample]
    private static void OpenSample() => Show((int)BUILD_TYPE.STORE);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Without a type in the parameters the store is shown.
        int type = e.ps.GetInt("type", (int)BUILD_TYPE.STORE);
        // Tables never change while the game runs, so the building shown last still stands here.
        if (type == m_typeIndex) return;
        m_typeIndex = type;
        string name = TownController.GetBuildName(type);
        xLabel("Title")!.SetTextKey($"s_{name}");
        xLabel("tip")!.SetTextKey($"s_{name}_tip_desc");
        UpdateLayout(name);
    }

    public void UpdateLayout(string name)
    {
        // Header and lines share this one array, which keeps each title above its own values.
        BuildingGain[] gains = BuildingGains.Of(name);
        ShowCells(xWidget<Widget>("header")!, gains, static gain => Localization.Get(gain.Title));
        xWidget<XList>("layout")!.Fill(ConfigManager.tables.Rows(name).ToList(), (row, level) =>
        {
            row.GetWidget<Label>("level")!.Text = WidgetEx.Level(level.GetInt("level"));
            ShowCells(row, gains, gain => gain.Read(level));
        });
    }

    private static void ShowCells(Widget row, BuildingGain[] gains, Func<BuildingGain, string> text)
    {
        // The cells are named "1" to "3". With two gains, cells 1 and 2 are filled and cell 3 is
        // hidden, so nothing stays in it from a building shown before.
        for (int i = 0; i < 3; i++)
        {
            Label cell = row.GetWidget<Label>($"{i + 1}")!;
            cell.Object.SetActive(i < gains.Length);
            if (i < gains.Length) cell.Text = text(gains[i]);
        }
    }
}
