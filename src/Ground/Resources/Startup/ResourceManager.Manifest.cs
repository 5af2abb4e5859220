/*
 * Fetches the manifest and loads the packs needed before the game starts. DownloadUpdateConfig has
 * to succeed first, as it fills the two maps that the other routines and the asset lookup read.
 * The start routines yield their job while it runs and then a last value, "ok" or an error text.
 * ShowDownloadSizePrompt asks about the same packs that the start needs, and is silent when the
 * device holds them.
 */
namespace Dravo.Client;

/// <summary>The manifest says which pack holds what; the tables and the language come from packs.</summary>
public sealed partial class ResourceManager
{
    /// <summary>
    /// From an asset's base name to its pack's name; a name missing here is taken for an asset that
    /// came with the program.
    /// </summary>
    private static readonly Dictionary<string, string> s_bundleIndex = [];
    /// <summary>
    /// From a pack's name to its record. ResourcePackManager writes its own marks into these
    /// records, so they are not read-only data.
    /// </summary>
    private static readonly Dictionary<string, JsonTree> s_bundleMap = [];

    public static string GetUpdateConfigUrl() =>
        $"{s_update_config_root_url}/{VersionNo.core_version_string}_update.json?n={XUtil.GetUnixTimeStamp()}";

    public static JsonTree? GetBundleInfo(string name) => s_bundleMap.GetValueOrDefault(name);

    /// <summary>
    /// Null, not an empty list, when there is no manifest; callers have to allow for it.
    /// </summary>
    public static List<JsonTree>? GetAllBundleInfo() => s_bundleMap.Count == 0 ? null : [.. s_bundleMap.Values];

    public static int GetTotalSize(List<string> names) => names.Sum(static name => GetBundleInfo(name)?.GetInt("size") ?? 0);

    public static List<string> GetPreUpdateList() => [LocalizationMgr.language];

    /// <summary>By these the server knows whether the player reads what it reckons with.</summary>
    public static List<string> GetHashesInUse() =>
        [.. GetPreUpdateList().Append("script").Select(GetBundleInfo).OfType<JsonTree>().Select(static info => info.GetString("hash"))];

    /// <summary>Tries each download address in turn; the one that answers also serves the packs.</summary>
    public static IEnumerator DownloadUpdateConfig()
    {
        List<string> addresses = DownUrls();
        // With no address in the list there is still one attempt, at the address already set. The
        // address is changed just when there are two or more to choose from.
        int attempts = Math.Max(1, addresses.Count);
        for (int i = 0; i < attempts; i++)
        {
            if (attempts > 1)
            {
                // Must come before GetUpdateConfigUrl is called, which builds on the root that
                // RefreshServerUrl renews.
                serverConfig.SetString("down_url", addresses[i]);
                RefreshServerUrl();
                Log.Info("try downurl :" + addresses[i]);
            }
            WaitForDownloadFile job = DownloadFile(GetUpdateConfigUrl());
            s_curStartStage = job;
            Log.Info("DownloadUpdateConfig" + job.resourceDownUrl);
            while (!job.isLoadOver) yield return job;
            if (job.state == IWaitForLoad.STATE.ERROR)
            {
                // Failures before the last are merely logged. With three addresses, attempts 0 and
                // 1 go on to the next, and attempt 2 reports the error.
                if (i < attempts - 1)
                {
                    Log.Info("try next downurl");
                    continue;
                }
                s_loading_error = "download file error: " + job.resourceDownUrl;
                Log.Info(s_loading_error);
                yield return job.error;
                yield break;
            }
            // A file that arrives but cannot be parsed ends the search at once; the remaining
            // addresses are not tried.
            if (JsonTree.Parse(job.text) is not { } manifest)
            {
                yield return s_loading_error = "parse file error: " + job.resourceDownUrl;
                yield break;
            }
            AddManifest(manifest.GetSubJsonTree("index") ?? JsonTree.Empty, manifest.GetSubJsonTree("bundles") ?? JsonTree.Empty);
            // Comes after AddManifest because the list of downloads to keep is taken from the
            // merged map, with addresses under the root that has just answered.
            World.Current.Device.Downloads.KeepOnly(s_bundleMap.Values.Select(static info => (AddressOf(info), info.GetString("hash"))));
            Log.Info("DownloadUpdateConfig ok" + job.resourceDownUrl);
            yield return "ok";
            yield break;
        }
    }

