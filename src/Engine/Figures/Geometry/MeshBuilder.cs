/*
 * Gathers triangles from shapes (Add) and from finished skins (AddSkin), and lays them out as flat
 * arrays in Build. Both ways end in AddCorner, which gives equal vertices one number and appends
 * that number to the index list. Add works out normals itself, from the faces that meet at a
 * place, while AddSkin takes them from its corners. Build disposes the vertex list when it
 * returns, so it is called once, after everything has been added.
 */
using System.Runtime.CompilerServices;

namespace Dravo.Engine.Figures;

/// <summary>Collects placed and painted shapes and welds them into one mesh.</summary>
public sealed class MeshBuilder
{
    /// <summary>Value of the gloss channel that tells the shader "this is skin".</summary>
    private const float SkinMark = -0.3f;

    private readonly BriefList<Vertex> _vertices = new();
    /// <summary>
    /// Holds only numbers into _vertices; its comparer looks up the vertices behind them.
    /// </summary>
    private readonly HashSet<int> _numbers;
    private readonly List<ushort> _indices = [];

    /// <summary>
    /// The comparer must see the very list that AddCorner fills, so the set can only be made once
    /// that list exists.
    /// </summary>
    public MeshBuilder() => _numbers = new HashSet<int>(new SameVertex(_vertices));

    /// <summary>
    /// Equality covers every field, so two corners at one position stay separate vertices if their
    /// normal, colour or bone differs.
    /// </summary>
    private readonly record struct Vertex(
        Vector3 Position, Vector3 Normal, Vector3 OutlineNormal, Vector3 Colour,
        float Gloss, float Glow, float Outline, int Bone, Vector4 Other = default);

    /// <summary>Finds vertices by their numbers, so that each is in memory only once.</summary>
    private sealed class SameVertex(BriefList<Vertex> vertices) : IEqualityComparer<int>
    {
        public bool Equals(int one, int other) => vertices.Items[one].Equals(vertices.Items[other]);

        public int GetHashCode(int number) => vertices.Items[number].GetHashCode();
    }

    /// <summary>A corner of a skin that reaches over several bones.</summary>
    /// <param name="Place">In the standing figure.</param>
    /// <param name="OnBone">The same place, seen from its bone.</param>
    /// <param name="Light">0 lies below, 1 on top.</param>
    /// <param name="Other">As in <see cref="MeshData.Others"/>.</param>
    public readonly record struct SkinCorner(Vector3 Place, Vector3 OnBone, Vector3 Normal, Vector3 Colour, float Light, int Bone, Vector4 Other);

    public void Add(Shape shape, Matrix4x4 placement, Paint paint, int bone)
    {
        Vector3[] points = shape.Points.Select(point => Vector3.Transform(point, placement)).ToArray();
        int[] corners = shape.Corners.ToArray();
        // A mirrored placement reverses the winding. It is put right before FaceNormals runs,
        // since the normals follow from the order of corners.
        if (placement.GetDeterminant() < 0)
        {
            TurnInsideOut(corners); // mirrored placement
        }

        int[] places = NumberPlaces(points);
        Vector3[] faceNormals = FaceNormals(points, corners);
        List<int>[] facesAtPlace = FacesAtPlace(places, corners);
        // Compared with dot products, so a wider angle gives a lower bar: 60 degrees lets faces
        // blend whose normals have a dot product above 0.5.
        float crease = Angles.Cos(shape.CreaseDegrees);
        float low = points.Min(point => point.Y);
        // A flat, level shape has no height; the minimum avoids dividing by zero and gives it the
        // foot colour throughout.
        float height = MathF.Max(1e-4f, points.Max(point => point.Y) - low);

        for (int i = 0; i < corners.Length; i++)
        {
            Vector3 face = faceNormals[i / 3];
            if (face.LengthSquared() < 1e-14f)
            {
                continue; // triangle without area
            }
            Vector3 position = points[corners[i]];
            (Vector3 normal, Vector3 smooth) = CornerNormals(facesAtPlace[places[corners[i]]], faceNormals, face, crease);
            Vector3 colour = PaintedGradient(paint, (position.Y - low) / height);
            AddCorner(new Vertex(
                position, normal, smooth, colour,
                paint.IsSkin ? SkinMark : paint.Gloss, paint.Glow, paint.Outline, bone));
        }
    }

