using System.Security.Cryptography;
using System.Text.Json;

namespace Dravo.Engine;

/// <summary>
/// Keeps credentials encrypted, under a random key that only this user can read. Never log what comes out of it.
/// Without a folder it lasts as long as the program.
/// </summary>
public sealed class ProtectedStore(string? folder = null)
{
    private const int KeySize = 32;
    private const int NonceSize = 12;
    private const int TagSize = 16;

    private Dictionary<string, string>? _values;
    private bool _isUnsaved;
    private bool _isClosed;

    private Dictionary<string, string> Values => _values ??= folder is null ? [] : Open(folder);

    /// <summary>The next start will know all that is in here, unless nothing is to outlast the program.</summary>
    public bool IsSaved => !_isUnsaved || folder is null;

    public string Get(string key) => Values.GetValueOrDefault(key, "");

    /// <summary>Saves at once; an empty text deletes.</summary>
    public void Set(string key, string value)
    {
        if (value != Get(key))
        {
            if (value.Length == 0) Values.Remove(key);
            else Values[key] = value;
            _isUnsaved = true;
        }
        Save();
    }

    /// <summary>Tries once more what the disk has refused. A guest's password is the only way back to his castle.</summary>
    public void Save()
    {
        if (!_isUnsaved || _isClosed || folder is null) return;
        try
        {
            Write(folder);
            _isUnsaved = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"the credentials can't be saved yet: {e.Message}");
        }
    }

    private Dictionary<string, string> Open(string folder)
    {
        try
        {
            return Read(folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Nothing is written this time: what is in the file would be lost.
            _isClosed = true;
            Log.Warning($"the kept credentials can't be opened: {e.Message}");
            return [];
        }
    }

    private static string KeyFile(string folder) => Path.Combine(folder, "vault.key");

    private static string DataFile(string folder) => Path.Combine(folder, "vault");

    private void Write(string folder)
    {
        byte[] key = ReadKey(folder);
        byte[] plain = JsonSerializer.SerializeToUtf8Bytes(Values, KeptTexts.Default.DictionaryStringString);
        var sealedBytes = new byte[NonceSize + TagSize + plain.Length];
        Span<byte> nonce = sealedBytes.AsSpan(0, NonceSize);
        RandomNumberGenerator.Fill(nonce);
        using AesGcm aes = new AesGcm(key, TagSize);
        aes.Encrypt(nonce, plain, sealedBytes.AsSpan(NonceSize + TagSize), sealedBytes.AsSpan(NonceSize, TagSize));
        PrivateFile.Write(DataFile(folder), sealedBytes);
    }

    private static Dictionary<string, string> Read(string folder)
    {
        try
        {
            if (PrivateFile.Read(DataFile(folder)) is not { } bytes) return [];
            if (bytes.Length < NonceSize + TagSize) throw new CryptographicException("the file is cut off");
            var plain = new byte[bytes.Length - NonceSize - TagSize];
            using AesGcm aes = new AesGcm(ReadKey(folder), TagSize);
            aes.Decrypt(bytes.AsSpan(0, NonceSize), bytes.AsSpan(NonceSize + TagSize), bytes.AsSpan(NonceSize, TagSize), plain);
            return JsonSerializer.Deserialize(plain, KeptTexts.Default.DictionaryStringString) ?? [];
        }
        catch (Exception e) when (e is CryptographicException or JsonException)
        {
            // Whoever can't log in any more types the password again.
            Log.Warning($"the kept credentials can't be read: {e.Message}");
            return [];
        }
    }

    private static byte[] ReadKey(string folder)
    {
        string file = KeyFile(folder);
        if (PrivateFile.Read(file) is { Length: KeySize } kept) return kept;
        byte[] key = RandomNumberGenerator.GetBytes(KeySize);
        PrivateFile.Write(file, key);
        return key;
    }
}
