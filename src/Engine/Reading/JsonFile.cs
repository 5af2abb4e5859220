using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dravo.Engine.Reading;

/// <summary>Reads strict JSON: what is misspelt stops with file and line instead of being ignored.</summary>
public static class JsonFile
{
    private static readonly JsonSerializerOptions s_options = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        AllowOutOfOrderMetadataProperties = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters =
        {
            new Vector2Converter(), new Vector3Converter(), new BetweenConverter(), new CurveConverter(),
            new GradientConverter(), new JsonStringEnumConverter(JsonNamingPolicy.CamelCase),
        },
    };

    public static T Read<T>(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(path), s_options)
                ?? throw new ContentException("the file is empty");
        }
        catch (JsonException e)
        {
            // The reader ends its sentence with a line number of its own, which counts from 0.
            throw new ContentException($"{ShortName(path)} line {e.LineNumber + 1}: {e.Message.Split(" | LineNumber: ")[0]}", e);
        }
        catch (Exception e) when (e is ContentException or FormatException)
        {
            throw Locate(e, path);
        }
    }

    /// <summary>Reads all files of a folder; the name of a file without its ending is the key.</summary>
    public static SortedDictionary<string, T> ReadFolder<T>(string folder) => new(
        Directory.GetFiles(folder, "*.json").ToDictionary(static path => Path.GetFileNameWithoutExtension(path), Read<T>), StringComparer.Ordinal);

    /// <summary>Reads a value that another description has kept unread.</summary>
    public static object? Convert(JsonElement value, Type type) => value.Deserialize(type, s_options);

    /// <summary>Adds the file to a mistake that was found after reading, and the line if the mistake names a word.</summary>
    public static ContentException Locate(Exception mistake, string path)
    {
        int line = mistake is UnknownNameException unknown ? FindLine(path, unknown.Name) : 0;
        return new ContentException($"{ShortName(path)}{(line > 0 ? $" line {line}" : "")}: {mistake.Message}", mistake);
    }

    private static int FindLine(string path, string word)
    {
        string[] lines = File.ReadAllLines(path);
        int found = Array.FindIndex(lines, l => l.Contains('"' + word + '"', StringComparison.Ordinal));
        // "torso.move" is written as one word but named by its first half.
        return 1 + (found >= 0 ? found : Array.FindIndex(lines, l => l.Contains('"' + word, StringComparison.Ordinal)));
    }

    private static string ShortName(string path) => Path.GetRelativePath(ContentFolder.Path, path);
}

/// <summary>A description is wrong.</summary>
public class ContentException(string message, Exception? cause = null) : Exception(message, cause);

/// <summary>A description uses a name that there isn't.</summary>
public sealed class UnknownNameException(string kind, string name) : ContentException($"there is no {kind} '{name}'")
{
    public string Name { get; } = name;
}
