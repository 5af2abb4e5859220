namespace Dravo.Rules;

/// <summary>A kind of quest: which deed it counts, and where the player does it.</summary>
[Table("task_type")]
public sealed class QuestTypeRow : TableRow
{
    /// <summary>Paid once, they give something every day.</summary>
    public const string MonthCard = "1800", SuperMonthCard = "2100";

    /// <summary>1 for achievements, 2 for quests of the day.</summary>
    public int Category => Tree.GetInt("category");

    /// <summary>The tab of an achievement; quests of the day are all in "1".</summary>
    public string SubCategory => Tree.GetString("sub_category");
    public int MaxAvailTimes => Tree.GetInt("max_avail_times");
    [Refers<QuestRow>, Needed] public string FirstTask => Tree.GetString("first_task");
    public string Deed => Tree.GetString("deed");
    public string Of => Tree.GetString("of");
    public JsonTree? ActionScript => Tree.GetSubJsonTree("action_script");
}
