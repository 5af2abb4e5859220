using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;

namespace Dravo.Tests.Social;

/// <summary>People befriend and leave each other, join guilds, move and begin anew in any order. What two of them know of each other always agrees.</summary>
public sealed class OrderOfThingsTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Neighbours = 40, Seed = 2 })
{
    private const int Steps = 400;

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
            string other = Any(_people).Uid;
            List<Guild> guilds;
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
            await who.Try(path, body);
            if (_dice.Below(60) == 0)
            {
                path = "nation/unbindActor";
                await who.Do(path, ("token", who.Token), ("uid", who.Uid));
                await Settle(who, $"Next {step}");
            }
            lock (World.Gate) foreach (ServerClient one in _people) Check(one.Uid, $"step {step}, {path} by {who.Uid}");
        }
    }

    private T Any<T>(List<T> list) => list[_dice.Below(list.Count)];

    private async Task<ServerClient> Settle(ServerClient client, string name)
    {
        if (client.Token.Length == 0) await client.Register();
        await client.CreateRole(name);
        await client.Enter();
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 65));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1_000_000));
        return client;
    }

    private void Check(string uid, string when)
    {
        bool Knows(string one, string list, string other) => World.Records.Get(one).Tree.HaveProperty($"{list}.{other}");
        foreach (string other in _people.Select(static one => one.Uid))
        {
            Assert.True(Knows(uid, "friend.friends", other) == Knows(other, "friend.friends", uid), $"{when}: {uid} and {other} are half friends");
            Assert.True(Knows(uid, "friend.my_requests", other) == Knows(other, "friend.requests", uid), $"{when}: {uid} has half asked {other}");
            Assert.False(Knows(uid, "friend.friends", other) && Knows(uid, "friend.my_requests", other), $"{when}: {uid} asks his friend {other}");
        }
        Guild? own = Guild.Of(World, uid);
        Assert.True((own?.Uid ?? "") == Guild.GidOf(World, uid) && (own is null || own.Nation == World.Roles.Find(uid)!.Nation), $"{when}: {uid} is in a guild that isn't his");
        foreach (Guild guild in Guild.In(World, "1").Concat(Guild.In(World, "2")))
        {
            bool asks = guild.Applicants.Contains(uid);
            Assert.True(guild.Members.Contains(uid) == (guild.Uid == own?.Uid), $"{when}: {guild.Uid} counts {uid} wrongly");
            Assert.True(asks == Knows(uid, "private.guild_requests", guild.Uid) && !(asks && own is not null), $"{when}: {uid} half asks {guild.Uid}");
        }
        Assert.Equal((when, own?.LeaderUid == uid ? own.Applicants.Count : 0), (when, World.Records.Get(uid).Tree.GetInt("guild.request_count")));
    }
}
