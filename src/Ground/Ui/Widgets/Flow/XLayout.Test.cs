/*
 * Fills the layout with fifty numbered entries of text, random amounts and a gap, then lays them
 * out once at the end.
 */
namespace Dravo.Client;

/// <summary>For looking at a long block; no screen calls it.</summary>
public sealed partial class XLayout
{
    private const int SampleEntries = 50;

    public void Test1()
    {
        // Must come before SetCSSTag, since Clear also drops the style row that the tag chooses.
        Clear();
        SetCSSTag("report/castle/desc");
        for (int i = 0; i < SampleEntries; i++)
        {
            XLayout entry = AddVertical($"{i}").SetBackground("Group5");
            entry.AddHorizontal().AddWidget("BP5", out _).AddText("A long text, which tells at length how somebody was beaten at his own gate and had soup afterwards.");
            XLayout row = entry.AddHorizontal().AddText("w2", "lbl_actor_name_fixed");
            for (int n = 0; n < 4; n++) row.AddWood(XUtil.RangedInt(100, 999_999));
            entry.AddEmptyRow(10);
        }
        Layout();
    }
}
