using System.Diagnostics;
using Dravo.Client;
using Dravo.Engine;
using Dravo.Rules;

namespace Dravo.Bench.Battle;

/// <summary>How fast six heroes fight six others when nobody watches.</summary>
[Figures("battle")]
internal sealed class BattleFigures : IFigures
{
    private const int WarmBattles = 20;
    private const int Battles = 200;

    public Task Measure(Figures print)
    {
        using var client = new ClientHost(new World(new GameClock(isManual: true)));
        for (int seed = 1; seed <= WarmBattles; seed++) Fight(client, seed, out _, out _);

        long steps = 0, bytes = 0;
        TimeSpan time = default;
        for (int seed = 1; seed <= Battles; seed++)
        {
            steps += Fight(client, seed, out TimeSpan spent, out long allocated);
            time += spent;
            bytes += allocated;
        }
        print.Print("battle-speed", steps * BattleTime.NominalFrame / time.TotalSeconds, "times real time");
        print.Print("battle-step", time.TotalMicroseconds / steps, "us");
        print.Print("battle-step-memory", (double)bytes / steps, "bytes");
        return Task.CompletedTask;
    }

    private static int Fight(ClientHost client, int seed, out TimeSpan time, out long bytes)
    {
        FieldBattleState battle = HeadlessBattle.Start(HeadlessBattle.Between(
            HeadlessBattle.Side("a", 30, "100", "108", "116", "124", "131", "135"),
            HeadlessBattle.Side("b", 30, "101", "109", "117", "125", "132", "136"), seed));
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        long start = Stopwatch.GetTimestamp();
        battle.RunToEnd();
        time = Stopwatch.GetElapsedTime(start);
        bytes = GC.GetAllocatedBytesForCurrentThread() - allocated;
        int steps = battle.tickCount;
        client.World.Step(BattleTime.NominalFrame);
        return steps;
    }
}
