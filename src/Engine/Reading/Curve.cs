using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dravo.Engine.Reading;

/// <summary>
/// A number that changes over a life from 0 to 1: one number, or several evenly spaced ones, [0, 1, 0.6].
/// </summary>
public sealed class Curve(params float[] values)
{
    public static implicit operator Curve(float value) => new(value);

    public float At(float time)
    {
        float place = Math.Clamp(time, 0, 1) * (values.Length - 1);
        int before = Math.Min((int)place, values.Length - 1);
        int after = Math.Min(before + 1, values.Length - 1);
        return values[before] + (values[after] - values[before]) * (place - before);
    }
}

internal sealed class CurveConverter : JsonConverter<Curve>
{
    public override Curve Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        return new Curve(JsonNumbers.Read(ref reader, 1, 64));
    }

    public override void Write(Utf8JsonWriter writer, Curve value, JsonSerializerOptions options)
    {
        throw new NotSupportedException();
    }
}
