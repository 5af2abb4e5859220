/*
 * Lists the effect of each level of one drill, from 1 to its highest, with the values taken from
 * Drill.ValueAt.
 */
namespace Dravo.Client;

/// <summary>What each level of a drill gives.</summary>
[Screen("BattleSkillDetailUI")]
public sealed class UIBattleSkillDetail : XUI
{
    public static void Show(string skillID) => UIMgr.instance.ShowUI("BattleSkillDetailUI", JsonTree.Create("skill_id", skillID));

    [Sample]
    private static void OpenSample() => Show("1002");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // An id the table doesn't know ends the drawing here, and title, text and list stay as
        // they were.
        if (ConfigManager.tables.Row<WarTempleSkillRow>(e.ps.GetString("skill_id")) is not { } row) return;
        Drill drill = new Drill(row);
        xLabel("title")!.SetTextKey(row.Name);
        xLabel("desc")!.SetTextKey(row.Desc);
        xWidget<XList>("list")!.Fill(Enumerable.Range(1, drill.MaxLevel).ToList(), (line, level) =>
        {
            line.GetWidget<Label>("level")!.Text = WidgetEx.Level(level);
            line.GetWidget<Label>("effect")!.Text = drill.ValueAt(level);
        });
    }
}
