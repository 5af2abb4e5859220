/*
 * Builds a table of contests that last one day and walks through four years of dates, counting on
 * how many days each one is on. As a round lasts a single day, the count is also the number of
 * rounds.
 */
using Dravo.Server.Features;

namespace Dravo.Tests.Activities;

/// <summary>Whoever adds a contest may let it begin on any day, also on one that some months don't have.</summary>
public sealed class ContestDayTests
{
    [Fact]
    public void Each_contest_comes_once_in_its_time()
    {
        JsonTree rows = new JsonTree();
        foreach (int month in (int[])[0, 2, 4, 12])
            foreach (int day in (int[])[1, 28, 29, 30, 31])
                rows[$"{month}-{day}"] = JsonTree.Create("id", $"{month}-{day}", "month", month, "day", day, "days", 1);
        // Whatever table is asked for, it gets these same rows.
        GameTables tables = new GameTables(name => TableClasses.Apply(name, rows));
        // From 2026 to the end of 2029, so that 29 February occurs just once, in 2028. The contest
        // of 2-29 must still come four times.
        DateTime begin = new DateTime(2026, 1, 1), end = begin.AddYears(4);
        Dictionary<string, int> times = rows.Keys.ToDictionary(static id => id, static _ => 0);
        for (DateTime date = begin; date < end; date = date.AddDays(1))
        {
            int today = (int)(date.Ticks / TimeSpan.TicksPerDay);
            foreach (ActivityRound round in ActivityRound.Known(tables, today, JsonTree.Empty))
                if (round.IsOn(today)) times[round.Id]++;
        }
        // Month 0 stands for each month, 12 * 4 = 48 times; a fixed month comes 4 times, even for
        // 2-30 or 4-31.
        Assert.All(times, static one => Assert.Equal(one.Key.StartsWith("0-", StringComparison.Ordinal) ? 48 : 4, one.Value));
    }
}
