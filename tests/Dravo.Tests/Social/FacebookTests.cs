/*
 * Plays the social network's side of a phone while the client runs inside the test. The
 * constructor puts a Network into PhoneHost.Current before a client is started, and the client's
 * calls arrive in Network.Call. Answers go back through PhoneHost.Send to FacebookAnswer, at once
 * or, while IsSlow is set, when the test sends the held ones itself. The tests click through the
 * screens and judge by the widgets, the player's record and the list of calls in Told.
 */
using Dravo.Server;

namespace Dravo.Tests.Social;

/// <summary>The screens for friends from outside, on a phone whose social network knows forty of them.</summary>
[Collection("client")]
public sealed class FacebookTests : IDisposable
{
    /// <summary>
    /// Goes into the client's settings as channel_key and also signs the token that Network hands
    /// out at logIn. The two must be equal, or the server refuses the link.
    /// </summary>
    private const string Key = "a key of the test";

    private readonly Network _network = new();

    /// <summary>
    /// The host is static and has to be in place before PlayingClient is built, so that calls made
    /// while the client starts are recorded too.
    /// </summary>
    public FacebookTests() => PhoneHost.Current = _network;

    /// <summary>
    /// Takes the static host away again, so that the next test class does not talk to this network.
    /// Classes of the collection "client" do not run side by side, which is what makes sharing it
    /// possible.
    /// </summary>
    public void Dispose() => PhoneHost.Current = null;

    [Fact]
    public void Friends_are_invited_and_bring_a_reward()
    {
        using PlayingClient play = new PlayingClient(settings: Trees.Of(("login_platform", "facebook"), ("channel_key", Key), ("support_facebook_invite", true),
            ("social_system", Trees.Of(("provider", "qarvo"), ("invite", Trees.Of(("msg", "Come!")))))));
        GameDriver game = play.Game;
        game.ForgetErrors("bad login adapter config!");
        game.Root.GotoState("City", false, null);
        game.WaitFor("MainUI");
        GlobalManager.instance.eventService.FireEvent("role_level_up", JsonTree.Create("level", 12));
        // There is no waiting here: the event has to reach the network before FireEvent returns.
        Assert.Contains(_network.Told, static told => told.Contains("fb_mobile_level_achieved") && told.Contains("\"fb_level\":12"));

        UIMgr.instance.ShowUI("FacebookUI");
        game.WaitFor("FacebookUI");
        game.Click("FacebookUI", "Gobinding");
        // Answer 0 goes on to link the castle, and the button goes dead once that is done. The
        // next test picks answer 1, which signs in but leaves the button alive.
        game.ClickAnswer(0);
        game.Until(() => !game.Widget("FacebookUI", "Gobinding").GetComponent<Button>()!.IsInteractable, what: "the link");
        UIMgr.instance.CloseUI("FacebookUI");

        UIMgr.instance.ShowUI("FBInviteUI");
        XList rows = UIMgr.instance.FindUI("FBInviteUI") is { } screen ? screen.GetWidget<XList>("invite_list")! : throw new InvalidOperationException("no screen");
        // The network knows 40 friends, f0 to f39, and the screen offers 25 at a time.
        game.Until(() => rows.count == 25, what: "the friends");
        Toggle all = game.Widget("FBInviteUI", "all_toggle").GetComponent<Toggle>()!;
        Toggle first = rows[0].GetWidget<Toggle>("toggle")!;
        Assert.True(all.Value);
        // Unticking one row has to untick the common toggle, but must leave the other 24 ticked.
        first.Value = false;
        Assert.False(all.Value);
        game.Click("FBInviteUI", "invite");
        // 25 rows less the unticked one are 24 invited, and 40 - 24 = 16 are left to show.
        game.Until(() => play.Actor.GetFacebookController()!.FB_CurPro == 24 && rows.count == 16, what: "the others");
        // f0 was the unticked row, so he is still at the head of those who can be invited.
        Assert.Equal("f0", play.Actor.GetFacebookController()!.FB_Info.GetSubJsonTreeList("invite_list")[0].GetString("id"));
        int diamonds = play.Record.GetInt("diamond");
        game.Click("FBInviteUI", "Take");
        game.Until(() => play.Record.GetInt("diamond") > diamonds, what: "the reward");
    }

