using Dravo.Rules;
using Dravo.Server;

namespace Dravo.Desktop.Window;

/// <summary>The server that the client plays on: one inside this process, or another whose address was given.</summary>
public sealed class LocalServer : IDisposable
{
    private readonly GameServer? _server;

    /// <param name="url">Null starts a server here.</param>
    /// <param name="data">Folder of its records; null forgets them at the end.</param>
    /// <param name="testers">User names that may use the tester's console; "*" stands for everybody.</param>
    /// <param name="settings">In place of those of its content.</param>
    /// <param name="isHurried">The game runs faster than the clock, and so may its battles.</param>
    /// <param name="refused">Told of each refused request and the reason.</param>
    public LocalServer(Uri? url, string? data, IReadOnlyCollection<string> testers, Action<string>? refused = null, JsonTree? settings = null, bool isHurried = false)
    {
        if (url != null)
        {
            Configuration = GameServer.ConfigurationFor(url.GetLeftPart(UriPartial.Authority));
            return;
        }
        _server = GameServer.Start(new ServerOptions { DataFolder = data, Testers = testers, FightProgram = FightProgram.CommandLine, Configuration = settings, IsHurried = isHurried });
        if (refused != null) _server.Refusing += refused;
        Configuration = _server.ClientConfiguration;
    }

    /// <summary>Tells the client where its servers are.</summary>
    public string Configuration { get; }

    public void Dispose() => _server?.Dispose();
}
