using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>A server on which many play rehearses before it opens.</summary>
[TakesLong]
public sealed class OpeningTests : IDisposable
{
    private const int Many = 50;

    private readonly ServerOptions _options = new ServerOptions { DataFolder = Directory.CreateTempSubdirectory("dravo-server-").FullName, PasswordRounds = 10, Neighbours = 10 };

    public void Dispose() => Directory.Delete(_options.DataFolder!, recursive: true);

    [Fact]
    public async Task Nothing_goes_wrong_in_it_and_whoever_was_there_goes_on()
    {
        string uid, session;
        using (GameServer server = GameServer.Start(_options))
        {
            for (int others = 1; others < Many; others++) (await ServerClient.InWorld(server, $"Guest {others}")).Dispose();
            using ServerClient client = await ServerClient.InWorld(server, "Rowan");
            (uid, session) = (client.Uid, client.Session);
        }
        using (GameServer server = GameServer.Start(_options))
        {
            Assert.Equal(0, server.Errors);
            lock (server.World.Gate) Assert.Equal(Many, server.World.Roles.People.Count());
            using ServerClient client = new ServerClient(server) { Uid = uid, Session = session };
            await client.Do("sync/slowSync");
        }
    }
}
