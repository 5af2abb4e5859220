namespace Dravo.Client;

/// <summary>A countdown that also calls the screen every so many seconds, because prices fall with the time that is left.</summary>
public sealed class XCastleCountDown : XCountdown
{
    private Action? m_updateCb;
    private float m_interval = 2;
    private int fixedCount;
    private DateTime? m_lastTick;

    /// <param name="overCb">Called at the end; not by a count that begins at 0.</param>
    /// <param name="updateCb">Goes on after the end, as long as the screen is open.</param>
    public void StartCountdownAndIntervalUpdate(int seconds, MODE mode, Action? overCb, float IntervalTime, Action? updateCb)
    {
        (m_updateCb, m_interval) = (updateCb, IntervalTime);
        if (seconds > 0) m_lastTick ??= TimeMgr.Now;
        StartCountdown(seconds, mode, overCb);
    }

    public void StartCountdownAndIntervalUpdate(DateTime startTime, DateTime endTime, MODE mode, Action? overCb, float IntervalTime, Action? updateCb) =>
        StartCountdownAndIntervalUpdate(XDateEx.SecondsTo(endTime, startTime), mode, overCb, IntervalTime, updateCb);

    public override void OnRenderFrameUpdate()
    {
        base.OnRenderFrameUpdate();
        if (m_lastTick is not { } last) return;
        int passed = (int)(TimeMgr.Now - last).TotalSeconds;
        // A clock that was set back must not stop the updates.
        if (passed < 0) m_lastTick = TimeMgr.Now;
        if (passed < 1) return;
        m_lastTick = last.AddSeconds(passed);
        fixedCount += passed;
        if (fixedCount < m_interval) return;
        fixedCount = 0;
        m_updateCb?.Invoke();
    }
}
