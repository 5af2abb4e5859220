namespace Dravo.Client;

/// <summary>
/// Base of nearly every component outside battles. It turns the engine's callbacks into hooks for each frame, for every
/// third frame and for a throttled update. A hook that throws is logged and switches its component off, not the game.
/// </summary>
public abstract class XSmartBehaviour : Component
{
    protected float m_waitInterval = 0.2f;
    protected int m_fixedInterval = 1;
    protected int m_fixedCount;
    protected bool m_paused;
    protected float m_lastPauseTime;
    protected float m_pauseKeepTime;
    private bool m_useSmartUpdate;
    private bool m_startMethodCalled;
    private bool m_isInitTime;

    public virtual bool isStarted => m_startMethodCalled;

    public bool UseSmartUpdate => m_useSmartUpdate;

    private static GameClock Clock => World.Current.Clock;

    private static bool IsLogicFrame => Clock.FrameCount % BattleTime.loginFrameRate == 0;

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
        m_lastPauseTime = Clock.Time;
        m_paused = true;
    }

    public virtual void Resume()
    {
        if (!m_paused) return;
        m_paused = false;
        m_pauseKeepTime += Clock.Time - m_lastPauseTime;
    }

    public bool IsPaused() => m_paused;

    /// <summary>Game time without the pauses that are over; a running pause still counts.</summary>
    public float GetTime() => Clock.Time - m_pauseKeepTime;

    /// <summary>Turns the throttled update on; its period is fixed in whole steps at this moment.</summary>
    public void StartSmartUpdate()
    {
        m_useSmartUpdate = true;
        m_fixedInterval = Math.Max(1, (int)MathF.Ceiling(m_waitInterval / Clock.FixedDeltaTime));
        m_fixedCount = 0;
    }

    public void StopSmartUpdate()
    {
        m_fixedCount = 0;
        m_useSmartUpdate = false;
    }

    public void DelayCall(float delay, CsCallbackFunc f) => BehaviourCalls.DelayCall(this, delay, f);

    /// <summary>Calls at the end of the next frame.</summary>
    public void NextFrame(CsCallbackFunc f) => BehaviourCalls.NextFrame(this, f);

    public void CallOnTheFrameEnd(CsCallbackFunc f) => BehaviourCalls.CallOnTheFrameEnd(this, f);

    /// <summary>The first component of a type on or below the descendant of that name.</summary>
    public T? xComponent<T>(string name) where T : class => BehaviourCalls.FindComponent<T>(this, name);

    protected override void OnStarted()
    {
        TimeInit();
        OnStart();
    }

    protected sealed override void OnFixedStep()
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

    protected sealed override void OnFrame()
    {
        try
        {
            if (!m_startMethodCalled)
            {
                m_startMethodCalled = true;
                OnLateStart();
            }
            if (m_paused) return;
            OnRenderFrameUpdate();
            if (IsLogicFrame) OnLogicFrameUpdate();
        }
        catch (Exception e)
        {
            SwitchOff(e);
        }
    }

    protected sealed override void OnLateFrame()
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

    private void SwitchOff(Exception e)
    {
        GlobalManager.LogException(e);
        Enabled = false;
    }
}
