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
}
