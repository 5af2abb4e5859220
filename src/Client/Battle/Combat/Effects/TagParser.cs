/*
 * Replaces each tag in a description with a number read from an effect's row. ValueOf splits the
 * tag into the effect's id and a field, and ModeOf picks the number format for the values.
 */
using System.Text.RegularExpressions;

namespace Dravo.Client;

/// <summary>Fills the numbers of a skill's level into its description: "{dmg_12}" or "{dmg_12#keep_time}".</summary>
public sealed partial class TagParser
{
    private const string Damage = "dmg_";

    public static TagParser instance { get; } = new();

    public string ParseSkillDesc(SkillRecord skill, string desc) => Tags().Replace(desc, match => ValueOf(skill, match.Groups[1].Value));

    /// <summary>
    /// Only word characters, spaces and # may stand between the braces; other text in braces stays
    /// as it is.
    /// </summary>
    [GeneratedRegex(@"[{]([\w\s#]+)[}]")]
    private static partial Regex Tags();

    private static string ValueOf(SkillRecord skill, string tag)
    {
        // A tag of another kind, or with an unknown id, vanishes from the text.
        if (!tag.StartsWith(Damage, StringComparison.Ordinal)) return "";
        string[] parts = tag[Damage.Length..].Split('#');
        if (ConfigManager.tables.Row<EffectRow>(parts[0].Trim()) is not { } effect) return "";
        string field = parts.Length > 1 ? parts[1].Trim() : "val";
        return field switch
        {
            "val" => PropertyFormatMgr.FormatPropValue(XEffect.GetEffectGrowValue(effect, skill.Level), ModeOf(effect)),
            "max_val" => PropertyFormatMgr.FormatPropValue(effect.MaxVal, ModeOf(effect)),
            "keep_time" when effect.KeepTime == XEffect.GrownKeepTime => PropertyFormatMgr.FormatPropValue(XEffect.GetEffectGrowValue(effect, skill.Level), "0.#"),
            "depth" => LocalizationMgr.Habits.Percent(effect.Depth),
            _ => effect.Tree.GetInt(field).ToString(),
        };
    }

    private static string ModeOf(EffectRow effect) => effect.Unit switch
    {
        1 => effect.LevelGrow < 1 ? "0.##" : "int",
        2 => "percent",
        _ => effect.MaxVal <= 2 ? "percent" : "int",
    };
}
