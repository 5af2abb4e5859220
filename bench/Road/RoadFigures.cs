using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using Dravo.Engine;

namespace Dravo.Bench.Road;

/// <summary>
/// How long a player waits: from the start of the program to the login, and from there to the city; and how much memory an evening takes in two
/// lands and in all. The program is the one that players get, since the others compile themselves at each start.
/// </summary>
[Figures("start-to-login")]
[Figures("login-to-city")]
[Figures("first-blow")]
[Figures("lands-2")]
[Figures("lands-all")]
internal sealed class RoadFigures : IFigures
{
    public async Task Measure(Figures print)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-bench-");
        try
        {
            string game = Path.Combine(folder.FullName, "game");
            string sources = Path.Combine(ContentFolder.Path, "..", "src", "Desktop");
            await Run("dotnet", ["publish", sources, "-r", RuntimeInformation.RuntimeIdentifier, "-o", game, "-v", "q", "--nologo"], Console.Error.WriteLine);
            string program = Path.Combine(game, OperatingSystem.IsWindows() ? "Dravo.exe" : "Dravo"), pictures = Path.Combine(folder.FullName, "pictures");
            if (print.Wants("start-to-login") || print.Wants("login-to-city")) await Run(program, ["walk", pictures], Relay);
            if (print.Wants("first-blow")) await Run(program, ["walk", pictures, "--blow"], Relay);
            foreach (string lands in (string[])["2", "all"])
                if (print.Wants($"lands-{lands}")) await Run(program, ["lands", lands], Relay);

            void Relay(string line)
            {
                if (line.Split('\t') is [var name, var value, var unit]) print.Print(name, double.Parse(value, CultureInfo.InvariantCulture), unit);
            }
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static async Task Run(string program, string[] words, Action<string> heard)
    {
        ProcessStartInfo start = new ProcessStartInfo(program, words) { RedirectStandardOutput = true, Environment = { ["GLIBC_TUNABLES"] = "glibc.malloc.hugetlb=1" } }; // as ./play has it
        if (words[0] == "lands")
        {
            start.Environment["DOTNET_GCgen0size"] = "0x800000"; // with much more cache than a laptop has, a machine would let as much garbage pile up
            start.Environment.TryAdd("SDL_AUDIO_DRIVER", "dummy"); // without a loudspeaker no sound is made, and none takes memory
        }
        if (OperatingSystem.IsLinux()) start.Environment.TryAdd("SDL_VIDEO_DRIVER", "offscreen"); // the same with a display and without
        using Process process = Process.Start(start)!;
        while (await process.StandardOutput.ReadLineAsync() is { } line) heard(line);
        await process.WaitForExitAsync();
        if (process.ExitCode != 0) throw new InvalidOperationException($"{program} {words[0]} ended with {process.ExitCode}");
    }
}
