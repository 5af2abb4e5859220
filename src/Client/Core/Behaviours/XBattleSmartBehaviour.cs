namespace Dravo.Client;

/// <summary>
/// Base of everything that takes part in a battle: the hooks of <see cref="XSmartBehaviour"/>, counted in battle frames
/// and battle time. The battle loop drives it by hand, in fixed passes, unless <see cref="isAutoUpdate"/> is set.
/// </summary>
public abstract class XBattleSmartBehaviour : Component
{
    /// <summary>The component updates itself from the engine's frame instead of being driven by the battle loop.</summary>
    public bool isAutoUpdate;

    protected float m_waitInterval = 0.1f;
    protected int m_fixedInterval = 1;
    protected int m_fixedCount;
    protected bool m_paused;
    protected float m_lastPauseTime;
    protected float m_pauseKeepTime;
    private readonly List<DelayCallData> m_delayCallList = [];
    private List<CsCallbackFunc> m_callOnTheFrameEnd = [];
    private List<CsCallbackFunc> m_runningFrameEnd = [];
    private bool m_useSmartUpdate;
    private bool m_startMethodCalled;
    private bool m_isInitTime;

    private readonly record struct DelayCallData(int frameNum, CsCallbackFunc cb);

    public bool isStarted => m_startMethodCalled;

    public bool UseSmartUpdate => m_useSmartUpdate;

    private static int FrameNumber => BattleTime.instance?.frameCount ?? 0;

    private static bool IsLogicFrame => FrameNumber % BattleTime.loginFrameRate == 0;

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

    /// <summary>Starts the component once. Factories call it early; the engine's own start then finds it done.</summary>
    public void StartStep()
    {
        if (m_startMethodCalled) return;
        try
        {
            TimeInit();
            OnStart();
            m_startMethodCalled = true;
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
        }
    }

    public void TimeInit() => TimeInit(false);

    public virtual void TimeInit(bool isForce)
    {
        if (m_isInitTime && !isForce) return;
        m_paused = false;
        m_lastPauseTime = 0;
        m_pauseKeepTime = 0;
        m_isInitTime = true;
        m_callOnTheFrameEnd.Clear();
        m_delayCallList.Clear();
    }

    public virtual void Pause()
    {
        if (m_paused) return;
        m_lastPauseTime = BattleTime.time;
        m_paused = true;
    }

    public virtual void Resume()
    {
        if (!m_paused) return;
        m_paused = false;
        m_pauseKeepTime += BattleTime.time - m_lastPauseTime;
    }

    public bool IsPaused() => m_paused;

    /// <summary>Battle time without the pauses that are over; a running pause still counts.</summary>
    public float GetTime() => BattleTime.time - m_pauseKeepTime;

    /// <summary>Turns the throttled update on; its period is fixed in whole frames at this moment.</summary>
    public void StartSmartUpdate()
    {
        m_useSmartUpdate = true;
        m_fixedInterval = Math.Max(1, FramesIn(m_waitInterval, MathF.Ceiling));
        m_fixedCount = 0;
    }

    public void StopSmartUpdate()
    {
        m_fixedCount = 0;
        m_useSmartUpdate = false;
    }

    /// <summary>One frame of hooks. A throwing throttled update does not cost the others their turn in this frame.</summary>
    public void ManualUpdate()
    {
        if (m_useSmartUpdate)
        {
            m_fixedCount++;
            if (m_paused) return;
            RunSmartUpdate();
        }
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

    public void ManualLateUpdate()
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

    /// <summary>Runs the delayed calls that are due, newest first. Each leaves the list before it runs, so it runs once.</summary>
    public void ManualStartRoutine()
    {
        int frame = FrameNumber;
        for (int i = m_delayCallList.Count - 1; i >= 0; i--)
        {
            // A call may have emptied the list.
            if (i >= m_delayCallList.Count || frame < m_delayCallList[i].frameNum) continue;
            CsCallbackFunc cb = m_delayCallList[i].cb;
            m_delayCallList.RemoveAt(i);
            RunGuarded(cb);
        }
    }

    /// <summary>Runs the frame-end calls, newest first; those queued meanwhile wait for the next frame's end.</summary>
    public void ManualCallOnTheFrameEnd()
    {
        if (m_callOnTheFrameEnd.Count == 0) return;
        (m_runningFrameEnd, m_callOnTheFrameEnd) = (m_callOnTheFrameEnd, m_runningFrameEnd);
        for (int i = m_runningFrameEnd.Count - 1; i >= 0; i--) RunGuarded(m_runningFrameEnd[i]);
        m_runningFrameEnd.Clear();
    }

    public void DelayCall(float delay, CsCallbackFunc f)
    {
        if (isAutoUpdate) BehaviourCalls.DelayCall(this, delay, f);
        else m_delayCallList.Add(new DelayCallData(FrameNumber + FramesIn(delay, MathF.Round), f));
    }

    public void NextFrame(CsCallbackFunc f)
    {
        if (isAutoUpdate) BehaviourCalls.NextFrame(this, f);
        else m_delayCallList.Add(new DelayCallData(FrameNumber + 1, f));
    }

    public void CallOnTheFrameEnd(CsCallbackFunc f)
    {
        if (isAutoUpdate) BehaviourCalls.CallOnTheFrameEnd(this, f);
        else m_callOnTheFrameEnd.Add(f);
    }

    /// <summary>The first component of a type on or below the descendant of that name.</summary>
    public T? xComponent<T>(string name) where T : class => BehaviourCalls.FindComponent<T>(this, name);

    protected sealed override void OnStarted() => StartStep();

    protected sealed override void OnFrame()
    {
        if (isAutoUpdate) ManualUpdate();
    }

    protected sealed override void OnLateFrame()
    {
        if (isAutoUpdate) ManualLateUpdate();
    }

    private static int FramesIn(float seconds, Func<float, float> toWhole)
    {
        // A paused game has frames of no length; the nominal frame keeps such a call from waiting for ever.
        float frame = BattleTime.deltaTime > 0 ? BattleTime.deltaTime : BattleTime.NominalFrame;
        return (int)toWhole(seconds / frame);
    }

    private void RunSmartUpdate()
    {
        if (m_fixedCount < m_fixedInterval) return;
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

    private static void RunGuarded(CsCallbackFunc f)
    {
        try
        {
            f(XEvent.Empty);
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
        }
    }

    private void SwitchOff(Exception e)
    {
        Enabled = false;
        GlobalManager.LogException(e);
    }
}