    /// <param name="faces">Three corners each.</param>
    public void AddSkin(IReadOnlyList<SkinCorner> corners, IReadOnlyList<int> faces, Paint paint)
    {
        // Each face corner is sent on separately; AddCorner joins the repeats again. Positions are
        // relative to the bone, and the plain normal also serves as the outline normal.
        foreach (int corner in faces)
        {
            SkinCorner skin = corners[corner];
            AddCorner(new Vertex(
                skin.OnBone, skin.Normal, skin.Normal, PaintedGradient(paint with { Colour = skin.Colour }, skin.Light),
                paint.Gloss, paint.Glow, paint.Outline, skin.Bone, skin.Other));
        }
    }

    /// <summary>Optimized from its first call: the first scene is built before the runtime would get to it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public MeshData Build()
    {
        using BriefList<Vertex> given = _vertices; // nothing is added any more
        ReadOnlySpan<Vertex> vertices = given.Items;
        int count = vertices.Length;
        bool hasOthers = false;
        // W is the second bone's number plus its share, so bone 7 with a share of 0.25 is 7.25,
        // and 0 means no second bone. If no vertex has one, Others stays empty instead of being
        // filled with zeros.
        foreach (ref readonly Vertex vertex in vertices) hasOthers |= vertex.Other.W > 0;
        MeshData mesh = new MeshData
        {
            Positions = new float[count * 3],
            Normals = new float[count * 3],
            OutlineNormals = new float[count * 4],
            Surfaces = new float[count * 2],
            Bones = new float[count * 2],
            Others = hasOthers ? new float[count * 4] : [],
            Colours = new byte[count * 4],
            Indices = _indices.ToArray(),
        };
        for (int i = 0; i < count; i++)
        {
            ref readonly Vertex vertex = ref vertices[i];
            vertex.Position.CopyTo(mesh.Positions, i * 3);
            vertex.Normal.CopyTo(mesh.Normals, i * 3);
            vertex.OutlineNormal.CopyTo(mesh.OutlineNormals, i * 4);
            // Positions take three floats, but outline normals take four: the last one carries the
            // paint's outline value.
            mesh.OutlineNormals[i * 4 + 3] = vertex.Outline;
            (mesh.Surfaces[i * 2], mesh.Surfaces[i * 2 + 1]) = (vertex.Gloss, vertex.Glow);
            mesh.Bones[i * 2] = vertex.Bone;
            if (mesh.Others.Length > 0) vertex.Other.CopyTo(mesh.Others, i * 4);
            (mesh.Colours[i * 4], mesh.Colours[i * 4 + 1]) = ((byte)(vertex.Colour.X * 255), (byte)(vertex.Colour.Y * 255));
            (mesh.Colours[i * 4 + 2], mesh.Colours[i * 4 + 3]) = ((byte)(vertex.Colour.Z * 255), 255);
        }
        return mesh;
    }

    private void AddCorner(Vertex vertex)
    {
        // The set can only compare vertices that are in the list, so the new one is added on trial
        // and taken off again if an equal one is found. The index then points to the earlier
        // vertex.
        int next = _vertices.Count;
        _vertices.Add(vertex);
        if (_numbers.TryGetValue(next, out int number))
        {
            _vertices.RemoveLast();
        }
        else
        {
            // Indices are 16 bits wide, so 65,535 is the last usable number. Repeats of known
            // vertices are still accepted when the list is full.
            if (next > ushort.MaxValue)
            {
                throw new InvalidOperationException("a figure or prop may have at most 65,536 vertices");
            }
            _numbers.Add(number = next);
        }
        _indices.Add((ushort)number);
    }

