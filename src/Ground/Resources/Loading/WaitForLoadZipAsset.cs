/*
 * Fetches a zip archive through the download store and keeps it open in m_zf, from which LoadAsset
 * reads texts. StartLoad waits for the download and passes it to Open, or turns the failed request
 * into a message with Problem. Both failure paths end in Report, which sets ERROR and logs.
 */
using Dravo.Engine.Net;

namespace Dravo.Client;

/// <summary>A pack that is a zip archive of texts: configuration tables and dictionaries.</summary>
public sealed class WaitForLoadZipAsset(string downRoot, JsonTree bundleInfo) : IWaitForLoadResourcePack(downRoot, bundleInfo)
{
    /// <summary>
    /// Seconds between two looks at the download, so its end may be noticed about that much later.
    /// </summary>
    private const float LookInterval = 0.1f;

    private ResourcePack? m_zf;
    private Download? m_download;

    public override float progress => ProgressOf(m_download);

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        Log.Info("Loading zip Bundle:" + m_resourceUrl);
        m_download = SlowRequests.Start(() => World.Current.Device.Downloads.Fetch(m_resourceUrl, Hash));
        while (!m_download.IsDone) yield return new WaitSeconds(LookInterval);
        if (m_download.IsSuccess) Open(m_download);
        else Report(Problem(m_download.Request!));
        m_download = null;
    }

    /// <summary>
    /// Gives null until the pack is open, and also for a T that can't hold a TextAsset.
    /// </summary>
    public override T? LoadAsset<T>(string path) where T : class => TextIn<T>(m_zf, path);

    public override AssetRequest<T>? LoadAssetAsync<T>(string path) where T : class => null;

    private void Open(Download file)
    {
        try
        {
            // The constructor may throw, so LOADED is set only once m_zf is there.
            m_zf = new ResourcePack(file.Bytes);
            m_state = STATE.LOADED;
            Log.Info($"ResourcePack downloaded! Loaded from local cache: {file.IsFromCache}, {m_resourceUrl}");
        }
        catch (InvalidDataException e)
        {
            // The stored copy is dropped, or the next attempt could be handed the same damaged
            // bytes.
            World.Current.Device.Downloads.Forget(m_resourceUrl, Hash);
            Report($"{m_resourceUrl} is damaged: {e.Message}");
        }
    }

    /// <summary>
    /// Finished means an answer came but was no success, so its status is worth showing; other ends
    /// have no status and are described by kind.
    /// </summary>
    private string Problem(HttpOperation request) => request.End == HttpEnd.Finished
        ? $"Network error. Please check and try again. Status Code: {request.StatusCode}-{request.StatusMessage},\n url:{m_resourceUrl}"
        : SlowRequests.Describe(request);

    private void Report(string problem)
    {
        Fail(problem);
        Log.Error(problem);
    }
}
