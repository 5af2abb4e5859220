/*
 * Blends colours over a life and reads them from JSON. The converter takes one string or an array
 * of them, Parse turns each into a vector with parts from 0 to 1, and At mixes the two neighbours
 * of a moment. Writing is not supported and throws.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Dravo.Engine.Reading;

/// <summary>
/// A colour that changes over a life from 0 to 1: "#rrggbb", "#rrggbbaa", or several evenly spaced ones.
/// </summary>
public sealed class Gradient(params Vector4[] colours)
{
    public static Gradient White { get; } = new(Vector4.One);

    public Vector4 At(float time)
    {
        // Three colours at time 0.75 give place 1.5, halfway from the second to the third. At time
        // 1 both indexes are the last one, so nothing is read past the end.
        float place = Math.Clamp(time, 0, 1) * (colours.Length - 1);
        int before = Math.Min((int)place, colours.Length - 1);
        int after = Math.Min(before + 1, colours.Length - 1);
        return Vector4.Lerp(colours[before], colours[after], place - before);
    }

    public static Vector4 Parse(string hex)
    {
        if (hex.Length is not (7 or 9) || hex[0] != '#')
        {
            throw new FormatException($"'{hex}' is not a colour like #rrggbb or #rrggbbaa.");
        }
        uint value = uint.Parse(hex.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        if (hex.Length == 7)
        {
            // Six digits get a full alpha byte: ff8000 becomes ff8000ff.
            value = value << 8 | 255;
        }
        return new Vector4(value >> 24 & 255, value >> 16 & 255, value >> 8 & 255, value & 255) / 255;
    }
}

internal sealed class GradientConverter : JsonConverter<Gradient>
{
    public override Gradient Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        string[] colours = reader.TokenType == JsonTokenType.String
            ? [reader.GetString()!]
            : JsonSerializer.Deserialize<string[]>(ref reader) ?? [];
        return new Gradient(colours.Select(Gradient.Parse).ToArray());
    }

    public override void Write(Utf8JsonWriter writer, Gradient value, JsonSerializerOptions options)
    {
        throw new NotSupportedException();
    }
}
