/*
 * Lets two players befriend, raid, capture and rally among 40 simulated neighbours, then moves the
 * server's clock on and looks for what is left in the neighbours' records. Requests go through
 * ServerClient, while Run changes the world directly under its gate where a test needs a state at
 * once. Traces is the judge: it flattens a neighbour's stored record and the one the village makes
 * for the same number with Leaves, and lists the differences. A second test founds and leaves
 * guilds in turn and compares how many members they gather.
 */
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;
using Dravo.Tests.WorldMap;

namespace Dravo.Tests.Server;

/// <summary>Neighbours bear no grudge: a month after players have done to them whatever can be done, they are as if nobody had ever met them.</summary>
public sealed class ForgetfulNeighbourTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1, Neighbours = 40 })
{
    // Also the distance between three groups of neighbours: near[0] to near[2] are befriended and
    // raided, near[3] to near[5] befriended and dropped, near[6] to near[8] come raiding. The list
    // therefore needs at least nine entries.
    private const int Days = 3;

    [Fact]
    public async Task Only_friendships_and_guilds_last()
    {
        using ServerClient leader = await MapOwner.Enter(_server, "Rowan"), guest = await MapOwner.Enter(_server, "Tilda");
        await leader.Do("guild/createGuild", ("name", "The Map"), ("logo", "guild_logo_1"));
        await leader.Do("guild/setAutoJoin", ("auto_join", true));
        await Pass(TimeSpan.FromDays(3)); // the village has caught up with them
        // Copied into a list once, so that an index means the same neighbour on all days even if
        // levels change.
        List<string> near = [.. _server.World.Village.In("1").Walkers.Where(static one => one.Level >= 25).Select(static one => one.Uid)];
        for (int day = 0; day < Days; day++)
        {
            await Meet(leader, near[day]);
            await Meet(guest, near[day]);
            await Meet(leader, near[day + Days]);
            // Leaves the neighbours an hour to answer the requests before the friendships are used
            // or ended.
            await Pass(TimeSpan.FromHours(1));
            await leader.Do("friend/giveStamina", ("uid", near[day]));
            await leader.Do("friend/delFriend", ("uid", near[day + Days]));
            await Raid(leader, near[day], day);
            Visit(near[day + 2 * Days], leader.Uid);
            // Won on days 0 and 2, lost on day 1, so both endings leave their marks.
            await Rally(leader, hasWon: day % 2 == 0);
            await Pass(TimeSpan.FromDays(1));
        }
        // First throws when no neighbour has joined, so the test also depends on setAutoJoin
        // having had its effect by now.
        string member = _server.World.Village.In("1").Walkers.First(one => Guild.GidOf(_server.World, one.Uid) == leader.Record.GetString("guild.gid")).Uid;
        await leader.Do("guild/kickMember", ("mem_uid", member));
        await guest.Do("nation/unbindActor", ("token", guest.Token), ("userID", guest.UserId), ("uid", guest.Uid));
        // Nobody comes by once more at the end.
        Run(call => call.Other(leader.Uid).Set("town.protect_time", call.Now.AddDays(100)));
        // Twenty steps of 38.4 hours. The protection of 100 days set above outlasts them.
        await Pass(TimeSpan.FromDays(32));
        List<string> houses = [.. _server.World.Village.In("1").Walkers.Select(static one => one.Uid)];
        houses.ForEach(Touch);
        // Touching the houses may write new moments into their records. A day later those less
        // than a day ahead have passed, and Leaves drops them.
        _server.Clock.StandsAt = _server.Clock.UtcNow.AddDays(1);
        // Only the friendship with the leader and the guild may remain. The guest is not on the
        // list, so a friendship with the unbound guest counts as a trace.
        Assert.Equal("", string.Join('\n', houses.SelectMany(uid => Traces(uid, [$"friend.friends.{leader.Uid}", "guild.gid"]))));

        async Task Pass(TimeSpan time)
        {
            // Small steps with a request after each give the world a chance to act along the way,
            // where a single jump would skip the time between. An hour becomes twenty steps of
            // three minutes.
            for (int step = 0; step < 20; step++)
            {
                _server.Clock.StandsAt = _server.Clock.UtcNow + time / 20;
                await leader.Do("sync/slowSync");
            }
        }

        async Task Rally(ServerClient caller, bool hasWon)
        {
            string rally = (await caller.Do("castle/createJijie", ("target_uid", "mine-1"), ("time_type", 3), ("teams", TeamOf(caller)))).GetString("relation_uid");
            await Pass(TimeSpan.FromHours(3));
            JsonTree begun = await caller.Do("castle/attackStart", ("relation_uid", rally)), states = new JsonTree();
            // Reports all heroes of the rally as fallen, with 0 of 100 points, even when the
            // battle is won.
            foreach (string hero in begun.GetSubJsonTree("a_player.formation")!.Values.OfType<JsonTree>().SelectMany(static team => team.GetSubJsonTree("heroes")!.Keys))
                states[hero] = Trees.Of(("hp", 0), ("max_hp", 100), ("hp_percent", 0f));
            // Both ids must come from this rally: relation_uid from its creation, report_uid from
            // the start of the attack.
            await caller.Do("castle/endOneBattle", ("relation_uid", rally), ("report_uid", begun.GetString("report_uid")), ("result", hasWon ? "success" : "fail"), ("all_over", true), ("hero_state", states));
        }
    }

