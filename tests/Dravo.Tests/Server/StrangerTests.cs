/*
 * Tries the limits on text from three sides: what the open paths leave in the database, whether a
 * report of nearly two million signs gets through, and where a typed line is cut off. The first
 * test measures the longest value of each column before and after a flood of long texts. The other
 * two need no such comparison, for there the answer or the refusal tells enough.
 */
using Dravo.Server;
using Dravo.Server.Content;
using Dravo.Server.Storage;

namespace Dravo.Tests.Server;

/// <summary>Texts of any length from people who need no login, and from those who have one: nothing long is kept.</summary>
public sealed class StrangerTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Neighbours = 10 })
{
    private const int LongestKept = 150;

    private static readonly string[] s_names =
    [
        "username", "password", "old_password", "new_password", "email", "security_code", "token", "owner_token", "userID", "select_uid", "uid", "account_uid",
        "link_platform", "link_uid", "name", "language", "locale", "nation_id", "type", "msg", "client_ver", "os2", "data_type", "report_uid", "player_uid", "mode",
    ];

    [Theory]
    [InlineData(900)]
    [InlineData(90_000)]
    public async Task Nothing_long_stays_of_a_stranger(int length)
    {
        string text = new string('x', length);
        // Measured before the first request, so that a column which is long from the start is held
        // to its own length and not to 150.
        Dictionary<string, long> before = (await _server.World.Database.Run(Longest)).ToDictionary(static column => column.Name, static column => (long)column.Length);
        (string, object?)[] ways =
        [
            ("login_mode", "guest"), ("login_mode", "named"), ("login_platform_id", "mobile"), ("login_platform_id", text),
        ];
        using ServerClient client = new ServerClient(_server);
        await client.Register();
        // Registering comes first, for its token is needed for the new role below; from here on
        // the client's session is the long text too.
        client.Session = text;
        // Each open path is asked four times, once for each way to log in; the way comes last,
        // under a name that is not among s_names.
        foreach (string path in _server.World.Endpoints.OpenPaths)
            foreach ((string, object?) way in ways) await client.Ask(path, text, [.. s_names.Select(name => (name, (object?)text)), way]);
        // What can be made without a login is made, only with a long id.
        Assert.NotEqual("ok", (await client.Ask("userMgr/newRole", text, ("token", client.Token), ("nation_id", "1"), ("name", "Fenna"), ("master_hero", "139"))).GetString("errorCode"));

        Assert.All(await _server.World.Database.Run(Longest), column => Assert.True(column.Length <= Math.Max(LongestKept, before[column.Name]), $"{column.Name}: {column.Length}"));
    }

    [Fact]
    public async Task A_long_report_of_a_player_arrives()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // 7919L makes the product a long: for the last step, 30,999, it is about 7.6 million
        // million, far more than an int holds.
        JsonTree battle = JsonTree.Create("steps", Enumerable.Range(0, 31_000).Select(static step => $"step {step} of {step * 7919L * step}, who hits whom, and how it looks").ToList());
        Assert.InRange(battle.ToString().Length, 1_900_000, 2_000_000);
        await client.Do("property_cd/sync", ("report", battle));
    }

    // The limit of 200 counts letters as they are seen: the family is 11 chars but one letter, so
    // 2200 chars are taken. An x with 200,000 joiners and accents is one letter as well, yet
    // refused, so the number of signs has a bound of its own.
    public static TheoryData<string, bool> Lines => new()
    {
        { Repeat("x", 200), true },
        { Repeat("x", 201), false },
        { Repeat("\U0001F468\u200D\U0001F469\u200D\U0001F467\u200D\U0001F466", 200), true },
        { Repeat("ที่", 200), true },
        { Repeat("क्षि", 100), true },
        { "x" + Repeat("\u200D\u0301", 100_000), false },
        { Repeat("\u200D", 10_000), false },
    };

    /// <summary>One letter, as people count them, can be a million signs long.</summary>
    [Theory]
    [MemberData(nameof(Lines))]
    public void What_players_write_has_an_end(string line, bool isTaken)
    {
        RequestBody body = new RequestBody(Trees.Of(("words", line)));
        if (isTaken) Assert.Equal(line, TypedText.Read(body, "words", 200));
        else Assert.Throws<Refusal>(() => TypedText.Read(body, "words", 200));
    }

    private static string Repeat(string text, int times) => string.Concat(Enumerable.Repeat(text, times));

    // Only the tables named here are measured, with their columns read from the schema. An empty
    // table has no maximum, which coalesce turns into 0.
    private static List<(string Name, long Length)> Longest(Statements db) =>
    [
        .. from table in (string[])["accounts", "account_links", "tokens", "codes", "devices", "roles", "sessions", "settings"]
           from column in db.Rows($"PRAGMA table_info({table})", static row => row.GetString(1))
           select ($"{table}.{column}", db.First($"SELECT coalesce(max(length({column})), 0) FROM {table}", static row => row.GetInt64(0))),
    ];
}
