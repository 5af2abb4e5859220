/*
 * Describes a beginners' lesson from the table "guide_type" and ties it to its first step in
 * GuideListRow. The other columns narrow down when it applies, by feature, quest type, level, hero
 * or items.
 */
namespace Dravo.Rules;

/// <summary>A lesson for beginners: when it begins, and its first step.</summary>
[Table("guide_type")]
public sealed class GuideTypeRow : TableRow
{
    [Refers<GuideListRow>] public string FirstId => Tree.GetString("first_id");
    public bool IsForce => Tree.GetBool("is_force");
    /// <summary>
    /// A list, so one lesson can name several moments.
    /// </summary>
    public List<string> CheckTime => Tree.GetStringList("check_time");
    public List<string> Condition => Tree.GetStringList("condition");
    public int HeroCount => Tree.GetInt("hero_count");
    [Refers<FeatureRow>] public string SubType => Tree.GetString("sub_type");
    [Refers<QuestTypeRow>] public string TaskType => Tree.GetString("task_type");
    [Refers<LevelsRow>] public string LevelId => Tree.GetString("level_id");
    [Refers<ObjectRow>] public string HeroId => Tree.GetString("hero_id");
    public List<string> Property => Tree.GetStringList("property");
    /// <summary>
    /// Plain item ids without counts: there is no Every here, so each entry is an id.
    /// </summary>
    [Refers<ItemRow>] public List<string> ItemIds => Tree.GetStringList("item_ids");
}
