namespace Dravo.Engine.Style;

/// <summary>
/// What a hero or a monster looks like: the content of one file in people/.
/// Ids, colour names and most parts are those of the 3D figures.
/// </summary>
public sealed record PersonDescription
{
    public required string Id { get; init; }

    /// <summary>Proportions: "human", "imp", "brute" …; see <see cref="BodyPlan"/>.</summary>
    public string Plan { get; init; } = "human";

    /// <summary>A part like "face_soft" or "goblin_head"; null if the body brings its own.</summary>
    public string? Head { get; init; } = "face";

    public Mood Mood { get; init; }

    public string Body { get; init; } = "flesh";

    public string Outfit { get; init; } = "tunic";

    /// <summary>Colours that differ from the usual ones; see <see cref="PersonPalette"/>.</summary>
    public Dictionary<string, string> Palette { get; init; } = [];

    /// <summary>Names of parts, in any order.</summary>
    public string[] Parts { get; init; } = [];

    public string? MainHand { get; init; }

    public string? SecondHand { get; init; }
}
