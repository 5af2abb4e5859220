namespace Dravo.Client;

/// <summary>
/// What components in and outside battles share: hooks for each frame and every third one, a throttled update, and a clock
/// that leaves out pauses. A hook that throws is logged and switches its component off, not the game.
/// </summary>
public abstract class XFrameBehaviour : Component
{
    protected float m_waitInterval = 0.2f;
    protected int m_fixedInterval = 1;
    protected int m_fixedCount;
    protected bool m_paused;
    protected float m_lastPauseTime;
    protected float m_pauseKeepTime;
    private protected bool m_isInitTime;
    private bool m_useSmartUpdate;

    public bool UseSmartUpdate => m_useSmartUpdate;

    private protected abstract float FrameTime { get; }

    private protected abstract bool IsLogicFrame { get; }

    public virtual void OnStart() { }
    public virtual void OnLateStart() { }
    public virtual void SmartUpdate() { }
    public virtual void OnLogicFrameUpdate() { }
    public virtual void OnRenderFrameUpdate() { }
    public virtual void OnLateLogicFrameUpdate() { }
    public virtual void OnLateRenderFrameUpdate() { }

    /// <summary>A self-check that subclasses may offer; nothing in the frame calls it.</summary>
    public virtual IEnumerator Test()
    {
        yield break;
    }

    public void TimeInit() => TimeInit(false);

    public virtual void TimeInit(bool isForce)
    {
        if (m_isInitTime && !isForce) return;
        m_paused = false;
        m_lastPauseTime = 0;
        m_pauseKeepTime = 0;
        m_isInitTime = true;
    }

    public virtual void Pause()
    {
        if (m_paused) return;
        m_lastPauseTime = FrameTime;
        m_paused = true;
    }

    public virtual void Resume()
    {
        if (!m_paused) return;
        m_paused = false;
        m_pauseKeepTime += FrameTime - m_lastPauseTime;
    }

    public bool IsPaused() => m_paused;

    /// <summary>The time without the pauses that are over; a running pause still counts.</summary>
    public float GetTime() => FrameTime - m_pauseKeepTime;

    /// <summary>Turns the throttled update on; its period is fixed in whole steps at this moment.</summary>
    public void StartSmartUpdate()
    {
        m_useSmartUpdate = true;
        m_fixedInterval = Math.Max(1, StepsIn(m_waitInterval));
        m_fixedCount = 0;
    }

    public void StopSmartUpdate()
    {
        m_fixedCount = 0;
        m_useSmartUpdate = false;
    }

    /// <summary>The first component of a type on or below the descendant of that name.</summary>
    public T? xComponent<T>(string name) where T : class => BehaviourCalls.FindComponent<T>(this, name);

    /// <summary>How often the throttled update is counted in that time, rounded up.</summary>
    private protected abstract int StepsIn(float seconds);

    private protected void CountSmartUpdate()
    {
        if (!m_useSmartUpdate) return;
        m_fixedCount++;
        if (m_paused || m_fixedCount < m_fixedInterval) return;
        m_fixedCount = 0;
        try
        {
            SmartUpdate();
        }
        catch (Exception e)
        {
            SwitchOff(e);
        }
    }

    private protected void RunFrame()
    {
        if (m_paused) return;
        try
        {
            OnRenderFrameUpdate();
            if (IsLogicFrame) OnLogicFrameUpdate();
        }
        catch (Exception e)
        {
            SwitchOff(e);
        }
    }

    private protected void RunLateFrame()
    {
        if (m_paused) return;
        try
        {
            OnLateRenderFrameUpdate();
            if (IsLogicFrame) OnLateLogicFrameUpdate();
        }
        catch (Exception e)
        {
            SwitchOff(e);
        }
    }

    private protected void SwitchOff(Exception e)
    {
        Enabled = false;
        Log.Exception(e);
    }
}
