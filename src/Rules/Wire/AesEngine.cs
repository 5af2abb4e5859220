using System.Security.Cryptography;
using System.Text;

namespace Dravo.Rules;

/// <summary>AES in CBC mode. Each text begins anew, whatever became of the last one.</summary>
internal static class AesEngine
{
    public static byte[] Cipher(byte[] plain, string key, string iv)
    {
        using Aes aes = Open(key);
        return aes.EncryptCbc(plain, Encoding.UTF8.GetBytes(iv));
    }

    public static byte[] Decipher(byte[] packed, string key, string iv)
    {
        using Aes aes = Open(key);
        return aes.DecryptCbc(packed, Encoding.UTF8.GetBytes(iv));
    }

    private static Aes Open(string key)
    {
        Aes aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(key);
        return aes;
    }
}
