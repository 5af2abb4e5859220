using System.Runtime.CompilerServices;
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>
/// Joins many placed copies of props into a few large meshes, because each mesh is one draw call. Each covers a strip of the
/// landscape, so that what lies far to the side of the camera need not be drawn.
/// The vertices have the same layout as those of figures; the unused number beside the bone says how far wind moves them.
/// </summary>
public sealed class SceneryMesh
{
    /// <summary>Indices have 16 bits.</summary>
    private const int MostVertices = 65536;

    private const float StripWidth = 11;

    private readonly List<MeshData> _finished = [];
    private readonly SortedDictionary<int, Buffers> _strips = [];

    private sealed class Buffers
    {
        public readonly List<float> Positions = [];
        public readonly List<float> Normals = [];
        public readonly List<float> Surfaces = [];
        public readonly List<float> Winds = [];
        public readonly List<byte> Colours = [];
        public readonly List<ushort> Indices = [];

        public int VertexCount => Positions.Count / 3;
    }

    public void Add(PropModel prop, Matrix4x4 placement)
    {
        int strip = (int)MathF.Round(placement.Translation.X / StripWidth);
        foreach (MeshData mesh in prop.Meshes)
        {
            if (!_strips.TryGetValue(strip, out Buffers? open)) _strips.Add(strip, open = new Buffers());
            if (open.VertexCount + mesh.VertexCount > MostVertices)
            {
                Finish(open);
                _strips[strip] = open = new Buffers();
            }
            Append(open, mesh, placement, prop.Sway);
        }
    }

    public IReadOnlyList<MeshData> Build()
    {
        foreach (Buffers open in _strips.Values) Finish(open);
        _strips.Clear();
        return _finished;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Append(Buffers open, MeshData mesh, Matrix4x4 placement, float sway)
    {
        int first = open.VertexCount;
        float root = placement.Translation.Y;
        for (int i = 0; i < mesh.VertexCount; i++)
        {
            Vector3 position = Vector3.Transform(ReadVector(mesh.Positions, i), placement);
            Vector3 normal = Vector3.Normalize(Vector3.TransformNormal(ReadVector(mesh.Normals, i), placement));
            AddVector(open.Positions, position);
            AddVector(open.Normals, normal);
            open.Winds.Add(0);
            open.Winds.Add(sway * MathF.Max(0, position.Y - root)); // the root stands still
        }
        open.Surfaces.AddRange(mesh.Surfaces);
        open.Colours.AddRange(mesh.Colours);
        bool isMirrored = placement.GetDeterminant() < 0;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            open.Indices.Add((ushort)(first + mesh.Indices[i]));
            open.Indices.Add((ushort)(first + mesh.Indices[isMirrored ? i + 2 : i + 1]));
            open.Indices.Add((ushort)(first + mesh.Indices[isMirrored ? i + 1 : i + 2]));
        }
    }

    private void Finish(Buffers open)
    {
        _finished.Add(new MeshData
        {
            Positions = open.Positions.ToArray(),
            Normals = open.Normals.ToArray(),
            OutlineNormals = [],
            Surfaces = open.Surfaces.ToArray(),
            Bones = open.Winds.ToArray(),
            Colours = open.Colours.ToArray(),
            Indices = open.Indices.ToArray(),
        });
    }

    private static Vector3 ReadVector(float[] numbers, int vertex)
    {
        return new Vector3(numbers[vertex * 3], numbers[vertex * 3 + 1], numbers[vertex * 3 + 2]);
    }

    private static void AddVector(List<float> target, Vector3 value)
    {
        target.Add(value.X);
        target.Add(value.Y);
        target.Add(value.Z);
    }
}
