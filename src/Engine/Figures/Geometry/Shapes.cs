/*
 * Builds the point and triangle lists of simple solids from a few numbers. Each builder fills a
 * new Shape and shares no state with the others. Points go in first, and triangles then name them
 * by computed position, so the order of the Add calls is part of the index arithmetic and can't
 * change alone. Blob and Box leave their winding to FaceOutward, which works because they surround
 * the origin; the other forms rely on the order of their points and corners to face outward. Round
 * forms store the first point of each ring again at its end, since AddGrid expects one more point
 * than columns in each row.
 */
namespace Dravo.Engine.Figures;

/// <summary>
/// The seven forms every figure is made of. Pure functions: numbers in, shape out.
/// Sizes are half sizes (radii); y points up.
/// </summary>
public static class Shapes
{
    /// <summary>
    /// A ball (roundness 2), pillow (3) or soft box (5), narrowed or widened at its top and bottom.
    /// </summary>
    public static Shape Blob(Vector3 radius, float roundness, int cells, float top = 1, float bottom = 1)
    {
        Shape shape = new Shape();
        for (int face = 0; face < 6; face++)
        {
            // Each cube face gets a grid of its own, so points along the cube's edges are stored
            // once for each face that meets there.
            int first = shape.Points.Count;
            for (int i = 0; i <= cells; i++)
            {
                for (int j = 0; j <= cells; j++)
                {
                    Vector3 direction = CubeDirection(face, i / (float)cells, j / (float)cells);
                    Vector3 point = direction * SuperellipsoidRadius(direction, roundness);
                    // Before scaling by radius, Y runs from -1 to 1, so the width is 1 at the
                    // middle, exactly top at Y = 1 and exactly bottom at Y = -1. With top 0.5, a
                    // point at Y = 0.5 is narrowed to 0.75.
                    float width = point.Y > 0 ? 1 + (top - 1) * point.Y : 1 - (bottom - 1) * point.Y;
                    shape.Add(new Vector3(point.X * width, point.Y, point.Z * width) * radius);
                }
            }
            shape.AddGrid(first, cells, cells);
        }
        // Opposite cube faces use the same (a, b) grid and so wind in opposite ways; this turns
        // the wrong ones.
        return shape.FaceOutward();
    }

