/*
 * Drives the game's own screens against a server to show how a guest or a linked account keeps its
 * way into the castle. One test checks which platforms the link and switch screens offer. The
 * second takes a guest through a name, a rescue address and a forgotten password, and the third
 * links Google and comes in by it from a second game. Screens, credentials and the main actor are
 * static, so each step builds on the state the one before has left. CodeAfter gets the codes by
 * reading the letters in the server's outbox.
 */
using System.Text.RegularExpressions;
using Dravo.Server;

namespace Dravo.Tests.Account;

[Collection("client")]
public sealed class AccountLinkTests
{
    /// <summary>
    /// With isKnown both the client id and the social system are in the settings, and both buttons
    /// have to show on both screens; without them the expected pair is (false, false) for google as
    /// well as for facebook.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_what_this_server_knows_can_be_a_key_to_the_castle(bool isKnown)
    {
        using PlayingClient player = new PlayingClient(settings: isKnown ? JsonTree.Create("google_client_id", "id", "social_system", JsonTree.Create("provider", "qarvo")) : null);
        UILink.ShowUI();
        player.Game.WaitFor("LinkUI");
        player.Game.Click("LinkUI", "switchBtn");
        player.Game.WaitFor("SwitchUI");
        foreach (string platform in (string[])["google", "facebook"])
            Assert.Equal((isKnown, isKnown), (player.Game.Widget("LinkUI", "links/" + platform).ActiveSelf, player.Game.Widget("SwitchUI", platform + "Btn").ActiveSelf));
    }

    [Fact]
    public void A_guest_gets_a_name_and_a_password_forgets_it_and_still_comes_home()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        string castle = player.Record.GetString("name");
        player.Do(CityMgr.instance.EnterCityAsync(new()));

        // These credentials were never issued by the server, which is what the refusal at the end
        // of the test rests on.
        QarvoCredentials.Remember("guest.abc", "made up", "guest"); // as the device remembers him
        UILink.ShowUI();
        game.Click("LinkUI", "links/qarvo/link");
        game.Register("rowan", "porridge");
        game.Until(() => game.TextOf("LinkUI", "links/qarvo/status") == Localization.Get("s_already_binding"), what: "the link");

        game.Click("LinkUI", "links/qarvo/safe_email");
        game.WaitFor("QarvoLoginUI");
        // The address is set only after the password has been typed again, so the form must come
        // up without it.
        Assert.Equal("", game.Widget("QarvoLoginUI", "password").GetComponentInChildren<InputField>()!.Text);
        game.Type("QarvoLoginUI", "password", "porridge");
        game.Click("QarvoLoginUI", "Login");
        game.WaitFor("QarvoEmailUI");
        game.Type("QarvoEmailUI", "email1", "rowan@home.example");
        game.Type("QarvoEmailUI", "email2", "rowan@home.example");
        // Arguments are evaluated first: the button is clicked and the letter has arrived before
        // anything is typed into the field.
        game.Type("QarvoEmailUI", "rescue", CodeAfter(player, () => game.Click("QarvoEmailUI", "GetRescueBtn")));
        game.Click("QarvoEmailUI", "SetBtn");
        game.Until(() => !UIMgr.instance.IsUIActive("QarvoEmailUI"), what: "the address");

        game.Root.StartRoutine(UserPlatformMgr.instance.StartLogout());
        game.Click("PlatformLoginUI", "enter_game");
        game.WaitFor("QarvoLoginUI");
        game.Type("QarvoLoginUI", "username", "rowan");
        game.Click("QarvoLoginUI", "security");
        game.WaitFor("QarvoSecurityCodeUI");
        // The letter before was sent only just now.
        Assert.False(game.Widget("QarvoSecurityCodeUI", "GetRescueBtn").GetComponent<Button>()!.IsInteractable);
        // The button stays locked for a time after a letter. Without this wait the next click
        // would meet a button that can't be pressed.
        game.Run(61);
        game.Type("QarvoSecurityCodeUI", "rescue", CodeAfter(player, () => game.Click("QarvoSecurityCodeUI", "GetRescueBtn")));
        game.Click("QarvoSecurityCodeUI", "ChangeBtn");
        game.Until(() => game.Widget("QarvoSecurityCodeUI", "step2").ActiveSelf, what: "the second step");
        game.Type("QarvoSecurityCodeUI", "password1", "oatmeal");
        game.Type("QarvoSecurityCodeUI", "password2", "oatmeal");
        game.Click("QarvoSecurityCodeUI", "btn");
        game.Until(() => !UIMgr.instance.IsUIActive("QarvoSecurityCodeUI"), what: "the new password");

