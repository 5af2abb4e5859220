namespace Dravo.Rules;

/// <summary>A box for the points of the day's quests.</summary>
[Table("daily_active_reward")]
public sealed class DailyActiveRewardRow : TableRow
{
    public List<int> Score => Tree.GetIntList("score");
    [Holds<GiftRow>] public JsonTree? Reward => Tree.GetSubJsonTree("reward");
}
