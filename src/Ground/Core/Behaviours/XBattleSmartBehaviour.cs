namespace Dravo.Client;

/// <summary>
/// Base of everything that takes part in a battle: the hooks of <see cref="XFrameBehaviour"/>, counted in battle frames
/// and battle time. The battle loop drives it by hand, in fixed passes, unless <see cref="isAutoUpdate"/> is set.
/// </summary>
public abstract class XBattleSmartBehaviour : XFrameBehaviour
{
    /// <summary>The component updates itself from the engine's frame instead of being driven by the battle loop.</summary>
    public bool isAutoUpdate;

    private readonly List<DelayCallData> m_delayCallList = [];
    private List<CsCallbackFunc> m_callOnTheFrameEnd = [];
    private List<CsCallbackFunc> m_runningFrameEnd = [];
    private bool m_startMethodCalled;

    /// <summary>What runs outside battles counts from here: their clock may have been running for weeks then, and only distances fit in floats.</summary>
    private double m_begun;

    protected XBattleSmartBehaviour() => m_waitInterval = 0.1f;

    private readonly record struct DelayCallData(int frameNum, CsCallbackFunc cb);

    public bool isStarted => m_startMethodCalled;

    private static int FrameNumber => BattleTime.instance?.frameCount ?? 0;

    private protected sealed override float FrameTime => BattleTime.isStepped ? BattleTime.time : (float)(BattleTime.seconds - m_begun);

    private protected sealed override bool IsLogicFrame => FrameNumber % BattleTime.loginFrameRate == 0;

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
            Log.Exception(e);
        }
    }

    public override void TimeInit(bool isForce)
    {
        if (m_isInitTime && !isForce) return;
        base.TimeInit(isForce);
        m_begun = BattleTime.isStepped ? 0 : BattleTime.seconds;
        m_callOnTheFrameEnd.Clear();
        m_delayCallList.Clear();
    }

    /// <summary>One frame of hooks. A throwing throttled update does not cost the others their turn in this frame.</summary>
    public void ManualUpdate()
    {
        CountSmartUpdate();
        RunFrame();
    }

    public void ManualLateUpdate() => RunLateFrame();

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
            Guard.Run(cb, static f => f(XEvent.Empty));
        }
    }

    /// <summary>Runs the frame-end calls, newest first; those queued meanwhile wait for the next frame's end.</summary>
    public void ManualCallOnTheFrameEnd()
    {
        if (m_callOnTheFrameEnd.Count == 0) return;
        (m_runningFrameEnd, m_callOnTheFrameEnd) = (m_callOnTheFrameEnd, m_runningFrameEnd);
        for (int i = m_runningFrameEnd.Count - 1; i >= 0; i--) Guard.Run(m_runningFrameEnd[i], static f => f(XEvent.Empty));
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

    protected sealed override void OnStarted() => StartStep();

    protected sealed override void OnFrame()
    {
        if (isAutoUpdate) ManualUpdate();
    }

    protected sealed override void OnLateFrame()
    {
        if (isAutoUpdate) ManualLateUpdate();
    }

    private protected sealed override int StepsIn(float seconds) => FramesIn(seconds, MathF.Ceiling);

    private static int FramesIn(float seconds, Func<float, float> toWhole)
    {
        // A paused game has frames of no length; the nominal frame keeps such a call from waiting for ever.
        float frame = BattleTime.deltaTime > 0 ? BattleTime.deltaTime : BattleTime.NominalFrame;
        return (int)toWhole(seconds / frame);
    }
}
