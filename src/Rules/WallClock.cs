namespace Dravo.Rules;

/// <summary>
/// A moment is a <see cref="DateTime"/> in UTC, whether it comes from a document, the server's clock or the device's. What a clock on
/// a wall shows is a <see cref="DateTimeOffset"/>: it has hours and days, and the compiler lets nobody take one for the other.
/// </summary>
public static class WallClock
{
    /// <summary>A moment as a clock shows it that far from UTC. "Never" is a day off the calendar's end, so that it is there in every zone.</summary>
    public static DateTimeOffset In(this DateTime moment, TimeSpan zone) =>
        new(Math.Clamp(moment.Ticks, TimeSpan.TicksPerDay, DateTime.MaxValue.Ticks - TimeSpan.TicksPerDay) + zone.Ticks, zone);

    /// <summary>When that day began.</summary>
    public static DateTimeOffset Midnight(this DateTimeOffset time) => time - time.TimeOfDay;

    /// <summary>Days since the calendar began, which was a Monday.</summary>
    public static int DayNumber(this DateTimeOffset time) => (int)(time.Ticks / TimeSpan.TicksPerDay);

    /// <summary>Monday 1 to Sunday 7.</summary>
    public static int WeekDay(this DateTimeOffset time) => time.DayOfWeek == DayOfWeek.Sunday ? 7 : (int)time.DayOfWeek;
}
