/*
 * Plays whole sessions against a server set up for one channel, with a simulated phone in the
 * place of the channel's own program. The phone answers from a script, one entry for each request,
 * so the order of steps in a test has to match the order of the script. Start builds server, phone
 * and game, in this order, and must come first in each test, because the other helpers and Dispose
 * use all three. The remaining tests cover the back key, accounts bound to a device, rewarded
 * films and a payment page in the browser.
 */
using Dravo.Server;
using Dravo.Tests.Payments;

namespace Dravo.Tests.Account;

/// <summary>Every channel goes the same road: start, sign in, refusal, payment, sign out on the phone, another user, quit.</summary>
[TakesLong]
[Collection("client")]
public sealed class ChannelTests : IDisposable
{
    private const string Key = "a key of the test";
    private const string Product = "basket_hikers";
    private const string Item = "5062";
    /// <summary>
    /// One basket brings this many of the item, so counts are compared in multiples of it.
    /// </summary>
    private const int ItemsInside = 3;

    private GameServer _server = null!;
    private GameDriver _game = null!;
    private SimulatedPhone _phone = null!;

    /// <param name="named">What the server knows the user as.</param>
    /// <param name="asksToQuit">The channel has no question of its own for somebody who leaves.</param>
    [Theory]
    [InlineData("prenko", "prenko:ann", false)]
    [InlineData("pelko", "pelko:ann", false)]
    [InlineData("quillo", "quillo:ann", true)]
    [InlineData("dravi", "dravi:ann", true)]
    [InlineData("tarsk", "tarsk:ann", true)]
    [InlineData("fenro", "fenro:ann", true)]
    [InlineData("bolvi", "bolvi:ann", true)]
    [InlineData("gultra", "gultra:ann", true)]
    [InlineData("kespa", "kespa:ann", true)]
    [InlineData("hostra", "hostra:ann", false)]
    [InlineData("zemblo", "zemblo:ann", false)]
    [InlineData("ulmek", "ulmek:ann", false)]
    [InlineData("vorn", "12:ann", false)]
    [InlineData("dasko", "dasko:ann", false)]
    [InlineData("facebook", "facebook:ann", true)]
    [InlineData("google", "google:ann", true)]
    [InlineData("google-play", "google-play:ann", true)]
    public void A_channel_goes_the_whole_road(string platform, string named, bool asksToQuit)
    {
        // This network tells only the game of a payment, so there is none without its answer.
        string unheard = platform == "facebook" ? "ok" : "silent";
        // Ten sign-ins take the ten login entries: four failures and "twice" for Ann, then four
        // failures and "ok" for Ben. The four purchases take the pay entries in the same way. A
        // step added below needs its own entry here.
        Start(platform, JsonTree.Create("user", "ann",
            "login", new List<string> { "refuse", "cancel", "wrong", "silent", "twice", "refuse", "cancel", "wrong", "silent", "ok" }, "pay", new List<string> { "cancel", "refuse", unheard, "twice" }));

        FailToSignIn();
        SignIn();
        string uid = MakeRole();
        Assert.Equal(named, _server.World.Roles.Find(uid)!.Account);
        RepeatAnswer();

        // The numbers are baskets delivered so far, not per purchase: cancelled 0, refused 0,
        // unheard but paid 1, answered twice 2. A double answer must not deliver a third one.
        if (UserPlatformMgr.instance.currentPayAdapter is not null)
            foreach (int delivered in (int[])[0, 0, 1, 2]) Buy(delivered);

        if (platform != "facebook")
        {
            _phone.SignOut();
            // This edition goes on behind the channel's menu.
            if (platform == "vorn") GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
        }
        else GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
        _game.WaitFor("PlatformLoginUI");
        // Ann has been in by this door already, so Ben's failures also show that her session isn't
        // used for him.
        _phone.User = "ben";
        FailToSignIn();
        SignIn();
        MakeRole();

        // The end is either the game's own question or, where the channel asks for itself, the
        // game quitting at once.
        GlobalManager.instance.StartRoutine(UserPlatformMgr.instance.StartExitGame());
        _game.Until(() => asksToQuit ? UIMgr.instance.IsUIActive("MessageBox") : _game.World.IsQuitting, what: "the end");
    }

