using System.Globalization;

namespace Dravo.Server;

/// <summary>The server's time. All rules ask here and never the machine, so that a tester can move it.</summary>
public sealed class ServerClock
{
    /// <summary>Daily counters start again at this hour of the server's local time.</summary>
    public const int DayStartHour = 6;

    private long _shiftTicks;

    public ServerClock(int? zoneMinutes = null) =>
        ZoneMinutes = zoneMinutes ?? (int)TimeZoneInfo.Local.GetUtcOffset(DateTimeOffset.UtcNow).TotalMinutes;

    public int ZoneMinutes { get; }

    /// <summary>How far a tester has moved this clock ahead of the machine's.</summary>
    public TimeSpan Shift
    {
        get => TimeSpan.FromTicks(Interlocked.Read(ref _shiftTicks));
        set => Interlocked.Exchange(ref _shiftTicks, value.Ticks);
    }

    public DateTime UtcNow => MachineNow + Shift;

    /// <summary>The machine's own time, for what no tester may shorten or prolong: sessions and tokens.</summary>
    public static DateTime MachineNow => DateTime.UtcNow;

    public DateTime LocalNow => UtcNow.AddMinutes(ZoneMinutes);

    /// <summary>Number of the current game day; it changes at <see cref="DayStartHour"/>, not at midnight.</summary>
    public int Day => DayOf(UtcNow);

    public int DayOf(DateTime utc) =>
        (int)(utc.AddMinutes(ZoneMinutes).AddHours(-DayStartHour).Ticks / TimeSpan.TicksPerDay);

    /// <summary>Number of the current week; it begins with Monday's game day.</summary>
    public int Week => Day / 7;

    /// <summary>The moment at which a game day begins.</summary>
    public DateTime StartOf(int day) =>
        new DateTime(day * TimeSpan.TicksPerDay, DateTimeKind.Utc).AddHours(DayStartHour).AddMinutes(-ZoneMinutes);

    /// <summary>The one form in which date-times travel and are stored: ISO text with its zone.</summary>
    public static string Text(DateTime utc) =>
        utc.ToString("yyyy-MM-dd'T'HH:mm:ss.fff'Z'", CultureInfo.InvariantCulture);

    public static DateTime Parse(string text, DateTime otherwise) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture,
            DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out DateTime time) ? time : otherwise;
}
