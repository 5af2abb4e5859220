/*
 * Shows the rewards for each range of places in a festival, the player's own rank and score, and
 * what each level of the guest adds. Show passes the rewards as a flat list of strings, which
 * OnShow cuts into groups of three and scales to the given level. ShowOwnRank and ShowGrowth fill
 * the labels around that list.
 */
namespace Dravo.Client;

/// <summary>What the places of a festival bring, and how much more with each size of its guest.</summary>
[Screen("CultureRuleUI")]
public sealed class UICultureRule : XUI
{
    private string m_id = "";

    protected override bool HasSubject => RunningActivity.IsOn(m_id);

    public static void Show(List<string> rewards, string activityId, int level) =>
        UIMgr.instance.ShowUI("CultureRuleUI", JsonTree.Create("rewards", rewards, "id", activityId, "level", level));

    [Sample]
    private static void OpenSample() => Show(["0", "0", "tent_1", "1", "1", "tent_2", "2", "2", "tent_3", "3", "9", "tent_4", "10", "29", "tent_5"], "tent_1", 4);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        int level = e.ps.GetInt("level");
        m_id = e.ps.GetString("id");
        // Without a record for the id, the rank of -1 leads to the text for having no rank yet.
        ShowOwnRank(GlobalManager.main_actor!.GetActivityController()!.GetActivity(m_id) ?? JsonTree.Create("rank_no", -1));
        ShowGrowth();
        xLabel("rewardTitle")!.Text = Localization.Get("s_culture_rank_reward_title", level);
        // Each group is first place, last place and mail template id, with places counted from 0:
        // "3", "9", "tent_4" stands for places 4 to 10. A short group at the end is dropped,
        // because the code below reads three entries.
        List<string[]> places = [.. e.ps.GetStringList("rewards").Chunk(3).Where(static group => group.Length == 3)];
        xWidget<XList>("list")!.Fill(places, (row, place) =>
        {
            Places.Show(row, place[0], place[1]);
            MailTemplateRow reward = ConfigManager.tables.Row<MailTemplateRow>(place[2]) ?? new();
            row.GetWidget<XRewardRow>("rewards")!.SetRewards(FestivalGuest.Scaled(ConfigManager.tables, reward, level));
        });
    }

    private void ShowOwnRank(ActivityRecord activity)
    {
        int rank = activity.RankNo;
        xLabel("rankLbl")!.Text = rank < 0
            ? Localization.Get("s_chat_portable", Localization.Get("s_current_rank"), Localization.Get("s_temporary_have_rank"))
            : Localization.Get("s_wm_tw_rank_desc", rank + 1);
        xLabel("cultureValueLbl")!.Text = Localization.Get("s_chat_portable", Localization.Get("s_culture_value"), activity.Score);
    }

    private void ShowGrowth()
    {
        IEnumerable<ActLotteryGrowRow> rows = ConfigManager.tables.Rows<ActLotteryGrowRow>().Where(static row => row.Level > 1);
        // AddPercent is a fraction, so 0.25 is written as 25.
        string growth = string.Concat(rows.Select(static row => Localization.Get("s_culture_rule_tip", row.Level, MathF.Round(row.AddPercent * 100, 2).ToString(LocalizationMgr.Habits))));
        // The last character, left over from the final tip, is cut off. The length check is needed
        // because an empty text has nothing to cut and the range would throw.
        xLabel("rule_text")!.Text = growth.Length > 0 ? Localization.Get("s_culture_desc", growth[..^1]) : "";
    }
}
