using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dravo.Engine.Sound.Reading;

/// <summary>
/// A value that may change while a sound plays. In a file it is a number, a note like "A4",
/// or a list of points: [[0, 880], [0.1, 440]] means 880 at the start and 440 after 0.1 seconds.
/// </summary>
[JsonConverter(typeof(CurveConverter))]
public sealed class Curve(float[] times, float[] values)
{
    public static Curve Constant(float value) => new([0], [value]);

    /// <summary>Moves between the points in straight lines. Right for volumes.</summary>
    public float At(double time)
    {
        (int from, float share) = Locate(time);
        return share == 0 ? values[from] : values[from] + (values[from + 1] - values[from]) * share;
    }

    /// <summary>Moves between the points in equal ratios, as the ear hears pitch.</summary>
    public float GlideAt(double time)
    {
        (int from, float share) = Locate(time);
        return share == 0 ? values[from] : values[from] * MathF.Pow(values[from + 1] / values[from], share);
    }

    private (int From, float Share) Locate(double time)
    {
        int next = 0;
        while (next < times.Length && times[next] <= time)
        {
            next++;
        }
        if (next == 0)
        {
            return (0, 0);
        }
        if (next == times.Length)
        {
            return (next - 1, 0);
        }
        float span = times[next] - times[next - 1];
        return (next - 1, (float)(time - times[next - 1]) / span);
    }
}

public sealed class CurveConverter : JsonConverter<Curve>
{
    public override Curve Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        using JsonDocument document = JsonDocument.ParseValue(ref reader);
        JsonElement root = document.RootElement;
        if (root.ValueKind != JsonValueKind.Array)
        {
            return Curve.Constant(ReadValue(root));
        }
        JsonElement[] points = root.EnumerateArray().ToArray();
        if (points.Length == 0 || points.Any(point => point.ValueKind != JsonValueKind.Array || point.GetArrayLength() != 2))
        {
            throw new InvalidDataException("A curve is a list of points: [[seconds, value], ...].");
        }
        float[] times = points.Select(point => point[0].GetSingle()).ToArray();
        float[] values = points.Select(point => ReadValue(point[1])).ToArray();
        return new Curve(times, values);
    }

    public override void Write(Utf8JsonWriter writer, Curve value, JsonSerializerOptions options)
    {
        throw new NotSupportedException("Sounds are only read.");
    }

    private static float ReadValue(JsonElement value)
    {
        return value.ValueKind == JsonValueKind.String
            ? Pitch.ToFrequency(Pitch.Parse(value.GetString()!))
            : value.GetSingle();
    }
}
