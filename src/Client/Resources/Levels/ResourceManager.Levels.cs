namespace Dravo.Client;

/// <summary>Levels by name, and those kept after they were left: the way back into the city costs nothing.</summary>
public sealed partial class ResourceManager
{
    private static readonly Dictionary<string, LevelCacheEntry> m_levelCache = [];
    private static readonly List<string> m_expiredLevels = [];

    public static WaitForLoadLevel LoadLevelAsync(string name, ILoadLevelCallback? callback, JsonTree ps)
    {
        var job = new WaitForLoadLevel(name, callback, ps);
        ScheduleWaitForRequest(job);
        return job;
    }

    public static void AddLevelToCache(string name)
    {
        var entry = new LevelCacheEntry(name);
        m_levelCache[name] = entry;
        entry.Deactivate();
    }

    /// <returns>False when the level isn't kept.</returns>
    public static bool LoadLevelFromCache(string name)
    {
        if (!m_levelCache.Remove(name, out LevelCacheEntry? entry)) return false;
        // Whatever is still left of the last level must not stand in this one.
        World.Current.ClearScene();
        entry.Activate();
        return true;
    }

    public static void DestroyLevelFromCache(string name)
    {
        if (m_levelCache.Remove(name, out LevelCacheEntry? entry)) entry.Dispose();
    }

    /// <summary>A stopped clock ages nothing.</summary>
    public static void UnloadUnUsedLevelCache()
    {
        GameClock clock = World.Current.Clock;
        float limit = GlobalManager.defaultCacheClearInterval / clock.TimeScale;
        foreach ((string name, LevelCacheEntry entry) in m_levelCache)
            if (clock.Time - entry.touchTime > limit) m_expiredLevels.Add(name);
        foreach (string name in m_expiredLevels) DestroyLevelFromCache(name);
        if (m_levelCache.Count > 0) Log.Info("level cache count " + m_levelCache.Count);
        m_expiredLevels.Clear();
    }
}