    [Fact]
    public async Task Guilds_that_all_people_have_left_keep_no_neighbours_from_new_ones()
    {
        using ServerClient founder = await MapOwner.Enter(_server, "Rowan");
        Run(call => call.Other(founder.Uid).Set("diamond", 90_000));
        List<int> members = [];
        for (int guild = 0; guild < 4; guild++)
        {
            await founder.Do("guild/createGuild", ("name", $"Table {guild}"), ("logo", "guild_logo_1"));
            await founder.Do("guild/setAutoJoin", ("auto_join", true));
            // Sixteen half days give each guild eight days to gather neighbours.
            for (int step = 0; step < 16; step++)
            {
                _server.Clock.StandsAt = _server.Clock.UtcNow.AddHours(12);
                await founder.Do("sync/slowSync");
            }
            IReadOnlyList<string> all = Guild.Of(_server.World, founder.Uid)!.Members;
            members.Add(all.Count);
            // The founder hands over the lead before leaving, which needs at least one other
            // member. From then on the guild has only neighbours in it.
            await founder.Do("guild/appointLeader", ("mem_uid", all.First(uid => uid != founder.Uid)));
            await founder.Do("guild/leaveGuild");
        }
        // Neighbours that stayed behind in the abandoned guilds would be missing from the later
        // ones, and the counts would fall below the first.
        Assert.Equal(Enumerable.Repeat(members[0], members.Count), members);
        // Membership is kept in two places, the guild's list and the member's own record, and both
        // must agree.
        foreach (Guild guild in Guild.In(_server.World, "1"))
            Assert.All(guild.Members, uid => Assert.Equal(guild.Uid, Guild.GidOf(_server.World, uid)));
    }

    private static Task Meet(ServerClient player, string neighbour) => player.Do("friend/requestAddFriend", ("uid", neighbour));

    /// <summary>Takes what is to be had, and a hero.</summary>
    private async Task Raid(ServerClient player, string neighbour, int hero)
    {
        string march = await MapOwner.March(player, neighbour, TeamOf(player));
        // The clock jumps straight to the arrival, because the attack can only begin once the
        // march is there.
        _server.Clock.StandsAt = (await player.Do("castle/refreshMyRelation", ("relation_uid", march))).GetTime("relation.arrive_time");
        await MapOwner.Win(player, march, (await player.Do("castle/attackStart", ("relation_uid", march))).GetString("report_uid"));
        Run(call =>
        {
            call.Other(player.Uid).Set("prison.level", 5);
            // Now and then one has come along after the fight, and there is only one bed.
            if (call.Other(neighbour).Keys("prison.captive").Count > 0) return;
            // The day picks the hero, so a neighbour needs at least three. Unlike in Visit, the
            // capture must succeed here.
            Assert.True(PotatoTower.Capture(call, call.Other(player.Uid), call.Other(neighbour), call.Other(neighbour).Keys("hero")[hero]));
        });
    }

