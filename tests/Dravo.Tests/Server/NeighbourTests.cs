/*
 * Checks the made-up players who fill a nation: how they are spread over the levels, how they
 * grow, what they are called, and how people meet, change and displace them. A neighbour is worked
 * out from his nation, his number and the day, and his uid joins the first two, as in n1-7; one
 * whom nobody has changed isn't stored. Tests that need a restart or another size of village start
 * servers of their own, the rest use the one from ServerTests. Time passes by moving the server's
 * clock.
 */
using System.Text.RegularExpressions;
using Dravo.Server;
using Dravo.Server.Neighbours;
using Dravo.Server.Players;

namespace Dravo.Tests.Server;

/// <summary>The made-up players: enough of them at every level, the same for everybody, and roles like all others.</summary>
public sealed partial class NeighbourTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 5, Testers = ["*"], Neighbours = Houses, ZoneMinutes = 0 })
{
    private const int Houses = 40;

    private static readonly RequestBody s_nothing = new(new JsonTree());

    // Does the work in a transaction of this client, without an endpoint. What the work throws
    // reaches whoever awaits the task, as the test of a refused request needs.
    private Task<PlayerAnswer> Run(ServerClient client, Action<PlayerCall> work) =>
        _server.World.Transactions.Run(client.Uid, s_nothing, "", work);

    [Theory]
    [InlineData(1)]
    [InlineData(30)]
    [InlineData(76)]
    [InlineData(100)]
    public void There_is_somebody_at_every_level_and_a_crowd_around_the_foremost_player(int foremost)
    {
        NeighbourBook book = _server.World.Content.Neighbours;
        // ahead is the level that the road gives a day after the foremost player's own day, so it
        // need not equal foremost. The 300 are met by number straight from the village and don't
        // depend on Houses.
        var day = book.Road.DayOf(foremost) + 1;
        var ahead = book.Road.At(day)["level"];
        var levels = Enumerable.Range(0, 300).Select(number => _server.World.Village.Meet("1", number, "", day).Level).ToList();
        // Of 300, between 40 and 80 percent must stand within ten levels of him, and the next line
        // wants 40 to 67 percent more than half a level behind.
        Assert.InRange(levels.Count(level => Math.Abs(level - ahead) <= 10), 120, 240);
        Assert.InRange(levels.Count(level => level < ahead - 0.5), 120, 200);
        // Both ends stay inhabited whatever foremost is: even at 1 somebody is above level 95, and
        // even at 100 somebody is below 4.
        Assert.Contains(levels, level => level > 95);
        Assert.Contains(levels, level => level < 4);
        // Nowhere on his way is a player alone.
        for (var level = 1; level < ahead; level++) Assert.Contains(levels, other => Math.Abs(other - level) <= 8);
    }

