/*
 * Plays the client's sign-in screens against a running server: registering, making a role, logging
 * out and back in, coming as a guest, being refused. GameDriver is the player's hands and eyes; it
 * clicks and types on named screens and runs the game until a condition holds. The checks read
 * client state that the whole process shares, such as GlobalManager, UIMgr and QarvoCredentials,
 * so the class stands in a collection, whose tests xUnit runs one after another. Handing the same
 * Device to a second driver carries over what the client has remembered.
 */
using Dravo.Engine.Ui;
using Dravo.Server;

namespace Dravo.Tests.Account;

/// <summary>The whole way of a player into the city, through the real screens and over real sockets.</summary>
[Collection("client")]
public sealed class LoginRoadTests
{
    /// <summary>
    /// One long walk, in which each part needs the one before: the account rowan begins with
    /// porridge, changes to millet, is tried with oatmeal, and can't be registered again with
    /// barley.
    /// </summary>
    [Fact]
    public void A_new_player_registers_makes_a_role_stands_in_the_city_and_comes_back()
    {
        using GameServer server = GameServer.Start();
        using GameDriver game = new GameDriver(server);
        game.ReachLogin();
        game.Click("PlatformLoginUI", "enter_game");
        game.Register("rowan", "porridge");
        game.ReadStory();
        game.Type("ActorCreateUI", "name", "Shithead");
        game.Click("ActorCreateUI", "create");
        ExpectToast(game, "s_is_bad_word_tip");
        Assert.Equal(GlobalManager.SN_ROLE_CREATE, game.Root.currentState!.name);
        // Her own face brings her; the knight's is only a picture.
        foreach (string face in (string[])["2", "100"]) game.Click("ActorCreateUI", "head_icon/" + face);
        game.CreateRole("Rowan");
        Assert.Equal("Rowan", GlobalManager.main_actor!.GetPropController()!.GetString("name"));
        Assert.Equal(("100", "140"), (GlobalManager.main_actor!.GetPropController()!.GetString("head_id"), GlobalManager.main_actor!.GetHeroController()!.GetMasterHero()!.GetString("id")));

        game.Root.StartRoutine(UserPlatformMgr.instance.StartLogout());
        game.Click("PlatformLoginUI", "enter_game");
        game.Click("QarvoLoginUI", "ChangePassword");
        foreach ((string field, string text) in (ReadOnlySpan<(string, string)>)
            [("username", "rowan"), ("old_password", "porridge"), ("new_password", "millet"), ("new_password_again", "millet")])
            game.Type("QarvoChangePasswordUI", field, text);
        game.Click("QarvoChangePasswordUI", "ChangeBtn");
        // The window closes when the change has gone through; before that the login form need not
        // hold the new password.
        game.Until(static () => !UIMgr.instance.IsUIActive("QarvoChangePasswordUI"), what: "the new password");
        Assert.Equal(["rowan", "millet"], new[] { "username", "password" }.Select(field => game.Widget("QarvoLoginUI", field).GetComponentInChildren<InputField>()!.Text));
        game.Type("QarvoLoginUI", "password", "oatmeal");
        game.Click("QarvoLoginUI", "Login");
        ExpectToast(game, "s_error_username_or_password");
        Assert.Equal(GlobalManager.SN_PLATFORM_LOGIN, game.Root.currentState!.name);
        // The wrong one is overwritten, and Enter sends it again.
        game.World.Input.Report(new InputEvent(InputKind.Text, Text: "millet"));
        // The text reported above names no field. It arrives if the refusal has put the focus on
        // the password and typing there replaces oatmeal; otherwise this Enter doesn't lead into
        // the city.
        game.Press(Key.Enter);
        game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal("Rowan", GlobalManager.main_actor!.GetPropController()!.GetString("name"));

        // Who has left takes name and password along.
        game.Root.StartRoutine(UserPlatformMgr.instance.StartLogout());
        game.Click("PlatformLoginUI", "enter_game");
        game.WaitFor("QarvoLoginUI");
        Assert.Equal("", game.Widget("QarvoLoginUI", "username").GetComponentInChildren<InputField>()!.Text);
        game.Register("rowan", "barley");
        ExpectToast(game, "s_username_taken");
        game.Until(() => game.Widget("RegisterUI", "username").GetComponentInChildren<InputField>()!.IsFocused, what: "the cursor in the name that is taken");
        game.Click("RegisterUI", "Close");
        game.Until(() => game.Widget("QarvoLoginUI", "username").GetComponentInChildren<InputField>()!.IsFocused, what: "the cursor where it was");
        game.Press(Key.Escape); // nothing has been typed that a first one could leave
        game.Until(static () => !UIMgr.instance.IsUIActive("QarvoLoginUI"), what: "the door");
    }

