using System.Security.Cryptography;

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
    public static JsonTree? DecodeRequest(string data, WireKey key)
    {
        try
        {
            if (!JsonText.TryDeserialize(data, out JsonValue value) || value.Tree is not { } envelope) return null;
            string text = envelope.GetString("data");
            return Parse(envelope.GetBool("compress") ? Codec.Inflate(Convert.FromBase64String(text)) : Codec.AesDecipherBytes(text, key.Key, key.IV));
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

    private static JsonTree? Parse(byte[] utf8) => JsonText.TryDeserialize(utf8, out JsonValue value) ? value.Tree : null;

    private static bool IsDamage(Exception e) => e is FormatException or CryptographicException or InvalidDataException or InvalidCastException;
}
