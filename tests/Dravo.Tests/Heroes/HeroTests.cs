/*
 * Plays hero, formation, stamina and bag requests against a test server and compares the client's
 * record with exact numbers. Each test logs a fresh client into the world, sets the scene with
 * test commands, then sends requests: Do for those that should succeed, Try for those whose result
 * code is compared. Steps within a test build on each other, since levels, money and bag carry
 * over from one request to the next. Time passes only by setting the shift of the server's clock,
 * which counts from the present and not from the last shift.
 */
using Dravo.Server;

namespace Dravo.Tests.Heroes;

[TakesLong]
public sealed class HeroTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"] })
{
    // Heroes are stored under their uid, while tests know them by id, so this searches the values
    // and returns the key. It throws if the player has no hero with that id.
    private static string Uid(ServerClient client, string id) =>
        client.Record.GetSubJsonTree("hero")!.First(hero => ((JsonTree)hero.Value!).GetString("id") == id).Key;

    // The uid is a key with an empty tree as its value: {"heroes": {uid: {}}}.
    private static JsonTree Team(string hero) => Trees.Of(("heroes", Trees.Of((hero, new JsonTree()))));

    private static Task Give(ServerClient client, string id, int count) =>
        client.Do("test/execCmd", ("name", "addItem"), ("id", id), ("count", count));

