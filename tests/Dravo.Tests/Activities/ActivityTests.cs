/*
 * Follows activities on a running server by moving its clock and letting a test player do deeds
 * through test/execCmd. The long test lives through more than a year, day by day, and counts the
 * letters of each round against what LettersOf reads from the tables. The shorter ones look at
 * beginners, at cards, and at what carries over from one round to the next. Letters are counted
 * either from the mail itself or from mail_count in the player's record.
 */
using Dravo.Server;

namespace Dravo.Tests.Activities;

[TakesLong]
public sealed class ActivityTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 3, Testers = ["*"] })
{
    // Activities that are merely announced or already over are in the server's list too, so they
    // are left out here.
    private static async Task<List<JsonTree>> On(ServerClient client) =>
        (await client.Do("activity/getActivityShowList")).GetSubJsonTreeList("alist").FindAll(static one => one.GetString("status") == "running");

    /// <summary>
    /// Somebody who does everything on each day, whatever day he begins: there is always something that will end, all of it ends, and
    /// each round pays each of its rewards once.
    /// </summary>
    [Theory, InlineData(1), InlineData(150)]
    public async Task A_year_and_a_month(int later)
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 50));
        await TakeLetters(client); // what this day has brought is not counted
        int first = _server.Clock.Day + later, last = first + 400;
        HashSet<string> seen = [];
        // Keyed by id and first day, since the same activity comes back in later rounds. The value
        // counts the letters of that round.
        Dictionary<(string Id, int First), int> rounds = [];
        for (int day = first; day <= last; day++)
        {
            _server.Clock.StandsAt = _server.Clock.StartOf(day);
            List<JsonTree> all = (await client.Do("activity/getActivityShowList")).GetSubJsonTreeList("alist");
            List<JsonTree> on = all.FindAll(static one => one.GetString("status") == "running");
            Assert.Contains(on, static one => one.GetString("id").StartsWith("week_"));
            // The end is the first day on which it is no longer on, so it must lie after today.
            Assert.All(on, one => Assert.True(DayOf(one, "end_time") > day));
            Assert.InRange(on.Count(static one => !one.GetBool("viewed") && !one.GetBool("hide_on_ui")), 1, 4);
            foreach (JsonTree one in on)
            {
                // TryAdd leaves the count alone when the round was already seen on an earlier day.
                rounds.TryAdd((one.GetString("id"), DayOf(one, "start_time")), 0);
                ActivityRow row = _server.World.Tables.Need<ActivityRow>(one.GetString("id"));
                // Enough at one go to reach the steps that hang on this deed. Activities without a
                // deed, and those whose deed begins with '=', are left to themselves.
                if (row.Deed is { Length: > 0 } deed && deed[0] != '=')
                    await client.Do("test/execCmd", ("name", "did"), ("id", deed), ("of", row.Of), ("count", 20_000));
            }
            foreach (JsonTree letter in await TakeLetters(client))
            {
                if (letter.GetString("id") is not ("festival" or "event" or "place")) continue;
                // A letter names its activity only by the shown name. It is looked up among all
                // activities and not just the running ones, because a letter about places comes
                // when the round is over. One that has not begun yet can't be the sender.
                JsonTree sender = all.First(one => one.GetString("name") == letter.GetString("ps_0") && DayOf(one, "start_time") <= day);
                // Reading a missing key throws, so a letter from a round that was never seen
                // running fails here.
                rounds[(sender.GetString("id"), DayOf(sender, "start_time"))]++;
            }
        }
        Assert.Equal(12, rounds.Keys.Select(static round => round.Id).Where(static id => id.StartsWith("festival_")).Distinct().Count());
        foreach (((string id, int start), int letters) in rounds)
        {
            ActivityRow row = _server.World.Tables.Need<ActivityRow>(id);
            // Only rounds that lie wholly within the days played can be judged. With last = 500, a
            // round of 3 days from 497 counts and one from 498 doesn't. LettersOf expects 3
            // letters for a plain row without a deed and with 6 reward entries, but 1 for the same
            // rewards with a deed. Id and start stand in both tuples so that a failure names the
            // round.
            if (start >= first && start + row.Days <= last) Assert.Equal((id, start, LettersOf(row)), (id, start, letters));
        }
    }

    // Returns the letters after taking them, so that the next day's call doesn't count them again.
    private static async Task<List<JsonTree>> TakeLetters(ServerClient client)
    {
        List<JsonTree> letters = (await client.Do("mail/getMails")).GetSubJsonTreeList("mails");
        foreach (JsonTree letter in letters) await client.Do("mail/takeMail", ("mail_uid", letter.GetString("uid")));
        return letters;
    }

    /// <summary>One for all steps that are reached at once, and one for the place; a tent that nobody enters and swaps send none.</summary>
    private static int LettersOf(ActivityRow row) => (ACTIVITY_TYPE)row.Type switch
    {
        ACTIVITY_TYPE.ACT_LOTTERY or ACTIVITY_TYPE.EXCHANGE_GOODS or ACTIVITY_TYPE.SCORE_EXCHANGE_GOODS => 0,
        ACTIVITY_TYPE.CONSUME_DIAMOND_RANK or ACTIVITY_TYPE.RECHARGE_RANK => 1,
        // This player has no guild that could have a place.
        ACTIVITY_TYPE.SCORE_RANK => row.ScoreType == 6 ? 1 : 2,
        _ => row.Deed.Length == 0 ? row.Reward.Count / 2 : Math.Min(1, row.Reward.Count), // visits come one by one
    };

    // Turns a time as the server writes it into the clock's day number, so that rounds can be
    // compared by whole days.
    private int DayOf(JsonTree one, string time) => _server.Clock.DayOf(ServerClock.Parse(one.GetString(time), default));

    [Fact]
    public async Task A_beginner_who_pays_is_thanked_as_well()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        int letters = client.Record.GetInt("mail_count");
        await client.Do("test/execCmd", ("name", "did"), ("id", "recharge"), ("of", "diamonds_60"), ("count", 60));
        Assert.Equal(letters + 1, client.Record.GetInt("mail_count"));
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        // The payment was made before level 30. Activity 1 has gone since then, yet activity 2
        // must already show the 60.
        Assert.DoesNotContain(await On(client), static one => one.GetString("id") == "1");
        Assert.Equal(60, (await On(client)).Single(static one => one.GetString("id") == "2").GetInt("value"));
    }

    [Fact]
    public async Task A_beginner_who_buys_a_card_on_its_days_is_thanked_as_well()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        _server.Clock.StandsAt = new DateTime(2027, 5, 29, 20, 0, 0, DateTimeKind.Utc);
        // The list itself is not needed. The request comes before the count, so that a letter
        // brought by the jump in time is not taken for the card's.
        await On(client);
        int letters = client.Record.GetInt("mail_count");
        await client.Do("test/execCmd", ("name", "addMonthCard"), ("id", QuestTypeRow.MonthCard));
        Assert.Equal(letters + 1, client.Record.GetInt("mail_count"));
    }

    // Days are numbered from 1 January of the year 1, a Monday, so multiples of 7 are Mondays. Day
    // 10 gives (10 / 7 + 1) * 7 = 14, the next one. Starting there leaves the whole week before
    // the round changes.
    [Fact]
    public async Task What_is_done_counts_once_and_in_one_round_only()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // A Monday.
        _server.Clock.StandsAt = _server.Clock.StartOf((_server.Clock.Day / 7 + 1) * 7);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        JsonTree Skills(List<JsonTree> on) => on.Single(static one => one.GetString("id") == "week_skills");
        Assert.False(Skills(await On(client)).GetBool("viewed"));
        int news = client.Record.GetInt("new_act_count");
        await client.Do("activity/viewActivity", ("activity_id", "week_skills"));
        // Looking at it marks it as viewed and takes exactly one from the count of news.
        Assert.Equal((true, news - 1), (Skills(await On(client)).GetBool("viewed"), client.Record.GetInt("new_act_count")));

        int letters = client.Record.GetInt("mail_count");
        for (int n = 0; n < 6; n++) await client.Do("test/execCmd", ("name", "did"), ("id", "skill.train"), ("count", 5));
        // Six times 5 makes 30, and all of it together brings a single letter.
        Assert.Equal((30, letters + 1), (Skills(await On(client)).GetInt("value"), client.Record.GetInt("mail_count")));
        // Seven days later it is Monday again: the new round must begin at 0 and not at 30.
        _server.Clock.StandsAt = _server.Clock.StandsAt.Value.AddDays(7);
        Assert.Equal(0, Skills(await On(client)).GetInt("value"));
    }
}