    [Fact]
    public void Neighbours_only_grow_and_are_the_same_on_every_server()
    {
        Village village = _server.World.Village;
        for (var number = 0; number < Houses; number++)
        {
            JsonTree? before = null;
            // The days must rise, because each record is compared with the one before; the first
            // has none to be compared with.
            foreach (var day in new[] { 1.0, 2, 5, 30, 31, 90, 130, 400 })
            {
                JsonTree record = village.Maker.Make(village.Meet("2", number, "A", day));
                if (before is not null) AssertGrown(before, record);
                before = record;
            }
        }
        using GameServer other = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = Houses, ZoneMinutes = 0 });
        // The other server is given no Seed while this one has 5, so equal texts show that a
        // neighbour doesn't hang on it.
        lock (other.World.Gate)
            Assert.Equal(_server.World.Records.Get("n1-7").Tree.ToString(), other.World.Records.Get("n1-7").Tree.ToString());
    }

    private static void AssertGrown(JsonTree before, JsonTree after)
    {
        Assert.True(after.GetInt("level") >= before.GetInt("level") && after.GetInt("t_cp") >= before.GetInt("t_cp"));
        // Goes through the heroes of the earlier day only: new ones may join, but whoever was
        // there must not become weaker.
        foreach (var (uid, hero) in before.GetSubJsonTree("hero")!)
            Assert.True(after.GetInt($"hero.{uid}.t_cp") >= ((JsonTree)hero!).GetInt("t_cp"), $"{hero} became weaker: {after.GetSubJsonTree($"hero.{uid}")}");
    }

    [Fact]
    public void Each_nation_has_guilds_of_its_own()
    {
        var names = _server.World.Nations.Ids.SelectMany(nation => _server.World.Village.Guilds(nation)).Select(static guild => guild.Name).ToList();
        Assert.Equal(names.Count, names.Distinct().Count());
    }

    [Fact]
    public void Names_are_short_and_nobody_shares_his()
    {
        var names = Enumerable.Range(0, 3).SelectMany(nation => _server.World.Content.Neighbours.Names(nation, 300)).ToList();
        Assert.Equal(names.Count, names.Distinct(StringComparer.OrdinalIgnoreCase).Count());
        Assert.All(names, name => Assert.True(name.Length is > 2 and <= 16 && !_server.World.BadWords.Matches(name, Languages.English), name));
    }

    [Fact]
    public async Task What_others_change_stays_while_the_rest_grows_on()
    {
        var folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;
        ServerOptions options = new ServerOptions { DataFolder = folder, PasswordRounds = 10, Neighbours = Houses, Testers = ["*"] };
        string hero;
        int level;
        using (GameServer server = GameServer.Start(options))
        {
            using ServerClient client = await ServerClient.InWorld(server, "Nobody Else");
            level = server.World.Roles.Find("n1-5")!.Level;
            hero = server.World.Records.Get("n1-5").Tree.GetSubJsonTree("hero")!.Keys[0];
            // Seventy transactions of 5 make the 350 that is looked for below, before and after
            // the restart.
            for (var gift = 1; gift <= 70; gift++)
                await server.World.Transactions.Run(client.Uid, s_nothing, "", call =>
                {
                    call.Other("n1-5").Add("money", 5);
                    call.Other("n1-5").Set($"hero.{hero}.captured_by", client.Uid);
                });
            // The player's own heroes go up to 60 at once; the neighbour must still take his
            // ordinary step, 1 to 20 levels in a day.
            await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 60));
            await client.Do("test/execCmd", ("name", "modify_time"), ("seconds", 86400));
            // Nobody grows up overnight because one player does.
            Assert.InRange(server.World.Roles.Find("n1-5")!.Level, level + 1, level + 20);
            await client.Do("test/execCmd", ("name", "modify_time"), ("seconds", 20 * 86400));
            // He has grown for 21 days by now, yet the money is still exactly what was given:
            // growth doesn't replace a value that others have changed.
            Assert.Equal(350, server.World.Records.Get("n1-5").Tree.GetInt("money"));
        }
        using (GameServer server = GameServer.Start(options))
        {
            JsonTree record = server.World.Records.Get("n1-5").Tree;
            Assert.Equal(350, record.GetInt("money"));
            Assert.StartsWith("p", record.GetString($"hero.{hero}.captured_by"), StringComparison.Ordinal);
            // The hero with captured_by set goes on growing too: a change to one value doesn't
            // freeze the others beside it.
            Assert.True(record.GetInt("level") > level + 20 && record.GetInt($"hero.{hero}.level") == record.GetInt("level"));
            Assert.False(server.World.Records.IsStored("n1-6"));
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task A_refused_request_leaves_a_neighbour_as_he_was()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        var before = _server.World.Records.Get("n1-3").Tree.ToString();
        await Assert.ThrowsAsync<Refusal>(() => Run(client, call =>
        {
            // The name is changed before the refusal, so the test fails unless the change is taken
            // back.
            call.Other("n1-3").Set("name", "Somebody");
            throw new Refusal("s_error_input");
        }));
        Assert.Equal(before, _server.World.Records.Get("n1-3").Tree.ToString());
    }

    [Fact]
    public async Task People_take_any_name_and_the_neighbour_gives_way()
    {
        // He is remembered before the client takes the name, because his uid stays when he becomes
        // Rowan_2.
        Role neighbour = _server.World.Roles.In("1").First(role => role.Name == "Rowan");
        using ServerClient client = await ServerClient.InWorld(_server);
        Assert.Equal("Rowan", client.Record.GetString("name"));
        Assert.Equal("Rowan_2", _server.World.Roles.Find(neighbour.Uid)!.Name);
        Assert.Single(_server.World.Roles.In("1"), role => role.Name == "Rowan");
    }

    [Fact]
    public async Task The_card_of_a_player_can_stand_against_his_own_team()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        foreach (var uid in new[] { client.Uid, "n1-4" })
        {
            JsonTree card = PlayerCard.Of(_server.World, uid, "nobility");
            Assert.Equal((uid, uid), (card.GetString("uid"), card.GetString("formation.0.actor_info.uid")));
            Assert.NotEmpty(card.GetSubJsonTree("formation")!.Keys);
            // Everybody knows a Host by his player's name.
            Assert.Equal(card.GetString("name"), Assert.Single(card.GetSubJsonTreeList("formation").SelectMany(static team => team.GetSubJsonTreeList("heroes")), static hero => hero.HaveProperty("name2")).GetString("name2"));
            foreach (JsonTree team in card.GetSubJsonTreeList("formation"))
            {
                JsonTree heroes = team.GetSubJsonTree("heroes")!;
                Assert.InRange(heroes.Count, 1, 6);
                Assert.Equal(heroes.Values.OfType<JsonTree>().Sum(hero => hero.GetInt("t_cp")), team.GetInt("t_cp"));
                Assert.All(heroes.Keys, hero =>
                {
                    // Heroes on a card carry uids of their own, so that a player can face his own
                    // card without two heroes sharing a uid; OwnUid leads back to the hero in the
                    // record.
                    Assert.Matches(HeroUid(), hero);
                    Assert.False(client.Record.HaveProperty($"hero.{hero}"));
                    Assert.True(_server.World.Records.Get(uid).Tree.HaveProperty($"hero.{PlayerCard.OwnUid(hero)}"));
                });
            }
        }
    }

    // At least six characters, a letter first, then letters, digits or hyphens. A dot would split
    // the paths in which such uids are used.
    [GeneratedRegex("^[a-z][a-z0-9-]{5,}$", RegexOptions.IgnoreCase)]
    private static partial Regex HeroUid();

    [Fact]
    public async Task Opponents_match_the_wanted_power_and_are_different_players()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        Role asker = _server.World.Roles.Find(client.Uid)!;
        var all = _server.World.Village.In("1").All.ToDictionary(one => one.Role.Uid, one => one.TeamPower);
        // This is entry 20 of the 40 sorted powers, counted from 0. With a middle of 1000 the
        // wanted powers are 880, 1000 and 1080, in whole numbers.
        var middle = all.Values.Order().ElementAt(Houses / 2);
        int[] wanted = [middle * 88 / 100, middle, middle * 108 / 100];
        List<Role> found = Company.WithPower(_server.World, asker, wanted);
        Assert.Equal(3, found.Distinct().Count());
        Assert.Equal(middle, all[found[1].Uid]);
        Assert.DoesNotContain(found, role => role == asker);
        // A hundred are wanted, but each neighbour is taken once, so the list ends at 40.
        Assert.Equal(Houses, Company.WithPower(_server.World, asker, Enumerable.Repeat(middle, 100)).Count);
        Assert.All(Company.OfLevel(_server.World, asker, 100, uid => uid != "n1-2"), role => Assert.True(role.Level <= 11 && role.Uid != "n1-2"));
    }

    [Fact]
    public async Task Nobody_repeats_a_line_on_the_same_day()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        List<string> Say()
        {
            List<string> lines = [];
            // Both loops end only because spoken lines are remembered for the day. The task is
            // waited for here, so that lines is full when it is returned.
            Run(client, call =>
            {
                while (VillageTalk.Line(call, "1", "greeting") is { } line) lines.Add(line);
                while (VillageTalk.Conversation(call, "1", "world") is { Count: > 0 } talk) lines.AddRange(talk);
            }).Wait();
            return lines;
        }
        List<string> today = Say();
        Assert.True(today.Count > 40 && today.Distinct().Count() == today.Count);
        Assert.Empty(Say());
        _server.Clock.Shift += TimeSpan.FromDays(1);
        // The next day everything may be said again, in any order, hence both lists are sorted.
        Assert.Equal(today.Order(), Say().Order());
    }

    [Fact]
    public void Guilds_share_the_village_and_nobody_is_in_two()
    {
        var members = _server.World.Village.Guilds("1").SelectMany(guild => guild.Members).ToList();
        Assert.InRange(members.Count, Houses / 3, Houses * 2 / 3);
        Assert.Equal(members.Count, members.Distinct().Count());
        VillageGuild first = _server.World.Village.Guilds("1")[0];
        Assert.Equal(first.Uid, _server.World.Records.Get($"n1-{first.Members[0]}").Tree.GetString("guild.gid"));
    }

    [Fact]
    public async Task A_crowd_of_people_lets_strangers_move_away_and_keeps_friends()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 60 });
        using ServerClient client = await ServerClient.InWorld(server, "First");
        // The friend has the last of the 60 numbers, and the friendship stands in his record, not
        // in the player's.
        await server.World.Transactions.Run(client.Uid, s_nothing, "", call => call.Other("n1-59").Set($"friend.friends.{client.Uid}", new JsonTree()));
        for (var number = 0; number < 49; number++)
            await server.World.Database.Run(server.World.Roles.Enter(new Role
            {
                Uid = $"p{number}",
                Id = 500_000 + number,
                Account = "crowd",
                Nation = "1",
                Name = $"Guest {number}",
                HeadId = "1",
                LoginTime = server.Clock.UtcNow,
            }));
        server.Clock.Shift += TimeSpan.FromDays(1);
        // These are the ones who remain, not those who have gone: 49 guests and the client are 50
        // people, and 60 neighbours less 50 leaves 10.
        List<string> left = server.World.Village.In("1").Walkers.Select(neighbour => neighbour.Uid).ToList();
        Assert.Equal(10, left.Count);
        Assert.Contains("n1-59", left);
        // Who has moved away still answers to his letters.
        Assert.NotNull(server.World.Roles.Find("n1-40"));
        Assert.Equal(60, server.World.Roles.In("2").Count());
    }

    [Fact]
    public async Task Without_neighbours_a_nation_is_empty_but_sound()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0 });
        using ServerClient client = await ServerClient.InWorld(server);
        Role asker = server.World.Roles.Find(client.Uid)!;
        Assert.Equal([asker], server.World.Roles.In("1"));
        Assert.Null(server.World.Roles.Find("n1-0"));
        Assert.Empty(server.World.Village.Guilds("1"));
        // With nobody to choose from, the answer is an empty list, not an error.
        Assert.Empty(Company.WithPower(server.World, asker, [100]));
    }
}
