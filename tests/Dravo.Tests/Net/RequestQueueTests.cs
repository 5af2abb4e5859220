/*
 * Drives the global request manager against a scripted server and checks what it repeats, cancels,
 * drops or hands to the caller. A test sets _server.Answer before it asks, since that function
 * decides each reply, and then steps the game until the callbacks have run. Ask writes "path:
 * error" to _told, so the list shows both outcome and order, while _server.Heard holds every
 * attempt that reached the server. The player sits in the static main_actor, from which the tests
 * read the money that answers have changed.
 */
namespace Dravo.Tests.Net;

/// <summary>What the request queue does with answers that are no plain success.</summary>
[Collection("client")]
public sealed class RequestQueueTests : IDisposable
{
    private readonly GameDriver _game = new();
    private readonly ScriptedServer _server = new();
    private readonly List<string> _told = [];

    public RequestQueueTests()
    {
        _game.Step();
        GlobalManager.main_actor = NewPlayer("rowan");
    }

    public void Dispose()
    {
        _server.Dispose();
        _game.Dispose();
        // This configuration is static and would otherwise outlive the test's server.
        ResourceManager.serverConfig = new JsonTree();
    }

    [Fact]
    public void A_failed_request_holds_the_others_back_and_goes_first_under_its_old_id()
    {
        bool isDown = true;
        // A null answer makes the request fail, which brings up the message box; its first button
        // sends the request again.
        _server.Answer = (_, _) => isDown ? null : new JsonTree();
        Ask("first");
        Ask("second");
        _game.WaitFor("MessageBox");
        _game.Run(1);
        Assert.Single(_server.Heard);
        isDown = false;
        _game.ClickAnswer(0);
        Await(2);
        Assert.Equal(["first: ok", "second: ok"], _told);
        // Heard counts attempts, not requests: entries 0 and 1 are both "first", and their equal
        // msg_uid marks them as one request sent twice.
        Assert.Equal(["first", "first", "second"], _server.Heard.Select(one => one.Path));
        Assert.Equal(MessageOf(0), MessageOf(1));
    }

    [Fact]
    public void Another_node_and_fresh_data_send_the_request_again()
    {
        // The count includes the request being answered, so each refusal strikes one attempt:
        // "move" is 1 and its repeat 2, "stale" is 3 and its repeat 4, and both repeats fall
        // through to the plain answer.
        _server.Answer = (path, body) => (path, _server.Heard.Count) switch
        {
            ("move", 1) => Refuse("s_error_switch_node", JsonTree.Create("node_id", "n2", "actor_data", JsonTree.Create("money", 7))),
            ("stale", 3) => Refuse("s_error_sync_data", JsonTree.Create("actor_data", JsonTree.Create("money", 9))),
            _ => new JsonTree(),
        };
        Ask("move");
        Await(1);
        Assert.Equal(("n2", MessageOf(0)), (_server.Heard[1].Body.GetString("node_id"), MessageOf(1)));

        Ask("stale");
        Ask("queued");
        Await(3);
        // Fresh data cancels what was queued behind the refused request, so "queued" hears of its
        // end before "stale" succeeds at the second attempt.
        Assert.Equal(["move: ok", "queued: s_error_cancal", "stale: ok"], _told);
        // The player began with 100; the 9 comes from the actor_data of the second refusal.
        Assert.Equal(9, GlobalManager.main_actor!.GetPropController()!.GetInt("money"));
    }

    [Fact]
    public void An_answer_that_comes_after_its_screen_has_closed_is_dropped()
    {
        using ManualResetEventSlim mayAnswer = new ManualResetEventSlim();
        // The wait holds up only the reply; the game goes on stepping and can close the screen
        // meanwhile.
        _server.Answer = (_, _) =>
        {
            mayAnswer.Wait();
            return new JsonTree();
        };
        UIMgr.instance.ShowUI("SelectServerUI");
        _game.Until(() => _server.Heard.Count == 1, what: "the question for the player's roles");
        UIMgr.instance.CloseUI("SelectServerUI");
        _game.Run(1);
        Assert.False(UIMgr.instance.IsUIActive("SelectServerUI"));
        mayAnswer.Set();
        _game.Until(static () => GlobalManager.requestMgr.m_netState == NET_STATE.IDLE, what: "the answer");
        _game.Run(0.2f); // a screen that fills itself now would log an error
    }

