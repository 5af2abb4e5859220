namespace Dravo.Client;

/// <summary>The sign that the game waits for the server; meanwhile nothing can be touched. One call hides it, however many showed it.</summary>
[Screen("NetworkLoadingUI")]
public sealed class UINetworkLoading : XUI
{
    private const string ScreenName = "NetworkLoadingUI";

    /// <summary>Whoever waits for several answers in a row sees one sign, not one for each.</summary>
    private const float Blink = 0.3f;

    private static UINetworkLoading? s_net_ui;

    private Edges m_margin;
    private XUI? m_below;
    private double m_closed = double.NegativeInfinity;

    public UINetworkLoading()
    {
        modal = MODAL_TYPE.MODAL;
        uiType = UI_TYPE.TOP;
    }

    public static UINetworkLoading? NetIndicator => s_net_ui;

    public static void Show(string reason = "")
    {
        if (UIMgr.instance.IsUIActive(ScreenName)) return;
        UIMgr.instance.DisableInput();
        UIMgr.instance.ShowUI(ScreenName);
    }

    public static void Hide(string reason = "")
    {
        UIMgr.instance.EnableInput();
        UIMgr.instance.CloseUI(ScreenName);
    }

    public static bool IsVisible() => s_net_ui.IsAlive() && s_net_ui is { Enabled: true, Object.ActiveInHierarchy: true };

    public override void OnStart()
    {
        base.OnStart();
        m_margin = xWidget<Widget>("UI")!.Margin;
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (World.Current.Clock.UnscaledTime - m_closed > Blink) xWidget<TweenAlpha>("Wait")?.Restart();
        xWidget<TweenAlpha>("Sprite")?.Restart();
    }

    /// <summary>It keeps off a bar of buttons at the lower edge.</summary>
    public override void OnRenderFrameUpdate()
    {
        XUI? below = UIMgr.instance.FrontUI;
        if (below == m_below) return;
        m_below = below;
        float bar = below?.Object.GetComponentsInChildren<Widget>().Find(static widget => widget.Style == "bottombar")?.Height ?? 0;
        xWidget<Widget>("UI")!.Margin = m_margin + new Edges(0, 0, 0, bar);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        m_closed = World.Current.Clock.UnscaledTime;
        if (!GlobalManager.isQuitting) UIMgr.instance.EnableInput();
    }

    protected override void OnCreated() => s_net_ui = this;
}
