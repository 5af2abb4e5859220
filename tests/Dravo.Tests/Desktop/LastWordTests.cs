using System.Diagnostics;
using System.Runtime.Versioning;
using Dravo.Desktop.Window;

namespace Dravo.Tests.Desktop;

/// <summary>Who starts the game by a double click reads no console: a window of the system tells why it doesn't start.</summary>
public sealed class LastWordTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("dravo-last-word-");

    private string Shown => Path.Combine(_folder.FullName, "shown");

    public void Dispose() => _folder.Delete(recursive: true);

    private const string NoDisplay = "", OldDriver = "2.1";

    [Theory]
    [InlineData(true, NoDisplay, 2, "running already")]
    [InlineData(false, NoDisplay, 1, "No window could be opened")]
    [InlineData(false, OldDriver, 1, "No window could be opened")]
    public void A_game_that_cannot_start_says_why_in_a_window(bool isTaken, string driver, int exitCode, string reason)
    {
        if (!OperatingSystem.IsLinux()) return; // elsewhere the system itself opens the window
        string data = Path.Combine(_folder.FullName, "data");
        using FileStream? claim = isTaken ? DataClaim.Take(data) : null;

        using Process game = Start(data, driver);
        string said = game.StandardError.ReadToEnd();
        game.WaitForExit();

        Assert.Equal(exitCode, game.ExitCode);
        Assert.Contains(reason, said);
        Assert.Contains(reason, File.ReadAllText(Shown).ReplaceLineEndings(" "));
        Assert.All(File.ReadLines(Shown), static line => Assert.InRange(line.Length, 0, 100)); // longer ones would leave the screen
    }

    /// <summary>Whoever starts the program within its archive gets this one file taken out, without contents and without the libraries that open windows and paint.</summary>
    [Theory]
    [InlineData(false, "Unpack the whole archive first")]
    [InlineData(true, "libSkiaSharp")]
    public void A_program_without_its_files_says_so_and_ends(bool hasContent, string reason)
    {
        string program = typeof(DataClaim).Assembly.Location, alone = Path.Combine(_folder.FullName, Path.GetFileName(program));
        foreach (string part in Directory.GetFiles(Path.GetDirectoryName(program)!, "*.dll").Where(part => part != program)) File.CreateSymbolicLink(Path.Combine(_folder.FullName, Path.GetFileName(part)), part);
        foreach (string kind in new[] { "dll", "runtimeconfig.json" }) File.Copy(Path.ChangeExtension(program, kind), Path.ChangeExtension(alone, kind));
        ProcessStartInfo start = new ProcessStartInfo("dotnet", [alone, "--data", Path.Combine(_folder.FullName, "data")]) { RedirectStandardError = true };
        start.Environment["DRAVO_CONTENT"] = hasContent ? ContentFolder.At() : null;
        using Process game = Process.Start(start)!;
        string said = game.StandardError.ReadToEnd();
        game.WaitForExit();

        Assert.Contains(reason, said);
        Assert.Equal(1, game.ExitCode);
    }

    [SupportedOSPlatform("linux")]
    private Process Start(string data, string driver)
    {
        // The desktop's own program for messages; the game's window library looks for it by its version.
        string zenity = Path.Combine(_folder.FullName, "zenity");
        File.WriteAllText(zenity, $"#!/bin/sh\n[ \"$1\" = --version ] && echo 3.44.0 || printf '%s\\n' \"$@\" >'{Shown}'\n");
        File.SetUnixFileMode(zenity, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        string[] words = ["dotnet", typeof(DataClaim).Assembly.Location, "--data", data];
        bool hasDisplay = !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"));
        if (driver != NoDisplay && !hasDisplay) words = ["xvfb-run", "-a", "-s", "-screen 0 1280x800x24", .. words];
        ProcessStartInfo start = new ProcessStartInfo(words[0], words[1..]) { RedirectStandardError = true };
        start.Environment["PATH"] = $"{_folder.FullName}:{start.Environment["PATH"]}";
        if (driver == NoDisplay) start.Environment.Remove("DISPLAY");
        start.Environment.Remove("WAYLAND_DISPLAY");
        // Mesa's own drivers, which can be told to know less.
        (start.Environment["LIBGL_ALWAYS_SOFTWARE"], start.Environment["__GLX_VENDOR_LIBRARY_NAME"], start.Environment["MESA_GL_VERSION_OVERRIDE"]) = ("1", "mesa", driver);
        return Process.Start(start)!;
    }
}
