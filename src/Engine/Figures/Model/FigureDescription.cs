namespace Dravo.Engine.Figures;

/// <summary>What a figure looks like: the content of one file in figures/.</summary>
public sealed record FigureDescription
{
    public required string Id { get; init; }

    /// <summary>"warrior", "tank", … for heroes; "monster", "boss" or "mount" for the others.</summary>
    public required string Role { get; init; }

    public string Plan { get; init; } = "human";

    /// <summary>Scale of the whole figure.</summary>
    public float Size { get; init; } = 1;

    /// <summary>Width of the body; the height stays.</summary>
    public float Bulk { get; init; } = 1;

    /// <summary>The part that makes the body: "flesh", "bones", "rocks", "wolf" …</summary>
    public string Body { get; init; } = "flesh";

    /// <summary>The part that makes the head: "face", "goblin_head" … Null if the body brings its own.</summary>
    public string? Head { get; init; } = "face";

    /// <summary>What the body is dressed in; see <see cref="Figures.Outfit"/>.</summary>
    public string Outfit { get; init; } = "tunic";

    public Dictionary<string, string> Palette { get; init; } = [];

    /// <summary>Names of parts, in any order; see <see cref="PartLibrary"/>.</summary>
    public string[] Parts { get; init; } = [];

    public string? MainHand { get; init; }

    public string? SecondHand { get; init; }

    /// <summary>Id of the mount this figure rides, if it has one.</summary>
    public string? Mount { get; init; }
}
