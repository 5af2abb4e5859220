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

    [Theory]
    [InlineData(true, 2, "running already")]
    [InlineData(false, 1, "No window could be opened")]
    public void A_game_that_cannot_start_says_why_in_a_window(bool isTaken, int exitCode, string reason)
    {
        if (!OperatingSystem.IsLinux()) return; // elsewhere the system itself opens the window
        string data = Path.Combine(_folder.FullName, "data");
        using FileStream? claim = isTaken ? DataClaim.Take(data) : null;

        using Process game = Start(data);
        string said = game.StandardError.ReadToEnd();
        game.WaitForExit();

        Assert.Equal(exitCode, game.ExitCode);
        Assert.Contains(reason, said);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Shown) && File.ReadAllText(Shown).Contains(reason), TimeSpan.FromSeconds(20)), "no window told it");
    }

    [SupportedOSPlatform("linux")]
    private Process Start(string data)
    {
        string window = Path.Combine(_folder.FullName, "zenity");
        File.WriteAllText(window, $"#!/bin/sh\necho \"$*\" >'{Shown}'\n");
        File.SetUnixFileMode(window, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        ProcessStartInfo start = new ProcessStartInfo("dotnet", [typeof(DataClaim).Assembly.Location, "--data", data]) { RedirectStandardError = true };
        start.Environment["PATH"] = $"{_folder.FullName}:{start.Environment["PATH"]}";
        start.Environment.Remove("DISPLAY");
        start.Environment.Remove("WAYLAND_DISPLAY");
        return Process.Start(start)!;
    }
}
