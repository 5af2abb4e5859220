/*
 * Tests what players may do to and for each other: friendship, gifts, fights, guilds, chat and
 * letters. Clients send requests to a server inside the test, where Do is used for what must
 * succeed and Try for what is expected to be refused with a certain word. A client's Record is its
 * own copy, so a change caused by somebody else is looked up after sync/slowSync. Time passes by
 * moving the server's clock, and some tests read the server's World directly.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Social;

/// <summary>Rights and limits between players, as the server holds them.</summary>
public sealed class PeopleTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Neighbours = 40, Seed = 2 })
{
    // Enters the world and is then raised to level 30 and given 1000 of item 5019, so that the
    // tests can start with grown players.
    private async Task<ServerClient> Player(string name)
    {
        ServerClient player = await ServerClient.InWorld(_server, name);
        await player.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1000));
        return player;
    }

    // Moves the clock of the server and not that of one player: whoever sends the command, time
    // passes for the others too.
    private static async Task Wait(ServerClient player, int seconds) => await player.Do("test/execCmd", ("name", "modify_time"), ("seconds", seconds));

    [Fact]
    public async Task A_number_finds_whoever_has_it_and_not_his_namesake()
    {
        // The one who came first takes the number of the one who comes after him.
        using ServerClient first = await Player("Anna");
        // Numbers are given out in order, so Anna can name herself after the player who comes
        // next. Nobody else may be created between this line and the second player.
        string next = $"{_server.World.Roles.FindPerson(first.Uid)!.Id + 1}";
        await first.Do("rename/updateActorName", ("name", next));
        using ServerClient second = await Player("Ben");
        // Makes sure that the number was guessed right; otherwise the search below would prove
        // nothing.
        Assert.Equal(next, $"{_server.World.Roles.FindPerson(second.Uid)!.Id}");
        // Both players fit the search, one by name and one by number. The number has to win, or a
        // player could hide another one behind his name.
        Assert.Equal(second.Uid, (await second.Do("friend/searchFriend", ("name", next))).GetString("info.uid"));
    }

    [Fact]
    public async Task Friends_give_each_other_stamina_once_a_day_and_fight()
    {
        using ServerClient anna = await Player("Anna");
        using ServerClient ben = await Player("Ben");
        // The search does not care about capitals: "ben" finds Ben.
        Assert.Equal(ben.Uid, (await anna.Do("friend/searchFriend", ("name", "ben"))).GetString("info.uid"));
        await anna.Do("friend/requestAddFriend", ("uid", ben.Uid));
        // Whoever asked cannot also agree. The request has to be answered from the other side.
        Assert.Equal("s_error_input", await anna.Try("friend/agreeAddFriend", ("uid", ben.Uid)));
        await ben.Do("friend/agreeAddFriend", ("uid", anna.Uid));
        // Ben's agreement changed Anna's data on the server, and her copy learns of it here. The
        // entry must have moved from her requests to her friends.
        await anna.Do("sync/slowSync");
        Assert.Equal(("Ben", false), (anna.Record.GetString($"friend.friends.{ben.Uid}.name"), anna.Record.HaveProperty($"friend.my_requests.{ben.Uid}")));

        await anna.Do("friend/giveStamina", ("uid", ben.Uid));
        Assert.Equal("s_error_give_stamina_tomorrow", await anna.Try("friend/giveStamina", ("uid", ben.Uid)));
        await ben.Do("sync/slowSync");
        // Both numbers are read before the gift is taken, because it has to arrive in full and
        // exactly once.
        int stamina = ben.Record.GetInt("stamina");
        int gift = ben.Record.GetInt($"friend.friends.{anna.Uid}.stamina");
        Assert.InRange(gift, 5, 9);
        await ben.Do("friend/takeStamina", ("uid", anna.Uid));
        Assert.Equal("s_error_stamina_had_get", await ben.Try("friend/takeStamina", ("uid", anna.Uid)));
        Assert.Equal(stamina + gift, ben.Record.GetInt("stamina"));
        // A day later the giver may give again, which was refused above.
        _server.Clock.Shift += TimeSpan.FromDays(1); // at the same hour
        await anna.Do("friend/giveStamina", ("uid", ben.Uid));

        JsonTree team = Trees.Of((anna.Record.GetSubJsonTree("hero")!.Keys.First(), new JsonTree()));
        await anna.Do("formation/update_mode_formation", ("mode", "arena"), ("formation", Trees.Of(("0", Trees.Of(("heroes", team))))));
        Assert.Equal(ben.Uid, (await anna.Do("friend/isCanFriendCombat", ("opponent_uid", ben.Uid))).GetString("opponent.uid"));
        // A result without a battle counts for nothing, and a battle has one result.
        Assert.True((await anna.Do("friend/endFriendCombat", ("opponent_uid", ben.Uid), ("result", "success"))).GetBool("repeat_request"));
        // Opens the one battle whose result will count. The same message was answered with
        // repeat_request before it and is again after the first result.
        await anna.Do("friend/startFriendCombat", ("opponent_uid", ben.Uid));
        Assert.Equal(1, (await anna.Do("friend/endFriendCombat", ("opponent_uid", ben.Uid), ("result", "success"))).GetInt("info.win_num"));
        Assert.True((await anna.Do("friend/endFriendCombat", ("opponent_uid", ben.Uid), ("result", "success"))).GetBool("repeat_request"));
        // combat_num goes down with each battle that one starts: Anna has 9 left of 10.
        Assert.Equal((1, 9), (anna.Record.GetInt($"friend_combat.{ben.Uid}.win_num"), anna.Record.GetInt($"friend_combat.{ben.Uid}.combat_num")));
        await ben.Do("sync/slowSync");
        // Ben's record gets the defeat, but his own 10 battles are untouched, since he did not
        // start this one.
        Assert.Equal((0, 1, 10), (ben.Record.GetInt($"friend_combat.{anna.Uid}.win_num"), ben.Record.GetInt($"friend_combat.{anna.Uid}.fail_num"), ben.Record.GetInt($"friend_combat.{anna.Uid}.combat_num")));

        // What was given stays given, also when the giver is a friend no more.
        await ben.Do("friend/giveStamina", ("uid", anna.Uid));
        await anna.Do("sync/slowSync");
        (stamina, gift) = (anna.Record.GetInt("stamina"), anna.Record.GetInt($"friend.friends.{ben.Uid}.stamina"));
        // Anna has not taken this gift. Ending the friendship removes the entry that holds it, so
        // the server has to credit it in the same step: with 100 stamina and a gift of 7 she must
        // end at 107.
        await ben.Do("friend/delFriend", ("uid", anna.Uid));
        await anna.Do("sync/slowSync");
        Assert.False(anna.Record.HaveProperty($"friend.friends.{ben.Uid}"));
        Assert.Equal(stamina + gift, anna.Record.GetInt("stamina"));
    }

    [Fact]
    public async Task Whoever_stays_for_days_sees_how_a_friends_hero_grows()
    {
        using ServerClient anna = await Player("Anna");
        using ServerClient ben = await Player("Ben");
        await anna.Do("friend/requestAddFriend", ("uid", ben.Uid));
        await ben.Do("friend/agreeAddFriend", ("uid", anna.Uid));
        await ben.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 60));
        // Anna's record holds a copy of Ben's hero, made when he stood at level 30. She stays
        // signed in for the whole day, so the copy must be renewed without a new entry.
        await Wait(anna, 24 * 3600);
        await anna.Do("sync/slowSync");
        Assert.Equal(60, anna.Record.GetInt($"friend.friends.{ben.Uid}.hero.level"));
    }

    [Fact]
    public async Task Who_waits_for_an_answer_is_called_as_he_is_called_now()
    {
        using ServerClient anna = await Player("Anna");
        using ServerClient ben = await Player("Ben");
        // An open request stands in two records, with the other one's name in each: under requests
        // at Ben's and under my_requests at Anna's. Both change their names while it is open, and
        // both copies have to follow.
        await anna.Do("friend/requestAddFriend", ("uid", ben.Uid));
        await anna.Do("rename/updateActorName", ("name", "Annabel"));
        await ben.Do("rename/updateActorName", ("name", "Benno"));
        foreach (ServerClient one in new[] { anna, ben }) await one.Do("sync/slowSync");
        Assert.Equal(("Annabel", "Benno"), (ben.Record.GetString($"friend.requests.{anna.Uid}.name"), anna.Record.GetString($"friend.my_requests.{ben.Uid}.name")));
    }

    [Fact]
    public async Task Whoever_has_risen_is_introduced_to_others()
    {
        using ServerClient anna = await Player("Anna");
        await anna.Do("friend/refreshSuggestFriends");
        Assert.NotEmpty(anna.Record.GetSubJsonTree("friend.suggest_friend.friends")!.Keys);
        await anna.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 60));
        // Suggestions fit the level at which they were made. The rise from 30 to 60 has to throw
        // them away, so that the next refresh looks for new people.
        Assert.False(anna.Record.HaveProperty("friend.suggest_friend.friends"));
        await anna.Do("friend/refreshSuggestFriends");
        // Suggested players are within ten levels of her own 60.
        Assert.All(anna.Record.GetSubJsonTree("friend.suggest_friend.friends")!.Keys, uid => Assert.InRange(anna.Record.GetInt($"friend.suggest_friend.friends.{uid}.level"), 50, 70));
    }

    [Fact]
    public async Task The_last_present_of_a_friend_who_has_left_can_be_taken()
    {
        using ServerClient anna = await Player("Anna");
        using ServerClient ben = await Player("Ben");
        await anna.Do("friend/requestAddFriend", ("uid", ben.Uid));
        await ben.Do("friend/agreeAddFriend", ("uid", anna.Uid));
        await anna.Do("friend/giveStamina", ("uid", ben.Uid));
        // The giver's castle is gone while her gift still lies in Ben's record.
        await anna.Do("nation/unbindActor", ("token", anna.Token), ("uid", anna.Uid));
        // Taking needs nothing from the giver any more, whereas giving something to her is
        // refused.
        await ben.Do("friend/takeStamina", ("uid", anna.Uid));
        Assert.Equal("s_player_gone", await ben.Try("friend/giveStamina", ("uid", anna.Uid)));
    }

    [Fact]
    public async Task Guilds_that_never_answer_keep_nobody_from_asking_another_one()
    {
        using ServerClient anna = await Player("Anna");
        List<string> guilds = [];
        // Six guilds, one more than a player may have open requests to. Each leader's client is
        // closed at the end of its round, but the guild stays.
        foreach (var name in (string[])["Ada", "Bo", "Cleo", "Dora", "Edda", "Finn"])
        {
            using ServerClient leader = await Player(name);
            await leader.Do("guild/createGuild", ("name", $"{name}'s Table"), ("logo", "guild_logo_2"));
            guilds.Add(leader.Record.GetString("guild.gid"));
        }
        foreach (var guild in guilds[..5]) await anna.Do("guild/requestJoin", ("gid", guild));
        // Five requests are open and fresh, so the sixth is turned away.
        Assert.Equal("s_guild_many_requests", await anna.Try("guild/requestJoin", ("gid", guilds[5])));
        // A day and a minute, so that the requests are surely older than a day.
        await Wait(anna, 86_400 + 60);
        await anna.Do("guild/requestJoin", ("gid", guilds[5]));
        // The new request pushed out the oldest one and no other: first to fifth became second to
        // sixth. The answer is sorted by uid and the expected list is in order of founding, so
        // this relies on guild uids that sort as they were given out.
        Assert.Equal(guilds[1..], (await anna.Do("guild/listGuilds")).GetSubJsonTreeList("list").FindAll(static guild => guild.GetBool("asked")).ConvertAll(static guild => guild.GetString("uid")).Order());
    }

    [Fact]
    public async Task Whoever_has_asked_a_guild_can_join_once_its_door_is_open()
    {
        using ServerClient anna = await Player("Anna");
        using ServerClient ben = await Player("Ben");
        await anna.Do("guild/createGuild", ("name", "Two Spoons"), ("logo", "guild_logo_2"));
        string gid = anna.Record.GetString("guild.gid");
        await ben.Do("guild/requestJoin", ("gid", gid));
        // With the door closed the guild counts as asked. Once it is open the mark must go,
        // although the old request was not answered, because the player has to be able to ask
        // again.
        foreach (bool isOpen in (bool[])[false, true])
        {
            await anna.Do("guild/setAutoJoin", ("auto_join", isOpen));
            JsonTree guild = (await ben.Do("guild/listGuilds")).GetSubJsonTreeList("list").Single(one => one.GetString("uid") == gid);
            Assert.Equal(!isOpen, guild.GetBool("asked"));
        }
        // The same request as before, but now it makes him a member at once.
        await ben.Do("guild/requestJoin", ("gid", gid));
        Assert.Equal(gid, ben.Record.GetString("guild.gid"));
    }

    [Fact]
    public async Task Only_the_leader_leads_and_no_guild_is_left_without_one()
    {
        using ServerClient anna = await Player("Anna");
        using ServerClient ben = await Player("Ben");
        await anna.Do("guild/createGuild", ("name", "Two Spoons"), ("logo", "guild_logo_2"));
        string gid = anna.Record.GetString("guild.gid");
        // Guild names are compared without regard to capitals, so "two spoons" is taken.
        Assert.Equal("s_guild_name_taken", await ben.Try("guild/createGuild", ("name", "two spoons"), ("logo", "guild_logo_2")));
        await ben.Do("guild/requestJoin", ("gid", gid));
        // An unanswered request does not make a member, and the guild's chat stays shut.
        Assert.Equal("s_guild_none", await ben.Try("chat/speak", ("channel", "guild"), ("words", "Am I in?")));
        await anna.Do("sync/slowSync");
        Assert.Equal(1, anna.Record.GetInt("guild.request_count"));
        await anna.Do("guild/approveJoin", ("req_uid", ben.Uid));
        await ben.Do("sync/slowSync");
        // Ben needs a sync to see that he was let in. Anna's count went down with the answer to
        // her own request.
        Assert.Equal((gid, 0), (ben.Record.GetString("guild.gid"), anna.Record.GetInt("guild.request_count")));

        // What belongs to the leader, tried by a plain member. The guild id goes with each
        // request, and all of them must fail for want of the right. listRequests needs no words of
        // its own and gets an empty pair to fit the table.
        foreach ((string path, (string, object?) body) in new (string, (string, object?))[]
                 {
                     ("changeNotice", ("notice", "Mine")), ("setAutoJoin", ("auto_join", true)), ("changeLogo", ("logo", "guild_logo_1")), ("changeName", ("name", "Mine")),
                     ("listRequests", ("", "")), ("appointLeader", ("mem_uid", ben.Uid)), ("kickMember", ("mem_uid", anna.Uid)),
                 })
            Assert.Equal("s_need_guild_leader_perm", await ben.Try("guild/" + path, body, ("gid", gid)));

        // A leader with members behind him must first hand over the lead. After that Anna can go
        // like anybody else.
        Assert.Equal("s_guild_leader_stays", await anna.Try("guild/leaveGuild"));
        await anna.Do("guild/appointLeader", ("mem_uid", ben.Uid));
        await anna.Do("guild/leaveGuild");
        Assert.Equal((ben.Uid, "Ben"), ((await ben.Do("guild/getGuildInfo")).GetString("g.leader_uid"), (await ben.Do("guild/getGuildInfo")).GetString("g.leader_name")));
        // Ben leads now, too, but he is the last one. He may leave, and the guild goes with him.
        await ben.Do("guild/leaveGuild");
        Assert.DoesNotContain((await anna.Do("guild/listGuilds")).GetSubJsonTreeList("list"), guild => guild.GetString("uid") == gid);
    }

    [Fact]
    public async Task A_guild_whose_leader_comes_no_more_is_led_by_a_member_who_does()
    {
        using ServerClient anna = await Player("Anna");
        using ServerClient ben = await Player("Ben");
        await anna.Do("guild/createGuild", ("name", "Two Spoons"), ("logo", "guild_logo_2"));
        // With the door open Ben becomes a member without being approved.
        await anna.Do("guild/setAutoJoin", ("auto_join", true));
        await ben.Do("guild/requestJoin", ("gid", anna.Record.GetString("guild.gid")));
        async Task<string> LeaderSeenByBen() => (await ben.Do("guild/getGuildInfo")).GetString("g.leader_uid");
        Assert.Equal(anna.Uid, await LeaderSeenByBen());
        // While nobody is there, nobody is missed.
        await Wait(ben, 60 * 86_400);
        // The sixty days passed without anybody there and do not count against Anna. Here Ben
        // looks in day after day, and after 13 of them she still leads.
        for (int day = 0; day < 13; day++)
        {
            Assert.Equal(anna.Uid, await LeaderSeenByBen());
            await Wait(ben, 86_400);
        }
        // Whoever has looked in meanwhile is missed anew.
        await anna.Enter();
        // Her return sets the count back to zero. The checks fall on day 0 to 13 after it, and the
        // last wait makes 14, when the lead passes to Ben. Had the 13 days above still counted,
        // she would have lost it in the second round.
        for (int day = 0; day < 14; day++)
        {
            Assert.Equal(anna.Uid, await LeaderSeenByBen());
            await Wait(ben, 86_400);
        }
        Assert.Equal(ben.Uid, await LeaderSeenByBen());
    }

    [Fact]
    public async Task Neighbours_answer_requests_and_knock_at_open_doors()
    {
        using ServerClient anna = await Player("Anna");
        using ServerClient ben = await Player("Ben");
        // A search by number finds one of the 40 neighbours, whom no client plays.
        string neighbour = (await anna.Do("friend/searchFriend", ("name", "10003"))).GetString("info.uid");
        await anna.Do("friend/requestAddFriend", ("uid", neighbour));
        // A guild with a closed door is picked on purpose: joining it takes somebody's answer,
        // while an open one would let her in at once.
        JsonTree closed = (await anna.Do("guild/listGuilds")).GetSubJsonTreeList("list").Find(static guild => !guild.GetBool("auto_join"))!;
        await anna.Do("guild/requestJoin", ("gid", closed.GetString("uid")));
        await ben.Do("guild/createGuild", ("name", "Open House"), ("logo", "guild_logo_1"));
        // Ten minutes are enough for a neighbour to accept the friendship, for the closed guild to
        // let Anna in and for somebody to ask at Ben's.
        await Wait(anna, 600);
        await anna.Do("sync/slowSync");
        await ben.Do("sync/slowSync");
        Assert.True(anna.Record.GetBool($"friend.friends.{neighbour}.house"));
        Assert.Equal(closed.GetString("uid"), anna.Record.GetString("guild.gid"));
        // Ben has not set auto_join, so whoever knocks is counted as a request and does not become
        // a member.
        Assert.True(ben.Record.GetInt("guild.request_count") > 0);
    }

    [Fact]
    public async Task A_guild_that_has_sent_members_away_is_found_by_others()
    {
        using ServerClient ben = await Player("Ben");
        await ben.Do("guild/createGuild", ("name", "Open House"), ("logo", "guild_logo_1"));
        await ben.Do("guild/setAutoJoin", ("auto_join", true));
        // Neighbours join by themselves as the days pass, and after two weeks the guild is full.
        List<JsonTree> full = await MembersAfter(14);
        // Twelve in all, with Ben among them, so eleven are sent away below.
        Assert.Equal(12, full.Count);
        foreach (JsonTree member in full.Where(member => member.GetString("uid") != ben.Uid)) await ben.Do("guild/kickMember", ("mem_uid", member.GetString("uid")));
        // Two days after the others were kicked, somebody new must have come. The guild may not
        // count as full because of those who left.
        Assert.True((await MembersAfter(2)).Count > 1);

        async Task<List<JsonTree>> MembersAfter(int days)
        {
            // Goes day by day and not in one leap, so that the server handles a request on each of
            // the days.
            for (int day = 0; day < days; day++) await Wait(ben, 86_400);
            return (await ben.Do("guild/listMember")).GetSubJsonTreeList("list");
        }
    }

    [Fact]
    public async Task Whoever_was_just_heard_was_just_there()
    {
        using ServerClient ben = await Player("Ben"), anna = await Player("Anna");
        await ben.Do("guild/createGuild", ("name", "Chatterboxes"), ("logo", "guild_logo_1"));
        await ben.Do("guild/setAutoJoin", ("auto_join", true));
        await anna.Do("guild/requestJoin", ("gid", ben.Record.GetString("guild.gid")));
        // Gives neighbours three days to join and to talk, since the test needs lines from them.
        for (int day = 0; day < 3; day++) await Wait(ben, 86_400);
        await anna.Do("chat/speak", ("channel", "guild"), ("words", "Still here!"));
        // The guild's chat is read from the server's own records, grouped by speaker. A lookup
        // gives an empty group for an unknown key, so members who said nothing pass the last
        // check.
        ILookup<string, DateTime> heard = _server.World.Records.Get($"shared:chat:{ben.Record.GetString("guild.gid")}").Tree.GetSubJsonTreeList("messages")
            .ToLookup(static line => line.GetString("uid"), static line => line.GetTime("time"));
        List<JsonTree> members = (await ben.Do("guild/listMember")).GetSubJsonTreeList("list");
        // At least one speaker has to be a neighbour who is a member; without one the last check
        // would say nothing about them.
        Assert.Contains(members, member => member.GetBool("house") && heard.Contains(member.GetString("uid")));
        Assert.Contains(anna.Uid, heard.Select(static speaker => speaker.Key));
        // Whoever spoke at a certain time must have been there then or later, so login_time may
        // not lie before any of his lines.
        Assert.All(members, member => Assert.All(heard[member.GetString("uid")], time => Assert.True(member.GetTime("login_time") >= time, member.GetString("name"))));
    }

    [Fact]
    public async Task Fifty_players_talk_at_once_and_a_silenced_one_does_not()
    {
        // The fifty players are also created at once, so registering and entering are put under
        // the same load as talking.
        ServerClient[] players = await Task.WhenAll(Enumerable.Range(0, 50).Select(i => Player($"Player {i}")));
        await Task.WhenAll(players.Select(static player => player.Do("chat/speak", ("channel", "world"), ("words", $"I am {player.Uid}"))));
        JsonTree said = _server.World.Records.Get("shared:chat:world").Tree.GetSubJsonTree("messages")!;
        // Each line holds its speaker's uid, so fifty different texts mean that no message was
        // lost or overwritten by another one sent at the same moment.
        Assert.Equal(50, said.Values.OfType<JsonTree>().Select(static line => line.GetString("words")).Distinct().Count());
        // The silence is laid on one player by uid. It is the second player who is refused, not
        // the one who sent the command.
        await players[0].Do("test/execCmd", ("name", "silence"), ("uid", players[1].Uid), ("minutes", 10));
        Assert.Equal("s_chat_silenced", await players[1].Try("chat/speak", ("channel", "world"), ("words", "Hello?")));
        // The players are held in an array, which a "using" cannot close, so they are closed one
        // by one.
        foreach (ServerClient player in players) player.Dispose();
    }

    [Fact]
    public async Task Nobody_talks_the_others_away_and_private_words_go_only_back()
    {
        using ServerClient anna = await Player("Anna");
        using ServerClient ben = await Player("Ben");
        // Five lines in quick succession are allowed and the sixth is refused. The limit is kept
        // for each speaker, so Ben can talk meanwhile, and after a minute Anna can go on.
        for (int line = 0; line < 5; line++) await anna.Do("chat/speak", ("channel", "world"), ("words", $"Line {line}"));
        Assert.Equal("s_chat_breath", await anna.Try("chat/speak", ("channel", "world"), ("words", "And another thing")));
        await ben.Do("chat/speak", ("channel", "world"), ("words", "My turn"));
        await Wait(anna, 61);
        await anna.Do("chat/speak", ("channel", "world"), ("words", "As I said"));

        // Nobody may open a private talk. Anna can write to Ben once there are words from him in
        // her record.
        Assert.Equal("s_feature_no_open", await anna.Try("chat/speak", ("channel", "private"), ("uid", ben.Uid), ("words", "Psst")));
        // Puts Ben's words there from inside the server, as a player could not start such a talk.
        // The gate is held because this runs beside the handling of requests.
        lock (_server.World.Gate) _server.World.Transactions.RunDue(call => call.Whisper(ben.Uid, anna.Uid, "Psst"));
        await anna.Do("chat/speak", ("channel", "private"), ("uid", ben.Uid), ("words", "Yes?"));
        // The whisper was written to Anna's side alone, so Ben has just her answer. She keeps
        // both, because a private line is stored with its speaker as well.
        Assert.Equal(["Yes?"], Private(ben));
        Assert.Equal(["Psst", "Yes?"], Private(anna));
        await ben.Do("nation/unbindActor", ("token", ben.Token), ("uid", ben.Uid));
        Assert.Equal("s_player_gone", await anna.Try("chat/speak", ("channel", "private"), ("uid", ben.Uid), ("words", "Hello?")));
    }

    // Reads the record on the server and not the client's copy, so no sync is needed before it.
    private List<string> Private(ServerClient player) =>
        _server.World.Records.Get(player.Uid).Tree.GetSubJsonTreeList("private.chat").ConvertAll(static line => line.GetString("words"));

    [Fact]
    public async Task A_letter_to_us_waits_until_it_is_answered_by_mail()
    {
        using ServerClient anna = await Player("Anna");
        using ServerClient master = await Player("Master");
        await anna.Do("email/sendGMEmail", ("title", "The soup"), ("text", "It has been cold since Monday."));
        // The letter waits in a list that is read by command, together with the name of its
        // sender.
        JsonTree letter = Assert.Single((await master.Do("test/execCmd", ("name", "lettersToUs"))).GetSubJsonTreeList("letters"));
        Assert.Equal(("Anna", "The soup"), (letter.GetString("name"), letter.GetString("title")));
        await master.Do("test/execCmd", ("name", "answerLetter"), ("number", letter.GetInt("number")), ("text", "We have found the lid."));
        Assert.Empty((await master.Do("test/execCmd", ("name", "lettersToUs"))).GetSubJsonTreeList("letters"));
        // An answered letter has left the list, and its number is no longer accepted. The player
        // cannot get two answers to one letter.
        Assert.Equal("s_error_input", await master.Try("test/execCmd", ("name", "answerLetter"), ("number", letter.GetInt("number")), ("text", "Again")));
        // The answer comes as an ordinary mail with the id "answer", which carries the title of
        // her letter first and the reply second.
        JsonTree answer = (await anna.Do("mail/getMails")).GetSubJsonTreeList("mails").Find(static mail => mail.GetString("id") == "answer")!;
        Assert.Equal(("The soup", "We have found the lid."), (answer.GetString("ps_0"), answer.GetString("ps_1")));
    }

    // Control signs and marks that turn the direction of writing go, a line break with its blank
    // shrinks to one blank, and the ends are trimmed. Of five marks piled on one letter two stay.
    // The joiner inside an emoji and the vowel signs of other scripts have to survive, so such
    // signs cannot simply all be dropped. A text made of nothing but invisible signs becomes
    // empty.
    [Theory]
    [InlineData("  \u0007Hello\n there\u202E ", "Hello there")]
    [InlineData("Z\u0335\u0336\u0337\u0338\u0339algo", "Z\u0335\u0336algo")]
    [InlineData("שלום 👩‍🚀 नमस्ते", "שלום 👩‍🚀 नमस्ते")]
    [InlineData("👍", "👍")]
    [InlineData("\u200B \u3164\u2800", "")]
    public void Typed_texts_keep_letters_and_lose_what_steers_a_screen(string typed, string clean) => Assert.Equal(clean, Dravo.Server.Content.TypedText.Clean(typed));
}