    [Fact]
    public void Error_codes_go_to_who_takes_them_else_to_the_player()
    {
        _server.Answer = static (_, _) => Refuse("s_error_input", new JsonTree());
        Ask("mine");
        Await(1);
        // Without isHandleError the callback is passed over on an error and the player gets a
        // toast, so "never" must not turn up in _told.
        GlobalManager.requestMgr.Request("yours", new JsonTree(), (_, _, _, _) => _told.Add("never"));
        _game.Until(() => UIMgr.instance.IsUIActive("AutoHiddenMessageUI"), what: "the toast");
        Assert.Equal(["mine: s_error_input"], _told);
    }

    [Fact]
    public void A_repeated_request_tells_nobody_but_who_waits()
    {
        _server.Answer = static (_, _) => Refuse("s_error_refresh_later", JsonTree.Create("repeat_req", true));
        AsyncRoutine<ReqResult> waiting = GlobalManager.instance.StartRoutine<ReqResult>(GlobalManager.requestMgr.RequestAsync("again", new JsonTree()));
        _game.Until(() => waiting.isOver, what: "the end of the wait");
        // Whoever awaits must be released even here, and gets the cancel code instead of the
        // server's own s_error_refresh_later.
        Assert.Equal("s_error_cancal", waiting.Value!.error);
    }

    /// <summary>A late answer or a retry after the next login would spend the next player's money.</summary>
    [Fact]
    public void What_an_earlier_player_asked_for_changes_nothing_for_the_next()
    {
        using ManualResetEventSlim gate = new ManualResetEventSlim();
        _server.Answer = (_, _) =>
        {
            gate.Wait();
            return JsonTree.Create("errorCode", "ok", "body", JsonTree.Create("change_set", JsonTree.Create("money", 1)));
        };
        Ask("buy");
        Ask("buy more");
        AsyncRoutine<ReqResult> waiting = GlobalManager.instance.StartRoutine<ReqResult>(GlobalManager.requestMgr.RequestAsync("wait", new JsonTree()));
        _game.Until(() => _server.Heard.Count == 1, what: "the request");
        // The change of player comes while "buy" is at the server and the other two are still
        // queued. The late answer would set the money to 1, so the 100 at the end shows that it
        // was not applied.
        GlobalManager.main_actor = NewPlayer("tilda");
        gate.Set();
        _game.Until(() => waiting.isOver, what: "the end of the wait");
        Assert.Equal("s_error_cancal", waiting.Value!.error);
        Assert.Empty(_told); // his screens have gone with him
        Assert.Single(_server.Heard);
        Assert.Equal(100, GlobalManager.main_actor!.GetPropController()!.GetInt("money"));
    }

    /// <summary>A button that takes clicks before its answer is there pays twice.</summary>
    [Fact]
    public void An_answer_that_nobody_waits_for_gives_no_input_back_while_another_is_awaited()
    {
        using ManualResetEventSlim mayChat = new ManualResetEventSlim(), mayBuy = new ManualResetEventSlim();
        _server.Answer = (path, _) =>
        {
            (path == "chat" ? mayChat : mayBuy).Wait();
            return new JsonTree();
        };
        // With neither sign nor block this request leaves the input free; "buy" then takes it, and
        // the answer to "chat" must not hand it back.
        GlobalManager.requestMgr.Request("chat", new JsonTree(), (_, _, _, _) => _told.Add("chat"), showLoading: false, msg_block: false);
        _game.Until(() => _server.Heard.Count == 1, what: "the first request");
        Ask("buy");
        _game.Run(0.2f); // it is on its way
        mayChat.Set();
        Await(1);
        _game.Run(0.2f);
        Assert.False(UIMgr.isInputEnabled);
        mayBuy.Set();
        Await(2);
        _game.Run(0.2f);
        Assert.True(UIMgr.isInputEnabled);
    }

    /// <summary>
    /// An answer without an errorCode, such as an empty tree, reaches the callback as "ok"; a
    /// refusal needs this wrapping.
    /// </summary>
    private static JsonTree Refuse(string code, JsonTree body) => JsonTree.Create("errorCode", code, "body", body);

    private static SceneObject NewPlayer(string name)
    {
        SceneObject player = new SceneObject(name);
        player.AddComponent<EventController>();
        player.AddComponent<PropController>().SetJson(JsonTree.Create("uid", name, "money", 100));
        return player;
    }

    private string MessageOf(int index) => _server.Heard[index].Body.GetString("msg_uid");

    private void Ask(string path) =>
        GlobalManager.requestMgr.Request(path, new JsonTree(), (url, _, error, _) => _told.Add($"{url}: {error}"), isHandleError: true);

    /// <summary>
    /// Counts from the start of the test, not from the last call: Await(3) after Await(1) waits for
    /// two more.
    /// </summary>
    private void Await(int answers) => _game.Until(() => _told.Count >= answers, what: $"{answers} answers");
}
