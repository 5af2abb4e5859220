using System.IO.Compression;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Dravo.Engine;

/// <summary>
/// Keeps on disk what takes a machine long to build from its description: landscapes, figures, music. Each is packed and lies under the
/// hash of its description. At each start the things of this version and the one before stay that were asked for last, as many
/// as there is room for.
/// </summary>
public sealed class BuiltThings(string folder)
{
    /// <summary>So going back and forth between two versions costs nothing. Another one may build differently, and has a folder of its own.</summary>
    private const int KeptVersions = 2;

    /// <summary>Bytes for all of them: all figures and music, and some ten landscapes.</summary>
    private const long Room = 256_000_000;

    /// <summary>Ends the names of packed files. Earlier versions kept theirs unpacked.</summary>
    private const string Packed = ".z";

    private readonly string _folder = OpenFolder(folder);
    private readonly Lock _order = new();
    private Task _saving = Task.CompletedTask;

    public static BuiltThings Shared { get; } = new(
        Environment.GetEnvironmentVariable("DRAVO_CACHE") is { Length: > 0 } named
            ? named
            : Path.Combine(Device.DefaultDataFolder, "cache"));

    /// <param name="description">The text that the thing is built from, whole.</param>
    /// <param name="write">Called later, so what was built must not change any more.</param>
    /// <summary>A damaged or missing file is no mistake: the thing is built again.</summary>
    public T Get<T>(string kind, string description, Func<T> build, Func<Reader, T> read, Action<Writer, T> write)
    {
        byte[] text = Encoding.UTF8.GetBytes(description);
        string path = Path.Combine(_folder, $"{kind}-{Convert.ToHexStringLower(SHA256.HashData(text).AsSpan(0, 16))}{Packed}");
        try
        {
            if (File.Exists(path)) return Read(path, read);
        }
        catch (Exception e) // a damaged file can say anything
        {
            Log.Warning($"{path} can't be read and is built again: {e.Message}");
        }
        T built = build();
        // Whoever waits for it doesn't wait for the disk, too.
        lock (_order) _saving = _saving.ContinueWith(_ => Save(path, writer => write(writer, built)), TaskScheduler.Default);
        return built;
    }

    private static T Read<T>(string path, Func<Reader, T> read)
    {
        File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
        using ZLibStream file = new ZLibStream(File.OpenRead(path), CompressionMode.Decompress);
        T found = read(new Reader(file));
        return file.ReadByte() < 0 ? found : throw new InvalidDataException("it is too long"); // at its end the checksum is compared
    }

    private static void Save(string path, Action<Writer> write)
    {
        string unfinished = Path.ChangeExtension(path, Environment.ProcessId + Packed);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!); // another version may have cleaned it away
            using (ZLibStream file = new ZLibStream(File.Create(unfinished), CompressionLevel.Fastest)) write(new Writer(file));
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
        string own = Path.Combine(folder, typeof(BuiltThings).Assembly.ManifestModule.ModuleVersionId.ToString("N"));
        try
        {
            Directory.CreateDirectory(own);
            long room = Room;
            foreach (FileInfo thing in new DirectoryInfo(folder).GetFiles("*", SearchOption.AllDirectories).OrderByDescending(static thing => thing.LastWriteTimeUtc))
                if (thing.Extension != Packed || (room -= thing.Length) < 0) thing.Delete();
            Directory.SetLastWriteTimeUtc(own, DateTime.UtcNow); // after others', which change when something in them goes
            foreach (string old in Directory.GetDirectories(folder).OrderByDescending(Directory.GetLastWriteTimeUtc).Skip(KeptVersions)) Directory.Delete(old, recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{folder} can't be tidied up: {e.Message}");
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
    }

    public sealed class Reader(Stream file)
    {
        /// <summary>Nothing has so many numbers; only a damaged file may say so.</summary>
        private const int Most = 1 << 26;

        public T[] Read<T>() where T : unmanaged
        {
            Span<byte> length = stackalloc byte[sizeof(int)];
            file.ReadExactly(length);
            int count = BitConverter.ToInt32(length);
            if (count is < 0 or > Most) throw new InvalidDataException($"it has {count} numbers");
            T[] numbers = GC.AllocateUninitializedArray<T>(count);
            file.ReadExactly(MemoryMarshal.AsBytes(numbers.AsSpan()));
            return numbers;
        }
    }
}
