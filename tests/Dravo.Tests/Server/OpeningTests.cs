/*
 * Takes a server with fifty roles through a stop and a second start on the same data folder. The
 * first server lets in the guests and Rowan, whose sample game and rally leave much to be kept.
 * The second must open without errors, count as many people and let Rowan go on with his old uid
 * and session. The folder is deleted after the test.
 */
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>A server on which many play rehearses before it opens.</summary>
[TakesLong]
public sealed class OpeningTests : IDisposable
{
    private const int Many = 50;

    private readonly ServerOptions _options = new ServerOptions { DataFolder = Directory.CreateTempSubdirectory("dravo-server-").FullName, PasswordRounds = 10, Neighbours = Many + 10, Testers = ["*"] };

    public void Dispose() => Directory.Delete(_options.DataFolder!, recursive: true);

    [Fact]
    public async Task Nothing_goes_wrong_in_it_and_whoever_was_there_goes_on()
    {
        string uid, session;
        using (GameServer server = GameServer.Start(_options))
        {
            // Counts from 1 to 49, so that Rowan on the next line makes fifty, the number the
            // second server must find again.
            for (int others = 1; others < Many; others++) (await ServerClient.InWorld(server, $"Guest {others}")).Dispose();
            using ServerClient client = await ServerClient.InWorld(server, "Rowan");
            // With friends among the neighbours, a guild of his own and teams on the land.
            await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
            await CallRally(client);
            (uid, session) = (client.Uid, client.Session);
        }
        using (GameServer server = GameServer.Start(_options))
        {
            Assert.Equal(0, server.Errors);
            lock (server.World.Gate) Assert.Equal(Many, server.World.Roles.People.Count());
            using ServerClient client = new ServerClient(server) { Uid = uid, Session = session };
            Assert.NotEmpty((await client.Do("castle/getAllJijie")).GetSubJsonTree("rallies")!);
        }
    }

    private static async Task CallRally(ServerClient client)
    {
        // The rally goes against the last mine in the list, with a single team under key 0 that
        // holds one hero.
        string mine = (await client.Do("castle/getUnionMineList")).GetSubJsonTreeList("list")[^1].GetString("uid");
        string hero = client.Record.GetSubJsonTree("hero")!.Keys.First();
        await client.Do("castle/createJijie", ("target_uid", mine), ("time_type", 1), ("teams", Trees.Of(("0", Trees.Of((hero, new JsonTree()))))));
    }
}
