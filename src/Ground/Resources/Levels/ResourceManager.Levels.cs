using Dravo.Engine.Scenes;

namespace Dravo.Client;

/// <summary>Levels by name, and those kept after they were left: the way back into the city costs nothing.</summary>
public sealed partial class ResourceManager
{
    public const string HomeLevel = "zhucheng";

    private static readonly Dictionary<string, LevelCacheEntry> s_levelCache = [];
    private static readonly List<string> s_expiredLevels = [];

    public static WaitForLoadLevel LoadLevelAsync(string name, ILoadLevelCallback? callback, JsonTree ps)
    {
        WaitForLoadLevel job = new WaitForLoadLevel(name, callback, ps);
        ScheduleWaitForRequest(job);
        return job;
    }

    /// <summary>Has a level ready that is soon to be seen, unless it is there already.</summary>
    /// <param name="isNear">The player is on his way there.</param>
    public static void ExpectLevel(string name, bool isNear = false)
    {
        if (!s_levelCache.ContainsKey(name) && GlobalManager.instance.currentScene.GetString("scene_name") != name) SceneLoad.Expect(World.Current, name, isNear);
    }

    /// <summary>Eight minutes of play see many, and each holds its whole landscape: of those that were left the last one stays, and from everywhere the way home.</summary>
    /// <param name="next">Where the player goes: that one makes no room.</param>
    public static void AddLevelToCache(string name, string next)
    {
        LevelCacheEntry entry = new LevelCacheEntry(name);
        s_levelCache[name] = entry;
        entry.Deactivate();
        LevelCacheEntry? wanted = s_levelCache.GetValueOrDefault(next), home = s_levelCache.GetValueOrDefault(HomeLevel);
        if (wanted is not null) Leftovers.Places.Take(wanted);
        if (home is not null) Leftovers.Places.Take(home);
        if (entry != wanted) Leftovers.Places.Add(entry);
        if (home is not null && home != wanted) Leftovers.Places.Add(home);
    }

    /// <returns>False when the level isn't kept.</returns>
    public static bool LoadLevelFromCache(string name)
    {
        if (!s_levelCache.Remove(name, out LevelCacheEntry? entry)) return false;
        Leftovers.Places.Take(entry);
        // Whatever is still left of the last level must not stand in this one.
        World.Current.ClearScene();
        entry.Activate();
        return true;
    }

    public static void DestroyLevelFromCache(string name)
    {
        if (!s_levelCache.Remove(name, out LevelCacheEntry? entry)) return;
        Leftovers.Places.Take(entry);
        entry.Dispose();
    }

    /// <summary>Those of an earlier root are gone with it, and may not take new ones of their names with them.</summary>
    private static void ForgetLevels()
    {
        foreach (LevelCacheEntry entry in s_levelCache.Values) Leftovers.Places.Take(entry);
        s_levelCache.Clear();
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