    /// <summary>The back key is the channel's way out, but whoever types needs it for himself.</summary>
    [Fact]
    public void One_press_of_the_back_key_is_one_question_and_none_for_whoever_types()
    {
        // The phone never answers the question about leaving, so the game goes on and the calls
        // can be counted.
        Start("vorn", JsonTree.Create("user", "ann", "exit", "silent"));
        SignIn();
        MakeRole();
        UIMgr.instance.ShowUI("ChatMainUI");
        _game.WaitFor("ChatMainUI");
        _game.Widget("ChatMainUI", "words").GetComponent<InputField>()!.IsFocused = true;
        _game.Step();
        // The full name is needed because the constant Key of this class hides the type.
        _game.Press(Dravo.Engine.Key.Backspace);
        _game.Press(Dravo.Engine.Key.Escape); // closes the page
        _game.Run(1);
        // Neither key has reached the channel so far: the first belonged to the text field, and
        // the second only closed the page.
        Assert.Equal((0, false), (Questions(), UIMgr.instance.IsUIActive("ChatMainUI")));
        _game.Press(Dravo.Engine.Key.Escape);
        _game.Run(1);
        Assert.Equal(1, Questions());

        int Questions() => _phone.Calls.Count(static call => call == "aggregator.exit");
    }

    [Fact]
    public async Task A_device_is_an_account_that_only_it_can_open()
    {
        Start("mobile", new JsonTree());
        SignIn();
        string uid = MakeRole();
        string id = _game.World.Device.Id;
        Assert.Equal("device:" + id, _server.World.Roles.Find(uid)!.Account);
        // The id is part of the account's name, so it must not turn up in the log.
        Assert.DoesNotContain(_game.LogLines, line => line.Contains(id));

        using ServerClient thief = new ServerClient(_server);
        // The id is the right one and only the token is made up, so the refusal shows that knowing
        // an id isn't enough.
        JsonTree forged = Trees.Of(("login_platform_id", "mobile"), ("userID", id), ("token", new string('0', 64)));
        Assert.Equal("s_error_session_expired", await thief.Try("userMgr/getActorInfoListAsync", [.. forged.Select(static one => (one.Key, one.Value))]));
    }

    /// <summary>Whoever has changed to another account on his phone comes in by it, and by his phone again when he leaves it.</summary>
    [Fact]
    public async Task A_device_can_change_to_a_name_and_back()
    {
        Start("mobile", new JsonTree());
        SignIn();
        string own = MakeRole();
        using (ServerClient client = new ServerClient(_server))
        {
            await client.Register("hiker", "porridge");
            await client.CreateRole("Hiker");
        }
        GlobalManager.main_actor!.GetComponent<AccountController>()!.Switch("qarvo", static _ => { });
        _game.WaitFor("QarvoLoginUI");
        _game.Type("QarvoLoginUI", "username", "hiker");
        _game.Type("QarvoLoginUI", "password", "porridge");
        _game.Click("QarvoLoginUI", "Login");
        _game.WaitForState(GlobalManager.SN_PLATFORM_LOGIN);
        _game.Click("PlatformLoginUI", "enter_game");
        // Nothing is typed this time: the form must still hold what was entered for the change.
        _game.Click("QarvoLoginUI", "Login");
        _game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal("Hiker", GlobalManager.main_actor!.GetMainActorController()!.actor_name);

        GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
        _game.WaitForState(GlobalManager.SN_PLATFORM_LOGIN);
        // From here the button leads back to the device's own account, which the uid proves, with
        // no form in between.
        _game.Click("PlatformLoginUI", "switch_account");
        _game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal(own, GlobalManager.main_actor!.GetPropController()!.GetString("uid"));
    }

    [Fact]
    public void A_device_that_has_changed_to_google_comes_in_by_it_also_after_a_look_at_the_keys_to_the_castle()
    {
        Start("mobile", JsonTree.Create("user", "ann"));
        SignIn();
        MakeRole();
        GlobalManager.main_actor!.GetComponent<AccountController>()!.Switch("google", static _ => { });
        _game.WaitForState(GlobalManager.SN_PLATFORM_LOGIN);
        // The same button that signed in the device now has to use Google, and that account has no
        // role yet, so the story and a new role follow.
        SignIn();
        _game.ReadStory();
        _game.CreateRole("Ann of Google");
        UILink.ShowUI();
        _game.WaitFor("LinkUI");
        Assert.Equal("", _game.TextOf("LinkUI", "account_state/label")); // nothing to be afraid of

        // The visit to the link screen above must not have changed the way in: the next sign-in
        // has to find the Google role, not the one of the device.
        GlobalManager.instance.GotoState(GlobalManager.SN_PLATFORM_LOGIN, false, null);
        SignIn();
        _game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal("Ann of Google", GlobalManager.main_actor!.GetMainActorController()!.actor_name);
    }

