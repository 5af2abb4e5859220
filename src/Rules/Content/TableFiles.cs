namespace Dravo.Rules;

/// <summary>
/// The configuration tables of a folder. A table is a sub-folder whose files are read as one, so that every feature can
/// keep its rows in a file of its own. A row that occurs twice is an error that names both files.
/// </summary>
public sealed class TableFiles(string folder)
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
                if (all.ContainsKey(id)) throw new InvalidDataException($"{file}: row {id} is also in {_origins[(table, id)]}");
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
    public static JsonTree Read(string languageCode, params IEnumerable<string> folders)
    {
        var all = new JsonTree();
        var origins = new Dictionary<string, string>();
        foreach (string folder in folders.Where(Directory.Exists))
            foreach (string file in Directory.EnumerateFiles(folder, $"*.{languageCode}.json", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
                foreach ((string key, object? text) in JsonFile.Read(file))
                {
                    if (origins.TryAdd(key, file)) all[key] = text;
                    // One clash must not take all other texts away from the player.
                    else if (!Equals(text, all[key])) RulesHost.LogError($"{file}: text {key} is also in {origins[key]}");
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
