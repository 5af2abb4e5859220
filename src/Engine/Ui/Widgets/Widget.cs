using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Ui;

/// <summary>
/// A rectangle of a screen. By itself it draws its <see cref="Skin"/> (a card, a window …) or nothing;
/// labels, sprites and textures derive from it. Its object stands at the rectangle's pivot.
/// </summary>
public partial class Widget : UiElement
{
    private Pivot _pivot = Pivot.Center;
    [Layout] private int _actualWidth = 100;
    [Layout] private int _actualHeight = 100;
    private int _depth;
    private SKColor _colour = SKColors.White;
    private string _style = "";

    /// <summary>Moving the pivot leaves the object where it is, so the rectangle moves.</summary>
    [Layout]
    public Pivot Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    /// <summary>Setting it also fixes the width that layouts give the widget.</summary>
    public int Width
    {
        get { UpdateLayout(); return _actualWidth; }
        set => FixedWidth = value;
    }

    public int Height
    {
        get { UpdateLayout(); return _actualHeight; }
        set => FixedHeight = value;
    }

    /// <summary>Order within the panel: higher ones cover lower ones; among equals the later in the tree covers the earlier.</summary>
    [Layout]
    public int Depth
    {
        get => _depth;
        set
        {
            if (_depth == value) return;
            _depth = value;
            if (CurrentPanel is { } panel) panel.MustSort = true;
        }
    }

    /// <summary>What it is drawn with is multiplied by this.</summary>
    [Layout]
    public SKColor Colour
    {
        get => _colour;
        set => Change(ref _colour, value);
    }

    /// <summary>A name from <see cref="Skins"/>, such as "card".</summary>
    [Layout]
    public string Style
    {
        get => _style;
        set
        {
            if (_style == value) return;
            _style = value;
            OnStyleChanged();
            InvalidateLayout();
            Redraw();
        }
    }

    public Skin? Skin { get; private set; }

    /// <summary>Marks the one of many that is chosen: cards and boxes get a brass rim.</summary>
    public bool IsSelected
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>A grey look for what can't be used now.</summary>
    public bool IsGrey
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Raised after a layout or code has given the widget another size.</summary>
    public event Action<Widget>? Resized;

    public bool IsVisible => IsRunning && FinalAlpha > 0.001f;

    /// <summary>The panel that draws it; none until it was gathered for the first time.</summary>
    public Panel? CurrentPanel { get; internal set; }

    /// <summary>Place of its draw call among those of the whole picture.</summary>
    public int RenderQueue => CurrentPanel?.StartingRenderQueue ?? Panel.FirstRenderQueue;

    public override Vector3[] LocalCorners
    {
        get
        {
            UpdateLayout();
            return CornersOf(LocalBottomLeft, LocalBottomLeft + ActualSize);
        }
    }

    /// <summary>Drags that begin on it are its own and move no scroll view.</summary>
    protected internal virtual bool TakesDrags => false;

    internal Vector2 LocalBottomLeft => -_pivot.Offset() * new Vector2(_actualWidth, _actualHeight);

    internal Vector2 ActualSize => new(_actualWidth, _actualHeight);

    /// <summary>Gives it a rectangle in the parent's space; the object moves to the pivot in it.</summary>
    public void SetRect(float left, float bottom, float width, float height)
    {
        SetActualSize((int)MathF.Round(width), (int)MathF.Round(height));
        Vector2 at = new Vector2(left, bottom) + _pivot.Offset() * new Vector2(width, height);
        Object.LocalPosition = new Vector3(MathF.Round(at.X), MathF.Round(at.Y), Object.LocalPosition.Z);
    }

    /// <summary>Whether a point of the UI's world lies in the rectangle.</summary>
    public bool Contains(Vector3 worldPoint)
    {
        Vector3 local = Object.InverseTransformPoint(worldPoint);
        Vector2 inside = new Vector2(local.X, local.Y) - LocalBottomLeft;
        return inside.X >= 0 && inside.Y >= 0 && inside.X <= _actualWidth && inside.Y <= _actualHeight;
    }

    /// <summary>Puts the widget's picture into the canvas. The box is in design pixels, y down.</summary>
    protected internal virtual void Draw(StyleKit kit, Box box) => Skin?.Paint?.Invoke(kit, box, State);

    protected internal override void Redraw()
    {
        if (CurrentPanel is { } panel) panel.MustRedraw = true;
    }

    protected internal override void OnCopied(Component original) => OnStyleChanged();

    protected virtual void OnStyleChanged() => Skin = Skins.Find(_style);

    /// <summary>How the look is to be drawn now.</summary>
    protected virtual SkinState State => new(Button is { } b ? b.State : ButtonState.Normal, IsSelected, IsGrey);

    /// <summary>The button on the same object.</summary>
    internal Button? Button { get; set; }

    internal TouchArea? TouchArea { get; set; }

    /// <summary>The nearest button on or above the object: texts on a button follow its state.</summary>
    internal Button? ButtonAbove { get; set; }

    private protected void SetActualSize(int width, int height)
    {
        if (_actualWidth == width && _actualHeight == height) return;
        _actualWidth = width;
        _actualHeight = height;
        Redraw();
        Resized?.Invoke(this);
    }
}
