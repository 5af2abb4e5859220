namespace Dravo.Client;

/// <summary>Where tips and pop-ups go, and ways between the worlds of the scene and of the interface.</summary>
public sealed partial class UIMgr
{
    private const int EdgeGap = 6;

    public static Vector3 GetTipPopPosition(Pivot pivot) => GetTipPopPosition(Touch.Current!.Held!, pivot);

    public static Vector3 GetTipPopHoverPosition(Pivot pivot) => GetTipPopPosition(Touch.Current!.Hovered!, pivot);

    public static Vector3 GetTipPopPosition(SceneObject go, Pivot pivot)
    {
        if (go.GetComponent<Widget>() is not { } widget) return go.Position;
        Vector3[] corners = widget.WorldCorners;
        Vector2 offset = pivot.Offset();
        return corners[0] + (corners[2] - corners[0]) * new Vector3(offset, 0);
    }

    public static Pivot GetPivotInScreenArea(Vector3 pos) => (pos.X > 0, pos.Y > 0) switch
    {
        (true, true) => Pivot.TopRight,
        (true, false) => Pivot.BottomRight,
        (false, true) => Pivot.TopLeft,
        _ => Pivot.BottomLeft,
    };

    /// <summary>Beside another widget, towards the middle of the screen.</summary>
    public static void SetWidgetPosNearRef(Widget widget, Widget refWidget)
    {
        Vector3[] edges = refWidget.WorldCorners;
        Vector3[] own = widget.WorldCorners;
        Vector3 half = (own[2] - own[0]) / 2;
        Pivot area = GetPivotInScreenArea(refWidget.Object.Position);
        bool isLeft = area is Pivot.BottomLeft or Pivot.TopLeft;
        bool isLow = area is Pivot.BottomLeft or Pivot.BottomRight;
        Vector3 center = new Vector3(
            isLeft ? edges[2].X + half.X : edges[0].X - half.X, isLow ? edges[2].Y + half.Y : edges[0].Y - half.Y, 0);
        Vector3 pivotFromCenter = widget.Object.Position - (own[0] + half);
        widget.Object.Position = (center + pivotFromCenter) with { Z = 0 };
        EnsureUIInDesktop(widget.Object);
    }

    /// <summary>
    /// Hangs a free frame, whose pivot is at its lower left, at the upper right corner of what it explains, or at the left one if
    /// the screen ends before; in the middle when nothing is explained.
    /// </summary>
    public static void PlaceBeside(SceneObject? explained, SceneObject frame)
    {
        const int Gap = 6;
        Layouts.UpdateAll();
        Widget own = frame.GetComponent<Widget>()!;
        Vector3 size = new Vector3(own.Width, own.Height, 0);
        if (explained?.GetComponent<Widget>() is { } widget)
        {
            Vector3[] corners = widget.WorldCorners;
            bool hasRoom = corners[2].X + Gap + size.X <= CalcRealScreenSize().X / 2;
            frame.Position = (hasRoom ? corners[2] + new Vector3(Gap, 0, 0) : corners[1] - new Vector3(Gap + size.X, 0, 0)) - size with { X = 0 };
        }
        else
        {
            frame.Position = -size / 2;
        }
        EnsureUIInDesktop(frame);
    }

    /// <summary>Shifts an object so that all its widgets are on the screen.</summary>
    public static void EnsureUIInDesktop(SceneObject ui)
    {
        foreach (Widget widget in ui.GetComponentsInChildren<Widget>()) widget.UpdateLayout();
        (Vector2 min, Vector2 max) = UiBounds.Of(ui, uiRoot);
        Vector2 half = CalcRealScreenSize() / 2 - new Vector2(EdgeGap);
        ui.Position += new Vector3(FindShift(min.X, max.X, half.X), FindShift(min.Y, max.Y, half.Y), 0);
    }

    public static bool IsVisibleInScreen(Widget w)
    {
        Vector3[] corners = w.WorldCorners;
        return corners[2].X >= s_screenRect.X && corners[0].X <= s_screenRect.Z
            && corners[2].Y >= s_screenRect.Y && corners[0].Y <= s_screenRect.W;
    }

    public static Vector3 WorldPosToUIWorldPos(Vector3 pos) => ViewportToUIWorld(GlobalManager.mainCamera!.WorldToViewport(pos));

    public static Vector3 WorldPosToDesktopPos(Vector3 pos) => UIWorldPosToDesktopPos(WorldPosToUIWorldPos(pos));

    public static Vector3 ViewportToDesktopPos(Vector3 viewport) => UIWorldPosToDesktopPos(ViewportToUIWorld(viewport));

    public static Vector3 UIWorldPosToWorldPos(Vector3 pos) =>
        GlobalManager.mainCamera!.ViewportToWorld(GlobalManager.uiCamera.WorldToViewport(pos));

    public static Vector3 UIWorldPosToDesktopPos(Vector3 pos) => uiRoot.InverseTransformPoint(pos);

    private static Vector3 ViewportToUIWorld(Vector3 viewport) => GlobalManager.uiCamera.ViewportToWorld(viewport) with { Z = 0 };

    /// <summary>What is too large keeps its right or upper edge in view.</summary>
    private static float FindShift(float low, float high, float limit) => high > limit ? limit - high : low < -limit ? -limit - low : 0;
}
