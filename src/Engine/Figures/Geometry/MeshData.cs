namespace Dravo.Engine.Figures;

/// <summary>A finished mesh as plain arrays: needs no window and no graphics card.</summary>
public sealed class MeshData
{
    /// <summary>x, y, z</summary>
    public required float[] Positions { get; init; }

    /// <summary>x, y, z</summary>
    public required float[] Normals { get; init; }

    /// <summary>x, y, z of the fully smoothed normal, then the width of the outline; empty for what has none</summary>
    public required float[] OutlineNormals { get; init; }

    /// <summary>gloss (below zero: skin), glow</summary>
    public required float[] Surfaces { get; init; }

    /// <summary>bone number, unused</summary>
    public required float[] Bones { get; init; }

    /// <summary>
    /// For corners that go along with two bones: x, y, z seen from the second one, then its number plus its share, which is at most a
    /// half. Empty if there are none.
    /// </summary>
    public float[] Others { get; init; } = [];

    /// <summary>red, green, blue, alpha</summary>
    public required byte[] Colours { get; init; }

    public required ushort[] Indices { get; init; }

    public int VertexCount => Positions.Length / 3;

    public int TriangleCount => Indices.Length / 3;

    public long Bytes => sizeof(float) * (Positions.Length + Normals.Length + OutlineNormals.Length + Surfaces.Length + Bones.Length + Others.Length) + Colours.Length + sizeof(ushort) * Indices.Length;

    public Vector3 Colour(int number) => new Vector3(Colours[number * 4], Colours[number * 4 + 1], Colours[number * 4 + 2]) / byte.MaxValue;

    public Vector3 Corner(int number) => new(Positions[number * 3], Positions[number * 3 + 1], Positions[number * 3 + 2]);
}
