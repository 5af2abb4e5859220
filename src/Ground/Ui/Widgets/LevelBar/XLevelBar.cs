namespace Dravo.Client;

/// <summary>A level and the way to the next one.</summary>
public sealed class XLevelBar : XPart
{
    /// <param name="need">0 at the highest level: the bar is full then.</param>
    public void SetLevel(int level, int have, int need)
    {
        Part<Label>("level").SetInt(level);
        Part<Label>("exp").Text = need > 0 ? $"{WidgetEx.Digits(have)} / {WidgetEx.Digits(need)}" : Localization.Get("s_max_level");
        Part<Slider>("progress").Value = need > 0 ? have / (float)need : 1;
    }
}
