namespace Dravo.Client;

/// <summary>Gives back what is no longer used, and tells what is.</summary>
public sealed partial class ResourceManager
{
    /// <summary>Objects with this in their names are listed by the memory report.</summary>
    private const string Marker = "leak_check";

    /// <summary>Never read; kept for the tools that set it.</summary>
    private static float s_threshold = float.MaxValue;

    /// <summary>For whoever looks into the memory while the game runs.</summary>
    public static bool debugMemory { get; set; }

    public static void SetWatchLoadTime(float threshold) => s_threshold = threshold;

    public static void UnloadUnusedResources(bool force)
    {
        ResourceObjectPool.instance.UnloadUnusedObjects(force);
        EmptyObjectPool.instance.UnloadUnusedObjects(force);
        ResourcePackManager.instance.UnloadUnusedBundles();
        AssetCache.UnloadUnUsedAssetCache();
        UnloadUnUsedLevelCache();
        // In the background: the city asks for it while the player looks on.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Optimized, blocking: false);
    }

    public static void PrintMemoryUsage()
    {
        List<SceneObject> objects = AllObjects();
        List<Component> components = [.. objects.SelectMany(static o => o.Components)];
        Report("All ", objects.Count + components.Count, objects.Count(IsActive) + components.Count(IsActive));
        Report("Objects ", objects.Count, objects.Count(IsActive));
        Report("Components ", components.Count, components.Count(IsActive));
        Log.Info("gc memory " + GC.GetTotalMemory(forceFullCollection: false));
        PrintMemory(objects);

        static void Report(string label, int loaded, int active) => Log.Info($"{label}{loaded} {active}");
        static bool IsActive(object o) => o is SceneObject { ActiveInHierarchy: true } or Component { IsRunning: true };
    }

    public static void PrintMemory(IEnumerable<SceneObject> objects)
    {
        foreach (string line in objects.Where(static o => o.Name.Contains(Marker)).Select(Describe).Order(StringComparer.Ordinal))
            Log.Info(line);

        static string Describe(SceneObject o) => string.Join("-", o.Path.Split('/', StringSplitOptions.RemoveEmptyEntries).Reverse());
    }

    public void PrintMem() => StartRoutine(PrintAfterRelease());

    private static IEnumerator PrintAfterRelease()
    {
        UnloadUnusedResources(false);
        yield return WaitEndOfFrame.Instance;
        PrintMemoryUsage();
    }

    private static List<SceneObject> AllObjects()
    {
        List<SceneObject> found = new List<SceneObject>();
        foreach (SceneObject root in World.Current.Roots) Collect(root);
        return found;

        void Collect(SceneObject at)
        {
            found.Add(at);
            foreach (SceneObject child in at.Children) Collect(child);
        }
    }
}
