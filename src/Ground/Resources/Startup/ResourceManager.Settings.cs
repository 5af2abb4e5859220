/*
 * Holds the client and server settings and derives from them the addresses for downloads and
 * notices. A server file first goes through ParseServerJson, which cuts it down to one channel,
 * and then through SetCurrentServerConfig, which merges it and recomputes the addresses.
 * CheckUpdateServerConfig takes the remote file along the same path, using the address that the
 * settings loaded before it supplied. The state is static and shared with the rest of
 * ResourceManager.
 */
namespace Dravo.Client;

/// <summary>Where the servers are. The settings in force grow by merges only: built-in file, remote file, chosen region.</summary>
public sealed partial class ResourceManager
{
    /// <summary>
    /// Parts of key names, matched without regard to case: both "app_key" and "AccessToken" are
    /// masked in logs.
    /// </summary>
    private static readonly string[] s_secretWords = ["secret", "key", "token", "password", "cipher"];

    private static string s_downRootUrl = "";
    private static string s_update_config_root_url = "";
    private static string s_notice_config_root_url = "";
    private static string s_serverNoticeUrl = "";

    public static JsonTree clientConfig { get; set; } = new();

    public static JsonTree serverConfig { get; set; } = new();

    public static string serverUrl { get; private set; } = "";

    /// <summary>The server is on this machine, as for everybody who plays at home.</summary>
    public static bool IsServerHere => Uri.TryCreate(serverUrl, UriKind.Absolute, out Uri? url) && url.IsLoopback;

    public static string bundleDownRootUrl { get; internal set; } = "";

    public static string GetBundleType() => "Windows64";

    /// <summary>Narrows a server file to the regions of our channel.</summary>
    public static void ParseServerJson(JsonTree data, string clientID)
    {
        Log.Info("parse server json, client id:" + clientID);
        // An unsplit file maps each channel to its list of regions. Anything else under "regions"
        // is left untouched.
        if (data.GetSubJsonTree("regions") is not { } channels)
        {
            Log.Info("old version server.json");
            return;
        }
        List<JsonTree> regions = channels.GetSubJsonTreeList(clientID);
        if (regions.Count == 0)
        {
            Log.Error("server json config error: client id not exist " + Redacted(data));
            return;
        }
        // A single region leaves nothing to choose, so its settings are laid over the file's own
        // at once.
        if (regions.Count == 1) data.Replace(regions[0].Clone());
        // Written last, so that the channel's list replaces the map: {"a": [r1], "b": [r2, r3]}
        // becomes [r2, r3] for client "b".
        data.SetSubJsonTreeList("regions", regions);
        Log.Info("parse server json finish:" + data.GetString("channel"));
    }

    public static void SetCurrentServerConfig(JsonTree config)
    {
        Log.Info("SetCurrentServerConfig");
        serverConfig.Replace(config);
        // The addresses are copies taken from serverConfig, so each merge must be followed by this
        // call or they stay behind.
        RefreshServerUrl();
    }

    public static void RefreshServerUrl()
    {
        string version = VersionNo.core_version_string;
        serverUrl = serverConfig.GetString("server_url");
        // "down_url" may be a text or a list: of ["A", "B"] the first, "A", is taken, while a text
        // makes DownUrls return an empty list and is read directly.
        s_downRootUrl = DownUrls() is [var first, ..] ? first : serverConfig.GetString("down_url");
        bundleDownRootUrl = $"{s_downRootUrl}/{GetBundleType()}/bundles";
        s_update_config_root_url = $"{s_downRootUrl}/{GetBundleType()}/{version}";
        // "server_update_url" wins when it isn't empty; "notice_url" is the fallback.
        s_notice_config_root_url = serverConfig.GetString("server_update_url") is { Length: > 0 } url ? url : serverConfig.GetString("notice_url");
        if (s_notice_config_root_url.Length > 0)
        {
            s_serverNoticeUrl = $"{s_notice_config_root_url}/{version}";
            Log.Info("notice url " + s_serverNoticeUrl);
        }
        Log.Info("m_serverNodeUrl" + serverUrl);
        Log.Info("m_downRootUrl" + s_downRootUrl);
    }

    /// <summary>Merges the remote server file; when it can't be had, all stays as it is.</summary>
    public IEnumerator CheckUpdateServerConfig()
    {
        UINetworkLoading.Show();
        // The finally block takes the loading sign away on each way out, including the early yield
        // breaks.
        try
        {
            Log.Info("check update server.json");
            if (s_notice_config_root_url.Length == 0) yield break;
            // The timestamp changes the address, so a cache that goes by address doesn't answer
            // with an old file.
            string url = $"{s_notice_config_root_url}/{VersionNo.core_version_string}/server.json?n={XUtil.GetUnixTimeStamp()}";
            Log.Info("try  update server.json url " + url);
            AsyncRoutine<GetResult> answer = this.StartRoutine<GetResult>(GlobalManager.instance.http.GetAsync(url));
            if (!answer.isOver) yield return answer.routineHandle;
            // The pattern also catches a null answer, which is why the log line below allows for
            // one.
            if (answer.Value is not { error: "ok" } result)
            {
                Log.Info(answer.Value?.error ?? "no answer");
                yield break;
            }
            Log.Info("updating server config");
            if (JsonTree.Parse(result.text) is not { } config) yield break;
            // Must come before the merge: with the map of all channels in serverConfig,
            // GetRegionServerList would find no regions.
            ParseServerJson(config, clientConfig.GetString("channel"));
            SetCurrentServerConfig(config);
        }
        finally
        {
            UINetworkLoading.Hide();
        }
    }

    private static List<string> DownUrls() => serverConfig.GetObject("down_url") is string ? [] : serverConfig.GetStringList("down_url");

    /// <summary>A configuration as it may stand in a log.</summary>
    private static string Redacted(JsonTree config)
    {
        // Works on a clone, since masking the live settings would destroy the values in use.
        JsonTree shown = config.Clone();
        Hide(shown);
        return shown.ToString();

        static void Hide(JsonTree tree)
        {
            // The keys are copied first because SetString changes the tree during the walk.
            foreach (string key in tree.Select(static m => m.Key).ToArray())
            {
                if (tree.GetSubJsonTree(key) is { } below) Hide(below);
                else if (Array.Exists(s_secretWords, w => key.Contains(w, StringComparison.OrdinalIgnoreCase))) tree.SetString(key, "***");
                else foreach (JsonTree item in tree.GetObjectList(key).OfType<JsonTree>()) Hide(item); // others hold texts
            }
        }
    }
}
