/*
 * Tests the daily lucky pot through the jackpot requests, with the clock of the server moved by
 * hand. Refreshing comes first in each test, since jackpot/refreshLuckData turns tickets into
 * tries and brings the pot up to date. One test looks at what a new day clears away, the other
 * follows a pot through growth, win and replacement.
 */
using Dravo.Server;

namespace Dravo.Tests.Items;

public sealed class LuckyPotTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 9, Testers = ["*"] })
{
    [Fact]
    public async Task A_new_pot_has_no_spoons_of_yesterday()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("jackpot/refreshLuckData");
        // Two seconds into the next day, so the second refresh falls just after the change.
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 1).AddSeconds(2);
        await client.Do("jackpot/refreshLuckData");
        Assert.Empty((await client.Do("jackpot/getLuckList")).GetSubJsonTreeList("player_list"));
        Assert.DoesNotContain(client.Record.GetSubJsonTree("jackpot.info")!.Keys, static part => part.StartsWith("wc_", StringComparison.Ordinal));
    }

    /// <summary>Somebody who tries long enough wins it all, once a day; the next day has a new pot.</summary>
    [Fact]
    public async Task The_pot_grows_until_somebody_wins_it()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "ticket_luck"), ("count", 2500));
        await client.Do("jackpot/refreshLuckData");
        Assert.Equal(2500, client.Record.GetInt("jackpot.chance"));
        _server.Clock.Shift = TimeSpan.FromDays(3);
        await client.Do("jackpot/refreshLuckData");
        // The pot starts at 500 and gains 50 for each day without a winner: three days make 650.
        Assert.Equal(500 + 3 * 50, client.Record.GetInt("jackpot.info.jackpot_item.count"));

        var wins = 0;
        // Tries one at a time, at most as many as there are tickets, and stops at the first win.
        for (var n = 0; n < 2500 && wins == 0; n++)
        {
            var diamonds = client.Record.GetInt("diamond");
            JsonTree drop = (await client.Do("jackpot/luckDraw", ("count", 1))).GetSubJsonTreeList("drop_list").Single();
            // Reward 0 is the pot itself; other prizes are passed over.
            if (drop.GetInt("reward_id") != 0) continue;
            wins++;
            // The diamonds were read just before this draw, so earlier prizes don't disturb the
            // sum.
            Assert.Equal((650, diamonds + 650), (drop.GetInt("count"), client.Record.GetInt("diamond")));
        }
        Assert.Equal(1, wins);
        // Winning sets the player's added luck back to zero and writes his name on the pot.
        Assert.Equal((0f, client.Record.GetString("name")), (client.Record.GetFloat("jackpot.add_luck_rate"), client.Record.GetString("jackpot.info.winner_name")));

        _server.Clock.Shift += TimeSpan.FromDays(1);
        await client.Do("jackpot/refreshLuckData");
        Assert.Equal((500, ""), (client.Record.GetInt("jackpot.info.jackpot_item.count"), client.Record.GetString("jackpot.info.winner_name")));
        // The new pot has forgotten the winner, but the history still holds his 650.
        Assert.Equal(650, (await client.Do("jackpot/getHistoryList")).GetSubJsonTreeList("player_list").Single().GetInt("diamond"));
    }
}
