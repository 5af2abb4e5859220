using Dravo.Desktop.Shots;

namespace Dravo.Desktop;

internal static class Program
{
    private static int Main(string[] args)
    {
        switch (args)
        {
            case ["shots", .. string[] words]:
                if (ShotOrder.Read(words) is { } order) return ShotTaker.Run(order);
                Console.Error.WriteLine(ShotOrder.Usage);
                return 2;
            default:
                Console.WriteLine("Dravo");
                return 0;
        }
    }
}
