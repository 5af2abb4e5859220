/*
 * Follows single marches on one running server, whose clock is moved by setting Now instead of
 * restarting. Owner puts the clock at s_start and makes a player; the tests then send the requests
 * of a march, or set one up inside RunDue under the Gate, and jump to the times at which something
 * is due. What is due is seen with the next request, so a state or a stock is read after one.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.WorldMap;

/// <summary>Teams on their way, from the gate to the Larder.</summary>
public sealed class MarchTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 })
{
    private static readonly DateTime s_start = new(2030, 3, 4, 10, 0, 0, DateTimeKind.Utc);

    // Reads and moves the clock of the server itself, so a new value holds at once for every
    // player on it.
    private DateTime Now
    {
        get => _server.Clock.UtcNow;
        set => _server.Clock.StandsAt = value;
    }

    [Fact]
    public async Task A_team_marches_fights_gathers_and_brings_home_what_the_field_yields()
    {
        using ServerClient player = await Owner("Rowan");
        var hero = player.Record.GetSubJsonTree("hero")!.Keys[0];
        Land field = Land.Today(_server.World, player.Record.GetString("nation_id"), false, "wood", 1, 30).First(land => LandBook.Holder(_server.World, land) is null);
        JsonTree team = Trees.Of(("0", Trees.Of((hero, new JsonTree()))));
        JsonTree march = (await player.Do("castle/startOutCastle", ("castle_uid", field.Uid), ("teams", team))).GetSubJsonTree("relation")!;
        var uid = march.GetString("uid");
        Assert.Equal((int)ATTACK_STATE.START_OUT, march.GetInt("state"));
        // Refused while the team is still on its way; the same request goes through once the clock
        // is at arrive_time.
        Assert.Equal("s_march_not_there", await player.Try("castle/attackStart", ("relation_uid", uid)));
        Now = march.GetTime("arrive_time");
        var report = (await player.Do("castle/attackStart", ("relation_uid", uid))).GetString("report_uid");
        await player.Do("castle/endOneBattle", ("relation_uid", uid), ("report_uid", report), ("result", "success"), ("all_over", true),
            ("hero_state", Trees.Of((hero, Trees.Of(("hp_percent", 0.5f))))));
        Assert.Equal((int)ATTACK_STATE.GUARD, await StateOf(player, uid));
        Now += field.Gathering;
        Assert.Equal((int)ATTACK_STATE.RETURN_HOME, await StateOf(player, uid));
        // Read while the team is on its way home and the load is not yet in the stores, so the
        // difference below is the harvest. Up to 200 more may have come from elsewhere.
        var wood = player.Record.GetInt("wood");
        Now += TimeSpan.FromMinutes(15);
        // The march is over and the reply has no relation any more, which reads as 0.
        Assert.Equal(0, await StateOf(player, uid));
        Assert.InRange(player.Record.GetInt("wood") - wood, field.Yield, field.Yield + 200);
        Assert.False((await player.Do("castle/getAllHeroState")).GetBool($"{hero}.go_home"));
    }

    /// <summary>His helper left in the night, long after the team had come home.</summary>
    [Fact]
    public async Task Whoever_helps_with_the_harvest_helps_all_who_come_home_in_his_time()
    {
        using ServerClient player = await Owner("Rowan");
        var hero = player.Record.GetSubJsonTree("hero")!.Keys[0];
        await player.Do("test/execCmd", ("name", "addItem"), ("id", MapBuffs.Harvest), ("count", 1));
        await player.Do("buff/buyBuff", ("item_id", MapBuffs.Harvest));
        Land field = Land.Today(_server.World, player.Record.GetString("nation_id"), false, "wood", 1, 30).First(land => LandBook.Holder(_server.World, land) is null);
        lock (_server.World.Gate)
        {
            _server.World.Transactions.RunDue(call =>
            {
                // Puts the team on guard directly with a known load of 1000 diamonds and ten
                // minutes to stay, so the sum at the end does not depend on a field's yield.
                var march = Marches.Start(call.Other(player.Uid), LandTarget.Of(field) with { IsNear = true }, Trees.Of((hero, new JsonTree())));
                Marches.Guard(call.Other(player.Uid), march, Now.AddMinutes(10), Trees.Of(("diamond", 1000)));
            });
        }
        var diamonds = player.Record.GetInt("diamond");
        // One jump passes the end of the guard, the way home and the end of the help. The single
        // request after it must settle them in order of time, or the bonus would be lost.
        Now += TimeSpan.FromDays(2);
        await player.Do("sync/slowSync");
        // The percentage applies to the 1000 diamonds brought home, hence 10 times its value: 20
        // percent would give 1000 + 200.
        Assert.Equal(diamonds + 1000 + 10 * _server.World.Tables.Misc.Tree.GetInt($"{MapBuffs.Harvest}_percent"), player.Record.GetInt("diamond"));
    }

    /// <summary>However often somebody comes by, there is as much to be had as on the first day, and whoever was taken along is back.</summary>
    [Fact]
    public async Task Neighbours_have_recovered_from_a_visit_on_the_next_day()
    {
        using ServerClient player = await Owner("Rowan");
        var hero = player.Record.GetSubJsonTree("hero")!.Keys[0];
        // A neighbour less than three levels away from the player and of level 20 or more.
        var neighbour = _server.World.Village.In(player.Record.GetString("nation_id")).Walkers.First(one => Math.Abs(one.Level - player.Record.GetInt("level")) < 3 && one.Level >= 20).Uid;
        Now += TimeSpan.FromDays(3); // the village has caught up with him
        List<int> loot = [];
        for (var day = 0; day < 4; day++)
        {
            await player.Do("sync/slowSync");
            // What is to be had is noted before the team leaves; after the victory the same
            // request must give 0.
            loot.Add((await player.Do("castle/getCastleDetailInfo", ("castle_uid", neighbour))).GetInt("wood"));
            JsonTree march = (await player.Do("castle/startOutCastle", ("castle_uid", neighbour), ("teams", Trees.Of(("0", Trees.Of((hero, new JsonTree()))))))).GetSubJsonTree("relation")!;
            Now = march.GetTime("arrive_time");
            var report = (await player.Do("castle/attackStart", ("relation_uid", march.GetString("uid")))).GetString("report_uid");
            await player.Do("castle/endOneBattle", ("relation_uid", march.GetString("uid")), ("report_uid", report), ("result", "success"), ("all_over", true));
            Assert.Equal(0, (await player.Do("castle/getCastleDetailInfo", ("castle_uid", neighbour))).GetInt("wood"));
            lock (_server.World.Gate)
            {
                _server.World.Transactions.RunDue(call =>
                {
                    call.Other(player.Uid).Set("prison.level", 5);
                    // A different hero is taken each day, by index, so the neighbour needs at
                    // least four. Exactly one captive afterwards shows that yesterday's is back.
                    PotatoTower.Capture(call, call.Other(player.Uid), call.Other(neighbour), call.Other(neighbour).Keys("hero")[day]);
                    Assert.Single(call.Other(neighbour).Keys("prison.captive"));
                });
            }
            Now += TimeSpan.FromDays(1);
        }
        // Without this, four visits to empty stores would pass the comparison below.
        Assert.True(loot[0] > 0);
        Assert.All(loot, one => Assert.InRange(one, loot[0], int.MaxValue));
    }

    private static async Task<int> StateOf(ServerClient player, string uid) =>
        (await player.Do("castle/refreshMyRelation", ("relation_uid", uid))).GetInt("relation.state");

    // Sets the clock back to s_start, so it must be called before a test moves the time.
    private async Task<ServerClient> Owner(string name)
    {
        Now = s_start;
        ServerClient client = await ServerClient.InWorld(_server, name);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "EXP"), ("count", 9000));
        await client.Do("castle/castleInit");
        return client;
    }
}
