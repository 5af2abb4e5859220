namespace Dravo.Client;

/// <summary>What lies in the scene, kind by kind: whatever grows with each visit to a place is never given back.</summary>
public sealed class DetectLeaks : XSmartBehaviour
{
    private static IEnumerable<Component> All => World.Current.Roots.SelectMany(static root => root.GetComponentsInChildren<Component>(includeInactive: true));

    /// <summary>A line for each kind, the most frequent first.</summary>
    public static string Count() => string.Join('\n', All.CountBy(static part => part.GetType().Name).OrderByDescending(static kind => kind.Value).ThenBy(static kind => kind.Key, StringComparer.Ordinal)
        .Select(static kind => $"{kind.Key}: {kind.Value}"));

    /// <summary>Writes to the log what is left when all that nobody needs has gone.</summary>
    public void Print() => StartRoutine(PrintAsync());

    /// <summary>Each object with its ancestors.</summary>
    public static void PrintMemory(IEnumerable<object?> objects)
    {
        foreach (string line in objects.OfType<SceneObject>().Select(Ancestry).Order(StringComparer.Ordinal)) Log.Info(line);
    }

    private static IEnumerator PrintAsync()
    {
        ResourceManager.UnloadUnusedResources(false);
        yield return WaitEndOfFrame.Instance;
        PrintMemory(All.Select(static part => part.Object).Distinct());
    }

    private static string Ancestry(SceneObject o)
    {
        string line = o.Name;
        for (SceneObject? above = o.Parent; above is not null; above = above.Parent) line += "-" + above.Name;
        return line;
    }
}