        game.Type("QarvoLoginUI", "password", "oatmeal");
        game.Click("QarvoLoginUI", "Login");
        game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal(castle, player.Record.GetString("name"));

        // The way in closes only for whoever can open it.
        UILink.ShowUI();
        game.Click("LinkUI", "links/qarvo/link");
        game.ClickAnswer(0);
        game.WaitFor("QarvoLoginUI");
        // The password from before the change goes first and must not let him through: the form
        // has to be there still for the new one.
        game.Type("QarvoLoginUI", "password", "porridge");
        game.Click("QarvoLoginUI", "Login");
        game.Run(1);
        game.Type("QarvoLoginUI", "password", "oatmeal");
        game.Click("QarvoLoginUI", "Login");
        // Nobody here knows the guest any more.
        game.Until(() => UIMgr.instance.IsUIActive("AutoHiddenMessageUI") && game.TextOf("AutoHiddenMessageUI", "Label") == Localization.Get("s_account_is_only"), what: "the refusal");
    }

    /// <summary>The computer on which he was a guest is gone.</summary>
    [Fact]
    public void A_linked_google_account_leads_home_from_another_device()
    {
        // Server and simulated phone get the same key.
        const string Key = "a key of the test";
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0, Configuration = JsonTree.Create("own_world", true, "channel_key", Key, "google_client_id", "id") });
        PhoneHost.Current = new SimulatedPhone(JsonTree.Create("user", "ann"), Key);
        try
        {
            // The inner block ends Ann's game before Bea's begins, since both would use the same
            // static managers.
            using (GameDriver old = Begin("Ann"))
            {
                UILink.ShowUI();
                old.Click("LinkUI", "links/google/link");
                old.Until(() => old.TextOf("LinkUI", "links/google/status") == Localization.Get("s_already_binding"), what: "the link");
            }
            using GameDriver game = Begin("Bea");
            // Bea already has a castle of her own here, so reaching Ann's shows that the Google
            // account decides and not the guest of this device.
            UISwitch.ShowUI();
            game.Click("SwitchUI", "googleBtn");
            game.WaitForState(GlobalManager.SN_PLATFORM_LOGIN);
            game.Click("PlatformLoginUI", "enter_game");
            ExpectInCity("Ann");

            // Whoever leaves it can be the guest of this device again.
            game.Root.StartRoutine(UserPlatformMgr.instance.StartLogout());
            game.WaitForState(GlobalManager.SN_PLATFORM_LOGIN);
            game.Click("PlatformLoginUI", "enter_game");
            game.Click("QarvoLoginUI", "guest");
            game.ClickAnswer(0);
            ExpectInCity("Bea");

            void ExpectInCity(string name)
            {
                game.WaitForState(GlobalManager.SN_CITY);
                Assert.Equal(name, GlobalManager.main_actor!.GetMainActorController()!.actor_name);
            }
        }
        finally
        {
            // The phone is static and would otherwise stay in place for the tests that follow.
            PhoneHost.Current = null;
        }

        GameDriver Begin(string name)
        {
            GameDriver game = new GameDriver(server);
            game.Click("PlatformLoginUI", "enter_game");
            game.ReadStory();
            game.CreateRole(name);
            return game;
        }
    }

    /// <summary>
    /// Counts the letters before asking and waits for one more, so an older code is never returned.
    /// The list has to be the live one of the outbox, not a copy. From "code is 4821" the pattern
    /// takes "4821", the word after the phrase.
    /// </summary>
    private static string CodeAfter(PlayingClient player, Action ask)
    {
        List<string> letters = player.Server.World.Outbox.Kept;
        int before = letters.Count;
        ask();
        player.Game.Until(() => letters.Count > before, what: "a letter");
        return Regex.Match(letters[^1], @"(?<=code is )\w+").Value;
    }
}