    [Fact]
    public async Task Meals_raise_a_hero_as_far_as_his_player()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        var hero = Uid(client, "100");
        // These 315 points set the ceiling that the hero runs into: he ends at level 4 below.
        await Give(client, "EXP", 60 + 105 + 150);
        await Give(client, "5005", 10);
        var power = client.Record.GetInt("t_cp");
        // Ten are offered, but one is enough to reach the ceiling. Nine must stay in the bag, so
        // only what was really eaten may be charged.
        await client.Do("/item/useExpItems", ("hero_uid", hero), ("hero_use_info", Trees.Of(("5005", Trees.Of(("itemAdd", 10))))));
        Assert.Equal(9, client.Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>().Single(static item => item.GetString("id") == "5005").GetInt("count")); // he has had enough
        Assert.Equal(4, client.Record.GetInt($"hero.{hero}.level"));
        Assert.True(client.Record.GetInt("t_cp") > power);
        // This request turns the shape round: the item stands outside and hero_use_info maps the
        // hero's uid to a count, where useExpItems maps the item to its itemAdd.
        Assert.Equal("s_error_hero_exp_max", await client.Try("/item/useExpItem", ("item_id", "5005"), ("hero_use_info", Trees.Of((hero, 1)))));
        Assert.Equal("s_error_input", await client.Try("/item/useExpItem", ("item_id", "5005"), ("hero_use_info", Trees.Of((hero, -1)))));
        Assert.Equal("s_error_input", await client.Try("/item/useExpItem", ("item_id", "5001"), ("hero_use_info", Trees.Of((hero, 1)))));
        // Nothing comes after the last level.
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 100));
        Assert.Equal(100, client.Record.GetInt($"hero.{hero}.level"));
        Assert.Equal("s_error_hero_exp_max", await client.Try("/item/useExpItem", ("item_id", "5005"), ("hero_use_info", Trees.Of((hero, 1)))));
    }

    [Fact]
    public async Task Quality_stars_and_skills_rise_step_by_step_for_their_price()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        var hero = Uid(client, "100");
        // Memory 3 is refused while 2 has not been activated, so they cannot be skipped.
        Assert.Equal("s_error_input", await client.Try("memory/activate", ("hero_uid", hero), ("memory_id", "3")));
        await client.Do("memory/activate", ("hero_uid", hero), ("memory_id", "2"));
        Assert.Equal((2, 1900), (client.Record.GetInt($"hero.{hero}.quality"), client.Record.GetInt("money")));

        // Two different refusals: skill 1001 is in use but wants a higher hero level, while 1003
        // is not usable at all until the hero reaches level 15 below.
        Assert.Equal("s_skill_needs_hero_level", await client.Try("skill/upgradeSkill", ("hero_uid", hero), ("skill_id", "1001")));
        Assert.Equal("s_error_skill_cannot_use", await client.Try("skill/upgradeSkill", ("hero_uid", hero), ("skill_id", "1003")));
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 15));
        Assert.True(client.Record.GetBool($"hero.{hero}.skill.1003.usable"));
        // Three steps at once lead from level 1 to level 4.
        await client.Do("skill/upgradeSkill", ("hero_uid", hero), ("skill_id", "1003"), ("times", 3));
        Assert.Equal(4, client.Record.GetInt($"hero.{hero}.skill.1003.level"));
        await Give(client, "G", 100_000);
        // Nine more steps would lead from level 4 to 13. The request is refused as a whole, not
        // carried out as far as it would go.
        Assert.Equal("s_error_input", await client.Try("skill/upgradeSkill", ("hero_uid", hero), ("skill_id", "1003"), ("times", 9))); // asks for a better hero

        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 24));
        await Give(client, "5040", 50);
        // Read after the change of level, so that the gain measured at the end comes from the star
        // and not from the levels.
        var attack = client.Record.GetFloat($"hero.{hero}.cp.attack");
        JsonTree reply;
        // One breach need not complete a star, so the reply decides when to stop, not a fixed
        // number of tries.
        do reply = await client.Do("awake/breach", ("hero_id", "100"));
        while (!reply.GetBool("upgrade_star"));
        Assert.Equal(2, client.Record.GetInt($"hero.{hero}.awake.star"));
        Assert.True(client.Record.GetFloat($"hero.{hero}.cp.attack") > attack);
    }

    [Fact]
    public async Task Teams_hold_only_owned_heroes_each_of_them_once()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // The cases share one record. The first puts the second hero in place 0, and the other
        // three must be refused without touching that. The campaign's formation takes place 0
        // only, so a team in place 1 is bad input, alone or beside another.
        var (first, second) = (Uid(client, "139"), Uid(client, "100"));
        (JsonTree Formation, string Expected)[] cases =
        [
            (Trees.Of(("0", Team(second))), "ok"),
            (Trees.Of(("0", Team("somebody"))), "s_error_input"),
            (Trees.Of(("0", Team(first)), ("1", Team(second))), "s_error_input"),
            (Trees.Of(("1", Team(first))), "s_error_input"),
        ];
        foreach (var (formation, expected) in cases)
            Assert.Equal(expected, await client.Try("formation/update_mode_formation", ("mode", "mainline"), ("formation", formation)));
        // Still the team of the first case: no refused request has left a trace.
        Assert.Equal($"{{\"{second}\":{{}}}}", client.Record.GetJson("mode_form.mainline.0.heroes"));
        // The tower does take two teams, so this gets past the check of places and fails for the
        // hero who stands in both.
        Assert.Equal("s_error_can_not_use_same_hero", await client.Try("formation/update_mode_formation", ("mode", "babel"),
            ("formation", Trees.Of(("0", Team(first)), ("1", Team(first))))));
    }

    [Fact]
    public async Task The_campaigns_team_climbs_the_tower_until_another_is_chosen_there()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        var (host, bram) = (Uid(client, "139"), Uid(client, "100"));
        // Each row saves a team and names who then stands in the tower. At first nobody does. Once
        // both modes hold host, a change of the campaign to bram takes the tower along. After host
        // is chosen for the tower while the campaign has bram, saving bram for the campaign again
        // leaves host where he is.
        foreach (var (mode, hero, climber) in ((string, string, string)[])[("mainline", host, ""), ("babel", host, host), ("mainline", bram, bram), ("babel", host, host), ("mainline", bram, host)])
        {
            await client.Do("formation/update_mode_formation", ("mode", mode), ("formation", Trees.Of(("0", Team(hero)))));
            // Without a saved tower team there are no keys, and the empty string matches the first
            // row.
            Assert.Equal(climber, string.Concat(client.Record.GetSubJsonTree("mode_form.babel.0.heroes")?.Keys ?? []));
        }
    }

    [Fact]
    public async Task Purchases_get_dearer_and_end_for_the_day()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await Give(client, "5019", 1000);
        // Read after the gift, so that whatever it brings does not count in the differences below.
        var (diamonds, stamina) = (client.Record.GetInt("diamond"), client.Record.GetInt("stamina"));
        for (var i = 0; i < 4; i++) await client.Do("/vip/buyStamina");
        // The price rises after every second purchase: 30, 30, 45 and 45 make 150 diamonds for 4
        // times 120 stamina.
        Assert.Equal((diamonds - 30 - 30 - 45 - 45, stamina + 480), (client.Record.GetInt("diamond"), client.Record.GetInt("stamina")));
        Assert.Equal("s_buy_times_used_up", await client.Try("vip/buyStamina"));
        _server.Clock.Shift = TimeSpan.FromDays(1);
        await client.Do("vip/buyStamina");
        // The count starts again on the new day: 1, not 5.
        Assert.Equal(1, client.Record.GetInt("vip.buy_stamina_times"));
    }

    [Fact]
    public async Task Stamina_grows_back_one_step_at_a_time()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        var full = client.Record.GetInt("property_cd.stamina.max_value");
        Assert.Equal(full, client.Record.GetInt("stamina"));
        await client.Do("mainline/enter", ("level_id", "1101"));
        Assert.False(client.Record.GetBool("property_cd.stamina.full_state"));
        // 820 seconds hold two full steps of 360 and 100 seconds left over. Four points are still
        // missing after two came back, so entering the level cost 6.
        _server.Clock.Shift = TimeSpan.FromSeconds(2 * 360 + 100);
        await client.Do("property_cd/sync");
        Assert.Equal(full - 4, client.Record.GetInt("stamina"));
        // Only 270 seconds after the last sync, which is less than a step. The third point comes
        // because the 100 seconds left over then still count: 1090 seconds hold three steps.
        _server.Clock.Shift = TimeSpan.FromSeconds(3 * 360 + 10);
        await client.Do("property_cd/sync");
        Assert.Equal(full - 3, client.Record.GetInt("stamina"));
        // Five hours are 50 steps, far more than the three points that are missing, so growth has
        // to stop at the maximum.
        _server.Clock.Shift = TimeSpan.FromHours(5);
        await client.Do("vip/buyStamina"); // Comes on top of what has grown back by then.
        Assert.Equal(full + 120, client.Record.GetInt("stamina"));
        // A sync must not cut what was bought down to the maximum, and counts anything above it as
        // full.
        await client.Do("property_cd/sync");
        Assert.Equal((full + 120, true), (client.Record.GetInt("stamina"), client.Record.GetBool("property_cd.stamina.full_state")));
    }

    [Fact]
    public async Task Boxes_give_what_is_in_them_and_chests_only_what_they_offer()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await Give(client, "chest_wood", 3);
        await Give(client, "chest_gem", 1);
        // Chests may hold the same thing, which is told once.
        Assert.InRange((await client.Do("/item/openRandomBox", ("item_id", "chest_wood"), ("count", 3))).GetStringList("item_list").Count, 2, 6);
        Assert.Equal("s_error_no_enough_items", await client.Try("/item/openRandomBox", ("item_id", "chest_wood"), ("count", 1)));
        // The chest does not offer 5070. The refusal must not use up the chest either, because the
        // next request opens the only one there is.
        Assert.Equal("s_error_input", await client.Try("item/openRewardBox", ("item_id", "chest_gem"), ("select_id", "5070")));
        await client.Do("item/openRewardBox", ("item_id", "chest_gem"), ("select_id", "GATK3"));
        Assert.Equal("s_error_no_enough_items", await client.Try("item/openRewardBox", ("item_id", "chest_gem"), ("select_id", "GATK3")));

        var money = client.Record.GetInt("money");
        await Give(client, "5060", 2);
        await client.Do("item/saleItem", ("item_id", "5060"), ("count", 2));
        // Two pieces at 2000 each.
        Assert.Equal(money + 4000, client.Record.GetInt("money"));
        Assert.Equal("s_item_can_not_zero", await client.Try("item/saleItem", ("item_id", "5060"), ("count", -1)));
        // Nobody can count what they would bring.
        for (int i = 0; i < 2; i++) await Give(client, "5060", 1_000_000);
        // At 2000 apiece this would come to 4,000,000,000, more than an int can hold
        // (2,147,483,647). The sale must be refused rather than wrap round to a wrong sum.
        Assert.Equal("s_error_input", await client.Try("item/saleItem", ("item_id", "5060"), ("count", 2_000_000)));
    }

    [Fact]
    public async Task Advice_is_kept_when_nothing_is_left_to_learn()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await Give(client, "advice_page", 2);
        await client.Do("item/useActorExpMultiItem", ("item_id", "advice_page"));
        // Enough to pass the last level, yet still below the largest int. The first page worked
        // because there was something left to learn; the second must be refused.
        await Give(client, "EXP", 2_000_000_000);
        Assert.Equal("s_nothing_left_to_learn", await client.Try("item/useActorExpMultiItem", ("item_id", "advice_page")));
    }
}
