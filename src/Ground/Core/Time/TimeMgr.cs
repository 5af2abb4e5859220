namespace Dravo.Client;

/// <summary>
/// The server's clock, kept as its distance from the device's: countdowns and activity windows go by it.
/// Equals the device clock until the first reply has brought the server's time.
/// </summary>
public sealed class TimeMgr : XSmartBehaviour
{
    /// <summary>Exact: a moment less, and five minutes ago would be four.</summary>
    private TimeSpan m_delta;

    /// <summary>The device's clock in the last frame.</summary>
    private DateTime m_last;

    private static TimeMgr? s_instance;

    public static TimeMgr? instance => s_instance;

    /// <summary>The server's offset from UTC in minutes.</summary>
    public int utcOffsetServer { get; set; }

    /// <summary>When summer time begins or ends there, and its offset from then on. The server tells it a week before.</summary>
    public (DateTime Time, int Minutes) utcOffsetToCome { get; set; } = (DateTime.MaxValue, 0);

    public int hoursOffset => (int)m_delta.TotalHours;

    /// <summary>The server's clock; the device's where no server has been asked.</summary>
    public static DateTime Now => s_instance?.serverUTCTime ?? Clock.UtcNow;

    public DateTime serverUTCTime => Clock.UtcNow + m_delta;

    private static GameClock Clock => World.Current.Clock;

    protected override void OnCreated() => s_instance = this;

    protected override void OnDestroyed()
    {
        if (s_instance == this) s_instance = null;
    }

    /// <summary>Whoever sets the device's clock back sets back no countdown.</summary>
    public override void OnRenderFrameUpdate()
    {
        DateTime now = Clock.UtcNow;
        if (now < m_last) m_delta += m_last - now;
        m_last = now;
    }

    public void SyncServerTime(DateTime serverTime)
    {
        m_last = Clock.UtcNow;
        m_delta = serverTime - m_last;
    }

    /// <summary>When the device's own clock is there.</summary>
    public DateTime ServerTimeToLocalTime(DateTime svrTime) => svrTime - m_delta;

    /// <summary>An hour on the server's wall clock, as this device's wall clock shows it.</summary>
    public DateTimeOffset ServerHoursToLocalHours(DateTimeOffset svrTime) => Clock.ToLocal(svrTime.UtcDateTime);

    public DateTimeOffset GetServerLocalTime() => ToServerHours(serverUTCTime);

    /// <summary>A moment on the server's wall clock, by which its days and hours go.</summary>
    public DateTimeOffset ToServerHours(DateTime moment) => moment.In(TimeSpan.FromMinutes(moment < utcOffsetToCome.Time ? utcOffsetServer : utcOffsetToCome.Minutes));

    /// <summary>When the server's wall clock shows an hour that was reckoned by today's offset.</summary>
    public DateTimeOffset WhenServerShows(DateTimeOffset hour) => new(hour.Ticks, ToServerHours(hour.UtcDateTime).Offset);

    public int GetClientUtcOffset() => (int)Clock.UtcOffset.TotalMinutes;

    public int GetTimeStamp(int time) => time == 0 ? 0 : time + (int)m_delta.TotalSeconds;

    /// <summary>The server's current Unix time.</summary>
    public int GetTimeStamp() => (int)Math.Round((Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds) + (int)m_delta.TotalSeconds;
}

/// <summary>Time that ignores the time scale.</summary>
public static class RealTime
{
    public static double time => World.Current.Clock.UnscaledTime;

    public static float deltaTime => World.Current.Clock.UnscaledDeltaTime;
}
