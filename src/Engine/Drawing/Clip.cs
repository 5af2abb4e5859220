using Dravo.Engine.Style;

namespace Dravo.Engine.Drawing;

/// <summary>The part of the screen that may be painted, in pixels.</summary>
/// <param name="Softness">Width of the edge in which everything fades away.</param>
public readonly record struct Clip(Box Area, float SoftnessX, float SoftnessY)
{
    public bool IsSoft => SoftnessX > 0 || SoftnessY > 0;

    public Clip Within(Clip outer)
    {
        Box area = Area.Intersect(outer.Area);
        return area == outer.Area ? outer : this with { Area = area };
    }

    /// <summary>How much of a point is left, 0 to 1.</summary>
    public float ShareAt(float x, float y) => Share(x, Area.X, Area.Right, SoftnessX) * Share(y, Area.Y, Area.Bottom, SoftnessY);

    /// <summary>Cuts a convex shape with at most twelve corners.</summary>
    /// <returns>The number of corners that are left in <paramref name="shape"/>.</returns>
    public int Cut(Span<Vertex> shape, int count)
    {
        count = Cut(shape, count, 1, 0, Area.X);
        count = Cut(shape, count, -1, 0, -Area.Right);
        count = Cut(shape, count, 0, 1, Area.Y);
        return Cut(shape, count, 0, -1, -Area.Bottom);
    }

    /// <summary>Keeps the side of a line on which x * a + y * b is at least the limit.</summary>
    private static int Cut(Span<Vertex> shape, int count, float a, float b, float limit)
    {
        Span<Vertex> kept = stackalloc Vertex[shape.Length];
        int size = 0;
        for (int i = 0; i < count; i++)
        {
            Vertex from = shape[i];
            Vertex to = shape[(i + 1) % count];
            float inside = from.X * a + from.Y * b - limit;
            float next = to.X * a + to.Y * b - limit;
            if (inside >= 0)
            {
                kept[size++] = from;
            }
            if (inside >= 0 != next >= 0)
            {
                kept[size++] = Vertex.Between(from, to, inside / (inside - next));
            }
        }
        kept[..size].CopyTo(shape);
        return size;
    }

    private static float Share(float at, float from, float to, float softness)
    {
        return softness <= 0 ? 1 : Math.Clamp(MathF.Min(at - from, to - at) / softness, 0, 1);
    }
}
