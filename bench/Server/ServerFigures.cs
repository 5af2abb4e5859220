using Dravo.Rules;
using Dravo.Server;

namespace Dravo.Bench.Server;

/// <summary>
/// What fifty players get from one server: how many requests a second it answers when none of them ever pauses, and how
/// long the slowest hundredth waits while they ask two thousand times a second together.
/// </summary>
[Figures("server")]
internal sealed class ServerFigures : IFigures
{
    private const int Players = 50;
    private const int PacedRequestsPerSecond = 2000;

    private static readonly TimeSpan s_warmUp = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan s_measured = TimeSpan.FromSeconds(4);

    public async Task Measure(Figures print)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-bench-");
        try
        {
            using GameServer server = GameServer.Start(new ServerOptions { DataFolder = folder.FullName, PasswordRounds = 10 });
            LoadPlayer[] players = await Task.WhenAll(Enumerable.Range(0, Players).Select(number => LoadPlayer.Enter(server, number)));
            await Play(players, s_warmUp, TimeSpan.Zero);
            var requests = (await Play(players, s_measured, TimeSpan.Zero)).Count / s_measured.TotalSeconds;
            List<double> times = await Play(players, s_measured, TimeSpan.FromSeconds((double)Players / PacedRequestsPerSecond));
            times.Sort();
            print.Print("server-requests", requests, "1/s");
            print.Print("server-p99", times[times.Count * 99 / 100], "ms");
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static async Task<List<double>> Play(LoadPlayer[] players, TimeSpan length, TimeSpan pace)
    {
        List<double>[] times = await Task.WhenAll(players.Select(player => Task.Run(() => player.Play(length, pace))));
        return times.SelectMany(one => one).ToList();
    }
}
