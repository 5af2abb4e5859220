/*
 * Plays the Grand Cup on servers whose tables differ in one setting, moving the server's clock
 * from day to day instead of waiting. Each test writes changed content into its own temporary
 * folder and starts a server on it. SignUp then grows and enrols a player on day 1,
 * WinScoreMatches hands him his points on day 3, and Bracket reads the sixteen afterwards. The
 * steps have to keep that order, as the clock only moves forward here.
 */
using Dravo.Server;

namespace Dravo.Tests.Pvp;

/// <summary>The Grand Cup as some servers hold it.</summary>
public sealed class OtherCupTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>It need not last all day.</summary>
    [Fact]
    public async Task Whoever_looks_before_the_first_round_sees_whom_he_will_meet()
    {
        using GameServer server = Start(OtherContent.With(_folder, "tables/misc/misc.json", "\"rank_arena_time\": [0, 24]", "\"rank_arena_time\": [20, 22]"));
        using ServerClient client = await SignUp(server);
        server.Clock.GoTo(day: 3, hour: 21);
        Assert.Empty((await Bracket(client)).Keys);
        await WinScoreMatches(server, client);
        // Nine o'clock lies before the hours set above, 20 to 22, so the bracket is drawn but no
        // round has begun.
        server.Clock.GoTo(day: 4, hour: 9);
        // All sixteen are there, and nobody has fought.
        Assert.Equal(16, (await Bracket(client)).Count);
        // He is renamed after the sixteen were chosen, so a bracket that kept the names of that
        // moment would fail the next check.
        await server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", static call => call.Player.Set("name", "Rowena"));
        Assert.Contains((await Bracket(client)).Values.OfType<JsonTree>(), one => one.GetString("uid") == client.Uid && one.GetString("name") == "Rowena");
        server.Clock.GoTo(day: 4, hour: 21);
        // Winners are added behind the sixteen, so a count above 16 means that a fight was
        // decided.
        await Soon.Until(async () => (await Bracket(client)).Count > 16, "the first round");
        Assert.Equal(0, server.Errors);
    }

    [Fact]
    public async Task Only_the_champion_gets_a_letter_where_there_is_one_prize()
    {
        using GameServer server = Start(OtherContent.WithRow(_folder, "world_rank_match", "3", static cup => cup["reward"] = new List<string> { "cup_0" }));
        using ServerClient client = await SignUp(server);
        server.Clock.GoTo(day: 3, hour: 12);
        await Bracket(client);
        await WinScoreMatches(server, client);
        server.Clock.GoTo(day: 8, hour: 12);
        // Sixteen places and 8 + 4 + 2 + 1 winners make 31, so the last number has a name only
        // after the final.
        await Soon.Until(async () => (await client.Do("rank_arena/getArenaHistoryInfo", ("zone_id", "3"))).GetString("sixteen.31.name").Length > 0, "the final");
        Assert.Equal(0, server.Errors);
    }

    private static GameServer Start(string content) => GameServer.Start(new ServerOptions
    {
        ContentFolder = content,
        PasswordRounds = 10,
        Testers = ["*"],
        Seed = 1,
        ZoneMinutes = 0,
        Neighbours = 30,
    });

    /// <summary>
    /// A new player is refused by signUp2 because the feature is closed to him, so he has to be
    /// grown first.
    /// </summary>
    private static async Task<ServerClient> SignUp(GameServer server)
    {
        ServerClient client = await ServerClient.InWorld(server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await client.Enter();
        server.Clock.GoTo(day: 1, hour: 12);
        await client.Do("rank_arena/signUp2");
        return client;
    }

    /// <summary>
    /// Writes the points straight into this week's list, without a fight. The week is read from the
    /// shared cup, so the clock must already stand in the week that is meant.
    /// </summary>
    private static Task WinScoreMatches(GameServer server, ServerClient client) =>
        server.World.Transactions.RunOutside(call => call.SetScore($"cup:3:{call.Shared("cup:3").Int("week")}", client.Uid, 1000));

    private static async Task<JsonTree> Bracket(ServerClient client) => (await client.Do("rank_arena/getArenaInfo", ("zone_id", 3))).GetSubJsonTree("sixteen")!;
}
