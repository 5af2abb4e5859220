using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>Whoever runs a server has changed its tables.</summary>
public sealed class OtherTablesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_world_stays_closed_until_its_tables_are_sound()
    {
        Start(null).Dispose();
        string unsound = OtherContent.WithRow(_folder, "levels", "1101", static level => level["spawn_id"] = "nobody");
        for (int time = 0; time < 2; time++)
            Assert.EndsWith(":\ntables/levels/levels.json, row 1101: spawn_id names nobody, which table spawn lacks", Refusal(unsound));
        Start(null).Dispose();
    }

    [Fact]
    public void A_file_that_nobody_can_read_is_named_in_a_sentence() =>
        Assert.Contains("tables/vip/vip.json line ", Refusal(OtherContent.With(_folder, "tables/vip/vip.json", "\"0\": {", "\"0\" {")));

    /// <summary>No list of the game's own has it, but players of this world may.</summary>
    [Fact]
    public void What_only_this_server_ever_had_stays_in_its_tables()
    {
        Start(OtherContent.WithRows(_folder, "item", "5040", static rows =>
        {
            JsonTree spoon = rows.GetSubJsonTree("5040")!.Clone();
            spoon["id"] = "golden_spoon";
            rows["golden_spoon"] = spoon;
        })).Dispose();
        Assert.Contains("tables/item, row golden_spoon: is gone, and players may have it", Refusal(null));
    }

    [Theory]
    [InlineData("item_group", "spare_shelf", "items", """["chest_gold", "1", "1"]""", "sells chest_gold, which has no row in table worth")]
    [InlineData("vip", "1", "package_item_list", """["chest_gold", "1"]""", "sells chest_gold, which has no row in table worth")]
    [InlineData("item_group", "pot_0", "items", """["chest_gold", "1", "1"]""", "is the whole Lucky Pot, which holds nothing but 5019")]
    [InlineData("lottery", "4", "box_4", "\"nobody\"", "box_4 has a chance, and names neither heroes nor a row of item_group")]
    [InlineData("lottery", "4", "box_chance", "[0, 0, 0, 0, 520, 400]", "has no heroes to draw")]
    [InlineData("lottery", "2", "need_diamond", "90", "need_currency is 120, another price")]
    [InlineData("shop", "goblin", "ig_currency", "[1]", "ig_currency names no currency for its last shelf")]
    [InlineData("activity", "hosts", "mail_reward", "{}", "gives 1, which neither its mail_reward")]
    [InlineData("endless_level", "1", "monster", """["1", "2"]""", "has 2 waves, and table endless_monster 60")]
    public void What_players_could_not_go_on_with_is_told(string table, string row, string column, string value, string fault) =>
        Assert.Contains(fault, Refusal(OtherContent.WithRow(_folder, table, row, changed => changed[column] = JsonTree.Parse($$"""{"_":{{value}}}""")!["_"])));

    [Theory]
    [InlineData("fixed_interval", "0", "row fixed_interval: must be 0.005 seconds at least")]
    [InlineData("mainline_area_star_count", "4", "an area has places for 3 boxes")]
    [InlineData("max_nobility", "35", "is 35, which table nobility lacks")]
    public void So_is_a_single_value(string name, string value, string fault) =>
        Assert.Contains(fault, Refusal(OtherContent.WithRows(_folder, "misc", name, misc => misc[name] = JsonTree.Parse($$"""{"_":{{value}}}""")!["_"])));

    [Theory]
    [InlineData("jackpot", "4", "5", "has places for 5 prizes, not for 6")]
    public void So_is_a_row_too_many(string table, string last, string more, string fault) =>
        Assert.Contains(fault, Refusal(OtherContent.WithRows(_folder, table, last, rows =>
        {
            rows[more] = rows.GetSubJsonTree(last)!.Clone();
            rows.GetSubJsonTree(more)!["id"] = more;
        })));

    [Theory]
    [InlineData("\"103\"")]
    [InlineData("""["103"]""")]
    public async Task Another_guest_of_the_week_comes_himself_or_sends_his_own_pieces(string guest)
    {
        using GameServer server = Start(OtherContent.WithRow(_folder, "lottery", "4", row => row["box_4"] = JsonTree.Parse($$"""{"_":{{guest}}}""")!["_"]));
        using ServerClient client = await ServerClient.InWorld(server);
        Assert.Contains("invite_turtle_monk", client.Record.GetStringList("lottery.shenshi_ids"));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 100_000));
        HashSet<string> brought = [];
        for (int letter = 0; letter < 60; letter++)
            brought.Add((await client.Do("lottery/drop", ("lottery_id", "4"), ("consec_ten", false), ("free", false))).GetSubJsonTreeList("drops").Single().GetString("id"));
        Assert.Equal(["103", "5040", "invite_turtle_monk"], brought.Order(StringComparer.Ordinal));
    }

    private string Refusal(string? content) => Assert.Throws<CannotStart>(() => Start(content)).Message;

    private GameServer Start(string? content) =>
        GameServer.Start(new ServerOptions { ContentFolder = content, DataFolder = Path.Combine(_folder, "data"), PasswordRounds = 10, Neighbours = 0, Testers = ["*"], Seed = 1 });
}
