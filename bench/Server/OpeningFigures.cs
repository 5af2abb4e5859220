using System.Diagnostics;

namespace Dravo.Bench.Server;

/// <summary>
/// How long whoever runs a server waits until it listens: when a new world meets its files, and when it begins anew. The middle one of several
/// starts; the time of the processor is the same on a busy machine.
/// </summary>
[Figures("opening")]
internal sealed class OpeningFigures : IFigures
{
    private const int Starts = 5;

    public async Task Measure(Figures print)
    {
        List<(double Wait, double Cpu)> first = [], again = [];
        for (int start = 0; start < Starts; start++)
        {
            DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-bench-");
            first.Add(await Start(folder));
            again.Add(await Start(folder));
            folder.Delete(recursive: true);
        }
        foreach (var (name, times) in new[] { ("opening-new-files", first), ("opening-again", again) })
        {
            print.Print(name, times.Select(static time => time.Wait).Order().ElementAt(Starts / 2), "ms");
            print.Print($"{name}-cpu", times.Select(static time => time.Cpu).Order().ElementAt(Starts / 2), "ms");
        }
    }

    private static async Task<(double Wait, double Cpu)> Start(DirectoryInfo folder)
    {
        var began = Stopwatch.GetTimestamp();
        using ServerProcess server = await ServerProcess.Start(folder.FullName);
        return (Stopwatch.GetElapsedTime(began).TotalMilliseconds, server.CpuTime.TotalMilliseconds);
    }
}
