namespace Dravo.Client;

/// <summary>Loads levels for game states, one at a time: a new load ends the one before.</summary>
public sealed class LoadingMgr : XSmartBehaviour
{
    private WaitForLoadLevel? m_asyncLoad;

    public static LoadingMgr instance { get; private set; } = null!;

    protected override void OnCreated() => instance = this;

    public void LoadScene(string scene_name, ILoadLevelCallback callback)
    {
        m_asyncLoad?.Supersede();
        m_asyncLoad = ResourceManager.LoadLevelAsync(scene_name, callback, JsonTree.Empty);
    }

    public float GetLoadProgress() => m_asyncLoad is { isLoadOver: false } load ? load.progress : 1;
}
