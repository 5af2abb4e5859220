using System.Security.Cryptography;
using System.Text;

namespace Dravo.Rules;

/// <summary>
/// What a channel gives its users as proof of who they are, and the server as proof of a payment. Both know the same key; the
/// client has none and only carries the proof.
/// </summary>
public static class ChannelProof
{
    private const string Payment = "payment";

    /// <param name="platform">A proof for one platform opens no door of another.</param>
    public static string Token(string key, string platform, string user) => Seal(key, $"login {platform}", user);

    /// <summary>The user whom a proof belongs to; null when it is none, or when there is no key.</summary>
    public static string? UserOf(string key, string platform, string token) => Open(key, $"login {platform}", token);

    /// <param name="payment">The channel's own number "id", "actor_uid", "recharge_id", the paid "cents", and "c_order_id" where it knows that.</param>
    public static string Receipt(string key, JsonTree payment) => Seal(key, Payment, payment.ToString());

    public static string? PaymentOf(string key, string receipt) => Open(key, Payment, receipt);

    private static string Seal(string key, string purpose, string text) =>
        $"{Convert.ToHexStringLower(Encoding.UTF8.GetBytes(text))}.{Sign(key, purpose, text)}";

    private static string? Open(string key, string purpose, string proof)
    {
        if (key.Length == 0 || proof.Split('.') is not [{ Length: > 0 } hex, var sign] || hex.Length % 2 == 1 || !hex.All(char.IsAsciiHexDigit)) return null;
        string text = Encoding.UTF8.GetString(Convert.FromHexString(hex));
        return CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(Sign(key, purpose, text)), Encoding.UTF8.GetBytes(sign)) ? text : null;
    }

    private static string Sign(string key, string purpose, string text) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes($"{purpose} {text}")));
}
