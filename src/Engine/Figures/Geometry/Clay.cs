using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Dravo.Engine.Figures;

/// <summary>
/// Round pieces on several bones that flow into one skin: on an animal nobody should see where a leg or the neck begins. What lies
/// between two bones goes along with both. Places are those of the figure on straight legs, seen from the ground between its feet.
/// </summary>
public sealed class Clay(Skeleton skeleton)
{
    /// <summary>How far from a joint the other bone is still felt.</summary>
    private const float Suppleness = 0.035f;

    /// <summary>Cells along one side of a block. Only a few pieces are near it, and its points ask no others.</summary>
    private const int Block = 4;

    private readonly List<Piece> _pieces = [];
    private readonly List<Stain> _stains = [];

    /// <param name="Form">Width and height as shares of the radius.</param>
    /// <param name="Flow">How widely it runs into what is there already.</param>
    private readonly record struct Piece(Bone Bone, Vector4 From, Vector4 To, Vector2 Form, float Flow)
    {
        // Asked a million times for one animal, so what stays the same is reckoned beforehand.
        private readonly Vector3 _start = From.AsVector3();
        private readonly Vector3 _way = (To - From).AsVector3();
        private readonly Vector3 _along = (To - From).AsVector3() / MathF.Max(1e-9f, (To - From).AsVector3().LengthSquared());
        private readonly Vector3 _form = Vector3.One / new Vector3(Form.X, Form.Y, 1);

        public float Distance(Vector3 point)
        {
            Vector3 off = point - _start;
            float share = Math.Clamp(Vector3.Dot(off, _along), 0, 1);
            return ((off - _way * share) * _form).Length() - (From.W + (To.W - From.W) * share);
        }

        /// <summary>By how much its distance can differ between two points that lie 1 apart.</summary>
        public float Slope { get; } = 1 / MathF.Min(1, MathF.Min(Form.X, Form.Y))
            + MathF.Abs(To.W - From.W) / MathF.Max(1e-4f, Vector3.Distance(From.AsVector3(), To.AsVector3()));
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
            if (Distance(inside + direction * middle, CollectionsMarshal.AsSpan(_pieces)) < 0) near = middle;
            else far = middle;
        }
        return inside + direction * near;
    }

    /// <summary>Which way the skin looks there.</summary>
    public Vector3 FindNormal(Vector3 point) => FindNormal(point, CollectionsMarshal.AsSpan(_pieces));

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Vector3 FindNormal(Vector3 point, ReadOnlySpan<Piece> pieces)
    {
        const float step = 0.004f;
        Vector3 slope = new(
            Distance(point + Vector3.UnitX * step, pieces) - Distance(point - Vector3.UnitX * step, pieces),
            Distance(point + Vector3.UnitY * step, pieces) - Distance(point - Vector3.UnitY * step, pieces),
            Distance(point + Vector3.UnitZ * step, pieces) - Distance(point - Vector3.UnitZ * step, pieces));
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
        int[] corners = new int[distances.Length];
        int At(int x, int y, int z) => (z * height + y) * width + x;
        List<(int X, int Y, int Z, Piece[] Near)> blocks = [];
        for (int z = 0; z < depth; z += Block)
            for (int y = 0; y < height; y += Block)
                for (int x = 0; x < width; x += Block)
                {
                    Piece[] near = FindNear(least + (new Vector3(x, y, z) + new Vector3(Block / 2f)) * cell, (Block / 2f + 1) * cell * 1.74f, out float middle);
                    if (near.Length > 0) blocks.Add((x, y, z, near));
                    for (int back = z; back < Math.Min(z + Block, depth); back++)
                        for (int up = y; up < Math.Min(y + Block, height); up++)
                            for (int right = x; right < Math.Min(x + Block, width); right++)
                                distances[At(right, up, back)] = near.Length > 0 ? Distance(least + new Vector3(right, up, back) * cell, near) : middle;
                }

        List<MeshBuilder.SkinCorner> skin = [];
        (float low, float high) = (least.Y, most.Y);
        foreach ((int left, int bottom, int front, Piece[] near) in blocks)
            for (int z = front; z < Math.Min(front + Block, depth - 1); z++)
                for (int y = bottom; y < Math.Min(bottom + Block, height - 1); y++)
                    for (int x = left; x < Math.Min(left + Block, width - 1); x++)
                    {
                        if (FindCorner(distances, At(x, y, z), width, width * height) is not { } inCell) continue;
                        Vector3 point = least + (new Vector3(x, y, z) + inCell) * cell;
                        Vector3 outward = FindNormal(point, near);
                        for (int i = 0; i < 2; i++) point -= outward * Math.Clamp(Distance(point, near), -cell * 0.5f, cell * 0.5f);
                        corners[At(x, y, z)] = skin.Count;
                        skin.Add(Finish(point, near, paint, low, high));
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
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Vector3? FindCorner(float[] distances, int at, int up, int back)
    {
        int inside = 0;
        for (int i = 0; i < 8; i++) inside += distances[at + (i & 1) + (i >> 1 & 1) * up + (i >> 2) * back] < 0 ? 1 : 0;
        if (inside is 0 or 8) return null;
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

    /// <summary>The pieces that shape the skin around a point; none if it doesn't come so near.</summary>
    /// <param name="distance">From the point to the skin.</param>
    private Piece[] FindNear(Vector3 point, float reach, out float distance)
    {
        ReadOnlySpan<Piece> all = CollectionsMarshal.AsSpan(_pieces);
        distance = Distance(point, all);
        float flow = 0, slope = 0;
        foreach (ref readonly Piece piece in all) (flow, slope) = (MathF.Max(flow, piece.Flow), MathF.Max(slope, piece.Slope));
        return MathF.Abs(distance) > reach * slope ? [] : [.. _pieces.Where(piece => piece.Distance(point) < reach * piece.Slope + flow)];
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static float Distance(Vector3 point, ReadOnlySpan<Piece> pieces)
    {
        float distance = 1;
        foreach (ref readonly Piece piece in pieces)
        {
            float own = piece.Distance(point);
            float near = piece.Flow - MathF.Abs(own - distance);
            distance = MathF.Min(own, distance);
            if (near > 0) distance -= near * near / (piece.Flow * 4);
        }
        return distance;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private MeshBuilder.SkinCorner Finish(Vector3 point, Piece[] near, Paint paint, float low, float high)
    {
        Vector3 normal = FindNormal(point, near);
        Span<float> pulls = stackalloc float[Bones.Count];
        pulls.Clear();
        foreach (Piece piece in near)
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
