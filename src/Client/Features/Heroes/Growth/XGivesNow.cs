namespace Dravo.Client;

/// <summary>What a road of growth gives a hero already: its part of his power, and by which properties.</summary>
public sealed class XGivesNow : XPart
{
    /// <summary>Away while the road gives nothing.</summary>
    public void Show(string road, HeroRecord hero)
    {
        HeroGain gain = HeroGains.Of(road, hero, ConfigManager.tables);
        JsonTree whole = HeroStrength.Of(hero, ConfigManager.tables).Whole();
        List<string> names = [.. gain.Properties.GetKeys().Where(name => PropertyFormatMgr.IsShowProp(name, false) && !PropertyFormatMgr.IsValueTooSmall(name, false, Shown(name)))];
        PropertyFormatMgr.SortPropNameList(names);
        Part<Label>("now_power").SetInt(gain.Power);
        Part<Label>("now_properties").Text = LocalizationMgr.Habits.List(names.Select(name => $"{Localization.Get(name)} +{PropertyFormatMgr.FormatPropValue(name, Shown(name))}"));
        Object.SetActive(gain.Power != 0 || names.Count > 0);

        // As much as the player has seen his numbers rise, step by step.
        float Shown(string name) => PropertyFormatMgr.ShownGain(name, whole.GetFloat(name) - gain.Properties.GetFloat(name), whole.GetFloat(name));
    }
}
