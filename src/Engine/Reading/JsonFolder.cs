using System.Collections.Concurrent;

namespace Dravo.Engine.Reading;

/// <summary>
/// One folder of JSON files of the same kind, each read when it is first asked for. The file's name is the name everybody uses.
/// </summary>
public sealed class JsonFolder<T>(string folder)
{
    private readonly ConcurrentDictionary<string, T> _known = new();
    private readonly HashSet<string> _names =
        [.. Directory.GetFiles(folder, "*.json").Select(path => Path.GetFileNameWithoutExtension(path)!)];

    public IEnumerable<string> Names => _names.Order(StringComparer.Ordinal);

    public bool Has(string name) => _names.Contains(name);

    public string PathOf(string name) => Path.Combine(folder, name + ".json");

    public T Find(string name)
    {
        if (!Has(name)) throw new UnknownNameException(Path.GetFileName(folder).TrimEnd('s'), name);
        return _known.GetOrAdd(name, n => JsonFile.Read<T>(PathOf(n)));
    }
}
