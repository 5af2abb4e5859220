/*
 * Drives a server through test clients to check the move of a role to another nation and what
 * follows from it. Each test gets its players from Grown, then sends requests, with Do where the
 * reply or its effect is used and Try where the code of the answer is compared. What would take
 * long to earn is written into the world by World.Transactions.RunDue while World.Gate is held.
 * Roles lists the uids an account has, which shows whether a role was lost or came back.
 */
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;

namespace Dravo.Tests.Account;

/// <summary>Moving to another nation, and what is given back when it fails.</summary>
public sealed class MovingTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"] })
{
    [Fact]
    public async Task Whoever_can_pay_lives_in_another_nation_from_then_on()
    {
        using ServerClient player = await Grown(diamonds: 500);
        // Read before the request, because the record shows the new balance afterwards. The move
        // takes exactly 500, so 500 diamonds leave 0.
        var before = player.Record.GetInt("diamond");
        await player.Do("immigrant/immigrant", ("account_uid", player.UserId), ("nation_id", "2"));
        Assert.Equal((before - 500, 1, "2"), (player.Record.GetInt("diamond"), player.Record.GetInt("immigrant_times"), player.Record.GetString("nation_id")));
        // After entering anew the account must still list a single role, now in nation 2. A copy
        // left behind in the old nation would make Assert.Single fail.
        await player.Enter();
        Assert.Equal("2", Assert.Single((await player.Do("userMgr/listAllRoleAsync", ("token", player.Token))).GetSubJsonTreeList("actor_list")).GetString("nation_id"));
    }

    [Fact]
    public async Task Stars_of_the_week_come_along_and_a_chair_in_the_tower_stays()
    {
        using ServerClient player = await Grown(diamonds: 500), other = await ServerClient.InWorld(_server, "Neighbour");
        lock (_server.World.Gate)
        {
            // Stars and the first tower level are written directly, so nothing has to be fought
            // for. The level comes before the request for its chair below. No await may stand
            // inside a lock, so the requests follow after it.
            _server.World.Transactions.RunDue(call =>
            {
                PlayerWriter writer = call.Other(player.Uid);
                writer.Set("arena.stars_weekly", 500);
                writer.Set("babel.level", 1);
                writer.Set("babel.levels.1", 2f);
            });
        }
        await player.Do("babel/changeMaster", ("level_id", 1));
        Assert.Equal(player.Uid, await Master());
        // Opened once before the move, so opponents from the old nation can already be matched.
        // The list asked for afterwards must name only uids that begin with "n2-".
        await player.Do("arena/openArenaView");
        await player.Do("immigrant/immigrant", ("account_uid", player.UserId), ("nation_id", "2"));
        Assert.NotEqual(player.Uid, await Master());
        Assert.All((await player.Do("arena/openArenaView")).GetSubJsonTreeList("match"), static opponent => Assert.StartsWith("n2-", opponent.GetString("uid"), StringComparison.Ordinal));
        // Find gives null for a player who isn't ranked, and null is not 500, so a missing entry
        // fails as well as a wrong number.
        Assert.Equal(500, (await player.Do("arena/getRankList")).GetSubJsonTreeList("rank").Find(one => one.GetString("uid") == player.Uid)?.GetInt("stars_weekly"));

        // The neighbour asks, and he doesn't move, so the answer is about the old nation both
        // before and after.
        async Task<string> Master() => (await other.Do("babel/getMasters", ("index", 0))).GetString("list.1.uid");
    }

