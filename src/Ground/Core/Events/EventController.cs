namespace Dravo.Client;

/// <summary>
/// An event bus. Firing "a.b.c" reaches the listeners of "a", then "a.b", then "a.b.c". Listeners may come, go and
/// fire while an event is delivered; dead ones are dropped afterwards.
/// </summary>
public sealed class EventController : XBattleSmartBehaviour
{
    private const float CleanupInterval = 5;

    private static readonly List<XEventHandler> s_dropped = [];

    private readonly Dictionary<string, Listeners> m_eventMap = [];
    private readonly Dictionary<string, Listeners>.AlternateLookup<ReadOnlySpan<char>> m_eventsByPart;

    public EventController() => m_eventsByPart = m_eventMap.GetAlternateLookup<ReadOnlySpan<char>>();

    /// <summary>A listener has been taken off since the last cleanup.</summary>
    public bool isHasDestroyEvent { get; private set; }

    private sealed class Listeners(string name)
    {
        public readonly string Name = name;
        public readonly List<XEventHandler> Items = [];

        /// <summary>Deliveries under way. Records go back to the pool only at 0: an outer one may still hold them.</summary>
        public int Deliveries;
    }

    public override void OnStart()
    {
        m_waitInterval = CleanupInterval;
        StartSmartUpdate();
    }

    public void SetEventListener(string name, Component? owner, CsCallbackFunc f, bool once)
    {
        XEventHandler added = XEventHandler.AllocateHandler(owner, f, once);
        if (!m_eventMap.TryGetValue(name, out Listeners? listeners)) m_eventMap.Add(name, listeners = new Listeners(name));
        bool anyDead = false;
        foreach (XEventHandler handler in listeners.Items)
        {
            if (handler.Equals(added)) handler.FlagDestroy();
            if (handler.IsDestroy()) anyDead = handler.IsPassedDead = true;
        }
        // An event that is hardly ever fired would keep each screen that has listened to it.
        if (anyDead) DropDead(listeners);
        listeners.Items.Add(added);
    }

    public void RemoveEventListener(string name, Component? owner, CsCallbackFunc f)
    {
        if (!m_eventMap.TryGetValue(name, out Listeners? listeners)) return;
        Component? living = owner.IsAlive() ? owner : null;
        foreach (XEventHandler handler in listeners.Items)
        {
            if (handler.behavior != living || handler.csfunc != f) continue;
            handler.FlagDestroy();
            isHasDestroyEvent = true;
        }
    }

    public void FireEvent(string name, JsonTree ps)
    {
        for (int dot = name.IndexOf('.'); dot >= 0; dot = name.IndexOf('.', dot + 1)) Deliver(name.AsSpan(0, dot), ps);
        Deliver(name, ps);
    }

    public void FireEvent(XEvent e) => FireEvent(e.eventName, e.ps);

    public void FireEventTreeRecursive(JsonTree events) => FireEventTreeRecursive(events, JsonTree.Empty);

    public void FireEventTreeRecursive(JsonTree change_set, JsonTree ps) => FireEventTreeRecursive(change_set, "", ps);

    /// <summary>Fires one exact name for each key of a change set, those of a nested tree before its own.</summary>
    public void FireEventTreeRecursive(JsonTree change_set, string? parent_path, JsonTree ps)
    {
        try
        {
            string prefix = string.IsNullOrEmpty(parent_path) ? "" : parent_path + ".";
            foreach ((string key, object? value) in change_set)
            {
                string name = prefix + key;
                if (value is JsonTree nested) FireEventTreeRecursive(nested, name, ps);
                Deliver(name, ps);
            }
        }
        catch (Exception e)
        {
            Log.Error($"{e} {change_set}");
        }
    }

    /// <summary>
    /// Whether anybody listens to a name without dots. Lets a hot path skip the parameters of an event that nobody hears.
    /// </summary>
    public bool IsHeard(string name) => m_eventMap.TryGetValue(name, out Listeners? listeners) && listeners.Items.Count > 0;

    public int GetEventHandlerCount(string name, Component? owner, bool includingInvalid)
    {
        if (!m_eventMap.TryGetValue(name, out Listeners? listeners)) return 0;
        Component? living = owner.IsAlive() ? owner : null;
        return listeners.Items.Count(h => h.behavior == living && (includingInvalid || !h.IsInvalid()));
    }

    public void ClearEvent(string name) => m_eventMap.Remove(name);

    /// <summary>Drops the listeners that have died without their event being fired again.</summary>
    public override void SmartUpdate()
    {
        if (!isHasDestroyEvent) return;
        isHasDestroyEvent = false;
        foreach (Listeners listeners in m_eventMap.Values)
        {
            foreach (XEventHandler handler in listeners.Items) handler.IsPassedDead |= handler.IsDestroy();
            DropDead(listeners);
        }
    }

    /// <summary>The bus listens to itself, under a name of its own. What is wrong goes to the log.</summary>
    public override IEnumerator Test()
    {
        const string name = "test";
        int heard = 0;
        void Hear(XEvent e) => heard++;
        SceneObject owner = new SceneObject(name);
        Component listener = owner.AddComponent<EventController>();
        SetEventListener(name, this, Hear, once: false);
        SetEventListener(name, listener, Hear, once: false);
        FireEvent(name, JsonTree.Empty);
        RemoveEventListener(name, this, Hear);
        owner.DestroyNow();
        FireEvent(name, JsonTree.Empty);
        if (heard != 2) Log.Error($"{heard} of 2 events have been heard");
        ClearEvent(name);
        yield break;
    }

    private void Deliver(ReadOnlySpan<char> name, JsonTree ps)
    {
        if (!m_eventsByPart.TryGetValue(name, out Listeners? listeners) || listeners.Items.Count == 0) return;
        XEvent e = XEvent.Create(listeners.Name, ps);
        listeners.Deliveries++;
        bool anyDead = false;
        int count = listeners.Items.Count;
        for (int i = 0; i < count; i++)
        {
            XEventHandler handler = listeners.Items[i];
            if (!handler.OnCall(e) && handler.IsDestroy()) anyDead = handler.IsPassedDead = true;
        }
        listeners.Deliveries--;
        XEvent.FreeEvent(e);
        if (anyDead) DropDead(listeners);
    }

    private static void DropDead(Listeners listeners)
    {
        if (listeners.Deliveries > 0) return;
        foreach (XEventHandler handler in listeners.Items)
            if (handler.IsPassedDead) s_dropped.Add(handler);
        listeners.Items.RemoveAll(static h => h.IsPassedDead);
        foreach (XEventHandler handler in s_dropped) XEventHandler.FreeHandler(handler);
        s_dropped.Clear();
    }
}
