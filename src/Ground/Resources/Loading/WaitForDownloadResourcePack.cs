/*
 * Has the device's download store fetch one pack, and keeps only the outcome, not the bytes. The
 * constructor sets LOADED when the store already holds the file under its address and hash, so a
 * caller can find the job over before StartLoad has run. StartLoad doesn't repeat that check.
 */
namespace Dravo.Client;

/// <summary>Puts a pack on the device without opening it.</summary>
public sealed class WaitForDownloadResourcePack : IWaitForLoad
{
    private readonly JsonTree m_bi;
    private Download? m_www;

    public WaitForDownloadResourcePack(string downRoot, JsonTree bundleInfo)
    {
        m_bi = bundleInfo;
        resourceDownUrl = $"{downRoot}/{bundleInfo.GetString("file")}";
        if (__IsVersionCached) m_state = STATE.LOADED;
    }

    public string resourceDownUrl { get; }

    public int fileSize => m_bi.GetInt("size");

    public bool __IsVersionCached => World.Current.Device.Downloads.Holds(resourceDownUrl, m_bi.GetString("hash"));

    public override float progress => ProgressOf(m_www);

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        m_www = SlowRequests.Start(() => World.Current.Device.Downloads.Fetch(resourceDownUrl, m_bi.GetString("hash")));
        if (!m_www.IsDone) yield return m_www;
        if (m_www.IsSuccess)
        {
            m_state = STATE.LOADED;
            Log.Info("DownLoad Bundle OK!" + resourceDownUrl);
        }
        else
        {
            Fail(m_www.Error);
            Log.Error("DownLoad Bundle Error!" + resourceDownUrl + m_error);
        }
        // From here progress rests on m_state alone: 1 after LOADED, 0 after ERROR.
        m_www = null;
    }
}
