/*
 * Counts down the seconds given to StayFor in SmartUpdate, which OnStart sets going, then closes
 * the screen.
 */
namespace Dravo.Client;

/// <summary>A screen that goes away by itself.</summary>
public abstract class PassingUI : XUI
{
    private float m_hiddenTime;

    public override void OnStart()
    {
        base.OnStart();
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        // Without a running countdown nothing closes; this also keeps CloseUI from being repeated.
        if (m_hiddenTime <= 0) return;
        m_hiddenTime -= m_waitInterval;
        if (m_hiddenTime <= 0) CloseUI();
    }

    /// <summary>From now on.</summary>
    protected void StayFor(float seconds) => m_hiddenTime = seconds;
}
