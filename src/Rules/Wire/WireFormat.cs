using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Dravo.Rules;

/// <summary>Key and IV that client and server agree on: 32 and 16 ASCII characters, out of both programs' settings.</summary>
public sealed record WireKey(string Key, string IV)
{
    // Records print their members, and keys must never reach a log.
    public override string ToString() => nameof(WireKey);
}

/// <summary>
/// Requests and replies as they travel. A request is enciphered when short and compressed when long; a reply is always
/// enciphered, and compressed before that when long.
/// </summary>
public static class WireFormat
{
    /// <summary>From this many characters on a document is compressed.</summary>
    public const int CompressFrom = 1024;

    /// <summary>Numbers take some twenty times as much memory as their text, and anybody can send a request.</summary>
    private const int LongestOfStranger = 100_000;

    /// <summary>The record of a long battle may have two million characters, but most of it is one packed text.</summary>
    private const int LongestRequest = 4_000_000;
    private const int MostValues = 100_000;

    /// <summary>What stands around the data of a request.</summary>
    private const int LongestFrame = 100;
    private const int LongestSession = 100;

    /// <summary>The form field "data" of a request's post.</summary>
    public static string EncodeRequest(JsonTree body, WireKey key)
    {
        string text = body.ToString();
        JsonTree envelope = text.Length >= CompressFrom
            ? JsonTree.Create("compress", true, "data", Codec.Compress(text))
            : JsonTree.Create("cipher", true, "data", Codec.AesCipher(text, key.Key, key.IV));
        return envelope.ToString();
    }

    /// <summary>The server's side. None for anything that no client of ours would send.</summary>
    /// <param name="isKnown">Whether somebody has such a session. Of a long request by anybody else only the session is read.</param>
    public static JsonTree? DecodeRequest(string data, WireKey key, Predicate<string> isKnown)
    {
        try
        {
            if (data.Length > LongestOfStranger && !IsFramed(data)) return null;
            if (!JsonText.TryDeserialize(data, out JsonValue value) || value.Tree is not { } envelope) return null;
            string text = envelope.GetString("data");
            if (!envelope.GetBool("compress")) return text.Length > LongestOfStranger ? null : Parse(Codec.AesDecipherBytes(text, key.Key, key.IV));
            byte[] packed = Convert.FromBase64String(text);
            if (Codec.InflateUpTo(packed, LongestOfStranger) is { } body) return Parse(body);
            string session = FindSession(packed);
            if (!isKnown(session)) return JsonTree.Create("session_id", session);
            return Codec.InflateUpTo(packed, LongestRequest) is { } record && JsonText.TryDeserialize(record, out value, MostValues) ? value.Tree : null;
        }
        catch (Exception e) when (IsDamage(e))
        {
            return null;
        }
    }

    public static string EncodeReply(JsonTree reply, WireKey key) => EncodeReply(reply.ToString(), key);

    /// <summary>The same for a reply that is JSON text already.</summary>
    public static string EncodeReply(string text, WireKey key)
    {
        if (text.Length >= CompressFrom) text = JsonTree.Create("compress", true, "data", Codec.Compress(text)).ToString();
        return Codec.AesCipher(text, key.Key, key.IV);
    }

    /// <summary>Gives "ok" or what is wrong, and a tree in any case. An empty text is a broken reply.</summary>
    public static string DecodeReply(string text, WireKey key, out JsonTree reply)
    {
        reply = new JsonTree();
        if (text.Length == 0) return "empty reply";
        try
        {
            JsonTree? read = Parse(Codec.AesDecipherBytes(text, key.Key, key.IV));
            if (read?.GetBool("compress") == true) read = Parse(Codec.Inflate(Convert.FromBase64String(read.GetString("data"))));
            if (read is null) return "parse error";
            reply = read;
            return "ok";
        }
        catch (Exception e) when (IsDamage(e))
        {
            return e.Message;
        }
    }

    /// <summary>Whether it is one long text in quotation marks, with little around it.</summary>
    private static bool IsFramed(string data)
    {
        int longest = 0;
        bool isQuoted = false;
        foreach (Range part in data.AsSpan().Split('"'))
        {
            if (isQuoted) longest = Math.Max(longest, part.End.Value - part.Start.Value);
            isQuoted = !isQuoted;
        }
        return data.Length - longest <= LongestFrame && !data.Contains('\\');
    }

    /// <summary>Looks through a packed request piece by piece, so that it takes no room.</summary>
    private static string FindSession(byte[] packed)
    {
        ReadOnlySpan<byte> name = "\"session_id\":\""u8;
        using ZLibStream zlib = new ZLibStream(new MemoryStream(packed), CompressionMode.Decompress);
        var piece = new byte[16384];
        int kept = 0;
        for (int seen = 0; seen < LongestRequest;)
        {
            int read = zlib.ReadAtLeast(piece.AsSpan(kept), piece.Length - kept, throwOnEndOfStream: false);
            ReadOnlySpan<byte> text = piece.AsSpan(0, kept + read);
            int at = text.IndexOf(name);
            // It may go on in the next piece.
            if (at >= 0 && (at + name.Length + LongestSession < text.Length || read == 0))
            {
                text = text[(at + name.Length)..];
                return text.IndexOf((byte)'"') is >= 0 and var end ? Encoding.ASCII.GetString(text[..end]) : "";
            }
            if (read == 0) return "";
            seen += read;
            kept = Math.Min(text.Length, name.Length + LongestSession);
            text[^kept..].CopyTo(piece);
        }
        return "";
    }

    private static JsonTree? Parse(byte[] utf8) => JsonText.TryDeserialize(utf8, out JsonValue value) ? value.Tree : null;

    private static bool IsDamage(Exception e) => e is FormatException or CryptographicException or InvalidDataException or InvalidCastException;
}
