using System.Numerics;
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>
/// Joins many placed copies of props into a few large meshes, because each mesh is one draw call.
/// The vertices have the same layout as those of figures; the unused number beside the bone says how far wind moves them.
/// </summary>
public sealed class SceneryMesh
{
    /// <summary>Indices have 16 bits.</summary>
    private const int MostVertices = 65536;

    private readonly List<MeshData> _finished = [];
    private Buffers _open = new();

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
        foreach (MeshData mesh in prop.Meshes)
        {
            if (_open.VertexCount + mesh.VertexCount > MostVertices)
            {
                Finish();
            }
            Append(mesh, placement, prop.Sway);
        }
    }

    public IReadOnlyList<MeshData> Build()
    {
        Finish();
        return _finished;
    }

    private void Append(MeshData mesh, Matrix4x4 placement, float sway)
    {
        int first = _open.VertexCount;
        float root = placement.Translation.Y;
        for (int i = 0; i < mesh.VertexCount; i++)
        {
            Vector3 position = Vector3.Transform(ReadVector(mesh.Positions, i), placement);
            Vector3 normal = Vector3.Normalize(Vector3.TransformNormal(ReadVector(mesh.Normals, i), placement));
            AddVector(_open.Positions, position);
            AddVector(_open.Normals, normal);
            _open.Winds.Add(0);
            _open.Winds.Add(sway * MathF.Max(0, position.Y - root)); // the root stands still
        }
        _open.Surfaces.AddRange(mesh.Surfaces);
        _open.Colours.AddRange(mesh.Colours);
        bool isMirrored = placement.GetDeterminant() < 0;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            _open.Indices.Add((ushort)(first + mesh.Indices[i]));
            _open.Indices.Add((ushort)(first + mesh.Indices[isMirrored ? i + 2 : i + 1]));
            _open.Indices.Add((ushort)(first + mesh.Indices[isMirrored ? i + 1 : i + 2]));
        }
    }

    private void Finish()
    {
        if (_open.VertexCount == 0)
        {
            return;
        }
        _finished.Add(new MeshData
        {
            Positions = _open.Positions.ToArray(),
            Normals = _open.Normals.ToArray(),
            OutlineNormals = new float[_open.VertexCount * 4], // scenery has no outline
            Surfaces = _open.Surfaces.ToArray(),
            Bones = _open.Winds.ToArray(),
            Colours = _open.Colours.ToArray(),
            Indices = _open.Indices.ToArray(),
        });
        _open = new Buffers();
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
