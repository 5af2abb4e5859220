namespace Dravo.Client;

/// <summary>Closed screens stay for quick reopening; the longest unused go beyond a number.</summary>
public sealed partial class UIMgr
{
    private static readonly int s_uiCacheCount = 20;

    private readonly List<XUI> m_recentlyUseUIList = [];

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        FreeNotActivateUIResource();
    }

    public void AddUIRecentlyUse(XUI xui)
    {
        m_recentlyUseUIList.Remove(xui);
        m_recentlyUseUIList.Add(xui);
    }

    public void FreeNotActivateUIResource()
    {
        if (m_recentlyUseUIList.Count <= s_uiCacheCount) return;
        m_recentlyUseUIList.RemoveAll(static xui => !xui.IsAlive());
        List<XUI> closed = m_recentlyUseUIList.FindAll(static xui => !xui.Object.ActiveSelf && !UIOpenRecordMgr.instance.IsInHistoryList(xui));
        for (int i = 0; i < closed.Count - s_uiCacheCount; i++) __DestoryUI(closed[i]);
    }

    public void __DestoryUI(XUI xui)
    {
        m_recentlyUseUIList.Remove(xui);
        m_uiMap.Remove(xui.uiName);
        Log.Info("destroy unactive ui " + xui.uiName);
        xui.Object.Destroy();
    }

    /// <summary>Development: a template that was saved shows at once, with the parameters of the last opening.</summary>
    private void ReopenChangedTemplates()
    {
        if (m_watcher?.TakeChanges() is not { Count: > 0 }) return;
        foreach ((string name, SceneObject ui) in m_uiMap.ToArray())
        {
            // Half-written templates are saved, too: the old screen stays until the mistake is mended.
            if (ui.GetComponent<XUI>() is not { } xui || !Screens.CanBuild(name)) continue;
            bool wasActive = ui.ActiveSelf;
            __DestoryUI(xui);
            ResourceManager.DestroyAssetCache<SceneObject>("UI/" + name);
            if (wasActive) ShowUI(name, xui.OpenedWith);
        }
    }
}
