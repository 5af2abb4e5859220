using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;

namespace Dravo.Server.Accounts;

/// <summary>Random tokens and passwords. What is stored is always a digest, never the secret.</summary>
internal static class Secrets
{
    private const int SaltBytes = 16;
    private const int HashBytes = 32;

    // No letters or digits that are easily mistaken for one another when somebody copies them by hand.
    private const string ReadableLetters = "abcdefghjkmnpqrstuvwxyz23456789";

    /// <summary>A new token of 256 random bits, safe in headers and URLs.</summary>
    public static string NewToken() => Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(32));

    public static string NewReadable(int length) => RandomNumberGenerator.GetString(ReadableLetters, length);

    /// <summary>What is stored of a token. Tokens are random enough to need neither salt nor rounds.</summary>
    public static string Digest(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));

    /// <summary>"rounds.salt.hash"; slow on purpose, so never call it while others wait.</summary>
    public static string HashPassword(string password, int rounds)
    {
        byte[] salt = RandomNumberGenerator.GetBytes(SaltBytes);
        return $"{rounds}.{Convert.ToBase64String(salt)}.{Convert.ToBase64String(Derive(password, salt, rounds))}";
    }

    public static bool IsPassword(string password, string stored)
    {
        string[] parts = stored.Split('.');
        byte[] expected = Convert.FromBase64String(parts[2]);
        byte[] actual = Derive(password, Convert.FromBase64String(parts[1]), int.Parse(parts[0]));
        return CryptographicOperations.FixedTimeEquals(expected, actual);
    }

    private static byte[] Derive(string password, byte[] salt, int rounds) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, rounds, HashAlgorithmName.SHA512, HashBytes);
}
