namespace Dravo.Server.Features;

/// <summary>Offers that are renewed at fixed hours of the server's day.</summary>
internal static class Renewal
{
    /// <summary>When the present offer began, as a number that differs from that of any other one.</summary>
    public static int Last(ServerClock clock, IReadOnlyList<int> hours) => Around(clock, hours).Last;

    /// <summary>The moment of the next offer.</summary>
    public static DateTime Next(ServerClock clock, IReadOnlyList<int> hours) => clock.UtcNow + Around(clock, hours).Wait;

    private static (int Last, TimeSpan Wait) Around(ServerClock clock, IReadOnlyList<int> hours)
    {
        DateTimeOffset now = clock.LocalNow;
        int[] sorted = [.. hours.Order()];
        if (sorted.Length == 0) return (0, TimeSpan.FromDays(1));
        int today = now.DayNumber();
        DateTimeOffset last = clock.At(today - 1, sorted[^1]), next = clock.At(today + 1, sorted[0]);
        foreach (int hour in sorted)
        {
            DateTimeOffset time = clock.At(today, hour);
            if (time <= now) last = time;
            else if (time < next) next = time;
        }
        return ((int)(last.Ticks / TimeSpan.TicksPerHour), next - now);
    }
}
