/*
 * Plays the chat, friend, guild and renaming screens with a driven client, while a second client,
 * where one is needed, acts at the same server. A test opens a screen, clicks or types through
 * Game, and then waits with Game.Until, since answers and pushed news arrive only while the game
 * runs. Results are read from the widgets, the player's record or the controllers. Some tests skip
 * the server and hand chat lines straight to the ChatController. The screens and managers are
 * static, so the tests stay in one collection, which xUnit does not run in parallel.
 */
namespace Dravo.Tests.Social;

/// <summary>A player at the screens and another one at the same server.</summary>
[Collection("client")]
public sealed class SocialScreenTests : IDisposable
{
    /// <summary>
    /// xUnit builds the class anew for each test, so no test sees what another did to this player.
    /// The tests count on the sample having friends, at least two friend requests waiting, and the
    /// leader's place in a guild with requests of its own.
    /// </summary>
    private readonly PlayingClient _player = new(SamplePlayer.Complete);

    private GameDriver Game => _player.Game;

    public void Dispose() => _player.Dispose();

    /// <summary>
    /// Looks the list up again at each call, so a condition that is polled reads the rows as they
    /// are now.
    /// </summary>
    private XList Rows(string screen, string list) => Game.Widget(screen, list).GetComponentInChildren<XList>()!;

    /// <summary>
    /// Brings a second player into the same world; the caller has to dispose of it. Both values are
    /// relied upon: the name is searched for in lists and taken in the renaming test, and the level
    /// is expected in the text "Marigold (Lv.30)".
    /// </summary>
    private async Task<ServerClient> Other()
    {
        ServerClient other = await ServerClient.InWorld(_player.Server, "Marigold");
        await other.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        return other;
    }

    /// <summary>The line in which the chat shows these words; neighbours may talk in between.</summary>
    private int PlaceOf(string words) =>
        Enumerable.Range(0, Rows("ChatMainUI", "chat_list").count).FirstOrDefault(i => Rows("ChatMainUI", "chat_list")[i].GetWidget<Label>("words")!.PlainText == words, -1);

    /// <summary>
    /// Covers the way from a stranger's line in the chat to a friendship, with lines of the
    /// player's own in between.
    /// </summary>
    [Fact]
    public async Task What_others_say_appears_at_once_and_harms_nothing()
    {
        using ServerClient other = await Other();
        UIMgr.instance.ShowUI("ChatMainUI");
        Game.WaitFor("ChatMainUI");
        // The words hold a colour tag, a link and a placeholder. PlaceOf compares the whole text,
        // so a tag taken as markup or a filled {0} would leave the line unfound.
        await other.Do("chat/speak", ("channel", "world"), ("words", "[ff0000][url=file:///etc]{0} hello[-]"));
        int place = -1;
        Game.Until(() => (place = PlaceOf("[ff0000][url=file:///etc]{0} hello[-]")) >= 0, what: "the message");

        // The last words have blanks around them and are looked for without: "  Good evening  "
        // has to appear as "Good evening".
        foreach (string words in (string[])["to all", "of you", "who are", "awake", "  Good evening  "])
        {
            Game.Type("ChatMainUI", "speak_area/words", words);
            Game.Click("ChatMainUI", "send");
            Game.Until(() => PlaceOf(words.Trim()) >= 0, what: "the own message");
            Game.Run(0.5f);
            // Each own line has to leave the list in the mode that keeps to the last row, or the
            // next one could arrive out of sight.
            Assert.Equal(XList.AUTO_SCROLL_MODE.LAST, ChatRow.ModeOf(Rows("ChatMainUI", "chat_list").Object.GetComponentInParent<ScrollView>()!, []));
        }
        Assert.Equal("", Game.Widget("ChatMainUI", "speak_area/words").GetComponentInChildren<InputField>()!.Text);

        // The place found before the five own lines is still right, because new lines go in below
        // and move no earlier row.
        Game.Click("ChatMainUI", $"chat_list/{place}");
        Game.WaitFor("ChatTargetUI");
        Game.Click("ChatTargetUI", "add_friend");
        Game.ClickAnswer(0);
        Game.Until(() => _player.Record.HaveProperty($"friend.my_requests.{other.Uid}"), what: "the request");

        // What another player does is seen without asking.
        await other.Do("friend/agreeAddFriend", ("uid", _player.Record.GetString("uid")));
        Game.Until(() => _player.Actor.GetFriendController()!.GetFriendByName("Marigold") is not null, what: "the new friend");
    }

