using System.Diagnostics;
using Dravo.Rules;
using Dravo.Server;

namespace Dravo.Bench.Server;

/// <summary>
/// A thousand players on a typical evening, in a world where ten thousand have a role: how long it takes until nobody waits any more when all
/// come back after a week, how many requests a second are answered when nobody pauses, how long the slowest hundredth waits when each asks
/// once a second, the longest wait of anybody while days begin, and what a day costs on the disk when nobody comes. Then the server starts anew: how long nobody reaches it, and the longest wait of anybody when all go
/// on within a second. It starts once more, and all ask at the same instant: how long until the last one has his answer, and what the
/// processors of this machine need for it at least. It runs as a program of its own.
/// </summary>
[Figures("evening")]
internal sealed class EveningFigures : IFigures
{
    private const int Roles = 10_000;
    private const int Players = 1000;
    private const int Days = 7;

    private static readonly TimeSpan s_measured = TimeSpan.FromSeconds(4);
    private static readonly TimeSpan s_pace = TimeSpan.FromSeconds(1);

    /// <summary>Who has his answer by then doesn't feel that he has waited.</summary>
    private static readonly TimeSpan s_atOnce = TimeSpan.FromMilliseconds(100);

    private const int MostRounds = 20;

    public async Task Measure(Figures print)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-bench-");
        try
        {
            ServerOptions options = new ServerOptions { DataFolder = folder.FullName, PasswordRounds = 10, Testers = ["*"], Seed = 1 };
            ServerClock evening = Begin(options);
            List<string> roles = await Crowd.Settle(options, Roles);
            print.Print("evening-absent-day", Absence(options, folder) / Days / 1e6, "MB");
            string[] sessions = await Enter(options, roles.Take(Players));
            using (ServerProcess server = await ServerProcess.Start(folder.FullName)) await PlayEvening(print, server, Resume(server), evening);
            // They were playing when it had to start anew.
            var start = Stopwatch.GetTimestamp();
            using (ServerProcess next = await ServerProcess.Start(folder.FullName))
            {
                print.Print("evening-closed-ms", Stopwatch.GetElapsedTime(start).TotalMilliseconds, "ms");
                print.Print("evening-start-ms", (await Play(Resume(next), s_pace))[^1], "ms");
            }
            using (ServerProcess next = await ServerProcess.Start(folder.FullName)) await Rush(print, next, Resume(next));

            LoadPlayer[] Resume(ServerProcess server) => [.. sessions.Select((session, number) => LoadPlayer.Resume(server.Url, roles[number], session))];
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    /// <summary>What goes on hangs on the day and the hour: it is always a Tuesday at eight.</summary>
    private static ServerClock Begin(ServerOptions options)
    {
        ServerClock clock = new ServerClock();
        clock.Shift = CupWeek.MondayOf(clock.LocalNow).AddDays(8).AddHours(20) - clock.LocalNow;
        using GameServer server = GameServer.Start(options);
        server.World.Settings.Set(GameWorld.ClockShift, (long)clock.Shift.TotalSeconds);
        return clock;
    }

    private static async Task PlayEvening(Figures print, ServerProcess server, LoadPlayer[] players, ServerClock clock)
    {
        print.Print("evening-return-ms", await Return(players), "ms");
        List<double> times = await Play(players, s_pace);
        print.Print("evening-p99-ms", times[times.Count * 99 / 100], "ms");
        // The week ends in the middle of the second round; by then everybody has begun its last day.
        clock.Shift += TimeSpan.FromDays(Days);
        await players[0].MoveClock(clock.StartOf((clock.Week + 1) * 7) - clock.UtcNow - s_measured * 1.5);
        await Play(players, s_pace);
        print.Print("evening-new-week-ms", (await Play(players, s_pace))[^1], "ms");
        TimeSpan before = server.CpuTime;
        var answered = (await Play(players, TimeSpan.Zero)).Count;
        print.Print("evening-requests", answered / s_measured.TotalSeconds, "1/s");
        // It holds also while others use the machine.
        print.Print("evening-cpu-ms", (server.CpuTime - before).TotalMilliseconds / answered, "ms");
    }

    /// <summary>Everybody comes back after a week, within a second.</summary>
    /// <returns>Milliseconds until nobody waits any more.</returns>
    private static async Task<double> Return(LoadPlayer[] players)
    {
        var start = Stopwatch.GetTimestamp();
        var waited = 0.0;
        for (var round = 0; round < MostRounds; round++)
        {
            List<double> times = await Play(players, s_pace, s_pace);
            if (times[times.Count * 99 / 100] < s_atOnce.TotalMilliseconds) break;
            waited = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return waited;
    }

    private static async Task Rush(Figures print, ServerProcess server, LoadPlayer[] players)
    {
        TimeSpan before = server.CpuTime;
        double[] times = await Task.WhenAll(players.Select(static (player, number) => Task.Run(() =>
        {
            var (path, body) = Evening.Requests[number % Evening.Requests.Length];
            return player.Try(path, body);
        })));
        print.Print("evening-rush-ms", times.Max(), "ms");
        print.Print("evening-rush-cpu-ms", (server.CpuTime - before).TotalMilliseconds / Environment.ProcessorCount, "ms");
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
            server.World.Settings.Set(GameWorld.ClockShift, (long)server.Clock.Shift.TotalSeconds);
        }
        return SizeOf(folder) - before;
    }

    private static long SizeOf(DirectoryInfo folder) => folder.GetFiles("records.db*").Sum(static file => file.Length);

    private static Task<List<double>> Play(LoadPlayer[] players, TimeSpan pace) => Play(players, s_measured, pace);

    private static async Task<List<double>> Play(LoadPlayer[] players, TimeSpan length, TimeSpan pace)
    {
        List<double>[] times = await Task.WhenAll(players.Select(player => Task.Run(() => player.PlayEvening(length, pace))));
        return [.. times.SelectMany(static one => one).Order()];
    }
}
