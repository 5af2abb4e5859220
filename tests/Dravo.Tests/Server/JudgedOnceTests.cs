using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>A battle is fought again with the orders that its player has told first: who tells better ones later has not given them.</summary>
public sealed class JudgedOnceTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1, Neighbours = 10, FightProgram = s_program })
{
    /// <summary>Stands in for the program that fights: who gives the first of the orders below loses, like who gives none, and another is too much for it.</summary>
    private static readonly string[] s_program = ["perl", "-ne", """
        $| = 1; if (/1 call/) { print qq({"error":"nobody comes"}\n); next }
        my $winner = /1 manual|orders":\[\]/ ? "b" : "a";
        print qq({"winner":"$winner","use_time":0,"steps":9,"hero_state":{}}\n)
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
