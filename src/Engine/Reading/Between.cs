using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dravo.Engine.Reading;

/// <summary>A number that varies: written as one number, or as [least, most].</summary>
public readonly record struct Between(float Least, float Most)
{
    public static implicit operator Between(float value) => new(value, value);

    /// <param name="share">0 gives the least, 1 the most.</param>
    public float Pick(float share) => Least + (Most - Least) * share;
}

internal sealed class BetweenConverter : JsonConverter<Between>
{
    public override Between Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        float[] numbers = JsonNumbers.Read(ref reader, 1, 2);
        return new Between(numbers[0], numbers[^1]);
    }

    public override void Write(Utf8JsonWriter writer, Between value, JsonSerializerOptions options)
    {
        throw new NotSupportedException();
    }
}
