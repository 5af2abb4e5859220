using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Dravo.Bench;

/// <summary>Processor time of the thread that asks: a busy neighbour doesn't count. Where the system doesn't tell it, the time on the wall.</summary>
internal static partial class ThreadClock
{
    private const int ThisThread = 3; // CLOCK_THREAD_CPUTIME_ID

    public static double Milliseconds
    {
        get
        {
            if (!OperatingSystem.IsLinux()) return Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;
            _ = Read(ThisThread, out Time time);
            return time.Seconds * 1000.0 + time.Nanoseconds / 1e6;
        }
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Time
    {
        public long Seconds;
        public long Nanoseconds;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int Read(int clock, out Time time);
}
