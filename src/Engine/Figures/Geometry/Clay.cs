using System.Runtime.CompilerServices;

namespace Dravo.Engine.Figures;

/// <summary>
/// Round pieces on several bones that flow into one skin: on an animal nobody should see where a leg or the neck begins. What lies
/// between two bones goes along with both. Places are those of the figure on straight legs, seen from the ground between its feet.
/// </summary>
public sealed class Clay(Skeleton skeleton)
{
    /// <summary>How far from a joint the other bone is still felt.</summary>
    private const float Suppleness = 0.035f;

    private readonly List<Piece> _pieces = [];
    private readonly List<Stain> _stains = [];

    /// <param name="Form">Width and height as shares of the radius.</param>
    /// <param name="Flow">How widely it runs into what is there already.</param>
    private readonly record struct Piece(Bone Bone, Vector4 From, Vector4 To, Vector2 Form, float Flow)
    {
        public float Distance(Vector3 point)
        {
            Vector3 from = From.AsVector3(), way = To.AsVector3() - from;
            float length = way.LengthSquared();
            float share = length > 0 ? Math.Clamp(Vector3.Dot(point - from, way) / length, 0, 1) : 0;
            Vector3 off = (point - from - way * share) / new Vector3(Form.X, Form.Y, 1);
            return off.Length() - (From.W + (To.W - From.W) * share);
        }
    }

    private readonly record struct Stain(Vector3 Centre, Vector3 Radius, Vector3 Colour, float Edge);

    /// <param name="from">x, y, z, radius</param>
    public Clay Add(Bone bone, Vector4 from, Vector4 to, float width = 1, float height = 1, float flow = 0.1f)
    {
        _pieces.Add(new Piece(bone, from, to, new Vector2(width, height), flow));
        return this;
    }

    public Clay Add(Bone bone, float x, float y, float z, float radius, float width = 1, float height = 1, float flow = 0.1f) =>
        Add(bone, new Vector4(x, y, z, radius), new Vector4(x, y, z, radius), width, height, flow);

    /// <summary>To measure on while the other one grows.</summary>
    public Clay Copy()
    {
        Clay copy = new Clay(skeleton);
        copy._pieces.AddRange(_pieces);
        return copy;
    }

    /// <summary>Another colour for what lies in an egg-shaped space. Later ones lie over earlier ones.</summary>
    /// <param name="edge">Share of the radius over which it fades.</param>
    public Clay Colour(Paint paint, Vector3 centre, Vector3 radius, float edge = 0.12f)
    {
        _stains.Add(new Stain(centre, radius, paint.Colour, edge));
        return this;
    }

    /// <summary>Where the skin is, seen from a point inside.</summary>
    public Vector3 FindSkin(Vector3 inside, Vector3 direction)
    {
        direction = Vector3.Normalize(direction);
        float near = 0, far = 1;
        for (int i = 0; i < 14; i++)
        {
            float middle = (near + far) / 2;
            if (Distance(inside + direction * middle) < 0) near = middle;
            else far = middle;
        }
        return inside + direction * near;
    }

    /// <summary>Which way the skin looks there.</summary>
    public Vector3 FindNormal(Vector3 point)
    {
        const float step = 0.004f;
        Vector3 slope = new(
            Distance(point + Vector3.UnitX * step) - Distance(point - Vector3.UnitX * step),
            Distance(point + Vector3.UnitY * step) - Distance(point - Vector3.UnitY * step),
            Distance(point + Vector3.UnitZ * step) - Distance(point - Vector3.UnitZ * step));
        return slope.LengthSquared() > 1e-12f ? Vector3.Normalize(slope) : Vector3.UnitY;
    }

