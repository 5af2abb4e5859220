using System.Diagnostics;
using Dravo.Client;
using Dravo.Engine;

namespace Dravo.Bench.Frames;

/// <summary>A whole frame of the running client while 10,000 of its components do nothing but be there.</summary>
[Figures("frame")]
internal sealed class FrameFigures : IFigures
{
    private const int Components = 10_000;
    private const int Frames = 500;
    private const int Rounds = 8;

    public Task Measure(Figures print)
    {
        using var client = new ClientHost(new World(new GameClock(isManual: true)));
        for (int i = 0; i < Components / 10; i++)
        {
            var owner = new SceneObject("quiet");
            for (int k = 0; k < 10; k++) owner.AddComponent<PropController>();
        }
        double best = double.MaxValue;
        for (int round = 0; round < Rounds; round++)
        {
            long start = Stopwatch.GetTimestamp();
            for (int i = 0; i < Frames; i++) client.World.Step(BattleTime.NominalFrame);
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames);
        }
        print.Print("frame-10000-components", best, "ms");
        return Task.CompletedTask;
    }
}
