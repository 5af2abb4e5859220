namespace Dravo.Client;

/// <summary>A line of text that the player reads before the lesson goes on. However it closes, whoever waits goes on.</summary>
public abstract class GuideTalk : XUI
{
    /// <summary>For so many seconds a click was still meant for what lies below.</summary>
    protected virtual float ReactionTime => 0.3f;

    protected JsonTree m_cfg = JsonTree.Empty;
    private CsCallbackFunc? m_cb;
    private double m_shownAt;

    public override void OnStart()
    {
        base.OnStart();
        topFrame!.SetListener(GoOn); // it fills the screen and keeps every click from the shade
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_cfg = e.ps.GetSubJsonTree("cfg") ?? JsonTree.Empty;
        m_cb = e.ps.GetObject("cb") as CsCallbackFunc;
        // Whatever comes before the next picture was meant for the last one, however long that stood there.
        m_shownAt = double.PositiveInfinity;
        NextFrame(_ => m_shownAt = World.Current.Clock.UnscaledTime);
        if (TestManager.instance.isTesting) NextFrame(_ => CloseUI());
    }

    public override void OnEscape() => GoOn();

    public override void OnEnter() => GoOn();

    public override void OnClickScreen() => GoOn();

    /// <summary>Nobody closes words that he has not seen.</summary>
    protected void GoOn()
    {
        if (World.Current.Clock.UnscaledTime - m_shownAt >= ReactionTime) CloseUI();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        CsCallbackFunc? callback = m_cb;
        m_cb = null;
        if (!GlobalManager.isQuitting) callback?.Invoke(XEvent.Empty);
    }
}
