namespace Dravo.Client;

/// <summary>The texts of the player's language.</summary>
public static class LocalizationMgr
{
    public static string Get(string key) => key;
}
