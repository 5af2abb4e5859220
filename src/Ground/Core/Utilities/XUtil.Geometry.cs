/*
 * Tests points and segments against upright rectangles and each other, by plain arithmetic without
 * shared state. A Vector4 packs a segment as start X, Y and end X, Y, and a rectangle as two
 * opposite corners. LineSegmentRectIntersect runs its segment against the four edges through
 * LineSegmentIntersect and keeps the distinct crossings.
 */
namespace Dravo.Client;

public static partial class XUtil
{
    public static bool IsInRect(Vector2 point, Vector2 leftBottom, Vector2 rightTop) =>
        leftBottom.X <= point.X && point.X <= rightTop.X && leftBottom.Y <= point.Y && point.Y <= rightTop.Y;

    /// <summary>Where two lines cross, as shares of both segments; true when the point lies on both.</summary>
    public static bool LineSegmentIntersect(Vector4 s1, Vector4 s2, out float t1, out float t2, out Vector2 point)
    {
        (t1, t2, point) = (0, 0, Vector2.Zero);
        Vector2 from1 = new(s1.X, s1.Y), way1 = new Vector2(s1.Z, s1.W) - from1;
        Vector2 from2 = new(s2.X, s2.Y), way2 = new Vector2(s2.Z, s2.W) - from2;
        Vector2 between = from1 - from2;
        float d = way1.X * way2.Y - way1.Y * way2.X;
        // Parallel lines end here, also overlapping ones and segments without length; the out
        // values are still zero.
        if (MathF.Abs(d) < float.Epsilon) return false;
        // For (0,0)-(4,0) and (1,-1)-(1,1), d is 8, t1 is 2/8 = 0.25 and t2 is 4/8 = 0.5, so the
        // point is (1,0).
        t1 = (way2.X * between.Y - way2.Y * between.X) / d;
        t2 = (way1.X * between.Y - way1.Y * between.X) / d;
        point = from1 + way1 * t1;
        return t1 is >= 0 and <= 1 && t2 is >= 0 and <= 1;
    }

    /// <summary>How often a segment crosses the edges of a rectangle; p1 is the crossing nearer to its start.</summary>
    public static int LineSegmentRectIntersect(Vector4 segment, Vector4 rect, out Vector2 p1, out Vector2 p2)
    {
        (p1, p2) = (Vector2.Zero, Vector2.Zero);
        (float ax, float ay, float bx, float by) = (rect.X, rect.Y, rect.Z, rect.W);
        ReadOnlySpan<Vector4> edges = [new(ax, ay, ax, by), new(ax, by, bx, by), new(bx, by, bx, ay), new(bx, ay, ax, ay)];
        float? first = null;
        foreach (Vector4 edge in edges)
        {
            if (!LineSegmentIntersect(segment, edge, out float t, out _, out Vector2 point)) continue;
            // A corner lies on two edges; its second meeting has the same t and is not counted.
            if (first is not { } u)
            {
                (first, p1) = (t, point);
            }
            else if (MathF.Abs(t - u) > float.Epsilon)
            {
                (p1, p2) = t > u ? (p1, point) : (point, p1);
                return 2;
            }
        }
        // A segment wholly inside also gives 0; after a single crossing p2 stays zero.
        return first is null ? 0 : 1;
    }
}
