using Dravo.Server;

namespace Dravo.Tests.Activities;

public sealed class ActivityTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 3, Testers = ["*"] })
{
    private static async Task<List<JsonTree>> On(ServerClient client) =>
        (await client.Do("activity/getActivityShowList")).GetSubJsonTreeList("alist").FindAll(static one => one.GetString("status") == "running");

    /// <summary>Each day has something that is not there for ever, each visit is paid once, and each festival ends.</summary>
    [Fact]
    public async Task A_year_and_a_month_of_festivals()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await On(client);
        HashSet<string> festivals = [];
        int first = _server.Clock.Day + 1;
        for (int day = first; day < first + 400; day++)
        {
            int letters = client.Record.GetInt("mail_count");
            _server.Clock.StandsAt = _server.Clock.StartOf(day);
            List<JsonTree> on = await On(client);
            Assert.Contains(on, static one => one.GetString("id").StartsWith("week_"));
            Assert.All(on, one => Assert.True(ServerClock.Parse(one.GetString("end_time"), default) > _server.Clock.UtcNow));
            Assert.Equal(on.Count(static one => one.GetString("type") == "17"), client.Record.GetInt("mail_count") - letters);
            await On(client);
            festivals.UnionWith(on.Select(static one => one.GetString("id")).Where(static id => id.StartsWith("festival_")));
            foreach (JsonTree letter in (await client.Do("mail/getMails")).GetSubJsonTreeList("mails")) await client.Do("mail/takeMail", ("mail_uid", letter.GetString("uid")));
        }
        Assert.Equal(12, festivals.Count);
    }

    [Fact]
    public async Task A_beginner_who_pays_is_thanked_as_well()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        int letters = client.Record.GetInt("mail_count");
        await client.Do("test/execCmd", ("name", "did"), ("id", "recharge"), ("of", "diamonds_60"), ("count", 60));
        Assert.Equal(letters + 1, client.Record.GetInt("mail_count"));
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        Assert.DoesNotContain(await On(client), static one => one.GetString("id") == "1");
        Assert.Equal(60, (await On(client)).Single(static one => one.GetString("id") == "2").GetInt("value"));
    }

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
        Assert.Equal((true, news - 1), (Skills(await On(client)).GetBool("viewed"), client.Record.GetInt("new_act_count")));

        int letters = client.Record.GetInt("mail_count");
        for (int n = 0; n < 6; n++) await client.Do("test/execCmd", ("name", "did"), ("id", "skill.train"), ("count", 5));
        Assert.Equal((30, letters + 2), (Skills(await On(client)).GetInt("value"), client.Record.GetInt("mail_count")));
        _server.Clock.StandsAt = _server.Clock.StandsAt.Value.AddDays(7);
        Assert.Equal(0, Skills(await On(client)).GetInt("value"));
    }
}
