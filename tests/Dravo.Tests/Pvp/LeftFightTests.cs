/*
 * Runs two servers one after the other on the same data folder, to show that fights left open by
 * the first are finished by the second and counted once. A file serves as the gate: until it
 * exists, the fight program gives no result, so the test decides when the fights may end. Six
 * players each begin an attack on a world boss and are gone; on the second server they all enter
 * at once with their old tokens. Then the gate opens, and each player's damage is checked.
 */
using Dravo.Server;

namespace Dravo.Tests.Pvp;

/// <summary>A server that starts anew in the evening: all come back at once, and each has left a fight that must be fought again.</summary>
[TakesLong]
public sealed class LeftFightTests : IDisposable
{
    private const int Many = 6;

    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    /// <summary>
    /// The program looks for this file every 0.05 seconds before it answers. It lies in the data
    /// folder, so it goes when Dispose deletes that, and a new folder starts with the gate closed.
    /// </summary>
    private string Gate => Path.Combine(_folder, "fights-go-on");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>The program fights nothing before the gate opens.</summary>
    private GameServer Start() => GameServer.Start(new ServerOptions
    {
        DataFolder = _folder,
        PasswordRounds = 10,
        Testers = ["*"],
        Seed = 1,
        ZoneMinutes = 0,
        Neighbours = 10,
        IsHurried = true,
        FightProgram = ["perl", "-ne", $$$"""$| = 1; select(undef, undef, undef, 0.05) while !-e "{{{Gate}}}"; print qq({"winner":"b","use_time":0,"steps":9,"hp_dmg":1000,"hero_state":{}}\n)"""],
    });

    [Fact]
    public async Task Nobody_waits_for_his_left_fight_and_all_of_them_count()
    {
        List<(string Uid, string Token, string Boss)> players = [];
        DateTime evening;
        using (GameServer server = Start())
        {
            // The clock is stopped ten minutes into the next day, and the second server is set to
            // the same moment, so no time passes for the game between the two.
            server.Clock.StandsAt = evening = server.Clock.StartOf(server.Clock.Day + 1).AddMinutes(10);
            for (int number = 0; number < Many; number++)
            {
                using ServerClient client = await ServerClient.InWorld(server, $"Fighter {number}");
                await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
                await client.Enter();
                // The client is disposed of at the end of each turn; uid and token are all that is
                // needed to come back as the same player.
                players.Add((client.Uid, client.Token, await Attack(client)));
            }
        }
        using (GameServer server = Start())
        {
            server.Clock.StandsAt = evening;
            ServerClient[] clients = [.. players.Select(player => new ServerClient(server) { Uid = player.Uid, Token = player.Token })];
            // The gate is still closed, so an entry that waited for its fight would get no answer.
            // That all are answered shows that none does.
            await Soon.Answered(Task.WhenAll(clients.Select(static client => client.Enter())));
            // Nobody begins another one before he knows how the last has ended.
            Assert.Equal("s_error_refresh_later", await clients[0].Try("mainline/enter", ("level_id", "1101")));
            // An empty file is enough, for the program checks only that it exists.
            await File.WriteAllTextAsync(Gate, "");
            foreach ((ServerClient client, string boss) in clients.Zip(players.Select(static player => player.Boss)))
            {
                await Soon.Until(async () => await Damage(client, boss) > 0, "the end of a fight that was left");
                // The program reports 1000 damage for any fight, so a fight that was counted twice
                // would show 2000 here.
                Assert.Equal(1000, await Damage(client, boss));
                client.Dispose();
            }
            Assert.Equal(0, server.Errors);
        }
    }

    /// <summary>
    /// Picks a boss whose range of levels includes the player's; First throws if there is none. The
    /// attack is started with one hero and its end is not reported, which is what leaves it open.
    /// </summary>
    private static async Task<string> Attack(ServerClient client)
    {
        JsonTree boss = (await client.Do("monster/getWorldBossList")).GetSubJsonTreeList("boss_list")
            .First(boss => client.Record.GetInt("level") >= boss.GetInt("min_level") && client.Record.GetInt("level") <= boss.GetInt("max_level"));
        await client.Do("monster/attackWorldBossStart", ("boss_uid", boss.GetString("uid")), ("team", Trees.Of((client.Record.GetSubJsonTree("hero")!.Keys.First(), new JsonTree()))));
        return boss.GetString("uid");
    }

    /// <summary>
    /// Gives 0 as long as no damage has been entered for the player, so the test can wait for a
    /// larger number.
    /// </summary>
    private static async Task<int> Damage(ServerClient client, string boss) =>
        (await client.Do("monster/getWorldBossDetailInfo", ("boss_uid", boss))).GetInt("my_info.dmg_hp", 0);
}
