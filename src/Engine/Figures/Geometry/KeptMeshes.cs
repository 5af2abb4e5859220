namespace Dravo.Engine.Figures;

/// <summary>Meshes among the <see cref="BuiltThings"/>.</summary>
public static class KeptMeshes
{
    public static void Write(this BuiltThings.Writer file, IReadOnlyList<MeshData> meshes)
    {
        file.Write<int>([meshes.Count]);
        foreach (MeshData mesh in meshes)
        {
            file.Write<float>(mesh.Positions);
            file.Write<float>(mesh.Normals);
            // Scenery has no outlines: a third of its bytes would be zeros.
            file.Write<float>(mesh.OutlineNormals.AsSpan().ContainsAnyExcept(0) ? mesh.OutlineNormals : []);
            file.Write<float>(mesh.Surfaces);
            file.Write<float>(mesh.Bones);
            file.Write<byte>(mesh.Colours);
            file.Write<ushort>(mesh.Indices);
        }
    }

    public static MeshData[] ReadMeshes(this BuiltThings.Reader file)
    {
        MeshData[] meshes = new MeshData[file.Read<int>()[0]];
        for (int i = 0; i < meshes.Length; i++)
        {
            float[] positions = file.Read<float>(), normals = file.Read<float>(), outlines = file.Read<float>();
            meshes[i] = new MeshData
            {
                Positions = positions,
                Normals = normals,
                OutlineNormals = outlines.Length > 0 ? outlines : new float[positions.Length / 3 * 4],
                Surfaces = file.Read<float>(),
                Bones = file.Read<float>(),
                Colours = file.Read<byte>(),
                Indices = file.Read<ushort>(),
            };
        }
        return meshes;
    }
}
