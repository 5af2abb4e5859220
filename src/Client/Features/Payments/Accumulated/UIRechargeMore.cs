/*
 * Shows a ladder of purchase thresholds with the reward of each step and a bar for the player's
 * progress. Show asks the server for the activity and opens the screen with the reply; OnShow then
 * turns the flat reward list into steps through StepsOf and fills one row for each, looking up its
 * contents with RewardOf.
 */
using SkiaSharp;

namespace Dravo.Client;

/// <summary>What all purchases together bring, step by step.</summary>
[Screen("ReChargeMore")]
public sealed class UIRechargeMore : RechargeHeroUI
{
    private const string WithFixedScale = "2";
    private const int FixedScale = 18880;

    /// <summary>What is out of reach for now is dim, and can still be read.</summary>
    private static readonly SKColor s_later = new(168, 168, 168);

    public static void Show(string activityID) => Server.Ask("activity/getActivityShowInfo", JsonTree.Create("id", activityID),
        static reply => UIMgr.instance.ShowUI("ReChargeMore", JsonTree.Create("activity", reply)));

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("ReChargeMore", JsonTree.Create("activity", ConfigManager.tables.Row<ActivityRow>("2")));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        ActivityRecord activity = e.ps!.GetSubJsonTree("activity")!;
        ShowHero(ConfigManager.tables.Row<ObjectRow>(activity.ModelId)!, "starList");

        List<(int Threshold, string Reward)> steps = StepsOf(activity);
        int progress = activity.Ps0;
        // One ladder measures all that was ever bought; the others only what was bought while they are on.
        bool isFixed = activity.Id == WithFixedScale;
        // Without the fixed scale the last step's threshold is the full bar, so the list needs at
        // least one step and its highest threshold last.
        int scale = isFixed ? FixedScale : steps[^1].Threshold;
        int counted = isFixed ? GlobalManager.main_actor!.GetMainActorController()!.recharge_diamond : progress;
        xLabel("vip_value")!.Text = WidgetEx.Share(progress, scale);
        // The cast keeps the fraction: 150 of 300 gives 0.5. Anything beyond the scale stays at 1.
        xWidget<Slider>("vip_progress")!.Value = Math.Min(1, (float)counted / scale);
        // Carries the threshold of the row before into the next call, so the rows must be filled
        // in the order of the steps.
        int previous = 0;
        xWidget<XList>("recharge_list")!.Fill(steps, (row, step) =>
        {
            bool isReached = progress >= step.Threshold;
            row.GetWidget<Label>("num1")!.SetInt(step.Threshold);
            row.GetWidget<XRewardRow>("xlayout")!.SetRewards(RewardOf(activity, step.Reward));
            row.Object.FindAnywhere("ok")!.SetActive(isReached);
            // The step being worked on stays bright too. With thresholds 100, 300 and 600 and a
            // progress of 150 on a ladder without the fixed scale, the rows 100 and 300 are white
            // and 600 is dim.
            bool isNext = isFixed ? counted > previous : progress >= previous;
            foreach (Widget part in row.Object.GetComponentsInChildren<Widget>()) part.Colour = isReached || isNext ? SKColors.White : s_later;
            previous = step.Threshold;
        });
    }

    private static List<(int Threshold, string Reward)> StepsOf(ActivityRecord activity)
    {
        List<string> flat = activity.Reward;
        // Thresholds and reward ids alternate: "100", "a", "300", "b" becomes (100, a) and (300,
        // b). A last entry without a partner is dropped.
        return [.. Enumerable.Range(0, flat.Count / 2).Select(i => (int.Parse(flat[2 * i]), flat[2 * i + 1]))];
    }

    /// <summary>
    /// A reward sent along with the activity goes before the mail template of the same id.
    /// </summary>
    private static JsonTree? RewardOf(ActivityRecord activity, string id) => activity.Tree.GetSubJsonTree("mail_reward." + id) ?? ConfigManager.tables.Row<MailTemplateRow>(id);
}
