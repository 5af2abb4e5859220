using System.Collections.Concurrent;
using Dravo.Rules;

namespace Dravo.Server;

/// <summary>The configuration tables. A table is a folder whose files are read as one, or a single file.</summary>
internal sealed class GameTables(string folder)
{
    private readonly ConcurrentDictionary<string, JsonTree> _tables = new();

    /// <summary>Names of all tables.</summary>
    public IEnumerable<string> Names => !Directory.Exists(folder) ? [] :
        Directory.EnumerateFileSystemEntries(folder).Select(Path.GetFileNameWithoutExtension).OfType<string>().Distinct().Order(StringComparer.Ordinal);

    /// <summary>A whole table; an empty one when it doesn't exist.</summary>
    public JsonTree Table(string name) => _tables.GetOrAdd(name, Read);

    public JsonTree? Row(string table, string id) => Table(table).TryGetValue(id, out var row) ? row as JsonTree : null;

    public JsonTree? Row(string table, int id) => Row(table, id.ToString());

    /// <summary>A row that the rules can't do without.</summary>
    public JsonTree Need(string table, string id) =>
        Row(table, id) ?? throw new InvalidDataException($"table '{table}' has no row '{id}'");

    public int Misc(string name, int otherwise = 0) => Table("misc").GetInt(name, otherwise);

    private JsonTree Read(string name)
    {
        var table = new JsonTree();
        foreach (var file in FilesOf(name))
        {
            var rows = JsonTree.Parse(File.ReadAllText(file)) ?? throw new InvalidDataException($"{file} is no JSON object");
            foreach (var (id, row) in rows)
            {
                if (table.ContainsKey(id)) throw new InvalidDataException($"{file}: row '{id}' occurs twice in table '{name}'");
                table[id] = row;
            }
        }
        return table.FreezeAll();
    }

    private IEnumerable<string> FilesOf(string name)
    {
        var single = Path.Combine(folder, name + ".json");
        if (File.Exists(single)) yield return single;
        var several = Path.Combine(folder, name);
        if (!Directory.Exists(several)) yield break;
        foreach (var file in Directory.EnumerateFiles(several, "*.json").Order(StringComparer.Ordinal)) yield return file;
    }
}
