using System.Diagnostics;
using System.Globalization;

namespace Dravo.Tests.Support;

/// <summary>
/// Seconds since it was made, which pass more slowly the more programs want the processors: whoever waits for work gives it as long as it
/// needs here, and on a quiet machine soon knows that nothing comes.
/// </summary>
internal sealed class FairTime
{
    private const double Look = 0.2;

    private long _last = Stopwatch.GetTimestamp();
    private double _passed;

    /// <summary>How many programs share a processor. Only Linux tells it simply.</summary>
    public static double Crowd => OperatingSystem.IsLinux()
        ? Math.Max(1, double.Parse(File.ReadAllText("/proc/loadavg").Split(' ')[0], CultureInfo.InvariantCulture) / Environment.ProcessorCount)
        : 1;

    public double Seconds
    {
        get
        {
            double sinceThen = Stopwatch.GetElapsedTime(_last).TotalSeconds;
            if (sinceThen < Look) return _passed;
            _last = Stopwatch.GetTimestamp();
            return _passed += sinceThen / Crowd;
        }
    }
}