    /// <summary>
    /// Only a mark with a known hero is replaced: [hero:101] becomes Maren Vale, while [and] and
    /// [hero:none] stay as they were typed.
    /// </summary>
    [Fact]
    public async Task Heroes_in_kept_lines_of_older_versions_have_their_names()
    {
        using ServerClient other = await Other();
        UIMgr.instance.ShowUI("ChatMainUI");
        Game.WaitFor("ChatMainUI");
        await other.Do("chat/speak", ("channel", "world"), ("words", "Ask [hero:101] [and] [hero:none]!"));
        Game.Until(() => PlaceOf("Ask Maren Vale [and] [hero:none]!") >= 0, what: "the name");
    }

    /// <summary>The last talk comes again with a new guild and with each new line: it is no news, and takes nobody's turn.</summary>
    [Fact]
    public void The_strip_tells_only_what_is_new()
    {
        Game.Root.GotoState("City", false, null);
        Game.WaitFor("PortableChatUI");
        Label strip = Game.Widget("PortableChatUI", "Message").GetComponentInChildren<Label>(includeInactive: true)!;
        // A negative minutesAgo dates the line ahead: -1 puts it one minute after now, so it is
        // not yet old when the ten seconds on the other page are over.
        HearElsewhere(Line(0, minutesAgo: -1), seconds: 10);
        Assert.Equal("[Guild] Marigold: line 0", strip.PlainText);
        List<object?> lines = [.. Enumerable.Range(1, 9).Select(object? (n) => Line(n, minutesAgo: 9)), Line(10, 0)];
        _player.Actor.GetChatController()!.RefreshChatList(JsonTree.Create("guild", lines));
        Game.Run(6);
        Assert.Contains("line 10", strip.PlainText);
        Assert.DoesNotContain("line 9", strip.PlainText);

        // Dated two minutes ahead to outlast the 75 seconds. The line break in the expected text
        // shows that the newest line stands on top with an older one beneath it.
        HearElsewhere(Line(11, minutesAgo: -2), seconds: 75);
        Assert.StartsWith("[Guild] Marigold: line 11\n", strip.PlainText);

        // The line was lost, or the machine has slept.
        _player.Command("modify_time", "seconds", 600);
        _player.Actor.GetChatController()!.RefreshChatList(JsonTree.Create("guild", new List<object?> { Line(12, minutesAgo: 5), Line(13, minutesAgo: 4) }));
        Assert.Equal("[Guild] Marigold: line 13\n[Guild] Marigold: line 12", strip.PlainText);

        // What a guild talks about is none of whoever has left it.
        _player.Actor.GetChatController()!.FollowGuild("");
        Assert.DoesNotContain("line 1", strip.PlainText);
    }

    /// <summary>
    /// The strip is closed and shown again after the chat window, because the screen opened last is
    /// the one likely to end up on top.
    /// </summary>
    [Fact]
    public void The_strip_never_covers_a_window()
    {
        Game.Root.GotoState("City", false, null);
        Game.WaitFor("PortableChatUI");
        UIMgr.instance.CloseUI("PortableChatUI");
        UIMgr.instance.ShowUI("ChatMainUI");
        Game.WaitFor("ChatMainUI");
        UIMgr.instance.ShowUI("PortableChatUI");
        Game.Run(0.5f);
        int[] depths = [.. ((string[])["MainUI", "PortableChatUI", "ChatMainUI"]).Select(static name => UIMgr.instance.FindUI(name)!.GetComponent<XUI>()!.depth)];
        // Holds only if the depths rise strictly from MainUI to the strip to the chat: 10, 10, 20
        // would shrink to 10, 20 and fail, and 10, 30, 20 would be reordered.
        Assert.Equal(depths.Distinct().Order(), depths);
    }

