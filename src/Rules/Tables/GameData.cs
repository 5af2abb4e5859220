using System.Security.Cryptography;
using System.Text;

namespace Dravo.Rules;

/// <summary>
/// The content folder, read strictly: every table whole from all its files (tables/item/weapons.json is a part of the
/// table "item"), and where each row stands.
/// </summary>
public sealed class GameData
{
    private const string Sprites = "Atlas";
    private const string PicturePage = "atlas/kit";

    private static readonly (string Folder, string Files)[] s_pictures = [("icons", "*.json"), ("portraits", "*.webp")];

    private readonly Dictionary<string, JsonTree> _tables = [];
    private readonly Dictionary<(string Table, string Row), string> _files = [];
    private readonly IncrementalHash _read = IncrementalHash.CreateHash(HashAlgorithmName.MD5);

    // Several servers, or checks, may ask at once.
    private readonly Lazy<string> _mark;
    private readonly Lazy<HashSet<string>> _texts;

    private GameData(string folder)
    {
        Folder = folder;
        _mark = new Lazy<string>(() => Convert.ToHexStringLower(_read.GetHashAndReset()));
        _texts = new Lazy<HashSet<string>>(() => [.. GameTexts.ReadEnglishOfTables(folder).Keys]);
        Tables = new GameTables(name => _tables.GetValueOrDefault(name));
    }

    /// <summary>The content folder, for checks that look for files.</summary>
    public string Folder { get; }

    public GameTables Tables { get; }

    public IEnumerable<string> TableNames => _tables.Keys;

    /// <summary>The keys of all texts that tables may name.</summary>
    public IReadOnlySet<string> Texts => _texts.Value;

    /// <summary>Another one for other tables: 32 hexadecimal digits.</summary>
    public string Mark => _mark.Value;

    /// <param name="folder">The content folder, with "tables" below it.</param>
    public static GameData Load(string folder)
    {
        GameData data = new GameData(folder);
        foreach (string table in Directory.GetDirectories(Path.Combine(folder, "tables")).Order(StringComparer.Ordinal)) data.LoadTable(table);
        return data;
    }

    /// <summary>One table by itself; none when there is no such folder.</summary>
    public static JsonTree? LoadTable(string folder, string name)
    {
        string table = Path.Combine(folder, "tables", name);
        if (!Directory.Exists(table)) return null;
        GameData data = new GameData(folder);
        data.LoadTable(table);
        return data._tables[name];
    }

    public string FileOf(string table, string row) => _files.GetValueOrDefault((table, row)) ?? $"tables/{table}";

    private void LoadTable(string folder)
    {
        string name = Path.GetFileName(folder);
        JsonTree table = new JsonTree();
        foreach (string file in Directory.GetFiles(folder, "*.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            string shortName = Path.GetRelativePath(Folder, file).Replace('\\', '/');
            byte[] text = File.ReadAllBytes(file);
            _read.AppendData([.. Encoding.UTF8.GetBytes(shortName), .. text]);
            JsonTree read = WrittenFile.Read(text, shortName);
            foreach (string row in read.Keys)
                if (!_files.TryAdd((name, row), shortName)) throw new GameDataException($"{shortName}: row {row} stands in {_files[(name, row)]} too");
            table.Replace(read);
        }
        if (name == Sprites) AddPictures(table);
        _tables[name] = TableClasses.Apply(name, table).FreezeAll();
    }

    /// <summary>Every icon and face of the content is a sprite by its file's name, without a row that somebody has to write.</summary>
    private void AddPictures(JsonTree table)
    {
        foreach ((string name, string files) in s_pictures)
        {
            string folder = Path.Combine(Folder, name);
            if (!Directory.Exists(folder)) continue;
            foreach (string file in Directory.GetFiles(folder, files).Order(StringComparer.Ordinal))
            {
                string picture = Path.GetFileNameWithoutExtension(file);
                _read.AppendData(Encoding.UTF8.GetBytes(picture));
                table.SetString(picture, PicturePage);
            }
        }
    }
}
