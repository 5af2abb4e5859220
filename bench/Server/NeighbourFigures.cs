using System.Diagnostics;
using Dravo.Rules;
using Dravo.Server;
using Dravo.Server.Neighbours;

namespace Dravo.Bench.Server;

/// <summary>
/// What the made-up players cost: making one whole record, a ranking of a whole village, and the first one of a new day, for
/// which everybody's heroes are reckoned. The best of several rounds, since other programs run beside.
/// </summary>
[Figures("neighbours")]
internal sealed class NeighbourFigures : IFigures
{
    private const int Rounds = 12;
    private const double RoadDay = 30;

    public Task Measure(Figures print)
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10 });
        GameWorld world = server.World;
        lock (world.Gate)
        {
            var size = world.Village.Size;
            print.Print("neighbours-one-ms", Best(() => MakeAll(world.Village)) / size, "ms");
            print.Print("neighbours-new-day-ms", Best(() => Rank(world), () => server.Clock.Shift += TimeSpan.FromDays(1)), "ms");
            print.Print("neighbours-list-ms", Best(() => Rank(world)), "ms");
        }
        return Task.CompletedTask;
    }

    private static void MakeAll(Village village)
    {
        for (var number = 0; number < village.Size; number++) village.Maker.Make(village.Meet("1", number, "Somebody", RoadDay));
    }

    private static List<JsonTree> Rank(GameWorld world) => world.Roles.In("1").OrderByDescending(role => role.Power)
        .Select(role => Trees.Of(("uid", role.Uid), ("name", role.Name), ("level", role.Level), ("cp", role.Power))).ToList();

    private static double Best(Action work, Action? prepare = null)
    {
        var best = double.MaxValue;
        for (var round = 0; round < Rounds; round++)
        {
            prepare?.Invoke();
            var start = Stopwatch.GetTimestamp();
            work();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return best;
    }
}
