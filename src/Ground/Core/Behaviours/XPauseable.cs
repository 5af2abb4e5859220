namespace Dravo.Client;

/// <summary>A clock on battle time that leaves out pauses: base of states, skills and effects.</summary>
public class XPauseable
{
    private float m_lastPauseTime;
    private float m_pauseKeepTime;
    private bool m_paused;

    /// <summary>A running pause still counts; the time falls back by the whole pause when it ends.</summary>
    public float GetTime() => BattleTime.time - m_pauseKeepTime;

    public void Init()
    {
        m_lastPauseTime = 0;
        m_pauseKeepTime = 0;
        m_paused = false;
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

    public virtual bool IsPause() => m_paused;

    /// <summary>Moves this clock forward.</summary>
    public virtual void AddSeconds(float sec) => m_pauseKeepTime -= sec;

    public void ClearToNormalTime() => m_pauseKeepTime = 0;

    public float GetTimeDelay() => -m_pauseKeepTime;
}
