using System.Diagnostics;
using Dravo.Server;

namespace Dravo.Bench.Server;

/// <summary>How long a player who has everything waits for the world when he comes back after a month. The best of several months, since other programs run beside.</summary>
[Figures("catch-up")]
internal sealed class CatchUpFigures : IFigures
{
    private const int Months = 8;

    public async Task Measure(Figures print)
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 });
        LoadPlayer player = await LoadPlayer.Enter(server, 0);
        await player.Complete();
        var best = double.MaxValue;
        for (var month = 0; month < Months; month++)
        {
            server.Clock.Shift += TimeSpan.FromDays(30);
            var start = Stopwatch.GetTimestamp();
            await player.Return();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        print.Print("catch-up-ms", best, "ms");
    }
}
