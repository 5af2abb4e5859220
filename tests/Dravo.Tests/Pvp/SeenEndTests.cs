/*
 * Begins a fight on one server, reports its last blow only through contest/over, shuts the server
 * down and checks on a second one that the gain arrives. Both servers share the data folder and
 * stand at the same moment, so nothing but the fight can explain a higher value. The fight program
 * is a one-line script: it names "b" the winner when the orders are empty and "a" otherwise, so
 * the player wins only if his orders reach it. Fight prepares each mode, and Gained reads the
 * value that must grow.
 */
using Dravo.Server;

namespace Dravo.Tests.Pvp;

/// <summary>Whoever closes the game while the winners cheer, and with it his server, has won all the same.</summary>
[TakesLong]
public sealed class SeenEndTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Only who gives orders wins.</summary>
    private GameServer Start() => GameServer.Start(new ServerOptions
    {
        DataFolder = _folder,
        PasswordRounds = 10,
        Testers = ["*"],
        Seed = 1,
        ZoneMinutes = 0,
        Neighbours = 30,
        FightProgram = ["perl", "-ne", """$| = 1; my $w = /orders":\[\]/ ? "b" : "a"; print qq({"winner":"$w","use_time":0,"steps":9,"hp_dmg":1000,"hero_state":{},"record":{"seq":{"data":"x"}}}\n)"""],
    });

    /// <summary>
    /// Each case names the request that begins the fight, the one that reports a battle before the
    /// last, the number of battles, and the value to watch. Modes with a single battle need no
    /// report.
    /// </summary>
    [Theory]
    [InlineData("mainline/enter", "", 1, "mainline.areas.1.dungeons.11.levels.1101.pass_count")]
    [InlineData("babel/enter", "", 1, "babel.level")]
    [InlineData("blood_battle/enter", "", 1, "blood_battle.current_challenge_level")]
    [InlineData("twm/startCombat", "", 1, "honor")]
    [InlineData("arena/startCombat", "arena/oneBattleOver", 3, "arena.stars_weekly")]
    [InlineData("rank_arena/matchOpponent2", "rank_arena/endCombat", 12, "score")]
    public async Task A_fight_is_decided_by_its_last_blow(string begin, string report, int battles, string gain)
    {
        string uid, token;
        int before;
        DateTime day;
        using (GameServer server = Start())
        {
            server.Clock.GoTo(day: 1, hour: 12);
            using ServerClient client = await ServerClient.InWorld(server);
            await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
            await client.Enter();
            // Signing up belongs to day 1, so it has to come before the clock moves on to day 3.
            if (gain == "score") await client.Do("rank_arena/signUp2");
            server.Clock.GoTo(day: 3, hour: 20.5);
            await client.Do("test/execCmd", ("name", "modify_time"), ("seconds", 1)); // the next server begins there, too
            // The clock is stopped and its time kept, so that the second server can stand at the
            // same moment.
            server.Clock.StandsAt = day = server.Clock.UtcNow;
            await client.Do("sync/slowSync");
            (string, object?)[] fight = await Fight(client, begin);
            (uid, token, before) = (client.Uid, client.Token, await Gained(client, gain));
            JsonTree begun = await client.Do(begin, fight);
            (string, object?)[] told = [("steps", 9), ("orders", new List<string> { "1 auto " })];
            // Some modes answer with a whole opponent, others with his uid alone.
            string opponent = begun.GetString("opponent.uid") is { Length: > 0 } found ? found : begun.GetString("opponent_uid");
            // Reports all battles but the last: two of 3 in the arena, eleven of 12 in the cup,
            // none where there is one. The opponent is taken out of the first body and added
            // again, so that he isn't sent twice.
            for (int battle = 1; battle < battles; battle++)
                await client.Do(report, [.. fight.Where(static one => one.Item1 != "opponent_uid"), .. told, ("opponent_uid", opponent), ("report_uid", begun.GetString("report_uid"))]);
            // The last battle's seed follows from the first: with 3 battles and a first seed of
            // 100 it is 102. No result is sent, only steps and orders.
            await client.Do("contest/over", [.. told, ("seed", $"{begun.GetInt("seed") + battles - 1}")]);
        }
        using (GameServer server = Start())
        {
            server.Clock.StandsAt = day;
            using ServerClient client = new ServerClient(server) { Uid = uid, Token = token };
            await client.Enter();
            Assert.DoesNotContain("result", client.Record.Keys);
            // The gain may come a little after entering. Each try syncs first, because Gained
            // mostly reads the client's copy of the record.
            await Soon.Until(async () =>
            {
                await client.Do("sync/slowSync");
                return await Gained(client, gain) > before;
            }, "what was won");
            Assert.Equal(0, server.Errors);
        }
    }

    /// <summary>
    /// The cup's score is asked of the server; the other gains are read from the record, where a
    /// missing one counts as 0.
    /// </summary>
    private static async Task<int> Gained(ServerClient client, string gain) =>
        gain == "score" ? (await client.Do("rank_arena/getScore")).GetInt("score") : client.Record.GetInt(gain, 0);

    /// <summary>
    /// Makes the body that begins a fight, sending whatever the mode needs beforehand. It runs
    /// before the old value is read, so its own commands don't count as gain.
    /// </summary>
    private static async Task<(string, object?)[]> Fight(ServerClient client, string begin)
    {
        switch (begin)
        {
            case "mainline/enter": return [("level_id", "1101")];
            case "babel/enter":
                await client.Do("test/execCmd", ("name", "clearBabel"));
                return [("level_id", 1)];
            case "blood_battle/enter": return [("team", Trees.Of((client.Record.GetSubJsonTree("hero")!.Keys[^1], new JsonTree())))];
            case "arena/startCombat": return [("opponent_uid", (await client.Do("arena/openArenaView")).GetSubJsonTreeList("match")[0].GetString("uid"))];
            case "twm/startCombat":
                await client.Do("twm/assessTw");
                return [("opponent_uid", client.Record.GetSubJsonTreeList("twm.match.opponents").MinBy(static one => one.GetInt("twm.rank"))!.GetString("uid"))];
            default: return [];
        }
    }
}