    /// <summary>Each part is darker and cooler at its foot, lighter and warmer at its top.</summary>
    private static Vector3 PaintedGradient(Paint paint, float height)
    {
        // Skin and paint without an outline get a gentler gradient: a channel of 0.5 drops to 0.45
        // at the foot instead of 0.345.
        bool even = paint.IsSkin || paint.Outline == 0;
        Vector3 foot = even ? new Vector3(0.90f, 0.89f, 0.92f) : new Vector3(0.69f, 0.70f, 0.78f);
        Vector3 top = even ? new Vector3(1.06f, 1.05f, 1.03f) : new Vector3(1.10f, 1.08f, 1.04f);
        // The top brightens by up to 1.10, so 0.95 would become 1.045, or 266 after scaling in
        // Build, which doesn't fit into a byte.
        return Vector3.Clamp(paint.Colour * Vector3.Lerp(foot, top, height), Vector3.Zero, Vector3.One);
    }

    /// <summary>
    /// Face normals are as long as twice their triangle's area, so large faces weigh more in both
    /// sums. The first sum takes only faces within the crease angle and keeps hard edges; the
    /// second takes all of them, so an outline normal is shared across such an edge.
    /// </summary>
    private static (Vector3 Normal, Vector3 Smooth) CornerNormals(
        List<int> neighbours, Vector3[] faceNormals, Vector3 face, float crease)
    {
        Vector3 direction = Vector3.Normalize(face);
        Vector3 normal = Vector3.Zero;
        Vector3 smooth = Vector3.Zero;
        foreach (int neighbour in neighbours)
        {
            Vector3 other = faceNormals[neighbour];
            float area = other.Length();
            smooth += other;
            if (area > 1e-9f && Vector3.Dot(other / area, direction) > crease)
            {
                normal += other;
            }
        }
        return (NormalizeOr(normal, direction), NormalizeOr(smooth, direction));
    }

    private static Vector3 NormalizeOr(Vector3 value, Vector3 fallback)
    {
        // Sums can cancel out, as on the two sides of a thin sheet; the face's own direction then
        // stands in, because normalizing zero gives NaN.
        return value.LengthSquared() > 1e-14f ? Vector3.Normalize(value) : fallback;
    }

    /// <summary>Points at the same spot get the same number, even when a shape stores them twice.</summary>
    private static int[] NumberPlaces(Vector3[] points)
    {
        // Places are told apart on a grid of 0.0005 units, measured after placement: 0.1 and
        // 0.1001 both round to 200 and count as one.
        const float perUnit = 2000;
        Dictionary<(int, int, int), int> known = new Dictionary<(int, int, int), int>();
        var places = new int[points.Length];
        for (int i = 0; i < points.Length; i++)
        {
            Vector3 scaled = points[i] * perUnit;
            (int, int, int) key = ((int)MathF.Round(scaled.X), (int)MathF.Round(scaled.Y), (int)MathF.Round(scaled.Z));
            if (!known.TryGetValue(key, out places[i]))
            {
                // Numbers run from 0 without gaps and stay below the number of points, so
                // FacesAtPlace can use them as array indices.
                places[i] = known.Count;
                known.Add(key, places[i]);
            }
        }
        return places;
    }

    private static Vector3[] FaceNormals(Vector3[] points, int[] corners)
    {
        Vector3[] normals = new Vector3[corners.Length / 3];
        for (int i = 0; i < normals.Length; i++)
        {
            Vector3 a = points[corners[i * 3]];
            Vector3 b = points[corners[i * 3 + 1]];
            Vector3 c = points[corners[i * 3 + 2]];
            // Left unnormalized on purpose of weighting: (0,0,0), (1,0,0), (0,1,0) gives (0,0,1),
            // twice the area of 0.5.
            normals[i] = Vector3.Cross(b - a, c - a);
        }
        return normals;
    }

    private static List<int>[] FacesAtPlace(int[] places, int[] corners)
    {
        // Entries that no corner refers to stay null; Add only looks up places through corners,
        // which have a list.
        List<int>[] faces = new List<int>[places.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            (faces[places[corners[i]]] ??= []).Add(i / 3);
        }
        return faces;
    }

    private static void TurnInsideOut(int[] corners)
    {
        for (int i = 0; i < corners.Length; i += 3)
        {
            (corners[i + 1], corners[i + 2]) = (corners[i + 2], corners[i + 1]);
        }
    }
}
