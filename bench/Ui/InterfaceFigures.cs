using System.Diagnostics;
using System.Numerics;
using System.Text;
using Dravo.Client;
using Dravo.Engine;
using Dravo.Engine.Style;
using Dravo.Engine.Ui;

namespace Dravo.Bench.Ui;

/// <summary>What a screen with 600 visible widgets costs: standing still, and while all of it scrolls.</summary>
[Figures("ui")]
internal sealed class InterfaceFigures : IFigures
{
    private const int Rows = 20;
    private const int CardsInRow = 6;
    private const int Frames = 600;

    public Task Measure(Figures print)
    {
        (double quiet, double scroll, int calls, long bytes) = Measure();
        print.Print("ui-quiet-frame", quiet, "ms");
        print.Print("ui-scroll-frame", scroll, "ms");
        print.Print("ui-draw-calls", calls, "calls");
        print.Print("ui-quiet-memory", bytes, "bytes");
        return Task.CompletedTask;
    }

    private static (double QuietMs, double ScrollMs, int DrawCalls, long QuietBytes) Measure()
    {
        var world = new World(new GameClock(isManual: true));
        using var client = new ClientHost(world);
        using var board = new DrawingBoard(1);
        SceneObject screen = UiTemplates.CreateFromText(Describe(), "Bench", GlobalManager.uiRoot);
        SceneObject list = screen.Find("list")!;
        for (int i = 0; i < 60; i++) Frame(world, board);

        long before = GC.GetAllocatedBytesForCurrentThread();
        double quiet = Time(() => UiRoot.Current!.Draw(board));
        long bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / Frames;
        int step = 0;
        double scroll = Time(() =>
        {
            // Up and down by a few pixels, so that everything stays in view.
            list.LocalPosition += new Vector3(0, step++ / 10 % 2 == 0 ? 1 : -1, 0);
            UiRoot.Current!.Draw(board);
        });
        return (quiet, scroll, board.List.Runs.Count, bytes);
    }

    private static void Frame(World world, DrawingBoard board)
    {
        world.Step(1f / 60);
        UiRoot.Current!.Draw(board);
    }

    private static double Time(Action frame)
    {
        for (int i = 0; i < 30; i++) frame();
        long start = Stopwatch.GetTimestamp();
        for (int i = 0; i < Frames; i++) frame();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / Frames;
    }

    /// <summary>120 cards with five widgets each: card, icon, name, number and button.</summary>
    private static string Describe()
    {
        var xml = new StringBuilder("<screen><column name=\"list\" gap=\"2\">");
        for (int row = 0; row < Rows; row++)
        {
            xml.Append("<row gap=\"4\">");
            for (int i = 0; i < CardsInRow; i++)
                xml.Append("<row style=\"card\" width=\"200\" height=\"36\" gap=\"4\"><sprite sprite=\"sword\" size=\"24\"/>")
                    .Append($"<label style=\"name\" text=\"Card {row * CardsInRow + i}\" grow=\"1\"/><label style=\"number\" text=\"{row * 37 + i}\"/>")
                    .Append("<box style=\"round.plus\" size=\"26\"/></row>");
            xml.Append("</row>");
        }
        return xml.Append("</column></screen>").ToString();
    }
}
