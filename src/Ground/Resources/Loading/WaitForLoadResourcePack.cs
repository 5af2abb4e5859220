namespace Dravo.Client;

/// <summary>Loads the packs that a pack builds on, then the pack itself, from the device or the network.</summary>
public sealed class WaitForLoadResourcePack(string downRoot, JsonTree bundleInfo) : IWaitForLoadResourcePack(downRoot, bundleInfo)
{
    /// <summary>Packs whose dependencies are being asked for right now, outermost first.</summary>
    private static readonly HashSet<string> s_asking = [];

    private readonly List<IWaitForLoadResourcePack> m_deps = [];
    private ResourcePack? m_bundle;
    private Download? m_www;

    public override float progress => ProgressOf(m_www);

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        try
        {
            AskForDependencies();
            while (!m_deps.TrueForAll(static d => d.isLoadOver)) yield return false;

            Log.Info("Loading Bundle:" + m_resourceUrl);
            m_www = SlowRequests.Start(() => World.Current.Device.Downloads.Fetch(m_resourceUrl, Hash));
            if (!m_www.IsDone) yield return m_www;
            Open(m_www);
        }
        finally
        {
            m_www = null;
            // A pack that failed, in whatever way, must not hold others for ever.
            if (m_bundle is null) ReleaseDependencies();
        }
    }

    public override T? LoadAsset<T>(string path) where T : class => TextIn<T>(m_bundle, path);

    public override AssetRequest<T>? LoadAssetAsync<T>(string path) where T : class =>
        m_bundle is { } pack ? new AssetRequest<T>(() => TextIn<T>(pack, path)) : null;

    /// <summary>Closes the pack; what was taken from it stays.</summary>
    public override void Dispose()
    {
        if (m_bundle is null) return;
        ReleaseDependencies();
        Log.Info("unload bundle " + m_bundleName);
        m_bundle = null;
    }

    private void AskForDependencies()
    {
        s_asking.Add(m_bundleName);
        try
        {
            foreach (string name in m_bi.GetStringList("deps_bundle"))
            {
                // Two packs that waited for each other would never end.
                if (s_asking.Contains(name))
                {
                    Log.Error($"the pack {m_bundleName} builds on {name}, which builds on it");
                    continue;
                }
                if (ResourcePackManager.instance.LoadResourcePackAsync(name, false) is not { } job) continue;
                job.IncRef();
                m_deps.Add(job);
            }
        }
        finally
        {
            s_asking.Remove(m_bundleName);
        }
    }

    private void Open(Download file)
    {
        string problem = file.Error;
        if (file.IsSuccess)
        {
            try
            {
                m_bundle = new ResourcePack(file.Bytes);
                m_state = STATE.LOADED;
                Log.Info("DownLoad Bundle OK!" + m_bundleName);
                return;
            }
            catch (InvalidDataException e)
            {
                World.Current.Device.Downloads.Forget(m_resourceUrl, Hash);
                problem = e.Message;
            }
        }
        Fail(problem);
        Log.Error("DownLoad Bundle Error!" + m_bundleName + problem);
    }

    private void ReleaseDependencies()
    {
        foreach (IWaitForLoadResourcePack job in m_deps) job.DecRef();
        m_deps.Clear();
    }
}
