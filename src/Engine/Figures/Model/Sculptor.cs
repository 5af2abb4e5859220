namespace Dravo.Engine.Figures;

/// <summary>
/// The tool parts are written with: choose a bone and a paint, say where, then add a shape.
/// Bone and paint stay until changed; <see cref="At"/>, <see cref="Turn"/> and <see cref="Stretch"/>
/// count for the next shape only.
/// </summary>
public sealed class Sculptor(MeshBuilder mesh, Palette palette, DetailLevel detail)
{
    private Bone _bone = Bone.Root;
    private Paint _paint = palette["main"];
    private Matrix4x4 _frame = Matrix4x4.Identity;
    private Vector3 _position;
    private Vector3 _turn;
    private Vector3 _stretch = Vector3.One;

    public Sculptor On(Bone target)
    {
        _bone = target;
        return this;
    }

    /// <param name="name">A name of the palette, or "#rrggbb" for the few colours that are always the same.</param>
    public Sculptor Paint(string name)
    {
        _paint = palette[name];
        return this;
    }

    public Sculptor Paint(Paint custom)
    {
        _paint = custom;
        return this;
    }

    public Paint Look(string name) => palette[name];

    public Sculptor At(float x, float y, float z)
    {
        _position = new Vector3(x, y, z);
        return this;
    }

    public Sculptor At(Vector3 place)
    {
        _position = place;
        return this;
    }

    /// <summary>Pitch, yaw and roll in degrees.</summary>
    public Sculptor Turn(float pitch, float yaw, float roll)
    {
        _turn = new Vector3(pitch, yaw, roll);
        return this;
    }

    public Sculptor Stretch(float x, float y, float z)
    {
        _stretch = new Vector3(x, y, z);
        return this;
    }

    /// <summary>Runs a few lines inside a frame of their own: a bigger helmet, a tilted hat, a weapon in the hand.</summary>
    public void Within(Matrix4x4 inner, Action sculpt)
    {
        Matrix4x4 outer = _frame;
        _frame = inner * outer;
        sculpt();
        _frame = outer;
    }

    public Sculptor Blob(float x, float y, float z, float roundness = 2.3f, float top = 1, float bottom = 1)
    {
        float size = MathF.Max(x, MathF.Max(y, z));
        int cells = size switch
        {
            < 0.05f => 2,
            < 0.20f => 3,
            < 0.33f => 4,
            _ => 5,
        };
        return Add(Shapes.Blob(new Vector3(x, y, z), roundness, Divide(cells, 2), top, bottom), size);
    }

    public Sculptor Box(float x, float y, float z, float bevel = 0.02f, float top = 1)
    {
        float size = MathF.Max(x, MathF.Max(y, z));
        return Add(Shapes.Box(new Vector3(x, y, z), detail == DetailLevel.Full ? bevel : 0, top), size);
    }

    /// <param name="profile">radius, height, radius, height … from bottom to top</param>
    public Sculptor Lathe(params float[] profile) => BentLathe(Vector2.Zero, profile);

    public Sculptor BentLathe(Vector2 bend, params float[] profile)
    {
        Vector2[] rings = profile.Chunk(2).Select(pair => new Vector2(pair[0], pair[1])).ToArray();
        float radius = rings.Max(ring => ring.X);
        float height = rings[^1].Y - rings[0].Y;
        return Add(Shapes.Lathe(Segments(radius), bend, rings), MathF.Max(radius, height / 2));
    }

    /// <param name="path">x, y, z, radius for each point</param>
    public Sculptor Tube(params float[] path)
    {
        return Tube(path.Chunk(4).Select(point => new Vector4(point[0], point[1], point[2], point[3])).ToArray());
    }

    public Sculptor Tube(IReadOnlyList<Vector4> path)
    {
        float radius = path.Max(point => point.W);
        float length = path.Max(point => Vector4.Distance(path[0], point));
        int segments = radius < 0.02f ? 4 : Math.Min(Segments(radius), 9);
        return Add(Shapes.Tube(segments, path), MathF.Max(radius, length / 2));
    }

    /// <param name="outline">x, y, x, y … of a form visible from its centre</param>
    public Sculptor Plate(float halfThickness, float bulge, Vector2 inset, Vector2 centre, params float[] outline)
    {
        Vector2[] points = outline.Chunk(2).Select(pair => new Vector2(pair[0], pair[1])).ToArray();
        return Add(Shapes.Plate(halfThickness, bulge, inset, centre, points), points.Max(point => point.Length()));
    }

    public Sculptor Dome(float x, float y, float z, float front, float side, float back, float thickness = 0.11f)
    {
        int segments = Divide(x > 0.25f ? 16 : 12, 9);
        int rows = Divide(x > 0.25f ? 5 : 3, 3);
        return Add(Shapes.Dome(new Vector3(x, y, z), front, side, back, thickness, segments, rows), x);
    }

    public Sculptor Sheet(int rows, int columns, Func<float, float, Vector3> surface, float halfThickness = 0.014f)
    {
        return Add(Shapes.Sheet(Divide(rows, 1), Divide(columns, 2), halfThickness, surface), 1);
    }

    /// <summary>A leaf-shaped strand of hair, fur or flame that hangs down and ends in a point.</summary>
    public Sculptor Lock(float width, float length) => Blob(width, length, width * 0.6f, 2.2f, 1.05f, 0.12f);

    /// <summary>One skin over several bones, in the present paint.</summary>
    public void Cover(Clay clay) => clay.AddTo(mesh, _paint, detail == DetailLevel.Full ? 0.058f : 0.092f);

    /// <param name="size">Largest measure; shapes too small to notice are left out at the low level.</param>
    public Sculptor Add(Shape shape, float size = 1)
    {
        Matrix4x4 placement = Matrix4x4.CreateScale(_stretch)
            * Angles.ToMatrix(_turn)
            * Matrix4x4.CreateTranslation(_position)
            * _frame;
        _position = Vector3.Zero;
        _turn = Vector3.Zero;
        _stretch = Vector3.One;
        bool noticeable = size > (_paint.Outline == 0 ? 0.025f : 0.07f);
        if (detail == DetailLevel.Full || noticeable)
        {
            mesh.Add(shape, placement, _paint, (int)_bone);
        }
        return this;
    }

    private int Segments(float radius)
    {
        int segments = radius switch
        {
            < 0.05f => 7,
            < 0.12f => 9,
            < 0.25f => 12,
            _ => 16,
        };
        return Divide(segments, 5);
    }

    private int Divide(int full, int least)
    {
        return detail == DetailLevel.Full ? full : Math.Max(Math.Min(full, least), (int)MathF.Round(full * 0.55f));
    }
}
