/*
 * Collects triangles for leaves and blades in flat lists and hands them out as a mesh. Each shape
 * adds its corners through Add, keeps the number of the first, and AddTriangle then joins them by
 * offsets from it. The lists must stay in step: three floats of position, three of normal and four
 * bytes of colour for each corner.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>
/// Single leaves and blades. Their normals are given, not computed: a crown must shade as one soft mass.
/// </summary>
public sealed class Foliage
{
    private readonly List<float> _positions = [];
    private readonly List<float> _normals = [];
    private readonly List<byte> _colours = [];
    private readonly List<ushort> _indices = [];

    public bool IsEmpty => _indices.Count == 0;

    /// <summary>A triangle whose last corner is its tip, lighter than its foot.</summary>
    public void AddBlade(Vector3 left, Vector3 right, Vector3 tip, Vector3 normal, Vector3 colour)
    {
        ushort first = Add(left, normal, colour * 0.82f);
        Add(right, normal, colour * 0.82f);
        Add(tip, normal, colour * 1.22f);
        AddTriangle(first, 1, 2);
    }

    /// <summary>A diamond.</summary>
    public void AddLeaf(Vector3 foot, Vector3 left, Vector3 tip, Vector3 right, Vector3 normal, Vector3 colour)
    {
        ushort first = Add(foot, normal, colour * 0.86f);
        Add(left, normal, colour);
        Add(tip, normal, colour * 1.12f);
        Add(right, normal, colour);
        AddTriangle(first, 1, 2);
        AddTriangle(first, 2, 3);
    }

    public MeshData Build()
    {
        // Three floats make a corner. Surfaces and bones get two zeros for each.
        int count = _positions.Count / 3;
        return new MeshData
        {
            Positions = _positions.ToArray(),
            Normals = _normals.ToArray(),
            OutlineNormals = [],
            Surfaces = new float[count * 2],
            Bones = new float[count * 2],
            Colours = _colours.ToArray(),
            Indices = _indices.ToArray(),
        };
    }

    private ushort Add(Vector3 position, Vector3 normal, Vector3 colour)
    {
        // The number has to fit in a ushort, so one mesh can address 65,536 corners, or 16,384
        // leaves.
        var number = (ushort)(_positions.Count / 3);
        _positions.AddRange([position.X, position.Y, position.Z]);
        _normals.AddRange([normal.X, normal.Y, normal.Z]);
        // Tips are brightened by up to 1.22 and can pass 1, which would not fit in a byte.
        Vector3 bytes = Vector3.Clamp(colour, Vector3.Zero, Vector3.One) * 255;
        _colours.AddRange([(byte)bytes.X, (byte)bytes.Y, (byte)bytes.Z, 255]);
        return number;
    }

    /// <summary>
    /// Second and third are offsets: a leaf whose foot is corner 8 gives 8, 9, 10 and 8, 10, 11.
    /// </summary>
    private void AddTriangle(int first, int second, int third)
    {
        _indices.AddRange([(ushort)first, (ushort)(first + second), (ushort)(first + third)]);
    }
}
