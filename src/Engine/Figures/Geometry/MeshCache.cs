using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Dravo.Engine.Figures;

/// <summary>
/// Keeps built meshes, pictures and music on disk under the hash of their description, so that they are built once on each machine.
/// Another version of this assembly may build differently and has a folder of its own.
/// </summary>
public sealed class MeshCache(string folder)
{
    /// <summary>Versions whose meshes are kept, so that going back and forth between two of them costs nothing.</summary>
    private const int KeptVersions = 4;

    private readonly string _folder = OpenFolder(folder);

    public static MeshCache Shared { get; } = new(
        Environment.GetEnvironmentVariable("DRAVO_CACHE") is { Length: > 0 } named
            ? named
            : Path.Combine(Device.DefaultDataFolder, "cache"));

    public MeshData[] Get(string kind, string description, Func<MeshData[]> build) =>
        Get(kind, description, build, reader => reader.ReadMeshes(), static (writer, meshes) => writer.Write(meshes));

    /// <param name="description">The text that the thing is built from, whole.</param>
    /// <param name="most">How many things of this kind stay on disk: those that were asked for last.</param>
    /// <summary>A damaged or missing file is no mistake: the thing is built again.</summary>
    public T Get<T>(string kind, string description, Func<T> build, Func<Reader, T> read, Action<Writer, T> write, int most = int.MaxValue)
    {
        byte[] text = Encoding.UTF8.GetBytes(description);
        string path = Path.Combine(_folder, $"{kind}-{Convert.ToHexStringLower(SHA256.HashData(text).AsSpan(0, 16))}");
        try
        {
            if (File.Exists(path))
            {
                if (most < int.MaxValue) File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
                return read(new Reader(File.ReadAllBytes(path)));
            }
        }
        catch (Exception e) when (e is IOException or ArgumentException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} can't be read and is built again: {e.Message}");
        }
        T built = build();
        Save(path, writer => write(writer, built));
        if (most < int.MaxValue) Forget(kind, most);
        return built;
    }

    private void Forget(string kind, int most)
    {
        try
        {
            foreach (FileInfo old in new DirectoryInfo(_folder).GetFiles($"{kind}-*").OrderByDescending(static file => file.LastWriteTimeUtc).Skip(most)) old.Delete();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{_folder} keeps more than it should: {e.Message}");
        }
    }

    private static void Save(string path, Action<Writer> write)
    {
        string unfinished = $"{path}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!); // another version may have cleaned it away
            using (FileStream file = File.Create(unfinished)) write(new Writer(file));
            File.Move(unfinished, path, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} can't be kept: {e.Message}");
            if (File.Exists(unfinished)) File.Delete(unfinished); // on a full disk the player's records need the room
        }
    }

    private static string OpenFolder(string folder)
    {
        string own = Path.Combine(folder, typeof(MeshCache).Assembly.ManifestModule.ModuleVersionId.ToString("N"));
        try
        {
            Directory.CreateDirectory(own);
            Directory.SetLastWriteTimeUtc(own, DateTime.UtcNow);
            foreach (string old in Directory.GetDirectories(folder).OrderByDescending(Directory.GetLastWriteTimeUtc).Skip(KeptVersions))
                Directory.Delete(old, recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"no cache in {folder}: {e.Message}");
        }
        return own;
    }

    public sealed class Writer(Stream file)
    {
        public void Write<T>(ReadOnlySpan<T> numbers) where T : unmanaged
        {
            file.Write(BitConverter.GetBytes(numbers.Length));
            file.Write(MemoryMarshal.AsBytes(numbers));
        }

        public void Write(IReadOnlyList<MeshData> meshes)
        {
            Write<int>([meshes.Count]);
            foreach (MeshData mesh in meshes)
            {
                Write<float>(mesh.Positions);
                Write<float>(mesh.Normals);
                // Scenery has no outlines: a third of its bytes would be zeros.
                Write<float>(mesh.OutlineNormals.AsSpan().ContainsAnyExcept(0) ? mesh.OutlineNormals : []);
                Write<float>(mesh.Surfaces);
                Write<float>(mesh.Bones);
                Write<byte>(mesh.Colours);
                Write<ushort>(mesh.Indices);
            }
        }
    }

    public sealed class Reader(byte[] file)
    {
        private int _at;

        public T[] Read<T>() where T : unmanaged
        {
            int count = BitConverter.ToInt32(file, _at);
            int bytes = count * Marshal.SizeOf<T>();
            T[] numbers = MemoryMarshal.Cast<byte, T>(file.AsSpan(_at + 4, bytes)).ToArray();
            _at += 4 + bytes;
            return numbers;
        }

        public MeshData[] ReadMeshes()
        {
            MeshData[] meshes = new MeshData[Read<int>()[0]];
            for (int i = 0; i < meshes.Length; i++)
            {
                float[] positions = Read<float>(), normals = Read<float>(), outlines = Read<float>();
                meshes[i] = new MeshData
                {
                    Positions = positions,
                    Normals = normals,
                    OutlineNormals = outlines.Length > 0 ? outlines : new float[positions.Length / 3 * 4],
                    Surfaces = Read<float>(),
                    Bones = Read<float>(),
                    Colours = Read<byte>(),
                    Indices = Read<ushort>(),
                };
            }
            return meshes;
        }
    }
}
