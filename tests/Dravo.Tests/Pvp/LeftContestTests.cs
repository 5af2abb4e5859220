/*
 * Sends the commands of a client straight to the server, to see what becomes of an arena challenge
 * or a guild match that is left, reported too often or not played at all. Grown makes a player
 * with a sample account, RoomOf finds the room of his guild's match, and Letters counts the news
 * of decided matches. Calling Enter again stands for leaving and coming back. Do is used where a
 * command should succeed, and Try where its result code is to be compared. The clock is set before
 * the commands that depend on the day of the league.
 */
using Dravo.Server;

namespace Dravo.Tests.Pvp;

/// <summary>Whoever leaves a contest between two of its battles pays for it once and has no second try; nobody fights for others.</summary>
public sealed class LeftContestTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1, ZoneMinutes = 0, Neighbours = 30 })
{
    // The contest is left after two battles reported as won, without arena/endCombat. The ticket
    // stays spent, and the victories bring no stars.
    [Fact]
    public async Task A_noble_challenge_costs_its_ticket_and_gives_nothing()
    {
        using ServerClient client = await Grown();
        int tickets = client.Record.GetInt("arena.challenge_times", 0), stars = client.Record.GetInt("arena.stars", 0);
        string opponent = (await client.Do("arena/openArenaView")).GetSubJsonTreeList("match")[0].GetString("uid");
        string report = (await client.Do("arena/startCombat", ("opponent_uid", opponent))).GetString("report_uid");
        (string, object?)[] battle = [("opponent_uid", opponent), ("report_uid", report), ("result", "success")];
        await client.Do("arena/oneBattleOver", battle);
        await client.Do("arena/oneBattleOver", battle);
        // From here on the contest counts as left, so both kinds of report for it must be answered
        // as repeats.
        await client.Enter();
        foreach (string path in (string[])["arena/oneBattleOver", "arena/endCombat"])
            Assert.True((await client.Do(path, battle)).GetBool("repeat_request", false));
        Assert.Equal((tickets - 1, stars), (client.Record.GetInt("arena.challenge_times", 0), client.Record.GetInt("arena.stars", 0)));
    }

    // Follows one match from the day when it can't be begun yet to its result. The leader begins
    // it and leaves, after which he can't begin it again, and the teams decide it without him.
    [Fact]
    public async Task A_guild_match_is_finished_by_the_teams()
    {
        _server.Clock.GoTo(day: 1, hour: 12);
        using ServerClient client = await Grown();
        (string, object?)[] guild = [("gid", client.Record.GetString("guild.gid"))];
        Assert.Equal("s_match_not_open", await client.Try("guild_match/startBattle", await RoomOf(client, guild)));
        // The room is asked for again on the day of the match instead of reusing the answer from
        // day 1.
        _server.Clock.GoTo(day: 3, hour: 12);
        (string, object?)[] room = await RoomOf(client, guild);
        // Any room but his own guild's, to show that a player can neither place a team nor begin a
        // match there.
        string foreign = (await client.Do("guild_match/listRooms")).GetSubJsonTreeList("rooms").ConvertAll(static one => one.GetString("uid")).Find(uid => uid != (string)room[0].Item2!)!;
        Assert.Equal("s_error_input", await client.Try("guild_match/setTeam", ("room_uid", foreign)));
        Assert.Equal("s_need_guild_leader_perm", await client.Try("guild_match/startBattle", ("room_uid", foreign)));

        // Each member fights with one team.
        JsonTree teams = new JsonTree();
        // Builds three teams of one hero each under the keys 0, 1 and 2. The server must refuse
        // them together and accept team 0 alone.
        foreach ((int number, string hero) in client.Record.GetSubJsonTree("hero")!.Keys.Take(3).Index()) teams[$"{number}"] = Trees.Of(("heroes", Trees.Of((hero, new JsonTree()))));
        Assert.Equal("s_error_input", await client.Try("formation/update_mode_formation", ("mode", "guild_match"), ("formation", teams)));
        await client.Do("formation/update_mode_formation", ("mode", "guild_match"), ("formation", Trees.Of(("0", teams["0"]))));
        await client.Do("guild_match/setTeam", room);
        JsonTree seen = (await client.Do("guild_match/getRoomDetailByGid", guild)).GetSubJsonTree("room")!;
        // The guild may stand on either side of the room, so the side is looked up before its
        // teams are read.
        string side = seen.GetString("a.gid") == (string)guild[0].Item2! ? "a" : "b";
        List<string> members = seen.GetSubJsonTreeList($"{side}.formation").ConvertAll(static team => team.GetString("actor_info.uid"));
        Assert.Contains(client.Uid, members);
        // Equal only if no uid occurs twice, that is, if no member has more than one team.
        Assert.Equal(members.Distinct(), members);

        await client.Do("guild_match/startBattle", room);
        await client.Enter();
        // The second start comes while the match may still be undecided, and is refused because
        // the leader has left. Once there is a report, the refusal changes to s_round_match_over.
        Assert.Equal("s_cup_left", await client.Try("guild_match/startBattle", room));
        await Soon.Until(async () => (await client.Do("guild_match/getRoomDetailByGid", guild)).GetString("room.report_uid").Length > 0, "the match's end");
        Assert.Equal("s_round_match_over", await client.Try("guild_match/startBattle", room));
        JsonTree over = (await client.Do("guild_match/getRoomDetailByGid", guild)).GetSubJsonTree("room")!;
        // Collects the guilds with exactly one win and expects the winner alone. With wins of 1
        // and 0 the list has one entry; if both sides or neither had 1, it would not match.
        Assert.Equal([over.GetString("winner")], ((string[])["a", "b"]).Where(one => over.GetInt($"{one}.wins") == 1).Select(one => over.GetString($"{one}.gid")));
        Assert.Equal(1, await Letters(client));
    }

