/*
 * Checks that a player keeps what he has earned, and gets nothing twice, when the table of events
 * changes between two runs of a server. Spend plays the first day on an unchanged server and stops
 * it; the test starts another with one changed row on the same data and goes on with the same
 * player. It then takes his letters day by day and compares them with what is still due.
 */
using Dravo.Server;

namespace Dravo.Tests.Activities;

/// <summary>Whoever runs a server changes an event while players are in the midst of it.</summary>
public sealed class MovedEventTests : IDisposable
{
    /// <summary>
    /// The day called 25 below. Days are counted on from here, so 32 is 1 February.
    /// </summary>
    private static readonly DateTime s_begun = new(2027, 1, 25, 12, 0, 0, DateTimeKind.Utc);

    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Thanks for 50, 200, 500 and 1,200 diamonds have come; the next ones are for 3,000. Among the hosts of these days he has one place.</summary>
    /// <param name="last">The last day of thanks.</param>
    [Theory]
    [InlineData("thanks", """{"day": 24}""", 27)]
    [InlineData("thanks", """{"day": 26}""", 29)]
    [InlineData("thanks", """{"day": 27}""", 30)] // it isn't over before it begins
    [InlineData("thanks", """{"days": 6}""", 30)]
    [InlineData("thanks", """{"day": 0, "days": 0}""", 31)] // for ever
    [InlineData("thanks", """{"reward": ["20", "1", "50", "1", "200", "2", "500", "3", "1200", "4", "3000", "5"]}""", 28)]
    [InlineData("thanks", """{"reward": ["200", "2", "1200", "4", "3000", "5"]}""", 28)]
    [InlineData("levels", """{"reward": ["5", "1", "10", "1", "20", "2", "30", "3", "40", "4", "50", "5"]}""", 28)]
    [InlineData("levels", """{"day": 26, "days": 5}""", 28)]
    [InlineData("hosts", """{"day": 26}""", 28)]
    [InlineData("hosts", """{"day": 24}""", 28)]
    public async Task Everybody_goes_on_with_what_he_has(string id, string change, int last)
    {
        ServerClient client = await Spend(1300);
        using GameServer server = Start(OtherContent.WithRow(_folder, "activity", id, row => row.Merge(JsonTree.Parse(change)!)), s_begun);
        // The server he came from has been stopped, so he is pointed at the new one before his
        // next request.
        client = client.At(server);
        List<JsonTree> letters = [];
        for (int day = 25; day <= 40; day++)
        {
            server.Clock.StandsAt = s_begun.AddDays(day - 25);
            // 1,300 and 1,700 make 3,000, the next step. Unchanged, the event runs four days from
            // the 25th, so the 28th is the latest day to reach it; begun on the 24th it ends on
            // the 27th, and with six days on the 30th.
            if (day == last) await client.Do("test/execCmd", ("name", "did"), ("id", "pay"), ("of", "diamond"), ("count", 1700));
            List<JsonTree> today = await TakeLetters(client);
            // On all other days no gift may come, neither a second time for steps already paid nor
            // for new low ones such as 1 or 20 that he passed long ago.
            Assert.Equal(day == last ? ["s_act_thanks"] : [], today.Where(IsGift).Select(static letter => letter.GetString("ps_0")));
            letters.AddRange(today);
        }
        Assert.Single(letters, static letter => letter.GetString("id") == "place");
        Assert.Equal(0, server.Errors);
        client.Dispose();
    }

    /// <summary>
    /// The or belongs to the pattern and not to the condition, so either text counts only in a
    /// letter whose id is festival.
    /// </summary>
    private static bool IsGift(JsonTree letter) => letter.GetString("id") == "festival" && letter.GetString("ps_0") is "s_act_thanks" or "s_act_levels";

    /// <summary>On the 25th.</summary>
    private async Task<ServerClient> Spend(int diamonds)
    {
        using GameServer server = Start(null, s_begun);
        ServerClient client = await ServerClient.InWorld(server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 42));
        await client.Do("test/execCmd", ("name", "did"), ("id", "pay"), ("of", "diamond"), ("count", diamonds));
        // 1,300 diamonds pass four steps at once, yet two gift letters are expected in all. They
        // are taken here, so that the days that follow begin without them.
        Assert.Equal(2, (await TakeLetters(client)).Count(IsGift));
        return client;
    }

    private static async Task<List<JsonTree>> TakeLetters(ServerClient client)
    {
        // The sync comes first, so that what is due by now has been sent before the letters are
        // listed.
        await client.Do("sync/slowSync");
        List<JsonTree> letters = (await client.Do("mail/getMails")).GetSubJsonTreeList("mails");
        foreach (JsonTree letter in letters) await client.Do("mail/takeMail", ("mail_uid", letter.GetString("uid")));
        return letters;
    }

    /// <summary>
    /// Both servers get the same data folder, which is how the player lives on from one to the
    /// other. They must not run at the same time, and Spend stops its own before it returns.
    /// </summary>
    private GameServer Start(string? content, DateTime time) =>
        GameServer.Start(new ServerOptions { StandsAt = time, ContentFolder = content, DataFolder = Path.Combine(_folder, "data"), PasswordRounds = 10, Neighbours = 10, Testers = ["*"], Seed = 1, ZoneMinutes = 0 });
}
