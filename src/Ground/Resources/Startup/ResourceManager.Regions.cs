/*
 * Settles which region's settings are in force before the login. SelectRegion takes a lone region
 * at once; with several it pings them, waits a limited time and lets the player choose through
 * SignIn. GoToTestServer bypasses that choice and starts the login platform again for the test
 * region. Both end in SetCurrentServerConfig, which merges the region into serverConfig and
 * derives the addresses anew.
 */
namespace Dravo.Client;

/// <summary>The choice among several regions.</summary>
public sealed partial class ResourceManager
{
    /// <summary>
    /// In milliseconds; SelectRegion compares it with the elapsed seconds times 1000.
    /// </summary>
    private const int LongestPing = 2501;

    /// <summary>The regions that this device may see, in the order of the file.</summary>
    public static List<JsonTree> GetRegionServerList()
    {
        // A file that lacks our channel keeps its regions as an object: none for us.
        List<JsonTree> regions = serverConfig.GetSubJsonTree("regions") is null ? [.. serverConfig.GetSubJsonTreeList("regions")] : [];
        Device device = World.Current.Device;
        // A test device gets the whole list, with neither the test regions nor the language filter
        // applied.
        if (device.Store.GetInt("test_device") >= 1 || serverConfig.GetStringList("test_devices").Contains(device.Id)) return regions;
        string language = LocalizationMgr.GetSystemCurrentLanguage();
        // A region without languages in "filter.lang" is open to all languages; one that lists
        // some is dropped unless the device's language is among them.
        regions.RemoveAll(region => region.GetBool("test_region")
            || (region.GetStringList("filter.lang") is { Count: > 0 } languages && !languages.Contains(language)));
        return regions;
    }

    public static IEnumerator SelectRegion()
    {
        List<JsonTree> regions = GetRegionServerList();
        if (regions.Count == 1) SetCurrentServerConfig(regions[0]);
        // With no region at all the settings stay as they are.
        if (regions.Count < 2) yield break;

        UINetworkLoading.Show();
        PingNode.Reset();
        foreach (JsonTree region in regions)
        {
            string url = region.GetString("server_url") + "/ping";
            // Marks the region as unanswered before its ping starts, so that no value from an
            // earlier round remains.
            region.SetInt("ping_val", -1);
            Log.Info("ping " + url);
            PingNode.StartPing(url, region);
        }
        double start = World.Current.Clock.RealTime;
        // Looks at the count every 0.1 seconds and leaves when all have returned or the time is
        // up, so a silent server can't hold up the choice.
        while (PingNode.PingRetCount != regions.Count)
        {
            if ((World.Current.Clock.RealTime - start) * 1000 >= LongestPing)
            {
                Log.Info("ping time out");
                break;
            }
            yield return new WaitSeconds(0.1f);
        }
        UINetworkLoading.Hide();

        JsonTree? chosen = null;
        // The choice arrives by callback, perhaps many frames later; the loop below waits for it.
        SignIn.ChooseRegion(regions, region => chosen = region);
        while (chosen is null) yield return null;
        SetCurrentServerConfig(chosen);
    }

    public JsonTree GetTestServer() =>
        serverConfig.GetSubJsonTreeList("regions").FindLast(static region => region.GetBool("test_region")) ?? JsonTree.Empty;

    /// <summary>Yields "ok" when the login platform of the test server runs.</summary>
    public IEnumerator GoToTestServer()
    {
        JsonTree region = GetTestServer();
        if (region.Count == 0) yield break;
        s_state = STATE.IDLE;
        SetCurrentServerConfig(region);
        SignIn.ForceInit();
        AsyncRoutine<string> start = this.StartRoutine<string>(InitLoginPlatform());
        if (!start.isOver) yield return start.routineHandle;
        EnterStage(STATE.STARTED, null);
        yield return start.Value;
    }
}
