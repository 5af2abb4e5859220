/*
 * Measures memory while a tour of the lands runs twice in one process, so that the second round
 * shows what the first left behind. Run starts the game on a temporary data folder and hands Walk
 * to it as a routine; Walk plays the tours, prints the figures and ends the game. The exit code
 * hangs on whether Walk reached its end.
 */
using System.Collections;
using System.Globalization;
using Dravo.Client;
using Dravo.Desktop.Window;
using Dravo.Engine;

namespace Dravo.Desktop.Walks;

/// <summary>Goes through all lands in the real window, twice, and prints how much memory that takes.</summary>
public static class LandWalk
{
    public const string Usage = """
        Dravo lands all|COUNT [--window 1920x1080]   how much memory an evening in all lands takes, or in the first ones
        """;

    private static readonly string[] s_visits = ["first", "again"];

    /// <param name="lands">How many, or "all".</param>
    /// <returns>The exit code: 0 if he came home both times.</returns>
    public static int Run(string lands, string[] words)
    {
        DirectoryInfo data = Directory.CreateTempSubdirectory("dravo-lands-");
        try
        {
            if (LaunchOptions.Read(["--window", "1920x1080", .. words, "--testers", "*", "--data", data.FullName]) is not { } options)
            {
                Console.Error.WriteLine(Usage);
                return 2;
            }
            using GameProgram game = new GameProgram(options);
            bool isOver = false;
            GlobalManager.instance.StartRoutine(Walk(lands, () => isOver = true));
            game.Run();
            return isOver ? 0 : 1;
        }
        finally
        {
            // The game is declared inside the try block, so it is disposed before its data folder
            // goes.
            data.Delete(recursive: true);
        }
    }

    private static IEnumerator Walk(string lands, Action over)
    {
        try
        {
            using MemoryWatch watch = new MemoryWatch();
            yield return TourOfLands.Arrive();
            foreach (string visit in s_visits)
            {
                Memory highest = default;
                // A number limits the tour to that many lands; "all", like anything else that is
                // no number, becomes int.MaxValue.
                yield return new TourOfLands(land =>
                {
                    // Taking the highest also resets the watch, so each land is charged only with
                    // the peak since the one before.
                    Memory here = watch.TakeHighest();
                    // Keeps the larger of each figure by itself, so the three may come from
                    // different moments: 900 whole in one land, 300 managed in another.
                    highest = highest.Or(here);
                    Console.Error.WriteLine($"{visit} {land}: {Memory.Now}; highest {here}");
                }).Play(int.TryParse(lands, out int count) ? count : int.MaxValue);
                Print($"lands-{lands}-{visit}-highest", highest);
                Print($"lands-{lands}-{visit}-last", Memory.Now);
            }
            // Reached only after both visits; a tour that throws leaves the exit code at 1.
            over();
        }
        finally
        {
            World.Current.Quit(); // also when the player got stuck
        }
    }

    private static void Print(string name, Memory memory)
    {
        foreach ((string part, double value) in new[] { ("", memory.Whole), ("-own", memory.Own), ("-managed", memory.Managed) })
            Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}{part}\t{value:0}\tMB"));
    }
}
