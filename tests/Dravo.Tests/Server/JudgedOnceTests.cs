using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>A battle is fought again with the orders that its player has told first: who tells better ones later has not given them.</summary>
public sealed class JudgedOnceTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1, Neighbours = 10, FightProgram = s_program })
{
    /// <summary>
    /// Stands in for the program that fights: who gives the first of the orders below loses, like who gives none, and another is too much for it.
    /// Only Bram hurts anybody, and whoever guards the pie knows two tricks.
    /// </summary>
    private static readonly string[] s_program = ["perl", "-ne", """
        $| = 1; if (/1 call/) { print qq({"error":"nobody comes"}\n); next }
        my $winner = /1 manual|orders":\[\]/ ? "b" : "a";
        my $damage = /"id":"100"/ ? 1000 : 0;
        my $findings = /"guard"/ ? ',"findings":{"wave":3,"drop_score":30,"casts":["watch_pepper","watch_lid"]}' : "";
        print qq({"winner":"$winner","use_time":0,"steps":9,"hp_dmg":$damage,"hero_state":{}$findings}\n)
        """];

    [Fact]
    public async Task Better_orders_come_too_late()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "middle"));
        await client.Enter();
        (string, object?)[] level = [("level_id", "1101")];
        string seed = (await client.Do("mainline/enter", level)).GetString("seed");
        (string, object?)[] claim = [.. level, ("result", "success"), ("steps", 9)];

        // What belongs to an earlier battle says nothing of this one.
        await client.Do("contest/over", ("seed", "7"), ("steps", 9), ("orders", new List<string> { "1 leave " }));
        await client.Do("contest/over", ("seed", seed), ("steps", 9), ("orders", new List<string> { "1 manual " }));
        Assert.Equal("fail", (await client.Do("mainline/leave", [.. claim, ("orders", new List<string> { "1 auto " })])).GetString("result"));

        await client.Do("mainline/enter", level);
        Assert.False((await client.Do("mainline/leave", [.. claim, ("orders", new List<string> { "1 auto " })])).ContainsKey("result"));

        // Nor is he believed whose orders nobody can carry out.
        await client.Do("mainline/enter", level);
        Assert.Equal("fail", (await client.Do("mainline/leave", [.. claim, ("orders", new List<string> { "1 call nobody" })])).GetString("result"));
    }

    /// <summary>Whoever begins several fights at the same moment has left each of them with what was reached in it.</summary>
    [Fact]
    public async Task What_was_reached_in_a_fight_counts_for_no_other()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 1).AddMinutes(10);
        await client.Enter();
        JsonTree boss = (await client.Do("monster/getWorldBossList")).GetSubJsonTreeList("boss_list")
            .First(boss => client.Record.GetInt("level") >= boss.GetInt("min_level") && client.Record.GetInt("level") <= boss.GetInt("max_level"));
        (string, object?)[] Attack(string hero) => [("boss_uid", boss.GetString("uid")), ("team", Trees.Of((client.Record.GetSubJsonTree("hero")!.First(one => ((JsonTree)one.Value!).GetString("id") == hero).Key, new JsonTree())))];

        await client.Do("monster/attackWorldBossStart", Attack("100"));
        ServerClient[] devices = [.. Enumerable.Range(0, 2).Select(_ => new ServerClient(_server) { Uid = client.Uid, Session = client.Session })];
        await Task.WhenAll(devices.Select(device => device.Do("monster/attackWorldBossStart", Attack("139"))));
        await client.Enter();
        Assert.Equal(1000, (await client.Do("monster/getWorldBossDetailInfo", ("boss_uid", boss.GetString("uid")))).GetInt("my_info.dmg_hp"));
        foreach (ServerClient device in devices) device.Dispose();
    }

    /// <summary>Tricks that were not paid yet take what there is: neither the watch nor the next login hangs on it.</summary>
    [Theory]
    [InlineData("endless/leave")]
    [InlineData("userMgr/enterWorld")]
    [InlineData("mainline/enter")]
    public async Task A_watch_ends_whatever_is_in_the_purse(string end)
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "middle"));
        await client.Do("endless/enter", ("level_id", 1));
        // The first one that is torn off on a day counts for nothing.
        await client.Enter();
        await _server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", static call => call.Player.Set("diamond", 5));
        int before = client.Record.GetInt("endless_score");
        await client.Do("endless/enter", ("level_id", 1));
        if (end == "userMgr/enterWorld") await client.Enter();
        else await client.Do(end, ("id", 1), ("level_id", "1101"), ("steps", 9));
        Assert.Equal((before + 30, 0), (client.Record.GetInt("endless_score"), client.Record.GetInt("diamond")));
    }

    [Fact]
    public async Task A_won_battle_pays_once_and_only_who_has_fought_it()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        using ServerClient thief = await ServerClient.InWorld(_server, "Thief");
        (string, object?)[] level = [("level_id", "1101")];
        (string, object?)[] claim = [.. level, ("result", "success"), ("steps", 9), ("orders", new List<string> { "1 auto " })];
        await client.Do("mainline/enter", level);
        Assert.False((await thief.Do("mainline/leave", claim)).ContainsKey("rewards"));
        Assert.Equal("s_error_session_expired", await thief.Try("mainline/leave", [.. claim, ("actor_uid", client.Uid)]));

        string stolen = client.Session;
        await client.Enter();
        using ServerClient late = new ServerClient(_server) { Uid = client.Uid, Session = stolen };
        Assert.Equal("s_error_login_by_other_devices", await late.Try("mainline/leave", claim));

        ServerClient[] devices = [.. Enumerable.Range(0, 8).Select(_ => new ServerClient(_server) { Uid = client.Uid, Session = client.Session })];
        await client.Do("mainline/enter", level);
        JsonTree[] answers = await Task.WhenAll(devices.Select(device => device.Do("mainline/leave", claim)));
        Assert.Single(answers, static answer => answer.ContainsKey("rewards"));
        await client.Enter();
        Assert.Equal(1, client.Record.GetInt("mainline.areas.1.dungeons.11.levels.1101.pass_count", 0));
        foreach (ServerClient device in devices) device.Dispose();
    }
}
