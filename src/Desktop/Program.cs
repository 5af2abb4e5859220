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
        if (args is ["walk", string folder, .. string[] how])
        {
            return RoadWalk.Run(folder, how);
        }
        if (args is [FightProgram.Word])
        {
            FightProgram.Run();
            return 0;
        }
        if (LaunchOptions.Read(args) is not { } options)
        {
            return Explain(LaunchOptions.Usage);
        }
        using FileStream? claim = DataClaim.Take(options.Data);
        if (claim is null)
        {
            return Explain($"Dravo is running already with the records in {options.Data}. To play a second one beside it, start it with --data FOLDER.");
        }
        using GameProgram game = new GameProgram(options);
        game.Run();
        return 0;
    }

    private static int Explain(string usage)
    {
        Console.Error.WriteLine(usage);
        return 2;
    }
}
