using System.Globalization;

namespace Dravo.Client;

/// <summary>What some places of a ranking of diamonds bring: first and last place, the least that is asked for, and the key of the reward.</summary>
internal sealed record RankedReward(int Number, string First, string Last, string Amount, string Key)
{
    private const int WithName = 3;

    public static List<RankedReward> Of(ActivityRecord act) =>
        [.. act.Reward.Chunk(4).Where(static group => group.Length == 4).Select(static (group, i) => new RankedReward(i, group[0], group[1], group[2], group[3]))];

    /// <param name="type">"29" for diamonds bought, "30" for diamonds spent.</param>
    public void Show(Widget row, ActivityRecord act, string type)
    {
        row.GetWidget<Label>("place")!.Text = Places.Text(First, Last);
        row.GetWidget<Label>("amount")!.Text = Localization.Get(type == "29" ? "s_min_recharge" : "s_min_consume", Amount);
        row.GetWidget<XRewardRow>("rewards")!.SetRewards(RunningActivity.RewardOf(act, Key));
        // Whoever has that place and misses the sum gets another prize.
        JsonTree? leader = Number < WithName ? act.Tree.GetSubJsonTree($"rank_list.{Number}") : null;
        string holder = leader is not null && leader.GetInt("diamond") >= int.Parse(Amount, CultureInfo.InvariantCulture) ? leader.GetString("name") : "";
        row.GetWidget<Label>("holder")!.Text = holder.Length > 0 ? Localization.Get("s_act_name_reward", holder) : "";
    }
}
