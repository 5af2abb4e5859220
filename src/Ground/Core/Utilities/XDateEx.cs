namespace Dravo.Client;

/// <summary>Spans, days and hours for countdowns and activity windows.</summary>
public static class XDateEx
{
    private static GameClock Clock => World.Current.Clock;

    public static int GetSecondsBetween(DateTime d1, DateTime d2) => Whole((d2 - d1).TotalSeconds);

    public static int GetMinutesBetween(DateTime d1, DateTime d2) => Whole((d2 - d1).TotalMinutes);

    public static int GetHoursBetween(DateTime d1, DateTime d2) => Whole((d2 - d1).TotalHours);

    public static int GetDaysBetween(DateTime d1, DateTime d2) => Whole((d2 - d1).TotalDays);

    /// <param name="clamp">Nothing below 0.</param>
    public static int GetSecondsBetween2(DateTime start, DateTime end, bool clamp) => Clamp((end - start).TotalSeconds, clamp);

    /// <summary>Whole seconds until the server's clock is there; 0 only when it is.</summary>
    public static int SecondsTo(DateTime end) => SecondsTo(end, TimeMgr.Now);

    public static int SecondsTo(DateTime end, DateTime from) => (int)Math.Clamp(Math.Ceiling((end - from).TotalSeconds), 0, int.MaxValue);

    public static int GetMilliSecondsBetween(DateTime d1, DateTime d2, bool clamp) => Clamp((d2 - d1).TotalMilliseconds, clamp);

    public static bool IsToday(DateTime date) => Clock.ToLocal(date).Midnight() == Clock.LocalNow.Midnight();

    /// <summary>Monday 1 to Sunday 7.</summary>
    public static int GetWeekDay(DateTimeOffset date) => date.WeekDay();

    /// <summary>That hour and minute of the server's day.</summary>
    public static DateTimeOffset GetSpecifiedHourTime(int hour, int minute) =>
        TimeMgr.instance!.WhenServerShows(GlobalManager.serverLocalTime.Midnight().AddHours(hour).AddMinutes(minute));

    public static DateTime UnixTimeStampToDateTime(double seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    public static int GetTimeStamp() => (int)Math.Round((Clock.UtcNow - DateTime.UnixEpoch).TotalSeconds);

    /// <summary>Weeks begin on Monday; the first one holds the year's first Thursday.</summary>
    public static int WeekOfYear(DateTime date) => ISOWeek.GetWeekOfYear(date);

    /// <summary>The hour at which it is then here.</summary>
    public static string ToShortTimeString(DateTime date) => LocalizationMgr.FormatMoment(date, "t");

    /// <summary>How long ago somebody was here.</summary>
    public static string GetLoginTimeDesc(DateTime now, DateTime login)
    {
        double minutes = (now - login).TotalMinutes;
        return minutes switch
        {
            < 1 => Localization.Get("s_just_time"),
            < 60 => Count("s_minute", minutes),
            < 1440 => Count("s_hours", minutes / 60),
            _ => Count("s_days", minutes / 1440),
        };

        static string Count(string key, double count) => Localization.Get(key, (int)count);
    }

    private static int Whole(double span) => Math.Abs((int)Math.Floor(span));

    private static int Clamp(double span, bool clamp) => clamp ? Math.Max(0, (int)span) : (int)span;
}
