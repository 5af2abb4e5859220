using System.Diagnostics;
using Dravo.Server;

namespace Dravo.Bench.Server;

/// <summary>
/// A server that runs alone, as where many play: what it compiles, tidies up and waits for is its own. Nobody fights its battles again;
/// "bench referee" tells what that takes.
/// </summary>
internal sealed class ServerProcess : IDisposable
{
    private const string Greeting = "Dravo server at ";

    private readonly Process _process;

    private ServerProcess(Process process, string url) => (_process, Url) = (process, url);

    public string Url { get; }

    public TimeSpan CpuTime
    {
        get
        {
            _process.Refresh();
            return _process.TotalProcessorTime;
        }
    }

    /// <summary>Returns as soon as it listens.</summary>
    public static async Task<ServerProcess> Start(string folder)
    {
        string[] words = ["dotnet", typeof(GameServer).Assembly.Location, "--port", "0", "--data", folder, "--testers", "*"];
        ProcessStartInfo start = new ProcessStartInfo(words[0], words.Skip(1)) { RedirectStandardOutput = true, RedirectStandardInput = true };
        Process process = Process.Start(start)!;
        while (await process.StandardOutput.ReadLineAsync() is { } line)
            if (line.StartsWith(Greeting, StringComparison.Ordinal)) return new ServerProcess(process, line[Greeting.Length..line.IndexOf(',')]);
        throw new InvalidOperationException("the server has not started");
    }

    public void Dispose()
    {
        _process.Kill();
        _process.WaitForExit();
        _process.Dispose();
    }
}
