/*
 * Converts texts to and from the forms in which they travel or are stored: zlib packed in Base64,
 * plain Base64, URL escapes, lower-case hex digests, and AES or DES in CBC mode. Texts become
 * bytes as UTF-8 throughout, so both ends must agree on that. The cipher methods only choose the
 * algorithm and leave the work to Encrypt and Decrypt, which mirror each other. Decompress limits
 * the size while it reads and lets CheckWhole compare the checksum before a text is returned.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Dravo.Client;

/// <summary>Encodings, digests and ciphers over texts, as the server and stored files expect them.</summary>
public static partial class XUtil
{
    /// <summary>A text this long is no address, but a mistake.</summary>
    private const int LongestUrlText = 65_520;

    /// <summary>No text that we pack comes near it; more is a hostile stream.</summary>
    private const int LongestText = 256 << 20;

    public static string Compress(string text)
    {
        using var packed = new MemoryStream();
        // The inner block closes the zlib stream before the buffer is read, since closing writes
        // the last data and the checksum. leaveOpen keeps the memory stream usable afterwards.
        using (var zlib = new ZLibStream(packed, CompressionLevel.Optimal, leaveOpen: true)) zlib.Write(Encoding.UTF8.GetBytes(text));
        // GetBuffer returns the whole backing array, which may be longer than the data, so the
        // length has to go along.
        return Convert.ToBase64String(packed.GetBuffer(), 0, (int)packed.Length);
    }

    /// <summary>
    /// Undoes Compress. Bad Base64 ends in a FormatException; a damaged, cut-off or overlong stream
    /// in an InvalidDataException.
    /// </summary>
    public static string Decompress(string text)
    {
        byte[] packed = Convert.FromBase64String(text);
        using var zlib = new ZLibStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var plain = new MemoryStream();
        var part = new byte[4096];
        for (int count; (count = zlib.Read(part)) > 0;)
        {
            plain.Write(part, 0, count);
            // Checked after each part and not at the end, so a small input that unpacks to a huge
            // one is stopped at most 4096 bytes past the limit of 268,435,456.
            if (plain.Length > LongestText) throw new InvalidDataException("the packed text is too long");
        }
        CheckWhole(packed, plain.GetBuffer().AsSpan(0, (int)plain.Length));
        return Encoding.UTF8.GetString(plain.GetBuffer(), 0, (int)plain.Length);
    }

    public static string Base64Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    public static string Base64Decode(string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));

    /// <summary>
    /// The limit is on the text before escaping and excludes itself: 65,519 characters pass, 65,520
    /// throw.
    /// </summary>
    public static string UrlEncode(string text) => text.Length < LongestUrlText
        ? Uri.EscapeDataString(text)
        : throw new UriFormatException("the text is too long for an address");

    public static string UrlDecode(string text) => Uri.UnescapeDataString(text);

    public static string CalMD5(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    public static string CalSHA1(byte[] bytes) => Convert.ToHexStringLower(SHA1.HashData(bytes));

    /// <summary>
    /// The key must come to 16, 24 or 32 bytes in UTF-8 and the iv to 16; other lengths throw.
    /// Characters outside ASCII take more than one byte each.
    /// </summary>
    public static string AesCipher(string text, string key, string iv)
    {
        using var aes = Aes.Create();
        return Encrypt(aes, text, key, iv);
    }

    public static string AesDecipher(string text, string key, string iv)
    {
        using var aes = Aes.Create();
        return Decrypt(aes, text, key, iv);
    }

    // Old data and peers still speak DES; nothing new does.
#pragma warning disable CA5351
    public static string DesCipher(string text, string key, string iv)
    {
        using var des = DES.Create();
        return Encrypt(des, text, key, iv);
    }

    /// <summary>
    /// DES wants exactly 8 bytes for the key and 8 for the iv.
    /// </summary>
    public static string DesDecipher(string text, string key, string iv)
    {
        using var des = DES.Create();
        return Decrypt(des, text, key, iv);
    }
#pragma warning restore CA5351

    private static string Encrypt(SymmetricAlgorithm cipher, string text, string key, string iv)
    {
        cipher.Key = Encoding.UTF8.GetBytes(key);
        // CBC pads to full blocks by PKCS #7, so even a text that fits gets another block: 16
        // bytes under AES become 32, which is 44 characters of Base64.
        return Convert.ToBase64String(cipher.EncryptCbc(Encoding.UTF8.GetBytes(text), Encoding.UTF8.GetBytes(iv)));
    }

    private static string Decrypt(SymmetricAlgorithm cipher, string text, string key, string iv)
    {
        cipher.Key = Encoding.UTF8.GetBytes(key);
        return Encoding.UTF8.GetString(cipher.DecryptCbc(Convert.FromBase64String(text), Encoding.UTF8.GetBytes(iv)));
    }

    /// <summary>The stream reader takes a cut-off stream for a short one; the checksum at its end tells.</summary>
    private static void CheckWhole(ReadOnlySpan<byte> packed, ReadOnlySpan<byte> plain)
    {
        const uint modulus = 65521;
        uint a = 1, b = 0;
        // Computes Adler-32, the checksum that zlib puts at the end. For the single byte 97, a and
        // b both become 98, and the sum is 98 << 16 | 98, or 0x00620062.
        foreach (byte value in plain)
        {
            a = (a + value) % modulus;
            b = (b + a) % modulus;
        }
        // Two header bytes and four of checksum are the least a stream can have. The length is
        // tested first because the slice of the last four bytes would throw on a shorter array.
        if (packed.Length < 6 || System.Buffers.Binary.BinaryPrimitives.ReadUInt32BigEndian(packed[^4..]) != (b << 16 | a))
            throw new InvalidDataException("the packed text is damaged or cut off");
    }
}
