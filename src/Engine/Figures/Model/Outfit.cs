namespace Dravo.Engine.Figures;

/// <summary>Which palette colour covers which piece of the body. Null means bare skin.</summary>
public sealed record Outfit(string? Torso, string? Sleeves, string? Gloves, string? Legs, string? Boots)
{
    /// <summary>Parts that always come with this outfit.</summary>
    public string[] Parts { get; init; } = [];

    public bool HasCuffs { get; init; } = true;

    /// <summary>Legs under a long skirt are left out; only the boots show.</summary>
    public bool HidesLegs { get; init; }

    private static readonly Dictionary<string, Outfit> s_all = new()
    {
        ["tunic"] = new Outfit("main", "main", "leather", "pants", "leather") { Parts = ["vest", "skirt"] },
        ["shirt"] = new Outfit("second", "second", null, "pants", "leather") { Parts = ["vest"] },
        ["plate"] = new Outfit("metal", "metal", "metal", "pants", "metal") { Parts = ["breastplate"] },
        ["robe"] = new Outfit("main", "main", null, "pants", "leather")
        {
            Parts = ["long_skirt", "robe_front", "wide_sleeves"],
            HasCuffs = false,
            HidesLegs = true,
        },
        ["bare"] = new Outfit(null, null, "leather", "pants", "leather") { Parts = ["chest", "skirt"] },
        ["sleeveless"] = new Outfit("main", null, "leather", "pants", "leather") { Parts = ["skirt"] },
        ["loincloth"] = new Outfit(null, null, null, "pants", null) { Parts = ["skirt"], HasCuffs = false },
        ["none"] = new Outfit(null, null, null, null, null) { HasCuffs = false },
    };

    public static Outfit Find(string name)
    {
        return s_all.TryGetValue(name, out Outfit? outfit)
            ? outfit
            : throw new UnknownNameException("outfit", name, s_all.Keys);
    }
}
