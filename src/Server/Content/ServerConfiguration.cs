namespace Dravo.Server.Content;

/// <summary>The configuration from which a client learns where its servers are. This server is its only region.</summary>
internal static class ServerConfiguration
{
    /// <summary>The channel that clients of this server belong to.</summary>
    public const string Channel = "local";

    // Only this server needs them, or nobody but the client itself may see them.
    private static readonly string[] s_private = ["cipher_key", "cipher_iv"];
    private static readonly string[] s_ofServer = ["region", "nations", "neighbours", "pay_sign_key", "channel_key"];

    private const string OwnAddress = "{server}";

    /// <summary>Addresses of this server are written without its own, which nobody knows beforehand.</summary>
    public static string Fill(string text, string url) => text.Replace(OwnAddress, url);

    public static JsonTree For(string url, JsonTree settings, bool withKey)
    {
        JsonTree configuration = new JsonTree();
        foreach (var (key, value) in settings)
            if (!s_ofServer.Contains(key) && (withKey || !s_private.Contains(key))) configuration[key] = value is string text ? Fill(text, url) : value;

        JsonTree region = new JsonTree();
        if (settings["region"] is JsonTree common) region.Replace(common);
        region["server_url"] = url;
        region["down_url"] = $"{url}/{Http.Site.PackFolder}";
        region["server_update_url"] = $"{url}/{Http.Site.UpdateFolder}";
        region["gateway"] = Trees.Of(("urls", new List<string> { $"{url.Replace("http", "ws")}/{Http.Site.GatewayPath}" }));
        configuration["regions"] = Trees.Of((Channel, new List<object?> { region }));
        return configuration;
    }
}
