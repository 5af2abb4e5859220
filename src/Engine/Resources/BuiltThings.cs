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
    /// <param name="stays">False when something was wrong with what was built: it is built again next time.</param>
    public T Get<T>(string kind, string description, Func<T> build, Func<Reader, T> read, Action<Writer, T> write, Func<bool>? stays = null)
    {
        T thing = default!;
        if (Read(kind, description, file => thing = read(file))) return thing;
        thing = build();
        if (stays?.Invoke() != false) Keep(kind, description, file => write(file, thing));
        return thing;
    }

    public bool Has(string kind, string description) => File.Exists(PathOf(kind, description));

    /// <returns>False if there is none. A damaged file is no mistake: whoever wants the thing builds it again.</returns>
    public bool Read(string kind, string description, Action<Reader> read)
    {
        string path = PathOf(kind, description);
        try
        {
            if (!File.Exists(path)) return false;
            File.SetLastWriteTimeUtc(path, DateTime.UtcNow);
            using BriefMemory content = PackedFile.Read(path);
            read(new Reader(content));
            return true;
        }
        catch (Exception e) // a damaged file can say anything
        {
            Log.Warning($"{path} can't be read and is built again: {e.Message}");
            return false;
        }
    }

    /// <summary>Whoever waits for a thing doesn't wait for the disk, too: it is written later, so what it holds must not change any more.</summary>
    public void Keep(string kind, string description, Action<Writer> write)
    {
        string path = PathOf(kind, description);
        lock (_order) _saving = _saving.ContinueWith(_ => Save(path, write), TaskScheduler.Default);
    }

    private string PathOf(string kind, string description) =>
        Path.Combine(_folder, $"{kind}-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(description)).AsSpan(0, 16))}{Packed}");

    private static void Save(string path, Action<Writer> write)
    {
        string unfinished = Path.ChangeExtension(path, Environment.ProcessId + Packed);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!); // another version may have cleaned it away
            using (FileStream file = File.Create(unfinished))
            {
                PackedFile.Packer packer = new PackedFile.Packer(file);
                write(new Writer(packer));
                packer.Finish();
            }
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
            Directory.CreateDirectory(own).LastWriteTimeUtc = DateTime.UtcNow;
            // The folder may have been named by somebody who keeps other things there, too.
            DirectoryInfo[] versions = [.. new DirectoryInfo(folder).GetDirectories().Where(static version => Guid.TryParseExact(version.Name, "N", out _))
                .OrderByDescending(static version => version.LastWriteTimeUtc)];
            foreach (DirectoryInfo old in versions.Skip(KeptVersions)) old.Delete(recursive: true);
            long room = Room;
            foreach (FileInfo thing in versions.Take(KeptVersions).SelectMany(static version => version.GetFiles()).OrderByDescending(static thing => thing.LastWriteTimeUtc))
                if (thing.Extension != Packed || (room -= thing.Length) < 0) thing.Delete();
            Directory.SetLastWriteTimeUtc(own, DateTime.UtcNow); // the other version's has changed if something of it went
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{folder} can't be tidied up: {e.Message}");
        }
        return own;
    }

    public sealed class Writer
    {
        private readonly PackedFile.Packer _file;

        internal Writer(PackedFile.Packer file) => _file = file;

        public void Write<T>(ReadOnlySpan<T> numbers) where T : unmanaged
        {
            _file.Write(BitConverter.GetBytes(numbers.Length));
            _file.Write(MemoryMarshal.AsBytes(numbers));
        }
    }

    public sealed class Reader(BriefMemory file)
    {
        private int _at;

        public T[] Read<T>() where T : unmanaged => Look<T>().ToArray();

        /// <summary>Takes over the file's memory, so nothing can be read after it.</summary>
        public BriefMemory ReadLast()
        {
            int length = Look<byte>().Length;
            return file.Cut(_at - length, length);
        }

        /// <summary>The same without a copy, for as long as the file is being read.</summary>
        public ReadOnlySpan<T> Look<T>() where T : unmanaged
        {
            int bytes = BitConverter.ToInt32(file.Bytes[_at..]) * Marshal.SizeOf<T>();
            ReadOnlySpan<T> numbers = MemoryMarshal.Cast<byte, T>(file.Bytes.Slice(_at + sizeof(int), bytes));
            _at += sizeof(int) + bytes;
            return numbers;
        }
    }
}
