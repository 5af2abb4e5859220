namespace Dravo.Client;

/// <summary>Base of everything that the game itself adds to the interface: finds widgets by name.</summary>
public abstract class XUIBehaviour : XSmartBehaviour
{
    /// <summary>Reports whether something is on.</summary>
    public delegate void BoolDelegate(bool state);

    private readonly Dictionary<string, SceneObject?> m_objectCache = [];
    protected int m_initDepth;

    /// <summary>The depth of the panel when the screen started.</summary>
    public int initDepth => m_initDepth;

    /// <summary>A name is searched anywhere below and remembered; of a path "a/b" only the first part is.</summary>
    public SceneObject? xSubObject(string name)
    {
        if (name.Contains('/')) return Object.FindAnywhere(name);
        if (m_objectCache.TryGetValue(name, out SceneObject? known) && known.IsAlive()) return known;
        return m_objectCache[name] = Object.FindSubObjectRecursive(name);
    }

    /// <summary>The first component of a type on or below the object of that name, hidden ones last; none also when anything fails.</summary>
    public T? xWidget<T>(string name) where T : class
    {
        try
        {
            SceneObject? found = xSubObject(name);
            return found?.GetComponentInChildren<T>() ?? found?.GetComponentInChildren<T>(includeInactive: true);
        }
        catch (Exception)
        {
            // Screens ask for widgets that a template may lack on purpose.
            return null;
        }
    }

    public Label? xLabel(string name) => xWidget<Label>(name);

    /// <summary>Also one that is still hidden: it needs its listener before it shows.</summary>
    public Button? xButton(string name) => xSubObject(name)?.GetComponentInChildren<Button>(includeInactive: true);

    /// <summary>The components on the direct children whose names begin with the prefix.</summary>
    public IEnumerable<T> xChildren<T>(SceneObject p, string? prefix) where T : class
    {
        foreach (SceneObject child in xSubOjects(p, prefix))
            if (child.GetComponent<T>() is { } found) yield return found;
    }

    public IEnumerable<SceneObject> xSubOjects(SceneObject p, string? prefix)
    {
        for (int i = 0; i < p.ChildCount; i++)
            if (string.IsNullOrEmpty(prefix) || p.Child(i).Name.StartsWith(prefix, StringComparison.Ordinal)) yield return p.Child(i);
    }
}
