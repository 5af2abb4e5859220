namespace Dravo.Engine.Ui;

/// <summary>
/// Lets the player move what is on its panel. The panel's object moves and its clip region the other way, so that the view
/// stands still. It comes with the panel on one object; the widget around it is its window.
/// </summary>
public sealed partial class ScrollView : Component
{
    /// <summary>Share of the speed that is left after a second.</summary>
    private const float SpeedAfterSecond = 0.05f;

    /// <summary>Above this speed nobody aims at what passes by.</summary>
    private const float TooFastToAim = 200;

    private Panel? _panel;
    private bool _isDragging;

    [Layout] public bool CanMoveHorizontally { get; set; }

    [Layout] public bool CanMoveVertically { get; set; } = true;

    /// <summary>Design pixels a second that the content still moves by itself.</summary>
    public Vector2 Momentum { get; set; }

    /// <summary>How much of a drag's speed is kept when the player lets go.</summary>
    [Layout] public float MomentumAmount { get; set; } = 1;

    /// <summary>What is scrolled, if it is one arranged widget; else everything on the panel.</summary>
    public Widget? Content => Object.ChildCount == 1 && Object.Child(0).GetComponent<Layouter>() is { } only ? only.Widget : null;

    /// <summary>Called when the player lets go. One listener.</summary>
    public Action? DragFinished { get; set; }

    public Panel Panel => _panel ??= Object.GetOrAddComponent<Panel>();

    /// <summary>Of views within each other the innermost that moves this way; where none does, the innermost.</summary>
    public static ScrollView? At(SceneObject? o, bool isSideways)
    {
        ScrollView? inner = At(o);
        for (ScrollView? view = inner; view is not null; view = Around(view))
            if (isSideways ? view.CanMoveHorizontally : view.CanMoveVertically) return view;
        return inner;
    }

    private static ScrollView? Around(ScrollView view)
    {
        SceneObject? at = view.Object.Parent;
        while (at is not null && At(at) == view) at = at.Parent;
        return At(at);
    }

    /// <summary>The scroll view that an object lies in, or that lies in it.</summary>
    public static ScrollView? At(SceneObject? o)
    {
        if (!o.IsAlive()) return null;
        if (o.GetComponent<ScrollLayout>() is { } window) return window.View;
        for (SceneObject? at = o; at is not null; at = at.Parent)
            if (at.GetComponent<ScrollView>() is { } view) return view;
        return null;
    }

    /// <summary>The content's rectangle relative to the panel's object.</summary>
    public (Vector2 Min, Vector2 Max) Bounds
    {
        get
        {
            if (Content is not { } content) return UiBounds.Of(Object, Object);
            content.UpdateLayout();
            Vector3 at = content.Object.LocalPosition;
            Vector2 min = new Vector2(at.X, at.Y) + content.LocalBottomLeft;
            return (min, min + content.ActualSize);
        }
    }

    /// <summary>Back to the start: the upper left corner of the content.</summary>
    public void ResetPosition()
    {
        PanelSpring.Stop(Panel);
        Momentum = Vector2.Zero;
        (Vector2 min, Vector2 max) = Bounds;
        (Vector2 center, Vector2 size) = Panel.FinalClip;
        Move(new Vector2(center.X - size.X / 2 - min.X, center.Y + size.Y / 2 - max.Y));
    }

    /// <summary>A press stops the content where it is.</summary>
    /// <returns>Whether that was all it was meant for.</returns>
    internal bool Catch()
    {
        bool wasFast = Momentum.Length() > TooFastToAim;
        Momentum = Vector2.Zero;
        return wasFast;
    }

    /// <summary>Moves the content at once, in the local space of the panel's parent, whatever its limits.</summary>
    public void Move(Vector2 by)
    {
        if (by == Vector2.Zero) return;
        Object.LocalPosition += new Vector3(by, 0);
        Panel.ClipOffset -= by;
    }

