/*
 * Draws the star progress of the area in view and its reward boxes. UpdateAchievement sets the bar
 * and passes each box to SetRewardBox, which derives state, title and contents from the
 * controller. A touch opens the reward window, and its button leads to Take, which redraws
 * everything from the area's new record.
 */
namespace Dravo.Client;

/// <summary>The stars of an area and the boxes that they open.</summary>
public sealed partial class UIMainline
{
    private const float RewardTime = 2.5f;

    private void UpdateAchievement(JsonTree area)
    {
        int cur = m_mainlineCtrl.GetAreaCurStarNum(area), total = m_mainlineCtrl.GetAreaStarCount(area);
        xLabel("AdventureExp")!.Text = WidgetEx.Share(cur, total);
        // An area without stars would divide by zero, so its bar stays at 0; the cast keeps 3 of
        // 12 at 0.25 instead of 0.
        xWidget<XSmoothSlideBar>("StarProcessBar")!.SetTargetValue(total > 0 ? (float)cur / total : 0, true);
        int count = ConfigManager.misc.MainlineAreaStarCount;
        // Objects count from 0 and the area's data from 1, so Box0 holds star_rewards_items_1.
        // Boxes that the page lacks are skipped.
        for (int i = 0; i < count; i++)
            if (xSubObject("BoxList")!.Find("Box" + i) is { } box) SetRewardBox(area, box.GetComponent<XBox>()!, i + 1);
    }

    private void SetRewardBox(JsonTree area, XBox box, int number)
    {
        (bool isOpened, bool canTake) = (m_mainlineCtrl.IsAreaBoxOpened(area, number), m_mainlineCtrl.IsAreaBoxReady(area, number));
        box.SetBoxOpen(isOpened);
        // An opened box is tested first below, so it reads as taken whatever canTake says.
        box.SetHighlight(canTake);
        (UITakeBabelBigBoxReward.State state, string title) = isOpened ? (UITakeBabelBigBoxReward.State.AlreadyTake, Localization.Get("s_area_box_had_opened"))
            : canTake ? (UITakeBabelBigBoxReward.State.CanTake, Localization.Get("s_mainline_area_box_rewards"))
            : (UITakeBabelBigBoxReward.State.DontTake, Localization.Get("s_can_not_open_area_box", m_mainlineCtrl.StarsMissing(area, number)));
        List<string> rewards = [.. area.GetStringList($"star_rewards_items_{number}")];
        // Rewards are a flat list of id and count in turn; diamonds go in front as such a pair, so
        // 50 of them add the diamond id and "50".
        if (area.GetInt($"star_rewards_diamonds_{number}") is > 0 and int diamonds) rewards.InsertRange(0, [ItemRow.Diamonds, $"{diamonds}"]);
        box.Object.SetListener(() => UITakeBabelBigBoxReward.Show(title, state, rewards, () => Take(area, number, rewards), !canTake));
    }

    private void Take(JsonTree area, int number, List<string> rewards) => m_mainlineCtrl.OpenAreaStarBox(area, number, _ =>
    {
        UIFlowList.FlowGetRewards(rewards, "flow_item_2", RewardTime);
        // The first box that is opened gives the player a record of the area.
        UpdateAchievement(m_mainlineCtrl.GetArea(area.GetString("id"))!);
        UIMgr.instance.CloseUI("TakeBabelBigBoxRewardUI");
    });
}
