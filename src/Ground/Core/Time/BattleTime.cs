namespace Dravo.Client;

/// <summary>
/// The battle clock: real time between frames times the time scale, with a frame counter of its own. While a battle runs
/// the clock goes in steps of equal length, so that a fight is the same at every frame rate and battle speed.
/// </summary>
public sealed class BattleTime : Component
{
    /// <summary>Logic hooks run on frames whose number is a multiple of this.</summary>
    public const int loginFrameRate = 3;

    /// <summary>Seconds of a battle's step, and what a frame counts as while there is no measured one.</summary>
    public const float NominalFrame = 1f / 30;

    private int m_frame_no;
    private double m_last_f_time;
    private double m_due;
    private double m_time;
    private bool m_isStepped;

    /// <summary>Real time between the last two updates.</summary>
    public float C { get; private set; } = 0.03333f;

    public static BattleTime? instance { get; private set; }

    public static float time => (float)seconds;

    /// <summary>The same for whoever looks at it outside battles, where it may have been running for weeks.</summary>
    internal static double seconds => instance?.m_time ?? 0;

    /// <summary>A battle runs and takes the steps.</summary>
    internal static bool isStepped => instance is { m_isStepped: true };

    /// <summary>Seconds of the current step, or of the engine's frame outside battles.</summary>
    public static float deltaTime => isStepped ? NominalFrame : World.Current.Clock.DeltaTime;

    /// <summary>How far the picture is between the last step and the next, for drawing without jerks.</summary>
    public static float stepShare => instance is { m_isStepped: true } now ? (float)Math.Min(1, now.m_due / NominalFrame) : 1;

    public int frameCount => m_frame_no;

    protected override void OnCreated() => instance = this;

    protected override void OnDestroyed()
    {
        if (instance == this) instance = null;
    }

    /// <summary>Takes in a frame's time; the root calls it before the game state gets its frame.</summary>
    public void ManualUpdate()
    {
        GameClock clock = World.Current.Clock;
        double now = clock.RealTime;
        if (m_frame_no == 0)
        {
            m_frame_no = clock.FrameCount;
            m_time = clock.Time;
            m_last_f_time = now;
            return;
        }
        C = (float)(now - m_last_f_time);
        m_last_f_time = now;
        if (m_isStepped)
        {
            // Steps that a paused or loading battle did not take are no debt, nor is the time for which the machine slept.
            m_due = Math.Min(m_due, NominalFrame) + clock.TimeScale * Math.Min(C, GameClock.LongestFrame);
            return;
        }
        m_frame_no++;
        m_time += clock.TimeScale * C;
    }

    /// <summary>A battle begins: from here on it takes its steps itself, and counts them from the same start each time.</summary>
    public void BeginSteps()
    {
        m_isStepped = true;
        m_frame_no = loginFrameRate;
        m_time = 0;
        m_due = 0;
    }

    public void EndSteps() => m_isStepped = false;

    /// <summary>Moves the clock by one step if the time for it has come.</summary>
    public bool TakeStep()
    {
        if (m_due < NominalFrame) return false;
        m_due -= NominalFrame;
        Step();
        return true;
    }

    /// <summary>Moves the clock by one step without waiting for its time.</summary>
    public void Step()
    {
        m_frame_no++;
        m_time = (m_frame_no - loginFrameRate) * NominalFrame;
    }
}