    /// <summary>What is said while another page is open stands in the strip on the way back, however long that was ago.</summary>
    private void HearElsewhere(JsonTree line, float seconds)
    {
        // The other page has to be open before the line arrives, otherwise the strip would tell it
        // at once. Escape then leads back, and one more second lets the strip show itself.
        UIMgr.instance.ShowUI("FriendMainUI");
        Game.WaitFor("FriendMainUI");
        _player.Actor.GetChatController()!.RefreshChatList(JsonTree.Create("guild", new List<object?> { line }));
        Game.Run(seconds);
        Game.Press(Key.Escape);
        Game.Run(1);
    }

    /// <summary>
    /// Each n gives a serial number of its own, 3 giving 1000003, since a line whose number is
    /// already known is not taken twice.
    /// </summary>
    private static JsonTree Line(int n, int minutesAgo) => JsonTree.Create("sn", 1_000_000 + n, "uid", "x", "name", "Marigold", "channel", "guild", "words", $"line {n}",
        "time", GlobalManager.serverUTCTime.AddMinutes(-minutesAgo));

    /// <summary>With each new line the last talk comes again, and the founding of a guild with it.</summary>
    [Fact]
    public async Task The_city_hears_news_once_and_what_a_keeper_announces_as_he_says_it()
    {
        Game.Root.GotoState("City", false, null);
        Game.WaitFor("MainUI");
        Label board = Game.Widget("MainUI", "broadMsg/msg").GetComponentInChildren<Label>(includeInactive: true)!;
        // News from five hours ago is handed in before the keeper speaks. The wait below ends at
        // the first text on the board, so if the old news were announced, it would be found there
        // instead of the keeper's words.
        JsonTree old = JsonTree.Create("sn", 2_000_000, "uid", "", "id", 1, "prama", new List<object?> { "Marigold", "The Door" }, "time", GlobalManager.serverUTCTime.AddHours(-5));
        _player.Actor.GetChatController()!.RefreshChatList(JsonTree.Create("system", new List<object?> { old }));
        using ServerClient keeper = await Other();
        await keeper.Do("test/execCmd", ("name", "add_system_msg"), ("text", "The server closes in five minutes!"));
        Game.Until(() => board.PlainText.Length > 0, what: "the news");
        Assert.Equal("The server closes in five minutes!", board.PlainText);
    }

    /// <summary>
    /// The name is typed once and then only lengthened, which shows that the refused name is still
    /// in the field and the cursor back at its end.
    /// </summary>
    [Fact]
    public async Task A_name_that_is_taken_is_mended_where_it_was_typed()
    {
        using ServerClient other = await Other();
        UIChangeName.ShowActor();
        Game.WaitFor("ChangeNameUI");
        Game.Type("ChangeNameUI", "change_name", "Marigold");
        // In the first round Marigold is taken: the record keeps its name and the window stays.
        // The "s" typed at the end of the round makes it Marigolds, which the second round gets
        // accepted, and the window closes.
        foreach (string name in (string[])["Marigold", "Marigolds"])
        {
            Game.Click("ChangeNameUI", "sure");
            Game.ClickAnswer(0);
            Game.Until(static () => !GlobalManager.requestMgr.isAwaited, what: "the answer");
            Game.Run(0.5f);
            Assert.Equal(name == "Marigolds", _player.Record.GetString("name") == name);
            Assert.Equal(name == "Marigold", UIMgr.instance.IsUIActive("ChangeNameUI"));
            // Reported as bare keyboard text, without a click into the field, so it only arrives
            // if the field has the focus again.
            Game.World.Input.Report(new InputEvent(InputKind.Text, Text: "s"));
            Game.Step();
        }
    }

