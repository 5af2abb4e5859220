/*
 * Keeps one load job per pack name and decides when a pack may go. LoadResourcePackAsync looks a
 * pack up in the manifest, enters its job in the map and hands it to ResourceManager, which runs
 * it; later callers share that job. Holders raise and lower the job's reference count, and
 * UnloadUnusedBundles sweeps out jobs with no references and a long enough rest. The size methods
 * join the manifest's records with the state of the jobs, so that the progress of the whole
 * download can be shown.
 */
using System.Text;

namespace Dravo.Client;

/// <summary>Knows all packs in memory, one job for each, and drops those that nobody has used for a while.</summary>
public sealed class ResourcePackManager : XSmartBehaviour
{
    /// <summary>Always wanted: they stay, and count in no size report.</summary>
    private static readonly HashSet<string> s_shareBundleMap = ["script", "share_fx", "envsound", "shadow", "ui"];

    /// <summary>
    /// The key is the pack's name in the manifest. A failed job stays in here until a new load
    /// replaces it or an unload takes it out, which is why lookups go through GetResourcePack.
    /// </summary>
    private readonly Dictionary<string, IWaitForLoadResourcePack> m_bundleMap = [];
    /// <summary>
    /// Names gathered while m_bundleMap is enumerated, so that removal can wait until the loop is
    /// over. RemoveCollected empties it, and both sweeps rely on finding it empty.
    /// </summary>
    private readonly List<string> m_tempList = [];
    private float m_clearInterval;

    public static ResourcePackManager instance { get; private set; } = null!;

    protected override void OnCreated() => instance = this;

    public override void OnStart() => m_clearInterval = GlobalManager.defaultCacheClearInterval;

    /// <summary>The pack's job, made and started when there is none or when the last one failed.</summary>
    public IWaitForLoadResourcePack? LoadResourcePackAsync(string name, bool silence)
    {
        // A known job comes back as it is: the silence wanted by this caller has no effect on it.
        if (GetResourcePack(name) is { } known) return known;
        if (ResourceManager.GetBundleInfo(name) is not { } info)
        {
            Log.Error("fail to find bundle " + name);
            return null;
        }
        // The record needs its own name, because the size report finds the job and the shared
        // packs by that field and not by the map's key.
        if (info.GetString("name").Length == 0) info.SetString("name", name);
        // HaveUnloadBundle and GetLoadingBundle pass over packs with this mark, so a silent load
        // does not show up as one to wait for.
        info.SetBool("silence", silence);
        string root = ResourceManager.bundleDownRootUrl;
        IWaitForLoadResourcePack job = Path.GetExtension(info.GetString("file")) == ".zip"
            ? new WaitForLoadZipAsset(root, info)
            : new WaitForLoadResourcePack(root, info);
        // Entered before it is scheduled, since the job's first step runs inside that call and a
        // request for the same pack from there must find this job.
        m_bundleMap[name] = job;
        ResourceManager.ScheduleWaitForRequest(job);
        return job;
    }

    /// <summary>Never starts a load; a failed one counts as none.</summary>
    public IWaitForLoadResourcePack? GetResourcePack(string name) =>
        m_bundleMap.TryGetValue(name, out IWaitForLoadResourcePack? job) && job.state != IWaitForLoad.STATE.ERROR ? job : null;

    /// <summary>
    /// Disposes the job whatever its reference count, and answers true for an unknown name as well.
    /// </summary>
    public bool UnloadBundle(string name)
    {
        if (m_bundleMap.Remove(name, out IWaitForLoadResourcePack? job)) job.Dispose();
        return true;
    }

    public void UnloadUnusedBundles()
    {
        foreach ((string name, IWaitForLoadResourcePack job) in m_bundleMap)
        {
            if (s_shareBundleMap.Contains(name) || !IsIdle(job)) continue;
            job.Dispose();
            m_tempList.Add(name);
        }
        RemoveCollected();
    }

    /// <summary>Forgets packs whose loading never began.</summary>
    public void ClearWaitBundles()
    {
        foreach ((string name, IWaitForLoadResourcePack job) in m_bundleMap)
            if (job.state == IWaitForLoad.STATE.UNLOADED) m_tempList.Add(name);
        RemoveCollected();
    }

    /// <summary>
    /// True while a pack that is not silent is still waiting or loading; one that failed counts as
    /// over.
    /// </summary>
    public bool HaveUnloadBundle() =>
        m_bundleMap.Values.Any(static j => !j.isLoadOver && !j.bundleInfo.GetBool("silence"));

    public IWaitForLoadResourcePack? GetLoadingBundle() =>
        m_bundleMap.Values.FirstOrDefault(static j => j.state == IWaitForLoad.STATE.LOADING && !j.bundleInfo.GetBool("silence"));

    public int GetAllBundleSize() => CountedBundles().Sum(static info => info.GetInt("size"));

    public int GetLoadedBundleSize() => CountedBundles().Sum(LoadedSize);

    public void PrintBundleInfo() => Log.Info(string.Concat(m_bundleMap.Values.Select(static j =>
        $"{j.bundleInfo.GetString("name")},{j.state},{j.refCount}:")));

    public void DumpBundleInfo()
    {
        StringBuilder text = new StringBuilder($"resource pack count {m_bundleMap.Count}\n");
        foreach ((string name, IWaitForLoadResourcePack job) in m_bundleMap)
            text.Append($"{name},{job.refCount},{job.state},{World.Current.Clock.Time - job.lastAccessTime}s\n");
        Log.Info(text.ToString());
    }

    private static IEnumerable<JsonTree> CountedBundles() =>
        (ResourceManager.GetAllBundleInfo() ?? []).Where(static info => !s_shareBundleMap.Contains(info.GetString("name")));

    /// <summary>
    /// Idle means no references, loading over, and a last access long enough ago. An interval of
    /// zero or less drops the wait altogether. With an interval of 300 and a time scale of 2, a gap
    /// of 150 is enough.
    /// </summary>
    private bool IsIdle(IWaitForLoadResourcePack job)
    {
        if (job.refCount != 0 || !job.isLoadOver) return false;
        GameClock clock = World.Current.Clock;
        return m_clearInterval <= 0 || clock.Time - job.lastAccessTime >= m_clearInterval / clock.TimeScale;
    }

    /// <summary>
    /// Without a usable job the pack counts in full if the device holds the file with the right
    /// hash, else as 0. With a job it counts in full once loaded, and by progress before that: a
    /// size of 1000 at progress 0.25 gives 250. The "cached" mark is kept in the manifest's record,
    /// so a pack once counted in full does not fall back to partial progress when a job loads it
    /// again.
    /// </summary>
    private int LoadedSize(JsonTree info)
    {
        int size = info.GetInt("size");
        IWaitForLoadResourcePack? job = GetResourcePack(info.GetString("name"));
        if (job is null)
        {
            string url = $"{ResourceManager.bundleDownRootUrl}/{info.GetString("file")}";
            if (!World.Current.Device.Downloads.Holds(url, info.GetString("hash"))) return 0;
        }
        else if (!info.GetBool("cached") && job.state != IWaitForLoad.STATE.LOADED)
        {
            return job.state == IWaitForLoad.STATE.LOADING ? (int)(job.progress * size) : 0;
        }
        info.SetBool("cached", true);
        return size;
    }

    private void RemoveCollected()
    {
        foreach (string name in m_tempList)
        {
            m_bundleMap.Remove(name);
            Log.Info("UnloadUnusedBundle:" + name);
        }
        m_tempList.Clear();
    }
}
