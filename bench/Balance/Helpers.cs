using System.Diagnostics;
using System.Globalization;

namespace Dravo.Bench.Balance;

/// <summary>Several processes share long work among themselves, since a client is one set of singletons.</summary>
internal static class Helpers
{
    private const string Share = "DRAVO_SHARE";
    private const int Most = 4;

    private static readonly int[]? s_share = Environment.GetEnvironmentVariable(Share)?.Split('/').Select(int.Parse).ToArray();

    /// <summary>Whether this process is one of those that do the work.</summary>
    public static bool IsHelper => s_share is not null;

    /// <summary>This helper's part of the work.</summary>
    public static IEnumerable<T> Own<T>(IEnumerable<T> work) => work.Where(static (_, number) => s_share is not [var own, var all] || number % all == own);

    /// <summary>Prints what the helpers measure.</summary>
    public static async Task Relay(Figures print, IEnumerable<string> families) => Print(print, await Run(families));

    public static void Print(Figures print, IEnumerable<string> lines)
    {
        foreach (var line in lines.Where(static line => line.Count(static c => c == '\t') == 2 && !line.StartsWith("name")))
        {
            string[] parts = line.Split('\t');
            print.Print(parts[0], double.Parse(parts[1], CultureInfo.InvariantCulture), parts[2]);
        }
    }

    /// <summary>Runs this program with the same arguments, several times at once, and gives all that they print, in order.</summary>
    public static async Task<List<string>> Run(IEnumerable<string> arguments)
    {
        var helpers = Math.Clamp(Environment.ProcessorCount / 2, 1, Most);
        string[][] lines = await Task.WhenAll(Enumerable.Range(0, helpers).Select(number => Run(number, helpers, arguments)));
        return [.. lines.SelectMany(static printed => printed).OrderBy(static line => line, StringComparer.Ordinal)];
    }

    private static async Task<string[]> Run(int number, int helpers, IEnumerable<string> arguments)
    {
        ProcessStartInfo start = new ProcessStartInfo("dotnet", [typeof(Helpers).Assembly.Location, .. arguments]) { RedirectStandardOutput = true };
        start.Environment[Share] = $"{number}/{helpers}";
        using Process helper = Process.Start(start)!;
        var printed = await helper.StandardOutput.ReadToEndAsync();
        await helper.WaitForExitAsync();
        if (helper.ExitCode != 0) throw new InvalidOperationException("a helper failed");
        return printed.Split('\n', StringSplitOptions.RemoveEmptyEntries);
    }
}
