/*
 * Times headless battles between two fixed sides of six, where only the seed changes from one
 * battle to the next. Unreported battles run first, so that compiling weighs less on the figures.
 * Time and memory are then measured in separate passes over the same seeds, so that the readings
 * taken around each step don't slow the timed battles.
 */
using System.Diagnostics;
using Dravo.Client;
using Dravo.Engine;

namespace Dravo.Bench.Battle;

/// <summary>How fast six heroes fight six others when nobody watches.</summary>
[Figures("battle")]
internal sealed class BattleFigures : IFigures
{
    private const int WarmBattles = 20;
    private const int Battles = 200;

    public Task Measure(Figures print)
    {
        using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
        for (int seed = 1; seed <= WarmBattles; seed++) Fight(client, seed, static battle => battle.RunToEnd());

        long steps = 0;
        TimeSpan time = default;
        for (int seed = 1; seed <= Battles; seed++)
        {
            steps += Fight(client, seed, battle =>
            {
                // The clock runs around RunToEnd alone, so building the sides and the world step
                // after the battle stay out of the time.
                long start = Stopwatch.GetTimestamp();
                battle.RunToEnd();
                time += Stopwatch.GetElapsedTime(start);
            });
        }
        // Steps times the nominal frame is the game time fought: 60 s of battle worked through in
        // 0.5 s print 120.
        print.Print("battle-speed", steps * BattleTime.NominalFrame / time.TotalSeconds, "times real time");
        print.Print("battle-step-us", time.TotalMicroseconds / steps, "µs");
        PrintMemory(client, print);
        return Task.CompletedTask;
    }

    /// <summary>Most steps leave nothing behind; the mean comes from those in which a skill is cast, an effect begins or a fighter dies.</summary>
    private static void PrintMemory(ClientHost client, Figures print)
    {
        List<long> bytes = [];
        for (int seed = 1; seed <= Battles; seed++)
        {
            Fight(client, seed, battle =>
            {
                while (battle.battleState == BATTLE_STATE.START)
                {
                    long before = GC.GetAllocatedBytesForCurrentThread();
                    battle.StepOnce();
                    // The difference is taken before Add runs, so growth of the list itself is
                    // never counted, nor is what other threads allocate.
                    bytes.Add(GC.GetAllocatedBytesForCurrentThread() - before);
                }
            });
        }
        bytes.Sort();
        // Needs the sorted list. With an even count this is the upper of the two middle values: 0,
        // 0, 40, 900 give 40.
        print.Print("battle-step-memory", bytes[bytes.Count / 2], "bytes (middle step)");
        print.Print("battle-step-memory-mean", bytes.Average(), "bytes");
        print.Print("battle-steps-without-garbage", 100.0 * bytes.Count(static step => step == 0) / bytes.Count, "%");
    }

    /// <returns>The number of steps.</returns>
    private static int Fight(ClientHost client, int seed, Action<FieldBattleState> fight)
    {
        FieldBattleState battle = HeadlessBattle.Start(HeadlessBattle.Between(
            HeadlessBattle.Side("a", 30, "100", "108", "116", "124", "131", "135"),
            HeadlessBattle.Side("b", 30, "101", "109", "117", "125", "132", "136"), seed));
        fight(battle);
        int steps = battle.tickCount;
        client.World.Step(BattleTime.NominalFrame);
        return steps;
    }
}
