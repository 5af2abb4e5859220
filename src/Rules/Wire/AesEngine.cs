using System.Security.Cryptography;
using System.Text;

namespace Dravo.Rules;

/// <summary>AES in CBC mode. Making an engine costs more than enciphering a short text, so each thread keeps the one it has used last.</summary>
internal sealed class AesEngine
{
    [ThreadStatic] private static AesEngine? s_last;

    private readonly string _key;
    private readonly string _iv;
    private readonly ICryptoTransform _cipher;
    private readonly ICryptoTransform _decipher;

    private AesEngine(string key, string iv)
    {
        (_key, _iv) = (key, iv);
        using Aes aes = Aes.Create();
        _cipher = aes.CreateEncryptor(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(iv));
        _decipher = aes.CreateDecryptor(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(iv));
    }

    public static AesEngine Of(string key, string iv) =>
        s_last is { } last && last._key == key && last._iv == iv ? last : s_last = new AesEngine(key, iv);

    public byte[] Cipher(byte[] plain) => _cipher.TransformFinalBlock(plain, 0, plain.Length);

    public byte[] Decipher(byte[] packed)
    {
        try
        {
            return _decipher.TransformFinalBlock(packed, 0, packed.Length);
        }
        catch (CryptographicException)
        {
            // It may still hold a part of the damaged text.
            s_last = null;
            throw;
        }
    }
}
