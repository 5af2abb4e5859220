namespace Dravo.Engine.Ui;

/// <summary>What panels and widgets share: an alpha that fades everything below them.</summary>
public abstract class UiElement : Component
{
    private float _alpha = 1;

    [Layout]
    public float Alpha
    {
        get => _alpha;
        set => Change(ref _alpha, value);
    }

    /// <summary>Bottom-left, top-left, top-right and bottom-right of what it covers, relative to the object.</summary>
    public abstract Vector3[] LocalCorners { get; }

    public Vector3[] WorldCorners
    {
        get
        {
            Vector3[] corners = LocalCorners;
            for (int i = 0; i < corners.Length; i++) corners[i] = Object.TransformPoint(corners[i]);
            return corners;
        }
    }

    /// <summary>The own alpha times those of all panels and widgets above.</summary>
    public float FinalAlpha => _alpha * AlphaAbove;

    /// <summary>What the elements above leave of this one.</summary>
    internal float AlphaAbove
    {
        get
        {
            float alpha = 1;
            if (this is Widget && Object.GetComponent<Panel>() is { } own) alpha = own.Alpha;
            for (SceneObject? at = Object.Parent; at is not null; at = at.Parent)
            {
                IReadOnlyList<Component> components = at.Components;
                for (int i = 0; i < components.Count; i++)
                    if (components[i] is UiElement { IsDestroyed: false } element) alpha *= element._alpha;
            }
            return alpha;
        }
    }

    internal override bool IsGathered => true;

    /// <summary>Its looks changed: the panel paints again before the next picture.</summary>
    protected internal abstract void Redraw();

    protected void Change<T>(ref T member, T value)
    {
        if (EqualityComparer<T>.Default.Equals(member, value)) return;
        member = value;
        Redraw();
    }

    private protected static Vector3[] CornersOf(Vector2 low, Vector2 high) =>
        [new(low, 0), new(low.X, high.Y, 0), new(high, 0), new(high.X, low.Y, 0)];
}
