namespace Dravo.Client;

/// <summary>
/// Floats short tips over whatever the player looks at: gains, rewards, changed values. Anybody may ask at any time through
/// the static builders; tips that come close together leave one after the other.
/// </summary>
[Screen("FlowTipUI")]
public partial class UIFlowTip : XUI
{
    public const int FLOW_HEIGHT = 280;
    public const float FLOW_DELAY = 0.3f;
    public const float FLOW_TIME = 1.5f;

    /// <summary>What waits to be shown, here and in <see cref="UIFlowList"/>.</summary>
    protected static readonly List<JsonTree> s_msgList = [];

    /// <summary>Called once, when nothing floats any more.</summary>
    protected static Action? s_cb;

    protected float m_flowTime;
    protected double m_lastFlowTime;
    protected readonly List<UITweenMonitor> m_flowList = [];
    private float m_flowHeight, m_flowDelay;
    private DynamicTimeSequence m_waitingList = null!;

    public UIFlowTip()
    {
        uiType = UI_TYPE.TOP;
        m_clickThrough = true;
    }

    internal bool IsFlowing => m_flowList.Count > 0 || m_waitingList.count > 0;

    protected static double Now => World.Current.Clock.Time;

    protected override void OnCreated() => m_waitingList = Object.CheckAddComponent<DynamicTimeSequence>();

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        DrainMessages();
        if (e.ps.Count > 0) AddFlow(e.ps);
    }

    /// <summary>What floats would stand still while the screen is hidden, and go on as old news with the next tip.</summary>
    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        foreach (UITweenMonitor flow in m_flowList)
        {
            flow.sceneObject?.Destroy();
            flow.Clear();
        }
        m_flowList.Clear();
    }

    /// <summary>Tips and lists wait together, but the other screen may not have started yet.</summary>
    protected virtual bool IsForThis(JsonTree msg) => !msg.HaveProperty(UIFlowList.Entries);

    /// <summary>Starts the tip now or plans it behind those that wait.</summary>
    public virtual void AddFlow(JsonTree msg)
    {
        m_flowDelay = Positive(msg, "flow_delay", FLOW_DELAY);
        m_flowHeight = Positive(msg, "flow_height", FLOW_HEIGHT);
        m_flowTime = Positive(msg, "flow_time", FLOW_TIME);
        double next = m_flowDelay + (m_waitingList.Item(m_waitingList.count - 1)?.time ?? m_lastFlowTime);
        if (m_waitingList.count == 0 && Now >= next) StartFlow(msg);
        else m_waitingList.AddTimedAction(next, null, _ => StartFlow(msg));
    }

    public virtual void StartFlow(JsonTree msg)
    {
        if (CreateWidget(Object, msg) is not { } widget)
        {
            Log.Error($"there is no tip '{msg.GetString("template")}'");
            return;
        }
        Vector3 start = widget.LocalPosition;
        JsonTree tweens = JsonTree.Create("type", "group", "value", JsonTree.Create(
            "1", JsonTree.Create("type", "position", "duration", m_flowTime, "position", start with { Y = start.Y + m_flowHeight }),
            "2", JsonTree.Create("type", "alpha", "duration", m_flowTime, "method", "EaseIn")));
        UITweenMonitor monitor = new UITweenMonitor();
        m_flowList.Add(monitor);
        monitor.Start(widget, tweens, () => EndFlow(monitor, widget, msg.GetObject("cb") as Action));
        if (msg.GetString("sound") is { Length: > 0 } sound) UIMgr.instance.PlaySound(sound);
        m_lastFlowTime = Now;
    }

    protected static float Positive(JsonTree msg, string key, float otherwise) => msg.GetFloat(key) is > 0 and var value ? value : otherwise;

    /// <summary>One broken message must not hold up the others.</summary>
    protected void DrainMessages()
    {
        JsonTree[] waiting = [.. s_msgList.Where(IsForThis)];
        s_msgList.RemoveAll(IsForThis);
        foreach (JsonTree msg in waiting) Guard.Run(() => AddFlow(msg));
    }

    protected void EndFlow(UITweenMonitor monitor, SceneObject widget, Action? cb)
    {
        m_flowList.Remove(monitor);
        widget.Destroy();
        if (m_flowList.Count > 0) return;
        cb?.Invoke();
        if (s_msgList.Count > 0 || s_cb is not { } all) return;
        s_cb = null;
        all();
    }
}
