using System.Security.Cryptography;
using System.Text;

namespace Dravo.Rules;

/// <summary>
/// What a channel gives its users as proof of who they are, and the server as proof of a payment. Both sides know the same key;
/// the client has none and only carries the proof.
/// </summary>
public static class ChannelProof
{
    /// <param name="platform">A proof for one platform opens no door of another.</param>
    public static string Token(string key, string platform, string user) =>
        $"{Convert.ToHexStringLower(Encoding.UTF8.GetBytes(user))}.{Sign(key, $"login {platform} {user}")}";

    /// <summary>The user whom a proof belongs to; null when it is none, or when there is no key.</summary>
    public static string? UserOf(string key, string platform, string token)
    {
        if (key.Length == 0 || token.Split('.') is not [{ Length: > 0 } name, var sign] || name.Length % 2 == 1 || !name.All(char.IsAsciiHexDigit)) return null;
        string user = Encoding.UTF8.GetString(Convert.FromHexString(name));
        return IsSigned(key, $"login {platform} {user}", sign) ? user : null;
    }

    public static string Sign(string key, string text) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(text)));

    public static bool IsSigned(string key, string text, string sign) =>
        key.Length > 0 && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Sign(key, text)), Encoding.UTF8.GetBytes(sign));
}
