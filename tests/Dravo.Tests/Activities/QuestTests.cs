/*
 * Plays quests, achievements and their reward boxes against a server through a ServerClient. Do
 * sends a request and returns its answer, while Try returns the key of the error. Most quests are
 * finished by test commands, and time passes only when a test moves _server.Clock, usually
 * followed by a request such as mail/getMails that lets the player meet the new day. Results are
 * read from the client's record, or from the server's own where the client is not shown a value.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Activities;

public sealed class QuestTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 3, Testers = ["*"], ZoneMinutes = 0 })
{
    // Ids of the open quests of category 2 that have a deed, read afresh from the client's record
    // with each call. Types without a deed are left out even when they are open.
    private List<string> Running(ServerClient client) => client.Record.GetSubJsonTree("tasks")!.GetKeysArray()
        .Where(type => _server.World.Tables.Need<QuestTypeRow>(type) is { Category: 2, Deed.Length: > 0 } && client.Record.GetString($"tasks.{type}.status") == "open").ToList();

    /// <summary>Three at a time; what was done for later ones counts, too. The last one brings a try at the Lucky Pot, once.</summary>
    [Fact]
    public async Task A_day_of_quests()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        Assert.Equal(3, Running(client).Count);
        // Quest 1001 is open but not done yet, so there is nothing to take.
        Assert.Equal("s_error_input", await client.Try("task/takeReward", ("task_type", "1001")));

        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5020"), ("count", 99));
        int done = 0;
        // Read again each round, because taking a reward closes one quest and may bring up
        // another. The loop ends when none is left open.
        while (Running(client) is { Count: > 0 } open)
        {
            Assert.InRange(open.Count, 1, 3);
            await client.Do("test/execCmd", ("name", "doQuest"), ("id", open[0]));
            // Worked out before the reward is taken, while cur_task still names the step whose
            // points are due.
            int points = client.Record.GetInt("daily_active.score") + _server.World.Tables.Need<QuestRow>(client.Record.GetString($"tasks.{open[0]}.cur_task")).Points;
            await client.Do("task/takeReward", ("task_type", open[0]));
            Assert.Equal(points, client.Record.GetInt("daily_active.score"));
            // A second request for the same quest must not pay again.
            Assert.Equal("s_error_input", await client.Try("task/takeReward", ("task_type", open[0])));
            done++;
        }
        // More than the three from the start, so others did move up into the free places.
        Assert.True(done > 3);
        Assert.Equal(1, client.Record.GetInt("jackpot.chance"));

        var diamonds = client.Record.GetInt("diamond");
        await client.Do("task/openDailyRewardBox", ("box_id", 3));
        Assert.Equal((diamonds + 20, 40), (client.Record.GetInt("diamond"), client.Record.GetInt("vip_exp")));
        // A box that is already open gives the same error as one with too few points.
        Assert.Equal("s_no_enough_daily_score", await client.Try("task/openDailyRewardBox", ("box_id", 3)));

        // The two boxes that he forgot come by mail, and all begins again.
        var letters = client.Record.GetInt("mail_count");
        // The clock alone changes nothing in the client's record; the request after it brings the
        // new day's state.
        _server.Clock.Shift += TimeSpan.FromDays(1);
        await client.Do("mail/getMails");
        // One letter holds both boxes, so the count goes up by one and not by two. The score is
        // back at 0 and three quests are open again.
        Assert.Equal((letters + 1, 0, 3), (client.Record.GetInt("mail_count"), client.Record.GetInt("daily_active.score"), Running(client).Count));
        JsonTree letter = (await client.Do("mail/getMails")).GetSubJsonTreeList("mails").Single(static mail => mail.GetString("id") == "quests");
        Assert.Equal(20, letter.GetInt("diamond"));
    }

    /// <summary>He goes to bed before he has taken the last reward.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public async Task All_quests_of_a_day_bring_a_try_at_the_pot_whoever_hands_out_the_last_reward(int undone, int tries)
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // With undone = 0 the last quest is done but not taken, and the night brings the try. With
        // undone = 1 it stays undone, and there is none.
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        // Stops with one quest still open, whose reward is never asked for here.
        while (Running(client) is { Count: > 1 } open)
        {
            await client.Do("test/execCmd", ("name", "doQuest"), ("id", open[0]));
            await client.Do("task/takeReward", ("task_type", open[0]));
        }
        if (undone == 0) await client.Do("test/execCmd", ("name", "doQuest"), ("id", Running(client).Single()));
        // Holds in both cases: a quest that is done but not taken does not complete the day yet.
        Assert.Equal(0, client.Record.GetInt("jackpot.chance"));
        _server.Clock.Shift += TimeSpan.FromDays(1);
        await client.Do("mail/getMails");
        Assert.Equal(tries, client.Record.GetInt("jackpot.chance"));
    }

    [Fact]
    public async Task A_box_that_has_opened_stays_open_when_the_next_level_asks_for_more()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 5));
        await client.Do("test/execCmd", ("name", "doQuest"), ("id", "1001"));
        await client.Do("task/takeReward", ("task_type", "1001"));
        // The points were earned at level 5, but the box is opened at level 6, where the demands
        // are higher.
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 6));
        // Shows that the points do not reach every box, so the success of box 1 below means
        // something.
        Assert.Equal("s_no_enough_daily_score", await client.Try("task/openDailyRewardBox", ("box_id", 2)));
        await client.Do("task/openDailyRewardBox", ("box_id", 1));
    }

    /// <summary>A sweep is as good as a fight, and stamina that comes back was not spent.</summary>
    [Fact]
    public async Task Every_road_through_the_campaign_counts()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        (int, int) Counters() => (Counted(client, "mainline.win"), Counted(client, "pay"));
        // Three entries and one defeat leave 3 on the "pay" counter. An entry that ends in victory
        // adds 6 in all, from 3 to 9, and a sweep adds the same 6, up to 15.
        for (int n = 0; n < 3; n++) await client.Do("mainline/enter", ("level_id", "1101"));
        await client.Do("mainline/leave", ("level_id", "1101"), ("result", "fail"));
        Assert.Equal((0, 3), Counters());
        await client.Do("mainline/enter", ("level_id", "1101"));
        await client.Do("mainline/leave", ("level_id", "1101"), ("result", "success"), ("dead_count", 0));
        Assert.Equal((1, 9), Counters());
        await client.Do("mainline/sweepsLevel", ("level_id", "1101"), ("multi", false));
        Assert.Equal((2, 15), Counters());
    }

    /// <summary>What has been done for a quest of the day, whether it is shown yet or not.</summary>
    private int Counted(ServerClient client, string deed)
    {
        // Several types may share a deed. Only one without a narrower "Of", or with "stamina",
        // counts here, and the first in the table is taken.
        string type = _server.World.Tables.Rows<QuestTypeRow>().First(row => row.Category == 2 && row.Deed == deed && row.Of is "" or "stamina").Id;
        // The server's record is needed, because progress of a quest not shown yet lies under
        // "private".
        JsonTree record = _server.World.Records.Get(client.Uid).Tree;
        // The second path serves only as the default for a quest that has no value under "tasks".
        return record.GetInt($"tasks.{type}.value", record.GetInt($"private.quests.{type}"));
    }

    /// <summary>Their points would have opened two boxes, had he taken them in time.</summary>
    [Fact]
    public async Task Quests_that_nobody_took_bring_their_boxes_along()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // Both are done, but no reward is taken and no box is opened before the day ends.
        foreach (string quest in (string[])["1001", "1002"]) await client.Do("test/execCmd", ("name", "doQuest"), ("id", quest));
        _server.Clock.Shift += TimeSpan.FromDays(1);
        JsonTree letter = (await client.Do("mail/getMails")).GetSubJsonTreeList("mails").Single(static mail => mail.GetString("id") == "quests");
        // The same 20 diamonds as for the two forgotten boxes in A_day_of_quests. The points
        // behind them do not carry over into the new day.
        Assert.Equal((20, 0), (letter.GetInt("diamond"), client.Record.GetInt("daily_active.score")));
    }

    /// <summary>Had he taken what was done, the next one would have been there; but behind three that are open nobody sees any.</summary>
    [Theory]
    [InlineData(5, "1001", "1002", "1003", "1101", "1102")]
    [InlineData(2, "1001", "1101")]
    [InlineData(0, "1102")]
    public async Task Quests_done_before_they_were_shown_are_thanked_for_as_if_he_had_looked(int thanked, params string[] done)
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 10));
        // With 1001 and 1101 done, taking 1001 would have made room for 1101, so both are thanked
        // for. With 1102 alone, the three open quests before it are unfinished and it stays
        // hidden, so nothing comes.
        foreach (string quest in done)
        {
            QuestTypeRow row = _server.World.Tables.Need<QuestTypeRow>(quest);
            // "did" reports a deed instead of finishing a named quest, so it can also count for
            // one that is not shown. The amount is the target of the step that bears the same id
            // as its type.
            await client.Do("test/execCmd", ("name", "did"), ("id", row.Deed), ("of", row.Of), ("count", _server.World.Tables.Need<QuestRow>(quest).TargetValue));
        }
        _server.Clock.Shift += TimeSpan.FromDays(1);
        // Find gives null when there is no such letter, which the last line counts as 0 exp. The
        // case with 0 needs this.
        JsonTree? letter = (await client.Do("mail/getMails")).GetSubJsonTreeList("mails").Find(static mail => mail.GetString("id") == "quests");
        // Ten points a quest: five make 50 and reach all three boxes, two make 20 and reach only
        // the first.
        int boxes = new[] { 20, 30, 50 }.Count(points => 10 * thanked >= points);
        // 60 exp a quest and the boxes on top: 5 * 60 + 200 = 500 for five, 2 * 60 + 50 = 170 for
        // two.
        Assert.Equal(60 * thanked + new[] { 50, 50, 100 }.Take(boxes).Sum(), letter?.GetInt("exp") ?? 0);
    }

    [Fact]
    public async Task A_chest_of_choice_is_a_box_from_the_bag()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        int day = _server.Clock.Day;
        // Day numbers count from a Monday, so a remainder of 6 is a Sunday. Taking day % 7 away
        // gives this week's Monday, and 13 more lead to the Sunday of next week, 7 to 13 days
        // ahead.
        _server.Clock.StandsAt = _server.Clock.StartOf(day + 13 - day % 7); // a Sunday
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "chest_gem"), ("count", 1));
        await client.Do("item/openRewardBox", ("item_id", "chest_gem"), ("select_id", "GATK3"));
        Assert.Equal(1, Counted(client, "item.open"));
    }

    [Fact]
    public async Task Private_words_are_as_good_as_public_ones()
    {
        using ServerClient client = await ServerClient.InWorld(_server), other = await ServerClient.InWorld(_server, "Marigold");
        // Counted as for the Sunday above: this week's Monday plus 10 is the Thursday of next
        // week, 4 to 10 days ahead.
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 10 - _server.Clock.Day % 7); // a Thursday
        // The other player speaks first, so the client's words are an answer. The test changes the
        // world directly here and not by a request, so it holds the Gate meanwhile.
        lock (_server.World.Gate) _server.World.Transactions.RunDue(call => call.Whisper(other.Uid, client.Uid, "Psst"));
        await client.Do("chat/speak", ("channel", "private"), ("uid", other.Uid), ("words", "Yes?"));
        Assert.Equal(1, Counted(client, "chat.speak"));
    }

    [Fact]
    public async Task Several_of_one_good_are_several_things()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 10_000));
        // The goods are looked up in the client's record below, so the shop has to be opened
        // first.
        await client.Do("shop/openShop", ("mall", "goblin"));
        (string shop, GoodRecord good) = client.Record.GetSubJsonTree("shop")!.GetKeysArray()
            .SelectMany(shop => client.Record.GetSubJsonTreeList($"shop.{shop}.items").Select(good => (shop, good.As<GoodRecord>()))).First(static one => one.Item2.CurrencyId == Shops.Diamonds);
        // A good may hold several pieces. Three times its own count buys it three times in one
        // request.
        await client.Do("shop/buyItem", ("mall", "goblin"), ("shop_id", shop), ("item_id", good.Id), ("count", 3 * good.Tree.GetInt("count")));
        // Neither 1 for the single request nor the number of pieces, but 3 for the goods bought.
        Assert.Equal(3, client.Record.GetInt("title.title_list.3.value"));
    }

    [Fact]
    public async Task Whoever_was_in_a_guild_is_thanked_for_it_even_after_he_has_left()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1000));
        await client.Do("guild/createGuild", ("name", "One Spoon"), ("logo", "guild_logo_2"));
        await client.Do("guild/leaveGuild");
        // The deed comes after he has left, so membership at that moment cannot be what the reward
        // depends on.
        await client.Do("test/execCmd", ("name", "did"), ("id", "friend.gift"));
        await client.Do("task/takeReward", ("task_type", "2404"));
    }

    [Fact]
    public async Task Achievements_go_on_step_by_step_and_count_what_was_there_before()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 12));
        // Level 12 was reached before, and it covers the first two steps at once. Each reward
        // moves cur_task one step on without any new deed between them.
        await client.Do("task/takeReward", ("task_type", "2001"));
        await client.Do("task/takeReward", ("task_type", "2001"));
        // The value stays at 12 and does not start from 0 with each step.
        Assert.Equal(("2001_3", 12), (client.Record.GetString("tasks.2001.cur_task"), client.Record.GetInt("tasks.2001.value")));
        // The third step is open, but level 12 is not enough for it.
        Assert.Equal("s_error_input", await client.Try("task/takeReward", ("task_type", "2001")));
    }

    [Fact]
    public async Task Whoever_had_done_all_there_was_goes_on_with_the_steps_of_new_tables()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        lock (_server.World.Gate)
        {
            // Puts the record into the state of a player for whom 2001_3 was the last step: it is
            // over, though the tables go on with 2001_4.
            _server.World.Transactions.RunDue(call =>
            {
                call.Other(client.Uid).Set("tasks.2001.cur_task", "2001_3");
                call.Other(client.Uid).Set("tasks.2001.status", "over");
            });
            // Makes the server take up the changed record; the person it holds for this player was
            // read before the change.
            _server.World.Roles.FindPerson(client.Uid)!.ReadAnew();
        }
        // This deed has nothing to do with quest 2001. It only gives the server an occasion to
        // look at the player's quests.
        await client.Do("test/execCmd", ("name", "did"), ("id", "friend.gift"));
        JsonTree task = _server.World.Records.Get(client.Uid).Tree.GetSubJsonTree("tasks.2001")!;
        Assert.Equal(("2001_4", "open"), (task.GetString("cur_task"), task.GetString("status")));
    }

    [Fact]
    public async Task Meals_wait_for_their_hour()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // First 7 hours and 59 minutes after the start of the day, which is too early, then
        // exactly 12 hours after it, when the meal is served.
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 1).AddHours(7).AddMinutes(59);
        Assert.Equal("s_not_right_time", await client.Try("task/takeReward", ("task_type", "1302")));
        _server.Clock.StandsAt = _server.Clock.StandsAt.Value.AddHours(4).AddMinutes(1);
        await client.Do("task/takeReward", ("task_type", "1302"));
        // Still the right hour, but the meal has been taken, so the error is another one.
        Assert.Equal("s_error_input", await client.Try("task/takeReward", ("task_type", "1302")));
    }

    // 2 March 2026 is a Monday, and 1 stands for Monday, 7 for Sunday. At 05:59 it still counts as
    // Sunday, so "1" is closed and "7" is open at 03:00; Tuesday 05:59 still belongs to Monday. An
    // empty list is open on any day.
    [Theory]
    [InlineData("2026-03-02T05:59", "1", false)]
    [InlineData("2026-03-02T06:00", "1", true)]
    [InlineData("2026-03-03T05:59", "1", true)]
    [InlineData("2026-03-02T03:00", "7", true)]
    [InlineData("2026-03-04T12:00", "", true)]
    public void A_week_day_begins_at_the_reset_hour(string local, string days, bool isOpen) =>
        Assert.Equal(isOpen, QuestLimits.IsRightWeekDay(days.Select(static day => day - '0').ToList(), DateTimeOffset.Parse(local, null)));
}
