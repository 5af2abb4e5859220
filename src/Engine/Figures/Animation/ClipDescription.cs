using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dravo.Engine.Figures;

/// <summary>The content of one file in clips/.</summary>
public sealed record ClipDescription
{
    public required float Length { get; init; }

    public bool Loop { get; init; }

    public float Fade { get; init; } = 0.12f;

    public float GroundSpeed { get; init; }

    /// <summary>Moments that skills are timed by, like "hit", in seconds.</summary>
    public Dictionary<string, float> Events { get; init; } = [];

    public required ClipKey[] Keys { get; init; }
}

/// <summary>
/// The bones that are set at one moment: "torso" turns, "hips.move" moves, "hips.scale" stretches.
/// Bones that are not named have no key here; their curve just passes through.
/// </summary>
public sealed record ClipKey
{
    public float Time { get; init; }

    /// <summary>Start from this shared pose. Everything it does not name is at rest.</summary>
    public string? Pose { get; init; }

    [JsonExtensionData]
    public Dictionary<string, JsonElement> Bones { get; init; } = [];

    public IEnumerable<(Channel Channel, Vector3 Value)> ReadChannels()
    {
        return Bones.Select(entry => (ParseChannel(entry.Key), ParseVector(entry.Key, entry.Value)));
    }

    private static Channel ParseChannel(string name)
    {
        string[] words = name.Split('.');
        if (!Enum.TryParse(words[0], ignoreCase: true, out Bone bone))
        {
            throw new UnknownNameException("bone", words[0]);
        }
        ChannelKind kind = words.Length == 1 ? ChannelKind.Turn : Enum.Parse<ChannelKind>(words[1], ignoreCase: true);
        return new Channel(bone, kind);
    }

    private static Vector3 ParseVector(string name, JsonElement value)
    {
        if (value.ValueKind != JsonValueKind.Array || value.GetArrayLength() != 3)
        {
            throw new ContentException($"'{name}' needs three numbers.");
        }
        return new Vector3(value[0].GetSingle(), value[1].GetSingle(), value[2].GetSingle());
    }
}
