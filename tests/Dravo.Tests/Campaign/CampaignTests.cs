/*
 * Sends the campaign's requests straight to a server and checks what they change in the player's
 * record, without any screen or battle. Level builds the parameters that the requests share, and
 * Win enters a level and leaves it as won, which is how most tests get ahead. The server's options
 * make everyone a tester, so test/execCmd may be used. Time passes only by shifting the server's
 * clock, and the next sync brings the changes to the client.
 */
using Dravo.Server;

namespace Dravo.Tests.Campaign;

public sealed class CampaignTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 7, Testers = ["*"] })
{
    // The ids are nested: "1101" is cut to area "1" and dungeon "11". Further parameters follow
    // after these three.
    private static (string, object?)[] Level(string id, params (string, object?)[] more) =>
        [("area_id", id[..^3]), ("dungeon_id", id[..^2]), ("level_id", id), .. more];

    // The level must be open and have tries left, or the first request fails. One dead hero costs
    // a star, so 1101 gives two instead of three.
    private static async Task<JsonTree> Win(ServerClient client, string level, int dead = 0)
    {
        await client.Do("/mainline/enter", Level(level));
        return (await client.Do("/mainline/leave", Level(level, ("result", "success"), ("dead_count", dead)))).GetSubJsonTree("rewards")!;
    }

    [Fact]
    public async Task A_won_level_pays_once_and_opens_the_next()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        var (stamina, money) = (client.Record.GetInt("stamina"), client.Record.GetInt("money"));
        Assert.Equal("s_level_not_activate", await client.Try("mainline/enter", Level("1102")));

        JsonTree rewards = await Win(client, "1101", dead: 1);
        Assert.Equal(2, rewards.GetInt("star_level"));
        Assert.Equal(stamina - 6 + 20, client.Record.GetInt("stamina")); // A new level brings 20.
        Assert.Equal(money + 110, client.Record.GetInt("money"));
        Assert.Equal(1, client.Record.GetInt("mainline.areas.1.dungeons.11.levels.1101.pass_count"));
        Assert.Equal(2, client.Record.GetInt("level"));
        Assert.Equal(1, rewards.GetInt("drop_items.kitchen_warrior"));
        Assert.True(rewards.GetBool($"level_up_heros.{client.Record.GetSubJsonTree("hero")!.GetKeys()[0]}"));

        // Left a second time without having been entered again: the server calls it a repeat and
        // pays nothing.
        JsonTree again = await client.Do("mainline/leave", Level("1101", ("result", "success")));
        Assert.True(again.GetBool("repeat_request"));
        Assert.Equal(money + 110, client.Record.GetInt("money"));

