namespace Dravo.Client;

/// <summary>Records that travel inside the address of a payment.</summary>
public static class PayInfo
{
    public static string Encode(JsonTree record) => Encode(record.ToString());

    public static string Encode(string text) => XUtil.UrlEncode(XUtil.Base64Encode(text));

    /// <summary>The address of a page or gateway from the server's settings; empty when it names none.</summary>
    public static string Address(string setting) => ResourceManager.serverConfig.GetString(setting);
}
