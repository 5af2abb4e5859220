/*
 * Describes one step of a beginners' lesson from the table "guide_list": a command with the
 * screen, widget, words or hero it concerns. GuideTypeRow.FirstId names the step at which a lesson
 * starts.
 */
namespace Dravo.Rules;

/// <summary>A step of a lesson for beginners.</summary>
[Table("guide_list")]
public sealed class GuideListRow : TableRow
{
    public string Command => Tree.GetString("command");
    public string Ui => Tree.GetString("ui");
    public string Words => Tree.GetString("words");
    public string WidgetPath => Tree.GetString("widget_path");
    public string WidgetPathCondition => Tree.GetString("widget_path_condition");
    [Refers<ObjectRow>] public string HeroId => Tree.GetString("hero_id");
    /// <summary>
    /// A float, so a step can use parts of a second.
    /// </summary>
    public float Second => Tree.GetFloat("second");
    public bool IsPauseBattle => Tree.GetBool("is_pause_battle");
    public string Camp => Tree.GetString("camp");
}
