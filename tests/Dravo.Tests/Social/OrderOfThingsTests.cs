/*
 * Throws 400 drawn requests at one server and checks after each that the records of the players
 * and guilds still fit together. Five clients are settled first; each step picks one of them,
 * another person and one request out of a table, whatever the server may think of it. Now and then
 * a player gives up his castle and settles again under a new name. Ties.Faults compares both sides
 * and returns what disagrees.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Social;

/// <summary>People befriend and leave each other, join guilds, move and begin anew in any order. What two of them know of each other always agrees.</summary>
public sealed class OrderOfThingsTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Neighbours = 40, Seed = 2 })
{
    private const int Steps = 400;

    // Every choice in this class is drawn from here, so a draw added or taken away changes all
    // steps that follow.
    private readonly Dice _dice = new(1);
    private readonly List<ServerClient> _people = [];

    private GameWorld World => _server.World;

    [Fact]
    public async Task Friends_and_guilds_agree_whatever_comes_first()
    {
        for (int i = 0; i < 5; i++) _people.Add(await Settle(new ServerClient(_server), $"First {i}"));
        for (int step = 0; step < Steps; step++)
        {
            ServerClient who = Any(_people);
            // May be the same person as "who", so requests to oneself are tried as well. The uid
            // is read afresh in each step, because it can change when somebody begins anew.
            string other = Any(_people).Uid;
            List<Guild> guilds;
            // The gate is held because the test reads the world directly. False sorts before true,
            // so guilds whose uid starts with "p" come first, and five at most are kept. The list
            // must not be empty, or Any fails. In the table below, a request listed twice is twice
            // as likely.
            lock (World.Gate) guilds = [.. Guild.In(World, "1").OrderBy(static guild => guild.Uid[0] != 'p').Take(5)];
            (string path, (string, object?)[] body) = Any<(string, (string, object?)[])>(
            [
                ("friend/requestAddFriend", [("uid", other)]), ("friend/requestAddFriend", [("uid", other)]), ("friend/agreeAddFriend", [("uid", other)]),
                ("friend/refuseAddFriend", [("uid", other)]), ("friend/cancelRequestAddFriend", [("uid", other)]), ("friend/delFriend", [("uid", other)]),
                ("guild/createGuild", [("name", $"Table {step}"), ("logo", "guild_logo_2")]), ("guild/requestJoin", [("gid", Any(guilds).Uid)]), ("guild/requestJoin", [("gid", Any(guilds).Uid)]),
                ("guild/approveJoin", [("req_uid", other)]), ("guild/approveJoin", [("req_uid", other)]), ("guild/denyRequest", [("req_uid", other)]),
                ("guild/kickMember", [("mem_uid", other)]), ("guild/appointLeader", [("mem_uid", other)]), ("guild/leaveGuild", []), ("guild/getGuildInfo", []),
                ("immigrant/immigrant", [("nation_id", $"{1 + _dice.Below(2)}")]), ("test/execCmd", [("name", "modify_time"), ("seconds", _dice.Below(40_000))]),
            ]);
            // A refusal is as good as a success here, so the answer is dropped. What counts is the
            // state that it leaves behind.
            await who.Try(path, body);
            // Happens about once in 60 steps, so six or seven times in a run. The path is
            // overwritten so that a fault is reported under the request that came last.
            if (_dice.Below(60) == 0)
            {
                path = "nation/unbindActor";
                await who.Do(path, ("token", who.Token), ("uid", who.Uid));
                await Settle(who, $"Next {step}");
            }
            // Checked in each step and not at the end, so that the message names the step that
            // broke the tie.
            List<string> faults = Ties.Faults(World, [.. _people.Select(static one => one.Uid)]);
            Assert.True(faults.Count == 0, $"step {step}, {path} by {who.Uid}: {string.Join(", ", faults)}");
        }
    }

    private T Any<T>(List<T> list) => list[_dice.Below(list.Count)];

    private async Task<ServerClient> Settle(ServerClient client, string name)
    {
        // A client that begins anew still has its token and its account, and needs no more than a
        // new role.
        if (client.Token.Length == 0) await client.Register();
        await client.CreateRole(name);
        await client.Enter();
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 65));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1_000_000));
        return client;
    }
}
