/*
 * Turns two property trees into rows of old value, arrow, new value and gain, and writes a quality
 * step on a label. Fill empties the layout first, so it can be called again on the same one;
 * ShowStep shares nothing with it.
 */
using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>What a step brings: for each property that rises the old value, the new one and the gain.</summary>
internal static class GainTable
{
    private const string Value = "memory/prop_value_short";
    private const int ArrowSize = 18;

    public static void Fill(XLayout layout, IEnumerable<string> names, JsonTree before, JsonTree after)
    {
        layout.Clear();
        // Sizing stays off while rows are added and comes back on just before the single Layout
        // call at the end.
        layout.SetCSSTag("memory").auto_adjust_size = false;
        foreach (string name in names)
        {
            (float old, float now) = (before.GetFloat(name), after.GetFloat(name));
            if (now - old <= 0 || !PropertyFormatMgr.IsShowProp(name, false)) continue;
            string gain = PropertyFormatMgr.FormatPropValue(name, now - old);
            // A rise may be too small for the property's format. If a gain of 0.004 prints the
            // same as 0, the row would claim a gain of nothing, so it is left out.
            if (gain == PropertyFormatMgr.FormatPropValue(name, 0)) continue;
            XLayout row = layout.AddHorizontal();
            row.AddHorizontal().SetCSSTag("memory/prop_name").AddTextKey(name);
            row.AddHorizontal().SetCSSTag(Value).AddText(PropertyFormatMgr.FormatPropValue(name, old));
            row.AddHorizontal().SetCSSTag(Value).AddAtlasSprite("arrow_right", out SpriteWidget arrow);
            (arrow.Width, arrow.Height) = (ArrowSize, ArrowSize);
            row.AddHorizontal().SetCSSTag(Value).AddText(PropertyFormatMgr.FormatPropValue(name, now));
            row.AddHorizontal().SetCSSTag(Value).BeginColor("green").AddText($"( + {gain})");
        }
        layout.auto_adjust_size = true;
        layout.Layout();
    }

    /// <summary>"Grand +2" in the colour of the quality.</summary>
    public static void ShowStep(Label label, int quality, int sub_quality)
    {
        string name = HeroController.QualityToName(quality);
        // Step 0 of a colour shows the bare name: "Grand" for 0, "Grand +2" for 2.
        label.Text = sub_quality < 1 ? name : $"{name} +{sub_quality}";
        label.TextColour = XColorTable.QualityToColor(quality);
    }
}
