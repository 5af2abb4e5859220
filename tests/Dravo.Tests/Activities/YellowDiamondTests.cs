/*
 * Tests the club's gifts and its membership on a server set up for the platform. Gifts are asked
 * for as a client would, with the clock moved to try the limits of a day. Membership comes either
 * from a test command or from a report sent over HTTP, which needs a proof made with the key that
 * the server was configured with.
 */
using Dravo.Server;

namespace Dravo.Tests.Activities;

/// <summary>The club of a platform: only its members get something, and only the platform says who is one.</summary>
public sealed class YellowDiamondTests() : ServerTests(new ServerOptions
{
    PasswordRounds = 10,
    Testers = ["*"],
    Configuration = Trees.Of(("login_platform", "tencent"), ("channel_key", Key)),
})
{
    // The server's settings and the proofs of the platform share this key.
    private const string Key = "a key of the test";
    private const string TooLate = "s_yellow_diamond_too_late";
    private const string MembersOnly = "s_yellow_diamond_members_only";

    [Fact]
    public async Task Each_gift_comes_once_to_members()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 25));
        foreach (var gift in (string[])["getNoviceReward", "getDailyReward"]) Assert.Equal(MembersOnly, await client.Try($"qqyellow/{gift}"));
        await client.Do("test/execCmd", ("name", "setMembership"), ("level", 3), ("year", true));

        // Whatever level the client claims to have. Members for a year get more.
        _server.Clock.StandsAt = new DateTime(2027, 3, 5, 12, 0, 0, DateTimeKind.Utc);
        // The request claims level 7, though the membership was set to 3.
        JsonTree daily = (await client.Do("qqyellow/getDailyReward", ("level", 7))).GetSubJsonTree("reward")!;
        // Sorted, because the order of the keys does not matter.
        Assert.Equal(["5057", "5058", "5059"], daily.GetKeys().Order());
        Assert.Equal(TooLate, await client.Try("qqyellow/getDailyReward"));
        _server.Clock.StandsAt = new DateTime(2027, 4, 5, 12, 0, 0, DateTimeKind.Utc);
        await client.Do("qqyellow/getDailyReward");

        // It comes with everything else of the new day, not at midnight.
        DateTime morning = _server.Clock.StartOf(_server.Clock.Day + 2);
        // Hours from the start of the day after next. The day before it has had no gift, so -5
        // succeeds and -1 is too late. 1 lies in the new day, 17 and 23 are still the same one,
        // and 25 is the next.
        foreach (var (hours, expected) in ((int, string)[])[(-5, "ok"), (-1, TooLate), (1, "ok"), (17, TooLate), (23, TooLate), (25, "ok")])
        {
            _server.Clock.StandsAt = morning.AddHours(hours);
            // The hour stands on both sides only to name the case when it fails.
            Assert.Equal((hours, expected), (hours, await client.Try("qqyellow/getDailyReward")));
        }

        await client.Do("qqyellow/getNoviceReward");
        Assert.Equal(TooLate, await client.Try("qqyellow/getNoviceReward"));
        // At level 25 the gifts for 10 and 20 are due, once each. Level 30 is not reached yet, and
        // for 11 there is no gift.
        foreach (var (level, expected) in ((int, string)[])[(10, "ok"), (20, "ok"), (20, TooLate), (30, "s_error_input"), (11, "s_error_input")])
            Assert.Equal((level, expected), (level, await client.Try("qqyellow/getLevelReward", ("level", level))));
    }

    [Fact]
    public async Task Only_the_platform_tells_who_is_a_member()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        using HttpClient platform = new HttpClient();
        // Signs a report with the given key and sends it without the game client. Returns the
        // server's answer and the level that its record holds afterwards, 0 when there is none.
        async Task<(string, int)> Report(string key, int level, int time)
        {
            var told = Trees.Of(("uid", client.Uid), ("level", level), ("year", false), ("time", time)).ToString();
            var answer = await platform.GetStringAsync($"{_server.Url}/qqyellow/report?proof={ChannelProof.Token(key, "membership", told)}");
            await client.Do("sync/syncActorData");
            return (answer, _server.World.Records.Get(client.Uid).Tree.GetInt("qqinfo.yellow_vip_level", 0));
        }
        Assert.Equal(("refused", 0), await Report("another key", 5, 1));
        Assert.Equal(("ok", 5), await Report(Key, 5, 1));
        Assert.Equal(("ok", 0), await Report(Key, 0, 2));
        // The report is genuine and is answered with "ok", but its time 1 is older than the 2
        // already seen, so it changes nothing.
        Assert.Equal(("ok", 0), await Report(Key, 5, 1)); // once more, after the membership has ended
    }
}
