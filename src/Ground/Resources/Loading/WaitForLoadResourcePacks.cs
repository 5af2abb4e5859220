/*
 * Asks the pack manager for a list of packs and waits until each one it took on is over, whether
 * loaded or failed. StartLoad collects the jobs through Ask, then polls Count once a round. A
 * reference is held on each collected job until Dispose gives it back, so the owner has to call
 * that.
 */
namespace Dravo.Client;

/// <summary>Loads several packs and holds them until it is disposed of.</summary>
public class WaitForLoadResourcePacks(List<string> bundleNames) : IWaitForLoad
{
    protected readonly List<IWaitForLoadResourcePack> m_deps = [];
    private int m_finished;

    public int count => m_deps.Count;

    public int finished => m_finished;

    /// <summary>Bytes that had to be fetched.</summary>
    public int totalSize { get; private set; }

    public bool IsAllCached => m_deps.TrueForAll(static d => d.IsCached);

    /// <summary>
    /// The mean over the jobs: one at 1 and one at 0.5 give 0.75. An empty list is answered with 0,
    /// since dividing by its count would give NaN.
    /// </summary>
    public override float progress => m_state switch
    {
        STATE.LOADING => m_deps.Count == 0 ? 0 : m_deps.Sum(static d => d.progress) / m_deps.Count,
        STATE.LOADED => 1,
        _ => 0,
    };

    public override string loading_desc => Localization.Get("s_loading_bundles");

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        foreach (string name in bundleNames) Ask(name);
        while (!Count()) yield return false;
        // Count may have set ERROR on the way, and that must survive. With nothing to wait for, 0
        // equals 0 in the first round and the job ends LOADED.
        if (m_state != STATE.ERROR) m_state = STATE.LOADED;
        yield return true;
    }

    public virtual void Dispose()
    {
        foreach (IWaitForLoadResourcePack job in m_deps) job.DecRef();
        m_deps.Clear();
    }

    /// <summary>
    /// Names without a job and packs already LOADED are left out, so count covers only what is
    /// waited for.
    /// </summary>
    private void Ask(string name)
    {
        // One that has failed at once still counts: else the game would begin without it.
        if (ResourcePackManager.instance.LoadResourcePackAsync(name, false) is not { state: not STATE.LOADED } job) return;
        job.IncRef();
        m_deps.Add(job);
        if (!job.IsCached) totalSize += job.fileSize;
    }

    /// <summary>
    /// Counts afresh each round, as a finished job is met again in the next. A failure sets ERROR
    /// at once, yet the others are still waited for; of several failures the last in the list
    /// leaves its message.
    /// </summary>
    private bool Count()
    {
        m_finished = 0;
        foreach (IWaitForLoadResourcePack job in m_deps)
        {
            if (!job.isLoadOver) continue;
            m_finished++;
            if (job.state == STATE.ERROR) Fail(job.error);
        }
        return m_finished == m_deps.Count;
    }
}

/// <summary>The same, telling how far it is.</summary>
public sealed class WaitForDownloadResourcePacks(List<string> bundleNames) : WaitForLoadResourcePacks(bundleNames)
{
    public override string loading_desc => IsAllCached ? base.loading_desc : $"{base.loading_desc} ({finished}/{count})";
}
