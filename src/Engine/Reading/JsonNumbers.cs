/*
 * Turns JSON arrays into vectors while System.Text.Json deserializes. Both converters hand their
 * reader to JsonNumbers, which collects the numbers and checks their count, so the converters can
 * index the result without checking it again. They only read: serializing a vector through them
 * throws.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dravo.Engine.Reading;

/// <summary>Reads a number or a short list of numbers.</summary>
internal static class JsonNumbers
{
    public static float[] Read(ref Utf8JsonReader reader, int least, int most)
    {
        List<float> numbers = new List<float>();
        if (reader.TokenType == JsonTokenType.Number)
        {
            numbers.Add(reader.GetSingle());
        }
        else if (reader.TokenType == JsonTokenType.StartArray)
        {
            // The Read that ends the loop steps onto the closing bracket, where the serializer
            // expects a converter to leave the reader.
            while (reader.Read() && reader.TokenType == JsonTokenType.Number)
            {
                numbers.Add(reader.GetSingle());
            }
        }
        // Any other token arrives here with no numbers. A bare 5 counts as one, so with limits 2
        // and 2 it is refused, as is [1, 2, 3].
        if (numbers.Count < least || numbers.Count > most)
        {
            string wanted = least == most ? $"{least}" : $"{least} to {most}";
            throw new JsonException($"Expected {wanted} numbers near byte {reader.TokenStartIndex}.");
        }
        return numbers.ToArray();
    }
}

internal sealed class Vector2Converter : JsonConverter<Vector2>
{
    public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        float[] numbers = JsonNumbers.Read(ref reader, 2, 2);
        return new Vector2(numbers[0], numbers[1]);
    }

    public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options)
    {
        throw new NotSupportedException();
    }
}

/// <summary>Three numbers, or a colour written as "#rrggbb".</summary>
internal sealed class Vector3Converter : JsonConverter<Vector3>
{
    public override Vector3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        // Strings must branch off first, since JsonNumbers would find no numbers in one and throw.
        if (reader.TokenType == JsonTokenType.String)
        {
            return Gradient.Parse(reader.GetString()!).AsVector3();
        }
        float[] numbers = JsonNumbers.Read(ref reader, 3, 3);
        return new Vector3(numbers[0], numbers[1], numbers[2]);
    }

    public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options)
    {
        throw new NotSupportedException();
    }
}
