using Dravo.Server;

namespace Dravo.Desktop.Window;

/// <summary>The server that the client plays on: one inside this process, or another whose address was given.</summary>
public sealed class LocalServer : IDisposable
{
    private readonly GameServer? _server;

    public LocalServer(LaunchOptions options)
    {
        if (options.Server is { } url)
        {
            Configuration = GameServer.ConfigurationFor(url.GetLeftPart(UriPartial.Authority));
            return;
        }
        _server = GameServer.Start(new ServerOptions { DataFolder = Path.Combine(options.Data, "server") });
        Configuration = _server.ClientConfiguration;
    }

    /// <summary>Tells the client where its servers are.</summary>
    public string Configuration { get; }

    public void Dispose() => _server?.Dispose();
}
