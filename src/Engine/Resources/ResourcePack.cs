using System.IO.Compression;
using System.Text;

namespace Dravo.Engine;

/// <summary>
/// A zip archive held in memory, whose entries are found by their names without folder and extension. Nothing of it is
/// ever written to disk by its own paths. Opening throws <see cref="InvalidDataException"/> on a damaged one.
/// </summary>
public sealed class ResourcePack
{
    /// <summary>No text of ours comes near it; more is a damaged or hostile archive.</summary>
    private const long LargestEntry = 256 << 20;

    private readonly Dictionary<string, ZipArchiveEntry> _entries = [];

    public ResourcePack(byte[] bytes)
    {
        ZipArchive archive = new ZipArchive(new MemoryStream(bytes, writable: false), ZipArchiveMode.Read);
        foreach (ZipArchiveEntry entry in archive.Entries)
            if (entry.Name.Length > 0 && !_entries.TryAdd(BaseName(entry.FullName), entry))
                throw new InvalidDataException($"two entries are named {BaseName(entry.FullName)}");
    }

    public IReadOnlyCollection<string> Names => _entries.Keys;

    /// <summary>The text after the last slash, cut before its last dot.</summary>
    public static string BaseName(string path)
    {
        int start = path.LastIndexOfAny(['/', '\\']) + 1;
        int dot = path.LastIndexOf('.');
        return dot >= start ? path[start..dot] : path[start..];
    }

    /// <summary>The whole entry as UTF-8, without a byte-order mark; none when there is no such entry.</summary>
    public string? ReadText(string path)
    {
        if (!_entries.TryGetValue(BaseName(path), out ZipArchiveEntry? entry)) return null;
        if (entry.Length > LargestEntry) throw new InvalidDataException($"{entry.FullName} would be {entry.Length >> 20} MB long");
        using StreamReader reader = new StreamReader(entry.Open(), Encoding.UTF8, detectEncodingFromByteOrderMarks: true);
        return reader.ReadToEnd();
    }
}