    /// <summary>On two evenings, though nobody has looked at the league since the sign-up.</summary>
    [Fact]
    public async Task Guild_matches_that_no_leader_begins_are_fought_in_the_evening()
    {
        // Apart from growing the player, the test asks for nothing but mails, so no guild command
        // of its own can set the matches going.
        _server.Clock.GoTo(day: 1, hour: 12);
        using ServerClient client = await Grown();
        for (int round = 1; round <= 2; round++)
        {
            // Round 1 falls on day 3 and round 2 on day 4, both shortly after 23 o'clock.
            _server.Clock.GoTo(day: 2 + round, hour: 23.1);
            await Soon.Until(async () => await Letters(client) >= round, $"the match of round {round}");
        }
        // The loop is content with at least one letter a round; this makes sure that there was no
        // second one for the same match.
        Assert.Equal(2, await Letters(client));
    }

    /// <summary>He has closed the game, and with it the server, and doesn't come back before the last call, or before the round is over: the leader, or a member of a guild that a neighbour leads.</summary>
    [Theory]
    [InlineData("complete", true, 23.1)]
    [InlineData("complete", true, 24.1)]
    [InlineData("complete", false, 24.1)]
    [InlineData("middle", false, 24.1)]
    public async Task A_guild_match_is_decided_though_nobody_is_there(string stage, bool isBegun, double hour)
    {
        // The hour 24.1 lies past the end of day 3, so the clock jumps over the whole evening at
        // once, and a match that should have been fought in it must still be decided.
        _server.Clock.GoTo(day: 3, hour: 9);
        using ServerClient client = await Grown(stage);
        (string, object?)[] room = await RoomOf(client, [("gid", client.Record.GetString("guild.gid"))]);
        // Not begun in the last two cases: once by a leader who simply doesn't, once because the
        // player isn't the leader.
        if (isBegun) await client.Do("guild_match/startBattle", room);
        _server.Clock.GoTo(day: 3, hour);
        await Soon.Until(async () => await Letters(client) > 0, "the match's end");
    }

    /// <summary>Nor does it help to report more battles than there were, or to leave before the end is told.</summary>
    [Theory]
    [InlineData("success")]
    [InlineData("fail")]
    public async Task A_guild_match_is_over_with_its_last_battle(string result)
    {
        // Sends the same result again and again until the server refuses it, then leaves without
        // guild_match/endBattle. The match must already be decided by then, with one letter for
        // it.
        _server.Clock.GoTo(day: 3, hour: 12);
        using ServerClient client = await Grown();
        string gid = client.Record.GetString("guild.gid");
        (string, object?)[] guild = [("gid", gid)], room = await RoomOf(client, guild);
        (string, object?)[] battle = [("report_uid", (await client.Do("guild_match/startBattle", room)).GetString("report_uid")), ("result", result)];
        int fought = 0;
        // Counts the accepted reports. The limit of 9 keeps the loop from running forever if none
        // is refused, and 9 then fails the range of 1 to 5 below.
        for (; fought < 9 && await client.Try("guild_match/endOneBattle", battle) == "ok"; fought++) { }
        Assert.InRange(fought, 1, 5);
        await client.Enter();
        // Checks both directions: victories make the guild the winner, and defeats must not.
        Assert.Equal(result == "success", (await client.Do("guild_match/getRoomDetailByGid", guild)).GetString("room.winner") == gid);
        Assert.Equal(1, await Letters(client));
    }

