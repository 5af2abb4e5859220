namespace Dravo.Rules;

/// <summary>
/// The configuration tables of a folder. A table is a sub-folder whose files are read as one, so that every feature can
/// keep its rows in a file of its own.
/// </summary>
/// <param name="report">Gets each row that occurs twice, with both files; the first one counts.</param>
public sealed class TableFiles(string folder, Action<string> report)
{
    private readonly Dictionary<(string Table, string Row), string> _origins = [];

    public IEnumerable<string> Names => Directory.Exists(folder)
        ? Directory.EnumerateDirectories(folder).Select(d => Path.GetFileName(d)).Order(StringComparer.Ordinal)
        : [];

    public bool Has(string table) => Directory.Exists(Path.Combine(folder, table));

    public JsonTree Read(string table)
    {
        var all = new JsonTree();
        foreach (string file in Directory.EnumerateFiles(Path.Combine(folder, table), "*.json").Order(StringComparer.Ordinal))
        {
            JsonTree part = JsonFile.Read(file);
            foreach ((string id, object? row) in part)
            {
                if (_origins.TryGetValue((table, id), out string? first) && all.ContainsKey(id))
                {
                    report($"{file}: row {id} is also in {first}");
                    continue;
                }
                _origins[(table, id)] = file;
                all[id] = row;
            }
        }
        return all;
    }

    /// <summary>The file that a row of a table that was read came from.</summary>
    public string FileOf(string table, string row) => _origins.GetValueOrDefault((table, row), Path.Combine(folder, table));
}

/// <summary>The texts of a language: all files "name.en.json" of some folders, read as one.</summary>
public static class TextFiles
{
    public static JsonTree Read(string languageCode, Action<string> report, params IEnumerable<string> folders)
    {
        var all = new JsonTree();
        var origins = new Dictionary<string, string>();
        foreach (string folder in folders.Where(Directory.Exists))
            foreach (string file in Directory.EnumerateFiles(folder, $"*.{languageCode}.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
                foreach ((string key, object? text) in JsonFile.Read(file))
                {
                    if (origins.TryAdd(key, file)) all[key] = text;
                    else report($"{file}: text {key} is also in {origins[key]}");
                }
        return all;
    }
}

public static class JsonFile
{
    /// <summary>Throws with the file's name when it holds no JSON object.</summary>
    public static JsonTree Read(string file)
    {
        var tree = new JsonTree();
        try
        {
            tree.SetJsonString("file", File.ReadAllText(file));
        }
        catch (Exception e) when (e is not IOException)
        {
            throw new InvalidDataException($"{file}: {e.Message[..Math.Min(e.Message.Length, 200)]}");
        }
        return tree.GetSubJsonTree("file") ?? throw new InvalidDataException($"{file} holds no JSON object");
    }
}
