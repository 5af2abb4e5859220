/*
 * Checks that challenge battles broken off midway leave the player's record in order. The first
 * test wounds a hero, buys a try and enters three modes, then disposes the server and compares the
 * record that a second server reads from the same folder. The second test leaves battles
 * unfinished, goes on with a sweep or a reset, and sends the old battle's end afterwards. The
 * requests build on each other, so their order can't be changed freely.
 */
using Dravo.Server;

namespace Dravo.Tests.Challenges;

/// <summary>The program ends in the middle of every mode and starts again.</summary>
public sealed class InterruptedChallengesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-challenges-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// All servers of a test use the same data folder; that is how the second one finds what the
    /// first has stored.
    /// </summary>
    private GameServer Start() => GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10, Testers = ["*"] });

    [Fact]
    public async Task Wounds_floors_and_bought_tries_are_still_there()
    {
        string token, user, uid, hero, march;
        int floor;
        using (GameServer server = Start())
        {
            using ServerClient client = await ServerClient.InWorld(server);
            (token, user, uid) = (client.Token, client.UserId, client.Uid);
            await client.Do("test/execCmd", ("name", "growSample"), ("stage", "middle"));
            await client.Enter();
            // Read only after growSample and a new entry, so the floor and the heroes are those of
            // the grown player.
            floor = client.Record.GetInt("babel.level", 0);
            hero = client.Record.GetSubJsonTree("hero")!.Keys.First();
            JsonTree team = Trees.Of((hero, new JsonTree()));
            await client.Do("blood_battle/reset", ("mode", 1));
            await client.Do("blood_battle/enter", ("team", team));
            // Reports a lost battle with the hero at 40 of 100 hp; these are the wounds that have
            // to outlive the restart.
            await client.Do("blood_battle/leave", ("result", "fail"), ("b_hero_state", new JsonTree()),
                ("hero_state", Trees.Of((hero, Trees.Of(("hp", 40), ("max_hp", 100), ("rage", 300), ("max_rage", 1000))))));
            // Nobody sells a try to somebody who has one.
            Assert.Equal("s_tries_left", await client.Try("vip/buyEndlessTimes"));
            // Set directly on the server, because the purchase is refused while a try is left.
            // Buying then brings the count from 0 to 1.
            await server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", static call => call.Player.Set("endless.times", 0));
            await client.Do("vip/buyEndlessTimes");
            // All three are in the middle of a battle now.
            await client.Do("blood_battle/enter", ("team", team));
            await client.Do("endless/enter", ("level_id", 1));
            await client.Do("formation/update_mode_formation", ("mode", "babel"), ("formation", Trees.Of(("0", Trees.Of(("heroes", team))))));
            await client.Do("babel/enter", ("level_id", floor + 1));
            // Taken from the server's own answer after the last entry, so it holds the state in
            // which the first server is stopped.
            march = WoundsIn((await client.Do("sync/syncActorData")).GetSubJsonTree("actor_data")!, hero);
            Assert.Contains("\"hp\":40", march);
        }
        using (GameServer server = Start())
        {
            using ServerClient client = new ServerClient(server) { Token = token, UserId = user, Uid = uid };
            // Goes in with the token of the first server and no new login, so the session has to
            // survive the restart too.
            await client.Enter();
            // Compares JSON text, so the hero's state and that of his opponents must come back
            // character for character.
            Assert.Equal(march, WoundsIn(client.Record, hero));
            // The floor hasn't moved, because its battle had no end, and the bought try is still 1
            // although endless/enter followed the purchase.
            Assert.Equal((floor, 1), (client.Record.GetInt("babel.level", 0), client.Record.GetInt("endless.times", 0)));
        }
    }

    /// <summary>Its late end would lead him back to where it began, and what he has paid would be for nothing.</summary>
    [Fact]
    public async Task A_fight_that_was_left_is_over_before_the_player_goes_on_elsewhere()
    {
        using GameServer server = Start();
        using ServerClient client = await ServerClient.InWorld(server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "middle"));
        await client.Enter();
        await client.Do("blood_battle/reset", ("mode", 1));
        await client.Do("blood_battle/enter", ("team", Trees.Of((client.Record.GetSubJsonTree("hero")!.Keys.First(), new JsonTree()))));
        await client.Do("blood_battle/sweepsAll");
        // The sweep has already closed this battle, so its late success is answered with
        // repeat_request, and the level stays at the 5 that the sweep reached.
        Assert.True((await client.Do("blood_battle/leave", ("result", "success"))).GetBool("repeat_request"));
        Assert.Equal(5, client.Record.GetInt("blood_battle.current_challenge_level"));

        await client.Do("endless/enter", ("level_id", 1));
        await client.Do("endless/resetStartWave");
        Assert.True((await client.Do("endless/leave", ("id", 1), ("result", "fail"), ("wave", 30))).GetBool("repeat_request"));
        // The same for the endless mode: wave 30 from the late report must not undo the reset to
        // 0.
        Assert.Equal(0, client.Record.GetInt("endless.start_wave"));
    }

    /// <summary>Those of a hero and of all whom he fought.</summary>
    private static string WoundsIn(JsonTree record, string hero) =>
        record.GetJson($"blood_battle.hero_state.{hero}") + record.GetJson("blood_battle.levels.1.opponent_state");
}
