/*
 * Shows the new place, the places gained and the honour, and keeps the caller's callback until the
 * window closes. Closing runs that callback first and then lets the review controller decide
 * whether to ask for a review.
 */
namespace Dravo.Client;

/// <summary>The player stands higher on the ladder than ever before, which is worth some honour.</summary>
[Screen("TwmRankPromptUI")]
public sealed class UITwmRankPrompt : XUI
{
    private Action? m_cb;

    public UITwmRankPrompt() => holdsNews = true;

    /// <param name="cb">Called when it closes.</param>
    public static void Show(int cur_rank, int up_count, int honor, Action? cb) =>
        UIMgr.instance.ShowUI("TwmRankPromptUI", JsonTree.Create("cur_rank", cur_rank, "up_count", up_count, "honor", honor, "cb", cb));

    [Sample]
    private static void OpenSample() => Show(5, 5, 30, null);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_cb = e.ps.GetObject("cb") as Action;
        xLabel("Current")!.SetInt(e.ps.GetInt("cur_rank"));
        xLabel("UpValue")!.SetInt(e.ps.GetInt("up_count"));
        xLabel("honor")!.SetInt(e.ps.GetInt("honor"));
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // The field is emptied before the call, so a callback that opens this prompt again does
        // not have its new callback wiped out afterwards.
        Action? cb = m_cb;
        m_cb = null;
        cb?.Invoke();
        if (!GlobalManager.isQuitting) GlobalManager.main_actor?.GetReviewController()?.CheckAskForReview(0);
    }
}
