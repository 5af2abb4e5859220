namespace Dravo.Client;

public sealed partial class UIMgr
{
    public void CloseUI(string name)
    {
        if (FindUI(name) is not { IsDestroyed: false } ui) return;
        bool wasActive = ui.ActiveSelf;
        XUI? xui = ui.GetComponent<XUI>();
        UIOpenRecordMgr.instance.RemoveUIRecord(ui);
        if (xui is not null) (xui.BeginsAnew, xui.TypedInto) = (true, null);
        SetActiveUI(ui, false);
        if (wasActive) eventService.FireEvent("ui_close." + ui.Name, JsonTree.Empty);
        if (xui is not { uiType: XUI.UI_TYPE.POP }) return;
        m_lastForeground = xui;
        __check_foreground_ui();
    }

    /// <summary>Hides a screen and does nothing else: no history, no event.</summary>
    public void SystemCloseUI(string name)
    {
        if (FindUI(name) is { IsDestroyed: false } ui) SetActiveUI(ui, false);
    }

    /// <summary>One at a time: what closes may open something.</summary>
    public override void OnLogicFrameUpdate()
    {
        foreach (SceneObject ui in m_uiMap.Values)
        {
            if (!IsUIStarted(ui) || ui.GetComponent<XUI>() is not { IsLeaving: false } xui || !xui.HasLostSubject()) continue;
            xui.CloseUI();
            return;
        }
    }

    /// <summary>Tells the topmost screen when it has become so.</summary>
    public void __check_foreground_ui()
    {
        XUI? top = null;
        int highest = -1;
        foreach (SceneObject ui in m_uiMap.Values)
        {
            if (!IsUIStarted(ui) || ui.GetComponent<XUI>() is not { } xui || !CanBeForeground(xui)) continue;
            int depth = GetDepth(ui);
            if (depth > highest) (top, highest) = (xui, depth);
        }
        if (top is null || top == m_lastForeground) return;
        m_lastForeground = top;
        top.OnForeground();
    }

    /// <summary>A closed window that still plays its leaving, and what only lies over others, hide nobody.</summary>
    private static bool CanBeForeground(XUI xui) => !xui.IsLeaving && !xui.m_clickThrough && xui.uiType != XUI.UI_TYPE.TOP;
}
