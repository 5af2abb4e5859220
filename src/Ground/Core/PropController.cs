namespace Dravo.Client;

/// <summary>
/// A game object's properties. Changes are told on the object's own bus as "property_change." and the property's path.
/// Reads fall back to the tree's prototype, so a configuration row serves what the object has no value of its own for.
/// </summary>
public sealed class PropController : XSmartBehaviour
{
    private const string ChangeEvent = "property_change";

    private static readonly Dictionary<string, string> s_changeEvents = [];

    private JsonTree? m_changePs;
    private JsonTree m_jsonTree = new();
    private EventController? m_eventCtrl;

    public override void OnStart() => m_eventCtrl = Object.GetEventController();

    public void SetString(string path, string value, bool fireEvent)
    {
        if (value == m_jsonTree.GetString(path)) return;
        m_jsonTree.SetString(path, value);
        FireIf(fireEvent, path);
    }

    public void SetInt(string path, int value, bool fireEvent)
    {
        if (value == m_jsonTree.GetInt(path, int.MinValue)) return;
        m_jsonTree.SetInt(path, value);
        FireIf(fireEvent, path);
    }

    public void SetFloat(string path, float value, bool fireEvent)
    {
        if (value == m_jsonTree.GetFloat(path)) return;
        m_jsonTree.SetFloat(path, value);
        FireIf(fireEvent, path);
    }

    public void SetBool(string path, bool value, bool fireEvent)
    {
        if (value == m_jsonTree.GetBool(path)) return;
        m_jsonTree.SetBool(path, value);
        FireIf(fireEvent, path);
    }

    public void SetObject(string path, object? value, bool fireEvent)
    {
        if (ReferenceEquals(value, GetObject(path))) return;
        m_jsonTree.SetObject(path, value);
        FireIf(fireEvent, path);
    }

    public void SetSubJsonTree(string path, JsonTree? value, bool fireEvent)
    {
        if (value == m_jsonTree.GetSubJsonTree(path)) return;
        m_jsonTree.SetSubJsonTree(path, value);
        FireIf(fireEvent, path);
    }

    public void SetTime(string path, DateTime value, bool fireEvent)
    {
        m_jsonTree.SetTime(path, value);
        FireIf(fireEvent, path);
    }

    public void SetJson(string path, string text, bool fireEvent)
    {
        m_jsonTree.SetJsonString(path, text);
        FireIf(fireEvent, path);
    }

    /// <summary>Replaces the whole tree, without an event.</summary>
    public void SetJson(JsonTree tree) => m_jsonTree = tree;

    /// <summary>The tree itself, for reads and writes without events.</summary>
    public JsonTree __GetJsonTree() => m_jsonTree;

    /// <summary>The tree by the names of a class, for reads without quotes.</summary>
    public T As<T>() where T : TypedTree, new() => m_jsonTree.As<T>();

    public void SetPrototype(JsonTree? prototype) => m_jsonTree.prototype = prototype;

    public string GetString(string path, string def = "") => m_jsonTree.GetString(path, def);

    public int GetInt(string path, int def = 0) => m_jsonTree.GetInt(path, def);

    public float GetFloat(string path, float def = 0) => m_jsonTree.GetFloat(path, def);

    public bool GetBool(string path, bool def = false) => m_jsonTree.GetBool(path, def);

    public DateTime GetTime(string path) => m_jsonTree.GetTime(path);

    public string GetJson(string path) => m_jsonTree.GetJson(path);

    public object? GetObject(string path) => m_jsonTree.GetObject(path, false);

    public List<string> GetStringList(string path) => m_jsonTree.GetStringList(path);

    public List<JsonTree> GetSubJsonTreeList(string path) => m_jsonTree.GetSubJsonTreeList(path);

    public JsonTree? GetSubJsonTree(string path, JsonTree? def = null) => m_jsonTree.GetSubJsonTree(path, def);

    public bool ContainsKey(string key) => m_jsonTree.ContainsKey(key);

    public void FirePropertyChangeEvent(string path) =>
        FirePropertyChangeEvent(path, m_changePs ??= new JsonTree { ["go"] = Object, frozen = true });

    public void FirePropertyChangeEvent(string path, JsonTree ps)
    {
        if (m_eventCtrl is null) return;
        // HP and rage change with every blow, so the names are made once.
        if (!s_changeEvents.TryGetValue(path, out string? name)) s_changeEvents.Add(path, name = $"{ChangeEvent}.{path}");
        m_eventCtrl.FireEvent(name, ps);
    }

    public void FirePropertyChangeEvent(JsonTree change_set) =>
        m_eventCtrl?.FireEventTreeRecursive(change_set, ChangeEvent, JsonTree.Create("go", Object, "change_set", change_set));

    /// <summary>Listens to a path, or with an empty one to all single changes.</summary>
    public void SetPropertyChangeEventListener(string path, Component? owner, CsCallbackFunc callback) =>
        Object.GetEventController()?.SetEventListener(path.Length == 0 ? ChangeEvent : $"{ChangeEvent}.{path}", owner, callback, once: false);

    /// <summary>
    /// For work that takes its time: one call at the end of the frame, however many of the paths a reply has changed.
    /// </summary>
    public void SetPropertyChangeEventListener(IEnumerable<string> paths, Component owner, Action work)
    {
        int dueFrame = -1;
        foreach (string path in paths) SetPropertyChangeEventListener(path, owner, _ => Call());

        void Call()
        {
            int frame = World.Current.Clock.FrameCount;
            if (dueFrame == frame) return;
            dueFrame = frame;
            if (owner.Object.ActiveInHierarchy) BehaviourCalls.CallOnTheFrameEnd(owner, _ =>
            {
                dueFrame = -1;
                work();
            });
        }
    }

    /// <summary>
    /// Merges a server's change set: values replace what was there, nulls remove it. Listeners are told when all of it is in.
    /// </summary>
    public void UpdatePropertySet(JsonTree? change_set)
    {
        if (change_set is not null) UpdatePropertySets([change_set]);
    }

    /// <summary>The same for several, each laid upon those before it.</summary>
    public void UpdatePropertySets(IEnumerable<JsonTree> change_sets)
    {
        foreach (JsonTree events in change_sets.Select(Merge).ToList()) FirePropertyChangeEvent(events);
    }

    public void PrintPropJsonTree() => Log.Info(m_jsonTree.ToString());

    public void ShowJsonTree() => PrintPropJsonTree();

    public void ShowUID() => Log.Info(GetString("uid"));

    private JsonTree Merge(JsonTree change_set)
    {
        JsonTree events = new JsonTree();
        foreach ((string key, object? value) in change_set)
        {
            if (value is not null) SetObject(key, value, fireEvent: false);
            // What is gone with all around it leaves no empty tree.
            else if (m_jsonTree.HaveOwnValue(key)) m_jsonTree.Remove(key);
            events.SetObject(key, value);
        }
        return events;
    }

    private void FireIf(bool fireEvent, string path)
    {
        if (fireEvent) FirePropertyChangeEvent(path);
    }
}

/// <summary>Names of the player's properties that several screens read.</summary>
public static class PlayerConst
{
    public const string title = "title";
    public const string nobility = "nobility";
    public const string head_id = "head_id";
    public const string level = "level";
}
