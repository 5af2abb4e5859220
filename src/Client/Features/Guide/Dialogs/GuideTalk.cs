namespace Dravo.Client;

/// <summary>A line of text that the player reads before the lesson goes on. However it closes, whoever waits goes on.</summary>
public abstract class GuideTalk : XUI
{
    protected JsonTree m_cfg = JsonTree.Empty;
    private CsCallbackFunc? m_cb;

    public override void OnStart()
    {
        base.OnStart();
        topFrame!.SetListener(CloseUI); // it fills the screen and keeps every click from the shade
        xButton("Skip").SetListener(() =>
        {
            GuideManager.instance.CancelGuide();
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_cfg = e.ps.GetSubJsonTree("cfg") ?? JsonTree.Empty;
        m_cb = e.ps.GetObject("cb") as CsCallbackFunc;
        if (TestManager.instance.isTesting) NextFrame(_ => CloseUI());
    }

    public override void OnEscape() => CloseUI();

    public override void OnEnter() => CloseUI();

    public override void OnClickScreen() => CloseUI();

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        CsCallbackFunc? callback = m_cb;
        m_cb = null;
        if (!GlobalManager.isQuitting) callback?.Invoke(XEvent.Empty);
    }
}
