using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Dravo.Rules;

/// <summary>
/// Compression, ciphers and digests as stored data and peers expect them. The ciphers hide traffic from the curious,
/// nothing more: never guard a secret with them.
/// </summary>
public static class Codec
{
    /// <summary>A small text can inflate to gigabytes; no document of ours comes near this.</summary>
    private const int MostInflated = 64 << 20;

    private static readonly UTF8Encoding s_utf8 = new(encoderShouldEmitUTF8Identifier: false);

    /// <summary>Text to a zlib stream in Base64.</summary>
    public static string Compress(string text) => Convert.ToBase64String(Deflate(s_utf8.GetBytes(text)));

    public static string Decompress(string text) => s_utf8.GetString(Inflate(Convert.FromBase64String(text)));

    public static byte[] Deflate(ReadOnlySpan<byte> plain)
    {
        // The library writes nothing at all for no data.
        if (plain.IsEmpty) return [0x78, 0x9C, 3, 0, 0, 0, 0, 1];
        using MemoryStream packed = new MemoryStream();
        using (ZLibStream zlib = new ZLibStream(packed, CompressionLevel.Optimal)) zlib.Write(plain);
        return packed.ToArray();
    }

    /// <summary>Throws on a damaged or cut stream.</summary>
    public static byte[] Inflate(byte[] packed) => InflateUpTo(packed, MostInflated) ?? throw new InvalidDataException("The compressed data is too large.");

    /// <summary>The same; null when it would be longer.</summary>
    internal static byte[]? InflateUpTo(byte[] packed, int most)
    {
        using ZLibStream zlib = new ZLibStream(new MemoryStream(packed), CompressionMode.Decompress);
        using MemoryStream plain = new MemoryStream();
        var chunk = new byte[16384];
        for (int read = zlib.Read(chunk); read > 0; read = zlib.Read(chunk))
        {
            plain.Write(chunk, 0, read);
            if (plain.Length > most) return null;
        }
        // The library takes a stream that just stops for a whole one; the checksum at its end tells.
        if (packed.Length < 6 || Adler32(plain.GetBuffer().AsSpan(0, (int)plain.Length)) != System.Buffers.Binary.BinaryPrimitives.ReadUInt32BigEndian(packed.AsSpan(^4)))
        {
            throw new InvalidDataException("The compressed data is damaged.");
        }
        return plain.ToArray();
    }

    /// <summary>AES in CBC mode, in Base64. The key has 16, 24 or 32 bytes, the IV 16.</summary>
    public static string AesCipher(string text, string key, string iv) => Convert.ToBase64String(AesEngine.Cipher(s_utf8.GetBytes(text), key, iv));

    public static string AesDecipher(string text, string key, string iv) => s_utf8.GetString(AesDecipherBytes(text, key, iv));

    internal static byte[] AesDecipherBytes(string text, string key, string iv) => AesEngine.Decipher(Convert.FromBase64String(text), key, iv);

    /// <summary>DES in CBC mode, in Base64, for old data only. Key and IV have 8 bytes.</summary>
    public static string DesCipher(string text, string key, string iv)
    {
        using DES engine = DES.Create();
        engine.Key = s_utf8.GetBytes(key);
        return Convert.ToBase64String(engine.EncryptCbc(s_utf8.GetBytes(text), s_utf8.GetBytes(iv)));
    }

    public static string DesDecipher(string text, string key, string iv)
    {
        using DES engine = DES.Create();
        engine.Key = s_utf8.GetBytes(key);
        return s_utf8.GetString(engine.DecryptCbc(Convert.FromBase64String(text), s_utf8.GetBytes(iv)));
    }

    public static string CalMD5(byte[] data) => Convert.ToHexStringLower(MD5.HashData(data));

    public static string CalSHA1(byte[] data) => Convert.ToHexStringLower(SHA1.HashData(data));

    private static uint Adler32(ReadOnlySpan<byte> data)
    {
        uint a = 1, b = 0;
        while (!data.IsEmpty)
        {
            // 5552 sums fit 32 bits before the remainder must be taken.
            ReadOnlySpan<byte> run = data[..Math.Min(5552, data.Length)];
            foreach (byte each in run)
            {
                a += each;
                b += a;
            }
            a %= 65521;
            b %= 65521;
            data = data[run.Length..];
        }
        return (b << 16) | a;
    }
}
