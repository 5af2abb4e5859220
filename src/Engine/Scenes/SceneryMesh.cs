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
    private readonly SortedDictionary<int, Strip> _strips = [];

    private readonly record struct Part(MeshData Mesh, Matrix4x4 Placement, float Sway);

    /// <summary>Becomes a mesh when all its parts are known: then arrays have their size at once, while growing ones leave twice as much behind.</summary>
    private sealed class Strip
    {
        public readonly List<Part> Parts = [];
        public int VertexCount;
    }

    public void Add(PropModel prop, Matrix4x4 placement)
    {
        int place = (int)MathF.Round(placement.Translation.X / StripWidth);
        foreach (MeshData mesh in prop.Meshes)
        {
            if (!_strips.TryGetValue(place, out Strip? open)) _strips.Add(place, open = new Strip());
            if (open.VertexCount + mesh.VertexCount > MostVertices)
            {
                _finished.Add(Join(open));
                _strips[place] = open = new Strip();
            }
            open.Parts.Add(new Part(mesh, placement, prop.Sway));
            open.VertexCount += mesh.VertexCount;
        }
    }

    public IReadOnlyList<MeshData> Build()
    {
        foreach (Strip open in _strips.Values) _finished.Add(Join(open));
        _strips.Clear();
        return _finished;
    }

    private static MeshData Join(Strip strip)
    {
        int count = strip.VertexCount;
        MeshData joined = new MeshData
        {
            Positions = new float[count * 3],
            Normals = new float[count * 3],
            OutlineNormals = [],
            Surfaces = new float[count * 2],
            Bones = new float[count * 2],
            Colours = new byte[count * 4],
            Indices = new ushort[strip.Parts.Sum(static part => part.Mesh.Indices.Length)],
        };
        int vertex = 0, corner = 0;
        foreach (Part part in strip.Parts)
        {
            Copy(part, joined, vertex, corner);
            vertex += part.Mesh.VertexCount;
            corner += part.Mesh.Indices.Length;
        }
        return joined;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Copy(Part part, MeshData joined, int first, int corner)
    {
        (MeshData mesh, Matrix4x4 placement, float sway) = part;
        float root = placement.Translation.Y;
        for (int i = 0; i < mesh.VertexCount; i++)
        {
            Vector3 position = Vector3.Transform(ReadVector(mesh.Positions, i), placement);
            position.CopyTo(joined.Positions, (first + i) * 3);
            Vector3.Normalize(Vector3.TransformNormal(ReadVector(mesh.Normals, i), placement)).CopyTo(joined.Normals, (first + i) * 3);
            joined.Bones[(first + i) * 2 + 1] = sway * MathF.Max(0, position.Y - root); // the root stands still
        }
        mesh.Surfaces.CopyTo(joined.Surfaces, first * 2);
        mesh.Colours.CopyTo(joined.Colours, first * 4);
        bool isMirrored = placement.GetDeterminant() < 0;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            joined.Indices[corner + i] = (ushort)(first + mesh.Indices[i]);
            joined.Indices[corner + i + 1] = (ushort)(first + mesh.Indices[isMirrored ? i + 2 : i + 1]);
            joined.Indices[corner + i + 2] = (ushort)(first + mesh.Indices[isMirrored ? i + 1 : i + 2]);
        }
    }

    private static Vector3 ReadVector(float[] numbers, int vertex)
    {
        return new Vector3(numbers[vertex * 3], numbers[vertex * 3 + 1], numbers[vertex * 3 + 2]);
    }
}
