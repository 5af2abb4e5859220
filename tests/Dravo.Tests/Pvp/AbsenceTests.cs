/*
 * Lets days pass on a real server by moving its clock, and compares a player who keeps asking with
 * one who doesn't. While somebody is away, an unchanged Sequence of his stored record shows that
 * nothing was written to it, and his next request brings what has gathered. Prizes are read from
 * the letters, so asking for the mails is itself the return, and whatever concerns the absence has
 * to be checked before. Other tests use the same means for guild matches, bought fights, places on
 * the ladder and refused requests. Work done directly in the world with RunDue holds the world's
 * Gate.
 */
using Dravo.Server;

namespace Dravo.Tests.Pvp;

/// <summary>Whoever stays away costs the server nothing and gets what he has earned when he returns.</summary>
public sealed class AbsenceTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], ZoneMinutes = 0 })
{
    [Fact]
    public async Task Honour_of_the_evenings_away_waits_in_one_letter_that_is_written_at_the_return()
    {
        using ServerClient here = await OnLadder("Here"), away = await OnLadder("Away");
        var sequence = Record(away).Sequence;
        for (var day = 1; day <= 3; day++)
        {
            // One day at a time, each followed by a request of the other player, so that the
            // server really goes through every evening while Away stays silent.
            _server.Clock.Shift += TimeSpan.FromDays(1);
            await here.Do("sync/slowSync");
        }
        // Must come before Letters(away), whose request would end the absence.
        Assert.Equal(sequence, Record(away).Sequence);
        var honor = here.Record.GetInt("twm.bonus_honor");
        Assert.Equal([3 * honor], await Letters(here));
        Assert.Equal([3 * away.Record.GetInt("twm.bonus_honor")], await Letters(away));
    }

    [Fact]
    public async Task A_seat_in_the_Noble_Arena_pays_for_the_days_away()
    {
        using ServerClient here = await ServerClient.InWorld(_server, "Here"), away = await ServerClient.InWorld(_server, "Away");
        NobilityRow seat = _server.World.Tables.Need<NobilityRow>("5");
        foreach (ServerClient client in (ServerClient[])[here, away])
            await _server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", call => call.Player.Set("arena.nobility", int.Parse(seat.Id)));
        for (int day = 1; day <= 3; day++)
        {
            _server.Clock.Shift += TimeSpan.FromDays(1);
            await here.Do("sync/slowSync");
        }
        Assert.Equal(await Wages(here), await Wages(away));

        // Single fails on none and on several, so the wages of all three days must lie in one
        // letter. Comparing both players then needs no fixed amount.
        async Task<int> Wages(ServerClient client) =>
            (await client.Do("mail/getMails")).GetSubJsonTreeList("mails").Single(mail => mail.GetString("id") == seat.DailyMailId).GetInt("honor");
    }

