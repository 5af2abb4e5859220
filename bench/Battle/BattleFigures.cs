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
        (double speed, double microseconds, double bytes) = Measure();
        print.Print("battle-speed", speed, "times real time");
        print.Print("battle-step-us", microseconds, "µs");
        print.Print("battle-step-memory", bytes, "bytes");
        return Task.CompletedTask;
    }

    /// <returns>Game seconds for each second of the processor, and microseconds and bytes of a step.</returns>
    private static (double Speed, double StepMicroseconds, double StepBytes) Measure()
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
        return (steps * BattleTime.NominalFrame / time.TotalSeconds, time.TotalMicroseconds / steps, (double)bytes / steps);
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
