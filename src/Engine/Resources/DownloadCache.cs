using System.Security.Cryptography;
using System.Text;
using Dravo.Engine.Net;

namespace Dravo.Engine;

/// <summary>
/// Keeps downloaded files on the device, each by its address and version. File names are digests of both, so nothing
/// from outside decides where a file goes. Each begins with a digest of its content, so one that was damaged on the disk
/// counts as missing. Without a folder it lasts as long as the program.
/// </summary>
public sealed class DownloadCache(string? folder = null)
{
    /// <summary>Files that nobody needs now but are kept, so that going back and forth between two servers costs nothing.</summary>
    private const int KeptOthers = 8;

    private readonly Dictionary<string, byte[]> _memory = [];

    public bool Holds(string url, string version = "") =>
        folder is null ? _memory.ContainsKey(Key(url, version)) : File.Exists(FileOf(url, version));

    /// <summary>From the device when it is there, else from the network, and kept.</summary>
    public Download Fetch(string url, string version = "") => new(this, url, version);

    internal byte[]? Read(string url, string version)
    {
        if (folder is null) return _memory.GetValueOrDefault(Key(url, version));
        try
        {
            return File.Exists(FileOf(url, version)) ? Unpack(File.ReadAllBytes(FileOf(url, version))) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    internal void Keep(string url, string version, byte[] bytes)
    {
        if (folder is null)
        {
            _memory[Key(url, version)] = bytes;
            return;
        }
        try
        {
            PrivateFile.Write(FileOf(url, version), [.. SHA256.HashData(bytes), .. bytes]);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"a download can't be kept: {e.Message}");
        }
    }

    /// <summary>Drops a file that turned out to be damaged, so that the next try loads it again.</summary>
    public void Forget(string url, string version = "")
    {
        if (folder is null) _memory.Remove(Key(url, version));
        else File.Delete(FileOf(url, version));
    }

    /// <summary>Drops what nobody needs now. Each update brings other files, and so does each start of a server on another port.</summary>
    public void KeepOnly(IEnumerable<(string Url, string Version)> needed)
    {
        if (folder is null || !Directory.Exists(folder)) return;
        HashSet<string> names = needed.Select(file => Key(file.Url, file.Version)).ToHashSet();
        try
        {
            foreach (FileInfo old in new DirectoryInfo(folder).GetFiles().Where(file => !names.Contains(file.Name)).OrderByDescending(static file => file.LastWriteTimeUtc).Skip(KeptOthers))
                old.Delete();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"an old download can't be dropped: {e.Message}");
        }
    }

    private static byte[]? Unpack(ReadOnlySpan<byte> file)
    {
        if (file.Length < SHA256.HashSizeInBytes) return null;
        ReadOnlySpan<byte> content = file[SHA256.HashSizeInBytes..];
        return SHA256.HashData(content).AsSpan().SequenceEqual(file[..SHA256.HashSizeInBytes]) ? content.ToArray() : null;
    }

    private static string Key(string url, string version) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(url + "\n" + version)));

    private string FileOf(string url, string version) => Path.Combine(folder!, Key(url, version));
}

/// <summary>A file on its way from the cache or the network. Yield it from a routine to wait for it.</summary>
public sealed class Download : IAsyncOperation
{
    private readonly DownloadCache _cache;
    private readonly string _url;
    private readonly string _version;
    private bool _isKept;

    internal Download(DownloadCache cache, string url, string version)
    {
        (_cache, _url, _version) = (cache, url, version);
        if (cache.Read(url, version) is { } kept) (IsFromCache, Bytes) = (true, kept);
        else Request = Http.Get(url);
    }

    public bool IsFromCache { get; }

    /// <summary>None when the file was on the device.</summary>
    public HttpOperation? Request { get; }

    public bool IsOutside => Request is not null;

    public byte[] Bytes { get; private set; } = [];

    public bool IsSuccess => IsFromCache || Request!.IsSuccess;

    public float Progress => IsDone ? 1 : Request!.Total > 0 ? (float)Request.Received / Request.Total : 0;

    /// <summary>What went wrong, "" when nothing has.</summary>
    public string Error => IsSuccess || !IsDone ? "" : Request!.End switch
    {
        HttpEnd.Finished => $"HTTP {Request.StatusCode} {Request.StatusMessage}",
        _ => Request.Exception?.Message ?? Request.End.ToString(),
    };

    public bool IsDone
    {
        get
        {
            if (Request is null || _isKept) return true;
            if (!Request.IsDone) return false;
            _isKept = true;
            if (!Request.IsSuccess) return true;
            Bytes = Request.Bytes;
            _cache.Keep(_url, _version, Bytes);
            return true;
        }
    }
}
