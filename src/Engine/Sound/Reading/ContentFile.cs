using System.Text.Json;

namespace Dravo.Engine.Sound.Reading;

/// <summary>Reads strict JSON: an unknown name stops with file and line instead of being ignored.</summary>
public static class ContentFile
{
    private static readonly JsonSerializerOptions s_options = new(JsonSerializerDefaults.Web)
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = System.Text.Json.Serialization.JsonUnmappedMemberHandling.Disallow,
    };

    public static T Read<T>(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(path), s_options)
                ?? throw new InvalidDataException("The file is empty.");
        }
        catch (Exception mistake) when (mistake is JsonException or InvalidDataException)
        {
            throw new InvalidDataException($"{Path.GetFileName(path)}: {mistake.Message}", mistake);
        }
    }

    /// <summary>Reads all files of a folder; the name of a file without its ending is the key.</summary>
    public static SortedDictionary<string, T> ReadFolder<T>(string folder)
    {
        SortedDictionary<string, T> found = new SortedDictionary<string, T>(StringComparer.Ordinal);
        foreach (string path in Directory.GetFiles(folder, "*.json"))
        {
            found.Add(Path.GetFileNameWithoutExtension(path), Read<T>(path));
        }
        return found;
    }
}
