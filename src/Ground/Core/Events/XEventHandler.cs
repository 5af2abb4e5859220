namespace Dravo.Client;

/// <summary>One listener: a callback with an optional owner, without whom it is never called.</summary>
public sealed class XEventHandler : IResetable
{
    private static readonly SimplePool<XEventHandler> s_eventPool = new();

    private CsCallbackFunc? m_csfunc;
    private Component? m_behavior;
    private bool m_use_behavior;
    private bool m_once;

    public XEventHandler() { }

    public XEventHandler(CsCallbackFunc f) => m_csfunc = f;

    /// <summary>None also when the owner has been destroyed.</summary>
    public Component? behavior => m_behavior.IsAlive() ? m_behavior : null;

    public CsCallbackFunc? csfunc => m_csfunc;

    /// <summary>A delivery has found this listener dead; the list drops it when no delivery runs any more.</summary>
    internal bool IsPassedDead { get; set; }

    public static XEventHandler AllocateHandler(Component? owner, CsCallbackFunc f, bool once)
    {
        XEventHandler handler = s_eventPool.Allocate();
        handler.Init(owner, f, once);
        return handler;
    }

    public static void FreeHandler(XEventHandler h) => s_eventPool.Free(h);

    public void Init(Component? owner, CsCallbackFunc f, bool once)
    {
        m_csfunc = f;
        m_behavior = owner;
        m_use_behavior = owner is not null;
        m_once = once;
    }

    public bool isOnce() => m_once;

    public bool IsDestroy() => m_csfunc is null || (m_use_behavior && !m_behavior.IsAlive());

    public bool IsDisenable() => m_use_behavior && m_behavior is not { Enabled: true, Object.ActiveInHierarchy: true };

    public bool IsInvalid() => IsDestroy() || IsDisenable();

    public void FlagDestroy() => m_csfunc = null;

    /// <summary>False when the listener is dead or its owner is switched off. One that throws is logged and stays.</summary>
    public bool OnCall(XEvent e)
    {
        if (IsInvalid()) return false;
        try
        {
            m_csfunc!(e);
            if (m_once) m_csfunc = null;
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        return true;
    }

    public bool OnCall(string event_name, JsonTree ps) => OnCall(new XEvent { eventName = event_name, ps = ps });

    /// <summary>Whether a new registration replaces this one. An owner of this one must match; the other's alone need not.</summary>
    public bool Equals(XEventHandler other) => (behavior is null || behavior == other.behavior) && m_csfunc == other.m_csfunc;

    public void Reset()
    {
        m_csfunc = null;
        m_behavior = null;
        m_use_behavior = false;
        m_once = false;
        IsPassedDead = false;
    }
}
