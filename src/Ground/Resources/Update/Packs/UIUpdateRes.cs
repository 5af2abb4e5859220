/*
 * Shows loaded and total pack sizes as text and a bar, and closes itself once the loaded size
 * reaches the total. OnRenderFrameUpdate drives it: every tenth frame it asks ResourcePackManager
 * for the sizes, and on each frame it keeps the panel in front. The stored agreement decides
 * between two sets of buttons.
 */
namespace Dravo.Client;

/// <summary>How much of the game's packs is on the device. It stays on top and goes when all are here.</summary>
[Screen("UpdateResource")]
public sealed class UIUpdateRes : XUI
{
    /// <summary>
    /// Kept in the device's store, so the player's consent outlasts this screen.
    /// </summary>
    private const string AgreedKey = "download_res";

    /// <summary>Each report walks all packs.</summary>
    private const int FramesBetweenReports = 10;

    private XSmoothSlideBar m_slider = null!;
    private int m_ticks;

    private static KeyValueStore Store => World.Current.Device.Store;

    public static void Show()
    {
        // In the update state UIUpdate already shows the progress, so this screen stays away.
        if (GlobalManager.instance.currentState?.name != GlobalManager.SN_UPDATE) UIMgr.instance.ShowUI("UpdateResource");
    }

    public override void OnStart()
    {
        base.OnStart();
        m_slider = xWidget<XSmoothSlideBar>("progress")!;
        xLabel("desc")!.SetTextKey("s_update_res_desc");
        xButton("ok").SetListener(() =>
        {
            Store.SetInt(AgreedKey, 1);
            // Swaps "ok" and "back" for "close" at once, without reopening the screen.
            ShowButtons();
        });
        xButton("back").SetListener(() =>
        {
            // Refusing leads home from any other state; in the city it is enough to close the
            // screen. The waiting bundles are dropped either way.
            if (GlobalManager.instance.currentState?.name != GlobalManager.SN_CITY) GlobalManager.GoHome();
            else CloseUI();
            ResourcePackManager.instance.ClearWaitBundles();
        });
        xButton("close").SetListener(() =>
        {
            CloseUI();
            ResourcePackManager.instance.ClearWaitBundles();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        ShowButtons();
        ResourcePackManager.instance.PrintBundleInfo();
    }

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        if (++m_ticks >= FramesBetweenReports)
        {
            m_ticks = 0;
            Report();
        }
        int top = UIMgr.GetPanelMaxDepth(UIMgr.uiRoot, null);
        // Moves only when something lies above: with a top of 40 and an own depth of 12 it goes to
        // 41, and while it is itself the topmost nothing changes.
        if (UIMgr.GetDepth(Object) < top) UIMgr.SetDepth(Object, top + 1);
    }

    private void ShowButtons()
    {
        m_slider.SetTargetValue(0);
        bool hasAgreed = Store.GetInt(AgreedKey) == 1;
        xSubObject("close")!.SetActive(hasAgreed);
        xSubObject("ok")!.SetActive(!hasAgreed);
        xSubObject("back")!.SetActive(!hasAgreed);
    }

    private void Report()
    {
        int all = ResourcePackManager.instance.GetAllBundleSize();
        int loaded = ResourcePackManager.instance.GetLoadedBundleSize();
        xLabel("num")!.Text = $"{XUtil.FormatBytes(loaded)}/{XUtil.FormatBytes(all)}";
        // The cast prevents integer division, which would give 0 until the end: 30 of 120 is 0.25.
        // With no packs at all the share is 1 and the screen closes below.
        float share = all == 0 ? 1 : (float)loaded / all;
        m_slider.SetTargetValue(share, share > 0.01f);
        if (loaded >= all) CloseUI();
    }
}