    /// <summary>Else he could link his castle to somebody else's account, who could never link his own again.</summary>
    [Fact]
    public void The_next_player_hears_nothing_of_a_sign_in_that_he_has_not_asked_for()
    {
        using PlayingClient play = new PlayingClient(settings: Trees.Of(("login_platform", "facebook"), ("channel_key", Key), ("social_system", Trees.Of(("provider", "qarvo")))));
        GameDriver game = play.Game;
        game.ForgetErrors("bad login adapter config!");
        game.Root.GotoState("City", false, null);
        game.WaitFor("MainUI");
        UIMgr.instance.ShowUI("FacebookUI");
        game.WaitFor("FacebookUI");
        game.Click("FacebookUI", "Gobinding");
        game.ClickAnswer(1);
        Assert.True(FacebookSdk.instance.isLoggedIn);
        // Set after the first sign-in, so that this one went through and the next question stays
        // open.
        _network.IsSlow = true;
        game.Click("FacebookUI", "Gobinding");
        Assert.NotEmpty(_network.Held);
        // The player leaves while his question is unanswered, and another one enters on the same
        // client before the answers come.
        play.Leave();
        play.Do(SamplePlayer.Enter());
        game.Root.GotoState("City", false, null);
        game.WaitFor("MainUI");
        // The answers must not lead to a new question: while IsSlow is on it would be added to
        // Held, and changing a list inside its own foreach throws.
        foreach (string answer in _network.Held) PhoneHost.Send("/Root/Sdk", "FacebookAnswer", answer);
        // Gives a wrongly opened question a second to show up before the test looks for it.
        game.Run(1);
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
        Assert.False(FacebookSdk.instance.isLoggedIn);
    }

    [Fact]
    public void A_plain_game_asks_no_network()
    {
        using PlayingClient play = new PlayingClient();
        Assert.Null(SocialSystemMgr.instance.socialSystem);
        // Told holds "target.method arguments", so the start of an entry names its target. Calls
        // to other targets are allowed.
        Assert.DoesNotContain(_network.Told, static told => told.StartsWith("facebook", StringComparison.Ordinal));
    }

    private sealed class Network : IPhoneHost
    {
        public List<string> Told { get; } = [];

        /// <summary>Answers that the test sends itself.</summary>
        public List<string> Held { get; } = [];

        public bool IsSlow { get; set; }

        /// <summary>
        /// Answers in two ways: plain queries such as isInitialized by the return value, questions
        /// by a message to the client that carries the answer as text.
        /// </summary>
        public object? Call(string target, string method, params ReadOnlySpan<object?> arguments)
        {
            Told.Add($"{target}.{method} {string.Join(' ', arguments.ToArray())}");
            if (target != "facebook") return null;
            // The arm for invitable friends must stand before the general "graph" arm, which would
            // otherwise answer with an empty list. Methods that fall to null get no message.
            string? answer = method switch
            {
                "logIn" => JsonTree.Create("user_id", "fb1", "token", ChannelProof.Token(Key, "facebook", "fb1"), "permissions", new List<string> { "email" }).ToString(),
                "graph" when $"{arguments[1]}".Contains("invitable") => JsonTree.Create("data", Enumerable.Range(0, 40).Select(static i => JsonTree.Create("id", $"f{i}", "name", $"Friend {i}")).ToList()).ToString(),
                "graph" or "invite" => JsonTree.Create("data", new List<JsonTree>()).ToString(),
                _ => null,
            };
            if (answer is not null)
            {
                // The first argument comes back as "question", which ties the answer to the call
                // that asked for it.
                string told = JsonTree.Create("question", arguments[0], "error", "", "text", answer).ToString();
                if (IsSlow) Held.Add(told);
                else PhoneHost.Send("/Root/Sdk", "FacebookAnswer", told);
            }
            return method switch { "isInitialized" => true, "appId" => "77", _ => null };
        }
    }
}
