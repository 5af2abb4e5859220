using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dravo.Engine.Reading;

/// <summary>
/// One folder of JSON files of the same kind. The file name is the name everybody uses.
/// Mistakes stop with a message that names the file.
/// </summary>
public sealed class JsonFolder<T>(string folder)
{
    private static readonly JsonSerializerOptions Options = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        AllowOutOfOrderMetadataProperties = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow, // a typing mistake must not pass silently
        Converters =
        {
            new Vector2Converter(), new Vector3Converter(), new BetweenConverter(), new CurveConverter(),
            new GradientConverter(), new JsonStringEnumConverter(JsonNamingPolicy.CamelCase),
        },
    };

    private readonly Dictionary<string, T> known = [];

    public IReadOnlyList<string> Names { get; } = Directory.GetFiles(folder, "*.json")
        .Select(path => Path.GetFileNameWithoutExtension(path))
        .Order(StringComparer.Ordinal)
        .ToArray();

    public T Find(string name)
    {
        if (!known.TryGetValue(name, out T? content))
        {
            content = Read(name);
            known.Add(name, content);
        }
        return content;
    }

    private T Read(string name)
    {
        if (!Names.Contains(name))
        {
            throw new InvalidDataException($"There is no '{name}' in {Path.GetFileName(folder)}/.");
        }
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(Path.Combine(folder, name + ".json")), Options)
                ?? throw new InvalidDataException($"{name}.json is empty.");
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{name}.json, line {exception.LineNumber + 1}: {exception.Message}", exception);
        }
        catch (FormatException exception)
        {
            throw new InvalidDataException($"{name}.json: {exception.Message}", exception);
        }
    }
}
