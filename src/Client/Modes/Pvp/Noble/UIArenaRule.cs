/*
 * Lists the weekly rewards of the arena, one row for each entry that WeeklyReward.Read makes from
 * the configured strings. A row shows its place as a medal, a text or a range of percentages, and
 * takes its goods from the mail template it names. Without the "arena" row in the tables the list
 * is empty.
 */
namespace Dravo.Client;

/// <summary>The rules of the Noble Arena, with what the places of a week are worth.</summary>
[Screen("ArenaRuleUI")]
public sealed class UIArenaRule : XUI
{
    public UIArenaRule() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Threshold and mail in turn.</summary>
    public static List<string> WeeklyRewards => ConfigManager.tables.Row<WeeklyRewardRow>("arena")?.Reward ?? [];

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateRewardList();
    }

    public void UpdateRewardList()
    {
        List<WeeklyReward> rewards = WeeklyReward.Read(WeeklyRewards);
        Object.GetWidget<XList>("reward_list")!.Fill(rewards, static (row, reward) =>
        {
            SceneObject medal = row.Object.FindSubObjectRecursive("RankNoIcon")!;
            medal.SetActive(reward.Medal > 0);
            if (reward.Medal > 0) medal.GetComponent<SpriteWidget>()!.SetSpriteName($"Rank_No{reward.Medal}");
            // A share wins over a medal, and a medal leaves the text empty because the icon
            // already tells the place.
            row.GetWidget<Label>("RankNo")!.Text = reward.IsShare ? $"{Percent(reward.First)}-{Percent(reward.Last)}" : reward.Medal > 0 ? "" : WidgetEx.Place(reward.Places);
            row.GetWidget<XRewardRow>("rewards")!.SetRewards(ConfigManager.tables.Row<MailTemplateRow>(reward.Mail));
        });
    }

    /// <summary>
    /// Shares are kept in whole percent, so 5 becomes 0.05 before it is formatted.
    /// </summary>
    private static string Percent(double share) => LocalizationMgr.Habits.Percent(share / 100);
}
