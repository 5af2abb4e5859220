namespace Dravo.Client;

/// <summary>Which screen covers which: depths of panels, and of widgets inside one panel.</summary>
public sealed partial class UIMgr
{
    private const int FrontGap = 20;

    /// <summary>What opens while something floats by opens below it.</summary>
    private const int OverlayGap = 1000;

    /// <summary>Neighbours that overlap less than this do not need an order.</summary>
    private const float LeastOverlap = 0.05f;

    public static int GetDepth(SceneObject ui) =>
        ui.GetComponent<Panel>()?.Depth ?? ui.GetComponent<Widget>()?.Depth ?? throw new InvalidOperationException("not widget or panel!");

    public static void SetDepth(SceneObject ui, int depth)
    {
        if (ui.GetComponent<Panel>() is { } panel) panel.Depth = depth;
        else if (ui.GetComponent<Widget>() is { } widget) widget.Depth = depth;
        else throw new InvalidOperationException("not widget or panel!");
    }

    public static int GetMinDepth(SceneObject go)
    {
        int least = int.MaxValue;
        foreach (Widget widget in go.GetComponentsInChildren<Widget>()) least = Math.Min(least, widget.Depth);
        return least;
    }

    public static int GetMaxDepth(SceneObject go)
    {
        int most = 0;
        foreach (Widget widget in go.GetComponentsInChildren<Widget>()) most = Math.Max(most, widget.Depth);
        return most;
    }

    public static int GetMaxPanelDepth(Panel? exclude)
    {
        int most = 0;
        foreach (Panel panel in uiRoot.GetComponentsInChildren<Panel>())
            if (panel != exclude) most = Math.Max(most, panel.Depth);
        return most;
    }

    /// <summary>Overlays and the battle's HUD keep their own depth and count for nobody.</summary>
    public static int GetPanelMaxDepth(SceneObject ui, Panel? exclude)
    {
        int most = 0;
        foreach (Panel panel in ui.GetComponentsInChildren<Panel>())
        {
            bool keepsOwn = panel.Name == "hudRoot" || panel.Object.GetComponentInParent<XUI>() is { uiType: XUI.UI_TYPE.TOP };
            if (panel != exclude && !keepsOwn) most = Math.Max(most, panel.Depth);
        }
        return most;
    }

    /// <summary>Above everything, or just above or below another screen.</summary>
    public void BringFront(XUIBehaviour cur, XUIBehaviour? target, bool above_target)
    {
        if (Panel.Of(cur.Object) is not { } panel) return;
        if (target is null) panel.Depth = GetPanelMaxDepth(uiRoot, panel) + (cur is XUI { uiType: XUI.UI_TYPE.TOP } ? OverlayGap : FrontGap);
        else panel.Depth = GetPanelMaxDepth(Panel.Of(target.Object)!.Object, panel) + (above_target ? 1 : -1);
        AdjustDepthRecursive(panel.Object, false, 0);
        if (cur is XUI screen && Covers(screen) && FindUI(MessageBoxName) is { IsDestroyed: false, ActiveSelf: true } box && box != cur.Object)
            BringFront(box.GetComponent<XUI>()!, null, true);
    }

    /// <summary>
    /// An open message stays above everything but toasts. Where the line is lost all requests wait for its answer: whoever clicked on in a
    /// window over it, since nothing seems to happen, would pay for each click.
    /// </summary>
    private static bool Covers(XUI screen) => screen.uiType != XUI.UI_TYPE.TOP && (screen.modal != XUI.MODAL_TYPE.NONE || !screen.m_clickThrough);

    public void BringBack(XUIBehaviour xui)
    {
        try
        {
            Panel panel = Panel.Of(xui.Object) ?? throw new InvalidOperationException($"{xui.Name} has no panel");
            panel.Depth = xui.initDepth;
            AdjustDepthRecursive(panel.Object, false, 0);
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    /// <summary>Numbers the panels below an object, and its widgets if asked.</summary>
    public static void AdjustDepthRecursive(SceneObject go, bool adjustWidget, int refWidgetDepth)
    {
        if (go.ChildCount == 0) return;
        int panelDepth = Panel.Of(go)?.Depth ?? 0;
        int parentDepth = refWidgetDepth != 0 ? refWidgetDepth : go.GetComponent<Widget>()?.Depth ?? 0;
        __AdjustDepthRecursive(go, ref panelDepth, parentDepth, adjustWidget);
    }

    public static void __AdjustDepthRecursive(SceneObject go, ref int panel_depth, int parent_depth, bool adjustWidget)
    {
        int depth = parent_depth + 1;
        bool isList = go.GetComponent<XList>() is not null;
        for (int i = 0; i < go.ChildCount; i++)
        {
            SceneObject child = go.Child(i);
            if (child.GetComponent<Panel>() is { } panel)
            {
                panel.Depth = ++panel_depth;
                __AdjustDepthRecursive(child, ref panel_depth, 0, adjustWidget);
                continue;
            }
            if (adjustWidget && child.GetComponent<Widget>() is { } widget)
            {
                if (!isList && i > 0 && go.Child(i - 1).GetComponent<Widget>() is not null && Overlaps(go, go.Child(i - 1), child)) depth++;
                widget.Depth = depth;
            }
            if (child.ChildCount > 0) __AdjustDepthRecursive(child, ref panel_depth, depth, adjustWidget);
        }
    }

    /// <summary>The highest render queue among a widget tree's draw calls, so that an effect can be put above it.</summary>
    public static int FindMaxRenderQueue(SceneObject ui)
    {
        int highest = Panel.Of(ui)?.StartingRenderQueue ?? Panel.FirstRenderQueue;
        foreach (Widget widget in ui.GetComponentsInChildren<Widget>()) highest = Math.Max(highest, widget.RenderQueue);
        return highest;
    }

    private static bool Overlaps(SceneObject space, SceneObject a, SceneObject b)
    {
        (Vector2 aMin, Vector2 aMax) = UiBounds.Of(a, space);
        (Vector2 bMin, Vector2 bMax) = UiBounds.Of(b, space);
        if (aMax.X < bMin.X || bMax.X < aMin.X || aMax.Y < bMin.Y || bMax.Y < aMin.Y) return false;
        Vector2 distance = Vector2.Abs(aMin + aMax - bMin - bMax) / 2;
        Vector2 halves = (aMax - aMin + bMax - bMin) / 2;
        return 1 - distance.X / halves.X >= LeastOverlap && 1 - distance.Y / halves.Y >= LeastOverlap;
    }
}