    /// <summary>In the evening both begin at about the same time.</summary>
    [Fact]
    public async Task A_guild_match_that_its_leader_fights_is_not_decided_by_the_teams()
    {
        // The leader has begun his match when the result of a fight between the teams arrives as
        // well. His own battles must decide.
        _server.Clock.GoTo(day: 3, hour: 22.5);
        using ServerClient client = await Grown();
        string gid = client.Record.GetString("guild.gid");
        (string, object?)[] guild = [("gid", gid)], room = await RoomOf(client, guild);
        (string, object?)[] battle = [("report_uid", (await client.Do("guild_match/startBattle", room)).GetString("report_uid")), ("result", "success")];
        JsonTree both = (await client.Do("guild_match/getRoomDetailByGid", guild)).GetSubJsonTree("room")!;
        string other = both.GetString("a.gid") == gid ? both.GetString("b.gid") : both.GetString("a.gid");
        // Calls the handler directly with a finished match in which side a, the other guild, has
        // won. If this result were taken, the last check would find the other guild as the winner.
        await _server.World.Transactions.RunOutside(call => _server.World.Endpoints.Due["guild_match.over"](call, Trees.Of(("nation", "1"), ("day", _server.Clock.LocalNow.DayNumber()),
            ("room", room[0].Item2), ("a", other), ("b", gid), ("match", Trees.Of(("winner", "a"), ("battles", new List<object?>()))))));
        // Reports victories until the server accepts no more, so the number of battles needn't be
        // known here.
        while (await client.Try("guild_match/endOneBattle", battle) == "ok") { }
        await client.Do("guild_match/endBattle", [.. room, .. battle]);
        Assert.Equal(gid, (await client.Do("guild_match/getRoomDetailByGid", guild)).GetString("room.winner"));
    }

    [Fact]
    public async Task A_guild_that_is_no_more_has_lost()
    {
        _server.Clock.GoTo(day: 3, hour: 12);
        using ServerClient client = await Grown();
        string gid = client.Record.GetString("guild.gid");
        await client.Do("guild_match/listRooms");
        // Puts a list of two in place of the league's guilds, so that the player's guild is paired
        // with a uid that stands for a dissolved one. The room is looked up after this, since the
        // pairing has changed.
        await _server.World.Transactions.RunOutside(call => call.Shared("guild_match:1").Set("guilds", new List<string> { "gone", gid }));
        (string, object?)[] room = await RoomOf(client, [("gid", gid)]);
        string report = (await client.Do("guild_match/startBattle", room)).GetString("report_uid");
        // Ends the match without a single battle reported; the guild wins because there is nobody
        // on the other side.
        await client.Do("guild_match/endBattle", [.. room, ("report_uid", report)]);
        Assert.Equal(gid, (await client.Do("guild_match/getRoomDetail", room)).GetString("room.winner"));
    }

    // Counts victories and defeats alike, so the number says how many matches were decided for
    // this player, whatever their outcome. Other mails are left out.
    private static async Task<int> Letters(ServerClient client) =>
        (await client.Do("mail/getMails")).GetSubJsonTreeList("mails").Count(static mail => mail.GetString("id") is "league_won" or "league_lost");

    // Gives the room as a ready argument list, which can be passed on as it is or spread together
    // with others. The uid itself is room[0].Item2.
    private static async Task<(string, object?)[]> RoomOf(ServerClient client, (string, object?)[] guild) =>
        [("room_uid", (await client.Do("guild_match/getRoomDetailByGid", guild)).GetString("room.uid"))];

    // Enters again after the sample has been grown, before a test reads the record. The caller
    // owns the client and has to dispose of it.
    private async Task<ServerClient> Grown(string stage = "complete")
    {
        ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", stage));
        await client.Enter();
        return client;
    }
}
