namespace Dravo.Client;

/// <summary>The sign that the game waits for the server; meanwhile nothing can be touched. One call hides it, however many showed it.</summary>
[Screen("NetworkLoadingUI")]
public sealed class UINetworkLoading : XUI
{
    private const string ScreenName = "NetworkLoadingUI";

    /// <summary>Between the sign and the lower edge, or a bar of buttons that stands there.</summary>
    private const float Gap = 12;

    private static UINetworkLoading? s_net_ui;

    private XUI? m_below;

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

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xWidget<TweenAlpha>("Wait")?.Restart();
        xWidget<TweenAlpha>("Sprite")?.Restart();
    }

    public override void OnRenderFrameUpdate()
    {
        XUI? below = UIMgr.instance.FrontUI;
        if (below == m_below) return;
        m_below = below;
        int bar = below?.Object.GetComponentsInChildren<Widget>().Find(static widget => widget.Style == "bottombar")?.Height ?? 0;
        xWidget<Widget>("UI")!.Margin = new Edges(0, 0, 0, bar + Gap);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isQuitting) UIMgr.instance.EnableInput();
    }

    protected override void OnCreated() => s_net_ui = this;
}
