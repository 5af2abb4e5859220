using System.Security.Cryptography;

namespace Dravo.Client;

/// <summary>Proves that a login comes from the device that made it first: its id alone is known to others. Never log it.</summary>
public static class DeviceProof
{
    private const string Key = "device_proof";
    private const int Bytes = 32;
    private const int Shown = 4;

    public static string Token
    {
        get
        {
            ProtectedStore secrets = World.Current.Device.Secrets;
            if (secrets.Get(Key).Length == 0) secrets.Set(Key, Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(Bytes)));
            return secrets.Get(Key);
        }
    }

    /// <summary>Enough of an id to tell two players apart in a log.</summary>
    public static string Short(string id) => id.Length > Shown ? id[..Shown] + "…" : id;
}
