/*
 * Walks down a subtree, carries the corners of each enabled widget into the space of another
 * object and widens one shared minimum and maximum by them. Alpha plays no part, so a fully faded
 * widget still counts.
 */
namespace Dravo.Engine.Ui;

/// <summary>The rectangle around all visible widgets of a subtree.</summary>
public static class UiBounds
{
    /// <returns>Empty at the origin when there is no widget.</returns>
    public static (Vector2 Min, Vector2 Max) Of(SceneObject root, SceneObject relativeTo)
    {
        // Starts inside out, so that the first corner replaces both. If none comes, or relativeTo
        // can't be inverted (a scale of 0), min stays above max and the result is empty.
        Vector2 min = new Vector2(float.MaxValue);
        Vector2 max = new Vector2(float.MinValue);
        if (Matrix4x4.Invert(relativeTo.ToWorld, out Matrix4x4 back)) Grow(root, back, ref min, ref max);
        return min.X > max.X ? (default, default) : (min, max);
    }

    private static void Grow(SceneObject at, in Matrix4x4 back, ref Vector2 min, ref Vector2 max)
    {
        // An inactive object hides its whole subtree, while a disabled widget leaves out only
        // itself.
        if (!at.ActiveSelf || at.IsDestroyed) return;
        if (at.GetComponent<Widget>() is { Enabled: true } widget)
        {
            Matrix4x4 pose = at.ToWorld * back;
            Vector2 low = widget.LocalBottomLeft;
            Vector2 high = low + widget.ActualSize;
            // All four corners are needed because of rotation: 100 × 20 turned by 90 degrees
            // covers 20 × 100.
            Include(new Vector2(low.X, low.Y), pose, ref min, ref max);
            Include(new Vector2(low.X, high.Y), pose, ref min, ref max);
            Include(new Vector2(high.X, low.Y), pose, ref min, ref max);
            Include(new Vector2(high.X, high.Y), pose, ref min, ref max);
        }
        for (int i = 0; i < at.ChildCount; i++) Grow(at.Child(i), back, ref min, ref max);
    }

    private static void Include(Vector2 corner, in Matrix4x4 pose, ref Vector2 min, ref Vector2 max)
    {
        Vector3 at = Vector3.Transform(new Vector3(corner, 0), pose);
        min = Vector2.Min(min, new Vector2(at.X, at.Y));
        max = Vector2.Max(max, new Vector2(at.X, at.Y));
    }
}
