/*
 * Keeps a flat, depth-sorted list of the widgets that belong to a panel and repaints them into a
 * stored picture only when something differs. Refresh gathers again after a change of structure or
 * order, then compares alpha, clip and pose versions with those of the last painting. Gather walks
 * the object tree, Sort orders the list and records poses at matching indices, and Paint draws
 * through the given board, whose list the picture then copies. Pick reads the same widget list
 * backwards for touches.
 */
using Dravo.Engine.Style;

namespace Dravo.Engine.Ui;

/// <summary>Gathering the widgets, noticing changes, and painting into the panel's own picture.</summary>
public sealed partial class Panel
{
    private readonly List<Widget> _widgets = [];
    private readonly List<int> _poses = [];
    private readonly Picture _picture = new();
    private int _gatheredVersion = -1;
    private float _paintedAlpha = -1;
    private Box _paintedClip;

    /// <summary>In drawing order.</summary>
    public IReadOnlyList<Widget> Widgets => _widgets;

    internal bool MustRedraw { get; set; } = true;

    internal bool MustSort { get; set; }

    internal Picture Picture => _picture;

    /// <summary>Number of the panel among equals in depth: the later in the tree covers the earlier.</summary>
    internal int TreeOrder { get; set; }

    /// <summary>Paints again if anything changed; tells whether it did.</summary>
    internal bool Refresh(DrawingBoard board, UiRoot root)
    {
        float alpha = FinalAlpha;
        Box clip = ClipOnCanvas(root);
        if (MustSort || _gatheredVersion != Object.StructureVersion) Gather();
        if (!MustRedraw && alpha == _paintedAlpha && clip == _paintedClip && !HasMoved()) return false;
        // Cleared before painting, so that a Redraw asked for meanwhile holds for the next
        // Refresh.
        MustRedraw = false;
        _paintedAlpha = alpha;
        _paintedClip = clip;
        Paint(board, root, alpha, clip);
        return true;
    }

    internal void Gather()
    {
        // A widget that another panel has claimed since then keeps that panel.
        foreach (Widget widget in _widgets)
            if (widget.CurrentPanel == this) widget.CurrentPanel = null;
        _widgets.Clear();
        Gather(Object, null);
        _gatheredVersion = Object.StructureVersion;
        Sort();
    }

    /// <summary>
    /// The button is the nearest enabled one at or above the object within this panel, handed down
    /// by the recursion.
    /// </summary>
    private void Gather(SceneObject at, Button? button)
    {
        Widget? widget = null;
        TouchArea? area = null;
        IReadOnlyList<Component> components = at.Components;
        for (int i = 0; i < components.Count; i++)
        {
            // Only enabled components count, so a disabled nested panel does not end the walk; an
            // enabled one returns before its own widget is added.
            if (components[i].IsDestroyed || !components[i].Enabled) continue;
            if (components[i] is Widget w) widget ??= w;
            else if (components[i] is Button b) button = b;
            else if (components[i] is TouchArea t) area = t;
            else if (components[i] is Panel && at != Object) return;
        }
        if (widget is not null)
        {
            widget.CurrentPanel = this;
            widget.ButtonAbove = button;
            widget.TouchArea = area;
            // Set only where the button sits on the widget's own object; ButtonAbove may come from
            // further up.
            widget.Button = button?.Object == at ? button : null;
            _widgets.Add(widget);
        }
        for (int i = 0; i < at.ChildCount; i++)
            if (at.Child(i) is { ActiveSelf: true, IsDestroyed: false } child) Gather(child, button);
    }

    /// <summary>By depth, stable. Nearly always sorted already, so insertion is the fastest.</summary>
    private void Sort()
    {
        for (int i = 1; i < _widgets.Count; i++)
        {
            Widget widget = _widgets[i];
            int at = i;
            // The strict comparison keeps equal depths in tree order: 2, 0, 2, 1 become 0, 1, 2, 2
            // without the two 2s changing places.
            for (; at > 0 && _widgets[at - 1].Depth > widget.Depth; at--) _widgets[at] = _widgets[at - 1];
            _widgets[at] = widget;
        }
        _poses.Clear();
        foreach (Widget widget in _widgets) _poses.Add(widget.Object.PoseVersion);
        MustSort = false;
        MustRedraw = true;
    }

    /// <summary>The topmost widget with a touch area at a point of the UI's world.</summary>
    internal SceneObject? Pick(Vector3 at)
    {
        if (MustSort || _gatheredVersion != Object.StructureVersion) Gather();
        if (!Shows(at)) return null;
        for (int i = _widgets.Count - 1; i >= 0; i--)
        {
            Widget widget = _widgets[i];
            // The touch area was stored by Gather and may have been disabled or destroyed since,
            // so it is tested again.
            if (widget.TouchArea is { Enabled: true, IsDestroyed: false } area && area.Contains(at) && widget.IsVisible)
                return widget.Object;
        }
        return null;
    }

    private bool HasMoved()
    {
        bool moved = false;
        for (int i = 0; i < _widgets.Count; i++)
        {
            int pose = _widgets[i].Object.PoseVersion;
            // There is no early return: each changed pose has to be stored, or the leftovers would
            // cause another painting next time.
            if (_poses[i] == pose) continue;
            _poses[i] = pose;
            moved = true;
        }
        return moved;
    }

    private void Paint(DrawingBoard board, UiRoot root, float panelAlpha, Box clip)
    {
        // Called only to store the poses: Refresh skips it when another test already calls for
        // painting, and the old poses would then trigger a second one.
        HasMoved();
        board.List.Clear();
        board.Canvas.PushClip(clip, ClipSoftness.X, ClipSoftness.Y);
        WidgetBrush brush = new WidgetBrush(board, root, clip);
        foreach (Widget widget in _widgets)
        {
            float alpha = panelAlpha * AlphaInPanel(widget);
            if (alpha > 0.001f) brush.Paint(widget, alpha);
        }
        board.Canvas.PopClip();
        _picture.Take(board.List);
    }

    /// <summary>The widget's alpha and those of the widgets between it and the panel.</summary>
    private float AlphaInPanel(Widget widget)
    {
        float alpha = 1;
        for (SceneObject? at = widget.Object; at is not null; at = at.Parent)
        {
            IReadOnlyList<Component> components = at.Components;
            // One widget per object counts, the first that is not destroyed. The panel's own
            // object is the last one included: alphas 0.5 and 0.8 give 0.4.
            for (int i = 0; i < components.Count; i++)
                if (components[i] is Widget { IsDestroyed: false } w) { alpha *= w.Alpha; break; }
            if (at == Object) break;
        }
        return alpha;
    }

    /// <summary>What this panel and those above it let through, in the canvas' pixels; without limits the whole screen.</summary>
    private Box ClipOnCanvas(UiRoot root)
    {
        Box box = root.CanvasBox;
        // The box can only shrink as each clipping panel is intersected. The search goes on from
        // the parent, or a panel would find itself again.
        for (Panel? panel = this; panel is not null; panel = panel.Object.Parent is { } above ? Of(above) : null)
        {
            if (!panel._clips) continue;
            (Vector2 center, Vector2 size) = panel.FinalClip;
            Vector3 low = panel.Object.TransformPoint(new Vector3(center - size / 2, 0));
            Vector3 high = panel.Object.TransformPoint(new Vector3(center + size / 2, 0));
            Vector2 corner = root.ToCanvas(new Vector3(low.X, high.Y, 0));
            box = box.Intersect(new Box(corner.X, corner.Y, high.X - low.X, high.Y - low.Y));
        }
        return box;
    }
}
