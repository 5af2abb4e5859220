namespace Dravo.Client;

/// <summary>Levels by name, and those kept after they were left: the way back into the city costs nothing.</summary>
public sealed partial class ResourceManager
{
    private static readonly Dictionary<string, LevelCacheEntry> s_levelCache = [];
    private static readonly List<string> s_expiredLevels = [];

    public static WaitForLoadLevel LoadLevelAsync(string name, ILoadLevelCallback? callback, JsonTree ps)
    {
        WaitForLoadLevel job = new WaitForLoadLevel(name, callback, ps);
        ScheduleWaitForRequest(job);
        return job;
    }

    public static void AddLevelToCache(string name)
    {
        LevelCacheEntry entry = new LevelCacheEntry(name);
        s_levelCache[name] = entry;
        entry.Deactivate();
        Leftovers.Shared.Add(entry); // eight minutes of play see many, and each holds its whole landscape
    }

    /// <returns>False when the level isn't kept.</returns>
    public static bool LoadLevelFromCache(string name)
    {
        if (!s_levelCache.Remove(name, out LevelCacheEntry? entry)) return false;
        Leftovers.Shared.Take(entry);
        // Whatever is still left of the last level must not stand in this one.
        World.Current.ClearScene();
        entry.Activate();
        return true;
    }

    public static void DestroyLevelFromCache(string name)
    {
        if (!s_levelCache.Remove(name, out LevelCacheEntry? entry)) return;
        Leftovers.Shared.Take(entry);
        entry.Dispose();
    }

    /// <summary>A stopped clock ages nothing.</summary>
    public static void UnloadUnUsedLevelCache()
    {
        GameClock clock = World.Current.Clock;
        float limit = GlobalManager.defaultCacheClearInterval / clock.TimeScale;
        foreach ((string name, LevelCacheEntry entry) in s_levelCache)
            if (clock.Time - entry.touchTime > limit) s_expiredLevels.Add(name);
        foreach (string name in s_expiredLevels) DestroyLevelFromCache(name);
        if (s_levelCache.Count > 0) Log.Info("level cache count " + s_levelCache.Count);
        s_expiredLevels.Clear();
    }
}
