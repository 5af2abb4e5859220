namespace Dravo.Client;

/// <summary>What a road of growth gives a hero already: its part of his power, and by which properties.</summary>
public sealed class XGivesNow : XPart
{
    /// <summary>Away while the road gives nothing.</summary>
    public void Show(string road, HeroRecord hero)
    {
        HeroGain gain = HeroGains.Of(road, hero, ConfigManager.tables);
        List<string> names = [.. gain.Properties.GetKeys().Where(name => PropertyFormatMgr.IsShowProp(name, false) && !PropertyFormatMgr.IsValueTooSmall(name, false, gain.Properties.GetFloat(name)))];
        PropertyFormatMgr.SortPropNameList(names);
        Part<Label>("now_power").SetInt(gain.Power);
        Part<Label>("now_properties").Text = LocalizationMgr.Habits.List(names.Select(name => $"{Localization.Get(name)} +{PropertyFormatMgr.FormatPropValue(name, gain.Properties.GetFloat(name))}"));
        Object.SetActive(gain.Power != 0 || names.Count > 0);
    }
}
