using Dravo.Server;

namespace Dravo.Tests.Support;

/// <summary>Tests with a server of their own, which must not make a single mistake.</summary>
public abstract class ServerTests(ServerOptions options) : IDisposable
{
    private protected readonly GameServer _server = GameServer.Start(options);

    public void Dispose()
    {
        _server.Dispose();
        Assert.Equal(0, _server.Errors);
    }
}
