namespace Dravo.Client;

/// <summary>
/// The beats of an effect that acts again and again: how many are left and when the next one is due, on the effect's clock.
/// Each beat is timed from the update that took the one before.
/// </summary>
public struct Pulses(int count, float interval, float first = 0)
{
    /// <summary>For an effect that goes on until something ends it.</summary>
    public const int Endless = int.MaxValue;

    private readonly float m_interval = interval;
    private float m_next = first;

    public int Left { get; private set; } = count;

    public readonly bool IsOver => Left < 1;

    /// <summary>A number of beats spread over a time.</summary>
    public static Pulses Over(float time, int count) => new(count, time / count);

    /// <summary>As many beats as fit into a time; one when nothing is said of how far apart they are.</summary>
    public static Pulses Every(float interval, float time) => interval > 0 ? new(Numbers.ToInt(time / interval), interval) : new(1, time);

    /// <summary>Takes the beat that is due; false when none is.</summary>
    public bool Take(float now)
    {
        if (now < m_next) return false;
        Left--;
        m_next = now + m_interval;
        return true;
    }
}
