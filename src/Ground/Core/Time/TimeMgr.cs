namespace Dravo.Client;

/// <summary>
/// The server's clock, kept as its distance from the device's: countdowns and activity windows go by it.
/// Equals the device clock until the first reply has brought the server's time.
/// </summary>
public sealed class TimeMgr : XSmartBehaviour
{
    private const long MillisecondsAnHour = 3_600_000;

    private long m_milliDelta;
    private int m_hoursDelta;

    private static TimeMgr? s_instance;

    public static TimeMgr? instance => s_instance;

    /// <summary>The server's offset from UTC in minutes.</summary>
    public int utcOffsetServer { get; set; }

    public int hoursOffset => m_hoursDelta;

    public DateTime serverUTCTime => Clock.LocalNow.AddMilliseconds(m_milliDelta);

    private static GameClock Clock => World.Current.Clock;

    protected override void OnCreated() => s_instance = this;

    protected override void OnDestroyed()
    {
        if (s_instance == this) s_instance = null;
    }

    /// <param name="serverTime">As the reply's date-time reads on this device, in its own zone.</param>
    public void SyncServerTime(DateTime serverTime)
    {
        m_milliDelta = (long)(serverTime - Clock.LocalNow).TotalMilliseconds;
        m_hoursDelta = (int)(m_milliDelta / MillisecondsAnHour);
    }

    public DateTime ServerTimeToLocalTime(DateTime svrTime) => svrTime.AddMilliseconds(-m_milliDelta);

    /// <summary>An hour on the server's wall clock, as this device's wall clock shows it.</summary>
    public DateTime ServerHoursToLocalHours(DateTime svrTime) => svrTime.AddMinutes(GetClientUtcOffset() - utcOffsetServer);

    public DateTime GetServerLocalTime() => serverUTCTime.AddMinutes(utcOffsetServer - GetClientUtcOffset());

    public int GetClientUtcOffset() => (int)Math.Round(Clock.UtcOffset.TotalMinutes, 1);

    public int GetTimeStamp(int time) => time == 0 ? 0 : time + (int)(m_milliDelta / 1000);

    /// <summary>The server's current Unix time.</summary>
    public int GetTimeStamp() => (int)Math.Round((Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds) + (int)(m_milliDelta / 1000);
}

/// <summary>Time that ignores the time scale.</summary>
public static class RealTime
{
    public static float time => World.Current.Clock.UnscaledTime;

    public static float deltaTime => World.Current.Clock.UnscaledDeltaTime;
}
