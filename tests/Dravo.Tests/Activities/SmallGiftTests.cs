/*
 * Checks two small gifts on the server: the five for staying online and the one for a code. The
 * clock stands where a test puts it, so waiting times are exact and no real time passes.
 */
using Dravo.Server;

namespace Dravo.Tests.Activities;

public sealed class SmallGiftTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 3, Testers = ["*"] })
{
    [Fact]
    public async Task Who_stays_gets_five_gifts_a_day()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 1);
        // Lets the player enter the new day before the waiting begins.
        await client.Do("mail/getMails");
        // Each wait counts from the gift before, not from the start of the day. The fifth comes
        // after 67 minutes in all.
        foreach (int minutes in (int[])[2, 5, 10, 20, 30])
        {
            Assert.Equal("s_online_wait", await client.Try("online_reward/openOnlineReward"));
            _server.Clock.StandsAt = _server.Clock.StandsAt.Value.AddMinutes(minutes);
            await client.Do("online_reward/openOnlineReward");
        }
        Assert.Equal("finish", client.Record.GetString("online_reward.status"));
        Assert.Equal("s_online_wait", await client.Try("online_reward/openOnlineReward"));
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 1);
        await client.Do("mail/getMails");
        Assert.Equal(("open", "1"), (client.Record.GetString("online_reward.status"), client.Record.GetString("online_reward.reward_id")));
    }

    [Fact]
    public async Task A_code_works_once()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        int diamonds = client.Record.GetInt("diamond");
        // Spaces around the code and small letters do not matter, so the same code in capitals is
        // refused as used below.
        Assert.Equal(50, (await client.Do("activity/redeem", ("code", " hello-ninepenny "))).GetInt("rewards.diamond"));
        Assert.Equal(diamonds + 50, client.Record.GetInt("diamond"));
        Assert.Equal("s_redeem_used", await client.Try("activity/redeem", ("code", "HELLO-NINEPENNY")));
        // A dot separates the steps of a path in a JsonTree. The last of these would lead inside
        // the entry of a real code, and must be as wrong as half a code.
        foreach (string wrong in (string[])["", "HELLO", "HELLO-NINEPENNY.item_list"]) Assert.Equal("s_redeem_wrong", await client.Try("activity/redeem", ("code", wrong)));
    }
}
