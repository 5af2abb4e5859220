namespace Dravo.Client;

/// <summary>The battle clock: real time between frames times the time scale, with a frame counter of its own.</summary>
public sealed class BattleTime : Component
{
    /// <summary>Logic hooks run on frames whose number is a multiple of this.</summary>
    public const int loginFrameRate = 3;

    /// <summary>What a frame counts as while there is no measured one.</summary>
    public const float NominalFrame = 1f / 30;

    private int m_frame_no;
    private float m_last_f_time;
    private float m_time;

    /// <summary>Real time between the last two updates.</summary>
    public float C { get; private set; } = 0.03333f;

    public static BattleTime? instance { get; private set; }

    public static float time => instance?.m_time ?? 0;

    /// <summary>The engine's scaled duration of the current frame.</summary>
    public static float deltaTime => World.Current.Clock.DeltaTime;

    public int frameCount => m_frame_no;

    protected override void OnCreated() => instance = this;

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }

    /// <summary>Moves the clock by one frame; the root calls it before the game state gets its frame.</summary>
    public void ManualUpdate()
    {
        GameClock clock = World.Current.Clock;
        if (m_frame_no == 0)
        {
            m_frame_no = clock.FrameCount;
            m_time = clock.Time;
            m_last_f_time = (float)clock.RealTime;
            return;
        }
        m_frame_no++;
        float now = (float)clock.RealTime;
        C = now - m_last_f_time;
        m_last_f_time = now;
        m_time += clock.TimeScale * C;
    }
}
