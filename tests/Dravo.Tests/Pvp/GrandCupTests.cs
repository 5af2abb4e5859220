/*
 * Runs the cup against a server by requests alone, with a clock that jumps from day to day. A
 * player is grown, signs up early in the week, wins score matches on day 3, and from day 4 fights
 * one match per round in a bracket where places 1 to 16 lead to the champion on 31. Matches that
 * no player fights are decided on the server by the small program in s_quickFights, so tests wait
 * for them by asking again. WinScoreMatch and FightRound hold the order of requests that a match
 * needs: find an opponent, start, end.
 */
using Dravo.Server;

namespace Dravo.Tests.Pvp;

/// <summary>A whole week of the Grand Cup: sign-up, score matches, four rounds, a champion, and the prizes by mail.</summary>
[TakesLong]
public sealed class GrandCupTests() : ServerTests(new ServerOptions
{
    PasswordRounds = 10,
    Testers = ["*"],
    Seed = 1,
    ZoneMinutes = 0,
    Neighbours = 30,
    FightProgram = s_quickFights,
})
{
    /// <summary>Stands in for the program that fights: side A wins each battle at once, and all the others faint.</summary>
    private static readonly string[] s_quickFights = ["perl", "-ne", """
        $| = 1; my $fallen = join ",", map { qq("$_":{"S":"D"}) } /"(o-[^"]+)":/g;
        print qq({"winner":"a","use_time":1,"hero_state":{$fallen},"record":{"seq":{"data":"x"}}}\n)
        """];

    [Fact]
    public async Task A_week_ends_with_a_champion_and_reports_that_can_be_watched()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await client.Enter();
        GoTo(day: 1);
        // Three refusals with a reason each: no match without signing up, no second sign-up, and
        // no score match before its day.
        Assert.Equal("s_world_rank_match_no_enroll", await client.Try("rank_arena/matchOpponent2"));
        await client.Do("rank_arena/signUp2");
        Assert.Equal("s_zone_already_enroll", await client.Try("rank_arena/signUp2"));
        Assert.Equal("s_world_rank_match_integral_time", await client.Try("rank_arena/matchOpponent2"));

        GoTo(day: 3);
        var entrants = await Entrants(client);
        // Ten matches are the limit, so the eleventh request is refused. All were won, and the
        // rank counts from 0, so 0 is the first place.
        for (var one = 0; one < 10; one++) await WinScoreMatch(client);
        Assert.Equal("s_cup_no_matches_left", await client.Try("rank_arena/matchOpponent2"));
        Assert.Equal(0, (await client.Do("rank_arena/scoreRank", ("zone_id", "3"), ("count", 20))).GetInt("my_rank_no", -1));

        // The player must win each round himself to reach place 31, and FightRound can only be
        // called on the day of its round.
        for (var round = 1; round <= CupWeek.Rounds; round++)
        {
            GoTo(CupWeek.DayOfRound(round));
            await FightRound(client, round);
        }
        // The count of day 3 must hold to the end: neither the rounds nor the days change who has
        // entered.
        Assert.Equal(entrants, await Entrants(client));
        JsonTree bracket = await Bracket(client);
        Assert.Equal(client.Uid, bracket.GetString("sixteen.31.uid"));
        // Places 17 to 31 are the fifteen matches, 8, 4, 2 and 1 per round, and each must have
        // left a report.
        Assert.All(Enumerable.Range(17, 15), place => Assert.NotEmpty(bracket.GetString($"sixteen.{place}.report_uid")));
        // Place 24 is where the winner of 15 and 16 goes, the last match of the first round.
        JsonTree report = await client.Do("battleReportMgr/req_getReport", ("report_uid", bracket.GetString("sixteen.24.report_uid")));
        Assert.All(report.GetSubJsonTreeList("battles"), static battle => Assert.NotEmpty(battle.GetString("seq.data")));

        var letters = (await client.Do("mail/getMails")).GetSubJsonTreeList("mails").ConvertAll(static letter => letter.GetString("id"));
        Assert.Contains("cup_0", letters);
        Assert.Equal(1, (await client.Do("rank_arena/recordRank", ("zone_id", "3"), ("count", 20))).GetSubJsonTreeList("rank")[0].GetInt("champion", 0));
        // In the new week the old bracket is found in the history, and the sign-up is open again
        // for someone who took part last week.
        GoTo(day: 8);
        Assert.Equal(client.Uid, (await client.Do("rank_arena/getArenaHistoryInfo", ("zone_id", "3"))).GetString("sixteen.31.uid"));
        await client.Do("rank_arena/signUp2");
    }

    /// <summary>Whoever doesn't come is fought for by his teams, and whoever leaves a match has no second try.</summary>
    [Fact]
    public async Task Teams_finish_what_their_player_does_not()
    {
        using ServerClient client = await AmongSixteen();
        JsonTree match = await client.Do("rank_arena/matchSixteenBattleOpponent2");
        // Entering again after the match was begun counts as leaving it. The victory sent
        // afterwards is answered as a repeated request and changes nothing.
        await client.Enter();
        Assert.True((await client.Do("rank_arena/endSixteenCombat2", ("opponent_uid", match.GetString("opponent_uid")),
            ("report_uid", match.GetString("report_uid")), ("result", "success"), ("all_over", true))).GetBool("repeat_request", false));
        Assert.Equal("s_cup_left", await client.Try("rank_arena/matchSixteenBattleOpponent2"));
        // The server must finish the other rounds without him; a name on place 31 shows that it
        // did.
        GoTo(day: 8);
        await Until(async () => (await client.Do("rank_arena/getArenaHistoryInfo", ("zone_id", "3"))).GetString("sixteen.31.name").Length > 0);
    }

    /// <summary>On Wednesday that is the last score match, on Sunday the final.</summary>
    [Fact]
    public async Task A_match_that_was_begun_before_midnight_counts_after_it()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await client.Enter();
        GoTo(day: 2);
        await client.Do("rank_arena/signUp2");
        GoTo(day: 3);
        // Nine matches now leave the tenth, the last one allowed, for the minutes before midnight.
        for (var one = 0; one < 9; one++) await WinScoreMatch(client);
        // 23.95 is 23:57, so the six minutes added during the match lead to 00:03 of the next day.
        _server.Clock.GoTo(day: 3, hour: 23.95);
        await WinScoreMatch(client, async () =>
        {
            _server.Clock.Shift += TimeSpan.FromMinutes(6);
            // Someone asks for the bracket after midnight, but the places may not be given yet,
            // since the open match can still change the ranking.
            Assert.Empty((await Bracket(client)).GetSubJsonTree("sixteen")!.Keys);
        });
        for (var round = 1; round < CupWeek.Rounds; round++)
        {
            GoTo(CupWeek.DayOfRound(round));
            await FightRound(client, round);
        }
        _server.Clock.GoTo(day: 7, hour: 23.95);
        // When the final ends it is already Monday, and the player belongs to no cup any more. The
        // next request is therefore refused for want of a sign-up, not because the round is over.
        await FightRound(client, CupWeek.Rounds, over: "s_world_rank_match_no_enroll", async () =>
        {
            _server.Clock.Shift += TimeSpan.FromMinutes(6);
            // The request after midnight gives the server occasion to close the week, which must
            // wait for the final under way.
            await Bracket(client);
        });
        Assert.Equal(client.Uid, (await client.Do("rank_arena/getArenaHistoryInfo", ("zone_id", "3"))).GetString("sixteen.31.uid"));
        Assert.Equal(0, client.Record.GetInt("rank_arena.zone_id"));
    }

    /// <summary>His opponent may be a player, too, and be done with him first.</summary>
    [Fact]
    public async Task Whose_match_was_decided_meanwhile_is_told_so()
    {
        using ServerClient client = await AmongSixteen();
        JsonTree match = await client.Do("rank_arena/matchSixteenBattleOpponent2");
        var seat = (await Bracket(client)).GetInt("my_index");
        // Reports the match as won by the other side, as the fighting program's result would be.
        // The odd place of a pair is side a: from seat 3 the match leads to place 18, and b, on
        // seat 4, is the winner.
        await _server.World.Transactions.RunOutside(call => _server.World.Endpoints.Due["cup.won"](call, Trees.Of(("zone", "3"), ("week", call.Shared("cup:3").Int("week")),
            ("place", CupWeek.Next(seat)), ("match", Trees.Of(("winner", seat % 2 == 1 ? "b" : "a"), ("battles", new List<object?>()))))));
        // The player's own victory comes too late and gets an error in the answer, in place of a
        // second result.
        Assert.Equal("s_round_match_over", (await client.Do("rank_arena/endSixteenCombat2", ("opponent_uid", match.GetString("opponent_uid")),
            ("report_uid", match.GetString("report_uid")), ("result", "success"), ("all_over", true))).GetString("error"));
    }

    /// <summary>Else one of them fights for nothing.</summary>
    [Fact]
    public async Task Of_two_players_only_one_fights_their_match()
    {
        using ServerClient client = await AmongSixteen(), other = await ServerClient.InWorld(_server, "Rival");
        await other.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await other.Enter();
        var seat = (await Bracket(client)).GetInt("my_index");
        await _server.World.Transactions.RunOutside(call =>
        {
            // Puts the second player on the other place of the pair: 6 for seat 5, 5 for seat 6.
            // He never signed up, so his record must be given the zone as well.
            call.Shared("cup:3").Set($"sixteen.{(seat % 2 == 1 ? seat + 1 : seat - 1)}.uid", other.Uid);
            call.Other(other.Uid).Set("rank_arena.zone_id", 3);
        });
        // Whoever begins first holds the match, and the other is refused. Once the first has left,
        // the second may fight, and then the first is refused in his turn.
        await client.Do("rank_arena/matchSixteenBattleOpponent2");
        Assert.Equal("s_cup_fought", await other.Try("rank_arena/matchSixteenBattleOpponent2"));
        // He has left it.
        await client.Enter();
        await other.Do("rank_arena/matchSixteenBattleOpponent2");
        Assert.Equal("s_cup_fought", await client.Try("rank_arena/matchSixteenBattleOpponent2"));
    }

    /// <summary>On Monday the matches of the last days are still to be fought, since nobody has asked for the zone.</summary>
    [Fact]
    public async Task Who_signs_up_while_last_week_is_not_over_takes_part_in_the_new_one()
    {
        using ServerClient client = await SignUpEarly();
        // Last week's champion must still be found, although the sign-up for the new week came
        // first.
        await Until(async () => (await client.Do("rank_arena/getArenaHistoryInfo", ("zone_id", "3"))).GetString("sixteen.31.name").Length > 0);
        // Closing the old week may not wipe out the sign-up, which stands in the same shared
        // record.
        Assert.True(_server.World.Records.Get("shared:cup:3").Tree.HaveProperty($"signed.{client.Uid}"));
    }

    /// <summary>And that whole week passes while the server is off.</summary>
    [Fact]
    public async Task Who_signs_up_and_fights_no_match_still_has_a_place_and_its_prize()
    {
        using ServerClient client = await SignUpEarly();
        // Day 15 is the Monday after the week he signed up for, so the clock jumps over all of its
        // phases at once.
        GoTo(day: 15);
        List<string> prizes = _server.World.Tables.Need<WorldRankMatchRow>("3").ScoresMatchReward;
        // Each try asks for the bracket first, because a request for the zone is what moves it on.
        // Any letter from the list of score prizes will do, since his place isn't known.
        await Until(async () =>
        {
            await Bracket(client);
            return (await client.Do("mail/getMails")).GetSubJsonTreeList("mails").Exists(letter => prizes.Contains(letter.GetString("id")));
        });
    }

    /// <summary>Thursday noon, after a day of won score matches.</summary>
    private async Task<ServerClient> AmongSixteen()
    {
        ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await client.Enter();
        GoTo(day: 2);
        await client.Do("rank_arena/signUp2");
        GoTo(day: 3);
        // Winning all ten matches makes sure of a place among the sixteen.
        for (var one = 0; one < 10; one++) await WinScoreMatch(client);
        GoTo(day: 4);
        return client;
    }

    /// <summary>On a Monday, while the matches of the week before still run.</summary>
    private async Task<ServerClient> SignUpEarly()
    {
        ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await client.Enter();
        GoTo(day: 3);
        // This request begins the cup's week in the zone; without it there would be no last week
        // to finish on day 8.
        await Bracket(client);
        GoTo(day: 8);
        await client.Do("rank_arena/signUp2");
        return client;
    }

    // Wins one score match and checks that it counts once. What is passed as meanwhile runs
    // between start and end, where a test can let midnight pass.
    private static async Task WinScoreMatch(ServerClient client, Func<Task>? meanwhile = null)
    {
        JsonTree match = await client.Do("rank_arena/matchOpponent2");
        (string, object?)[] one = [("opponent_uid", match.GetString("opponent.uid")), ("battle_index", 0), ("report_uid", match.GetString("report_uid")), ("result", "success"), ("all_over", true)];
        await client.Do("rank_arena/startCombat", one);
        if (meanwhile is not null) await meanwhile();
        JsonTree end = await client.Do("rank_arena/endCombat", one);
        // The field a_score_change holds the score after the match, so the gain is its difference
        // from a_score: 15 for a victory.
        Assert.Equal(15, end.GetInt("a_score_change", 0) - end.GetInt("a_score", 0));
        // The same end sent again must be recognised as a repetition and bring no more points.
        Assert.True((await client.Do("rank_arena/endCombat", one)).GetBool("repeat_request", false));
    }

    // Fights the player's match of a round once all others are decided. In round 1 the places 17
    // to 24 are filled by it, so seven of the eight must have a uid; in the final there is no
    // other to wait for. The parameter over is the error expected when he asks for another match
    // afterwards.
    private async Task FightRound(ServerClient client, int round, string over = "s_match_not_open", Func<Task>? meanwhile = null)
    {
        // The others fight at once; the player takes his time.
        await Until(async () => Enumerable.Range(17, 15).Where(place => CupWeek.RoundOf(CupWeek.Before(place).A) == round).ToList() is var places
            && await Bracket(client) is var bracket && places.Count(place => bracket.GetString($"sixteen.{place}.uid").Length > 0) == places.Count - 1);
        JsonTree match = await client.Do("rank_arena/matchSixteenBattleOpponent2");
        (string, object?)[] one = [("opponent_uid", match.GetString("opponent_uid")), ("battle_index", 0), ("report_uid", match.GetString("report_uid")),
            ("result", "success"), ("all_over", true), ("playback_seq", Trees.Of(("seq", Trees.Of(("data", "x")))))];
        // The playback sent with the battle is what the report later shows under seq.data, so
        // without it the check of the reports would fail for his matches.
        await client.Do("rank_arena/startSixteenCombat", one);
        if (meanwhile is not null) await meanwhile();
        await client.Do("rank_arena/endSixteenCombat2", one);
        Assert.Equal(over, await client.Try("rank_arena/matchSixteenBattleOpponent2"));
    }

    private static async Task<int> Entrants(ServerClient client) => (await client.Do("rank_arena/signUpCount", ("zone_id", "3"))).GetInt("count", 0);

    // Gives the whole answer: the places lie under sixteen, and my_index beside them is the
    // player's own seat.
    private static Task<JsonTree> Bracket(ServerClient client) => client.Do("rank_arena/getArenaInfo", ("zone_id", 3));

    private static Task Until(Func<Task<bool>> holds) => Soon.Until(holds, "the matches' end");

    /// <summary>Noon of a day of the next week; day 8 is the Monday after it.</summary>
    private void GoTo(int day) => _server.Clock.GoTo(day, hour: 12);
}
