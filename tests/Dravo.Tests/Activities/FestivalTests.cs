/*
 * Goes through the festivals and contests of the year on a running server: draws in the tent,
 * slogans on other screens, prizes for steps and places, guild gifts and swaps. A test first sets
 * the date with GoTo, then makes a player with Player, lets him act, and moves the date on to see
 * what ends or is paid. Info asks for the state of one activity, Letters for the mail. The clock
 * belongs to the server, so moving it moves the time for each client in the test.
 */
using Dravo.Server;

namespace Dravo.Tests.Activities;

public sealed class FestivalTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 3, Testers = ["*"] })
{
    // Sets the clock to an hour of a date in the coming year. StartOf gives the moment at which
    // the game's day begins, so its hour is taken off again: if days began at 5, the default of 12
    // would add 7 hours.
    private void GoTo(int month, int day, int hour = 12)
    {
        // Lets the clock run freely first, so that LocalNow is the real date. Otherwise a second
        // GoTo in the same test would count from the year set before and land one year further on.
        _server.Clock.StandsAt = null;
        int year = _server.Clock.LocalNow.Year + 1;
        _server.Clock.StandsAt = _server.Clock.StartOf((int)(new DateTime(year, month, day).Ticks / TimeSpan.TicksPerDay)).AddHours(hour - GameDay.StartHour);
    }

    // Call it after GoTo, so that the player enters the world on the day that the test is about.
    private async Task<ServerClient> Player(int level = 30, string name = "Rowan")
    {
        ServerClient client = await ServerClient.InWorld(_server, name);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", level));
        return client;
    }

    private static Task<JsonTree> Info(ServerClient client, string id) => client.Do("activity/getActivityShowInfo", ("id", id));

    // Reads the letters without taking them, so they are still there at the next look. That is why
    // the tests can ask whether a letter came just once.
    private static async Task<List<JsonTree>> Letters(ServerClient client) => (await client.Do("mail/getMails")).GetSubJsonTreeList("mails");