    /// <summary>A box with cut edges, narrowed or widened at its top.</summary>
    public static Shape Box(Vector3 half, float bevel, float top = 1)
    {
        // The cut stays below the smallest half size, or the inset points would cross the middle
        // and turn the box inside out. Half sizes (1, 0.5, 2) with bevel 0.6 give 0.45.
        bevel = MathF.Min(bevel, MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.9f);
        Shape shape = new Shape();
        for (int corner = 0; corner < 8; corner++)
        {
            // Bits 0, 1 and 2 of the corner number choose the sign of x, y and z: corner 5 is (+,
            // -, +).
            Vector3 sign = new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner & 4) / 2 - 1);
            for (int axis = 0; axis < 3; axis++)
            {
                // Each corner becomes three points. Number corner * 3 + axis lies on the face
                // across that axis and is drawn in by the bevel along the other two.
                Vector3 point = half - new Vector3(bevel);
                point[axis] = half[axis];
                point *= sign;
                // The factor runs from 1 at the bottom face to top at the top face.
                float width = 1 + (top - 1) * (point.Y / half.Y + 1) / 2;
                shape.Add(new Vector3(point.X * width, point.Y, point.Z * width));
            }
        }
        for (int axis = 0; axis < 3; axis++)
        {
            int u = 1 << ((axis + 1) % 3);
            int v = 1 << ((axis + 2) % 3);
            int w = 1 << axis;
            int uFace = (axis + 1) % 3;
            int vFace = (axis + 2) % 3;
            // The two flat faces across this axis: w is the bit that tells one from the other, and
            // u and v walk round the four corners.
            foreach (int side in new[] { 0, w })
            {
                shape.AddQuad(side * 3 + axis, (side + u) * 3 + axis, (side + u + v) * 3 + axis, (side + v) * 3 + axis);
            }
            // The four cut edges that run along this axis. Each strip joins the points of the two
            // faces beside it: for axis 0 and edge 0 these are points 1, 4, 5 and 2.
            foreach (int edge in new[] { 0, u, v, u + v })
            {
                shape.AddQuad(edge * 3 + uFace, (edge + w) * 3 + uFace, (edge + w) * 3 + vFace, edge * 3 + vFace);
            }
        }
        for (int corner = 0; corner < 8; corner++)
        {
            shape.AddTriangle(corner * 3, corner * 3 + 1, corner * 3 + 2);
        }
        return shape.FaceOutward();
    }

    /// <summary>A profile turned round the y axis. Each profile point is (radius, height), from bottom to top.</summary>
    /// <param name="bend">How far the top leans away; grows with the square of the height.</param>
    public static Shape Lathe(int segments, Vector2 bend, IReadOnlyList<Vector2> profile)
    {
        Shape shape = new Shape();
        float bottom = profile[0].Y;
        // A flat profile has no height, and the floor keeps the division below from giving NaN.
        float height = MathF.Max(1e-5f, profile[^1].Y - bottom);
        foreach (Vector2 ring in profile)
        {
            float rise = (ring.Y - bottom) / height;
            for (int j = 0; j <= segments; j++)
            {
                float angle = j * MathF.Tau / segments;
                // The lean moves whole rings without tilting them; halfway up it is a quarter of
                // bend.
                float x = ring.X * MathF.Cos(angle) + bend.X * rise * rise;
                float z = ring.X * MathF.Sin(angle) + bend.Y * rise * rise;
                shape.Add(new Vector3(x, ring.Y, z));
            }
        }
        // Quads face outward only because the profile climbs; one from top to bottom would face
        // inward. No caps are added, so an end is closed only where its radius is 0.
        shape.AddGrid(0, profile.Count - 1, segments);
        return shape;
    }

    /// <summary>A bent tube with closed ends. Each point is (x, y, z, radius).</summary>
    public static Shape Tube(int segments, IReadOnlyList<Vector4> path)
    {
        Shape shape = new Shape();
        int last = path.Count - 1;
        Vector3 At(int i) => path[i].AsVector3();

        // The path needs at least two points, and the points on both sides of a ring must differ,
        // since a zero direction normalizes to NaN.
        Vector3 start = Vector3.Normalize(At(1) - At(0));
        // The starting side must not be parallel to the path, or nothing would be left of it once
        // the part along the path is taken off.
        Vector3 side = MathF.Abs(start.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX;
        for (int i = 0; i <= last; i++)
        {
            // The side direction is carried along the path, so the tube never twists.
            Vector3 along = Vector3.Normalize(At(Math.Min(i + 1, last)) - At(Math.Max(i - 1, 0)));
            side = Vector3.Normalize(side - along * Vector3.Dot(side, along));
            Vector3 other = Vector3.Cross(side, along);
            for (int j = 0; j <= segments; j++)
            {
                float angle = j * MathF.Tau / segments;
                shape.Add(At(i) + (side * MathF.Cos(angle) + other * MathF.Sin(angle)) * path[i].W);
            }
        }
        shape.AddGrid(0, last, segments);

        int startCap = shape.Add(At(0));
        int endCap = shape.Add(At(last));
        int endRing = last * (segments + 1);
        for (int j = 0; j < segments; j++)
        {
            // The two caps run round in opposite directions, so that each looks away from the
            // tube.
            shape.AddTriangle(startCap, j, j + 1);
            shape.AddTriangle(endCap, endRing + j + 1, endRing + j);
        }
        return shape;
    }

    /// <summary>
    /// A flat form with bevelled rim: blades, shields, feathers. The outline must be visible from its centre.
    /// </summary>
    /// <param name="inset">Size of the flat inner part, as a share of the outline.</param>
    public static Shape Plate(float halfThickness, float bulge, Vector2 inset, Vector2 centre, IReadOnlyList<Vector2> outline)
    {
        Shape shape = new Shape { CreaseDegrees = 28 };
        int count = outline.Count;
        // Twice the signed area: positive if the outline runs counter-clockwise. Otherwise the
        // loop below reads it backwards, so callers may give either direction.
        float area = 0;
        for (int i = 0; i < count; i++)
        {
            Vector2 a = outline[i];
            Vector2 b = outline[(i + 1) % count];
            area += a.X * b.Y - b.X * a.Y;
        }
        for (int i = 0; i < count; i++)
        {
            Vector2 rim = outline[area > 0 ? i : count - 1 - i];
            Vector2 inner = centre + (rim - centre) * inset;
            // Three points for each outline point, in this order: rim, front, back. The triangles
            // below count on i * 3, + 1 and + 2.
            shape.Add(new Vector3(rim, 0));
            shape.Add(new Vector3(inner, halfThickness));
            shape.Add(new Vector3(inner, -halfThickness));
        }
        int front = shape.Add(new Vector3(centre, halfThickness + bulge));
        int back = shape.Add(new Vector3(centre, -halfThickness - bulge * 0.3f));
        // Both flat sides are fans round the centre, which is why it must see the whole outline;
        // the modulo joins the last point to the first.
        for (int i = 0; i < count; i++)
        {
            int a = i * 3;
            int b = (i + 1) % count * 3;
            shape.AddQuad(a + 1, a, b, b + 1);
            shape.AddTriangle(front, a + 1, b + 1);
            shape.AddQuad(a, a + 2, b + 2, b);
            shape.AddTriangle(back, b + 2, a + 2);
        }
        return shape;
    }

    /// <summary>
    /// A dome with thickness whose edge hangs to a different angle at the front, the sides and the back:
    /// hair, hoods, helmets, pauldrons. 90 degrees is the equator.
    /// </summary>
    public static Shape Dome(Vector3 radius, float front, float side, float back, float thickness, int segments, int rows)
    {
        const int inwardRows = 2;
        Shape shape = new Shape();
        for (int i = 0; i <= rows + inwardRows; i++)
        {
            bool inside = i > rows;
            // The outer rows go from the crown to the edge. The inner ones start again at the edge
            // and climb back only to 0.7 of the way, so the lining ends there and leaves the
            // hollow open.
            float reach = inside ? 1 - (i - rows - 1) * 0.3f : i / (float)rows;
            float scale = inside ? 1 - thickness : 1;
            for (int j = 0; j <= segments; j++)
            {
                float around = j * MathF.Tau / segments;
                float ahead = MathF.Cos(around);
                // Both branches give side where ahead is 0, so the edge has no jump. With front 60
                // and side 100, ahead 0.5 gives about 87 degrees. A negative ahead must not reach
                // Pow, which gives NaN for it with a fractional exponent.
                float edge = ahead > 0
                    ? side + (front - side) * MathF.Pow(ahead, 1.6f)
                    : side + (back - side) * ahead * ahead;
                float down = edge * reach * Angles.ToRadians;
                Vector3 point = new Vector3(
                    MathF.Sin(down) * MathF.Sin(around),
                    MathF.Cos(down),
                    MathF.Sin(down) * MathF.Cos(around));
                shape.Add(point * radius * scale);
            }
        }
        shape.AddGrid(0, rows + inwardRows, segments);
        return shape;
    }

    /// <summary>Thick cloth: a function of (down, across), both from 0 to 1, gives the surface.</summary>
    public static Shape Sheet(int rows, int columns, float halfThickness, Func<float, float, Vector3> surface)
    {
        const float step = 0.01f;
        Shape shape = new Shape();
        // Number of points in one layer, and so the distance from a front point to its partner at
        // the back.
        int back = (rows + 1) * (columns + 1);
        foreach (float offset in new[] { halfThickness, -halfThickness })
        {
            for (int i = 0; i <= rows; i++)
            {
                for (int j = 0; j <= columns; j++)
                {
                    float down = i / (float)rows;
                    float across = j / (float)columns;
                    // The slope is measured across both neighbours, so surface is also asked for
                    // values from -0.01 to 1.01 and must answer sensibly there.
                    Vector3 alongDown = surface(down + step, across) - surface(down - step, across);
                    Vector3 alongAcross = surface(down, across + step) - surface(down, across - step);
                    Vector3 normal = Vector3.Normalize(Vector3.Cross(alongDown, alongAcross));
                    if (!float.IsFinite(normal.X))
                    {
                        normal = Vector3.UnitZ; // cloth that shrinks to a point has no direction there
                    }
                    shape.Add(surface(down, across) + normal * offset);
                }
            }
        }

        int At(int i, int j) => i * (columns + 1) + j;
        for (int i = 0; i < rows; i++)
        {
            for (int j = 0; j < columns; j++)
            {
                shape.AddQuad(At(i, j), At(i + 1, j), At(i + 1, j + 1), At(i, j + 1));
                // The back layer has the same points in the same order, so its quads run the other
                // way round to face away from the front.
                shape.AddQuad(back + At(i, j), back + At(i, j + 1), back + At(i + 1, j + 1), back + At(i + 1, j));
            }
        }
        // Closes the gap between the layers. The front edge must be walked against the direction
        // its own quad takes, which is why opposite sides of the sheet pass their points in
        // opposite order.
        void AddRim(int a, int b) => shape.AddQuad(a, b, back + b, back + a);
        for (int i = 0; i < rows; i++)
        {
            AddRim(At(i + 1, 0), At(i, 0));
            AddRim(At(i, columns), At(i + 1, columns));
        }
        for (int j = 0; j < columns; j++)
        {
            AddRim(At(0, j), At(0, j + 1));
            AddRim(At(rows, j + 1), At(rows, j));
        }
        return shape;
    }

    /// <summary>
    /// Turns a grid position, u and v from 0 to 1, into a unit vector through one face of a cube.
    /// At 0 and 1 the tangent gives -1 and 1, so neighbouring faces meet along their edges.
    /// </summary>
    private static Vector3 CubeDirection(int face, float u, float v)
    {
        // The tangent spreads the grid evenly over the sphere.
        float a = MathF.Tan((u * 2 - 1) * MathF.PI / 4);
        float b = MathF.Tan((v * 2 - 1) * MathF.PI / 4);
        Vector3 direction = face switch
        {
            0 => new Vector3(1, a, b),
            1 => new Vector3(-1, a, b),
            2 => new Vector3(a, 1, b),
            3 => new Vector3(a, -1, b),
            4 => new Vector3(a, b, 1),
            _ => new Vector3(a, b, -1),
        };
        return Vector3.Normalize(direction);
    }

    /// <summary>
    /// Solves |rx|^n + |ry|^n + |rz|^n = 1 for the distance r along a unit direction. Exponent 2
    /// gives 1 everywhere, a ball; with 5 the diagonal reaches about 1.39 while the axes stay at 1,
    /// which makes the box-like corners.
    /// </summary>
    private static float SuperellipsoidRadius(Vector3 direction, float exponent)
    {
        Vector3 size = Vector3.Abs(direction);
        float sum = MathF.Pow(size.X, exponent) + MathF.Pow(size.Y, exponent) + MathF.Pow(size.Z, exponent);
        return MathF.Pow(sum, -1 / exponent);
    }
}