    /// <summary>He has logged in once, three weeks ago.</summary>
    [Fact]
    public async Task Whoever_never_quits_the_game_has_his_guilds_matches_every_week()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "middle"));
        int before = 0;
        for (int week = 1; week <= 3; week++)
        {
            _server.Clock.GoTo(day: 7, hour: 12);
            // The first week only gives the number to start from, as before + 0 is reached at
            // once. Each later week must bring at least four matches more.
            int most = week == 1 ? 0 : 4;
            await Soon.Until(async () => await Matches() >= before + most, $"the matches of week {week}");
            before = await Matches();
        }

        // Works out matches from the score, since one letter can stand for several. A league_won
        // letter with a union_score of 240 counts 240 / 80 = 3, and a league_lost letter without a
        // score is raised to 40 and counts 40 / 40 = 1.
        async Task<int> Matches() => (await client.Do("mail/getMails")).GetSubJsonTreeList("mails").Where(static mail => mail.GetString("id") is "league_won" or "league_lost")
            .Sum(static mail => Math.Max(40, mail.GetInt("union_score", 0)) / (mail.GetString("id") == "league_won" ? 80 : 40));
    }

    /// <summary>Beside those of the new day, of which none is left over.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    public async Task Bought_fights_that_are_left_in_the_evening_are_there_in_the_morning(int unused)
    {
        using ServerClient client = await OnLadder("Here");
        int free = client.Record.GetInt("twm.challenge_times");
        // From zero, the number after the purchase is exactly what was bought.
        await _server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", static call => call.Player.Set("twm.challenge_times", 0));
        await client.Do("vip/buyTwmChallengeTimes");
        int bought = client.Record.GetInt("twm.challenge_times");
        Assert.True(bought > 0);
        // Adds free fights left over in the evening. With 5 free, 2 bought and 3 unused he has 5
        // in the evening and must have 7 in the morning, not 10. The second day shows that the
        // bought ones last and aren't added again.
        await _server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", call => call.Player.Add("twm.challenge_times", unused));
        for (int day = 0; day < 2; day++)
        {
            _server.Clock.Shift += TimeSpan.FromDays(1);
            await client.Do("sync/slowSync");
            Assert.Equal(free + bought, client.Record.GetInt("twm.challenge_times"));
        }
    }

    /// <summary>Though nobody has asked for the ladder since.</summary>
    [Fact]
    public async Task Whoever_stands_behind_somebody_who_leaves_the_ladder_knows_his_new_place()
    {
        using ServerClient one = await OnLadder("One"), other = await OnLadder("Other");
        // Both ask once more when both are on the ladder, so that each record holds a current
        // rank. Which of them stands higher is left open and found out below.
        foreach (ServerClient client in (ServerClient[])[one, other]) await client.Do("sync/slowSync");
        Assert.NotEqual(Place(one), Place(other));
        (ServerClient above, ServerClient below) = Place(one) < Place(other) ? (one, other) : (other, one);
        int before = Place(below);
        await above.Do("test/execCmd", ("name", "resetTwm"));
        await below.Do("sync/slowSync");
        // He has asked only for the ordinary synchronisation, so this alone must bring the place
        // that moved up by one.
        Assert.Equal(before - 1, Place(below));

        static int Place(ServerClient client) => client.Record.GetInt("twm.rank");
    }

    [Fact]
    public async Task A_letter_to_many_opens_no_record_and_arrives_once()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        var sequence = Record(client).Sequence;
        lock (_server.World.Gate)
            _server.World.Transactions.RunDue(call =>
            {
                // Two letters of the same kind that differ in ps_0 and honor stay apart, and so 7
                // and 8 are expected instead of 15.
                call.Post(client.Uid, "ladder_honor", ("honor", 7), ("ps_0", "3"));
                call.Post(client.Uid, "ladder_honor", ("honor", 8), ("ps_0", "2"));
            });
        Assert.Equal(sequence, Record(client).Sequence);
        // A refused request takes back everything, also that they had arrived.
        await client.Try("mail/takeMail", ("mail_uid", "nothing"));
        Assert.Equal([7, 8], await Letters(client));
        // Asking again must neither deliver the letters a second time nor lose them.
        Assert.Equal([7, 8], await Letters(client));
    }

    /// <summary>Else the box of somebody who was away for a year would hold hundreds. Whoever touches him meanwhile brings those into it that have come so far.</summary>
    [Fact]
    public async Task The_same_prize_again_and_again_is_one_letter()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        for (var day = 0; day < 3; day++)
            lock (_server.World.Gate)
            {
                _server.World.Transactions.RunDue(call => call.Post(client.Uid, "ladder_honor", ("honor", 7)));
                // Touching the player on the first day moves that letter into his box, while the
                // two later ones still wait outside. All three must still become one: 7 + 7 + 7 =
                // 21.
                if (day == 0) _server.World.Transactions.RunDue(call => call.Other(client.Uid));
            }
        Assert.Equal([21], await Letters(client));
    }

    /// <summary>It is taken back, and with it the days that it let pass.</summary>
    [Fact]
    public async Task Days_of_an_absence_begin_at_their_time_though_a_request_was_refused()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        _server.Clock.Shift += TimeSpan.FromDays(3);
        await client.Try("mail/takeMail", ("mail_uid", "nothing"));
        // Runs the check at a time one day back, when only two of the three days had passed. Had
        // the refused request left its reckoning behind, private.day would already be today's and
        // differ from the clock's day there.
        lock (_server.World.Gate)
            _server.Clock.At(_server.Clock.UtcNow.AddDays(-1), () => _server.World.Transactions.RunDue(call => Assert.Equal(_server.Clock.Day, call.Other(client.Uid).Int("private.day"))));
    }

    // The player is grown before he is assessed, and on return his client's record holds the twm
    // values that the tests read.
    private async Task<ServerClient> OnLadder(string name)
    {
        ServerClient client = await ServerClient.InWorld(_server, name);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "30"));
        await client.Do("twm/assessTw");
        return client;
    }

    // Takes the Gate for the lookup, because the server may be working on its records at the same
    // time.
    private Dravo.Server.Storage.Record Record(ServerClient client)
    {
        lock (_server.World.Gate) return _server.World.Records.Get(client.Uid);
    }

    // Gives the honor of each ladder_honor letter in the order the server sends them, so the
    // length of the list tells how many letters there are. Reading takes nothing out of the box.
    private static async Task<List<int>> Letters(ServerClient client) => (await client.Do("mail/getMails")).GetSubJsonTreeList("mails")
        .Where(static mail => mail.GetString("id") == "ladder_honor").Select(static mail => mail.GetInt("honor")).ToList();
}
