using Dravo.Engine.Style;

namespace Dravo.Engine.Ui;

/// <summary>
/// The top of the interface. Its units are design pixels with the origin in the middle of the screen; the window shows
/// at least 1280 × 800 of them, more on one axis when it has another shape. Its panels are painted once a frame.
/// </summary>
public sealed class UiRoot : Component
{
    public static readonly Vector2 DesignSize = new(1280, 800);

    private readonly List<Panel> _panels = [];
    private bool _mustOrder = true;
    private bool _mustCompose = true;
    private DrawingBoard? _board;
    private Screen? _screen;

    public static UiRoot? Current { get; private set; }

    /// <summary>The smallest part of the interface's plane that every window shows.</summary>
    [Layout]
    public int ManualWidth { get; set; } = (int)DesignSize.X;

    [Layout]
    public int ManualHeight { get; set; } = (int)DesignSize.Y;

    /// <summary>What the window shows, in design pixels.</summary>
    public Vector2 Size { get; private set; } = DesignSize;

    /// <summary>The window's size.</summary>
    public Vector2 Pixels { get; private set; } = DesignSize;

    /// <summary>Pixels for one design pixel. Bake the drawing board for this scale.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>Raised when the window shows another part of the plane, for what is always as large as that.</summary>
    public event Action? ScreenResized;

    /// <summary>Raised after it, when every container has its new size: whoever counts or places by sizes can do so again.</summary>
    public event Action? ScreenArranged;

    public IReadOnlyList<Panel> Panels => _panels;

    /// <summary>What the interface was last drawn on; none without a window.</summary>
    internal DrawingBoard? Board => _board;

    internal Box CanvasBox => new(0, 0, Size.X, Size.Y);

    private void Resize(int pixelWidth, int pixelHeight)
    {
        Vector2 pixels = new Vector2(Math.Max(1, pixelWidth), Math.Max(1, pixelHeight));
        if (pixels == Pixels) return;
        Pixels = pixels;
        float before = Scale;
        Scale = MathF.Min(pixels.X / ManualWidth, pixels.Y / ManualHeight);
        Size = new Vector2(MathF.Round(pixels.X / Scale), MathF.Round(pixels.Y / Scale));
        foreach (Panel panel in _panels) panel.MustRedraw = true;
        if (MathF.Min(before, Scale) < 1) RescaleTexts();
        ScreenResized?.Invoke();
        Layouts.UpdateAll();
        ScreenArranged?.Invoke();
    }

    private void RescaleTexts()
    {
        foreach (Label label in Object.GetComponentsInChildren<Label>(includeInactive: true)) label.Rescale();
    }

    /// <summary>
    /// Brings the picture in the board's draw list up to date. Call it when a frame is to be drawn;
    /// a frame in which nothing changed costs a look at each widget and makes no garbage.
    /// </summary>
    /// <returns>Whether the picture changed.</returns>
    public bool Draw(DrawingBoard board)
    {
        Layouts.UpdateAll();
        if (_board != board) Forget(board);
        if (_mustOrder) Order();
        Refresh(board);
        if (!_mustCompose && !board.IsUnfinished) return false;
        if (board.MakeRoom())
        {
            Forget(board);
            Refresh(board);
        }
        _mustCompose = false;
        board.PaintSprites();
        board.List.Clear();
        for (int i = 0; i < _panels.Count; i++) _panels[i].Picture.AddTo(board.List);
        board.TellShown();
        return true;
    }

    /// <summary>Call it when sprites or letters have moved in their pages: every kept picture is wrong then.</summary>
    public void Forget(DrawingBoard board)
    {
        _board = board;
        foreach (Panel panel in _panels) panel.MustRedraw = true;
    }

    /// <summary>The sprites whose names begin alike, for animations; none while nothing is drawn.</summary>
    public IReadOnlyList<string> SpritesOf(string prefix) => _board?.Sprites.FindAll(prefix) ?? [];

    /// <summary>Whether a sprite of that name can be drawn; nobody knows while nothing is drawn.</summary>
    public bool? HasSprite(string name) => _board?.Sprites.Exists(name);

    public Sprite? FindSprite(string name) => HasSprite(name) == true ? _board!.Sprites.Find(name) : null;

    /// <summary>From the interface's plane to the canvas, whose origin is the upper left corner, y down.</summary>
    public Vector2 ToCanvas(Vector3 world) => new(world.X + Size.X / 2, Size.Y / 2 - world.Y);

    /// <summary>From the window's pixels, counted from the bottom left, to the interface's plane.</summary>
    public Vector3 FromPixels(Vector2 pixel) => new(pixel / Scale - Size / 2, 0);

    public Vector2 ToPixels(Vector3 world) => (new Vector2(world.X, world.Y) + Size / 2) * Scale;

    protected internal override void OnCreated()
    {
        Current = this;
        _screen = World.Current.Screen;
        _screen.Resized += FollowScreen;
        FollowScreen();
        foreach (Panel panel in Object.GetComponentsInChildren<Panel>()) Add(panel);
    }

    protected internal override void OnDestroyed()
    {
        if (_screen is not null) _screen.Resized -= FollowScreen;
        if (Current == this) Current = null;
    }

    private void FollowScreen() => Resize(_screen!.Width, _screen.Height);

    internal void MarkOrder() => _mustOrder = true;

    internal void Add(Panel panel)
    {
        if (_panels.Contains(panel)) return;
        _panels.Add(panel);
        panel.MustRedraw = true;
        _mustOrder = true;
    }

    internal void Remove(Panel panel)
    {
        if (_panels.Remove(panel)) _mustCompose = true;
    }

    internal IEnumerable<Panel> PanelsFromTop()
    {
        if (_mustOrder) Order();
        for (int i = _panels.Count - 1; i >= 0; i--)
            if (i < _panels.Count) yield return _panels[i];
    }

    private void Refresh(DrawingBoard board)
    {
        for (int i = 0; i < _panels.Count; i++) _mustCompose |= _panels[i].Refresh(board, this);
    }

    private void Order()
    {
        int next = 0;
        Number(Object, ref next);
        _panels.Sort(static (a, b) => a.Depth != b.Depth ? a.Depth.CompareTo(b.Depth) : a.TreeOrder.CompareTo(b.TreeOrder));
        _mustOrder = false;
        _mustCompose = true;
    }

    private static void Number(SceneObject at, ref int next)
    {
        if (at.GetComponent<Panel>() is { } panel) panel.TreeOrder = next++;
        for (int i = 0; i < at.ChildCount; i++) Number(at.Child(i), ref next);
    }
}
