namespace Dravo.Server.Content;

/// <summary>What each feature lays down in a file of its own in content/server/features, put together.</summary>
internal sealed class FeatureFiles
{
    private readonly FeatureFileRow _all;

    /// <param name="files">Each by its name.</param>
    public FeatureFiles(IReadOnlyDictionary<string, JsonTree> files)
    {
        _all = Together(files).FreezeAll().As<FeatureFileRow>();
        TeamsOfMode = Part(_all.Teams, static (modes, mode) => modes.GetInt(mode));
        ShortTexts = Part(_all.Short, static (amounts, amount) => amounts.GetString(amount));
        Regrowing = Part(_all.Regrows, static (amounts, amount) => amounts.GetSubJsonTree(amount)!.As<RegrowingRow>())
            .Select(static one => new RegrowingAmount(one.Key, one.Value.Property is { Length: > 0 } property ? property : one.Key, one.Value.Seconds, one.Value.Most)).ToArray();
    }

    /// <summary>Parts of the record that every client looks for when it starts.</summary>
    public JsonTree Record => _all.Record ?? JsonTree.Empty;

    /// <summary>Amounts, items (id and count in turn) and heroes that a new player has.</summary>
    public JsonTree Gifts => _all.Gifts ?? JsonTree.Empty;
    public List<string> Items => _all.Items;
    public List<string> Heroes => _all.Heroes;

    /// <summary>How many teams a player can line up in a mode.</summary>
    public IReadOnlyDictionary<string, int> TeamsOfMode { get; }

    /// <summary>The text that tells that too little of an amount is there.</summary>
    public IReadOnlyDictionary<string, string> ShortTexts { get; }

    public IReadOnlyList<RegrowingAmount> Regrowing { get; }

    private static Dictionary<string, T> Part<T>(JsonTree? part, Func<JsonTree, string, T> read) => part?.Keys.ToDictionary(static name => name, name => read(part, name)) ?? [];

    /// <summary>Trees grow together, and so do lists; anything else is said once.</summary>
    public static JsonTree Together(IReadOnlyDictionary<string, JsonTree> files)
    {
        JsonTree all = new JsonTree();
        foreach ((string name, JsonTree file) in files) Add(all, file.Clone(), name);
        return all;
    }

    private static void Add(JsonTree all, JsonTree more, string file)
    {
        foreach ((string key, object? value) in more)
        {
            if (!all.TryGetValue(key, out object? known)) all[key] = value;
            else if (known is JsonTree tree && value is JsonTree other) Add(tree, other, file);
            else if (all.IsArray(key) && more.IsArray(key)) all[key] = all.GetStringList(key).Concat(more.GetStringList(key)).ToList();
            else throw new GameDataException($"server/{file} says '{key}' once more");
        }
    }
}

/// <summary>
/// An amount that grows back by one in so many seconds, up to what the named column of the player's level says, or his record.
/// </summary>
/// <param name="Property">Where it lies in the record.</param>
internal sealed record RegrowingAmount(string Name, string Property, int Seconds, string Most)
{
    public const string Root = "property_cd";

    /// <summary>Where the record says how far it has grown. Nearly every request reads there, so the paths are made once.</summary>
    public string State { get; } = $"{Root}.{Name}";
    public string MaxValue { get; } = $"{Root}.{Name}.max_value";
    public string FullState { get; } = $"{Root}.{Name}.full_state";
    public string RestoreTime { get; } = $"{Root}.{Name}.restore_time";
}