    /// <summary>Whoever runs the server has begun a new world. The guest has typed nothing that could be wrong, and if the old world comes back, so does his castle.</summary>
    [Fact]
    public void A_guest_whom_the_server_has_forgotten_begins_anew_and_finds_his_old_castle_again()
    {
        (Device device, int port) = (new Device(), Loopback.FreePort());
        // Four rounds over two data folders, with one device and one port, so that the client
        // believes it meets the same server each time: old is founded with Rowan, new doesn't know
        // the guest and gets Bram, old comes back while his login is blocked, and then lets him in
        // to Rowan.
        string folder = Directory.CreateTempSubdirectory("dravo").FullName;
        foreach ((string world, string name) in new[] { ("old", "Rowan"), ("new", "Bram"), ("old", ""), ("old", "Rowan") })
        {
            // Has to be asked before the server starts, which is handed this folder. It is true in
            // the first two rounds and false in the last two.
            bool isNew = !Directory.Exists(Path.Combine(folder, world));
            using GameServer server = GameServer.Start(new ServerOptions { Port = port, Neighbours = 0, PasswordRounds = 10, DataFolder = Path.Combine(folder, world) });
            using GameDriver game = new GameDriver(server, device);
            game.ReachLogin();
            bool hasToWait = name.Length == 0;
            if (hasToWait)
            {
                using ServerClient other = new ServerClient(server);
                // Ten wrong passwords for the guest's name make the server pause further logins.
                // Until keeps the game running meanwhile, as the test itself is not asynchronous.
                Task wrong = Task.WhenAll(Enumerable.Range(0, 10).Select(_ => other.Try("qarvoUserMgr/login", ("username", QarvoCredentials.earlier_guest.Name), ("password", "wrong"))));
                game.Until(() => wrong.IsCompleted, what: "ten wrong passwords");
            }
            game.Click("PlatformLoginUI", "enter_game");
            // In the first round the device knows no guest, so the plain form with its guest
            // button appears; from the second on it remembers one and shows the bind form.
            if (world == "old" && isNew) game.Click("QarvoLoginUI", "guest");
            else game.Click("QarvoBindLoginUI", "Login");
            if (hasToWait)
            {
                game.Run(1);
                Assert.False(UIMgr.instance.IsUIActive("MessageBox")); // it would ask whether he wants to begin anew
                continue;
            }
            if (isNew)
            {
                game.ClickAnswer(0);
                game.ReadStory();
                game.CreateRole(name);
            }
            game.Until(() => GlobalManager.main_actor?.GetMainActorController() is { } player && player.actor_name == name, what: $"the castle of {name}");
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// With own_world set, enter_game signs a guest in without a form, and switch_account opens the
    /// form for a name.
    /// </summary>
    [Fact]
    public void In_a_world_of_ones_own_one_click_leads_in_and_back()
    {
        Device device = new Device();
        JsonTree own = JsonTree.Create("own_world", true);
        using (GameServer server = GameServer.Start(new ServerOptions { Configuration = own }))
        {
            using (GameDriver first = new GameDriver(server, device))
            {
                // Nothing typed is nobody's name, also not that of a guest who isn't there yet.
                first.Click("PlatformLoginUI", "switch_account");
                first.Click("QarvoLoginUI", "Login");
                ExpectToast(first, "s_username_can_not_empty");
                Assert.True(first.Widget("QarvoLoginUI", "username").GetComponentInChildren<InputField>()!.IsFocused);
                UIMgr.instance.CloseUI("QarvoLoginUI");
                first.Click("PlatformLoginUI", "enter_game");
                first.ReadStory();
                first.CreateRole("Rowan");
            }
            using GameDriver again = new GameDriver(server, device);
            // The same device still holds the guest from the first driver, so a single click must
            // lead past form, story and role.
            again.Click("PlatformLoginUI", "enter_game");
            again.WaitForState(GlobalManager.SN_CITY);
            Assert.Equal("Rowan", GlobalManager.main_actor!.GetPropController()!.GetString("name"));
            again.Root.StartRoutine(UserPlatformMgr.instance.StartLogout());
            again.Click("PlatformLoginUI", "switch_account");
            again.Register("rowan", "porridge");
            again.ReadStory();
            again.CreateRole("Rowena");

            // Whoever has left a castle of his own isn't led into a guest's.
            again.Root.StartRoutine(UserPlatformMgr.instance.StartLogout());
            again.Click("PlatformLoginUI", "enter_game");
            again.Click("QarvoLoginUI", "guest");
            again.Click("MessageBox", "btnList/0");
            again.WaitForState(GlobalManager.SN_CITY);
            Assert.Equal("Rowan", GlobalManager.main_actor!.GetPropController()!.GetString("name"));
        }

        using GameServer anew = GameServer.Start(new ServerOptions { Configuration = own }); // its records were lost
        using GameDriver lost = new GameDriver(anew, device);
        // The device remembers a guest this server has no record of. In a world of one's own the
        // story begins at once, with no form or question before it.
        lost.Click("PlatformLoginUI", "enter_game");
        lost.ReadStory();
    }

    /// <summary>He knows his name from a letter. The world hasn't forgotten whoever only mistypes.</summary>
    [Fact]
    public void A_guest_who_types_a_wrong_password_keeps_his_castle()
    {
        using GameServer server = GameServer.Start(new ServerOptions { Configuration = JsonTree.Create("own_world", true) });
        using GameDriver game = new GameDriver(server);
        game.Click("PlatformLoginUI", "enter_game");
        game.ReadStory();
        game.CreateRole("Rowan");
        // Kept from before the logout to compare at the end: a wrong password typed by hand must
        // not make the client drop the guest it remembers.
        string guest = QarvoCredentials.guest_username;
        game.Root.StartRoutine(UserPlatformMgr.instance.StartLogout());
        game.Click("PlatformLoginUI", "switch_account");
        game.WaitFor("QarvoLoginUI");
        game.Type("QarvoLoginUI", "username", guest);
        game.Type("QarvoLoginUI", "password", "porridge");
        game.Click("QarvoLoginUI", "Login");
        ExpectToast(game, "s_error_username_or_password");
        Assert.Equal(guest, QarvoCredentials.guest_username);
    }

    [Fact]
    public void A_new_password_is_remembered_whatever_capitals_the_name_was_typed_with()
    {
        using GameDriver game = new GameDriver();
        // Names are matched without regard to case: Rowan is remembered, rowan is replaced, and
        // millet is the password afterwards. The mode named must survive the change.
        QarvoCredentials.Remember("Rowan", "porridge", "named");
        QarvoCredentials.ReplacePassword("rowan", "millet");
        Assert.Equal(("millet", "named"), (QarvoCredentials.password, QarvoCredentials.login_mode));
    }

    /// <summary>A name is suggested to whoever has none in mind.</summary>
    [Fact]
    public void Who_types_his_name_at_once_on_a_slow_line_is_called_so()
    {
        using GameServer server = GameServer.Start(new ServerOptions { Configuration = JsonTree.Create("own_world", true) });
        using GameDriver game = new GameDriver(server);
        game.Click("PlatformLoginUI", "enter_game");
        game.ReadStory();
        TaskCompletionSource late = new TaskCompletionSource();
        using FaultyServer line = new FaultyServer(server.Url) { Held = late.Task };
        // From here on requests go through the line that holds traffic back until late is set.
        // Signing in was done over the direct address, so that nothing before the suggestion is
        // delayed.
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        game.Type("ActorCreateUI", "name", "");
        game.IsImpatient = true;
        UIActorCreate.Show(new JsonTree());
        game.Run(2);
        Type("Row");
        late.SetResult();
        // Both are needed: Passed shows that something came through the line, isQuiet that no
        // request is pending. Then the rest is typed behind Row, and a suggestion that had
        // replaced the text or moved the cursor would spoil Rowan.
        game.Until(() => line.Passed > 0 && GlobalManager.requestMgr.isQuiet, what: "the suggestion");
        Type("an");
        Assert.Equal("Rowan", game.Widget("ActorCreateUI", "name").GetComponent<InputField>()!.Text);

        void Type(string text)
        {
            game.World.Input.Report(new InputEvent(InputKind.Text, Text: text));
            game.Step();
        }
    }

    /// <summary>The page stays until the city is there, which takes seconds on a slow machine.</summary>
    [Fact]
    public void Who_clicks_on_and_on_enters_once()
    {
        using GameServer server = GameServer.Start(new ServerOptions { Configuration = JsonTree.Create("own_world", true) });
        Device device = new Device();
        using (GameDriver first = new GameDriver(server, device))
        {
            first.Click("PlatformLoginUI", "enter_game");
            first.ReadStory();
            first.Type("ActorCreateUI", "name", "Rowan");
            Assert.Equal(1, ClickUntilInCity(first, "ActorCreateUI", "create"));
        }
        using GameDriver again = new GameDriver(server, device);
        Assert.Equal(1, ClickUntilInCity(again, "PlatformLoginUI", "enter_game"));
    }

    /// <summary>Where a country asks for it, advice covers the door after the sign-in.</summary>
    [Fact]
    public void Whoever_is_refused_behind_the_advice_finds_the_door_again()
    {
        using GameServer server = GameServer.Start(new ServerOptions { Configuration = JsonTree.Create("show_advice", true) });
        using GameDriver game = new GameDriver(server);
        game.ReachLogin();
        // Hands the sign-in state a channel's answer directly, with a token the server won't
        // accept, so that the refusal arrives while the advice covers the page.
        game.Root.StartRoutine(((UserPlatformLoginState)game.Root.currentState!).OnThirdPartyLoginReturn(
            JsonTree.Create("userID", "rowan", "token", "of yesterday", "login_platform_id", "qarvo")));
        game.ClickAnswer(0);
        game.WaitFor("PlatformLoginUI");
    }

    /// <returns>How often he has entered by some seconds later.</returns>
    private static int ClickUntilInCity(GameDriver game, string screen, string button)
    {
        int entered = 0;
        // Counts from before the first click, so that an early login isn't missed.
        game.Root.eventService.SetEventListener("role_login", null, _ => entered++, false);
        game.Click(screen, button);
        game.Until(() =>
        {
            // Runs again with each check of Until: while the client is on its way in and the page
            // still stands, the button is clicked once more.
            if (game.Root.currentState is { name: GlobalManager.SN_ENTER_SERVER } && UIMgr.instance.IsUIActive(screen)) UiInput.Current!.Click(game.Widget(screen, button));
            return game.Root.currentState is { isStartOK: true, name: GlobalManager.SN_CITY };
        }, what: "the city");
        // A second login could arrive after the city is there; five more seconds give it time to
        // be counted.
        game.Run(seconds: 5);
        return entered;
    }

    /// <summary>
    /// Being shown and matching must hold in the same moment, as an earlier toast may still be on
    /// the screen. The message serves as the key for the text and as the name of what is awaited.
    /// </summary>
    private static void ExpectToast(GameDriver game, string message) => game.Until(
        () => UIMgr.instance.IsUIActive("AutoHiddenMessageUI") && game.TextOf("AutoHiddenMessageUI", "Label") == Localization.Get(message), what: message);
}
