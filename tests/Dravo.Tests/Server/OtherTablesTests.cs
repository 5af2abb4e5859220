/*
 * Changes one thing at a time in the tables, texts and settings of a server and checks whether it
 * still opens, and with what words it refuses. OtherContent builds a content folder with the
 * change. FaultsOf then reads that folder without a server, while Refusal and Start go through a
 * whole start. Starts within one test share a data folder, which is how a later start can know
 * what earlier tables held and what players are still owed. Expected faults are parts of the
 * message, mostly with file, line or row, since the keeper has to find the place by them.
 */
using Dravo.Server;
using Dravo.Server.Content;
using Dravo.Server.Http;
using Dravo.Server.Players;

namespace Dravo.Tests.Server;

/// <summary>Whoever runs a server has changed its tables.</summary>
public sealed class OtherTablesTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for every case, so no case sees the data or the
    /// changed files of another.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_world_stays_closed_until_its_tables_are_sound()
    {
        // A first start with the default content gives the data folder a history, so the unsound
        // tables meet a world that has already been open.
        Start(null).Dispose();
        string unsound = OtherContent.WithRow(_folder, "levels", "1101", static level => level["spawn_id"] = "nobody");
        // Refused twice, because a failed start must not leave anything behind that lets the same
        // tables through the next time.
        for (int time = 0; time < 2; time++)
            Assert.EndsWith(":\ntables/levels/levels.json, row 1101: spawn_id names nobody, which table spawn lacks", Refusal(unsound));
        // The world opens again with its former tables, so the refusals have done no damage to the
        // data.
        Start(null).Dispose();
    }

    /// <summary>
    /// Taking the colon after the key "0" makes the file invalid JSON. The refusal must carry the
    /// path, the line and the parser's reason, not just the bare exception.
    /// </summary>
    [Fact]
    public void A_file_that_nobody_can_read_is_named_in_a_sentence() =>
        Assert.EndsWith(":\ntables/vip/vip.json line 3: '{' is invalid after a property name. Expected a ':'.", Refusal(OtherContent.With(_folder, "tables/vip/vip.json", "\"0\": {", "\"0\" {")));

    /// <summary>The door stays open though the keeper means to have closed it.</summary>
    [Theory]
    [InlineData("\"ok\"", "\"closed", "can read this line")]
    [InlineData("\"status\"", "\"statsu\"", "knows \"statsu\"")]
    public async Task A_notice_that_no_game_can_read_stands_in_the_log(string from, string to, string why)
    {
        // This server has opened in spite of the bad notice: such a fault is told in the log and
        // does not keep the world closed.
        string data = Path.Combine(_folder, "world");
        using GameServer server = GameServer.Start(new ServerOptions { DataFolder = data, ContentFolder = OtherContent.With(_folder, "server/notice.txt", from, to) });
        using HttpClient http = new HttpClient();
        // The notice is fetched as a game would fetch it, and the log is read only after the
        // answer has come.
        await http.GetStringAsync($"{server.Url}/update/notice.txt");
        Assert.Contains($"server/notice.txt: no game {why}", await File.ReadAllTextAsync(Path.Combine(data, "server.log")));
    }

    /// <summary>No list of the game's own has it, but players of this world may.</summary>
    [Fact]
    public void What_only_this_server_ever_had_stays_in_its_tables()
    {
        // The new row is a clone, so that giving it another id leaves row 5040 as it was. One
        // start with it is enough for the world to remember golden_spoon.
        Start(OtherContent.WithRows(_folder, "item", "5040", static rows =>
        {
            JsonTree spoon = rows.GetSubJsonTree("5040")!.Clone();
            spoon["id"] = "golden_spoon";
            rows["golden_spoon"] = spoon;
        })).Dispose();
        // The default tables are sound in themselves. They are refused because this data folder
        // has been open with a row they lack.
        Assert.Contains("tables/item, row golden_spoon: is gone, and players may have it", Refusal(null));
    }

    /// <summary>A contest that is struck while it runs would take its prizes along.</summary>
    [Fact]
    public async Task Players_get_the_prizes_for_which_they_have_fought()
    {
        DateTime begun = new DateTime(2026, 11, 26, 12, 0, 0, DateTimeKind.Utc);
        // Declared outside the using blocks because the same player goes on from the first server
        // to a later one. It is therefore disposed by hand at the end.
        ServerClient client;
        using (GameServer server = Start(null, begun))
        {
            client = await ServerClient.InWorld(server);
            await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 40));
            // Records a deed of 5000 for the contest directly, so that the player has earned a
            // place and there is a prize to wait for.
            await server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", static call => call.Player.Did(Deeds.Paid, 5000, "diamond"));
        }
        string struck = OtherContent.WithRows(_folder, "activity", "hosts", static rows => rows.Remove("hosts"));
        // The clock stands at the same moment as before, with the contest still running, so the
        // missing row is refused and the message names the day from which it may go.
        Assert.Contains("tables/activity, row hosts: is gone, and players wait for its prizes: leave it until they have come, on 2026-11-29", Assert.Throws<CannotStart>(() => Start(struck, begun)).Message);
        // Four days on is one day past the day named in the refusal. The tables still hold the
        // contest here, so that its prizes can be handed out.
        using (GameServer server = Start(null, begun.AddDays(4)))
        {
            client = client.At(server);
            // The letter need not be there at once after the start, so the mailbox is asked again
            // until one with the id place turns up.
            await Soon.Until(async () => (await client.Do("mail/getMails")).GetSubJsonTreeList("mails").Exists(static letter => letter.GetString("id") == "place"), "the prize");
        }
        // The very tables refused before are now accepted, since the prize has been delivered and
        // nobody waits for that row any more.
        Start(struck, begun.AddDays(4)).Dispose();
        client.Dispose();
    }

    /// <summary>
    /// Each case puts one value, written as JSON, into one cell and leaves the rest alone, so many
    /// faults are quarrels with a neighbouring cell: need_diamond 90 fails because need_currency
    /// stays 120. The id 502l ends in a letter and differs from the real 5021 by that alone.
    /// Weights show where the border lies: 5021 with weight 0 as the sole entry is refused here,
    /// while the cases below let a weight of 0 stand beside one of 5.
    /// </summary>
    [Theory]
    [InlineData("item_group", "spare_shelf", "items", """["chest_gold", "1", "1"]""", "sells chest_gold, which has no row in table worth")]
    [InlineData("item_group", "spare_shelf", "items", """["5021", "1", "0"]""", "items is no list of id, count, weight")]
    [InlineData("vip", "1", "package_item_list", """["chest_gold", "1"]""", "sells chest_gold, which has no row in table worth")]
    [InlineData("item_group", "pot_0", "items", """["chest_gold", "1", "1"]""", "is the whole Lucky Pot, which holds nothing but 5019")]
    [InlineData("lottery", "4", "box_4", "\"nobody\"", "box_4 has a chance, and names neither heroes nor a row of item_group")]
    [InlineData("lottery", "4", "box_chance", "[0, 0, 0, 0, 520, 400]", "has no heroes to draw")]
    [InlineData("lottery", "2", "need_diamond", "90", "need_currency is 120, another price")]
    [InlineData("shop", "goblin", "ig_currency", "[1]", "ig_currency names no currency for its last shelf")]
    [InlineData("shop", "goblin", "currency", "99", "currency names 99, which table currency lacks")]
    [InlineData("activity", "hosts", "mail_reward", "{}", "gives 1, which neither its mail_reward")]
    [InlineData("activity", "levels", "mail_reward", """{"1": {"item_list": ["502l", "1"]}}""", "mail_reward - item_list names 502l, which table item lacks")]
    [InlineData("activity", "hosts", "month", "13", "row hosts: month is 13, and must be 0 to 12")]
    [InlineData("activity", "corks", "reward", """["502l", "1", "5020", "10", "30", "5"]""", "reward names 502l, which table item lacks")]
    [InlineData("activity", "corks", "reward", """["5021", "1", "30", "5"]""", "reward is no list of id, count, id, count, price, times")]
    [InlineData("endless_level", "1", "monster", """["1", "2"]""", "has 2 waves, and table endless_monster 60")]
    [InlineData("world_boss", "2", "level_range", "[]", "level_range has 0 members, and must have 2")]
    [InlineData("world_boss", "2", "spawn_id", "\"\"", "spawn_id must be there and not 0")]
    [InlineData("spawn", "union_boss_1", "monster_id", "\"\"", "needs monster_id and monster_factor: 1 is a boss")]
    [InlineData("task_type", "1001", "first_task", "\"\"", "first_task must be there and not 0")]
    [InlineData("jackpot", "2", "box", "\"\"", "box must be there and not 0")]
    [InlineData("buy_resource", "0", "buy_stamina", "-50", "buy_stamina is -50, and must be 0 at least")]
    [InlineData("signin", "2026_12", "begin_id", "1300", "row 1300: missing, and whoever signs in on that day gets it")]
    public void What_players_could_not_go_on_with_is_told(string table, string row, string column, string value, string fault) =>
        Assert.Contains(fault, FaultsWith(table, row, column, value));

    /// <summary>It may be less good, but nobody loses anything by it.</summary>
    [Theory]
    [InlineData("effect", "watch_lid", "keep_time", "1.5")] // the text shows whole seconds
    [InlineData("feature", "twm", "limit_level", "[40]")] // quests that lead there have to wait
    [InlineData("item_group", "post_gems", "items", """["GFD1", "1", "0", "5021", "1", "5"]""")]
    [InlineData("buy_resource", "0", "buy_stamina", "0")]
    [InlineData("actor_grow", "50", "need_exp", "9")]
    [InlineData("activity", "hosts", "month", "2")]
    [InlineData("activity", "hosts", "days", "9")]
    [InlineData("world_boss", "2", "items", "[]")]
    public void What_does_no_harm_is_let_in(string table, string row, string column, string value) => Assert.Empty(FaultsWith(table, row, column, value));

    /// <summary>
    /// A case with an empty fault must be let in. The pair for union_mine_sugar shows the rule for
    /// lists that belong together: five values for four levels are refused, three are accepted.
    /// </summary>
    [Theory]
    [InlineData("fixed_interval", "0", "row fixed_interval: fixed_interval is 0, and must be 0.005 at least")]
    [InlineData("mainline_area_star_count", "4", "is 4, and must be 0 to 3")]
    [InlineData("max_nobility", "35", "is 35, which table nobility lacks")]
    [InlineData("world_boss_every_hours", "48", "is 48, and must be 1 to 24")]
    [InlineData("union_mine_sugar", "[90, 70, 50, 35, 20]", "union_mine_levels has 4 members, and union_mine_sugar 5")]
    [InlineData("rank_arena_time", "[8]", "rank_arena_time has 1 members, and must have 2")]
    [InlineData("rename_need_diamond", "-1", "is -1, and must be 0 at least")]
    [InlineData("friend_brokerage_daily_count", "\"\"", "is \"\", no number")]
    [InlineData("union_mine_sugar", "[90, 70, 50]", "")]
    [InlineData("task_reset_time", "0", "")]
    [InlineData("resource_max_level_diff", "0", "")]
    public void So_is_a_single_value(string name, string value, string fault)
    {
        // In misc a row is the bare value itself and has no columns, so the whole row is replaced
        // through WithRows instead of one cell through FaultsWith.
        string faults = FaultsOf(OtherContent.WithRows(_folder, "misc", name, misc => misc[name] = Value(value)));
        // The two ways are needed because every string contains the empty one: Contains alone
        // would pass whatever faults were found.
        if (fault.Length > 0) Assert.Contains(fault, faults);
        else Assert.Empty(faults);
    }

    /// <summary>
    /// In jackpot the added row 5 is the sixth, one more than there are places. In signin the row
    /// after 2124_12 has to be 2125_1, so 2125_2 leaves a gap and stands where another month
    /// belongs.
    /// </summary>
    [Theory]
    [InlineData("jackpot", "4", "5", "has places for 5 prizes, not for 6")]
    [InlineData("signin", "2124_12", "2125_2", "row 2125_2: stands in the place of 2125_1")]
    public void So_is_a_row_too_many(string table, string last, string more, string fault) =>
        Assert.Contains(fault, FaultsOf(OtherContent.WithRows(_folder, table, last, rows =>
        {
            rows[more] = rows.GetSubJsonTree(last)!.Clone();
            // The clone still carries the id of the row it came from. Where the table has such a
            // column it is set to the new key, so that the fault found is the surplus row and not
            // a wrong id.
            if (rows.HaveProperty($"{more}.id")) rows.GetSubJsonTree(more)!["id"] = more;
        })));

    /// <summary>A mistyped thing would take the gift from everybody, and a misspelt setting his friends or the way in.</summary>
    [Theory]
    [InlineData("server/redeem.json", "\"5021\"", "\"502l\"", "server/redeem.json line 2, row HELLO-NINEPENNY: item_list names 502l, which table item lacks")]
    [InlineData("server/redeem.json", "\"5021\", \"2\"", "\"5021\"", "server/redeem.json line 2, row HELLO-NINEPENNY: item_list is no list of id, count")]
    [InlineData("server/redeem.json", "\"stamina\"", "\"stanima\"", "server/redeem.json line 4, row SOUP-FOR-ALL: has a column stanima")]
    [InlineData("server/redeem.json", "ONE-MORE-CHAIR", "V2.0", "server/redeem.json line 3, row V2.0: nobody can redeem a code with a dot")]
    [InlineData("server/redeem.json", "ONE-MORE-CHAIR", "SOUP ", "server/redeem.json line 3, row SOUP : nobody can redeem a code with a dot in it or a blank around it")]
    [InlineData("server/redeem.json", "ONE-MORE-CHAIR", "SOUP-FOR-ALL", "server/redeem.json line 4: SOUP-FOR-ALL is there twice")]
    [InlineData("server/features/heroes.json", "\"100\"", "\"1oo\"", "heroes names 1oo, which table object lacks")]
    [InlineData("server/features/items.json", "\"20\"", "\"many\"", "items is no list of id, count")]
    [InlineData("server/features/player.json", "\"seconds\": 360", "\"seconds\": 0", "regrows - seconds is 0, and must be 1 at least")]
    [InlineData("server/features/arena.json", "\"nobility\": 3", "\"nobility\": \"three\"", "server/features/arena.json line 4: teams is three, and must be 1 at least")]
    [InlineData("server/features/arena.json", "\"nobility\": 0", "\"nobility\": \"many\"", "server/features/arena.json line 2: record.arena.nobility is many, and players begin with numbers")]
    [InlineData("server/server.json", "\"hide_logo\": true,", "\"hide_logo\": true", "server/server.json line 18: ")]
    [InlineData("server/server.json", "\"hide_logo\": true", "\"hide_logo\": \"yes\"", "server/server.json line 17: hide_logo is \"yes\", no true or false")]
    [InlineData("server/server.json", "\"neighbours\"", "\"neighbors\"", "server/server.json line 19: has a column neighbors")]
    [InlineData("server/server.json", "\"neighbours\": 300", "\"neighbours\": -1", "server/server.json line 19: neighbours is -1, and must be 0 at least")]
    [InlineData("server/server.json", "\"is_open\": true", "\"is_open\": \"yes\"", "server/server.json line 23: nations - is_open is \"yes\", no true or false")]
    [InlineData("server/server.json", "\"nation_id\": \"2\", ", "", "server/server.json line 23: nations - nation_id must be there")]
    [InlineData("server/server.json", "2026-02-01T06:00:00Z", "soon", "server/server.json line 23: nations - open_time is \"soon\", no time")]
    [InlineData("server/server.json", "hearth-lantern", "hearth-lanter", "server/server.json line 2: cipher_key has 31 letters, and must have 32")]
    [InlineData("server/server.json", "\"login_platform\": \"qarvo\"", "\"login_platform\": \"qarvoo\"", "server/server.json line 5: login_platform is qarvoo, and a service other than qarvo needs a channel_key")]
    [InlineData("server/village.json", "\"players\"", "\"player\"", "has a column player, which VillageRow lacks")]
    [InlineData("server/redeem.json", "\"2\"]},", "\"2\"]}", "server/redeem.json line 3: ")]
    [InlineData("server/features/items.json", "[", "", "server/features/items.json line 2: ")]
    [InlineData("server/village.json", "players", null, "server/village.json: Could not find file")]
    [InlineData("text/start.en.json", "files:\\n{0}\"", "files:\\n{0\"", "start.en.json, s_start_tables: a brace lacks its other half")]
    [InlineData("text/start.en.json", "files:\\n{0}\"", "files:\\n{0}", "start.en.json line 9: ")]
    [InlineData("languages/de.po", "\nmsgid \"", "\nmsgid ", "de.po line ")]
    public void So_is_whatever_else_is_written_for_a_server(string file, string old, string? renewed, string fault)
    {
        string content = OtherContent.With(_folder, file, old, renewed ?? old);
        if (renewed is null) File.Delete(Path.Combine(content, file));
        Assert.Contains(fault, Refusal(content));
    }

    /// <summary>The keeper's own settings and those of the content are looked through together, each time.</summary>
    [Theory]
    [InlineData("\"neighbours\": \"many\"", "own.json line 2: neighbours is \"many\", no number")]
    [InlineData("\"pay_sing_key\": \"a key\"", "own.json line 2: has a column pay_sing_key")]
    [InlineData("\"login_platform\": \"ulmek\"", "own.json line 2: login_platform is ulmek, and a service other than qarvo needs a channel_key")]
    [InlineData("\"login_platform\": \"ulmek\", \"channel_key\": \"a key\"", "")]
    [InlineData("\"nations\": [{\"uid\": \"9\", \"nation_id\": \"9\", \"name\": \"s_nation_1\", \"is_open\": false, \"open_time\": \"2026-01-01T06:00:00Z\"}]", "")]
    public void So_are_the_settings_of_whoever_runs_it(string setting, string fault)
    {
        string file = Path.Combine(_folder, "own.json");
        File.WriteAllText(file, $"{{\n  {setting}\n}}");
        // Start is not used here, because the options need the settings file and what was read
        // from it, and the content stays the default one.
        ServerOptions options = new ServerOptions { DataFolder = Path.Combine(_folder, "data"), PasswordRounds = 10, Neighbours = 0, SettingsFile = file, Configuration = WrittenFile.Read(file, file) };
        if (fault.Length > 0) Assert.Contains(fault, Assert.Throws<CannotStart>(() => GameServer.Start(options)).Message);
        else GameServer.Start(options).Dispose();
    }

    /// <summary>What no rule thinks of is met by somebody who plays with new files beside the first players, and nothing of him stays.</summary>
    [Fact]
    public async Task Somebody_tries_new_files_and_whoever_runs_the_server_reads_what_fails()
    {
        // An empty list in place of the number 0 is a fault that the start itself lets pass. It
        // shows when somebody creates a role, hence userMgr/newRole in the expected line.
        string unsound = OtherContent.With(_folder, "server/features/arena.json", "\"nobility\": 0", "\"nobility\": []");
        string log = Path.Combine(_folder, "data", ServerLog.FileName);
        // Runs twice on the same data folder with the log removed in between. The second start
        // must try the files and report the failure anew, so files that failed do not count as
        // tried.
        for (int time = 0; time < 2; time++)
        {
            using (GameServer server = Start(unsound))
            {
                // The trial goes on while the server is already open, so the test has to wait for
                // the line. The log may not exist yet, which is why that is asked first.
                await Soon.Until(() => File.Exists(log) && File.ReadAllText(log).Contains("features/arena.json was changed last: userMgr/newRole"), "what fails");
                // The role of whoever tries the files must not stay among the people, nor may his
                // failure count among the server's errors.
                Assert.Empty(server.World.Roles.People);
                Assert.Equal(0, server.Errors);
            }
            // Deleted after the server has been disposed, so that it no longer writes to the file
            // and the next round finds a log of its own making.
            File.Delete(log);
        }
        using GameServer sound = Start(null);
        // A missing log proves something only once the trial is over, so AreTried is awaited
        // before looking for the file.
        await Soon.Until(() => sound.World.Files.AreTried, "a rehearsal without a failure");
        Assert.False(File.Exists(log));
    }

    [Fact]
    public void Several_features_may_give_newcomers_something()
    {
        // Adds an items list to a feature by extending the opening brace of its file. The _comment
        // beside it must not be taken for an unknown column.
        GameContent content = GameContent.At(OtherContent.With(_folder, "server/features/bosses.json", "{\n", """{"_comment": "ours", "items": ["5004", "3"],"""));
        Assert.Empty(content.Faults);
        // The lists of the features are joined into one of id and count by turns: the three 5004
        // added here come first, followed by twenty 5020 from elsewhere.
        Assert.Equal(["5004", "3", "5020", "20"], content.Features.Items.Take(4));
    }

    /// <summary>
    /// The same guest is named once as a plain text and once as a list of one, and both forms must
    /// lead to the same draws.
    /// </summary>
    [Theory]
    [InlineData("\"103\"")]
    [InlineData("""["103"]""")]
    public async Task Another_guest_of_the_week_comes_himself_or_sends_his_own_pieces(string guest)
    {
        using GameServer server = Start(OtherContent.WithRow(_folder, "lottery", "4", row => row["box_4"] = Value(guest)));
        using ServerClient client = await ServerClient.InWorld(server);
        Assert.Contains("invite_turtle_monk", client.Record.GetStringList("lottery.shenshi_ids"));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 100_000));
        HashSet<string> brought = [];
        // With consec_ten false a request brings a single drop, which Single relies on. Sixty
        // draws under the fixed seed of Start are enough for all three outcomes to turn up.
        for (int letter = 0; letter < 60; letter++)
            brought.Add((await client.Do("lottery/drop", ("lottery_id", "4"), ("consec_ten", false), ("free", false))).GetSubJsonTreeList("drops").Single().GetString("id"));
        // The set has dropped repeats and keeps no useful order, so it is sorted by character
        // code, which puts digits before letters and makes the comparison exact.
        Assert.Equal(["103", "5040", "invite_turtle_monk"], brought.Order(StringComparer.Ordinal));
    }

    /// <summary>
    /// Wraps the value in an object under the key _ and takes it out again, because JsonTree.Parse
    /// yields a tree and the cases give bare values: 13 becomes {"_":13} and comes back as a
    /// number, [] as an empty list.
    /// </summary>
    private static object? Value(string json) => JsonTree.Parse($$"""{"_":{{json}}}""")!["_"];

    /// <summary>
    /// Reads and checks the content without opening a world, which spares the cases a server. Sound
    /// content gives an empty string, so Assert.Empty works on the result.
    /// </summary>
    private static string FaultsOf(string content) => string.Join('\n', GameContent.At(content).Faults);

    private string FaultsWith(string table, string row, string column, string value) => FaultsOf(OtherContent.WithRow(_folder, table, row, changed => changed[column] = Value(value)));

    /// <summary>
    /// Fails the test if the server does open. Unlike FaultsOf it also meets faults that depend on
    /// the data folder, such as rows that players may have.
    /// </summary>
    private string Refusal(string? content) => Assert.Throws<CannotStart>(() => Start(content)).Message;

    /// <summary>
    /// Keeps the data folder the same for all starts of a test, which the tests about vanished rows
    /// and owed prizes depend on. A given time makes the clock stand there. Without neighbours the
    /// roles are the test's own, and the seed makes draws repeatable.
    /// </summary>
    private GameServer Start(string? content, DateTime? time = null) =>
        GameServer.Start(new ServerOptions { StandsAt = time, ServesTexts = true, ContentFolder = content, DataFolder = Path.Combine(_folder, "data"), PasswordRounds = 10, Neighbours = 0, Testers = ["*"], Seed = 1 });
}
