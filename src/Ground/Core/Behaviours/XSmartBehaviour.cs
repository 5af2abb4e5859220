/*
 * Ties the shared hooks to the engine's phases. OnStart runs when the component starts,
 * OnLateStart at its first frame, just before the first frame hooks, while fixed steps count the
 * throttled update.
 */
namespace Dravo.Client;

/// <summary>Base of nearly every component outside battles; the engine's frames and fixed steps drive it.</summary>
public abstract class XSmartBehaviour : XFrameBehaviour
{
    private bool m_startMethodCalled;

    /// <summary>
    /// Still false during OnStart; turns true at the first frame.
    /// </summary>
    public virtual bool isStarted => m_startMethodCalled;

    private static GameClock Clock => World.Current.Clock;

    private protected sealed override float FrameTime => (float)Clock.Time;

    private protected sealed override bool IsLogicFrame => Clock.FrameCount % BattleTime.loginFrameRate == 0;

    public void DelayCall(float delay, CsCallbackFunc f) => BehaviourCalls.DelayCall(this, delay, f);

    /// <summary>Calls at the end of the next frame.</summary>
    public void NextFrame(CsCallbackFunc f) => BehaviourCalls.NextFrame(this, f);

    public void CallOnTheFrameEnd(CsCallbackFunc f) => BehaviourCalls.CallOnTheFrameEnd(this, f);

    protected override void OnStarted()
    {
        TimeInit();
        OnStart();
    }

    /// <summary>
    /// Fixed steps come before frame hooks, so SmartUpdate may run ahead of OnLateStart.
    /// </summary>
    protected sealed override void OnFixedStep() => CountSmartUpdate();

    protected sealed override void OnFrame()
    {
        if (m_startMethodCalled || LateStart()) RunFrame();
    }

    protected sealed override void OnLateFrame() => RunLateFrame();

    /// <summary>
    /// Rounds up to whole steps: 0.2 s at a step of 0.03 s gives 7, so 0.21 s.
    /// </summary>
    private protected sealed override int StepsIn(float seconds) => (int)MathF.Ceiling(seconds / Clock.FixedDeltaTime);

    private bool LateStart()
    {
        // Set before the hook, so an OnLateStart that throws is not run again if the component is
        // enabled later.
        m_startMethodCalled = true;
        try
        {
            OnLateStart();
            return true;
        }
        catch (Exception e)
        {
            SwitchOff(e);
            return false;
        }
    }
}
