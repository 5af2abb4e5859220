using System.Text;
using System.Text.Json;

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
            Utf8JsonReader reader = new Utf8JsonReader(json);
            if (!reader.Read() || reader.TokenType != JsonTokenType.StartObject) throw new JsonException("not an object of rows");
            while (reader.Read())
            {
                if (reader.TokenType != JsonTokenType.PropertyName) continue;
                if (!rows.Add(reader.GetString()!)) throw new GameDataException($"{name}: row {reader.GetString()} occurs twice");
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
}
