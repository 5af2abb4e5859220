using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;

namespace Dravo.Tests.Pvp;

/// <summary>Who fights for a guild in its league.</summary>
public sealed class LeagueTeamsTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 1 })
{
    [Fact]
    public async Task Of_many_placed_teams_the_strongest_fight()
    {
        using ServerClient player = await ServerClient.InWorld(_server, "Rowan");
        lock (_server.World.Gate)
            _server.World.Transactions.RunDue(call =>
            {
                Guild guild = Guild.In(_server.World, "1").MaxBy(static one => one.Members.Count)!;
                Assert.True(guild.Members.Count > GuildLeague.TeamsOfParty);
                GuildSeason season = new GuildSeason(call, "1");
                foreach (string member in guild.Members) season.Place(guild.Uid, member, new JsonTree());
                Assert.Equal(
                    guild.Members.Select(uid => _server.World.Roles.Find(uid)!).OrderByDescending(static role => role.Power).Take(GuildLeague.TeamsOfParty).Select(static role => role.Name),
                    season.Party(guild.Uid).GetSubJsonTreeList("formation").Select(static team => team.GetString("actor_info.name")));
            });
    }
}
