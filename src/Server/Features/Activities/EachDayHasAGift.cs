/*
 * Walks the sign-in months in table order, gathers the day numbers they cover, then reports those
 * without a row in the gift list.
 */
using System.Globalization;

namespace Dravo.Server.Features;

/// <summary>Whoever signs in finds his month in the calendar, and something on its day.</summary>
[DataCheck]
internal sealed class EachDayHasAGift : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        HashSet<int> days = [];
        DateTime? next = null;
        foreach (SigninRow row in data.Tables.Rows<SigninRow>())
        {
            // The first row sets the start, and each later one must be the month right after it. A
            // gap ends the check.
            if (!DateTime.TryParseExact(row.Id, "yyyy_M", CultureInfo.InvariantCulture, DateTimeStyles.None, out DateTime month) || (next is not null && month != next))
            {
                report.Error("signin", row.Id, $"stands in the place of {next:yyyy_M}");
                return;
            }
            next = month.AddMonths(1);
            // A BeginId of 32 in a month of 30 days covers 32 to 61.
            days.UnionWith(Enumerable.Range(row.BeginId, DateTime.DaysInMonth(month.Year, month.Month)));
        }
        foreach (int day in days)
            if (data.Tables.Row<SigninListRow>(day) is null) report.Error("signin_list", $"{day}", "missing, and whoever signs in on that day gets it");
    }
}
