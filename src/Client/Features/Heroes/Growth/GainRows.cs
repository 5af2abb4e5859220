/*
 * Fills lists with the properties that a step changes, and works out the gains between two
 * property trees. FillGains and its rows both go through Written, so a property is listed exactly
 * when its two texts would differ. FillGrowth does the same for growth per level, with one fixed
 * decimal, and ShowQualityStep names and colours a quality.
 */
namespace Dravo.Client;

/// <summary>Lists of properties before and after a step.</summary>
internal static class GainRows
{
    /// <summary>What changes.</summary>
    public static void FillGains(this XList list, JsonTree now, JsonTree after)
    {
        // Goes through the names in the later tree, so a property found only in the earlier one
        // isn't listed.
        List<string> names = [.. after.GetKeys().Where(name => PropertyFormatMgr.IsShowProp(name, false) && Written(name, now, now, after) != Written(name, after, now, after))];
        PropertyFormatMgr.SortPropNameList(names);
        list.Fill(names, (row, name) =>
        {
            row.GetWidget<Label>("title")!.SetTextKey(name);
            // The last value is the direction: from 12 to 9 it is -1, from 9 to 12 it is 1. It
            // can't be 0 here, as equal values give equal texts and were filtered out.
            row.Object.GetComponent<XChange>()!.SetChange(Written(name, now, now, after), Written(name, after, now, after), after.GetFloat(name).CompareTo(now.GetFloat(name)));
        });
    }

    /// <summary>By how much shown properties have grown.</summary>
    public static JsonTree Between(JsonTree before, JsonTree now)
    {
        // Losses and unchanged values are left out: 100 to 130 is stored as 30, and 130 to 100 not
        // at all.
        JsonTree gains = new JsonTree();
        foreach (string name in now.GetKeys().Where(static name => PropertyFormatMgr.IsShowProp(name, false)))
            if (now.GetFloat(name) - before.GetFloat(name) is > 0 and var gain && !PropertyFormatMgr.IsValueTooSmall(name, false, gain)) gains.SetFloat(name, gain);
        return gains;
    }

    /// <summary>What a level adds, before and after a star.</summary>
    public static void FillGrowth(this XList list, JsonTree before, JsonTree after) =>
        list.Fill(after.GetKeys().FindAll(name => PropertyFormatMgr.IsShowProp(name, true) && after.GetFloat(name) > before.GetFloat(name)), (row, name) =>
        {
            row.GetWidget<Label>("title")!.SetTextKey(name + "_grow");
            // The direction is fixed at 1 because the filter lets only growing values through.
            row.Object.GetComponent<XChange>()!.SetChange(before.GetFloat(name).ToString("F1", LocalizationMgr.Habits), after.GetFloat(name).ToString("F1", LocalizationMgr.Habits), 1);
        });

    /// <summary>"Grand+2" in the colour of the quality.</summary>
    public static void ShowQualityStep(this Label label, int quality, int sub_quality)
    {
        label.Text = HeroController.QualityToName(quality, sub_quality);
        label.TextColour = WidgetEx.ColourOf(new QualityStep(quality, sub_quality));
    }

    /// <summary>As everywhere in the game; a gain too small for whole numbers gets one more digit.</summary>
    private static string Written(string name, JsonTree shown, JsonTree now, JsonTree after)
    {
        // Looks at the pair, not just the value to be shown, so that both sides get the same
        // number of digits. If 3.2 and 3.4 would both be written as 3, they become 3.2 and 3.4.
        // With 3.21 and 3.24 even the extra digit is equal, and FillGains drops the property.
        bool isSmall = now.GetFloat(name) != after.GetFloat(name) && PropertyFormatMgr.FormatPropValue(name, now.GetFloat(name)) == PropertyFormatMgr.FormatPropValue(name, after.GetFloat(name));
        return isSmall ? XUtil.FormatHalvesUp(shown.GetFloat(name), "n1") : PropertyFormatMgr.FormatPropValue(name, shown.GetFloat(name));
    }
}
