namespace Dravo.Engine.Ui;

/// <summary>Arranges the widgets below its object inside the object's own widget.</summary>
public abstract class Layouter : Component
{
    private Widget? _widget;

    internal bool IsDirty { get; set; } = true;

    internal int ArrangedVersion { get; set; } = -1;

    internal bool MustArrange => IsDirty || ArrangedVersion != Object.StructureVersion;

    protected internal Widget Widget => _widget ??= Object.GetComponent<Widget>()
        ?? throw new InvalidOperationException($"{Object} arranges widgets but has none itself");

    internal abstract float MeasureWidth();

    internal abstract float MeasureHeight(float width);

    /// <summary>Places the children; the own widget has its final size.</summary>
    internal abstract void Arrange();

    protected internal override void OnEnabled() => Layouts.Add(this);

    protected internal override void OnDisabled() => Layouts.Remove(this);

    protected void MarkArranged()
    {
        IsDirty = false;
        ArrangedVersion = Object.StructureVersion;
    }
}
