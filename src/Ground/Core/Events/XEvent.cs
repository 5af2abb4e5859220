namespace Dravo.Client;

/// <summary>What a listener gets: the name under which the event reaches it, and the event's parameters.</summary>
public sealed class XEvent : IResetable
{
    /// <summary>Passed to callbacks that need a record where there is no event.</summary>
    public static readonly XEvent Empty = new();

    private static readonly SimplePool<XEvent> s_evPool = new();

    public string eventName = "";
    public JsonTree ps = new();

    public static XEvent AllocateEvent() => s_evPool.Allocate();

    public static void FreeEvent(XEvent e) => s_evPool.Free(e);

    /// <summary>A record that belongs to the caller; firing it does not take it back.</summary>
    public static XEvent Create(string name, JsonTree ps)
    {
        XEvent e = AllocateEvent();
        e.eventName = name;
        e.ps = ps;
        return e;
    }

    public static XEvent Create(string name, params object?[] keysAndValues) => Create(name, JsonTree.Create(keysAndValues));

    public void Reset()
    {
        eventName = "";
        ps = JsonTree.Empty;
    }
}

public sealed class XEventArgs(JsonTree args) : EventArgs
{
    public JsonTree args { get; } = args;
}