    [Fact]
    public async Task Free_draws_come_first_ten_cost_ten_and_the_guest_grows()
    {
        GoTo(3, 9);
        using ServerClient client = await Player();
        JsonTree tent = await Info(client, "tent_3");
        (int price, int money, int eaten) = (tent.GetInt("lottery_cost_1"), client.Record.GetInt("money"), tent.GetInt("entity.exp"));
        // The first kind of draw is free three times, the second once. A rank of -1 means no place
        // yet.
        Assert.Equal((3, 1, -1), (tent.GetInt("free_times_1"), tent.GetInt("free_times_2"), tent.GetInt("rank_no")));
        for (int n = 0; n < 3; n++) Assert.Single((await client.Do("/activity/doActLottery", ("activity_id", "tent_3"), ("type", "1"), ("times", 1))).GetSubJsonTreeList("drops"));
        Assert.Equal(money, client.Record.GetInt("money"));
        // The fourth draw of the day is the first that costs the price.
        await client.Do("/activity/doActLottery", ("activity_id", "tent_3"), ("type", "1"), ("times", 1));
        Assert.Equal(money - price, client.Record.GetInt("money"));
        // Exactly the price of ten single draws. Afterwards the money must be back at money -
        // price, so ten at once are neither cheaper nor dearer.
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "G"), ("count", 10 * price));
        JsonTree ten = await client.Do("/activity/doActLottery", ("activity_id", "tent_3"), ("type", "1"), ("times", 10));
        Assert.Equal((10, 100, money - price), (ten.GetSubJsonTreeList("drops").Count, ten.GetInt("add_exp"), client.Record.GetInt("money")));
        tent = ten.GetSubJsonTree("activity")!;
        // 3 free, 1 paid and 10 at once make 14 draws. At 10 points each that is 140, for the
        // score as well as for the guest.
        Assert.Equal((0, 14, 140, eaten + 140), (tent.GetInt("free_times_1"), tent.GetInt("lottery_times_1"), tent.GetInt("score"), tent.GetInt("entity.exp")));
        _server.Clock.StandsAt = _server.Clock.StandsAt!.Value.AddDays(1);
        Assert.Equal(3, (await Info(client, "tent_3")).GetInt("free_times_1"));
    }

    /// <summary>Shops, invitations and the March say what is on, and what they say of a price or a gift is true.</summary>
    [Fact]
    public async Task Other_screens_know_the_festival_while_it_is_on()
    {
        GoTo(2, 6);
        using ServerClient client = await Player();
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 5000));
        Assert.Equal("s_act_pockets_desc", client.Record.GetString("slogan.blood_battle_reward_tip"));
        GoTo(12, 10);
        // The slogans stand in the player's record, so he has to sync after the clock has moved
        // before they can be compared.
        await client.Do("sync/slowSync");
        Assert.Equal((0.9f, "s_act_custom_12_desc", "s_act_festival_12"),
            (client.Record.GetFloat("slogan.diamond_lottery_discount"), client.Record.GetString("slogan.shop_tip"), client.Record.GetString("slogan.d_lottery_get_sc")));
        // One tenth off: 1080 * 0.9 = 972. The same draw also brings 9 points for the tent.
        Assert.Equal((972, 9), await PriceAndPoints());
        GoTo(12, 16);
        await client.Do("sync/slowSync");
        // When the festival is over the slogans are gone, and with them the lower price and the
        // points.
        Assert.Empty(client.Record.GetSubJsonTree("slogan")!.Keys);
        Assert.Equal((1080, 0), await PriceAndPoints());

        // Makes ten draws in the shop's lottery and gives back the diamonds paid and the points
        // won in the December tent. Both are differences, so what the player had before doesn't
        // matter.
        async Task<(int, int)> PriceAndPoints()
        {
            (int diamonds, int points) = (client.Record.GetInt("diamond"), (await Info(client, "tent_12")).GetInt("score"));
            await client.Do("lottery/drop", ("lottery_id", "2"), ("consec_ten", true));
            return (diamonds - client.Record.GetInt("diamond"), (await Info(client, "tent_12")).GetInt("score") - points);
        }
    }

    /// <summary>Whoever is ahead gets his letter when all is over, once, also when nobody was there for a month.</summary>
    [Theory, InlineData(0), InlineData(40), InlineData(400)]
    public async Task Places_are_paid_once_however_long_everybody_was_away(int daysAway)
    {
        GoTo(3, 14);
        using ServerClient client = await Player(50);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 3000));
        // Ten times ten draws of the second kind give a score of 6000, which is 60 for each. After
        // these hundred, a single further draw is refused.
        for (int n = 0; n < 10; n++) await client.Do("/activity/doActLottery", ("activity_id", "tent_3"), ("type", "2"), ("times", 10));
        JsonTree tent = await Info(client, "tent_3");
        // Places count from 0, so 0 is the first.
        Assert.Equal((0, 6000), (tent.GetInt("rank_no"), tent.GetInt("score")));
        Assert.Equal("s_festival_drawn_out", await client.Try("/activity/doActLottery", ("activity_id", "tent_3"), ("type", "2"), ("times", 1)));
        Assert.Equal("6000", (await client.Do("activity/getActivityRank", ("id", "tent_3"))).GetSubJsonTreeList("rank")[0].GetString("score"));
        // The contest is over on the next day. The 40 and 400 days on top let the first request
        // come long after, in the last case more than a year later.
        _server.Clock.StandsAt = _server.Clock.StandsAt!.Value.AddDays(1 + daysAway);
        // The answer is dropped. This is the first request after the jump, and a letter written in
        // its course is sure to be in the list that is read next.
        await client.Do("mail/getMails");
        JsonTree letter = (await Letters(client)).Single(static one => one.GetString("id") == "place");
        // A guest of level 10 makes 45 % more out of 300 diamonds and 20 stamps.
        Assert.Equal((435, "29"), (letter.GetInt("diamond"), letter.GetStringList("item_list")[1]));
        // Ten more days with a request on each give the prize the chance to be paid a second time,
        // which must not happen.
        for (int n = 0; n < 10; n++)
        {
            _server.Clock.StandsAt = _server.Clock.StandsAt!.Value.AddDays(1);
            await client.Do("activity/getActivityShowList");
        }
        Assert.Single(await Letters(client), static one => one.GetString("id") == "place");
    }

    [Fact]
    public async Task Steps_of_a_contest_are_taken_by_hand_or_come_by_mail()
    {
        GoTo(5, 15);
        using ServerClient client = await Player(50);
        // A day before its start the contest can be seen, but its rewards are refused as if it
        // were not there.
        Assert.Equal("showing", (await Info(client, "walk")).GetString("status"));
        Assert.Equal("s_activity_is_over", await client.Try("activity/takeActivtiyReward", ("id", "walk"), ("index", 1)));
        GoTo(5, 16);
        // Now it is on, so the refusal changes: the step has not been reached.
        Assert.Equal("s_no_gain", await client.Try("activity/takeActivtiyReward", ("id", "walk"), ("index", 1)));
        await client.Do("test/execCmd", ("name", "did"), ("id", "pay"), ("of", "stamina"), ("count", 600));
        JsonTree taken = await client.Do("activity/takeActivtiyReward", ("id", "walk"), ("index", 1));
        Assert.Equal((true, false), (taken.GetBool("info.reward_1_take_state"), taken.GetBool("info.reward_2_take_state")));
        // A step that was taken already is refused in another way than one that was not reached.
        Assert.Equal("s_error_input", await client.Try("activity/takeActivtiyReward", ("id", "walk"), ("index", 1)));
        JsonTree page = await client.Do("activity/getScoreActivityRank", ("id", "walk"), ("page", 1));
        Assert.Equal((0, "600"), (page.GetSubJsonTreeList("rank_list")[0].GetInt("no"), page.GetSubJsonTreeList("rank_list")[0].GetString("score")));
        GoTo(5, 20);
        await client.Do("mail/getMails");
        List<JsonTree> letters = await Letters(client);
        // What was reached and not taken by hand comes in the letter "event". The place has a
        // letter of its own.
        Assert.Equal(5000, letters.Single(static one => one.GetString("id") == "event").GetInt("money"));
        Assert.Single(letters, static one => one.GetString("id") == "place");
    }

    /// <summary>New tables have let it last longer since the first step was made.</summary>
    [Fact]
    public async Task A_contest_that_became_longer_ends_at_its_new_end()
    {
        GoTo(5, 16);
        using ServerClient client = await Player(50);
        await client.Do("test/execCmd", ("name", "did"), ("id", "pay"), ("of", "stamina"), ("count", 600));
        int today = _server.Clock.Day;
        // The round is stored under its first day, which is today. Its end is set to tomorrow, as
        // if the tables had been shorter when it began.
        lock (_server.World.Gate) _server.World.Transactions.RunDue(call => call.Shared("activities").Set($"rounds.walk.{today}.end", today + 1));
        // Past the stored end but not past the one in the tables, so no place may be paid yet. On
        // the 20th it must be paid, and once.
        GoTo(5, 18);
        await client.Do("mail/getMails");
        Assert.DoesNotContain(await Letters(client), static one => one.GetString("id") == "place");
        GoTo(5, 20);
        await client.Do("mail/getMails");
        Assert.Single(await Letters(client), static one => one.GetString("id") == "place");
    }

    /// <summary>Whoever has added nothing may take the guild's steps by hand, so they also come by mail.</summary>
    [Fact]
    public async Task What_a_guild_has_collected_is_for_all_its_members()
    {
        GoTo(5, 21);
        using ServerClient client = await Player(50), busy = await Player(50, "Bo");
        // A guild that takes members without asking, so that both are in it at once.
        string guild = (await client.Do("guild/listGuilds")).GetSubJsonTreeList("list").First(static one => one.GetBool("auto_join")).GetString("uid");
        foreach (ServerClient one in (ServerClient[])[client, busy]) await one.Do("guild/requestJoin", ("gid", guild));
        // Bo alone collects for the guild. The other player adds nothing, and it is his mail that
        // is looked at below.
        await busy.Do("test/execCmd", ("name", "did"), ("id", "pay"), ("of", "stamina"), ("count", 1000));
        GoTo(5, 22);
        await client.Enter();
        await client.Do("guild/leaveGuild"); // his part stays his
        GoTo(5, 24);
        await client.Do("mail/getMails");
        Assert.Single(await Letters(client), static one => one.GetString("id") == "guild_gift");
        Assert.Equal(1, client.Record.GetInt("union_gift_mail_count"));
        // The gift is for the guild's sum, whereas a place has to be earned by the player himself,
        // and he has done nothing.
        Assert.DoesNotContain(await Letters(client), static one => one.GetString("id") == "place");
    }

    /// <summary>Nobody behind him has reached the first prize's sum either.</summary>
    [Fact]
    public async Task Who_is_first_below_the_first_sum_gets_the_best_prize_that_he_has_reached()
    {
        GoTo(11, 29);
        using ServerClient client = await Player(50);
        // Enough to stand first, but less than the first prize asks for. The 40 diamonds at the
        // end belong to a lower prize.
        await client.Do("test/execCmd", ("name", "did"), ("id", "recharge"), ("count", 120));
        Assert.Equal(0, (await Info(client, "guest_book")).GetInt("rank_no"));
        GoTo(12, 1);
        await client.Do("mail/getMails");
        Assert.Equal(40, (await Letters(client)).Single(static one => one.GetString("id") == "place").GetInt("diamond"));
    }

    [Fact]
    public async Task Swaps_have_a_price_and_an_end_and_begin_again_next_month()
    {
        GoTo(6, 1);
        using ServerClient client = await Player(50);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 3000));
        int diamonds = client.Record.GetInt("diamond");
        // Five swaps at 50 diamonds make 250. The sixth is refused because the number of swaps is
        // used up, not for want of diamonds or stamps.
        for (int n = 0; n < 5; n++) await client.Do("/activity/activityExGoods", ("id", "market"), ("index", 1));
        Assert.Equal((diamonds - 250, 5), (client.Record.GetInt("diamond"), client.Record.GetInt("activity.market.ex_gds_1_tms")));
        Assert.Equal("s_buy_times_used_up", await client.Try("/activity/activityExGoods", ("id", "market"), ("index", 1)));

        Assert.Equal("s_no_gain", await client.Try("/activity/activityScoreExGoods", ("id", "corks"), ("ex_id", 0)));
        await client.Do("test/execCmd", ("name", "did"), ("id", "mainline.win"), ("count", 35));
        Assert.Equal(["5021", "1", "5020", "10"], (await client.Do("/activity/activityScoreExGoods", ("id", "corks"), ("ex_id", 0))).GetStringList("items"));
        JsonTree corks = await Info(client, "corks");
        // The 35 wins gave 35 points and the swap took 30, which leaves 5.
        Assert.Equal((5, 1), (corks.GetInt("value"), corks.GetInt("ex.0.times")));
        GoTo(7, 2);
        await client.Do("/activity/activityExGoods", ("id", "market"), ("index", 1));
        // A new round in July: the market counts 1 and not 6, and the 5 points left over from June
        // are gone.
        Assert.Equal((1, 0), (client.Record.GetInt("activity.market.ex_gds_1_tms"), (await Info(client, "corks")).GetInt("value")));
    }
}
