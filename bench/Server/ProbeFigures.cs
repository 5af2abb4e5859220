using System.Diagnostics;
using Dravo.Server;

namespace Dravo.Bench.Server;

[Figures("probe")]
internal sealed class ProbeFigures : IFigures
{
    public async Task Measure(Figures print)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-bench-");
        try
        {
            ServerOptions options = new ServerOptions { DataFolder = folder.FullName, PasswordRounds = 10, Testers = ["*"], Seed = 1 };
            List<string> roles = await Crowd.Settle(options, 10_000);
            using GameServer server = GameServer.Start(options);
            LoadPlayer[] players = await Task.WhenAll(roles.Take(100).Select(uid => LoadPlayer.Resume(server, uid)));
            await Task.WhenAll(players.Select(p => Task.Run(() => p.PlayEvening(TimeSpan.FromSeconds(8), TimeSpan.Zero))));
            Console.WriteLine($"READY {Environment.ProcessId}");
            var cpu = Process.GetCurrentProcess().TotalProcessorTime;
            List<double>[] times = await Task.WhenAll(players.Select(p => Task.Run(() => p.PlayEvening(TimeSpan.FromSeconds(12), TimeSpan.Zero))));
            var count = times.Sum(t => t.Count);
            Console.WriteLine($"{count / 12} a second, {(Process.GetCurrentProcess().TotalProcessorTime - cpu).TotalMilliseconds / count:0.000} ms cpu each");
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
