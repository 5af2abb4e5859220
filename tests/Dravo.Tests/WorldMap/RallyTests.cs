/*
 * Plays rallies between members of one guild: calling, joining, withdrawing, leaving the guild,
 * fighting, and what each of these costs. Most tests take their players from Owner, join them in a
 * guild with Befriend, call a rally with Call and follow marches with State. A rally and the march
 * of somebody who joined it have separate uids, and the tests ask for the state of either. Time
 * passes only when a test moves the server's clock, which carries a rally from gathering through
 * marching to its arrival; then the leader opens the fight with attackStart, and its report uid is
 * needed to end it.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.WorldMap;

/// <summary>What is called off costs nobody anything, and nobody waits for friends whom he no longer has.</summary>
public sealed class RallyTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 })
{
    [Fact]
    public async Task Only_a_fight_uses_up_a_trip_to_the_mines()
    {
        using ServerClient leader = await Owner("Rowan"), friend = await Owner("Tilda");
        await Befriend(leader, friend);
        // Three trips called off are one more than the two that may be planned, so if withdrawing
        // used one up, the third round would already be refused.
        for (var trip = 0; trip < 3; trip++)
        {
            string rally = await Call(leader, trip);
            await friend.Do("castle/JoinRally", ("jijie_uid", rally), ("teams", Teams(friend)));
            await leader.Do("castle/withdraw", ("relation_uid", rally));
            // Sends the second hero, so that the answer depends on the rally and not on the hero
            // who has just been out.
            Assert.Equal("s_cancel_rally_success", await friend.Try("castle/JoinRally", ("jijie_uid", rally), ("teams", Teams(friend, 1))));
            // Half an hour brings everybody home, and the first hero is free again for the next
            // round.
            _server.Clock.StandsAt = _server.Clock.UtcNow.AddMinutes(30);
            Assert.Empty((await friend.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!);
        }
        // Nobody has been out who was called back at once.
        Assert.Equal((0, 0), (leader.Record.GetInt("tasks.2304.value"), friend.Record.GetInt("tasks.2304.value")));
        // Those who are on their way have planned their trips.
        for (var mine = 0; mine < 2; mine++) await friend.Do("castle/JoinRally", ("jijie_uid", await Call(mine == 0 ? leader : await Member(leader), mine)), ("teams", Teams(friend, mine)));
        // He has joined rallies to mine-1 and mine-2 with his first two heroes. Neither has
        // fought, yet both count, so a third trip with a hero who is still free is refused.
        Assert.Equal("s_mine_times_used_up", await friend.Try("castle/createJijie", ("target_uid", "mine-4"), ("time_type", 1), ("teams", Teams(friend, 2))));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Who_leaves_the_guild_leaves_its_rallies(bool isCaller)
    {
        using ServerClient head = await Owner("Rowan"), member = await Owner("Tilda");
        await Befriend(head, member);
        // It is the member who leaves in both cases; the flag decides whether he leaves as the
        // caller of the rally or as the one who joined it.
        var (caller, other) = isCaller ? (member, head) : (head, member);
        string rally = await Call(caller, 0);
        string joined = (await other.Do("castle/JoinRally", ("jijie_uid", rally), ("teams", Teams(other)))).GetString("relation_uid");
        // After four minutes the rally is still gathering, so leaving takes place before anybody
        // has set out together.
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddMinutes(4);
        await member.Do("guild/leaveGuild");
        // Either way the joined team turns back: because its rally is gone, or because its owner
        // no longer belongs to the guild.
        Assert.Equal((int)ATTACK_STATE.RETURN_HOME, await State(other, joined));
        // Without its caller the rally no longer exists, and State gives 0 for a missing relation.
        // If only a guest has left, it goes on gathering.
        Assert.Equal(isCaller ? 0 : (int)ATTACK_STATE.GATHER, await State(caller, rally));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Who_comes_too_late_to_a_cave_has_lost_nothing(bool isFighting)
    {
        using ServerClient player = await Owner("Rowan");
        Land cave = Land.Today(_server.World, "1", true, "exp", 25, 25).First();
        await player.Do("sync/slowSync");
        (int, int) before = Held();
        string march = (await player.Do("castle/startOutCastle", ("castle_uid", cave.Uid), ("teams", Teams(player)))).GetString("relation_uid");
        // Stamina and the count of visits are charged on setting out. Without this check, equal
        // values at the end would prove nothing.
        Assert.NotEqual(before, Held());
        string report = isFighting ? (await player.Do("castle/attackStart", ("relation_uid", march))).GetString("report_uid") : "";
        // Empties the cave behind the player's back, as if somebody else had been faster, either
        // before his fight begins or in the middle of it.
        lock (_server.World.Gate) _server.World.Transactions.RunDue(call => LandBook.Clear(call, cave));
        // The player even reports a victory, but the cave was cleared during his fight, so he gets
        // back what the march cost him.
        if (isFighting) await player.Do("castle/endOneBattle", ("relation_uid", march), ("report_uid", report), ("result", "success"), ("all_over", true), ("hero_state", new JsonTree()));
        else Assert.Equal("s_march_too_late", (await player.Do("castle/attackStart", ("relation_uid", march))).GetString("gone"));
        Assert.Equal(before, Held());

        (int, int) Held() => (player.Record.GetInt("stamina"), player.Record.GetInt("castle.cave_times"));
    }

    [Fact]
    public async Task Who_calls_his_team_back_may_send_a_better_one()
    {
        using ServerClient leader = await Owner("Rowan"), friend = await Owner("Tilda");
        await Befriend(leader, friend);
        string rally = await Call(leader, 0), first = await Join(0);
        // Ten seconds on the road give the first team a way back, so it is still returning when
        // the second one is sent.
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddSeconds(10);
        await friend.Do("castle/withdraw", ("relation_uid", first));
        Assert.Equal((int)ATTACK_STATE.RETURN_HOME, await State(friend, first));
        // The rally drops the team as soon as it is called back and does not wait until it is
        // home.
        Assert.Empty(await Joined());
        // The new march is sent before the list is read, and must be the friend's only one in it.
        Assert.Equal([await Join(1)], await Joined());

        async Task<string> Join(int hero) => (await friend.Do("castle/JoinRally", ("jijie_uid", rally), ("teams", Teams(friend, hero)))).GetString("relation_uid");
        // A march's uid ends with the uid of its player, which tells the friend's teams from the
        // leader's and from those of neighbours.
        async Task<IEnumerable<string>> Joined() =>
            (await friend.Do("castle/getAllJijie")).GetSubJsonTree($"rallies.{rally}.relations")!.GetKeys().Where(march => march.EndsWith(friend.Uid, StringComparison.Ordinal));
    }

    [Fact]
    public async Task Members_see_where_their_rally_is_until_it_fights()
    {
        using ServerClient leader = await Owner("Rowan"), friend = await Owner("Tilda");
        await Befriend(leader, friend);
        string rally = await Call(leader, 0);
        await friend.Do("castle/JoinRally", ("jijie_uid", rally), ("teams", Teams(friend)));
        // The minutes are added to one another: the states are checked at 0, 20 and 80 minutes
        // after the call.
        foreach ((int minutes, ATTACK_STATE state) in ((int, ATTACK_STATE)[])[(0, ATTACK_STATE.GATHER), (20, ATTACK_STATE.START_OUT), (60, ATTACK_STATE.ARRIVE)])
        {
            _server.Clock.StandsAt = _server.Clock.UtcNow.AddMinutes(minutes);
            // The friend finds the rally itself among his relations, under its own uid, besides
            // the march with which he joined.
            Assert.Equal((int)state, (await friend.Do("castle/getAllMyRelation")).GetInt($"relations.{rally}.state"));
            Assert.Equal((int)state, await State(friend, rally));
        }
        await MapOwner.Win(leader, rally, (await leader.Do("castle/attackStart", ("relation_uid", rally))).GetString("report_uid"));
        // Once the fight is over the rally disappears from his relations and his own march is what
        // remains.
        Assert.Single((await friend.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!);
        Assert.Equal(0, await State(friend, rally));
        JsonTree report = (await friend.Do("battleReportMgr/req_getModeReportSummaryList", ("mode", "castle"))).GetSubJsonTreeList("reports")[0];
        // The first argument is the set that must be contained, so neighbours who came along may
        // have shares too.
        Assert.Superset((HashSet<string>)["Rowan", "Tilda"], report.GetSubJsonTree("a_player.rally_resource.partner_resources")!.Values.OfType<JsonTree>().Select(static share => share.GetString("name")).ToHashSet());
    }

    /// <summary>They wait for half a day, and then the leader is there at last.</summary>
    [Fact]
    public async Task Nobody_goes_home_while_his_rally_fights()
    {
        using ServerClient leader = await Owner("Rowan"), friend = await Owner("Tilda");
        await Befriend(leader, friend);
        string rally = await Call(leader, 0);
        string joined = (await friend.Do("castle/JoinRally", ("jijie_uid", rally), ("teams", Teams(friend)))).GetString("relation_uid");
        // Past the gathering, which is over by minute 20, so that the arrive_time read next is
        // that of the march and not that of the meeting.
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddMinutes(21);
        // Two minutes before the patience of those who wait at the target runs out. The fight
        // begins in time, and 20 minutes later the limit has been passed by 18.
        _server.Clock.StandsAt = (await leader.Do("castle/refreshMyRelation", ("relation_uid", rally))).GetTime("relation.arrive_time") + Marches.Patience.Add(TimeSpan.FromMinutes(-2));
        string report = (await leader.Do("castle/attackStart", ("relation_uid", rally))).GetString("report_uid");
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddMinutes(20);
        // Past the limit the friend would be on his way home if the running fight did not hold
        // him.
        Assert.Equal((int)ATTACK_STATE.ARRIVE, await State(friend, joined));
        await MapOwner.Win(leader, rally, report);
        Assert.Equal((int)ATTACK_STATE.GUARD, await State(friend, joined));
    }

    [Fact]
    public async Task Who_joins_a_raid_folds_his_umbrella_and_robs_others_only()
    {
        using ServerClient leader = await Owner("Rowan"), friend = await Owner("Tilda");
        await Befriend(leader, friend);
        using ServerClient robbed = await Member(leader);
        await friend.Do("test/execCmd", ("name", "addItem"), ("id", "5022"), ("count", 1));
        await friend.Do("castle/buyProtect");
        string raid = (await leader.Do("castle/createJijie", ("target_uid", robbed.Uid), ("time_type", 1), ("teams", Teams(leader)))).GetString("relation_uid");
        // The target belongs to the same guild and could otherwise join the raid on his own
        // castle.
        Assert.Equal("s_error_input", await robbed.Try("castle/JoinRally", ("jijie_uid", raid), ("teams", Teams(robbed))));
        // Joining has to be what ends the protection, so it must still hold just before.
        Assert.True(friend.Record.GetTime("town.protect_time") > _server.Clock.UtcNow);
        await friend.Do("castle/JoinRally", ("jijie_uid", raid), ("teams", Teams(friend)));
        Assert.True(friend.Record.GetTime("town.protect_time") <= _server.Clock.UtcNow);
    }

    [Fact]
    public async Task Everybody_who_was_at_a_rally_has_hit_the_boss()
    {
        using ServerClient leader = await Owner("Rowan"), friend = await Owner("Tilda");
        await Befriend(leader, friend);
        string boss = (await leader.Do("monster/getUnionBossList")).GetSubJsonTreeList("list")[0].GetString("uid");
        // With the day its bosses go, so nobody sets out for one who won't be there.
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 1).AddMinutes(-40);
        // Forty minutes are left of the day. A rally of time_type 3 would arrive after the boss
        // has gone and is refused, while one of time_type 1 gets there.
        Assert.Equal("s_boss_leaves_first", await leader.Try("castle/createJijie", ("target_uid", boss), ("time_type", 3), ("teams", Teams(leader))));
        string rally = (await leader.Do("castle/createJijie", ("target_uid", boss), ("time_type", 1), ("teams", Teams(leader)))).GetString("relation_uid");
        await friend.Do("castle/JoinRally", ("jijie_uid", rally), ("teams", Teams(friend)));
        // Ten minutes before the day ends, with the rally arrived and the boss still there.
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddMinutes(30);
        string report = (await leader.Do("castle/attackStart", ("relation_uid", rally))).GetString("report_uid");
        await leader.Do("castle/endOneBattle", ("relation_uid", rally), ("report_uid", report), ("result", "success"), ("hp_dmg", int.MaxValue), ("all_over", true), ("hero_state", new JsonTree()));
        // The leader alone reported the fight, but the letter must reach the friend as well.
        foreach (ServerClient player in (ServerClient[])[leader, friend])
            Assert.Contains((await player.Do("mail/getMails")).GetSubJsonTreeList("mails"), static letter => letter.GetString("id") == "union_boss");
    }

    /// <summary>Ten teams against three may need twelve battles.</summary>
    [Fact]
    public async Task A_large_rally_fights_until_one_side_has_no_team_left()
    {
        using ServerClient leader = await Owner("Rowan"), friend = await Owner("Tilda");
        await Befriend(leader, friend);
        string rally = (await leader.Do("castle/createJijie", ("target_uid", "mine-1"), ("time_type", 1), ("teams", MapOwner.Teams(leader, 0, 5)))).GetString("relation_uid");
        await friend.Do("castle/JoinRally", ("jijie_uid", rally), ("teams", MapOwner.Teams(friend, 0, 5)));
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddHours(1);
        JsonTree begun = await leader.Do("castle/attackStart", ("relation_uid", rally));
        JsonTree own = begun.GetSubJsonTree("a_player.formation")!;
        // Five teams from each of the two players make ten, and there may be up to three more.
        Assert.InRange(own.Count, 10, 13); // neighbours may have joined
        string report = begun.GetString("report_uid");
        // The first nine teams fall one after the other; the tenth beats everybody.
        for (int team = 0; team < 9; team++)
        {
            JsonTree states = new JsonTree();
            foreach (string hero in own.GetSubJsonTree($"{team}.heroes")!.Keys) states[hero] = Trees.Of(("hp", 0), ("max_hp", 100));
            // With all_over false a lost battle costs one team and the report stays open. The same
            // report uid serves for the next battle, and the rally stays at its target.
            await leader.Do("castle/endOneBattle", ("relation_uid", rally), ("report_uid", report), ("result", "fail"), ("all_over", false), ("hero_state", states));
            Assert.Equal((int)ATTACK_STATE.ARRIVE, await State(leader, rally));
        }
        await MapOwner.Win(leader, rally, report);
        Assert.Equal((int)ATTACK_STATE.GUARD, await State(leader, rally));
    }

    [Fact]
    public async Task Whoever_fell_in_a_rally_stands_again_days_later()
    {
        using ServerClient leader = await Owner("Rowan");
        await leader.Do("guild/createGuild", ("name", "The Map"), ("logo", "guild_logo_1"));
        // Lets neighbours join without being asked; they are the ones whose recovery is tested
        // here.
        await leader.Do("guild/setAutoJoin", ("auto_join", true));
        await Pass(days: 2);
        HashSet<string> fallen = [];
        for (int trip = 0; trip < 10; trip++)
        {
            string rally = (await leader.Do("castle/createJijie", ("target_uid", "mine-1"), ("time_type", 3), ("teams", Teams(leader)))).GetString("relation_uid");
            await Pass(hours: 2);
            JsonTree begun = await leader.Do("castle/attackStart", ("relation_uid", rally));
            // A rally starts without any recorded wounds. This is checked before the search for
            // familiar faces, so a neighbour who returns is known to be healthy when the test
            // ends.
            Assert.Empty(begun.GetSubJsonTree("a_player.hero_state")!);
            List<string> heroes = begun.GetSubJsonTree("a_player.formation")!.Values.OfType<JsonTree>().SelectMany(static team => team.GetSubJsonTree("heroes")!.Keys).ToList();
            // Ids that begin with 'n' are the neighbours' heroes. The leader's own come on every
            // trip and would end the test on the second one.
            if (fallen.Overlaps(heroes.Where(static hero => hero[0] == 'n'))) return;
            fallen.UnionWith(heroes);
            JsonTree states = new JsonTree();
            foreach (string hero in heroes) states[hero] = Trees.Of(("hp", 0), ("max_hp", 100), ("hp_percent", 0f));
            await leader.Do("castle/endOneBattle", ("relation_uid", rally), ("report_uid", begun.GetString("report_uid")), ("result", "fail"), ("all_over", true), ("hero_state", states));
            // Ten days for the fallen to recover before the next call.
            _server.Clock.StandsAt = _server.Clock.UtcNow.AddDays(10);
        }
        Assert.Fail("no neighbour has come twice");

        // Neighbours hear of a rally and come by and by.
        async Task Pass(int days = 0, int hours = 0)
        {
            for (int step = 0; step < 40; step++)
            {
                // Forty equal steps, each followed by a sync: two days go by in steps of 72
                // minutes, two hours in steps of 3. The division is in whole minutes, so less than
                // 40 minutes in all would not move the clock.
                _server.Clock.StandsAt = _server.Clock.UtcNow.AddMinutes((days * 24 + hours) * 60 / 40);
                await leader.Do("sync/slowSync");
            }
        }
    }

    /// <summary>Bosses have numbers from 300 on.</summary>
    [Fact]
    public void No_boss_hides_among_the_guards_of_the_land()
    {
        // Goes through the day's fields and caves of levels 1 to 100 and looks at the first team
        // of guards in each.
        foreach (Land land in Land.Fields.SelectMany(kind => Land.Today(_server.World, "1", false, kind, 1, 100)).Concat(Land.Caves.SelectMany(kind => Land.Today(_server.World, "1", true, kind, 1, 100))))
            Assert.DoesNotContain(land.Guards().GetSubJsonTree("formation.0.heroes")!.Values.OfType<JsonTree>(), static guard => guard.GetInt("id") >= 300);
    }

    // Counts mines from 0, while their uids begin with mine-1. The leader must be in a guild and
    // have his first hero free.
    private static async Task<string> Call(ServerClient leader, int mine) =>
        (await leader.Do("castle/createJijie", ("target_uid", $"mine-{1 + mine}"), ("time_type", 1), ("teams", Teams(leader)))).GetString("relation_uid");

    // Gives 0 when the player no longer has such a relation, which the tests use as the sign that
    // it is gone.
    private static async Task<int> State(ServerClient player, string march) => (await player.Do("castle/refreshMyRelation", ("relation_uid", march))).GetInt("relation.state");

    private static JsonTree Teams(ServerClient player, int hero = 0) => MapOwner.Teams(player, hero);

    // Joining works without the head's consent because auto_join is set first. The guild's id is
    // taken from the head's record, so the guild has to exist by then.
    private static async Task Befriend(ServerClient head, ServerClient member)
    {
        await head.Do("guild/createGuild", ("name", "The Map"), ("logo", "guild_logo_1"));
        await head.Do("guild/setAutoJoin", ("auto_join", true));
        await member.Do("guild/requestJoin", ("gid", head.Record.GetString("guild.gid")));
    }

    // Brings in a third player under a fixed name. The head needs a guild already, as Befriend
    // gives him.
    private async Task<ServerClient> Member(ServerClient head)
    {
        ServerClient client = await Owner("Fenna");
        await client.Do("guild/requestJoin", ("gid", head.Record.GetString("guild.gid")));
        return client;
    }

    private Task<ServerClient> Owner(string name) => MapOwner.Enter(_server, name);
}