    [Fact]
    public async Task A_role_given_up_for_nothing_comes_back()
    {
        using ServerClient player = await Grown(diamonds: 0);
        var second = (await player.Do("userMgr/newRole", ("token", player.Token), ("userID", player.UserId), ("nation_id", "2"), ("name", "Second"), ("head_id", "1"), ("master_hero", "139"))).GetString("actor_uid");
        // The role already living there is reported before the price: this player has 0 diamonds,
        // yet hears of them only once the second role is given up.
        Assert.Equal("s_immigration_lives_there", await player.Try("immigrant/immigrant", ("nation_id", "2")));
        // A list of packs that doesn't fit is refused, and the same request without a list goes
        // through next.
        Assert.Equal("s_server_renewed", await player.Try("nation/unbindActor", ("token", player.Token), ("uid", second), ("packs", new List<string> { "of yesterday" })));
        await player.Do("nation/unbindActor", ("token", player.Token), ("uid", second));
        Assert.Single(await Roles(player));
        using ServerClient other = new ServerClient(_server);
        await other.Register();
        // The role given up is no longer listed, but its name stays taken for others in that
        // nation, so it can come back under it.
        Assert.Equal("s_actor_name_taken", await other.Try("userMgr/newRole", ("token", other.Token), ("nation_id", "2"), ("name", "Second"), ("master_hero", "139")));
        Assert.Equal("s_error_no_enough_diamond", await player.Try("immigrant/immigrant", ("nation_id", "2")));
        // The move failed for want of diamonds, so both roles are listed again. The second sort
        // puts the player's own uid first, because false comes before true.
        Assert.Equal([player.Uid, second], (await Roles(player)).Order(StringComparer.Ordinal).OrderBy(uid => uid != player.Uid));
        // Nation 3 holds no role of this account, so only the foreign account_uid or the price
        // could stop the move, and the account is looked at first.
        Assert.Equal("s_error_input", await player.Try("immigrant/immigrant", ("nation_id", "3"), ("account_uid", "somebody")));
    }

    /// <summary>It would lose its guild and its places, though the move is refused.</summary>
    [Fact]
    public async Task Nobody_gives_up_a_role_before_the_way_is_free()
    {
        using ServerClient player = await Grown(diamonds: 500);
        var second = (await player.Do("userMgr/newRole", ("token", player.Token), ("userID", player.UserId), ("nation_id", "2"), ("name", "Mover"), ("head_id", "1"), ("master_hero", "139"))).GetString("actor_uid");
        // Without a uid the check counts the second role as an obstacle. Ask names that role as
        // the one to be given up, and then the answer is "ok".
        Assert.Equal("s_immigration_lives_there", await player.Try("immigrant/check", ("nation_id", "2")));
        Assert.Equal("ok", await Ask());
        // A guild that takes members by itself, so that the request makes the player a member at
        // once. The next check then tells him to pack first.
        JsonTree guild = (await player.Do("guild/listGuilds")).GetSubJsonTreeList("list").First(static guild => guild.GetBool("auto_join"));
        await player.Do("guild/requestJoin", ("gid", guild.GetString("uid")));
        Assert.Equal("s_immigration_pack_first", await Ask());
        await player.Do("guild/leaveGuild");
        // One diamond less than the price of 500, with the guild left again, so the price is the
        // only thing in the way.
        lock (_server.World.Gate) _server.World.Transactions.RunDue(call => call.Other(player.Uid).Set("diamond", 499));
        Assert.Equal("s_error_no_enough_diamond", await Ask());

        Task<string> Ask() => player.Try("immigrant/check", ("nation_id", "2"), ("uid", second));
    }

    /// <summary>The page takes the stronger one, and the other still bars the way.</summary>
    [Fact]
    public async Task Whoever_has_two_roles_there_loses_none()
    {
        using ServerClient player = await Grown(diamonds: 500);
        foreach (var name in (string[])["Second", "Third"])
            await player.Do("userMgr/newRole", ("token", player.Token), ("userID", player.UserId), ("nation_id", "2"), ("name", name), ("head_id", "1"), ("master_hero", "139"));
        List<string> before = await Roles(player);
        // Of three roles, two live in nation 2. Giving up the first of these leaves the other
        // there, so the move must fail and all three uids must be listed again.
        await player.Do("nation/unbindActor", ("token", player.Token), ("uid", before.First(uid => uid != player.Uid)));
        Assert.Equal("s_immigration_lives_there", await player.Try("immigrant/immigrant", ("nation_id", "2")));
        Assert.Equal(before.Order(StringComparer.Ordinal), (await Roles(player)).Order(StringComparer.Ordinal));
    }

