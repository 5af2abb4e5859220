namespace Dravo.Client;

/// <summary>
/// A level that was left and may be wanted again. Its objects sleep below the logic root; their light and sky belong to
/// the landscape and travel with it.
/// </summary>
public sealed class LevelCacheEntry(string levelName) : IDisposable, ILeftover
{
    public string levelName { get; } = levelName;

    public double touchTime { get; } = World.Current.Clock.Time;

    public long Bytes { get; } = World.Current.Visuals.Scenery?.Bytes ?? 0;

    private string HolderName => "level_cache_" + levelName;

    /// <summary>What a level consists of.</summary>
    private string[] Parts => ["/Fx", "/FX", "/Static", "/HeroSpawnPoint", $"/{levelName}_logic"];

    public void Deactivate()
    {
        SceneObject holder = GlobalManager.root.CheckCreateChildObject(HolderName);
        foreach (string path in Parts)
        {
            if (GlobalManager.FindObject(path) is not { } part) continue;
            part.SetActive(false);
            part.Reparent(holder); // keeps its layer: without it rays find no ground when the level comes back
        }
        GlobalManager.FindObject("/DesignOnly")?.DestroyNow();
        if (GlobalManager.sceneRoot.IsAlive()) GlobalManager.sceneRoot.DestroyNow();
    }

    public void Activate()
    {
        if (GlobalManager.root.Find(HolderName) is not { } holder) return;
        foreach (SceneObject part in holder.Children.ToArray())
        {
            part.Reparent(null);
            part.SetActive(true);
        }
    }

    public void Drop() => ResourceManager.DestroyLevelFromCache(levelName);

    public void Dispose()
    {
        Log.Info("destroy level cache " + levelName);
        GlobalManager.root.Find(HolderName)?.DestroyNow();
    }
}
