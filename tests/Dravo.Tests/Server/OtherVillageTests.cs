/*
 * Opens a world twice on one data folder with a different number of neighbours and checks that a
 * player keeps his footing. Grown prepares him on the first server with a sample game. Then he
 * climbs the ladder, joins a neighbours' guild or joins a neighbour's rally, and comes back after
 * some or all of them have moved out or others have moved in. Errors must be 0 on the second
 * server, so leftovers that point to somebody gone may not fail quietly.
 */
using Dravo.Server;
using Dravo.Tests.WorldMap;

namespace Dravo.Tests.Server;

/// <summary>Whoever runs a server may let more or fewer neighbours live there at any time.</summary>
public sealed class OtherVillageTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData(60, 5)]
    [InlineData(5, 40)]
    public async Task The_ladder_holds_those_who_live_there(int before, int after)
    {
        string uid, token;
        using (GameServer server = Start(before))
        {
            using ServerClient client = await Grown(server);
            // Puts the player on the ladder while the old number of neighbours lives there, so
            // that the second server has a ladder to adapt.
            await client.Do("twm/assessTw");
            (uid, token) = (client.Uid, client.Token);
        }
        using (GameServer server = Start(after))
        {
            using ServerClient client = new ServerClient(server) { Uid = uid, Token = token };
            await client.Enter();
            await client.Do("twm/syncData");
            // Ranks count from 0 and the player stands among the neighbours: with 5 of them the
            // ladder has 6 places, 0 to 5, and the list below 6 rows.
            Assert.InRange(client.Record.GetInt("twm.rank"), 0, after);
            Assert.Equal(after + 1, (await client.Do("twm/getRankList")).GetSubJsonTreeList("rank").Count);
            // An opponent left over from before could not be fought, so starting a combat with the
            // first one offered shows that the match fits those who live there now.
            await client.Do("twm/startCombat", ("opponent_uid", client.Record.GetSubJsonTreeList("twm.match.opponents")[0].GetString("uid")));
            Assert.Equal(0, server.Errors);
        }
    }

    [Fact]
    public async Task Whoever_has_joined_a_guild_of_neighbours_keeps_it_when_they_move_out()
    {
        string uid, token, gid;
        using (GameServer server = Start(60))
        {
            using ServerClient client = await Grown(server);
            string own = client.Record.GetString("guild.gid");
            // The sample game has given him a guild with other members. He sends them all away
            // except himself before he leaves it.
            foreach (JsonTree member in (await client.Do("guild/listMember", ("gid", own))).GetSubJsonTreeList("list"))
                if (member.GetString("uid") != client.Uid) await client.Do("guild/kickMember", ("mem_uid", member.GetString("uid")));
            await client.Do("guild/leaveGuild");
            // A guild that takes everybody lets him in at once, without a leader who would first
            // have to agree.
            gid = server.World.Village.Guilds("1").First(static guild => guild.TakesEverybody).Uid;
            await client.Do("guild/requestJoin", ("gid", gid));
            (uid, token) = (client.Uid, client.Token);
        }
        using (GameServer server = Start(0))
        {
            using ServerClient client = new ServerClient(server) { Uid = uid, Token = token };
            await client.Enter();
            // With the neighbours gone he is the one member left and must have become leader. When
            // he leaves too, the guild has to vanish from the list.
            Assert.Equal(uid, (await client.Do("guild/getGuildInfo", ("gid", gid))).GetString("g.leader_uid"));
            Assert.Contains((await client.Do("guild/listGuilds")).GetSubJsonTreeList("list"), guild => guild.GetString("uid") == gid);
            await client.Do("guild/leaveGuild");
            Assert.DoesNotContain((await client.Do("guild/listGuilds")).GetSubJsonTreeList("list"), guild => guild.GetString("uid") == gid);
            Assert.Equal(0, server.Errors);
        }
    }

    /// <summary>Nobody leads his team into battle any more, and nobody stands at the door of his guild.</summary>
    [Fact]
    public async Task Whoever_has_joined_a_neighbour_who_moves_out_comes_home()
    {
        ServerClient client;
        string march;
        DateTime later;
        using (GameServer server = Start(60))
        {
            client = await Grown(server);
            // Makes sure that somebody stands at the guild's door now, since the 0 expected later
            // would otherwise prove nothing.
            Assert.NotEqual(0, client.Record.GetInt("guild.request_count"));
            string rally = (await client.Do("castle/getAllJijie")).GetSubJsonTree("rallies")!.Keys[0];
            march = (await client.Do("castle/JoinRally", ("jijie_uid", rally), ("teams", MapOwner.Teams(client, 0, 3)))).GetString("relation_uid");
            // Taken from the first server's clock before it closes: two hours on, the team should
            // be long home.
            later = server.Clock.UtcNow.AddHours(2);
        }
        using (GameServer server = Start(0))
        {
            client = client.At(server);
            await client.Do("sync/slowSync");
            Assert.Equal(0, client.Record.GetInt("guild.request_count"));
            // Moves the clock on only after the first sync, so the march is settled by time
            // passing on a server where its leader no longer lives.
            server.Clock.StandsAt = later;
            Assert.False((await client.Do("castle/getAllMyRelation")).HaveProperty($"relations.{march}"));
            Assert.Contains((await client.Do("mail/getMails")).GetSubJsonTreeList("mails"), static letter => letter.GetString("id") == "waited");
            Assert.Equal(0, server.Errors);
        }
        client.Dispose();
    }

    /// <summary>
    /// The caller owns the client and disposes it. Entering again after growSample loads the record
    /// that the command has changed.
    /// </summary>
    private static async Task<ServerClient> Grown(GameServer server)
    {
        ServerClient client = await ServerClient.InWorld(server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await client.Enter();
        return client;
    }

    /// <summary>
    /// The number of neighbours is all that differs between two starts. Folder and seed stay the
    /// same, so the second server takes over the world of the first.
    /// </summary>
    private GameServer Start(int neighbours) =>
        GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10, Testers = ["*"], Seed = 1, ZoneMinutes = 0, Neighbours = neighbours });
}
