namespace Dravo.Engine.Style;

/// <summary>
/// The table of sprite names. A name that ends with "*" stands for all that begin so; a "*" in its target is replaced
/// by the rest of the name. The longest beginning wins.
/// </summary>
public sealed class SpriteNames
{
    private readonly Dictionary<string, string> _exact = [];
    private readonly List<(string Start, string Target)> _families = [];

    public SpriteNames(IEnumerable<KeyValuePair<string, string>> entries)
    {
        foreach ((string name, string target) in entries)
        {
            if (name.EndsWith('*'))
            {
                _families.Add((name[..^1], target));
            }
            else
            {
                _exact.Add(name, target);
            }
        }
        _families.Sort((one, other) => other.Start.Length - one.Start.Length);
    }

    public IEnumerable<string> All => _exact.Keys;

    /// <summary>Sections of the file only keep it readable.</summary>
    public static SpriteNames Read(string file)
    {
        return new SpriteNames(JsonFile.Read<Dictionary<string, Dictionary<string, string>>>(file).Values.SelectMany(section => section));
    }

    public string? Find(string name)
    {
        if (_exact.TryGetValue(name, out string? target))
        {
            return target;
        }
        foreach ((string start, string family) in _families)
        {
            if (name.StartsWith(start, StringComparison.Ordinal))
            {
                return family.Replace("*", name[start.Length..]);
            }
        }
        return null;
    }
}
