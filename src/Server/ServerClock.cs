using System.Globalization;

namespace Dravo.Server;

/// <summary>The server's time. All rules ask here and never the machine, so that a tester can move it.</summary>
public sealed class ServerClock
{
    // Farther away, times no longer fit into what is computed with them.
    private static readonly TimeSpan s_largestShift = TimeSpan.FromDays(3660);

    /// <summary>The game is no older: a machine whose clock says less has lost the time, say because its battery was empty.</summary>
    private static readonly DateTime s_beginning = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private long _shiftTicks;

    /// <summary>By how much a lost clock is behind this world.</summary>
    private TimeSpan _lost;

    private readonly TimeZoneInfo _zone;

    /// <summary>What the rule on this thread catches up with was due then.</summary>
    [ThreadStatic]
    private static DateTime? s_due;

    public ServerClock(int? zoneMinutes = null) : this(zoneMinutes is { } minutes
        ? TimeZoneInfo.CreateCustomTimeZone("server", TimeSpan.FromMinutes(minutes), null, null)
        : TimeZoneInfo.Local)
    {
    }

    public ServerClock(TimeZoneInfo zone) => _zone = zone;

    /// <summary>After a tester has moved the clock.</summary>
    public event Action? Moved;

    /// <summary>Minutes by which local time is ahead of UTC now; summer time changes them.</summary>
    public int ZoneMinutes => ZoneAt(UtcNow);

    /// <summary>When summer time begins or ends within a week, and the same minutes from then on; null in all other weeks.</summary>
    public (DateTime Time, int Minutes)? ZoneToCome
    {
        get
        {
            (DateTime before, DateTime after) = (UtcNow, UtcNow.AddDays(7));
            (int now, int then) = (ZoneAt(before), ZoneAt(after));
            if (now == then) return null;
            while (after - before > TimeSpan.FromSeconds(1))
            {
                DateTime middle = before + (after - before) / 2;
                if (ZoneAt(middle) == now) before = middle;
                else after = middle;
            }
            return (after, then);
        }
    }

    /// <summary>How far a tester has moved this clock ahead of the machine's: ten years at most, either way.</summary>
    public TimeSpan Shift
    {
        get => TimeSpan.FromTicks(Interlocked.Read(ref _shiftTicks));
        set
        {
            Interlocked.Exchange(ref _shiftTicks, Math.Clamp(value.Ticks, -s_largestShift.Ticks, s_largestShift.Ticks));
            Moved?.Invoke();
        }
    }

    /// <summary>The moment at which things happen: the present one, or for what the world catches up with the one at which it was due.</summary>
    public DateTime UtcNow => s_due ?? Present;

    /// <summary>What clocks on the wall show, whatever is being caught up with.</summary>
    public DateTime Present => StandsAt is { } stands ? Found(stands) : Found(MachineNow) + Ahead + Shift;

    /// <summary>The moment of what is being caught up with; null for whatever happens now.</summary>
    public static DateTime? Due => s_due;

    /// <summary>
    /// Does something at the moment at which it was due, though nobody was there then: for its rules that moment is now. Nothing is done before
    /// its time.
    /// </summary>
    public void At(DateTime? due, Action work)
    {
        DateTime? before = s_due;
        if (due < UtcNow) s_due = due;
        try
        {
            work();
        }
        finally
        {
            s_due = before;
        }
    }

    /// <summary>By how much all clocks of this program begin ahead of the machine's: tests have a date and an hour of their own.</summary>
    internal static TimeSpan Ahead { get; set; }

    /// <summary>The moment at which a test has stopped this clock, so that it can do several things at once.</summary>
    public DateTime? StandsAt { get; set; }

    /// <summary>The machine's own time, for what no tester may shorten or prolong: sessions and tokens.</summary>
    public static DateTime MachineNow => DateTime.UtcNow;

    /// <summary>The same for whoever looks after the server: names of files and the like.</summary>
    public static DateTimeOffset MachineLocalNow => TimeProvider.System.GetLocalNow();

    /// <summary>Time goes on from a moment that the world knows, until the machine knows the date again.</summary>
    public void GoOnFrom(DateTime known)
    {
        DateTime machine = StandsAt ?? MachineNow;
        if (machine < s_beginning) _lost = (known > s_beginning ? known : s_beginning) - machine;
    }

    private DateTime Found(DateTime machine) => machine < s_beginning ? machine + _lost : machine;

    public DateTimeOffset LocalNow => ToLocal(UtcNow);

    /// <summary>Number of the current game day; it changes at <see cref="GameDay.StartHour"/>, not at midnight.</summary>
    public int Day => DayOf(UtcNow);

    /// <summary>The game day that it is, whatever is being caught up with.</summary>
    public int Today => DayOf(Present);

    public int DayOf(DateTime utc) => ToLocal(utc).AddHours(-GameDay.StartHour).DayNumber();

    /// <summary>Number of the current game week; it begins with the game day of Monday.</summary>
    public int Week => Day / 7;

    /// <summary>The moment at which a game day begins.</summary>
    public DateTime StartOf(int day) => At(day, GameDay.StartHour).UtcDateTime;

    /// <summary>A moment on the server's wall clock, which tells its hour and its day.</summary>
    public DateTimeOffset ToLocal(DateTime utc) => utc.In(TimeSpan.FromMinutes(ZoneAt(utc)));

    /// <summary>When the wall clock shows an hour of a day, by that day's number in the calendar.</summary>
    public DateTimeOffset At(int day, double hour)
    {
        DateTime shown = new DateTime(day * TimeSpan.TicksPerDay, DateTimeKind.Utc).AddHours(hour);
        // Summer time begins and ends in the night before, so the zone must be that of the moment itself.
        return new DateTimeOffset(shown.Ticks, TimeSpan.FromMinutes(ZoneAt(shown.AddMinutes(-ZoneAt(shown)))));
    }

    private int ZoneAt(DateTime utc) => (int)_zone.GetUtcOffset(utc).TotalMinutes;

    /// <summary>Letters of a moment as <see cref="Text"/> writes it.</summary>
    public const int LengthOfText = 24;

    /// <summary>The one form in which date-times travel and are stored: ISO text with its zone.</summary>
    public static string Text(DateTime utc) =>
        utc.ToString("yyyy-MM-dd'T'HH:mm:ss.fff'Z'", CultureInfo.InvariantCulture);

    public static DateTime Parse(string text, DateTime otherwise) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture,
            DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal, out DateTime time) ? time : otherwise;
}
