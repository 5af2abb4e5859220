using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Dravo.Rules;

/// <summary>A broken file of game data, told by file and place.</summary>
public sealed class GameDataException(string message) : Exception(message);

/// <summary>
/// The content folder, read strictly: every table whole from all its files (tables/item/weapons.json is a part of the
/// table "item"), and where each row stands. Members "_comment" are left out.
/// </summary>
public sealed class GameData
{
    private const string Comment = "_comment";
    private const string Sprites = "Atlas";
    private const string PicturePage = "atlas/kit";

    private static readonly (string Folder, string Files)[] s_pictures = [("icons", "*.json"), ("portraits", "*.webp")];

    private readonly Dictionary<string, JsonTree> _tables = [];
    private readonly Dictionary<(string Table, string Row), string> _files = [];
    private readonly IncrementalHash _read = IncrementalHash.CreateHash(HashAlgorithmName.MD5);

    private readonly Lazy<string> _mark; // several servers may ask at once

    private GameData(string folder)
    {
        Folder = folder;
        _mark = new Lazy<string>(() => Convert.ToHexStringLower(_read.GetHashAndReset()));
        Tables = new GameTables(name => _tables.GetValueOrDefault(name));
    }

    /// <summary>The content folder, for checks that look for files.</summary>
    public string Folder { get; }

    public GameTables Tables { get; }

    public IEnumerable<string> TableNames => _tables.Keys;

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
            foreach (string row in RowsOf(text, shortName))
            {
                if (_files.TryAdd((name, row), shortName)) continue;
                string other = _files[(name, row)];
                throw new GameDataException(other == shortName ? $"{shortName}: row {row} occurs twice" : $"{shortName}: row {row} stands in {other} too");
            }
            JsonTree read = JsonTree.Parse(text)!;
            read.Remove(Comment);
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

    /// <summary>Reads the row ids with a strict reader: the document tree would take the last of two rows in silence.</summary>
    private static List<string> RowsOf(byte[] text, string file)
    {
        List<string> rows = new List<string>();
        try
        {
            ReadOnlySpan<byte> json = text;
            if (json.StartsWith(Encoding.UTF8.Preamble)) json = json[3..];
            Utf8JsonReader reader = new Utf8JsonReader(json);
            if (!reader.Read() || reader.TokenType != JsonTokenType.StartObject) throw new JsonException("not an object of rows");
            while (reader.Read())
            {
                if (reader.TokenType != JsonTokenType.PropertyName) continue;
                if (!reader.ValueTextEquals(Comment)) rows.Add(reader.GetString()!);
                reader.Skip();
            }
            return rows;
        }
        catch (JsonException e)
        {
            throw new GameDataException($"{file} line {(e.LineNumber ?? 0) + 1}: {e.Message}");
        }
    }
}
