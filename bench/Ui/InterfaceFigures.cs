/*
 * Draws a generated screen of 120 cards again and again and reports what one frame costs. Measure
 * builds the screen from the text of Describe, lets it settle, then has FrameCost time two runs on
 * the same board: one untouched, one with the list moved before each draw. The world isn't stepped
 * in either run, so the figures hold drawing and, in the second, the move.
 */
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
    private const int WarmFrames = 30;
    private const int Frames = 600;

    public Task Measure(Figures print)
    {
        using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
        using DrawingBoard board = new DrawingBoard(1);
        SceneObject screen = UiTemplates.CreateFromText(Describe(), "Bench", GlobalManager.uiRoot);
        SceneObject list = screen.Find("list")!;
        // Sixty steps of 1/60 are one second of game time, spent before anything is measured.
        for (int i = 0; i < 60; i++)
        {
            client.World.Step(1f / 60);
            UiRoot.Current!.Draw(board);
        }

        FrameCost quiet = FrameCost.Of(Frames, WarmFrames, () => UiRoot.Current!.Draw(board));
        int step = 0;
        // Steps 0 to 9 add 1 and steps 10 to 19 take it away, so the list strays at most 10 from
        // its start and is back after 20 frames.
        FrameCost scroll = FrameCost.Of(Frames, WarmFrames, () =>
        {
            // Up and down by a few pixels, so that everything stays in view.
            list.LocalPosition += new Vector3(0, step++ / 10 % 2 == 0 ? 1 : -1, 0);
            UiRoot.Current!.Draw(board);
        });
        print.Print("ui-quiet-frame", quiet.Milliseconds, "ms");
        print.Print("ui-scroll-frame", scroll.Milliseconds, "ms");
        // Read after both runs, so it describes the board as the scrolling left it.
        print.Print("ui-draw-calls", board.List.Runs.Count, "calls");
        print.Print("ui-quiet-memory", quiet.Bytes, "bytes");
        return Task.CompletedTask;
    }

    /// <summary>120 cards with five widgets each: card, icon, name, number and button.</summary>
    private static string Describe()
    {
        StringBuilder xml = new StringBuilder("<screen><column name=\"list\" gap=\"2\">");
        for (int row = 0; row < Rows; row++)
        {
            xml.Append("<row gap=\"4\">");
            // Row 2, place 3 becomes "Card 15" with the number 77.
            for (int i = 0; i < CardsInRow; i++)
                xml.Append("<row style=\"card\" width=\"200\" height=\"36\" gap=\"4\"><sprite sprite=\"sword\" size=\"24\"/>")
                    .Append($"<label style=\"name\" text=\"Card {row * CardsInRow + i}\" grow=\"1\"/><label style=\"number\" text=\"{row * 37 + i}\"/>")
                    .Append("<box style=\"round.plus\" size=\"26\"/></row>");
            xml.Append("</row>");
        }
        return xml.Append("</column></screen>").ToString();
    }
}
