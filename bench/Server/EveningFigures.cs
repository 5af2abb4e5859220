using System.Diagnostics;
using System.Runtime;
using Dravo.Bench.Balance;
using Dravo.Server;

namespace Dravo.Bench.Server;

/// <summary>
/// A thousand players on a typical evening, in a world where ten thousand have a role: how many requests a second are answered when nobody
/// pauses, how long the slowest hundredth waits when each asks once a second, the longest wait of anybody while days begin, and what a day
/// costs on the disk when nobody comes. The server is closed for a moment before, and all go on at once when it is back.
/// </summary>
[Figures("evening")]
internal sealed class EveningFigures : IFigures
{
    private const int Roles = 10_000;
    private const int Players = 1000;
    private const int Days = 7;

    private static readonly TimeSpan s_measured = TimeSpan.FromSeconds(4);
    private static readonly TimeSpan s_pace = TimeSpan.FromSeconds(1);

    public async Task Measure(Figures print)
    {
        if (!GCSettings.IsServerGC)
        {
            await Helpers.RelayFromServer(print, "evening");
            return;
        }
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-bench-");
        try
        {
            ServerOptions options = new ServerOptions { DataFolder = folder.FullName, PasswordRounds = 10, Testers = ["*"], Seed = 1 };
            List<string> roles = await Crowd.Settle(options, Roles);
            print.Print("evening-absent-day", Absence(options, folder) / Days / 1e6, "MB");
            // They were playing when the server had to start anew.
            string[] sessions = await Enter(options, roles.Take(Players));
            var start = Stopwatch.GetTimestamp();
            using GameServer server = GameServer.Start(options);
            print.Print("evening-closed-ms", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms");
            LoadPlayer[] players = [.. sessions.Select((session, number) => LoadPlayer.Resume(server, roles[number], session))];
            print.Print("evening-start-ms", (await Play(players, s_pace))[^1], "ms");
            List<double> times = await Play(players, s_pace);
            print.Print("evening-p99-ms", times[times.Count * 99 / 100], "ms");
            // The week ends in the middle of the second round; by then everybody has begun its last day.
            server.Clock.Shift += server.Clock.StartOf((server.Clock.Week + 1) * 7) - server.Clock.UtcNow - s_measured * 1.5;
            await Play(players, s_pace);
            print.Print("evening-new-week-ms", (await Play(players, s_pace))[^1], "ms");
            TimeSpan before = Environment.CpuUsage.TotalTime;
            var answered = (await Play(players, TimeSpan.Zero)).Count;
            print.Print("evening-requests", answered / s_measured.TotalSeconds, "1/s");
            // Server and players together; it holds also while others use the machine.
            print.Print("evening-cpu-ms", (Environment.CpuUsage.TotalTime - before).TotalMilliseconds / answered, "ms");
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static async Task<string[]> Enter(ServerOptions options, IEnumerable<string> roles)
    {
        using GameServer server = GameServer.Start(options);
        return await Task.WhenAll(roles.Select(server.World.Sessions.Open));
    }

    private static long Absence(ServerOptions options, DirectoryInfo folder)
    {
        var before = SizeOf(folder);
        using (GameServer server = GameServer.Start(options))
        {
            for (var day = 0; day < Days; day++)
            {
                server.Clock.Shift += TimeSpan.FromDays(1);
                lock (server.World.Gate) server.World.Due.CarryOut();
            }
        }
        return SizeOf(folder) - before;
    }

    private static long SizeOf(DirectoryInfo folder) => folder.GetFiles("records.db*").Sum(static file => file.Length);

    private static async Task<List<double>> Play(LoadPlayer[] players, TimeSpan pace)
    {
        List<double>[] times = await Task.WhenAll(players.Select(player => Task.Run(() => player.PlayEvening(s_measured, pace))));
        return [.. times.SelectMany(static one => one).Order()];
    }
}
