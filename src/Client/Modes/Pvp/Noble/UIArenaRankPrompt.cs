/*
 * Shows the best and the current rank share as percentages, the distance between them and a number
 * of diamonds. Show packs the values into a parameter tree and OnShow reads them back by the same
 * keys, so a key has to change in both places. Closing it triggers the check for a review request,
 * except while the game quits.
 */
namespace Dravo.Client;

/// <summary>The player has left another tenth of all players behind this week.</summary>
[Screen("ArenaRankPromptUI")]
public sealed class UIArenaRankPrompt : XUI
{
    public UIArenaRankPrompt() => holdsNews = true;

    public static void Show(float highestRankPercent, float currentRankPercent, int diamonds) => UIMgr.instance.ShowUI("ArenaRankPromptUI",
        JsonTree.Create("highest_rank_percent", highestRankPercent, "current_rank_percent", currentRankPercent, "diamonds", diamonds));

    [Sample]
    private static void OpenSample() => Show(0.5f, 0.75f, 4);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        float highest = e.ps.GetFloat("highest_rank_percent"), current = e.ps.GetFloat("current_rank_percent");
        xLabel("Highest")!.Text = Percent(highest);
        xLabel("Current")!.Text = Percent(current);
        // The difference is taken before rounding, so it can disagree with the two labels: 0.504
        // and 0.516 show as 0.50 and 0.52, but their distance 0.012 as 0.01.
        xLabel("UpValue")!.Text = Percent(current - highest);
        xLabel("Diamonds")!.SetInt(e.ps.GetInt("diamonds"));
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isQuitting) GlobalManager.main_actor?.GetReviewController()?.CheckAskForReview(0);
    }

    private static string Percent(float share) => LocalizationMgr.Habits.Percent(Math.Round(share, 2, MidpointRounding.ToEven));
}
