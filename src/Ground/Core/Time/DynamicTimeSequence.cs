/*
 * Keeps a list of marks, each with an absolute game time, and in every frame that is not paused
 * calls those whose time has passed. A mark is removed when it is due, so it runs once. Pause and
 * Resume move the waiting marks by the length of the pause; Clear, or disabling the component,
 * drops them uncalled.
 */
namespace Dravo.Client;

/// <summary>Runs callbacks at given game times; more can be added at any moment.</summary>
public sealed class DynamicTimeSequence : Component
{
    public sealed class TimeMark
    {
        public object? userdata;
        public double time;
        public DynamicTimeSequenceCallBack? cb;
    }

    private readonly List<TimeMark> m_sequence = [];
    private double m_pauseKeepTime;
    private double m_pauseTime;
    private bool m_pause;

    public int count => m_sequence.Count;

    private static double Now => World.Current.Clock.Time;

    public TimeMark? Item(int index) => index >= 0 && index < m_sequence.Count ? m_sequence[index] : null;

    public void AddTimedAction(double time, object? userdata, DynamicTimeSequenceCallBack? cb) =>
        m_sequence.Add(new TimeMark { time = time, userdata = userdata, cb = cb });

    public void Pause()
    {
        m_pause = true;
        m_pauseTime = Now;
    }

    public void Resume()
    {
        if (!m_pause) return;
        m_pause = false;
        m_pauseKeepTime = Now - m_pauseTime;
        // Paused at 10 and resumed at 14, a mark for 12 moves to 16.
        foreach (TimeMark mark in m_sequence) mark.time += m_pauseKeepTime;
    }

    public void Clear()
    {
        m_sequence.Clear();
        m_pauseKeepTime = 0;
        m_pause = false;
    }

    protected override void OnDisabled() => Clear();

    protected override void OnFrame()
    {
        if (m_pause) return;
        double now = Now;
        // Backwards, so that a removal does not shift the marks still to be visited; of several
        // due together the last added runs first.
        for (int i = m_sequence.Count - 1; i >= 0; i--)
        {
            // A callback may have cleared the sequence.
            if (i >= m_sequence.Count || now <= m_sequence[i].time) continue;
            TimeMark mark = m_sequence[i];
            // Removed before the call, as the callback may change the list and the index with it.
            m_sequence.RemoveAt(i);
            mark.cb?.Invoke(mark.userdata);
        }
    }
}
