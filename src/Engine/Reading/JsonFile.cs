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
        RespectRequiredConstructorParameters = true,
        RespectNullableAnnotations = true,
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
            throw new ContentException($"{ShortName(path)} line {e.LineNumber + 1}: {Plain(e.Message.Split(" | LineNumber: ")[0])}", e) { IsLocated = true };
        }
        catch (Exception e) // a colour that is too short stumbles in its own way
        {
            throw Locate(e, path);
        }
    }

    /// <summary>Reads what the game can do without: a file with a mistake counts as empty.</summary>
    /// <param name="told">Hears of the mistake; without it, it is an error.</param>
    public static T Read<T>(string path, Action<string>? told) where T : new()
    {
        try
        {
            return Read<T>(path);
        }
        catch (ContentException mistake) when (told is not null)
        {
            told(mistake.Message);
            return new T();
        }
    }

    /// <summary>Reads all files of a folder; the name of a file without its ending is the key.</summary>
    /// <param name="told">Hears of files with mistakes, which are left out; without it the first one is an error.</param>
    public static SortedDictionary<string, T> ReadFolder<T>(string folder, Action<string>? told = null)
    {
        SortedDictionary<string, T> all = new SortedDictionary<string, T>(StringComparer.Ordinal);
        foreach (string path in Directory.GetFiles(folder, "*.json"))
        {
            try
            {
                all.Add(Path.GetFileNameWithoutExtension(path), Read<T>(path));
            }
            catch (ContentException mistake) when (told is not null)
            {
                told(mistake.Message);
            }
        }
        return all;
    }

    /// <summary>Reads a value that another description has kept unread.</summary>
    public static object? Convert(JsonElement value, Type type) => value.Deserialize(type, s_options);

    /// <summary>Adds the file to a mistake that was found after reading, and the line if the mistake names a word.</summary>
    public static ContentException Locate(Exception mistake, string path)
    {
        if (mistake is ContentException { IsLocated: true } known) return known;
        int line = mistake is UnknownNameException unknown ? FindLine(path, unknown.Name) : 0;
        return new ContentException($"{ShortName(path)}{(line > 0 ? $" line {line}" : "")}: {mistake.Message}", mistake) { IsLocated = true };
    }

    /// <summary>Whoever has misspelt a word need not know classes.</summary>
    private static string Plain(string message) =>
        message.IndexOf(" could not be mapped to any .NET member", StringComparison.Ordinal) is > 0 and var end
            ? $"there is no property {message[message.IndexOf('\'')..end]}" : message;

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
public class ContentException(string message, Exception? cause = null) : Exception(message, cause)
{
    /// <summary>The message names the file.</summary>
    public bool IsLocated { get; init; }
}

/// <summary>A description uses a name that there isn't.</summary>
/// <param name="known">All that there are, where they are few enough to be read.</param>
public sealed class UnknownNameException(string kind, string name, IEnumerable<string>? known = null)
    : ContentException($"there is no {kind} '{name}'{(known is null ? "" : $"; there are {string.Join(", ", known.Order())}")}")
{
    public string Name { get; } = name;
}