    /// <summary>The first one can't be loaded at once.</summary>
    [Fact]
    public void A_film_brings_diamonds_as_often_as_the_server_says()
    {
        Start("mobile", JsonTree.Create("service", new List<string> { "ok", "refuse", "ok" }));
        SignIn();
        MakeRole();
        AdController films = GlobalManager.main_actor!.GetAdController()!;
        MainActorController player = GlobalManager.main_actor!.GetMainActorController()!;
        int had = player.diamond;
        // A film that fails to load has to be tried again, hence the long wait.
        _game.Until(() => films.CanWatch, 60, "a film");

        bool isPaid = false;
        films.PlayPointAd(_ => isPaid = true);
        _game.Until(() => isPaid, what: "the reward");

        // Both numbers come from the settings in Start: 5 diamonds for a film, and one film at
        // most, so no second can be watched.
        Assert.Equal((had + 5, false), (player.diamond, films.CanWatch));
    }

    [Fact]
    public async Task A_page_that_knows_no_orders_delivers_each_visit_once()
    {
        using Browser browser = new Browser();
        Start("welmo", new JsonTree(), key: "");
        using (ServerClient client = new ServerClient(_server))
        {
            await client.Register("hiker", "porridge");
            await client.CreateRole("Hiker");
        }
        _game.LogIn("hiker", "porridge");
        GlobalManager.main_actor!.GetPayController()!.RequestPay(RechargeTable.Find(Product)!);
        _game.Until(() => browser.Page is not null, what: "the page");

        // Takes the order's number out of the page's hidden field: what stands between the value's
        // opening quote and the next one.
        string order = browser.Read().Split("name=\"order\" value=\"")[1].Split('"')[0];
        Uri visit = new Uri($"{browser.Page}&order={order}");
        Assert.Contains("Thank you", browser.Press("pay", visit));
        Assert.Contains("This order is paid", browser.Press("pay", visit));
        // The same visit was sent twice, yet the count must be 3 and not 6.
        _game.Until(() => GlobalManager.main_actor!.GetItemController()!.GetItemCount(Item) == ItemsInside, 60, "the basket");
    }

    public void Dispose()
    {
        _game.Dispose();
        _server.Dispose();
        // The phone is static, so it would otherwise be there for the next test.
        PhoneHost.Current = null;
    }

    private void Start(string platform, JsonTree script, string key = Key)
    {
        _server = GameServer.Start(new ServerOptions
        {
            PasswordRounds = 10,
            Neighbours = 0,
            Configuration = Trees.Of(("login_platform", platform), ("channel_key", key), ("pay_page", "{server}/pay"),
                // There the store takes the money.
                ("pay_platform", platform == "google-play" ? "" : platform), ("ad", Trees.Of(("type", "admob"), ("max_times", 1), ("diamond", 5)))),
        });
        PhoneHost.Current = _phone = new SimulatedPhone(script, Key);
        _game = new GameDriver(_server);
        _game.ReachLogin();
    }

    /// <summary>Whatever does not succeed leaves the player at the door, also where somebody else has come in by it before.</summary>
    private void FailToSignIn()
    {
        // Four rounds for the four failing entries at the head of each half of the login script;
        // the two have to be changed together.
        for (int i = 0; i < 4; i++)
        {
            SignIn();
            _game.Run(1);
            Assert.True(UIMgr.instance.IsUIActive("PlatformLoginUI"));
            _game.TakeErrors();
        }
    }

    /// <summary>Whoever plays already goes on, and is not led in once more.</summary>
    private void RepeatAnswer()
    {
        // Fires the success event again, as a channel that answers twice would. The very same
        // actor object has to be there afterwards; a new one would mean that the player was led in
        // again.
        SceneObject player = GlobalManager.main_actor!;
        GlobalManager.instance.eventService.FireEvent("third_party_login_on_success", GlobalManager.instance.userInfo);
        _game.Run(2);
        Assert.Same(player, GlobalManager.main_actor);
    }

    private void SignIn() => _game.Click("PlatformLoginUI", "enter_game");

    private string MakeRole()
    {
        _game.ReadStory();
        // The user is part of the name, so Ann and Ben get different ones in the same world.
        _game.CreateRole("Hiker " + _phone.User);
        return GlobalManager.main_actor!.GetMainActorController()!.uid;
    }

    private void Buy(int had)
    {
        GlobalManager.main_actor!.GetPayController()!.RequestPay(RechargeTable.Find(Product)!);
        // For a purchase that brings nothing the count is right from the start, so the check alone
        // would pass at once. This gives a wrong delivery time to show.
        _game.Run(3);
        _game.Until(() => GlobalManager.main_actor!.GetItemController()!.GetItemCount(Item) == had * ItemsInside, 60, $"delivery {had}");
    }
}