    /// <summary>Lays a net over it with one corner in each cell of a grid through which the skin goes.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void AddTo(MeshBuilder mesh, Paint paint, float cell)
    {
        (Vector3 least, Vector3 most) = (new(float.MaxValue), new(float.MinValue));
        foreach (Piece piece in _pieces)
        {
            foreach (Vector4 end in new[] { piece.From, piece.To })
            {
                Vector3 reach = new Vector3(end.W) * new Vector3(piece.Form.X, piece.Form.Y, 1) + new Vector3(cell + 0.03f);
                (least, most) = (Vector3.Min(least, end.AsVector3() - reach), Vector3.Max(most, end.AsVector3() + reach));
            }
        }
        least.X = -MathF.Ceiling(-least.X / cell) * cell; // both halves alike
        Vector3 size = (most - least) / cell;
        (int width, int height, int depth) = ((int)size.X + 2, (int)size.Y + 2, (int)size.Z + 2);
        float[] distances = new float[width * height * depth];
        int At(int x, int y, int z) => (z * height + y) * width + x;
        for (int z = 0; z < depth; z++)
            for (int y = 0; y < height; y++)
                for (int x = 0; x < width; x++) distances[At(x, y, z)] = Distance(least + new Vector3(x, y, z) * cell);

        int[] corners = new int[distances.Length];
        List<MeshBuilder.SkinCorner> skin = [];
        (float low, float high) = (least.Y, most.Y);
        for (int z = 0; z < depth - 1; z++)
            for (int y = 0; y < height - 1; y++)
                for (int x = 0; x < width - 1; x++)
                {
                    if (FindCorner(distances, At(x, y, z), width, width * height) is not { } inCell) continue;
                    Vector3 point = least + (new Vector3(x, y, z) + inCell) * cell;
                    for (int i = 0; i < 2; i++) point -= FindNormal(point) * Math.Clamp(Distance(point), -cell * 0.5f, cell * 0.5f);
                    corners[At(x, y, z)] = skin.Count;
                    skin.Add(Finish(point, paint, low, high));
                }

        List<int> faces = [];
        Span<int> steps = [1, width, width * height];
        for (int z = 1; z < depth - 1; z++)
            for (int y = 1; y < height - 1; y++)
                for (int x = 1; x < width - 1; x++)
                    for (int axis = 0; axis < 3; axis++)
                    {
                        int at = At(x, y, z);
                        bool isInside = distances[at] < 0;
                        if (isInside == distances[at + steps[axis]] < 0) continue;
                        (int u, int v) = (steps[(axis + 1) % 3], steps[(axis + 2) % 3]);
                        (int a, int b, int c, int d) = (corners[at - u - v], corners[at - v], corners[at], corners[at - u]);
                        if (!isInside) (b, d) = (d, b);
                        float across = Vector3.DistanceSquared(skin[a].Place, skin[c].Place);
                        if (across < Vector3.DistanceSquared(skin[b].Place, skin[d].Place)) faces.AddRange([a, b, c, a, c, d]);
                        else faces.AddRange([b, c, d, b, d, a]);
                    }
        mesh.AddSkin(skin, faces, paint);
    }

    /// <summary>The middle of the places where the skin cuts the edges of a cell.</summary>
    private static Vector3? FindCorner(float[] distances, int at, int up, int back)
    {
        Vector3 sum = Vector3.Zero;
        int cuts = 0;
        for (int axis = 0; axis < 3; axis++)
            for (int edge = 0; edge < 4; edge++)
            {
                Vector3 start = Vector3.Zero;
                (start[(axis + 1) % 3], start[(axis + 2) % 3]) = (edge & 1, edge >> 1);
                int from = at + (int)start.X + (int)start.Y * up + (int)start.Z * back;
                int to = from + (axis == 0 ? 1 : axis == 1 ? up : back);
                (float near, float far) = (distances[from], distances[to]);
                if (near < 0 == far < 0) continue;
                start[axis] = near / (near - far);
                sum += start;
                cuts++;
            }
        return cuts > 0 ? sum / cuts : null;
    }

    private float Distance(Vector3 point)
    {
        float distance = 1;
        foreach (Piece piece in _pieces)
        {
            float own = piece.Distance(point);
            float near = MathF.Max(0, piece.Flow - MathF.Abs(own - distance)) / MathF.Max(1e-4f, piece.Flow);
            distance = MathF.Min(own, distance) - near * near * piece.Flow / 4;
        }
        return distance;
    }

    private MeshBuilder.SkinCorner Finish(Vector3 point, Paint paint, float low, float high)
    {
        Vector3 normal = FindNormal(point);
        Span<float> pulls = stackalloc float[Bones.Count];
        pulls.Clear();
        foreach (Piece piece in _pieces)
        {
            float pull = MathF.Exp(-piece.Distance(point) / Suppleness);
            pulls[(int)piece.Bone] = MathF.Max(pulls[(int)piece.Bone], pull);
        }
        int first = 0, second = 0;
        for (int i = 1; i < pulls.Length; i++)
        {
            if (pulls[i] > pulls[first]) (first, second) = (i, first);
            else if (pulls[i] > pulls[second]) second = i;
        }
        float share = second == 0 ? 0 : pulls[second] / (pulls[first] + pulls[second]);
        if (share < 0.02f) share = 0;
        Vector3 colour = paint.Colour;
        foreach (Stain stain in _stains)
        {
            float inside = 1 - ((point - stain.Centre) / stain.Radius).Length();
            colour = Vector3.Lerp(colour, stain.Colour, Math.Clamp(inside / stain.Edge + 0.5f, 0, 1));
        }
        float light = Math.Clamp(0.35f * (point.Y - low) / (high - low) + 0.65f * (normal.Y * 0.5f + 0.5f), 0, 1);
        Vector4 other = share > 0 ? new Vector4(point - skeleton.PlaceOf((Bone)second), second + share) : Vector4.Zero;
        return new MeshBuilder.SkinCorner(point, point - skeleton.PlaceOf((Bone)first), normal, colour, light, first, other);
    }
}