    /// <summary>
    /// One request is lost on the way, the player confirms the box with Enter, and the words go out
    /// again.
    /// </summary>
    [Fact]
    public void Who_sends_words_again_on_a_bad_line_can_go_on_typing()
    {
        using FaultyServer line = new FaultyServer(_player.Server.Url) { Aim = "chat/speak" };
        UIMgr.instance.ShowUI("ChatMainUI");
        Game.WaitFor("ChatMainUI");
        // From here the client talks to the server through the faulty line, whose Aim confines the
        // fault to chat/speak. This has to be set before the first Enter.
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        line.Spoil(Fault.LostRequest);
        InputField words = Game.Widget("ChatMainUI", "speak_area/words").GetComponent<InputField>()!;
        words.Text = "Who is awake?";
        Game.Press(Key.Enter);
        Game.ExpectBox("s_network_exception_try_again");
        // This Enter belongs to the box and not to the chat. The field empties once the words are
        // through, and the "I" that follows has to land in it without a click.
        Game.Press(Key.Enter);
        Game.Until(() => words.Text.Length == 0, what: "the words' way");
        Game.World.Input.Report(new InputEvent(InputKind.Text, Text: "I"));
        Game.Step();
        Assert.Equal("I", words.Text);
    }

    /// <summary>The tab is a screen of its own, and the page has the keys.</summary>
    [Fact]
    public void Whoever_is_asked_something_while_he_looks_for_a_friend_can_go_on_typing()
    {
        UIMgr.instance.ShowUI("FriendMainUI");
        Game.Click("FriendMainUI", "AddFriend");
        Game.Click("AddFriendUI", "FriendName");
        // The box takes the focus from a field that lies in AddFriendUI, not in FriendMainUI.
        // Closing it has to give the cursor back to that very field, not just to the page.
        UIMgr.instance.ShowMessageBox("Really?");
        Game.WaitFor("MessageBox");
        Game.Press(Key.Enter);
        Game.Until(() => Game.Widget("AddFriendUI", "FriendName").GetComponent<InputField>()!.IsFocused, what: "the cursor");
    }

    [Fact]
    public void Words_that_the_guild_has_not_heard_are_not_lost()
    {
        Roads.Open("guild");
        Game.WaitFor("GuildMainUI");
        InputField words = Game.Widget("GuildMainUI", "speak_area/words").GetComponent<InputField>()!;
        // The field has to be empty again as soon as a line is sent, without waiting for the
        // answer. The sixth line is refused, and only then do its words come back.
        for (int line = 1; line <= 6; line++)
        {
            Assert.Equal("", words.Text);
            words.Text = $"Line {line}";
            Game.Click("GuildMainUI", "send");
        }
        Game.Until(() => words.Text == "Line 6", what: "the words that were refused"); // nobody says so much in a minute
    }

    /// <summary>
    /// One push carries an unknown channel, a line that cannot be filled in and a line that comes
    /// twice; everything else in it still has to arrive.
    /// </summary>
    [Fact]
    public void A_broken_push_loses_only_what_is_broken()
    {
        ChatController chat = _player.Actor.GetChatController()!;
        // Every line has the single parameter "One". So "{0} alone" becomes "One alone", while
        // "{0} and {1}" lacks its second value and is kept as written. The guild line comes twice
        // with the number 904 and may be listed once.
        JsonTree Line(int number, string channel, string uid, string words) =>
            JsonTree.Create("sn", 900 + number, "uid", uid, "channel", channel, "words", words, "time", "2026-01-01T00:00:00Z", "prama", new List<string> { "One" });
        chat.RefreshChatList(JsonTree.Create(
            "moon", new List<object?> { Line(1, "moon", "a", "?") },
            "system", new List<object?> { Line(2, "system", "", "{0} and {1}"), Line(3, "system", "", "{0} alone") },
            "guild", new List<object?> { Line(4, "guild", "a", "Here"), Line(4, "guild", "a", "Here") }));
        Assert.Contains(chat.GetChatList("system"), static line => line.GetString("words") == "{0} and {1}");
        Assert.Contains(chat.GetChatList("system"), static line => line.GetString("words") == "One alone");
        Assert.Single(chat.GetChatList("guild"), static line => line.GetInt("sn") == 904);
    }

