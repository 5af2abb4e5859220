using Dravo.Engine.Style;

namespace Dravo.Client;

/// <summary>A line "before ▸ after". Gains are green, losses red; what stays the same has no arrow.</summary>
public sealed class XChange : XPart
{
    public void SetChange(int before, int after) => SetChange(WidgetEx.Digits(before), WidgetEx.Digits(after), after.CompareTo(before));

    /// <summary>A property of heroes, written as everywhere in the game.</summary>
    public void SetProperty(string property, float before, float after)
    {
        Part<Label>("title").SetTextKey(property);
        SetChange(PropertyFormatMgr.FormatPropValue(property, before), PropertyFormatMgr.FormatPropValue(property, after), after.CompareTo(before));
    }

    /// <param name="gain">Above 0 when it gets better, below 0 when worse.</param>
    public void SetChange(string before, string after, int gain)
    {
        bool isSame = before == after;
        Part<Label>("old").Text = before;
        xSubObject("old")!.SetActive(!isSame);
        xSubObject("arrow")!.SetActive(!isSame);
        Label shown = Part<Label>("new");
        shown.Text = after;
        shown.TextColour = isSame || gain == 0 ? null : gain > 0 ? Palette.Good : Palette.Bad;
    }
}
