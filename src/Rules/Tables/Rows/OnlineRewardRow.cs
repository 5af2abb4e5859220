namespace Dravo.Rules;

/// <summary>A gift for having played for some minutes.</summary>
[Table("online_reward")]
public sealed class OnlineRewardRow : TableRow
{
    public int Minutes => Tree.GetInt("minutes");
    [Holds<GiftRow>] public JsonTree? Reward => Tree.GetSubJsonTree("reward");
}
