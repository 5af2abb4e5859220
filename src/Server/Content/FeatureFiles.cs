namespace Dravo.Server.Content;

/// <summary>
/// What each feature lays down in a file of its own in content/server/features, put together. Two files that say the same
/// thing stop the start.
/// </summary>
internal sealed class FeatureFiles
{
    private readonly JsonTree _all = new();

    public FeatureFiles(string folder)
    {
        foreach (var file in Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal))
            Add(_all, JsonTree.Parse(File.ReadAllText(file)) ?? throw new InvalidDataException($"{file} is no JSON object"), file);
        _all.FreezeAll();
        Record = Part("record");
        Gifts = Part("gifts");
        Items = _all.GetStringList("items");
        Heroes = _all.GetStringList("heroes");
        TeamsOfMode = Part("teams").ToDictionary(static mode => mode.Key, static mode => Convert.ToInt32(mode.Value));
        ShortTexts = Part("short").ToDictionary(static amount => amount.Key, static amount => (string)amount.Value!);
        Regrowing = Part("regrows").Select(static amount => (amount.Key, (JsonTree)amount.Value!))
            .Select(static amount => new RegrowingAmount(amount.Key, amount.Item2.GetString("property", amount.Key), amount.Item2.GetInt("seconds"), amount.Item2.GetString("most"))).ToArray();
    }

    /// <summary>Parts of the record that every client looks for when it starts.</summary>
    public JsonTree Record { get; }

    /// <summary>Amounts, items (id and count in turn) and heroes that a new player has.</summary>
    public JsonTree Gifts { get; }
    public List<string> Items { get; }
    public List<string> Heroes { get; }

    /// <summary>How many teams a player can line up in a mode.</summary>
    public IReadOnlyDictionary<string, int> TeamsOfMode { get; }

    /// <summary>The text that tells that too little of an amount is there.</summary>
    public IReadOnlyDictionary<string, string> ShortTexts { get; }

    public IReadOnlyList<RegrowingAmount> Regrowing { get; }

    private JsonTree Part(string name) => _all.GetSubJsonTree(name) ?? JsonTree.Empty;

    private static void Add(JsonTree all, JsonTree more, string file)
    {
        foreach (var (key, value) in more)
        {
            if (!all.TryGetValue(key, out var known)) all[key] = value;
            else if (known is JsonTree tree && value is JsonTree other) Add(tree, other, file);
            else if (known is List<object?> list && value is List<object?> others) list.AddRange(others);
            else throw new InvalidDataException($"{file} says '{key}' once more");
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
