namespace Dravo.Rules;

/// <summary>Letters for the places that were reached in a week.</summary>
[Table("weekly_reward")]
public sealed class WeeklyRewardRow : TableRow
{
    public List<string> Reward => Tree.GetStringList("reward");
}
