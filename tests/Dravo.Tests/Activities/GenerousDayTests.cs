/*
 * Checks that bonuses of the calendar hold on their days and are gone afterwards. One test
 * measures the same thing on the 7th and on the 8th of a month and compares the two; the other
 * follows purchases through a year and counts the diamonds that each brings. Both move the
 * server's clock with GoTo, always forward within a test, since a player's earlier purchases count
 * later on.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Activities;

/// <summary>Days on which something is cheaper or comes in greater number, and the days after.</summary>
public sealed class GenerousDayTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 3, Testers = ["*"] })
{
    private void GoTo(int month, int day)
    {
        // The clock is let go before its year is read. If it still stood at the last date, each
        // call would move on by one more year; this way all dates of a test fall in the same year.
        _server.Clock.StandsAt = null;
        DateTime date = new DateTime(_server.Clock.LocalNow.Year + 1, month, day);
        // StartOf takes a day as a number, counted here from the first day of year 1, which is 0.
        // Six hours on from its start is well inside that day.
        _server.Clock.StandsAt = _server.Clock.StartOf((int)(date.Ticks / TimeSpan.TicksPerDay)).AddHours(6);
    }

    private async Task<ServerClient> Player()
    {
        ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await client.Enter();
        return client;
    }

    /// <param name="worth">What one piece counts.</param>
    private static async Task<double> Sweep(ServerClient client, string level, bool isMulti, Func<string, double> worth)
    {
        JsonTree reply = await client.Do("mainline/sweepsLevel", ("level_id", level), ("multi", isMulti));
        // Adds up the drops of all sweeps in the reply, each count weighed by its worth. Four of
        // 5001 at 0.5 and three of another item at 1 make 5.
        return reply.GetSubJsonTreeList("rewards").Sum(sweep => sweep.GetSubJsonTree("drop_items")!.Sum(drop => worth(drop.Key) * Convert.ToInt32(drop.Value)));
    }

    private static async Task<double> Price(ServerClient client)
    {
        // The price is what the purchase takes from the diamonds in the record. It is returned as
        // a double, so that the comparison of two days keeps its fraction.
        int diamonds = client.Record.GetInt("diamond");
        await client.Do("vip/buyStamina");
        return diamonds - client.Record.GetInt("diamond");
    }

    private static async Task<double> Fields(ServerClient client) => (await client.Do("castle/searchCastle", ("types", new List<string> { "wood" }), ("level", 40))).GetSubJsonTreeList("info").Count;

    public static TheoryData<int, string, double> Days => new()
    {
        { 1, "pieces", 2 }, { 3, "drops", 2 }, { 4, "stamina", 0.5 }, { 6, "fields", 2 },
    };

    [Theory, MemberData(nameof(Days))]
    public async Task The_extra_of_a_month_is_there_for_two_days(int month, string what, double factor)
    {
        GoTo(month, 7);
        using ServerClient client = await Player();
        double then = await Measure();
        GoTo(month, 8);
        // The tolerance leaves room for chance in the drops: a factor of 2 passes from 1.75 to
        // 2.25. For stamina the extra is a lower price, so 50 against 100 gives 0.5.
        Assert.Equal(factor, then / await Measure(), 0.25);

        Task<double> Measure() => what switch
        {
            "pieces" => Sweep(client, "1108", false, static id => id.StartsWith("invite_") ? 1 : 0),
            "drops" => Sweep(client, "1101", true, static id => id is "5001" or "5004" ? 0.5 : 1), // found in pairs
            "stamina" => Price(client),
            _ => Fields(client),
        };
    }

    /// <summary>Diamonds for a heap of 60 with a gift of 30: the first time ever, again, and in days of thanks.</summary>
    [Fact]
    public async Task Purchases_bring_more_on_their_days()
    {
        GoTo(2, 20);
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 20));
        Assert.Equal((90, 60), (await Buy(client), await Buy(client)));
        GoTo(3, 29);
        Assert.False((await client.Do("activity/getActivityShowInfo", ("id", "first_again"))).GetBool("first_give_diamonds_60"));
        // One more for the rank that the first two have brought.
        Assert.Equal((91, 61), (await Buy(client), await Buy(client)));
        Assert.True((await client.Do("activity/getActivityShowInfo", ("id", "first_again"))).GetBool("first_give_diamonds_60"));
        using (ServerClient late = await ServerClient.InWorld(_server, "Late"))
        {
            await late.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 20));
            // Somebody new gets the gift of 30 twice on this day, once for his first purchase ever
            // and once for the first in these days. The third brings 60 and one for his rank.
            Assert.Equal((90, 90, 61), (await Buy(late), await Buy(late), await Buy(late)));
        }
        GoTo(9, 30);
        // The heap counts twice on this day: 60 and 60, and one for the rank. The day after, it is
        // 61 again.
        Assert.Equal(121, await Buy(client));
        GoTo(10, 1);
        Assert.Equal(61, await Buy(client));

        async Task<int> Buy(ServerClient client)
        {
            await client.Do("mail/getMails");
            int before = client.Record.GetInt("diamond");
            // A number of its own for each purchase, so that none can be taken for a repetition of
            // the one before.
            string order = $"{client.Uid}_{Guid.NewGuid():N}";
            Assert.True(await Sales.Deliver(_server.World, new Payment(order, client.Uid, order, Sales.Find(_server.World.Tables, "diamonds_60")!)));
            // The delivery goes straight to the world, past the client, so he enters again before
            // his diamonds are read a second time.
            await client.Enter();
            return client.Record.GetInt("diamond") - before;
        }
    }
}
