using System.Globalization;
using Dravo.Engine.Net;
using Dravo.Server;

namespace Dravo.Tests.Support;

/// <summary>
/// Where and when the tests of this process take place, whatever the machine's clock says: in the zone TZ, and from
/// DRAVO_TEST_TIME on, a time of that zone. Clients have been running for DRAVO_TEST_DAYS. ./test sends each of its processes somewhere else.
/// </summary>
internal static class Whereabouts
{
    private const string Variable = "DRAVO_TEST_TIME", DaysVariable = "DRAVO_TEST_DAYS";

    // A Tuesday without a festival.
    private const string Usual = "2026-11-24 12:00";

    private static readonly string s_time = Environment.GetEnvironmentVariable(Variable) is { Length: > 0 } chosen ? chosen : Usual;

    /// <summary>How to run a test there once more.</summary>
    public static string Again => $"TZ={TimeZoneInfo.Local.Id} {Variable}=\"{s_time}\" {DaysVariable}={Days} ./test";

    /// <summary>For so long clients seem to have been running when a test begins.</summary>
    public static int Days { get; set; } = int.TryParse(Environment.GetEnvironmentVariable(DaysVariable), out int days) ? days : 0;

    /// <summary>A client's clock, moved by the test.</summary>
    public static GameClock NewClock() => new(isManual: true, TimeSpan.FromDays(Days));

    public static void Begin()
    {
        ServerClock.Ahead = TimeZoneInfo.ConvertTimeToUtc(DateTime.Parse(s_time, CultureInfo.InvariantCulture), TimeZoneInfo.Local) - ServerClock.MachineNow;
        OutsideProxy.Begin();
        Http.RequestTimeout = TimeSpan.FromMinutes(10); // a busy machine is no bad line
        Environment.SetEnvironmentVariable("LC_ALL", "C"); // English, whatever the user of this machine speaks
    }
}
