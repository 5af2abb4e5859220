/*
 * Times steps of a client in which nothing happens, first as it is and then with idle components
 * and listeners added. Both figures use the same world and what is added stays in it, so the bare
 * client has to be measured first.
 */
using Dravo.Client;
using Dravo.Engine;

namespace Dravo.Bench.Frames;

/// <summary>What a quiet frame costs: the client alone, and with many components and listeners that have nothing to do.</summary>
[Figures("frame")]
internal sealed class FrameFigures : IFigures
{
    private const int Frames = 2000;
    /// <summary>
    /// The number is also written out in the figure's name below; change both together.
    /// </summary>
    private const int Components = 10_000;
    private const int Listeners = 200;

    public Task Measure(Figures print)
    {
        using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
        print.Print("frame-client", MillisecondsAFrame(client.World), "ms");

        SceneObject owner = new SceneObject("quiet");
        for (int i = 0; i < Components; i++) owner.AddComponent<PropController>();
        // Every listener has an event name of its own and does nothing when called.
        for (int i = 0; i < Listeners; i++) GlobalManager.instance.eventService.SetEventListener("event_" + i, null, static _ => { }, false);
        print.Print("frame-10000-components", MillisecondsAFrame(client.World), "ms");
        return Task.CompletedTask;
    }

    private static double MillisecondsAFrame(World world) =>
        FrameCost.Of(Frames, Frames, () => world.Step(BattleTime.NominalFrame)).Milliseconds;
}