    /// <summary>Pulls the content back to where it fills the view.</summary>
    /// <returns>Whether it had to be moved.</returns>
    public bool Restrict(bool instant)
    {
        Vector2 excess = FindExcess();
        if (excess.LengthSquared() < 0.25f) return false;
        Momentum = Vector2.Zero;
        Vector3 target = Object.LocalPosition + new Vector3(excess, 0);
        target = new Vector3(MathF.Round(target.X), MathF.Round(target.Y), target.Z);
        if (instant) Move(new Vector2(target.X - Object.LocalPosition.X, target.Y - Object.LocalPosition.Y));
        else PanelSpring.Begin(Panel, target, 13);
        return true;
    }

    /// <summary>There is more than the window shows.</summary>
    public bool IsLonger => Progress(CanMoveHorizontally).Share < 1;

    /// <summary>0 at the start of the content, 1 at its end, and the share that is visible; for scroll bars.</summary>
    public (float Place, float Share) Progress(bool isHorizontal)
    {
        (Vector2 min, Vector2 max) = Bounds;
        (Vector2 center, Vector2 size) = Panel.FinalClip;
        float content = isHorizontal ? max.X - min.X : max.Y - min.Y;
        float view = isHorizontal ? size.X : size.Y;
        if (content <= view + 1) return (0, 1);
        float before = isHorizontal ? center.X - size.X / 2 - min.X : max.Y - center.Y - size.Y / 2;
        return (Math.Clamp(before / (content - view), 0, 1), view / content);
    }

    protected internal override void OnFrame()
    {
        if (_isDragging || Momentum == Vector2.Zero) return;
        float seconds = World.Current.Clock.UnscaledDeltaTime;
        Move(Momentum * seconds);
        Momentum *= MathF.Pow(SpeedAfterSecond, seconds);
        if (Restrict(instant: false)) return;
        if (Momentum.Length() >= 20) return;
        Momentum = Vector2.Zero;
        Align();
    }

    [Message]
    private void OnDrag(Vector2 delta)
    {
        _isDragging = true;
        PanelSpring.Stop(Panel);
        Vector2 by = OnAxes(delta / (UiRoot.Current?.Scale ?? 1));
        // Beyond its limits the content follows half as far.
        if (Vector2.Dot(FindExcess(), by) < 0) by *= 0.5f;
        Move(by);
        float seconds = MathF.Max(World.Current.Clock.UnscaledDeltaTime, 0.001f);
        Momentum = Vector2.Lerp(Momentum, by / seconds * MomentumAmount, 0.6f);
    }

    [Message]
    private void OnDragEnd()
    {
        _isDragging = false;
        if (!Restrict(instant: false) && Momentum.Length() < 60)
        {
            Momentum = Vector2.Zero;
            Align();
        }
        if (DragFinished is { } finished) Guard.Run(finished, static f => f());
    }

    [Message]
    private void OnScroll(float amount)
    {
        PanelSpring.Stop(Panel);
        Momentum = Vector2.Zero;
        Move(CanMoveVertically ? new Vector2(0, -amount * 60) : new Vector2(amount * 60, 0));
        Restrict(instant: true);
    }

    private Vector2 OnAxes(Vector2 by) => new(CanMoveHorizontally ? by.X : 0, CanMoveVertically ? by.Y : 0);

    /// <summary>Between pixels the letters would be blurred.</summary>
    private void Align()
    {
        Vector3 at = Object.LocalPosition;
        Move(new Vector2(MathF.Round(at.X) - at.X, MathF.Round(at.Y) - at.Y));
    }

    /// <summary>How far the content must move to lie in its limits. Content that fits stays at the start.</summary>
    private Vector2 FindExcess()
    {
        (Vector2 min, Vector2 max) = Bounds;
        (Vector2 center, Vector2 size) = Panel.FinalClip;
        Vector2 low = center - size / 2 + Panel.ClipSoftness;
        Vector2 high = center + size / 2 - Panel.ClipSoftness;
        float x = min.X > low.X || max.X - min.X <= high.X - low.X ? low.X - min.X : max.X < high.X ? high.X - max.X : 0;
        float y = max.Y < high.Y || max.Y - min.Y <= high.Y - low.Y ? high.Y - max.Y : min.Y > low.Y ? low.Y - min.Y : 0;
        return OnAxes(new Vector2(x, y));
    }
}
