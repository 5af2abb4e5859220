namespace Dravo.Engine.Ui;

/// <summary>
/// Draws the widgets below it, up to the next panel, and keeps their picture until one of them changes.
/// Whole panels cover each other by <see cref="Depth"/>.
/// </summary>
public sealed partial class Panel : UiElement
{
    public const int FirstRenderQueue = 3000;

    private int _depth;
    private bool _clips;
    private Vector2 _clipCenter;
    private Vector2 _clipOffset;
    private Vector2 _clipSize;

    [Layout]
    public int Depth
    {
        get => _depth;
        set
        {
            if (_depth == value) return;
            _depth = value;
            UiRoot.Current?.MarkOrder();
        }
    }

    [Layout]
    public int StartingRenderQueue { get; set; } = FirstRenderQueue;

    /// <summary>Hides what lies outside of the clip region.</summary>
    [Layout]
    public bool Clips
    {
        get => _clips;
        set => Change(ref _clips, value);
    }

    [Layout]
    public Vector2 ClipCenter
    {
        get => _clipCenter;
        set => Change(ref _clipCenter, value);
    }

    [Layout]
    public Vector2 ClipSize
    {
        get => _clipSize;
        set => Change(ref _clipSize, value);
    }

    /// <summary>Width of the edge on which content fades; zero for a hard edge.</summary>
    [Layout]
    public Vector2 ClipSoftness { get; set; }

    /// <summary>A scrolled panel moves one way and its clip region the other, so that the view stands still.</summary>
    public Vector2 ClipOffset
    {
        get => _clipOffset;
        set
        {
            if (_clipOffset == value) return;
            Change(ref _clipOffset, value);
            ClipMoved?.Invoke(this);
        }
    }

    /// <summary>Called at once while the clip region moves. One handler: setting it replaces the earlier one.</summary>
    public Action<Panel>? ClipMoved { get; set; }

    /// <summary>Centre and size of what is visible, relative to the object.</summary>
    public (Vector2 Center, Vector2 Size) FinalClip => (_clipCenter + _clipOffset, ViewSize);

    public Vector2 ViewSize => _clips ? _clipSize : UiRoot.Current?.Size ?? UiRoot.DesignSize;

    public override Vector3[] LocalCorners
    {
        get
        {
            (Vector2 center, Vector2 size) = FinalClip;
            return CornersOf(center - size / 2, center + size / 2);
        }
    }

    /// <summary>The panel on the object or the nearest one above it.</summary>
    public static Panel? Of(SceneObject o) => o.GetComponentInParent<Panel>();

    /// <summary>Whether neither this panel nor one above it hides a point of the UI's world.</summary>
    public bool Shows(Vector3 worldPoint)
    {
        for (Panel? panel = this; panel is not null; panel = panel.Object.Parent is { } above ? Of(above) : null)
            if (panel._clips && !panel.ClipContains(worldPoint)) return false;
        return true;
    }

    protected internal override void Redraw() => MustRedraw = true;

    protected internal override void OnEnabled() => UiRoot.Current?.Add(this);

    protected internal override void OnDisabled() => UiRoot.Current?.Remove(this);

    private bool ClipContains(Vector3 worldPoint)
    {
        Vector3 local = Object.InverseTransformPoint(worldPoint);
        (Vector2 center, Vector2 size) = FinalClip;
        return MathF.Abs(local.X - center.X) <= size.X / 2 && MathF.Abs(local.Y - center.Y) <= size.Y / 2;
    }
}
