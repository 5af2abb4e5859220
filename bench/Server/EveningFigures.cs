using System.Diagnostics;
using Dravo.Server;

namespace Dravo.Bench.Server;

[Figures("evening")]
internal sealed class EveningFigures : IFigures
{
    public async Task Measure(Figures print)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-bench-");
        try
        {
            ServerOptions options = new ServerOptions { DataFolder = folder.FullName, PasswordRounds = 10, Testers = ["*"], Seed = 1 };
            var t = Stopwatch.GetTimestamp();
            void Lap(string what) { Console.WriteLine($"{what}: {Stopwatch.GetElapsedTime(t).TotalMilliseconds:0}"); t = Stopwatch.GetTimestamp(); }
            await Crowd.Settle(options, 10_000);
            Lap("settled");
            Console.WriteLine(new FileInfo(Path.Combine(folder.FullName, "records.db")).Length / 1e6);
            t = Stopwatch.GetTimestamp();
            using GameServer server = GameServer.Start(options);
            Lap("start");
            LoadPlayer player = await LoadPlayer.Enter(server, "Probe");
            await player.Grow("42");
            Lap("enter, grow");
            foreach (var round in new[] { 0, 1, 2 })
            {
                foreach (var (path, body) in Evening.Requests)
                {
                    var cpu = Process.GetCurrentProcess().TotalProcessorTime;
                    var ms = await player.Try(path, body);
                    if (ms > 5 || round == 2) Console.WriteLine($"{round} {path} {body.FirstOrDefault()} {ms:0.0} cpu {(Process.GetCurrentProcess().TotalProcessorTime - cpu).TotalMilliseconds}");
                }
            }
            Console.WriteLine(GC.GetTotalMemory(true) / 1e6);
            for (var day = 0; day < 3; day++)
            {
                server.Clock.Shift += TimeSpan.FromDays(1);
                Lap("shift");
                Console.WriteLine($"day {await player.Try("sync/slowSync"):0} {await player.Try("twm/syncData"):0} {await player.Try("rank/getRankList", ("category", "nation"), ("rank_type", "cp")):0}");
            }
            Console.WriteLine(GC.GetTotalMemory(true) / 1e6);
            Console.WriteLine(new FileInfo(Path.Combine(folder.FullName, "records.db")).Length / 1e6);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