        await Win(client, "1102");
        Assert.Contains(client.Record.GetSubJsonTree("hero")!.Values, hero => ((JsonTree)hero!).GetString("id") == "135");
    }

    [Fact]
    public async Task Who_is_met_again_brings_pieces_of_his_invitation()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "activateAllHeros"));
        await Win(client, "1101");
        // All heroes are there already, so the one whom 1102 would bring comes as six pieces
        // instead.
        Assert.Equal(6, (await Win(client, "1102")).GetInt("drop_items.invite_cat_thief_f"));
    }

    [Fact]
    public async Task A_lost_or_abandoned_fight_costs_one_stamina()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        var stamina = client.Record.GetInt("stamina");
        await client.Do("mainline/enter", Level("1101"));
        Assert.Equal(stamina - 6, client.Record.GetInt("stamina"));
        await client.Do("mainline/leave", Level("1101", ("result", "fail")));
        // Entering takes 6 and a defeat gives 5 back, so 1 is lost.
        Assert.Equal(stamina - 1, client.Record.GetInt("stamina"));

        await client.Do("mainline/enter", Level("1101"));
        // Coming into the world anew while a fight is open counts as giving it up, which costs one
        // more: 2 in all.
        await client.Enter();
        Assert.Equal(stamina - 2, client.Record.GetInt("stamina"));
        Assert.False(client.Record.GetBool("mainline.areas.1.dungeons.11.levels.1101.pass"));
    }

    [Fact]
    public async Task Boss_tries_run_out_are_bought_back_and_return_in_the_morning()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        for (var level = 1101; level <= 1108; level++) await Win(client, $"{level}");
        // With the win in the loop these make three, and the tries are used up for fights and
        // sweeps alike.
        await Win(client, "1108");
        await Win(client, "1108");
        foreach (var request in new[] { "mainline/enter", "mainline/sweepsLevel" })
            Assert.Equal("s_mainline_not_enough_times", await client.Try(request, Level("1108")));

        var diamonds = client.Record.GetInt("diamond");
        await client.Do("mainline/resetBossLevelTimes", Level("1108", ("type", "boss")));
        Assert.Equal(diamonds - 10, client.Record.GetInt("diamond"));
        await Win(client, "1108");

        await client.Do("mainline/openAreaStarBox", ("area_id", "1"), ("box_index", "1"));
        // The tries cost 10 and the box brings 20, so the player ends 10 above where he began.
        Assert.Equal(diamonds - 10 + 20, client.Record.GetInt("diamond"));
        Assert.Equal("s_area_box_had_opened", await client.Try("mainline/openAreaStarBox", ("area_id", "1"), ("box_index", "1")));
        Assert.Equal("s_error_input", await client.Try("mainline/openAreaStarBox", ("area_id", "1"), ("box_index", "2")));

        _server.Clock.Shift = TimeSpan.FromDays(1);
        await client.Do("sync/slowSync");
        // The new day clears both the tries that were used and the count of those bought.
        Assert.Equal(0, client.Record.GetInt("mainline.areas.1.dungeons.11.levels.1108.cur_times"));
        Assert.Equal(0, client.Record.GetInt("mainline.areas.1.dungeons.11.levels.1108.reset_times"));
    }

    [Fact]
    public async Task Sweeps_need_three_stars_and_take_tickets_before_diamonds()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await Win(client, "1101", dead: 1);
        Assert.Equal("s_sweep_needs_three_stars", await client.Try("mainline/sweepsLevel", Level("1101", ("multi", false))));
        // Won again without a loss, the level gets its third star, and the sweep that was just
        // refused is allowed.
        await Win(client, "1101");
        JsonTree sweep = await client.Do("mainline/sweepsLevel", Level("1101", ("multi", true)));
        Assert.Equal(10, sweep.GetSubJsonTree("rewards")!.Count);
        // Ten sweeps bring 36, so one is worth 3.6.
        Assert.Equal(36, sweep.GetInt("extra_items.5004"));
        Assert.Equal(10, CountItem(client, "5020"));

        var diamonds = client.Record.GetInt("diamond");
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "EXP"), ("count", 100_000));
        await client.Do("mainline/sweepsLevel", Level("1101", ("multi", true)));
        // The second ten use up the last ten tickets and no diamonds. Only the single sweep after
        // them, with no ticket left, costs a diamond.
        Assert.Equal((0, diamonds), (CountItem(client, "5020"), client.Record.GetInt("diamond")));
        await client.Do("mainline/sweepsLevel", Level("1101", ("multi", false)));
        Assert.Equal(diamonds - 1, client.Record.GetInt("diamond"));
        // Single ones bring as much as ten at once: what is left of an apple isn't lost.
        int apples = 0;
        for (int sweeps = 0; sweeps < 5; sweeps++) apples += (await client.Do("mainline/sweepsLevel", Level("1101", ("multi", false)))).GetInt("extra_items.5004");
        // Five times 3.6 is 18. If each sweep dropped its fraction, there would be only 15.
        Assert.Equal(18, apples);

        // Each morning brings what the list of ranks promises.
        _server.Clock.Shift = TimeSpan.FromDays(1);
        await client.Do("sync/slowSync");
        Assert.Equal(60, CountItem(client, "5020"));
    }

    [Fact]
    public async Task The_tester_console_is_closed_to_players()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10 });
        using ServerClient client = await ServerClient.InWorld(server);
        // This server is started without a list of testers, unlike the one the other tests share,
        // so the same command is refused.
        Assert.Equal("s_no_right", await client.Try("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 100)));
        Assert.Equal(300, client.Record.GetInt("diamond"));
    }

    // Adds up all entries with this id, since one kind of item may lie in several; without any the
    // sum is 0.
    private static int CountItem(ServerClient client, string id) =>
        client.Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>().Where(item => item.GetString("id") == id).Sum(item => item.GetInt("count"));
}
