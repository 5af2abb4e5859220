using Dravo.Server;

namespace Dravo.Tests.Support;

internal static class WeekDays
{
    /// <summary>Lets the server's clock go on from the next time that it is this day of the week, 1 to 7, at this hour.</summary>
    public static void GoTo(this ServerClock clock, int day, double hour)
    {
        DateTimeOffset now = clock.LocalNow, then = CupWeek.MondayOf(now).AddDays(day - 1).AddHours(hour);
        clock.Shift += (then > now ? then : then.AddDays(7)) - now;
    }
}