    /// <summary>The texts of the player's language, unless the server leaves them to the program. The job is kept, so the pack stays loaded.</summary>
    public static IEnumerator DownloadPreupdateResourcePacks()
    {
        // A language without a pack is left out here instead of failing the job.
        WaitForDownloadResourcePacks job = new WaitForDownloadResourcePacks(GetPreUpdateList().FindAll(static pack => GetBundleInfo(pack) is not null));
        ScheduleWaitForRequest(job);
        s_curStartStage = job;
        while (!job.isLoadOver) yield return job;
        if (job.state == IWaitForLoad.STATE.ERROR) s_loading_error = "download file error: " + job.error;
        yield return job.error;
    }

    public static IEnumerator LoadScriptBundle()
    {
        const string pack = "script";
        IWaitForLoadResourcePack? job = ResourcePackManager.instance.LoadResourcePackAsync(pack, false);
        s_curStartStage = job;
        while (job is { isLoadOver: false }) yield return job;
        // Unlike a missing language, a missing script pack is an error: without a record there is
        // no job, and this text takes the place of the job's own.
        string error = job?.error ?? $"the manifest has no pack {pack}";
        if (error != "ok") s_loading_error = "download script error: " + error;
        yield return error;
    }

    public static IEnumerator DownloadLocalizationResourcePack(string language)
    {
        if (GetBundleInfo(language) is null)
        {
            yield return "ok"; // the program's own texts do
            yield break;
        }
        IWaitForLoadResourcePack? job = ResourcePackManager.instance.LoadResourcePackAsync(language, false);
        s_curStartStage = job;
        while (job is { isLoadOver: false }) yield return job;
        yield return job?.error ?? $"the manifest has no pack {language}";
    }

    /// <summary>Tells the player how much is still to be loaded before the game starts, if anything is.</summary>
    public static IEnumerator ShowDownloadSizePrompt()
    {
        double total = 0;
        foreach (string name in GetPreUpdateList().Append("script"))
        {
            if (GetBundleInfo(name) is not { } info) continue;
            // What the device holds under the same address and hash need not be loaded, so it is
            // not counted.
            if (!World.Current.Device.Downloads.Holds(AddressOf(info), info.GetString("hash"))) total += info.GetInt("size");
        }
        if (total <= 0) yield break;
        // Bytes become mebibytes with at most one decimal: 3670016 gives "3.5M" and 5242880 gives
        // "5M".
        string size = (total / 1024 / 1024).ToString("0.#", CultureInfo.InvariantCulture) + "M";
        yield return UIMgr.instance.ShowOKMessageBoxAsync(Localization.Get("s_down_prompt", size), "");
    }

    private static string AddressOf(JsonTree info) => $"{bundleDownRootUrl}/{info.GetString("file")}";

    /// <summary>
    /// Clears both maps first, so the merge finds no known hash to compare and unloads no pack.
    /// </summary>
    internal static void SetManifest(JsonTree index, JsonTree bundles)
    {
        s_bundleIndex.Clear();
        s_bundleMap.Clear();
        AddManifest(index, bundles);
    }

    /// <summary>Entries are added or replaced; those of an earlier manifest stay.</summary>
    internal static void AddManifest(JsonTree index, JsonTree bundles)
    {
        foreach ((string name, object? _) in index) s_bundleIndex[name] = index.GetString(name);
        foreach ((string name, object? info) in bundles)
        {
            // An entry that is not a record is skipped, and an earlier one of that name stays.
            if (info is not JsonTree record) continue;
            // The server was renewed while the program ran.
            if (GetBundleInfo(name) is { } known && known.GetString("hash") != record.GetString("hash")) ResourcePackManager.instance.UnloadBundle(name);
            // Stored after the comparison, which needs the old hash. The record is replaced even
            // when the hash is the same, so marks such as "cached" on the old one are not carried
            // over.
            s_bundleMap[name] = record;
        }
    }
}
