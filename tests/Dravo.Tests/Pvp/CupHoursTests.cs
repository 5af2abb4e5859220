/*
 * Starts a server whose cup lasts from 20 to 22 o'clock and looks at the bracket between the score
 * matches and the first round. The clock only moves forward through sign-up, score matches and
 * rounds, and each look asks the server anew.
 */
using Dravo.Server;

namespace Dravo.Tests.Pvp;

/// <summary>The Grand Cup need not last all day: some servers let it begin in the evening.</summary>
public sealed class CupHoursTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Whoever_looks_before_the_first_round_sees_whom_he_will_meet()
    {
        using GameServer server = GameServer.Start(new ServerOptions
        {
            ContentFolder = OtherContent.With(_folder, "tables/misc/misc.json", "\"rank_arena_time\": [0, 24]", "\"rank_arena_time\": [20, 22]"),
            PasswordRounds = 10,
            Testers = ["*"],
            Seed = 1,
            ZoneMinutes = 0,
            Neighbours = 30,
        });
        using ServerClient client = await ServerClient.InWorld(server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await client.Enter();
        server.Clock.GoTo(day: 1, hour: 12);
        await client.Do("rank_arena/signUp2");
        server.Clock.GoTo(day: 3, hour: 21);
        // The score matches still run at 21 o'clock, so no place is taken yet.
        Assert.Empty((await Bracket(client)).Keys);
        // A score of 1000 is written straight into the ranking of this week, which brings the
        // player among the sixteen without a match.
        await server.World.Transactions.RunOutside(call => call.SetScore($"cup:3:{call.Shared("cup:3").Int("week")}", client.Uid, 1000));
        // Nine in the morning is after the score matches, which ended at 22, and before the first
        // round at 20.
        server.Clock.GoTo(day: 4, hour: 9);
        // All sixteen are there, and nobody has fought.
        Assert.Equal(16, (await Bracket(client)).Count);
        // The name changes after the places were given, so the bracket must show the present one.
        await server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", static call => call.Player.Set("name", "Rowena"));
        Assert.Contains((await Bracket(client)).Values.OfType<JsonTree>(), one => one.GetString("uid") == client.Uid && one.GetString("name") == "Rowena");
        server.Clock.GoTo(day: 4, hour: 21);
        // More than sixteen entries means that a winner has moved on to place 17 or higher.
        await Soon.Until(async () => (await Bracket(client)).Count > 16, "the first round");
        Assert.Equal(0, server.Errors);
    }

    private static async Task<JsonTree> Bracket(ServerClient client) => (await client.Do("rank_arena/getArenaInfo", ("zone_id", 3))).GetSubJsonTree("sixteen")!;
}
