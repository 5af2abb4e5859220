namespace Dravo.Client;

public static partial class WidgetEx
{
    private const float InstantStrength = 1000;
    private const float UsualStrength = 8;

    /// <summary>Moves a view to a share of its content: x from left to right, y from top to bottom. Content that fits stays where it is.</summary>
    public static void ScrollSmooth(this ScrollView sc, float x, float y, bool instant)
    {
        Panel panel = sc.Panel;
        PanelSpring.Stop(panel);
        (Vector2 min, Vector2 max) = sc.Bounds;
        if (max.X == min.X || max.Y == min.Y) return;
        (Vector2 clip, Vector2 size) = panel.FinalClip;
        Vector2 soft = panel.ClipSoftness;
        float left = min.X + size.X / 2 - soft.X, right = max.X - size.X / 2 + soft.X;
        float bottom = min.Y + size.Y / 2 - soft.Y, top = max.Y - size.Y / 2 + soft.Y;
        Vector3 p = sc.Object.LocalPosition;
        if (sc.CanMoveHorizontally)
        {
            if (max.X - min.X <= size.X || (right <= clip.X && clip.X <= left)) return;
            p.X += clip.X - (left + (right - left) * x);
        }
        else if (sc.CanMoveVertically)
        {
            if (max.Y - min.Y <= size.Y || (top <= clip.Y && clip.Y <= bottom)) return;
            p.Y += clip.Y - (top + (bottom - top) * y);
        }
        PanelSpring.Begin(panel, p, 13).Strength = instant ? InstantStrength : UsualStrength;
    }

    /// <summary>Brings a rectangle into view by its nearer edge; one that is in view stays where it is.</summary>
    public static void SetSceneObjectOnView(this ScrollView sv, Vector3[] worldCorners, bool instant)
    {
        if (FindWay(sv, worldCorners) is not { } way)
        {
            PanelSpring.Stop(sv.Panel); // it may be on its way to something else, and out of view with this
            return;
        }
        if (instant)
        {
            PanelSpring.Stop(sv.Panel); // it would pull the view back to where it was going
            sv.Move(new Vector2(ToParent(sv, way).X, ToParent(sv, way).Y));
        }
        else PanelSpring.Begin(sv.Panel, sv.Object.LocalPosition + ToParent(sv, way), UsualStrength);
    }

    public static void SetSceneObjectOnView(this ScrollView sc, SceneObject go, bool instant)
    {
        if (go.GetComponent<Widget>() is { } widget) sc.SetSceneObjectOnView(widget.WorldCorners, instant);
    }

    /// <summary>The same, always moved by a spring.</summary>
    public static void SetExtraSceneObjectOnViewBy(this ScrollView scroll_view, SceneObject go, bool instant)
    {
        if (go.GetComponent<Widget>() is not { } widget || FindWay(scroll_view, widget.WorldCorners) is not { } way) return;
        Vector3 target = scroll_view.Object.LocalPosition + ToParent(scroll_view, way);
        PanelSpring.Begin(scroll_view.Panel, target, instant ? InstantStrength : UsualStrength);
    }

    private static Vector3? FindWay(ScrollView sv, Vector3[] target)
    {
        Vector3[] view = sv.Panel.WorldCorners;
        if (sv.CanMoveHorizontally)
            return FindWay(view[0].X, view[2].X, target[0].X, target[2].X) is { } x ? new Vector3(x, 0, 0) : null;
        if (sv.CanMoveVertically)
            return FindWay(view[0].Y, view[2].Y, target[0].Y, target[2].Y) is { } y ? new Vector3(0, y, 0) : null;
        return Vector3.Zero;
    }

    /// <summary>None when all of it is visible already.</summary>
    private static float? FindWay(float viewLow, float viewHigh, float low, float high)
    {
        if (viewLow <= low && viewHigh >= high) return null;
        return (viewLow + viewHigh) / 2 >= (low + high) / 2 ? viewLow - low : viewHigh - high;
    }

    private static Vector3 ToParent(ScrollView sv, Vector3 way) =>
        sv.Object.Parent is { } parent ? parent.InverseTransformPoint(parent.Position + way) : way;
}
