namespace Dravo.Client;

/// <summary>Plays described animations one after the other on its object, once.</summary>
public sealed class UITweenSequence : Component
{
    private readonly List<JsonTree?> m_tweeners = [];
    private readonly UITweenMonitor m_currentTweenMonitor = new();
    private int m_current;

    /// <summary>Called when the last animation has ended.</summary>
    public List<Action> onFinished { get; } = [];

    public void AddTweener(JsonTree? tweener) => m_tweeners.Add(tweener);

    public void SetOnFinished(Action? cb)
    {
        onFinished.Clear();
        if (cb is not null) onFinished.Add(cb);
    }

    public void Begin()
    {
        Enabled = true;
        m_current = 0;
        if (m_tweeners.Count > 0 && m_tweeners[0] is { } first) BeginTween(first);
    }

    public void Clear()
    {
        m_currentTweenMonitor.Clear();
        m_tweeners.Clear();
        m_current = 0;
        onFinished.Clear();
    }

    protected override void OnDisabled() => Clear();

    private void BeginTween(JsonTree cfg) => m_currentTweenMonitor.Start(Object, cfg, OnTweenFinished);

    private void OnTweenFinished()
    {
        if (++m_current < m_tweeners.Count)
        {
            if (m_tweeners[m_current] is { } next) BeginTween(next);
            return;
        }
        // A callback may fill and begin the sequence again; switching it off afterwards would clear that.
        Action[] callbacks = [.. onFinished];
        Enabled = false;
        foreach (Action callback in callbacks) Guard.Run(callback, static c => c());
    }
}
