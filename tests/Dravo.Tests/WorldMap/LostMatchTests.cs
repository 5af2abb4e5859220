/*
 * Checks that a rally whose battle was cut off by the server's end is fought again after a new
 * start. The first server has a fight program that doesn't finish, and is disposed of while the
 * battle runs. The second opens the same folder with the usual program and must bring the battle
 * to an end. One client asks both servers.
 */
using Dravo.Server;

namespace Dravo.Tests.WorldMap;

public sealed class LostMatchTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-match-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Neighbours lead it, so nobody else could call it to battle again.</summary>
    [Fact]
    public async Task A_rally_in_whose_fight_the_server_ends_fights_again()
    {
        // The port is chosen once and shared by both servers, so the client finds the second one
        // at the address it knows.
        ServerOptions options = new ServerOptions { DataFolder = _folder, PasswordRounds = 10, Testers = ["*"], Seed = 1, Port = Loopback.FreePort() };
        DateTime arrival;
        string march;
        // Declared outside the blocks because it outlives the first server; it is therefore
        // disposed of by hand at the end.
        ServerClient player;
        // This program fights for ever.
        using (GameServer server = GameServer.Start(options with { FightProgram = ["sleep", "600"] }))
        {
            player = await MapOwner.Enter(server, "Rowan");
            JsonTree guild = (await player.Do("guild/listGuilds")).GetSubJsonTreeList("list").First(static guild => guild.GetBool("auto_join"));
            await player.Do("guild/requestJoin", ("gid", guild.GetString("uid")));
            string rally = Assert.Single((await Rallies()).Keys);
            march = (await player.Do("castle/JoinRally", ("jijie_uid", rally), ("teams", MapOwner.Teams(player)))).GetString("relation_uid");
            // The arrival time is read anew in each turn: first it ends the gathering, then the
            // road.
            for (int leg = 0; leg < 2; leg++) server.Clock.StandsAt = (await Rallies()).GetTime($"{rally}.arrive_time");
            arrival = server.Clock.UtcNow;
            server.Clock.StandsAt = arrival.AddSeconds(30);
            // The server must go down in the middle of the fight, so the test waits until it has
            // really begun.
            await Soon.Until(() => Task.FromResult(IsFighting(server, rally)), "the fight");
            Assert.Equal(ATTACK_STATE.ARRIVE, await State());
        }
        using (GameServer server = GameServer.Start(options))
        {
            // The new server's clock has to be set as well, to a time after the arrival kept from
            // the first.
            server.Clock.StandsAt = arrival.AddMinutes(10);
            // Leaving ARRIVE is the sign that the battle was decided; whether it was won doesn't
            // matter here.
            await Soon.Until(async () => await State() != ATTACK_STATE.ARRIVE, "the end of the fight");
        }
        player.Dispose();

        async Task<JsonTree> Rallies() => (await player.Do("castle/getAllJijie")).GetSubJsonTree("rallies")!;

        async Task<ATTACK_STATE> State() => (ATTACK_STATE)(await player.Do("castle/refreshMyRelation", ("relation_uid", march))).GetInt("relation.state");
    }

    private static bool IsFighting(GameServer server, string rally)
    {
        lock (server.World.Gate) return Dravo.Server.Features.Siege.IsFoughtAside(server.World, rally);
    }
}
