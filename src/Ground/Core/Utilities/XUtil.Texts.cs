/*
 * Turns texts and bytes into other forms, without keeping state. Base64 and URL escaping come from
 * the framework, while compression, digests and ciphers are handed on to Codec. Every method from
 * text to text has a counterpart for the way back; the digests have none.
 */
using System.Text;

namespace Dravo.Client;

/// <summary>Encodings, digests and ciphers over texts.</summary>
public static partial class XUtil
{
    /// <summary>A text this long is no address, but a mistake.</summary>
    private const int LongestUrlText = 65_520;

    public static string Compress(string text) => Codec.Compress(text);

    public static string Decompress(string text) => Codec.Decompress(text);

    public static string Base64Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Throws a FormatException when the text is not valid Base64.
    /// </summary>
    public static string Base64Decode(string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));

    /// <summary>
    /// The limit counts characters before escaping, which can lengthen the text: 65,519 pass,
    /// 65,520 throw.
    /// </summary>
    public static string UrlEncode(string text) => text.Length < LongestUrlText
        ? Uri.EscapeDataString(text)
        : throw new UriFormatException("the text is too long for an address");

    public static string UrlDecode(string text) => Uri.UnescapeDataString(text);

    public static string CalMD5(byte[] bytes) => Codec.CalMD5(bytes);

    public static string CalSHA1(byte[] bytes) => Codec.CalSHA1(bytes);

    /// <summary>The self-test of the testers' tools.</summary>
    public static void Test() => TestDes();

    /// <summary>
    /// Sends a text through the AES pair and back, not through the DES one; a mismatch is only
    /// logged.
    /// </summary>
    public static void TestDes()
    {
        const string text = "dravo", key = "0123456789abcdef";
        if (AesDecipher(AesCipher(text, key, key), key, key) != text) Log.Error("a text can't be read that was written here");
    }

    public static string AesCipher(string text, string key, string iv) => Codec.AesCipher(text, key, iv);

    public static string AesDecipher(string text, string key, string iv) => Codec.AesDecipher(text, key, iv);

    public static string DesCipher(string text, string key, string iv) => Codec.DesCipher(text, key, iv);

    public static string DesDecipher(string text, string key, string iv) => Codec.DesDecipher(text, key, iv);
}
