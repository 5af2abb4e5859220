using System.Diagnostics;
using Dravo.Desktop.Window;
using SkiaSharp;

namespace Dravo.Tests.Desktop;

/// <summary>A new player's first evening in the real program with its window, which saves what there was to see.</summary>
[TakesLong]
public sealed class WindowRoadTests
{
    private static readonly TimeSpan s_patience = TimeSpan.FromMinutes(8); // drawn by the processor, on a machine that may be busy

    [Fact]
    public void A_new_player_wins_the_first_level_in_the_real_window_and_finds_all_of_it_again()
    {
        DirectoryInfo pictures = Directory.CreateTempSubdirectory("dravo-walk-");
        try
        {
            string said = Play(pictures.FullName, out int exitCode);
            Assert.True(exitCode == 0, said);
            FileInfo[] saved = pictures.GetFiles("*.png");
            Assert.Contains(saved, static file => file.Name.EndsWith("-victory.png", StringComparison.Ordinal));
            Assert.All(saved, file => Assert.True(CountColours(file.FullName) > 1000, $"{file.Name} shows next to nothing"));
        }
        finally
        {
            pictures.Delete(recursive: true);
        }
    }

    private static string Play(string folder, out int exitCode)
    {
        string[] words = ["dotnet", typeof(DataClaim).Assembly.Location, "walk", folder, "--quick", "--window", "640x400"]; // drawn by the processor here
        if (string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"))) words = ["xvfb-run", "-a", "-s", "-screen 0 1280x800x24", .. words];
        ProcessStartInfo start = new ProcessStartInfo(words[0], words[1..]) { RedirectStandardError = true, RedirectStandardOutput = true };
        start.Environment["http_proxy"] = "http://127.0.0.1:9"; // as in many companies: it leads nowhere near the game's own server
        using Process game = Process.Start(start)!;
        Task<string> errors = game.StandardError.ReadToEndAsync();
        Task<string> output = game.StandardOutput.ReadToEndAsync();
        if (!game.WaitForExit(s_patience)) game.Kill(entireProcessTree: true);
        exitCode = game.WaitForExit(s_patience) ? game.ExitCode : -1;
        return $"{output.Result}\n{errors.Result}";
    }

    private static int CountColours(string file)
    {
        using SKBitmap picture = SKBitmap.Decode(file);
        return picture.Pixels.Distinct().Count();
    }
}
