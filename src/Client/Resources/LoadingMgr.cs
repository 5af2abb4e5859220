/*
 * Publishes the component as a shared instance, which is null until OnCreated has run; progress
 * always reads 1.
 */
namespace Dravo.Client;

/// <summary>Loads levels.</summary>
public sealed class LoadingMgr : XSmartBehaviour
{
    public static LoadingMgr instance { get; private set; } = null!;

    protected override void OnCreated() => instance = this;

    public void LoadScene(string scene_name, ILoadLevelCallback callback) => Log.Info("load scene " + scene_name);

    public float GetLoadProgress() => 1;
}
