using Dravo.Desktop.Shots;
using Dravo.Desktop.Walks;
using Dravo.Desktop.Window;

namespace Dravo.Desktop;

internal static class Program
{
    private static int Main(string[] args)
    {
        if (args is ["shots", .. string[] words])
        {
            return ShotOrder.Read(words) is { } order ? ShotTaker.Run(order) : Explain(ShotOrder.Usage);
        }
        if (args is ["walk", .. string[] where])
        {
            return where is [string folder] ? RoadWalk.Run(folder) : Explain(RoadWalk.Usage);
        }
        if (LaunchOptions.Read(args) is not { } options)
        {
            return Explain(LaunchOptions.Usage);
        }
        using var game = new GameProgram(options);
        game.Run();
        return 0;
    }

    private static int Explain(string usage)
    {
        Console.Error.WriteLine(usage);
        return 2;
    }
}
