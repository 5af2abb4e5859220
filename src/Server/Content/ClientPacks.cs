using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Dravo.Server.Content;

/// <summary>
/// The packs that clients download, and the manifest that names them. A pack is a zip of texts; its file name holds a
/// digest of what is in it, so that a client may keep it for ever under its address.
/// </summary>
internal sealed class ClientPacks
{
    private const string Tables = "script";

    private readonly Dictionary<string, byte[]> _files = [];
    private readonly HashSet<string> _hashes = [];
    private readonly JsonTree _index = new();
    private readonly JsonTree _bundles = new();

    /// <param name="english">All texts, for a pack of each language; none for clients that have them.</param>
    public ClientPacks(GameData data, JsonTree? english)
    {
        Add(Tables, data.TableNames.Select(name => (name, data.Tables.Table(name).ToString())), data.Mark);
        if (english is not null) AddLanguages(english, data.Folder);
        Manifest = $"{{\"index\":{_index},\"bundles\":{_bundles}}}";
    }

    public string Manifest { get; }

    public byte[]? Find(string file) => _files.GetValueOrDefault(file);

    public bool Holds(string hash) => _hashes.Contains(hash);

    /// <summary>One after the other: whoever plays meanwhile needs the other cores. By then whoever runs the server may have half a file on the disk.</summary>
    private void AddLanguages(JsonTree english, string folder)
    {
        foreach (Language language in Languages.All.Where(static language => language.IsSupported))
            Add(language.Name, [(language.Name, GameTexts.Translate(english.Clone(), folder, language.Code, static _ => { }).ToString())]);
    }

    /// <param name="mark">Another one for other content; null reckons one.</param>
    private void Add(string pack, IEnumerable<(string Name, string Text)> entries, string? mark = null)
    {
        using MemoryStream memory = new MemoryStream();
        using (ZipArchive zip = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
            foreach ((string name, string text) in entries)
            {
                Write(zip, name, text);
                _index[name] = pack;
            }

        byte[] bytes = memory.ToArray();
        string hash = mark ?? Convert.ToHexStringLower(MD5.HashData(bytes));
        string file = $"{pack}-{hash[..8]}.zip";
        _files.Add(file, bytes);
        _hashes.Add(hash);
        _bundles[pack] = Trees.Of(("name", pack), ("file", file), ("hash", hash), ("size", bytes.Length), ("deps_bundle", new List<string>()));
    }

    private static void Write(ZipArchive zip, string name, string text)
    {
        ZipArchiveEntry entry = zip.CreateEntry(name + ".json", CompressionLevel.Fastest);
        // A fixed time, so that the same content always gives the same digest.
        entry.LastWriteTime = new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
        using Stream stream = entry.Open();
        stream.Write(Encoding.UTF8.GetBytes(text));
    }
}
