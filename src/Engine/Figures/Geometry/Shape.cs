namespace Dravo.Engine.Figures;

/// <summary>Points and triangles of one rigid form, before it gets a place, a colour and a bone.</summary>
public sealed class Shape
{
    /// <summary>Faces that meet at a smaller angle than this are shaded as one smooth surface.</summary>
    public float CreaseDegrees { get; init; } = 48;

    public List<Vector3> Points { get; } = [];

    /// <summary>Three point numbers for each triangle, counter-clockwise seen from outside.</summary>
    public List<int> Corners { get; } = [];

    public int Add(Vector3 point)
    {
        Points.Add(point);
        return Points.Count - 1;
    }

    public void AddTriangle(int a, int b, int c)
    {
        Corners.Add(a);
        Corners.Add(b);
        Corners.Add(c);
    }

    public void AddQuad(int a, int b, int c, int d)
    {
        AddTriangle(a, b, c);
        AddTriangle(a, c, d);
    }

    /// <summary>Connects a grid of points, stored row after row, with quads.</summary>
    public void AddGrid(int firstPoint, int rows, int columns)
    {
        for (int row = 0; row < rows; row++)
        {
            for (int column = 0; column < columns; column++)
            {
                int near = firstPoint + row * (columns + 1) + column;
                int far = near + columns + 1;
                AddQuad(near, far, far + 1, near + 1);
            }
        }
    }

    /// <summary>Turns every triangle of a form that bulges round its origin so that it faces outward.</summary>
    public Shape FaceOutward()
    {
        for (int i = 0; i < Corners.Count; i += 3)
        {
            Vector3 a = Points[Corners[i]];
            Vector3 b = Points[Corners[i + 1]];
            Vector3 c = Points[Corners[i + 2]];
            if (Vector3.Dot(Vector3.Cross(b - a, c - a), a + b + c) < 0)
            {
                (Corners[i + 1], Corners[i + 2]) = (Corners[i + 2], Corners[i + 1]);
            }
        }
        return this;
    }
}