    [Fact]
    public void Friends_are_served_from_gift_to_gift()
    {
        UIMgr.instance.ShowUI("FriendMainUI");
        Game.WaitFor("FriendListUI");
        FriendController friends = _player.Actor.GetFriendController()!;
        // The sorting puts a friend with a gift to take at the front, which is why row 0 of the
        // screen can be clicked below.
        JsonTree first = friends.GetFriendListBySort()[0];
        Assert.True(friends.IsCanTakeStamina(first));
        int stamina = _player.Record.GetInt("stamina");
        Game.Click("FriendListUI", "FriendList/0/TakeStamina");
        Game.Until(() => _player.Record.GetInt("stamina") >= stamina + 5, what: "the stamina");
        Game.Click("FriendMainUI", "Request");
        Game.WaitFor("FriendRequestUI");
        // Read before the click, since the answer may raise it at any moment after.
        int count = friends.friendsCount;
        Game.Click("FriendRequestUI", "RequestList/0/OK");
        Game.Until(() => friends.friendsCount == count + 1, what: "a new friend");
        Game.Click("FriendMainUI", "AddFriend");
        Game.WaitFor("AddFriendUI");
        // Each tab is a screen of its own, so opening one has to close the one before.
        Assert.False(UIMgr.instance.IsUIActive("FriendRequestUI"));
        Assert.True(Rows("AddFriendUI", "SuggestFriendList").count > 0);
    }

    /// <summary>
    /// Rows keep their order while a page is open, even when their state changes, so that a click
    /// does not hit somebody else.
    /// </summary>
    [Fact]
    public async Task Nobody_changes_his_place_under_the_pointer()
    {
        UIMgr.instance.ShowUI("FriendMainUI");
        Game.WaitFor("FriendListUI");
        List<string> Names(string screen, string list) => [.. Rows(screen, list).Select(static row => row.GetWidget<Label>("ActorName")!.Text)];
        List<string> friends = Names("FriendListUI", "FriendList");
        Game.Click("FriendListUI", "FriendList/0/TakeStamina");
        Game.Until(() => PlayerHand.Find("FriendListUI", "FriendList/0/GiveStamina").ActiveSelf, what: "the next thing to do with him");
        // The button in a row goes from taking to giving to the challenge. A double click on
        // giving has to end at the challenge with the list still in place.
        Game.DoubleClick("FriendListUI", "FriendList/0/GiveStamina");
        Game.Until(() => PlayerHand.Find("FriendListUI", "FriendList/0/FriendCombat").ActiveSelf, what: "the last thing to do with him");
        Assert.Equal(friends, Names("FriendListUI", "FriendList"));

        Game.Click("FriendMainUI", "Request");
        Game.WaitFor("FriendRequestUI");
        List<string> waiting = Names("FriendRequestUI", "RequestList");
        using ServerClient other = await Other();
        await other.Do("friend/requestAddFriend", ("uid", _player.Record.GetString("uid")));
        Game.Until(() => Rows("FriendRequestUI", "RequestList").count > waiting.Count, what: "the request");
        // A request that arrives while the page is open goes to the end, so the rows already there
        // do not move.
        Assert.Equal([.. waiting, "Marigold (Lv.30)"], Names("FriendRequestUI", "RequestList"));
        float place = PlayerHand.PlaceOf(Game.Widget("FriendRequestUI", "RequestList/1/OK")).Y;
        Game.Click("FriendRequestUI", "RequestList/0/OK");
        // An answered row is switched off but stays in the list. Therefore the second request
        // keeps index 1, and its button the same height on the screen.
        Game.Until(() => !Rows("FriendRequestUI", "RequestList")[0].Object.ActiveSelf, what: "the answer");
        Assert.Equal(waiting[1], Names("FriendRequestUI", "RequestList")[1]);
        Assert.Equal(place, PlayerHand.PlaceOf(Game.Widget("FriendRequestUI", "RequestList/1/OK")).Y);

        // The next visit begins with what can be taken.
        Game.Click("FriendMainUI", "FriendList");
        Game.WaitFor("FriendListUI");
        // The first friend's gift has been taken, so sorting afresh on opening moves him from the
        // front. This needs another friend whose gift is still waiting.
        Assert.NotEqual(friends, Names("FriendListUI", "FriendList"));
    }

