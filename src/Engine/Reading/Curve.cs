using System.Text.Json;
using System.Text.Json.Serialization;
using Dravo.Engine.Sound;

namespace Dravo.Engine.Reading;

/// <summary>
/// A number that changes over time. In a file it is one number, several that are evenly spaced over a life from 0 to 1,
/// [0, 1, 0.6], or points with their seconds: [[0, 880], [0.1, 440]]. A note like "A4" stands for its frequency.
/// </summary>
public sealed class Curve
{
    private readonly float[] _times;
    private readonly float[] _values;

    /// <param name="values">Evenly spaced over a life from 0 to 1.</param>
    public Curve(params float[] values) : this([.. values.Select((_, i) => values.Length > 1 ? (float)i / (values.Length - 1) : 0)], values) { }

    public Curve(float[] times, float[] values) => (_times, _values) = (times, values);

    public static implicit operator Curve(float value) => new(value);

    /// <summary>Moves between the points in straight lines.</summary>
    public float At(double time)
    {
        (int from, float share) = Locate(time);
        return share == 0 ? _values[from] : _values[from] + (_values[from + 1] - _values[from]) * share;
    }

    /// <summary>Moves between the points in equal ratios, as the ear hears pitch.</summary>
    public float GlideAt(double time)
    {
        (int from, float share) = Locate(time);
        return share == 0 ? _values[from] : _values[from] * MathF.Pow(_values[from + 1] / _values[from], share);
    }

    private (int From, float Share) Locate(double time)
    {
        int next = 0;
        while (next < _times.Length && _times[next] <= time) next++;
        if (next == 0) return (0, 0);
        if (next == _times.Length) return (next - 1, 0);
        float span = _times[next] - _times[next - 1];
        return (next - 1, (float)(time - _times[next - 1]) / span);
    }
}

internal sealed class CurveConverter : JsonConverter<Curve>
{
    public override Curve Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        using JsonDocument document = JsonDocument.ParseValue(ref reader);
        JsonElement root = document.RootElement;
        if (root.ValueKind != JsonValueKind.Array) return ReadValue(root);
        JsonElement[] points = [.. root.EnumerateArray()];
        if (points.Length == 0) throw new JsonException("A curve needs a number.");
        if (points[0].ValueKind != JsonValueKind.Array) return new Curve(Array.ConvertAll(points, ReadValue));
        if (points.Any(static point => point.ValueKind != JsonValueKind.Array || point.GetArrayLength() != 2))
            throw new JsonException("A point of a curve is [seconds, value].");
        return new Curve(Array.ConvertAll(points, static point => ReadValue(point[0])), Array.ConvertAll(points, static point => ReadValue(point[1])));
    }

    public override void Write(Utf8JsonWriter writer, Curve value, JsonSerializerOptions options)
    {
        throw new NotSupportedException();
    }

    private static float ReadValue(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Number => value.GetSingle(),
        JsonValueKind.String => Pitch.ToFrequency(Pitch.Parse(value.GetString()!)),
        _ => throw new JsonException($"A curve has no place for {value.GetRawText()}."),
    };
}
