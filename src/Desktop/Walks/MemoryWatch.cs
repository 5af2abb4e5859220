using System.Diagnostics;

namespace Dravo.Desktop.Walks;

/// <summary>How many megabytes this process has held, again and again. Without a graphics card that is all that is drawn from, too.</summary>
internal sealed class MemoryWatch : IDisposable
{
    private static readonly TimeSpan s_step = TimeSpan.FromMilliseconds(50);

    private readonly Timer _timer;
    private Memory _highest;

    public MemoryWatch() => _timer = new Timer(_ => _highest = _highest.Or(Memory.Now), null, TimeSpan.Zero, s_step);

    /// <summary>The highest state of each since this was asked for last.</summary>
    public Memory TakeHighest()
    {
        Memory highest = _highest.Or(Memory.Now);
        _highest = default;
        return highest;
    }

    public void Dispose() => _timer.Dispose();
}

/// <param name="Whole">In main memory, with programs and libraries.</param>
/// <param name="Own">Without what is mapped from files, which the system can drop and read again; 0 where it doesn't tell.</param>
/// <param name="Managed">What the runtime has taken for objects, garbage and free room between them included.</param>
internal readonly record struct Memory(double Whole, double Own, double Managed)
{
    private const string Status = "/proc/self/status";
    private const double Megabyte = 1 << 20;

    public static Memory Now
    {
        get
        {
            double managed = GC.GetGCMemoryInfo().TotalCommittedBytes / Megabyte;
            if (!File.Exists(Status)) return new Memory(Process.GetCurrentProcess().WorkingSet64 / Megabyte, 0, managed);
            Dictionary<string, string> state = File.ReadLines(Status).Select(static line => line.Split(':', 2)).ToDictionary(static pair => pair[0], static pair => pair[1]);
            return new Memory(Read("VmRSS"), Read("RssAnon") + Read("RssShmem"), managed);

            double Read(string name) => double.Parse(state[name].AsSpan().Trim().TrimEnd(" kB")) / 1024;
        }
    }

    public Memory Or(Memory other) => new(Math.Max(Whole, other.Whole), Math.Max(Own, other.Own), Math.Max(Managed, other.Managed));

    public override string ToString() => $"{Whole:0} MB, own {Own:0}, managed {Managed:0}";
}
