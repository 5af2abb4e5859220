/*
 * Starts the real server as a process of its own, once for each obstacle, and checks exit code and
 * error output. The test first sets up the obstacles: a port in use, a folder held by a running
 * server, a file where a folder is needed and broken settings. AssertRefused then runs against
 * them all at once.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>A server that can't start says why in a line, and never with a stack trace.</summary>
public sealed class RefusedStartTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task It_says_in_a_line_what_is_in_its_way()
    {
        using TcpListener taken = new TcpListener(IPAddress.Loopback, 0);
        // Port 0 lets the system choose a free one, which stays taken until the listener is
        // disposed at the end of the test.
        taken.Start();
        var port = ((IPEndPoint)taken.LocalEndpoint).Port;
        var used = Path.Combine(_folder, "used");
        using GameServer other = GameServer.Start(new ServerOptions { DataFolder = used, PasswordRounds = 10 });
        var noFolder = Path.Combine(_folder, "file");
        await File.WriteAllTextAsync(noFolder, "");
        var settings = Path.Combine(_folder, "settings.json");
        await File.WriteAllTextAsync(settings, "{\n  \"neighbours\": 5\n  \"own_world\": true\n}");
        await Task.WhenAll(
            AssertRefused(Path.Combine(_folder, "free"), port, $"Port {port} can't be used"),
            AssertRefused(used, 0, $"Another game uses the records in {used}"),
            AssertRefused(noFolder, 0, $"The records in {noFolder} can't be written"),
            AssertRefused(_folder, 0, $"{settings} line 3: ", "--settings", settings));
    }

    private static async Task AssertRefused(string folder, int port, string reason, params string[] more)
    {
        using Process process = Process.Start(new ProcessStartInfo("dotnet", [typeof(GameServer).Assembly.Location, "--port", $"{port}", "--data", folder, .. more]) { RedirectStandardError = true })!;
        // Read before waiting for the exit: a child that fills the pipe would otherwise block and
        // never end.
        var said = await process.StandardError.ReadToEndAsync();
        await process.WaitForExitAsync();
        Assert.Equal(1, process.ExitCode);
        Assert.StartsWith(reason, said);
        Assert.Single(said.TrimEnd().Split('\n'));
    }
}
