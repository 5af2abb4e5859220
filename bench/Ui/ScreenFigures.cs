using System.Collections;
using Dravo.Client;
using Dravo.Desktop.Window;
using Dravo.Engine;
using Dravo.Engine.Style;
using Dravo.Engine.Ui;
using Dravo.Server;

namespace Dravo.Bench.Ui;

/// <summary>
/// How long the picture stands still when a player who has everything opens a screen: the longest frame, counted in the main thread's
/// processor time, the first time and when it is opened again; of the slowest screen, and of all but the slowest twentieth, which
/// hangs less on when memory is collected. The slowest are named on the error output.
/// </summary>
[Figures("screen")]
internal sealed class ScreenFigures : IFigures
{
    private const float Frame = 1 / 30f;
    private const int OpeningFrames = 12;
    private const int Named = 8;
    private const int SeenFrames = 60;

    public Task Measure(Figures print)
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 });
        BuiltInTexts.Provide("server", server.ClientConfiguration);
        try
        {
            using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
            using DrawingBoard board = new DrawingBoard(1) { IsHurried = true };
            client.World.Step(Frame);
            Finish(client.World, SamplePlayer.Enter(SamplePlayer.Complete));
            Finish(client.World, SampleScenes.City());
            CompileAhead.Run(); // in the game it is done before the player has logged in
            for (int i = 0; i < SeenFrames; i++) // the player has seen the city before he opens anything
            {
                client.World.Step(Frame);
                UiRoot.Current!.Draw(board);
            }
            List<(string Name, double First, double Again)> costs = [];
            foreach (string name in Screens.Names.Where(UiTemplates.Has)) costs.Add((name, Open(client.World, board, name), Open(client.World, board, name)));
            foreach ((string name, double first, double again) in costs.OrderByDescending(static cost => cost.First + 5 * cost.Again).Take(Named))
                Console.Error.WriteLine($"{name}: {first:0.0} ms, again {again:0.0} ms");
            Print(print, "screen-first", costs.ConvertAll(static cost => cost.First));
            Print(print, "screen-again", costs.ConvertAll(static cost => cost.Again));
        }
        finally
        {
            BuiltInTexts.Withdraw("server");
        }
        return Task.CompletedTask;
    }

    private static void Print(Figures print, string name, List<double> costs)
    {
        costs.Sort();
        print.Print($"{name}-ms", costs[^1], "ms");
        print.Print($"{name}-most-ms", costs[costs.Count * 19 / 20], "ms");
    }

    private static double Open(World world, DrawingBoard board, string name)
    {
        Screens.OpenSample(name);
        double longest = 0;
        for (int frame = 0; frame < OpeningFrames || GlobalManager.requestMgr.isAwaited; frame++)
        {
            double start = ThreadClock.Milliseconds;
            world.Step(Frame);
            UiRoot.Current!.Draw(board);
            longest = Math.Max(longest, ThreadClock.Milliseconds - start);
            if (GlobalManager.requestMgr.isAwaited) Task.Delay(1).Wait();
        }
        UIMgr.instance.CloseUI(name);
        world.Run(0.5f, Frame);
        return longest;
    }

    private static void Finish(World world, IEnumerator steps)
    {
        Routine routine = GlobalManager.instance.StartRoutine(steps);
        while (!routine.IsDone)
        {
            world.Step(Frame);
            Thread.Yield();
        }
    }
}