    /// <summary>Nor does he count twice among all nations.</summary>
    [Fact]
    public async Task Nobody_counts_or_is_followed_where_he_no_longer_lives()
    {
        using ServerClient player = await Grown(diamonds: 500), neighbour = await Grown(diamonds: 0, "Stayer");
        HeroRecord hero = player.Record.GetSubJsonTreeList("hero")[0];
        string march = "";
        lock (_server.World.Gate)
            _server.World.Transactions.RunDue(call =>
            {
                PlayerWriter raider = call.Other(neighbour.Uid);
                // The key of the march is carried out of the callback. RunDue has to run it before
                // returning, since the next request already looks for that key.
                march = Marches.Start(raider, CastleTarget.Of(_server.World, _server.World.Roles.Find(player.Uid)!), new JsonTree());
                call.Other(player.Uid).Set($"hero.{hero.Uid}.t_cp", 100_000_000);
            });
        Assert.Contains(march, await Marching());
        await player.Enter();
        // Fills the suggestions while the player still lives in the old nation, so that their
        // absence after the move means something.
        await player.Do("friend/refreshSuggestFriends");
        await player.Do("immigrant/immigrant", ("nation_id", "2"));
        await player.Enter();
        Assert.Null(player.Record.GetSubJsonTree("friend.suggest_friend.friends"));
        Assert.DoesNotContain(march, await Marching());
        // The mover is found once in his new nation and once in the world, not twice, and the
        // neighbour no longer finds him in the old nation. The category stands on both sides of
        // the comparison so that a failure names its case.
        foreach ((ServerClient who, string category, int times) in new[] { (player, "nation", 1), (player, "world", 1), (neighbour, "nation", 0) })
        {
            JsonTree best = await who.Do("rank/getRankList", ("category", category), ("rank_type", "s_hero_cp"), ("sub_type", hero.Id));
            Assert.Equal((category, times), (category, best.GetSubJsonTreeList("rank").Count(one => one.GetString("uid") == player.Uid)));
        }

        async Task<IEnumerable<string>> Marching() => (await player.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!.GetKeys();
    }

    [Fact]
    public async Task Nobody_fights_for_the_place_of_somebody_who_has_moved()
    {
        using ServerClient player = await Grown(diamonds: 500), neighbour = await Grown(diamonds: 0, "Stayer");
        foreach (ServerClient one in (ServerClient[])[player, neighbour]) await one.Do("twm/assessTw");
        // Puts the mover among the neighbour's opponents by hand, after both were assessed, so the
        // test doesn't hang on who is matched with whom. The entry is written before the move and
        // the fight is tried after it.
        lock (_server.World.Gate) _server.World.Transactions.RunDue(call => call.Other(neighbour.Uid).Set("twm.match.opponents.0.uid", player.Uid));
        await player.Do("immigrant/immigrant", ("nation_id", "2"));
        Assert.Equal("s_player_gone", await neighbour.Try("twm/startCombat", ("opponent_uid", player.Uid)));
    }

    // Gives the uids in the order the server lists them, which is why callers sort before they
    // compare.
    private static async Task<List<string>> Roles(ServerClient player) =>
        (await player.Do("userMgr/listAllRoleAsync", ("token", player.Token))).GetSubJsonTreeList("actor_list").ConvertAll(static role => role.GetString("uid"));

    // Diamonds are set after the level, so the amount is exact whatever the level command did to
    // it. slowSync goes last, when both are in place.
    private async Task<ServerClient> Grown(int diamonds, string name = "Mover")
    {
        ServerClient client = await ServerClient.InWorld(_server, name);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 65));
        lock (_server.World.Gate) _server.World.Transactions.RunDue(call => call.Other(client.Uid).Set("diamond", diamonds));
        await client.Do("sync/slowSync");
        return client;
    }
}
