using System.Text.Json;
using System.Text.Json.Serialization;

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

/// <summary>Reads descriptions and parts. A typing mistake stops with the name of the file.</summary>
public static class PeopleFiles
{
    private static readonly JsonSerializerOptions s_options = new(JsonSerializerDefaults.Web)
    {
        Converters = { new JsonStringEnumConverter(JsonNamingPolicy.CamelCase) },
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    public static IReadOnlyList<PersonDescription> ReadPeople(string folder)
    {
        return [.. Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal).Select(Read<PersonDescription>)];
    }

    public static Dictionary<string, PartLayer[]> ReadParts(string folder)
    {
        return Directory.GetFiles(folder, "*.json")
            .SelectMany(Read<Dictionary<string, PartLayer[]>>)
            .ToDictionary(part => part.Key, part => part.Value);
    }

    private static T Read<T>(string file)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(file), s_options)!;
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{file}: {exception.Message}", exception);
        }
    }
}
