namespace Dravo.Client;

/// <summary>The common top bar that full screens may open beside themselves: back, title, and what the player owns.</summary>
[Screen("SystemBar")]
public sealed class UISystemBar : XUI
{
    private Action? cb;

    /// <summary>Has brought the bar; null where it is a page's own.</summary>
    private XUI? m_window;

    public UISystemBar()
    {
        uiType = UI_TYPE.POP;
        m_clickThrough = true;
    }

    public static void ShowSystemBar() => UIMgr.instance.ShowUI("SystemBar", JsonTree.Empty);

    /// <summary>For a page that doesn't say its name itself.</summary>
    /// <param name="title">A text's key.</param>
    public static void ShowSystemBar(string title) => UIMgr.instance.ShowUI("SystemBar", JsonTree.Create("title", title));

    /// <summary>For a window: it stays for as long as that does. A page's own bar keeps its title.</summary>
    public static void ShowWith(XUI window)
    {
        if (!UIMgr.instance.IsUIActive("SystemBar")) UIMgr.instance.ShowUI("SystemBar", JsonTree.Create("window", window));
    }

    /// <summary>The back button calls this once, in place of going back.</summary>
    public static void SystemBarBackCB(Action cb) => UIMgr.instance.ShowUI("SystemBar", JsonTree.Create("cb", cb));

    public override void OnStart()
    {
        base.OnStart();
        xButton("back").SetListener(GoBack);
    }

    public override void OnShow(XEvent e)
    {
        UpdateUI();
        base.OnShow(e);
        xLabel("name")!.SetTextKey(e.ps.GetString("title"));
        cb = e.ps.GetObject("cb") as Action;
        m_window = e.ps.GetObject("window") as XUI;
    }

    public override void OnLogicFrameUpdate()
    {
        base.OnLogicFrameUpdate();
        if (m_window is { } window && (window.IsLeaving || !window.IsActive())) CloseUI();
    }

    public void SetName(string name) => xLabel("name")!.Text = name;

    public void UpdateUI() => xSubObject("ResourceBar")?.BroadcastMessage("UpdateUI");

    private void GoBack()
    {
        if (cb is { } once)
        {
            cb = null;
            once();
            return;
        }
        CloseUI();
        GlobalManager.instance.currentState?.ReturnToLastUI();
    }
}
