namespace Dravo.Engine.Ui;

/// <summary>Catches touches for its object. It covers the object's widget, or a size of its own.</summary>
public sealed class TouchArea : Component
{
    /// <summary>Covers the widget, whatever size it gets.</summary>
    [Layout]
    public bool FollowsWidget { get; set; } = true;

    [Layout]
    public Vector2 Center { get; set; }

    [Layout]
    public Vector2 Size { get; set; }

    /// <summary>Can refuse points of the UI's world that lie inside.</summary>
    public Func<Vector3, bool>? Accepts { get; set; }

    /// <summary>Takes over the widget's rectangle now and keeps it from then on.</summary>
    public void FitToWidget()
    {
        if (Object.GetComponent<Widget>() is not { } widget) return;
        Vector2 size = new(widget.Width, widget.Height);
        Size = size;
        Center = widget.LocalBottomLeft + size / 2;
    }

    internal override bool IsGathered => true;

    internal bool Contains(Vector3 worldPoint)
    {
        // What is folded together to nothing would find every point in its middle.
        if (Object.ToWorld.GetDeterminant() == 0 || Accepts?.Invoke(worldPoint) == false) return false;
        if (FollowsWidget && Object.GetComponent<Widget>() is { } widget) return widget.Contains(worldPoint);
        Vector3 local = Object.InverseTransformPoint(worldPoint);
        return MathF.Abs(local.X - Center.X) <= Size.X / 2 && MathF.Abs(local.Y - Center.Y) <= Size.Y / 2;
    }
}
