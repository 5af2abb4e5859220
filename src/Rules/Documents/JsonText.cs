using System.Buffers;
using System.Text;

namespace Dravo.Rules;

/// <summary>
/// JSON text to values and back. Reads a little more than the standard (stray commas, text after the value) and writes
/// strict, compact text. Safe on any thread.
/// </summary>
public static class JsonText
{
    /// <summary>Deeper documents are refused, reading and writing: no honest one goes there.</summary>
    internal const int MaxDepth = 256;

    /// <summary>Throws on bad text; no text gives no value.</summary>
    public static object? DeserializeObject(string? text)
    {
        if (text is null) return null;
        return TryDeserialize(text, out JsonValue value) ? value.ToObject() : throw new FormatException($"Invalid JSON string{text}");
    }

    public static bool TryDeserializeObject(string text, out object? value)
    {
        bool good = TryDeserialize(text, out JsonValue read);
        value = read.ToObject();
        return good;
    }

    /// <summary>What has no JSON form is written as the text "not supported".</summary>
    public static string SerializeObject(object? value)
    {
        using JsonWriter writer = new JsonWriter();
        writer.Write(JsonValue.Of(value));
        return writer.Written.ToString();
    }

    internal static bool TryDeserialize(ReadOnlySpan<char> text, out JsonValue value, int mostValues = int.MaxValue) => new JsonReader(text, mostValues).TryRead(out value);

    internal static bool TryDeserialize(ReadOnlySpan<byte> utf8, out JsonValue value, int mostValues = int.MaxValue)
    {
        if (utf8.StartsWith(Encoding.UTF8.Preamble)) utf8 = utf8[3..];
        char[] chars = ArrayPool<char>.Shared.Rent(utf8.Length);
        try
        {
            return TryDeserialize(chars.AsSpan(0, Encoding.UTF8.GetChars(utf8, chars)), out value, mostValues);
        }
        finally
        {
            ArrayPool<char>.Shared.Return(chars);
        }
    }
}
