/*
 * Tests battles that GameServer hands to a separate fighting program. Two takes two villagers as
 * player cards, Fight sends them off with battle parameters and a seed, and the result tree brings
 * back the winner, the time used, the heroes' state and a record. The tests compare such results,
 * play the record back in a local game, feed the heroes' state into another battle, and try
 * servers whose program is absent or useless.
 */
using Dravo.Desktop;
using Dravo.Server;
using Dravo.Server.Players;

namespace Dravo.Tests.Battle;

/// <summary>Battles that the server lets a process of its own fight.</summary>
[Collection("client")]
[TakesLong]
public sealed class FightWorkerTests
{
    /// <summary>
    /// Shared by the tests, so whoever needs further parameters has to work on a copy.
    /// </summary>
    private static readonly JsonTree s_arena = Trees.Of(("scene_name", "jingjichang"), ("max_battle_time", 90));

    [Fact]
    public async Task The_same_order_is_the_same_battle_and_can_be_watched()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Seed = 1, FightProgram = FightProgram.CommandLine });
        (JsonTree a, JsonTree b) = Two(server);
        JsonTree first = (await server.World.Fights.Fight(a, b, s_arena, 7))!;
        JsonTree again = (await server.World.Fights.Fight(a, b, s_arena, 7))!;
        // Only the seed differs, which shows that it really reaches the battle.
        JsonTree other = (await server.World.Fights.Fight(a, b, s_arena, 8))!;
        Assert.Equal(Deeds(first), Deeds(again));
        Assert.NotEqual(Deeds(first), Deeds(other));

        JsonTree record = first.GetSubJsonTree("record")!;
        // The record tells its result from the side of a: "success" when a wins, "fail" otherwise.
        Assert.Equal(first.GetString("winner") == "a" ? "success" : "fail", record.GetString("result"));
        using GameDriver game = new GameDriver();
        game.Step();
        PlaybackMgr.instance.StartPlayback(record);
        BattleState replay = GlobalManager.instance.currentBattleState!;
        game.Until(() => replay.battleState == BATTLE_STATE.END, seconds: 200, what: "the end of the replay");
        // The replay fights its way to the end by itself and has to arrive at the recorded result.
        Assert.Equal(record.GetString("result"), replay.Result);
    }

    /// <summary>Heroes go on as they came out of the battle before; a team of the dead has lost at once.</summary>
    [Fact]
    public async Task Who_is_dead_stays_out_of_the_next_battle()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Seed = 1, FightProgram = FightProgram.CommandLine });
        (JsonTree a, JsonTree b) = Two(server);
        JsonTree first = (await server.World.Fights.Fight(a, b, s_arena, 7))!;
        JsonTree parameters = s_arena.CopyTrees();
        // Put into the copy; in s_arena it would carry the dead over into the other tests.
        parameters["hero_state"] = first["hero_state"];
        JsonTree second = (await server.World.Fights.Fight(a, b, parameters, 7))!;
        Assert.Equal(first["winner"], second["winner"]);
        // A missing use_time reads as 9 and fails the check instead of passing as 0.
        Assert.True(second.GetFloat("use_time", 9) < 1);
    }

    /// <summary>Where none is named, nobody waits for one; one that can't fight says so at once, and can be asked again.</summary>
    [Fact]
    public async Task Without_a_program_that_fights_there_is_no_battle()
    {
        // No program gives a null result. A name that can't be started and "true", which exits at
        // once without fighting, both end in an IOException.
        foreach (IReadOnlyList<string>? program in (IReadOnlyList<string>?[])[null, ["no-such-program"], ["true"]])
        {
            using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Seed = 1, FightProgram = program });
            (JsonTree a, JsonTree b) = Two(server);
            FairTime time = new FairTime();
            if (program is null) Assert.Null(await server.World.Fights.Fight(a, b, s_arena, 7));
            else await Assert.ThrowsAsync<IOException>(() => server.World.Fights.Fight(a, b, s_arena, 7));
            Assert.True(time.Seconds < 10);
        }
    }

    /// <summary>
    /// Reads the village under the world's lock, since the running server works on the same world.
    /// </summary>
    private static (JsonTree, JsonTree) Two(GameServer server)
    {
        lock (server.World.Gate)
        {
            string[] uids = [.. server.World.Village.In("1").All.Take(2).Select(static villager => villager.Role.Uid)];
            return (PlayerCard.Of(server.World, uids[0], "arena"), PlayerCard.Of(server.World, uids[1], "arena"));
        }
    }

    /// <summary>
    /// Puts what must agree between equal battles into one string; the rest of the record is left
    /// out of the comparison.
    /// </summary>
    private static string Deeds(JsonTree result) => $"{result["winner"]} {result["use_time"]} {result["hero_state"]} {result["record.a_tcp"]}";
}
