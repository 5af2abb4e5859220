using System.Text;
using System.Text.Json;
using System.Text.Unicode;

namespace Dravo.Rules;

/// <summary>A broken file of game data, told by file and place.</summary>
public sealed class GameDataException(string message) : Exception(message);

/// <summary>
/// A file that somebody has written by hand. The document tree forgives him a missing comma and takes the last of two rows in silence; here
/// both are told. A member "_comment" is left out.
/// </summary>
public static class WrittenFile
{
    private const string Comment = "_comment";

    /// <param name="name">What the file is called when something is wrong with it.</param>
    public static JsonTree Read(string path, string name)
    {
        try
        {
            return Read(File.ReadAllBytes(path), name);
        }
        catch (Exception closed) when (closed is IOException or UnauthorizedAccessException)
        {
            throw new GameDataException($"{name}: {closed.Message}");
        }
    }

    public static JsonTree Read(byte[] text, string name)
    {
        HashSet<string> rows = [];
        try
        {
            ReadOnlySpan<byte> json = text;
            if (json.StartsWith(Encoding.UTF8.Preamble)) json = json[3..];
            RequireUtf8(json, name);
            Utf8JsonReader reader = new Utf8JsonReader(json);
            if (!reader.Read() || reader.TokenType != JsonTokenType.StartObject) throw new JsonException("not an object of rows");
            while (reader.Read())
            {
                if (reader.TokenType != JsonTokenType.PropertyName) continue;
                if (!rows.Add(reader.GetString()!)) throw new GameDataException($"{name} line {LineAt(json, reader.TokenStartIndex)}: {reader.GetString()} is there twice");
                reader.Skip();
            }
        }
        catch (JsonException e)
        {
            // The reader ends its sentence with a line number of its own, which counts from 0.
            throw new GameDataException($"{name} line {(e.LineNumber ?? 0) + 1}: {e.Message.Split(" LineNumber: ")[0]}");
        }
        JsonTree read = JsonTree.Parse(text)!;
        read.Remove(Comment);
        return read;
    }

    /// <summary>Where a member stands in a file that can be read, such as "server/server.json line 5"; null where its first name isn't there.</summary>
    /// <param name="way">The names that lead to it, such as a row and its column. Whatever is missing at their end belongs to what is there.</param>
    public static string? Place(string path, string name, params ReadOnlySpan<string> way)
    {
        ReadOnlySpan<byte> json = File.ReadAllBytes(path);
        if (json.StartsWith(Encoding.UTF8.Preamble)) json = json[3..];
        Utf8JsonReader reader = new Utf8JsonReader(json);
        int found = 0, line = 0;
        while (found < way.Length && reader.Read() && reader.CurrentDepth >= found)
        {
            if (reader.TokenType != JsonTokenType.PropertyName || reader.CurrentDepth != found + 1) continue;
            if (reader.ValueTextEquals(way[found])) (found, line) = (found + 1, LineAt(json, reader.TokenStartIndex));
            else reader.Skip();
        }
        return line > 0 ? $"{name} line {line}" : null;
    }

    /// <summary>The reader itself looks only at names: players would read texts with question marks.</summary>
    private static void RequireUtf8(ReadOnlySpan<byte> text, string name)
    {
        if (Utf8.IsValid(text)) return;
        int line = 1;
        foreach (Range part in text.Split((byte)'\n'))
        {
            if (!Utf8.IsValid(text[part])) throw new GameDataException($"{name} line {line}: has letters in another encoding than UTF-8");
            line++;
        }
    }

    private static int LineAt(ReadOnlySpan<byte> text, long place) => text[..(int)place].Count((byte)'\n') + 1;
}
