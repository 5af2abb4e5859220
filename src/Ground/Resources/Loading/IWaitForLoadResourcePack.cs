namespace Dravo.Client;

/// <summary>Base of the jobs that hold one resource pack. Its holders count themselves in and out.</summary>
public abstract class IWaitForLoadResourcePack : IWaitForLoad
{
    protected readonly JsonTree m_bi;
    protected readonly string m_resourceUrl;
    protected readonly string m_bundleName;
    private int m_refCount;
    private double m_lastAccessTime = World.Current.Clock.Time;

    protected IWaitForLoadResourcePack(string downRoot, JsonTree bundleInfo)
    {
        m_bi = bundleInfo;
        m_resourceUrl = $"{downRoot}/{bundleInfo.GetString("file")}";
        m_bundleName = bundleInfo.GetString("name");
    }

    public string resourceDownUrl => m_resourceUrl;

    public int refCount => m_refCount;

    public double lastAccessTime => m_lastAccessTime;

    public JsonTree bundleInfo => m_bi;

    public int fileSize => m_bi.GetInt("size");

    protected string Hash => m_bi.GetString("hash");

    public void IncRef()
    {
        m_refCount++;
        m_lastAccessTime = World.Current.Clock.Time;
    }

    /// <summary>An unused pack goes with the registry's next round, not here.</summary>
    public void DecRef() => m_refCount--;

    /// <summary>Whether the pack is on the device.</summary>
    public bool IsCached => World.Current.Device.Downloads.Holds(m_resourceUrl, Hash);

    public abstract T? LoadAsset<T>(string path) where T : class;

    /// <summary>None when the pack has no such way of loading.</summary>
    public abstract AssetRequest<T>? LoadAssetAsync<T>(string path) where T : class;

    public virtual void Dispose() { }

    protected static T? TextIn<T>(ResourcePack? pack, string path) where T : class =>
        typeof(T).IsAssignableFrom(typeof(TextAsset)) && pack?.ReadText(path) is { } text ? new TextAsset(text) as T : null;
}
