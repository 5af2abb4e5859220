using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>What a client sends is never believed: whatever is not its player's due is refused and changes nothing.</summary>
public sealed class RefusedRequestTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"] })
{
    private const string Input = "s_error_input";
    private const string Closed = "s_level_not_activate";
    private const string TooFew = "s_error_no_enough_items";

    private static (string, object?)[] Level(string id, params (string, object?)[] more) =>
        [("area_id", id.Length > 1 ? id[..1] : id), ("dungeon_id", id.Length > 2 ? id[..2] : id), ("level_id", id), .. more];

    private static (string, object?)[] Box(string area, object box) => [("area_id", area), ("box_index", box)];

    private static (string, object?)[] Meal(string hero, string item, object count) =>
        [("hero_uid", hero), ("hero_use_info", Trees.Of((item, Trees.Of(("itemAdd", count)))))];

    private static (string, object?)[] Item(string id, object count) => [("item_id", id), ("count", count)];

    private static (string, object?)[] Skill(string hero, string skill, object times) => [("hero_uid", hero), ("skill_id", skill), ("times", times)];

    /// <summary>The requests of a new player whose only hero besides himself has that uid. Every line is one way to cheat.</summary>
    private static (string Path, (string, object?)[] Body, string Expected)[] Requests(string hero) =>
    [
        ("mainline/enter", Level("1102"), Closed),
        ("mainline/enter", Level("2101"), Closed),
        ("mainline/enter", Level("9999"), Closed),
        ("mainline/enter", Level(""), Closed),
        ("mainline/enter", Level("1101.drop_item_ids"), Closed),
        ("mainline/sweepsLevel", Level("1102", ("multi", false)), Closed),
        ("mainline/sweepsLevel", Level("1101", ("multi", true)), "s_sweep_needs_three_stars"),
        ("mainline/resetBossLevelTimes", Level("1108"), Closed),
        ("mainline/resetBossLevelTimes", Level("1101"), Input),
        ("mainline/openAreaStarBox", Box("1", "1"), "s_can_not_open_area_box"),
        ("mainline/openAreaStarBox", Box("1", "0"), Input),
        ("mainline/openAreaStarBox", Box("1", "-1"), Input),
        ("mainline/openAreaStarBox", Box("1", "4000000000"), Input),
        ("mainline/openAreaStarBox", Box("nowhere", "1"), Input),
        ("hero/activate", [("id", "101")], TooFew),
        ("hero/activate", [("id", "100")], Input),
        ("hero/activate", [("id", "landmine")], Input),
        ("hero/activate", [("id", "101.skill.1011")], Input),
        ("hero/rename_hero", [("hero_uid", "somebody"), ("name2", "Fen")], Input),
        ("hero/rename_hero", [("hero_uid", hero + ".skill"), ("name2", "Fen")], Input),
        ("memory/activate", [("hero_uid", hero), ("memory_id", "5")], Input),
        ("memory/activate", [("hero_uid", "somebody"), ("memory_id", "2")], Input),
        ("skill/upgradeSkill", Skill(hero, "1001", 0), Input),
        ("skill/upgradeSkill", Skill(hero, "1001", -1), Input),
        ("skill/upgradeSkill", Skill(hero, "1001", 1_000_000), Input),
        ("skill/upgradeSkill", Skill(hero, "1011", 1), "s_error_skill_cannot_use"),
        ("item/useExpItems", Meal(hero, "5004", 1), TooFew),
        ("item/useExpItems", Meal(hero, "5004", int.MaxValue), TooFew),
        ("item/useExpItems", Meal(hero, "5004", -5), Input),
        ("item/useExpItems", Meal(hero, "5020", 1), Input),
        ("item/useExpItems", Meal("somebody", "5004", 1), Input),
        ("item/saleItem", Item("5004", 1), TooFew),
        ("item/saleItem", Item("5004", int.MaxValue), TooFew),
        ("item/saleItem", Item("5004", 0), "s_item_can_not_zero"),
        ("item/saleItem", Item("invite_bear_warden", 1), Input),
        ("item/openRandomBox", Item("chest_wood", 1), TooFew),
        ("item/openRandomBox", Item("chest_wood", -3), "s_item_can_not_zero"),
        ("item/openRandomBox", Item("5020", 1), Input),
        ("item/openRewardBox", [("item_id", "chest_gem"), ("select_id", "GATK3")], TooFew),
        ("item/compound", [("item_id", "5004")], "s_not_enough_items"),
        ("item/useActorExpMultiItem", [("item_id", "5020")], Input),
        ("avatar/activate_pp", [("pp_id", "nobody")], Input),
        ("formation/updateFormation", [("no", 7), ("name", "Late"), ("team", new JsonTree())], "s_edit_team_count"),
        ("guide/setFinishFlag", [("type_id", "")], Input),
        ("vip/buySkillPoints", [], "s_skill_points_full"),
    ];

    [Fact]
    public async Task Nobody_gets_what_is_not_his_due()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        var hero = client.Record.GetSubJsonTree("hero")!.First(hero => ((JsonTree)hero.Value!).GetString("id") == "100").Key;
        await client.Do("vip/buySkillPoints");
        var before = await Data(client);
        List<string> wrong = new List<string>();
        foreach (var (path, body, expected) in Requests(hero))
        {
            var answer = await client.Try(path, body);
            if (answer != expected) wrong.Add($"{path} {Trees.Of(body)}: {answer}, not {expected}");
            if (await Data(client) is var now && now != before) wrong.Add($"{path} {Trees.Of(body)} has changed the record");
        }
        Assert.Empty(wrong);
    }

    /// <summary>A lost answer makes the client ask again. It must get what it got before, and no more.</summary>
    [Fact]
    public async Task What_is_asked_for_again_is_given_once()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        foreach (var (id, count) in new[] { ("5019", 5000), ("EXP", 2000), ("5004", 9), ("chest_wood", 9), ("5060", 9), ("invite_shield_maiden_f", 80) })
            await client.Do("test/execCmd", ("name", "addItem"), ("id", id), ("count", count));
        var hero = client.Record.GetSubJsonTree("hero")!.First(hero => ((JsonTree)hero.Value!).GetString("id") == "100").Key;
        (string, (string, object?)[])[] requests =
        [
            ("mainline/enter", Level("1101")),
            ("mainline/leave", Level("1101", ("result", "success"), ("dead_count", 0))),
            ("mainline/sweepsLevel", Level("1101", ("multi", false))),
            ("mainline/resetCommonLevelTimes", Level("1101")),
            ("vip/buyStamina", []),
            ("vip/buyMoney", []),
            ("hero/activate", [("id", "101")]),
            ("memory/activate", [("hero_uid", hero), ("memory_id", "2")]),
            ("item/useExpItems", Meal(hero, "5004", 2)),
            ("item/saleItem", Item("5060", 2)),
            ("item/openRandomBox", Item("chest_wood", 2)),
        ];
        foreach (var (path, body) in requests)
        {
            var message = ServerClient.NewMessage();
            JsonTree first = await client.Ask(path, message, body);
            Assert.Equal("ok", first.GetString("errorCode"));
            var after = await Data(client);
            JsonTree second = await client.Ask(path, message, body);
            Assert.Equal((path, first.GetJson("body"), after), (path, second.GetJson("body"), await Data(client)));
        }
    }

    private static async Task<string> Data(ServerClient client) => (await client.Do("sync/syncActorData")).GetJson("actor_data");
}
