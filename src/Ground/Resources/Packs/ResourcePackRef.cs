namespace Dravo.Client;

/// <summary>Keeps the pack of an object's resource loaded as long as the object exists.</summary>
public sealed class ResourcePackRef : Component
{
    private IWaitForLoadResourcePack? m_reqResourcePack;

    public void Init(string path)
    {
        string bundle = ResourceManager.GetBundleNameByResPath(path);
        if (bundle.Length == 0) return;
        Release();
        m_reqResourcePack = ResourcePackManager.instance.LoadResourcePackAsync(bundle, false);
        m_reqResourcePack?.IncRef();
    }

    protected override void OnDestroyed() => Release();

    private void Release()
    {
        m_reqResourcePack?.DecRef();
        m_reqResourcePack = null;
    }
}