    [Fact]
    public void A_friend_is_challenged_and_the_score_is_kept()
    {
        FriendController friends = _player.Actor.GetFriendController()!;
        // The last in the sorting is the last row on the screen, so its index is friendsCount - 1.
        // With gifts sorted to the front, this is the friend whose row already offers the
        // challenge.
        string uid = friends.GetFriendListBySort()[^1].GetString("uid");
        UIMgr.instance.ShowUI("FriendMainUI");
        Game.WaitFor("FriendListUI");
        Game.Click("FriendListUI", $"FriendList/{friends.friendsCount - 1}/FriendCombat");
        Game.WaitFor("AdjustTeamUI");
        Game.Click("AdjustTeamUI", "GoNext");
        Game.WaitFor("CombatUI");
        // The number of combats comes from the controller and the win from the record, so both
        // have to be there before the chance is read. One battle, won, makes 100%.
        Game.Until(() => friends.GetCombatNumByUid(uid) == 9 && _player.Record.GetInt($"friend_combat.{uid}.win_num") == 1, 200, "the end of the battle");
        Assert.Equal("100%", friends.GetCombatChanceByUid(uid));
    }

    [Fact]
    public async Task Whoever_has_found_another_guild_no_longer_knocks()
    {
        Roads.Open("guild");
        Game.WaitFor("GuildMainUI");
        Game.Click("GuildMainUI", "btn_req_list");
        // The list has to be loaded before Marigold knocks, so that her request must reach a page
        // that is already open.
        Game.Until(() => Rows("GuildReqListUI", "ReqList").count > 0, what: "requests");
        using ServerClient other = await Other();
        await other.Do("guild/requestJoin", ("gid", _player.Record.GetString("guild.gid")));
        Game.Until(IsWaiting, what: "the request");
        await other.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1000));
        await other.Do("guild/createGuild", ("name", "Own Hearth"), ("logo", "guild_logo_1"));
        Game.Until(() => !IsWaiting(), what: "the news");

        // A row that is switched off may still carry its old text, so only active rows count as
        // waiting.
        bool IsWaiting() => Rows("GuildReqListUI", "ReqList").Any(static row => row.Object.ActiveSelf && row.GetWidget<Label>("name")!.Text == "Marigold");
    }

    /// <summary>When something has happened in the guild, its open pages look again, beside what the player does.</summary>
    [Fact]
    public void What_is_told_of_a_guild_too_late_does_not_undo_its_new_notice()
    {
        GuildController guild = _player.Actor.GetGuildController()!;
        Roads.Open("guild");
        Game.WaitFor("GuildMainUI");
        // Nothing may be under way when the line is put in between, or the count of passed
        // requests would not stand for the one question below.
        Game.Until(static () => GlobalManager.requestMgr.isQuiet, what: "quiet");
        TaskCompletionSource late = new TaskCompletionSource();
        using FaultyServer line = new FaultyServer(_player.Server.Url) { Held = late.Task };
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        // News of a guild line, even an empty one, makes the open page ask for the guild again.
        // That answer is held back until late is completed, and still carries the old notice.
        _player.Actor.GetEventController()!.FireEvent("new_chat", JsonTree.Create("chats", JsonTree.Create("guild", new List<JsonTree> { new() })));
        Game.Until(() => line.Passed == 1, what: "the question");
        // Requests from now on pass at once, while the first goes on waiting for late. So the new
        // notice is answered before the older question is.
        line.Held = Task.CompletedTask;
        guild.UpdateNotice("Soup at eight", null);
        Game.Until(() => guild.GuildInfo.GetString("notice") == "Soup at eight", what: "the notice");
        late.SetResult();
        // Gives the released answer time to come in; only after that does the unchanged notice
        // prove anything.
        Game.Run(0.2f);
        Game.Until(static () => GlobalManager.requestMgr.isQuiet, what: "the late answer");
        Assert.Equal("Soup at eight", guild.GuildInfo.GetString("notice"));
    }

    /// <summary>
    /// Goes through a leader's whole way: he approves a request, opens the guild to all, empties
    /// and leaves it, joins another for a moment and founds his own.
    /// </summary>
    [Fact]
    public void A_guild_is_left_and_another_one_founded()
    {
        GuildController guild = _player.Actor.GetGuildController()!;
        Roads.Open("guild");
        Game.WaitFor("GuildMainUI");
        Game.Click("GuildMainUI", "btn_req_list");
        Game.WaitFor("GuildReqListUI");
        Game.Until(() => Rows("GuildReqListUI", "ReqList").count > 0, what: "requests");
        int waiting = Rows("GuildReqListUI", "ReqList").count;
        Game.Click("GuildReqListUI", "ReqList/0/approve");
        Game.Until(() => guild.ReqList.Count == waiting - 1, what: "the answer");
        Game.Run(0.5f);
        Game.Click("GuildReqListUI", "Close");
        Game.Run(0.5f);
        Game.Click("GuildMainUI", "btn_mgr");
        Game.Click("GuildManageUI", "toggle_auto_join");
        Game.Until(() => guild.GuildInfo.GetBool("auto_join"), what: "the open door");

        // The leader can't go while others are there.
        Game.Click("GuildManageUI", "BtnExit");
        Assert.Equal(Localization.Get("s_guild_leader_stays"), Game.TextOf("AutoHiddenMessageUI", "Label"));
        // The members are read from the server's own record of the guild, and all but the player
        // are sent away, because a leader can leave only when he is alone.
        foreach (string member in _player.Server.World.Records.Get($"shared:guild:{_player.Actor.GetMainActorController()!.gid}").Tree.GetSubJsonTree("members")!.GetKeys())
            if (member != _player.Record.GetString("uid")) _player.Ask("guild/kickMember", JsonTree.Create("mem_uid", member));
        Roads.Open("guild_marches");
        Game.WaitFor("UnionMainUI");
        // Sent as a bare request and not by a button, so the two guild pages have to close because
        // of the news itself.
        _player.Ask("guild/leaveGuild");
        Game.Run(0.5f);
        Assert.DoesNotContain((string[])["GuildMainUI", "UnionMainUI"], UIMgr.instance.IsUIActive);

        // A door opens while he still looks at the list.
        UIMgr.instance.ResetAllUI();
        Roads.Open("guild");
        Game.Until(() => guild.GuildList.Count > 0, what: "guilds");
        // Without a guild the same road leads to the list of guilds. One with auto_join takes him
        // in without approval, and the list has to give way to the guild's page.
        _player.Ask("guild/requestJoin", JsonTree.Create("gid", guild.GuildList.First(static one => one.GetBool("auto_join")).GetString("uid")));
        Game.WaitFor("GuildMainUI");
        Assert.False(UIMgr.instance.IsUIActive("GuildListUI"));
        // He has to be without a guild again before he can found one.
        _player.Ask("guild/leaveGuild");

        Roads.Open("guild");
        Game.Click("GuildListUI", "BtnCreate");
        Game.WaitFor("GuildCreateUI");
        Game.Type("GuildCreateUI", "name", "Second Soup");
        Game.Click("GuildCreateUI", "btn_ok");
        Game.WaitFor("GuildMainUI");
        Assert.Equal("Second Soup", Game.TextOf("GuildMainUI", "info_panel/name"));
    }
}
