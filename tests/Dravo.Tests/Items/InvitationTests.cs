/*
 * Tests invitations on two levels. One test rolls Draws.PickBox directly and compares the counts
 * with the chances in the table; the others send lottery/drop through a ServerClient and read the
 * drops and the client's record. Time passes only as far as a test moves _server.Clock, and item
 * 5019 is handed out beforehand so that paid draws don't fail for want of diamonds. Draw builds
 * the request body and IsHero sorts the drops for several of the tests.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Items;

public sealed class InvitationTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 12, Testers = ["*"] })
{
    private static (string, object?)[] Draw(string id, bool ten = false, bool free = false) => [("lottery_id", id), ("consec_ten", ten), ("free", free)];

    // Pieces count as a hero here, because a hero who is already known arrives as "hero_stone".
    private static bool IsHero(JsonTree drop) => drop.GetString("type") is "hero" or "hero_stone";

    /// <summary>What the game shows is what the server draws by, within three standard deviations.</summary>
    [Theory]
    [InlineData("2")]
    [InlineData("4")]
    [InlineData("10")]
    public void Chances_are_those_that_the_game_shows(string id)
    {
        const int draws = 100_000;
        LotteryRow row = _server.World.Tables.Need<LotteryRow>(id);
        List<int> chances = row.BoxChance;
        // Chances are parts of a thousand, and the share below divides by 1000, so any other sum
        // would spoil the comparison.
        Assert.Equal(1000, chances.Sum());
        Dice dice = new Dice(3);
        var found = new int[chances.Count];
        // PickBox numbers the boxes from 1 while the list of chances starts at 0, hence the minus
        // one.
        for (var i = 0; i < draws; i++) found[Draws.PickBox(dice, row) - 1]++;
        foreach (var (box, chance) in chances.Index())
        {
            var share = chance / 1000.0;
            // The spread of a count is the root of draws * share * (1 - share). A chance of 100
            // gives a share of 0.1, 10,000 expected hits and a deviation of about 95, so some 285
            // either way pass. A chance of 0 leaves no room: that box must not come up once.
            Assert.InRange(found[box] - share * draws, -3 * Math.Sqrt(draws * share * (1 - share)), 3 * Math.Sqrt(draws * share * (1 - share)));
        }
    }

    [Theory]
    [InlineData("2", 60)]
    [InlineData("4", 30)]
    public async Task Nobody_waits_for_ever(string id, int patience)
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 2_000_000));
        var (waiting, most) = (0, 0);
        for (var n = 1; n <= 300; n++)
        {
            JsonTree drop = (await client.Do("lottery/drop", Draw(id))).GetSubJsonTreeList("drops").Single();
            // Counting starts at 1, so this looks at draws 5, 10, 15 and so on: each must bring a
            // hero, pieces of one, or an "invite_" item.
            if (n % 5 == 0) Assert.True(IsHero(drop) || drop.GetString("id").StartsWith("invite_"), $"single draw {n} brought {drop}");
            var isBest = IsHero(drop) && _server.World.Tables.Need<ObjectRow>(drop.GetString("id")).Star == 3;
            // The inner assignment updates the current wait before Max compares it. Miss, miss,
            // best, miss makes waiting 1, 2, 0, 1 and leaves most at 2.
            most = Math.Max(most, waiting = isBest ? 0 : waiting + 1);
        }
        // Strictly less: with a patience of 60 at most 59 draws in a row may miss, so the 60th has
        // to be the best at the latest.
        Assert.True(most < patience, $"{most} draws without the best");
        for (var n = 0; n < 30; n++)
            Assert.Contains((await client.Do("lottery/drop", Draw(id, ten: true))).GetSubJsonTreeList("drops"), IsHero);
    }

    [Fact]
    public async Task Whoever_sees_last_weeks_guest_invites_nobody_else()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 5_000));
        (string, object?)[] draw = [.. Draw("4"), ("hero_id", client.Record.GetString("lottery.shenshi.hero_id"))];
        Assert.Single((await client.Do("lottery/drop", draw)).GetSubJsonTreeList("drops"));
        // A week later there is another guest, but the request still names the hero seen before.
        _server.Clock.Shift = TimeSpan.FromDays(7);
        var diamonds = client.Record.GetInt("diamond");
        // The refusal is an ordinary answer with a false result, not an error code, so Do is used
        // here and not Try.
        Assert.False((await client.Do("lottery/drop", draw)).GetBool("result"));
        Assert.Equal(diamonds, client.Record.GetInt("diamond"));
        // The last entry of draw is the hero_id added above; the record must already name the new
        // guest although nothing was drawn.
        Assert.NotEqual(draw[^1].Item2, client.Record.GetString("lottery.shenshi.hero_id"));
    }

    [Fact]
    public async Task Free_ones_come_back_and_a_known_guest_brings_pieces()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        var diamonds = client.Record.GetInt("diamond");
        await client.Do("lottery/drop", Draw("2", free: true));
        Assert.Equal("s_lottery_not_free", await client.Try("lottery/drop", Draw("2", free: true)));
        // Adds the distance from now to the start of the day after next. With nine hours left
        // today that is 9 + 24 = 33 hours. The five draws below take fifty minutes and so can't
        // run into another day.
        _server.Clock.Shift += _server.Clock.StartOf(_server.Clock.Day + 2) - _server.Clock.UtcNow; // the whole day is still to come
        await client.Do("lottery/drop", Draw("2", free: true));
        Assert.Equal(diamonds, client.Record.GetInt("diamond"));

        // n is the number of free draws left before each request, from 5 down to 1. Ten minutes
        // also pass after the last one, so the refusal that follows comes after the same pause as
        // the successes.
        for (var n = 5; n > 0; n--)
        {
            Assert.Equal(n, client.Record.GetInt("lottery.common.free_times"));
            await client.Do("lottery/drop", Draw("10", free: true));
            _server.Clock.Shift += TimeSpan.FromMinutes(10);
        }
        Assert.Equal("s_lottery_not_free", await client.Try("lottery/drop", Draw("10", free: true)));

        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 500_000));
        HashSet<string> known = [.. client.Record.GetSubJsonTree("hero")!.Values.Select(static hero => ((JsonTree)hero!).GetString("id"))];
        for (var n = 0; n < 20; n++)
            foreach (JsonTree drop in (await client.Do("lottery/drop", Draw("2", ten: true))).GetSubJsonTreeList("drops").Where(IsHero))
                Assert.Equal(known.Add(drop.GetString("id")) ? "hero" : "hero_stone", drop.GetString("type"));
    }
}
