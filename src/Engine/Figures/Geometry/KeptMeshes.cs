/*
 * Stores a list of meshes as a count followed by eight arrays for each mesh, and reads them back
 * the same way. Nothing in the stream names an array, so Write and ReadMeshes must keep the same
 * order and element types: a change to one needs the same change to the other.
 */
namespace Dravo.Engine.Figures;

/// <summary>Meshes among the <see cref="BuiltThings"/>.</summary>
public static class KeptMeshes
{
    public static void Write(this BuiltThings.Writer file, IReadOnlyList<MeshData> meshes)
    {
        // Even the single count goes out as an array of one, which is why the reader takes element
        // 0.
        file.Write<int>([meshes.Count]);
        foreach (MeshData mesh in meshes)
        {
            file.Write<float>(mesh.Positions);
            file.Write<float>(mesh.Normals);
            file.Write<float>(mesh.OutlineNormals);
            file.Write<float>(mesh.Surfaces);
            file.Write<float>(mesh.Bones);
            file.Write<float>(mesh.Others);
            file.Write<byte>(mesh.Colours);
            file.Write<ushort>(mesh.Indices);
        }
    }

    public static MeshData[] ReadMeshes(this BuiltThings.Reader file)
    {
        MeshData[] meshes = new MeshData[file.Read<int>()[0]];
        for (int i = 0; i < meshes.Length; i++)
        {
            meshes[i] = new MeshData
            {
                Positions = file.Read<float>(),
                Normals = file.Read<float>(),
                OutlineNormals = file.Read<float>(),
                Surfaces = file.Read<float>(),
                Bones = file.Read<float>(),
                Others = file.Read<float>(),
                Colours = file.Read<byte>(),
                Indices = file.Read<ushort>(),
            };
        }
        return meshes;
    }
}
