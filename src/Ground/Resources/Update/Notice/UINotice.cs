/*
 * Shows a title and a text with one button, whose label and effect depend on the notice's
 * "status". OnShow stores the notice that Show passes in, and the button's listener from OnStart
 * reads it when pressed, so it follows the latest notice.
 */
namespace Dravo.Client;

/// <summary>The news before the login. When the game is closed, it is the last thing that the player sees.</summary>
[Screen("NoticeUI")]
public sealed class UINotice : XUI
{
    private const int MostHeight = 620;

    private JsonTree m_notice = new();

    /// <summary>
    /// News without a "status" counts as open, so plain news leads on to the login.
    /// </summary>
    private bool IsOpen => m_notice.GetString("status", "ok") == "ok";

    public static void Show(JsonTree notice) => UIMgr.instance.ShowUI("NoticeUI", notice);

    public override void OnStart()
    {
        base.OnStart();
        xButton("ok").SetListener(() =>
        {
            if (IsOpen) GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, new JsonTree());
            else GlobalManager.instance.Quit();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_notice = e.ps;
        xLabel("report_title")!.Text = m_notice.GetString("title");
        xLabel("report")!.Text = m_notice.GetString("content");
        xButton("ok")!.SetTextKey(IsOpen ? "s_ok" : "s_exit_game");
        // Comes after the text is set, since the frame is fitted to the label.
        FitFrame(xLabel("report")!, MostHeight);
    }
}
