/*
 * Plays social features end to end between two accounts on one server: a whole game client,
 * _player, and a bare ServerClient called Marigold. Steps of the other side are awaited requests,
 * while the player's side acts through screens, controllers or requests and is then watched with
 * Game.Until. Within a test the steps build on one another: a friend request must arrive before it
 * can be agreed to, and a guild must exist before he can join it. Expected refusals are compared
 * as error codes, and the results are read from the player's record, his controllers or the
 * server's own records.
 */
using Dravo.Server.Features;

namespace Dravo.Tests.Social;

/// <summary>An evening of two players, from the first hello to a guild of their own.</summary>
[Collection("client"), TakesLong]
public sealed class TwoPlayersTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test, so no test sees the friends, letters
    /// or guilds of another; Dispose ends the client afterwards.
    /// </summary>
    private readonly PlayingClient _player = new(SamplePlayer.Middle);

    private GameDriver Game => _player.Game;

    /// <summary>
    /// Looked up at each use, so that a test which starts again or builds the main player anew
    /// doesn't go on asking a controller it got before.
    /// </summary>
    private ChatController Chat => _player.Actor.GetChatController()!;

    private string Uid => _player.Record.GetString("uid");

    public void Dispose() => _player.Dispose();

    /// <summary>
    /// Compares the whole text of a message, not a part of it, and ignores who has spoken. It asks
    /// the client's own list, so it serves as a condition for Game.Until.
    /// </summary>
    private bool Hears(string channel, string words) => Chat.GetChatList(channel).Exists(line => line.GetString("words") == words);

    [Fact]
    public async Task They_talk_become_friends_fight_and_share_a_guild()
    {
        using ServerClient other = await ServerClient.InWorld(_player.Server, "Marigold");
        await other.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        await other.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1000));
        // The sample player may have a guild already; an empty gid means none. He has to be an
        // outsider for the silence checked below and for the request to join.
        if (_player.Record.GetString("guild.gid").Length > 0) _player.Ask("guild/leaveGuild");

        // The guild's talk is for its members, whatever an outsider asks for.
        await other.Do("guild/createGuild", ("name", "Two Spoons"), ("logo", "guild_logo_2"));
        string gid = other.Record.GetString("guild.gid");
        await other.Do("chat/speak", ("channel", "guild"), ("words", "Only for us"));
        await other.Do("chat/speak", ("channel", "world"), ("words", "Who has [Maren Vale]?"));
        _player.Ask("chat/syncChat", JsonTree.Create("channel", "guild", "gid", gid));
        // Silence can't be waited for, so the world's message is the yardstick: it was spoken
        // after the guild's, and once it is here the guild's has had its chance. The half second
        // that follows leaves room for a straggler.
        Game.Until(() => Hears("world", "Who has [Maren Vale]?"), what: "the world's talk");
        Game.Run(0.5f);
        Assert.Empty(Chat.GetChatList("guild"));

        // A message waits to be read.
        Assert.Equal(1, Chat.GetUnread("world"));
        // The refused text must leave no trace either: the last line of the world's chat is read
        // below and still has to be Marigold's question.
        Assert.Equal("s_error_input", await other.Try("chat/speak", ("channel", "world"), ("words", new string('x', 100_000))));
        Game.Root.GotoState("City", false, null);
        Game.WaitForState("City");
        Game.Click("MainUI", "chat_channel");
        Game.WaitFor("ChatMainUI");
        // Opening the chat has brought the count from 1 to 0, without a click on the message
        // itself.
        Assert.Equal(0, Chat.GetUnread("world"));
        // Rows are numbered from 0 as in the list, so the newest of 3 messages is row 2. The same
        // number finds the name to click on further down.
        int last = Chat.GetChatList("world").Count - 1;
        Label words = Game.Widget("ChatMainUI", $"chat_list/{last}/words").GetComponent<Label>()!;
        // The square brackets belong to what was typed and must reach the screen as they are.
        Assert.Equal("Who has [Maren Vale]?", words.PlainText);

        Game.Click("ChatMainUI", $"chat_list/{last}/name");
        Game.Click("ChatTargetUI", "add_friend");
        Game.ClickAnswer(0);
        // The request has to be in the record before the other side agrees to it.
        Game.Until(() => _player.Record.HaveProperty($"friend.my_requests.{other.Uid}"), what: "the request");
        await other.Do("friend/agreeAddFriend", ("uid", Uid));
        await other.Do("friend/giveStamina", ("uid", Uid));
        UIMgr.instance.ResetAllUI();

        // Every gift is taken once, even by a hand that is quicker than the answer.
        FriendController friends = _player.Actor.GetFriendController()!;
        // GetFriend gives null until the friendship has reached the client; the pattern passes
        // over that and waits on until the gift can be taken as well.
        Game.Until(() => friends.GetFriend(other.Uid) is { } friend && friends.IsCanTakeStamina(friend), what: "the gift");
        int stamina = _player.Record.GetInt("stamina");
        // Both requests leave before either is answered, so the client can't hold the second one
        // back with what it learned from the first. The server has to refuse it.
        Assert.Equal(["ok", "s_error_stamina_had_get"], Twice("friend/takeStamina", JsonTree.Create("uid", other.Uid)));
        // One gift is worth 5, and a point may grow back meanwhile: from 40 he comes to 45 or 46.
        // A gift counted twice would give 50 and fail.
        Assert.InRange(_player.Record.GetInt("stamina"), stamina + 5, stamina + 6);

        // This road leads an outsider to the list of guilds; the same call further down leads to
        // GuildMainUI, because he is a member by then.
        Roads.Open("guild");
        Game.Until(() => _player.Actor.GetGuildController()!.GuildList.Exists(guild => guild.GetString("uid") == gid), what: "the list of guilds");
        _player.Ask("guild/requestJoin", JsonTree.Create("gid", gid));
        UIMgr.instance.ResetAllUI();
        await other.Do("guild/approveJoin", ("req_uid", Uid));
        // These words were spoken before he joined. They were kept from him above and must come
        // now, so membership opens the earlier talk too.
        Game.Until(() => Hears("guild", "Only for us"), what: "the guild's talk");
        Roads.Open("guild");
        Game.WaitFor("GuildMainUI");
        Game.Type("GuildMainUI", "speak_area/words", "Thank you!");
        Game.Click("GuildMainUI", "send");
        Game.Until(() => Hears("guild", "Thank you!"), what: "the own words");
        UIMgr.instance.ResetAllUI();

        MailController mails = _player.Actor.GetMailController()!;
        // Read before the letter is opened, as the base for the exact sum below.
        int diamonds = _player.Record.GetInt("diamond");
        _player.Send("parcel", ("ps_0", "For you two."), ("diamond", 50));
        mails.GetMailList(null);
        // The letter is recognised by its 50 diamonds, so no other letter in the sample player's
        // box may carry the same amount.
        Game.Until(() => mails.mailList.Any(static mail => mail.GetInt("diamond") == 50), what: "the letter");
        string letter = mails.mailList.First(static mail => mail.GetInt("diamond") == 50).GetString("uid");
        // The stranger has to try first, while the letter is still full; afterwards the same error
        // would also come for a letter that has been emptied.
        Assert.Equal("s_error_input", await other.Try("mail/takeMail", ("mail_uid", letter)));
        Assert.Equal(["ok", "s_error_input"], Twice("mail/takeMail", JsonTree.Create("mail_uid", letter)));
        // Exactly one payment: from 100 diamonds he comes to 150, and a second payment would make
        // it 200.
        Assert.Equal(diamonds + 50, _player.Record.GetInt("diamond"));

        _player.Ask("friend/giveStamina", JsonTree.Create("uid", other.Uid));
        UIMgr.instance.ShowUI("FriendMainUI");
        Game.WaitFor("FriendListUI");
        // Rows follow the sorted list of friends, so the position has to be looked up there and
        // not in the order in which friends were made.
        Game.Click("FriendListUI", $"FriendList/{friends.GetFriendListBySort().FindIndex(friend => friend.GetString("uid") == other.Uid)}/FriendCombat");
        Game.Click("AdjustTeamUI", "GoNext");
        // Waits for the count in the record and not for a screen, so the battle must be won and
        // its result recorded. A whole battle is fought meanwhile, hence a limit of its own.
        Game.Until(() => _player.Record.GetInt($"friend_combat.{other.Uid}.win_num") == 1, 200, "the end of the battle");
    }

    /// <summary>
    /// Changes the leader while the card of a member lies open, to see that the open screens follow
    /// the guild without being opened anew.
    /// </summary>
    [Fact]
    public async Task Whoever_is_made_leader_in_the_guilds_hall_leads_at_once()
    {
        using ServerClient other = await ServerClient.InWorld(_player.Server, "Marigold");
        await other.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        await other.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1000));
        if (_player.Record.GetString("guild.gid").Length > 0) _player.Ask("guild/leaveGuild");
        await other.Do("guild/createGuild", ("name", "Two Spoons"), ("logo", "guild_logo_2"));
        // With this set, the request to join makes him a member at once, and nobody has to approve
        // it.
        await other.Do("guild/setAutoJoin", ("auto_join", true));
        _player.Ask("guild/requestJoin", JsonTree.Create("gid", other.Record.GetString("guild.gid")));
        _player.Do(SampleScenes.City());
        Roads.Open("guild");
        Game.Click("GuildMainUI", "btn_mem_list");
        Game.WaitFor("GuildMemberListUI");
        // The row is looked up in MemList, so the list must have arrived with both members; in an
        // empty one FindIndex would give -1, which is no row.
        Game.Until(() => _player.Actor.GetGuildController()!.MemList.Count > 1, what: "the members");
        Game.Click("GuildMemberListUI", $"MemList/{_player.Actor.GetGuildController()!.MemList.FindIndex(member => member.GetString("uid") == other.Uid)}");
        Game.WaitFor("GuildTargetUI");
        Button dismiss = Game.Widget("GuildTargetUI", "delete_member").GetComponent<Button>()!;
        Assert.False(dismiss.IsInteractable);

        await other.Do("guild/appointLeader", ("mem_uid", Uid));
        // The same Button is asked as before the appointment. That proves that the card on the
        // screen has changed, and not that a new one would be right.
        Game.Until(() => dismiss.IsInteractable, what: "the new leader's rights");
        Assert.Equal(_player.Record.GetString("name"), Game.TextOf("GuildMainUI", "info_panel/leader_name"));
        // Somebody who leaves meanwhile can't be dismissed any more.
        await other.Do("guild/leaveGuild");
        Game.Until(static () => !UIMgr.instance.IsUIActive("GuildTargetUI"), what: "the end of his card");
    }

    /// <summary>
    /// Follows an unsent answer through a restart: the text and the person it is meant for must
    /// both survive, though somebody else whispers in between.
    /// </summary>
    [Fact]
    public async Task Private_words_wait_in_the_chat_and_are_answered_there()
    {
        using ServerClient other = await ServerClient.InWorld(_player.Server, "Marigold");
        // The whisper is put into the server's world directly and not by a request, so the test
        // itself must hold the Gate while it changes that world.
        lock (_player.Server.World.Gate) _player.Server.World.Transactions.RunDue(call => call.Whisper(other.Uid, Uid, "Psst"));
        Game.Until(() => Hears("private", "Psst"), what: "the whisper");
        UIMgr.instance.ShowUI("ChatMainUI");
        Game.Type("ChatMainUI", "speak_area/words", "Half a sentence to");
        Game.Click("ChatMainUI", "category/private");
        Assert.Equal("Answer Marigold", Game.Widget("ChatMainUI", "speak_area/words").GetComponentInChildren<InputField>()!.Hint);
        Game.Type("ChatMainUI", "speak_area/words", "Yes?");

        // Somebody else writes while the game has to fetch something new.
        lock (_player.Server.World.Gate) _player.Server.World.Transactions.RunDue(call => call.Whisper("n1-3", Uid, "Psst, you!"));
        _player.StartAgain();
        Game.Until(() => Hears("private", "Psst, you!"), what: "the other whisper");
        UIMgr.instance.ShowUI("ChatMainUI");
        // Nothing is typed after the restart, so what is sent here is the text left in the field
        // before it.
        Game.Click("ChatMainUI", "send");
        Game.Until(() => Hears("private", "Yes?"), what: "the own words");
        // Looks into Marigold's record on the server. Had the later whisper from n1-3 changed the
        // addressee, the words would be missing here, though the player's own chat shows them.
        Assert.Contains(_player.Server.World.Records.Get(other.Uid).Tree.GetSubJsonTreeList("private.chat"), static line => line.GetString("words") == "Yes?");
    }

    /// <summary>
    /// Reading clears the count on the device at hand; once he has answered, a device that
    /// remembers nothing must show 0 as well.
    /// </summary>
    [Fact]
    public void Private_words_are_news_on_every_device_until_they_are_answered()
    {
        lock (_player.Server.World.Gate) _player.Server.World.Transactions.RunDue(call => call.Whisper("n1-3", Uid, "Psst"));
        TakeAnotherDevice();
        Assert.Equal(1, Chat.GetUnread("private"));
        UIMgr.instance.ShowUI("ChatMainUI");
        Game.Click("ChatMainUI", "category/private");
        Assert.Equal(0, Chat.GetUnread("private"));
        _player.Ask("/chat/speak", JsonTree.Create("channel", "private", "uid", "n1-3", "words", "Yes?"));
        TakeAnotherDevice();
        Assert.Equal(0, Chat.GetUnread("private"));
    }

    /// <summary>
    /// Imitates a new device: forgets what this one has stored about private talk and builds the
    /// main player again from the record. It waits for "Psst", so a test must have whispered that
    /// before it calls this.
    /// </summary>
    private void TakeAnotherDevice()
    {
        World.Current.Device.Store.Delete($"{Uid}chat.private");
        _player.Do(ObjectBuilder.CreateMainPlayer(_player.Record.CopyTrees(), null));
        Game.Until(() => Hears("private", "Psst"), what: "the last talk");
    }

    /// <summary>The answers to two requests that are on their way at the same time.</summary>
    private List<string> Twice(string url, JsonTree body)
    {
        List<string> answers = [];
        // Both requests start before the game is stepped again. Each gets its own copy of the
        // body, and isHandleError lets a refusal reach the callback as an answer; without two
        // answers the wait below couldn't end.
        for (int i = 0; i < 2; i++) GlobalManager.requestMgr.Request(url, body.CopyTrees(), (_, _, error, _) => answers.Add(error), isHandleError: true);
        Game.Until(() => answers.Count == 2, what: url);
        return answers;
    }
}
