namespace Dravo.Client;

/// <summary>Assets that were loaded, by path and type. It holds them, but never destroys them.</summary>
public static class AssetCache
{
    private sealed class AssetCacheEntry(object? obj)
    {
        public readonly object? obj = obj;
        public double touchTime = World.Current.Clock.Time;
    }

    private static readonly Dictionary<(string Path, Type Type), AssetCacheEntry> s_assetCache = [];
    private static readonly List<(string, Type)> s_tempStringList = [];

    /// <summary>An asset that has been destroyed counts as missing.</summary>
    public static T? __LoadFromCache<T>(string path) where T : class
    {
        if (!s_assetCache.TryGetValue((path, typeof(T)), out AssetCacheEntry? entry)) return null;
        entry.touchTime = World.Current.Clock.Time;
        return entry.obj is SceneObject { IsDestroyed: true } ? null : entry.obj as T;
    }

    public static void __AddToAssetCache<T>(string path, T? asset) where T : class =>
        s_assetCache[(path, typeof(T))] = new AssetCacheEntry(asset);

    public static void DestroyAssetCache<T>(string path) => s_assetCache.Remove((path, typeof(T)));

    public static bool IsInCache(string path, Type type) => s_assetCache.ContainsKey((path, type));

    /// <summary>Drops what nobody has asked for within the cache-clear interval.</summary>
    public static void UnloadUnUsedAssetCache()
    {
        GameClock clock = World.Current.Clock;
        float limit = GlobalManager.defaultCacheClearInterval / clock.TimeScale;
        foreach (((string, Type) key, AssetCacheEntry entry) in s_assetCache)
            if (clock.Time - entry.touchTime > limit) s_tempStringList.Add(key);
        foreach ((string, Type) key in s_tempStringList) s_assetCache.Remove(key);
        if (s_tempStringList.Count > 0)
            Log.Info($"destroy {s_tempStringList.Count} assets.asset cache count {s_assetCache.Count}");
        s_tempStringList.Clear();
    }

    /// <summary>For the end of a client in a program that starts another: objects of the old world are gone.</summary>
    internal static void Clear() => s_assetCache.Clear();
}
