namespace Dravo.Client;

/// <summary>How an effect is put into words: "Battle cry: attack +15.5%".</summary>
public abstract partial class XEffect
{
    private const int Debuff = 2;
    private const float Endless = 1_000_000;

    /// <summary>For screens outside battle, where a level may be worth a twentieth of a percent; "" for an unknown effect.</summary>
    public static string GetEffectDesc(string eid, int level)
    {
        if (ConfigManager.tables.Row<EffectRow>(eid) is not { } row) return "";
        float value = GetEffectGrowValue(row, level);
        int unit = row.Unit;
        return Describe(row.Tree, value, isShare: unit == 2 || (unit == 0 && IsSmall(row)),
            static (row, v) => PropertyFormatMgr.FormatPropValue(v, row.LevelGrow >= 1 ? "int" : "float"), "0.##");
    }

    /// <summary>For the list of what a fighter bears now. What changes none of his properties has only a name.</summary>
    public virtual string GetFormattedDesc() => m_prop.NumericType.Length == 0 ? Prefix(m_prop)
        : Describe(m_prop, GetAddValue(), isShare: m_prop.Unit == 2 || IsSmall(m_prop), static (prop, v) => PropertyFormatMgr.FormatPropValue(prop.NumericType, v));

    /// <summary>Values that can't reach 3 are shares.</summary>
    private static bool IsSmall(EffectRow effect) => (int)effect.MaxVal < 3;

    private static string Describe(EffectRecord effect, float value, bool isShare, Func<EffectRow, float, string> plain, string digits = "0.#")
    {
        string number = value > Endless ? "MAX"
            : isShare ? LocalizationMgr.Habits.Percent(value, digits)
            : plain(effect, value);
        string sign = effect.BuffType == Debuff ? " -" : " +";
        string prefix = Prefix(effect);
        string change = Localization.Get(effect.NumericType) + sign + number;
        return prefix.Length > 0 ? Localization.Get("s_chat_portable", prefix, change) : change;
    }

    protected static string Prefix(EffectRecord effect)
    {
        string key = effect.PrefixText;
        string skill = effect.BelongSkillId;
        if (key.Length == 0 && skill.Length > 0) key = ConfigManager.tables.Row<SkillRow>(skill)?.Name ?? "";
        // Over a fighter it stands in brackets before the number. In a list they would be in the way.
        return Localization.Get(key is ['(', .. var name, ')'] ? name : key);
    }
}
