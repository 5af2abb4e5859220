/*
 * Runs the server assembly under dotnet, with one port and data folder for the object's life, so
 * that after Restart the server is back at the same Url over the same data.
 */
using System.Diagnostics;
using Dravo.Server;

namespace Dravo.Tests.Support;

/// <summary>The server as a process of its own, to be killed.</summary>
internal sealed class ServerProcess : IDisposable
{
    private readonly string _folder;
    private readonly int _port;
    private Process _process;

    private ServerProcess(string folder)
    {
        _folder = folder;
        _port = Loopback.FreePort();
        _process = Run();
    }

    public string Url => $"http://127.0.0.1:{_port}";

    public static ServerProcess Start(string folder) => new(folder);

    /// <summary>
    /// Each step sends what the one before left in the client: first the token and user id, then
    /// the role's uid.
    /// </summary>
    public async Task<ServerClient> Connect()
    {
        ServerClient client = new ServerClient(Url);
        await client.Register();
        await client.CreateRole("Rowan");
        await client.Enter();
        return client;
    }

    public void Kill()
    {
        _process.Kill();
        // Run reuses port and folder, so the old process must be gone first.
        _process.WaitForExit();
    }

    public void Restart()
    {
        Kill();
        _process.Dispose();
        _process = Run();
    }

    public void Dispose()
    {
        Kill();
        _process.Dispose();
    }

    /// <summary>
    /// Returns only after the child has printed a line; ReadLine gives null if the output ends
    /// without one, and the assertion fails.
    /// </summary>
    private Process Run()
    {
        var assembly = typeof(GameServer).Assembly.Location;
        Process process = Process.Start(new ProcessStartInfo("dotnet", [assembly, "--port", $"{_port}", "--data", _folder, "--testers", "*"])
        {
            RedirectStandardOutput = true,
            Environment = { ["DOTNET_TC_QuickJit"] = "1" }, // killed before it pays to compile well
        })!;
        // Its first line says that it listens.
        Assert.NotNull(process.StandardOutput.ReadLine());
        return process;
    }
}
