/*
 * Measures battles that the server has fought through the program given in its options, each
 * awaited before the next begins. The order of the three timed runs matters: the single first
 * fight bears the starting costs, the warming run is thrown away, and only then is the rate taken.
 */
using System.Diagnostics;
using Dravo.Desktop;
using Dravo.Rules;
using Dravo.Server;
using Dravo.Server.Players;

namespace Dravo.Bench.Battle;

/// <summary>Battles between made-up players, fought for the server by a process of its own: the first one, and how many follow in a second.</summary>
[Figures("fights")]
internal sealed class FightFigures : IFigures
{
    private const int Warm = 20;
    private const int Battles = 100;

    public async Task Measure(Figures print)
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Seed = 1, FightProgram = FightProgram.CommandLine });
        JsonTree[] cards;
        lock (server.World.Gate)
            cards = [.. server.World.Village.In("1").All.Take(Warm).Select(villager => PlayerCard.Of(server.World, villager.Role.Uid, "arena"))];

        print.Print("fights-first-ms", await Time(1), "ms");
        await Time(Warm);
        // Time returns milliseconds, hence the 1000: 100 fights in 4000 ms print 25.
        print.Print("fights-per-second", Battles * 1000 / await Time(Battles), "1/s");

        async Task<double> Time(int fights)
        {
            var start = Stopwatch.GetTimestamp();
            for (var fight = 0; fight < fights; fight++)
            {
                JsonTree parameters = Trees.Of(("scene_name", "jingjichang"), ("max_battle_time", 120));
                // Each card meets its neighbour and the last meets the first, as 19 meets 0, so
                // fewer than 20 villagers would make the index fail.
                _ = await server.World.Fights.Fight(cards[fight % Warm], cards[(fight + 1) % Warm], parameters, (uint)fight + 1)
                    ?? throw new InvalidOperationException("no battle was fought");
            }
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
    }
}
