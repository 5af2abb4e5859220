using System.Diagnostics;
using System.Globalization;
using Dravo.Desktop.Window;

namespace Dravo.Bench.Road;

/// <summary>How long a player waits: from the start of the program to the login, and from there to the city.</summary>
[Figures("start-to-login")]
[Figures("login-to-city")]
internal sealed class RoadFigures : IFigures
{
    public async Task Measure(Figures print)
    {
        DirectoryInfo pictures = Directory.CreateTempSubdirectory("dravo-bench-");
        try
        {
            // A process of its own, since the time that the runtime needs to start is part of what the player waits for.
            ProcessStartInfo start = new ProcessStartInfo("dotnet")
            {
                ArgumentList = { typeof(GameWindow).Assembly.Location, "walk", pictures.FullName },
                RedirectStandardOutput = true,
            };
            using Process walk = Process.Start(start)!;
            while (await walk.StandardOutput.ReadLineAsync() is { } line)
            {
                if (line.Split('\t') is [var name, var value, var unit]) print.Print(name, double.Parse(value, CultureInfo.InvariantCulture), unit);
            }
            await walk.WaitForExitAsync();
        }
        finally
        {
            pictures.Delete(recursive: true);
        }
    }
}
