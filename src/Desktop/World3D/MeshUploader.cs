using Dravo.Engine.Figures;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>Copies mesh data to the graphics card.</summary>
public static class MeshUploader
{
    public static unsafe Mesh Upload(MeshData data)
    {
        Mesh mesh = new Mesh
        {
            VertexCount = data.VertexCount,
            TriangleCount = data.TriangleCount,
            Vertices = Copy(data.Positions),
            Normals = Copy(data.Normals),
            Tangents = Copy(data.OutlineNormals),
            TexCoords = Copy(data.Surfaces),
            TexCoords2 = Copy(data.Bones),
            Colors = Copy(data.Colours),
            Indices = Copy(data.Indices),
        };
        Raylib.UploadMesh(ref mesh, false);
        return mesh;
    }

    /// <summary>Raylib frees the arrays of a mesh itself, so they must come from its own memory.</summary>
    private static unsafe T* Copy<T>(T[] source) where T : unmanaged
    {
        T* target = (T*)Raylib.MemAlloc((uint)(source.Length * sizeof(T)));
        source.CopyTo(new Span<T>(target, source.Length));
        return target;
    }
}
