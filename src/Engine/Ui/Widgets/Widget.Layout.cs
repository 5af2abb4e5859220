namespace Dravo.Engine.Ui;

public enum FillAxis { None, Across, Down }

/// <summary>What the widget asks of the container that arranges it.</summary>
public partial class Widget
{
    private int _measuredIn;
    private float _naturalWidth;
    private int _heightMeasuredIn;
    private float _heightWidth;
    private float _naturalHeight;

    /// <summary>A width that layouts must keep. None: as wide as the content, or as there is room.</summary>
    [Layout]
    public int? FixedWidth
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value is { } width) SetActualSize(width, _actualHeight);
            InvalidateLayout();
        }
    }

    [Layout]
    public int? FixedHeight
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value is { } height) SetActualSize(_actualWidth, height);
            InvalidateLayout();
        }
    }

    /// <summary>As high as the content, but no higher than this: what grows within gives way and scrolls.</summary>
    [Layout]
    public int? MostHeight { get; set; }

    /// <summary>Share of the room that is left over in a row or column.</summary>
    [Layout]
    public float Grow { get; set; }

    /// <summary>Fills the container across its direction, unless that size is fixed.</summary>
    [Layout]
    public bool Stretch { get; set; }

    /// <summary>Where it stands in its share of the container; none: as the container aligns its content.</summary>
    [Layout]
    public Pivot? Place { get; set; }

    /// <summary>In a stack: fills it this way although it has a <see cref="Place"/>, like a bar at the bottom.</summary>
    [Layout]
    public FillAxis Fill { get; set; }

    [Layout]
    public Edges Margin { get; set; }

    /// <summary>Moves it away from where the layout puts it, x right and y down; for marks on corners.</summary>
    [Layout]
    public Vector2 Shift { get; set; }

    /// <summary>Takes no room: it lies over the container, at its <see cref="Place"/>.</summary>
    [Layout]
    public bool IsOverlay { get; set; }

    /// <summary>Layouts leave it alone: code places it.</summary>
    [Layout]
    public bool IsFree { get; set; }

    /// <summary>How wide it would like to be, margins not included.</summary>
    internal float NaturalWidth
    {
        get
        {
            if (FixedWidth is { } width) return width;
            if (_measuredIn == Layouts.Pass) return _naturalWidth;
            Layouter? layouter = Object.GetComponent<Layouter>();
            _naturalWidth = MathF.Ceiling(MathF.Max(layouter?.MeasureWidth() ?? MeasureWidth(), Skin?.Least.X ?? 0));
            _measuredIn = Layouts.Pass;
            return _naturalWidth;
        }
    }

    /// <summary>How high it would like to be at a width.</summary>
    internal float NaturalHeight(float width)
    {
        if (FixedHeight is { } height) return height;
        if (_heightMeasuredIn == Layouts.Pass && _heightWidth == width) return _naturalHeight;
        Layouter? layouter = Object.GetComponent<Layouter>();
        _naturalHeight = MathF.Ceiling(MathF.Max(layouter?.MeasureHeight(width) ?? MeasureHeight(width), Skin?.Least.Y ?? 0));
        if (MostHeight is { } most) _naturalHeight = MathF.Min(_naturalHeight, most);
        _heightMeasuredIn = Layouts.Pass;
        _heightWidth = width;
        return _naturalHeight;
    }

    /// <summary>Call it when the content's size may have changed: the containers above arrange again before the next picture.</summary>
    public void InvalidateLayout() => Layouts.Invalidate(Object);

    /// <summary>Carries out what is pending, so that sizes can be read right after a text was set.</summary>
    public void UpdateLayout() => Layouts.Update(Object);

    /// <summary>Can give way when a row is too narrow.</summary>
    internal virtual bool ShrinksAcross => FixedWidth is null && (Grow > 0 || Object.GetComponent<Layouter>() is not null);

    /// <summary>Has texts that can have more lines, and is there to take what room is left.</summary>
    internal virtual bool WrapsAcross => Grow > 0 && FixedWidth is null && Object.GetComponent<FlowLayout>() is { Flow: Flow.Column } && HasWrappingText;

    private bool HasWrappingText
    {
        get
        {
            for (int i = 0; i < Object.ChildCount; i++)
                if (Object.Child(i) is { ActiveSelf: true } child && child.GetComponent<Label>() is { IsWrapping: true }) return true;
            return false;
        }
    }

    /// <summary>The width of its own content, for widgets that have no layout of their own.</summary>
    protected virtual float MeasureWidth() => Skin?.Least.X ?? 0;

    protected virtual float MeasureHeight(float width) => Skin?.Least.Y ?? 0;

    internal void SetSizeFromLayout(float width, float height) =>
        SetActualSize((int)MathF.Round(width), (int)MathF.Round(height));

    /// <summary>For widgets that no container arranges: code places them and finds them as large as their content.</summary>
    internal void TakeNaturalSize() => SetSizeFromLayout(NaturalWidth, NaturalHeight(NaturalWidth));

    /// <summary>Takes a place that a container has found.</summary>
    internal void Arrange(float left, float bottom, float width, float height)
    {
        SetRect(left + Shift.X, bottom - Shift.Y, width, height);
        Object.GetComponent<Layouter>()?.Arrange();
    }
}