    /// <summary>A neighbour comes for what lies in a player's Larder, and takes somebody along.</summary>
    private void Visit(string neighbour, string player) => Run(call =>
    {
        call.Other(player).Set("wood", 90_000);
        PlayerWriter raider = call.Other(neighbour);
        // The march, the end of the siege and the capture are called directly, without a fight:
        // the fixed result true makes the raider the winner.
        string march = Marches.Start(raider, CastleTarget.Of(_server.World, _server.World.Roles.Find(player)!) with { IsNear = true }, PlayerCard.Strongest(raider.Record.Tree));
        Siege.End(call, new Party(call, raider, march), true, [], 0, new JsonTree());
        // Takes the last hero, while TeamOf looks from the front, so the player keeps somebody to
        // send.
        PotatoTower.Capture(call, raider, call.Other(player), call.Other(player).Keys("hero")[^1]);
    });

    /// <summary>Whoever came by may have taken somebody along.</summary>
    private JsonTree TeamOf(ServerClient player)
    {
        JsonTree team = new JsonTree();
        Run(call =>
        {
            PlayerWriter owner = call.Other(player.Uid);
            JsonTree states = HomeHeroes.States(owner);
            // One ready hero makes the whole team. First throws if nobody is ready.
            team[owner.Keys("hero").First(hero => HomeHeroes.IsReady(owner, hero, states))] = new JsonTree();
        });
        return Trees.Of(("0", team));
    }

    private void Run(Action<WorldCall> work)
    {
        // Holds the gate during the work, as the requests of other clients could otherwise change
        // the world in between.
        lock (_server.World.Gate) _server.World.Transactions.RunDue(work);
    }

    // Fetching the neighbour is all that is wanted, and the writer is dropped.
    private void Touch(string neighbour) => Run(call => call.Other(neighbour));

    /// <summary>What differs from a neighbour whom nobody has met. Moments that have passed and counts that are over mean nothing.</summary>
    private List<string> Traces(string uid, string[] lasting)
    {
        Touch(uid);
        lock (_server.World.Gate)
        {
            _server.World.Village.TryRead(uid, out string nation, out int number);
            // The village makes the record of an untouched neighbour from the number alone, which
            // gives the measure for the stored one.
            Dictionary<string, string> met = Leaves(_server.World.Records.Get(uid).Tree), unmet = Leaves(_server.World.Village.In(nation).Record(number));
            // The union also finds paths that only one side has; the other side then reads as
            // null. Entries of lasting are beginnings of paths and so cover what lies below them.
            List<string> traces = [.. met.Keys.Union(unmet.Keys).Where(path => met.GetValueOrDefault(path) != unmet.GetValueOrDefault(path) && !Array.Exists(lasting, path.StartsWith))
                .Select(path => $"{uid}: {path} is {met.GetValueOrDefault(path)} instead of {unmet.GetValueOrDefault(path)}")];
            // Notes of what has come and gone would become more with every visit.
            if (_server.World.Records.Get(uid).Made!.Value.Changes.ToString() is var notes && notes.Contains(":null", StringComparison.Ordinal)) traces.Add($"{uid} remembers {notes}");
            return traces;
        }
    }

    private Dictionary<string, string> Leaves(JsonTree tree)
    {
        Dictionary<string, string> leaves = [];
        Add("", tree);
        return leaves;

        void Add(string path, JsonTree part)
        {
            foreach (var (name, value) in part)
            {
                // A zero is left out and so equals a missing value. Text that is no time gets
                // DateTime.MaxValue and stays; a time stays only if it lies ahead. A prison with
                // level 5 and a past moment yields just "prison.level" with "5".
                if (value is JsonTree below) Add($"{path}{name}.", below);
                else if ((value is System.Collections.IList list ? string.Join(' ', list.Cast<object?>()) : $"{value}") is var text && text != "0" && ServerClock.Parse(text, DateTime.MaxValue) > _server.Clock.UtcNow) leaves[path + name] = text;
            }
        }
    }
}
