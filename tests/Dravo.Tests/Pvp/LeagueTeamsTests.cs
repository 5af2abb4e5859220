/*
 * Checks who stands for a guild in the league of nation "1", whether every guild has an opponent,
 * and when that opponent is settled. The tests work on the server's guilds directly, inside
 * transactions, and let GuildSeason.EnsureBegun give them the season each time. Time passes by
 * moving the server's clock, and the season is asked again afterwards. Values leave a transaction
 * through captured variables, which may be read once it has been awaited.
 */
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;

namespace Dravo.Tests.Pvp;

/// <summary>Who fights for a guild in its league.</summary>
public sealed class LeagueTeamsTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 1 })
{
    // All members of the largest guild are placed with empty teams, so nothing but the power of
    // the people can decide who is taken.
    [Fact]
    public async Task Of_many_placed_teams_the_strongest_fight()
    {
        using ServerClient player = await ServerClient.InWorld(_server, "Rowan");
        // The transaction runs synchronously while the gate is held; nothing can be awaited inside
        // the lock.
        lock (_server.World.Gate)
            _server.World.Transactions.RunDue(call =>
            {
                Guild guild = Guild.In(_server.World, "1").MaxBy(static one => one.Members.Count)!;
                // Without more members than places nobody would be left out, and the test would
                // prove nothing.
                Assert.True(guild.Members.Count > GuildLeague.TeamsOfParty);
                GuildSeason season = GuildSeason.EnsureBegun(call, "1");
                foreach (string member in guild.Members) season.Place(guild.Uid, member, new JsonTree());
                // The sequences are compared in order: the party must hold the strongest and list
                // them from the strongest down.
                Assert.Equal(
                    guild.Members.Select(uid => _server.World.Roles.Find(uid)!).OrderByDescending(static role => role.Power).Take(GuildLeague.TeamsOfParty).Select(static role => role.Name),
                    season.Party(guild.Uid).GetSubJsonTreeList("formation").Select(static team => team.GetString("actor_info.name")));
            });
    }

    /// <summary>Where the guilds of a nation are odd in number, no player spends a week without a match.</summary>
    [Fact]
    public async Task A_guild_without_people_takes_the_rest_and_who_dissolves_keeps_a_name()
    {
        using ServerClient anna = await ServerClient.InWorld(_server, "Anna"), ben = await ServerClient.InWorld(_server, "Ben");
        Guild strongest = Guild.In(_server.World, "1").MaxBy(static guild => guild.Power)!;
        string own = "";
        await _server.World.Transactions.RunOutside(call =>
        {
            // Both guilds that are looked at have a real player in them: Ben joins the strongest,
            // Anna leads a new one with nobody else in it.
            strongest.Admit(call, call.Other(ben.Uid));
            own = GuildChanges.Found(call, call.Other(anna.Uid), "Two Spoons", "guild_logo_2").Uid;
        });
        // The case depends on an odd number: of 7 guilds, 3 pairs leave one over. If the world had
        // an even number here, the test would pass without touching it.
        Assert.Equal(1, Guild.In(_server.World, "1").Count() % 2);
        _server.World.Clock.Shift += TimeSpan.FromDays(3); // the rounds have begun
        await _server.World.Transactions.RunOutside(call =>
        {
            GuildSeason season = GuildSeason.EnsureBegun(call, "1");
            Assert.Equal("round", season.State);
            // Neither the strongest guild nor the newest may be the one left without a room.
            Assert.All([own, strongest.Uid], gid => Assert.NotNull(season.RoomOf(gid)));
        });
        await _server.World.Transactions.RunOutside(call => Guild.Find(_server.World, own)!.Dismiss(call, call.Other(anna.Uid)));
        // The guild itself can't be found any more, which gives the empty name, while the season
        // still knows what it was called.
        await _server.World.Transactions.RunOutside(call => Assert.Equal(("", "Two Spoons"), (Guild.Find(_server.World, own)?.Name ?? "", GuildSeason.EnsureBegun(call, "1").NameOf(own))));
    }

    // The opponent is read once on day 1 and must stay the same while the guilds change in
    // strength and in number, and still on day 3.
    [Fact]
    public async Task Whom_a_guild_will_meet_is_true_from_Monday_on()
    {
        using ServerClient anna = await ServerClient.InWorld(_server, "Anna"), ben = await ServerClient.InWorld(_server, "Ben"), carl = await ServerClient.InWorld(_server, "Carl");
        string own = "";
        await _server.World.Transactions.RunOutside(call => own = GuildChanges.Found(call, call.Other(anna.Uid), "Two Spoons", "guild_logo_2").Uid);
        _server.World.Clock.GoTo(day: 1, hour: 12);
        string told = await Opponent();
        // Neither of the two paired guilds is touched, but another one gains a member, which could
        // shift an order by strength.
        await _server.World.Transactions.RunOutside(call => Guild.In(_server.World, "1").Last(guild => guild.Uid != own && guild.Uid != told).Admit(call, call.Other(ben.Uid)));
        Assert.Equal(told, await Opponent());
        // One guild more turns an odd number into an even one or the reverse, which must not pair
        // the guilds anew.
        await _server.World.Transactions.RunOutside(call => GuildChanges.Found(call, call.Other(carl.Uid), "One Fork", "guild_logo_2"));
        Assert.Equal(told, await Opponent());
        _server.World.Clock.GoTo(day: 3, hour: 12);
        Assert.Equal(told, await Opponent());

        // Reads the pairing from the season at each call and returns the side that isn't the
        // player's guild. It needs that guild to have a room, for Value throws without one.
        async Task<string> Opponent()
        {
            string opponent = "";
            await _server.World.Transactions.RunOutside(call =>
            {
                GuildSeason season = GuildSeason.EnsureBegun(call, "1");
                (string a, string b) = season.Pair(season.RoomOf(own)!.Value);
                opponent = a == own ? b : a;
            });
            return opponent;
        }
    }
}
