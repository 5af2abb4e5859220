using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Dravo.Rules;

/// <summary>
/// How requests and replies are written on the way between client and server: short texts enciphered, long ones
/// compressed. Both ends are given the same key. An instance may be used from several threads at once.
/// </summary>
public sealed class WireFormat(string key, string iv)
{
    /// <summary>Requests with a text of this length or more are compressed in place of enciphered.</summary>
    public const int CompressedLength = 1024;

    private readonly byte[] _iv = Encoding.UTF8.GetBytes(iv);

    // One cipher a thread: the platform's ciphers can't be shared while they work.
    private readonly ThreadLocal<Aes> _cipher = new(() =>
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    });

    /// <summary>The value of the form field "data" for a request body.</summary>
    public string EncodeRequest(string json) => json.Length >= CompressedLength
        ? $"{{\"compress\":true,\"data\":\"{Compress(json)}\"}}"
        : $"{{\"cipher\":true,\"data\":\"{Encipher(json)}\"}}";

    /// <summary>The request body behind a form field; fails with a <see cref="FormatException"/> when it can't be read.</summary>
    public JsonTree DecodeRequest(string data)
    {
        var envelope = Parse(data);
        var text = envelope.GetString("data");
        return Parse(envelope.GetBool("compress", false) ? Decompress(text) : Decipher(text));
    }

    /// <summary>The text of a reply. It is always enciphered; a long one is compressed before.</summary>
    public string EncodeReply(string json) =>
        Encipher(json.Length >= CompressedLength ? $"{{\"compress\":true,\"data\":\"{Compress(json)}\"}}" : json);

    /// <summary>The reply behind a text; fails with a <see cref="FormatException"/> when it can't be read.</summary>
    public JsonTree DecodeReply(string text)
    {
        var reply = Parse(Decipher(text));
        return reply.GetBool("compress", false) ? Parse(Decompress(reply.GetString("data"))) : reply;
    }

    private static JsonTree Parse(string json) => JsonTree.Parse(json) ?? throw new FormatException("parse error");

    private string Encipher(string text) =>
        Convert.ToBase64String(_cipher.Value!.EncryptCbc(Encoding.UTF8.GetBytes(text), _iv));

    private string Decipher(string text)
    {
        try
        {
            return Encoding.UTF8.GetString(_cipher.Value!.DecryptCbc(Convert.FromBase64String(text), _iv));
        }
        catch (CryptographicException failure)
        {
            throw new FormatException(failure.Message, failure);
        }
    }

    private static string Compress(string text)
    {
        using var packed = new MemoryStream();
        using (var zip = new ZLibStream(packed, CompressionLevel.Fastest, leaveOpen: true)) zip.Write(Encoding.UTF8.GetBytes(text));
        return Convert.ToBase64String(packed.GetBuffer(), 0, (int)packed.Length);
    }

    private static string Decompress(string text)
    {
        try
        {
            using var zip = new ZLibStream(new MemoryStream(Convert.FromBase64String(text)), CompressionMode.Decompress);
            using var reader = new StreamReader(zip, Encoding.UTF8);
            return reader.ReadToEnd();
        }
        catch (InvalidDataException failure)
        {
            throw new FormatException(failure.Message, failure);
        }
    }
}
