/*
 * Reads when a feature opens, how it is shown and which screen belongs to it.
 */
namespace Dravo.Rules;

/// <summary>A feature: from when it is open, and its screen.</summary>
[Table("feature")]
public sealed class FeatureRow : TableRow
{
    /// <summary>
    /// A list rather than one level, so callers must pick an entry and can't compare it directly.
    /// </summary>
    public List<int> LimitLevel => Tree.GetIntList("limit_level");
    public int NeedNobility => Tree.GetInt("need_nobility");
    public bool IsClose => Tree.GetBool("is_close");
    public string Name => Tree.GetString("name");
    public string Icon => Tree.GetString("icon");
    public bool IsShowActivatePrompt => Tree.GetBool("is_show_activate_prompt");
    public float Speed => Tree.GetFloat("speed", 1);
    public string Screen => Tree.GetString("screen");
}
