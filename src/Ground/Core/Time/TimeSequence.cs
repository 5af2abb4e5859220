/*
 * Plays a list of marks whose delays count from one common start. Marks are added first, then
 * Begin sorts them and starts the clock, and OnFrame calls those that are due until none is left
 * and the state is OVER. Pause and Resume shift the start instead of the marks.
 */
namespace Dravo.Client;

/// <summary>Runs callbacks at planned delays after its begin; a pause moves those that are left.</summary>
public sealed class TimeSequence : Component
{
    public enum STATE { IDLE = 0, RUN = 1, PAUSE = 2, OVER = 3 }

    public sealed class TimeMark
    {
        public object? userdata;
        public float delay;
        public bool triggered;
        public TimeSequenceCallBack? cb;
    }

    private readonly List<TimeMark> m_sequence = [];
    private double m_startTime;
    private double m_pauseTime;
    private STATE m_state;

    public STATE state => m_state;

    private static double Now => World.Current.Clock.Time;

    public void AddDelayedAction(float delay, object? userdata, TimeSequenceCallBack? cb) =>
        m_sequence.Add(new TimeMark { delay = delay, userdata = userdata, cb = cb });

    public void Begin()
    {
        m_state = STATE.RUN;
        m_startTime = Now;
        // OnFrame stops at the first mark that is not due, which needs the shortest delay in
        // front. The index a callback receives is the place after this sorting.
        m_sequence.Sort(static (a, b) => a.delay.CompareTo(b.delay));
    }

    public void Pause()
    {
        if (m_state != STATE.RUN) return;
        m_pauseTime = Now;
        m_state = STATE.PAUSE;
    }

    public void Resume()
    {
        if (m_state != STATE.PAUSE) return;
        m_state = STATE.RUN;
        // Begun at 100, paused at 103 and resumed at 110, the start becomes 107, and a delay of 5
        // is over at 112.
        m_startTime += Now - m_pauseTime;
    }

    /// <summary>Whatever is left comes with the next frame.</summary>
    public void Hurry()
    {
        // Any delay added to this stays below the current time, so each mark counts as due.
        if (m_state == STATE.RUN) m_startTime = double.NegativeInfinity;
    }

    public void Clear()
    {
        m_sequence.Clear();
        m_state = STATE.IDLE;
    }

    protected override void OnDisabled() => Clear();

    protected override void OnFrame()
    {
        if (m_state != STATE.RUN) return;
        bool anyLeft = false;
        for (int i = 0; i < m_sequence.Count; i++)
        {
            TimeMark mark = m_sequence[i];
            if (mark.triggered) continue;
            anyLeft = true;
            if (Now <= m_startTime + mark.delay) return;
            // Set before the call, so that a callback that throws is not called again.
            mark.triggered = true;
            mark.cb?.Invoke(mark.userdata, i);
        }
        // Reached in the frame after the last callback, or in the first one if the list is empty.
        if (!anyLeft) m_state = STATE.OVER;
    }
}
