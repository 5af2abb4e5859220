/*
 * Checks that the client takes s_error_refresh_later as a passing refusal: it tells the player,
 * keeps no wrong conclusion and asks again where something is owed. A FaultyServer stands before
 * the real server, and its Refusal maps a path to an error, or to null to let the request through.
 * SetCurrentServerConfig sends the client over that line; where it comes late in a test, the
 * requests before it go straight to the server. One test needs no such line and replaces the
 * session at the server during a login.
 */
using System.Reflection;
using Dravo.Server;

namespace Dravo.Tests.Net;

/// <summary>Whoever can't be served just now isn't refused for ever: nobody concludes more from an error than it says.</summary>
[Collection("client")]
[TakesLong]
public sealed class AnyErrorTests
{
    /// <summary>
    /// Used twice over: as the error the line answers with, and as the key of the text the player
    /// has to read.
    /// </summary>
    private const string NotNow = "s_error_refresh_later";

    /// <summary>What the client asks for by itself.</summary>
    private static readonly string[] s_beside = ["sync/slowSync", "property_cd/sync", "sync/syncActorData"];

    /// <summary>What the device keeps of a press or of the clock, whatever the server says.</summary>
    private static readonly string[] s_ofPresses = ["last_need_online_time", "daily_activity_push", "refresh_test_ui"];

    [Fact]
    public void Whatever_is_refused_the_player_reads_why_and_the_device_notes_nothing()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        using FaultyServer line = new FaultyServer(player.Server.Url);
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        player.Do(SampleScenes.City());
        HashSet<string> refused = [], faults = [];
        ButtonRound round = new ButtonRound(player, (what, _, _, press) =>
        {
            // Both are set anew for each press: what the device keeps beforehand, and no path
            // asked yet.
            string kept = Kept(player.Game.World.Device), asked = "";
            // One expression notes and refuses. A request for sync/slowSync gives null and leaves
            // asked empty; any other path is stored in asked and answered with NotNow. If a press
            // asks for several, the last one is reported.
            line.Refusal = path => s_beside.Contains(path) ? null : (asked = path).Length > 0 ? NotNow : null;
            press();
            line.Refusal = static _ => null;
            // A press that asked the server for nothing has nothing to be told, so it is not
            // judged.
            if (asked.Length == 0) return;
            refused.Add(asked);
            if (kept != Kept(player.Game.World.Device)) faults.Add($"{what}, {asked}: the device has noted it");
            // A toast left over with another text is a fault too, so the words are compared and
            // not just the page's presence.
            if (!UIMgr.instance.IsUIActive("AutoHiddenMessageUI") || player.Game.TextOf("AutoHiddenMessageUI", "Label") != Localization.Get(NotNow)) faults.Add($"{what}, {asked}: nothing is told of it");
        });
        foreach (string screen in ButtonRound.ScreensOfTheCity)
        {
            round.PressAll(screen);
            player.Game.TakeErrors();
        }
        // Faults are collected instead of asserted inside the round, so one run names each button
        // and path that failed.
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        // Guards against a round that passes because it pressed next to nothing. A path counts
        // once, however many buttons ask for it.
        Assert.InRange(refused.Count, 100, int.MaxValue);
    }

    /// <summary>Somebody else comes in with his account in the same moment. He found himself in a city without a page, for good.</summary>
    [Fact]
    public void Whoever_is_sent_away_while_he_comes_in_stands_at_the_door()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, IsHurried = true });
        string role = MakeRole(server);
        using GameDriver game = new GameDriver(server);
        game.BeginLogIn("rowan", "porridge");
        // The gap the test needs: the session has been given, but the player is not yet in the
        // city. A second session opened now for the same role pushes out the first.
        game.Until(static () => GlobalManager.instance.globalProperties.GetString("session_id").Length > 0, what: "his session");
        ComeIn(server, role);
        game.ExpectBox("s_error_login_by_other_devices");
        game.ClickAnswer(0);
        // Leaves time for any rest of the interrupted login to lead him into the city, which the
        // state below would show.
        game.Run(20);
        Assert.Equal(GlobalManager.SN_PLATFORM_LOGIN, game.Root.currentState!.name);
        game.LogIn("rowan", "porridge");
    }

    /// <summary>He came in by his account, on the device on which he began as a guest, and read that he should go there.</summary>
    [Fact]
    public void A_guest_whose_login_has_to_wait_is_still_here()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0 });
        using FaultyServer line = new FaultyServer(server.Url);
        using GameDriver game = new GameDriver(server);
        game.ReachLogin();
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        game.Click("PlatformLoginUI", "enter_game");
        game.Click("QarvoLoginUI", "guest");
        game.ClickAnswer(0);
        game.ReadStory();
        game.CreateRole("Rowan");
        UILink.ShowUI();
        game.Click("LinkUI", "links/qarvo/link");
        game.Register("rowan", "porridge");
        // The link has to be confirmed before the logout starts, as the rest of the test needs the
        // guest's role bound to this account.
        game.Until(() => game.TextOf("LinkUI", "links/qarvo/status") == Localization.Get("s_already_binding"), what: "the link");
        game.Root.StartRoutine(UserPlatformMgr.instance.StartLogout());
        game.LogIn("rowan", "porridge");
        int logins = 0;
        // The counter moves for the login path alone, because the comparison before it cuts the
        // expression short. It starts after the login above: the first login from here on passes,
        // the second is refused and a third would pass.
        line.Refusal = path => path == "qarvoUserMgr/login" && ++logins == 2 ? NotNow : null;
        UILink.ShowUI();
        game.Click("LinkUI", "links/qarvo/link");
        game.ClickAnswer(0);
        game.WaitFor("QarvoLoginUI");
        game.Type("QarvoLoginUI", "username", "rowan");
        game.Type("QarvoLoginUI", "password", "porridge");
        game.Click("QarvoLoginUI", "Login");
        game.Until(static () => UIMgr.instance.IsUIActive("AutoHiddenMessageUI"), what: "the reason");
        Assert.Equal(Localization.Get(NotNow), game.TextOf("AutoHiddenMessageUI", "Label"));
    }

    /// <summary>The store has his money. What a guest network or an empty answer said was taken for the server's last word.</summary>
    [Fact]
    public void A_receipt_is_handed_in_until_the_server_has_answered()
    {
        const string key = "a key of the test";
        using PlayingClient player = new PlayingClient(settings: JsonTree.Create("pay_platform", "qarvo", "secret_key", key, "pay_sign_key", key));
        using FaultyServer line = new FaultyServer(player.Server.Url) { Aim = "pay/callback" };
        player.Do(SampleScenes.City());
        // The key equals the one in the server's settings, and it is set together with the
        // callback address before the adapter is selected and the payment asked for.
        ResourceManager.clientConfig.SetString("pay_sign_key", key);
        ResourceManager.serverConfig.SetString("pay_cb_url", line.Url + "/pay/callback");
        UserPlatformMgr.instance.SelectPayPlatformAdapter();
        // Two spoiled answers, one after the other: plain text, then nothing. The third handing in
        // meets no fault, hence the wait for Passed to reach 3.
        line.Spoil(Fault.PlainText, Fault.Empty);
        player.Actor.GetPayController()!.RequestPay(RechargeTable.Find("basket_hikers")!);
        player.Game.Until(() => line.Passed == 3, seconds: 40, what: "the third time");
        // Gives a message box time to appear, since one would mean that a spoiled answer had been
        // taken for a verdict.
        player.Game.Run(2);
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
    }

    /// <summary>Its festivals and gifts were hidden from him until he quit.</summary>
    [Theory]
    [InlineData("sync/slowSync")]
    [InlineData("activity/getActivityShowList")]
    public void A_new_day_comes_though_its_first_question_is_refused(string path)
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        using FaultyServer line = new FaultyServer(player.Server.Url);
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        player.Do(SampleScenes.City());
        player.Game.Run(3);
        // 86400 seconds are 24 hours, so the clock moves on by exactly one day. The three seconds
        // before it let the city's first requests pass, so that they don't use up the one refusal.
        player.Command("modify_time", "seconds", 86400);
        bool isRefused = false, isShown = false;
        line.Refusal = asked =>
        {
            isShown |= asked == "activity/getRunningActivityListByTag"; // the city shows what is on
            // Refuses the path under test once. The next request for it gets null and is served,
            // so the new day depends on the client asking again.
            if (asked != path || isRefused) return null;
            isRefused = true;
            return NotNow;
        };
        player.Game.Until(() => isShown, seconds: 120, what: "the new day");
        // Without this the test would also pass if the path had never been asked for.
        Assert.True(isRefused);
    }

    /// <summary>The page stayed, and said "Not yet" of what was paid.</summary>
    [Fact]
    public void What_was_done_is_not_told_as_refused_because_a_look_at_it_is()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        using FaultyServer line = new FaultyServer(player.Server.Url) { Refusal = static path => path == "guild/getGuildInfo" ? NotNow : null };
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        player.Do(SampleScenes.City());
        UIMgr.instance.ShowUI("GuildChangeNameUI");
        player.Game.Type("GuildChangeNameUI", "input", "Two Spoons");
        player.Game.Click("GuildChangeNameUI", "btn_ok");
        player.Game.ClickAnswer(0);
        // The renaming itself passes and just the look at the guild is refused, so the page has to
        // close and the toast has to speak of success.
        player.Game.Until(static () => !UIMgr.instance.IsUIActive("GuildChangeNameUI"), what: "the end of the page");
        Assert.Equal(Localization.Get("s_change_team_name_sure"), player.Game.TextOf("AutoHiddenMessageUI", "Label"));
    }

    /// <summary>"Everybody is well" read whoever could not be told how his heroes are.</summary>
    [Fact]
    public void What_could_not_be_read_is_not_told()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        using FaultyServer line = new FaultyServer(player.Server.Url) { Refusal = static path => path is "castle/getAllHeroState" or "guild/listRequests" ? NotNow : null };
        player.Do(SampleScenes.City());
        GuildController guild = player.Actor.GetGuildController()!;
        UIMgr.instance.ShowUI("GuildReqListUI");
        player.Game.Until(() => guild.ReqList.Count > 0, what: "requests");
        player.Game.Run(1);
        // The line comes in after the requests have been listed; from the start, its refusal of
        // guild/listRequests would have left nothing to deny.
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));

        int waiting = guild.ReqList.Count;
        player.Game.Click("GuildReqListUI", "ReqList/0/deny");
        // Counts active rows, as a list may keep hidden ones. The denied row has to go although
        // reading the list again is refused.
        player.Game.Until(() => player.Game.Widget("GuildReqListUI", "ReqList").GetComponent<XList>()!.Count(static row => row.Object.ActiveSelf) == waiting - 1, what: "the list without him");

        UIMgr.instance.ShowUI("BloodPoolUI");
        player.Game.WaitFor("BloodPoolUI");
        player.Game.Run(1);
        Assert.False(UIMgr.instance.FindUI("BloodPoolUI")!.FindSubObjectRecursive("cantHeal")!.ActiveSelf);
    }

    [Fact]
    public void Whoever_has_watched_a_film_gets_something_for_it_when_the_server_can()
    {
        using PlayingClient player = new PlayingClient(settings: JsonTree.Create("ad", JsonTree.Create("max_times", 3, "diamond", 7)));
        int refused = 0;
        using FaultyServer line = new FaultyServer(player.Server.Url) { Refusal = path => path == "ad/play_ad_over" && refused++ == 0 ? NotNow : null };
        // From here on refused counts each ad/play_ad_over: the first gets the error, the second
        // is paid, which makes 2 at the end.
        player.Do(SampleScenes.City());
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        int purse = player.Record.GetInt("diamond");
        // Fired by hand in place of a film that has run to its end.
        player.Actor.GetEventController()!.FireEvent("play_ad_over", JsonTree.Create("ad_type", "point", "ad_unit_id", "1", "error", "ok"));
        player.Game.Until(() => player.Record.GetInt("diamond") == purse + 7, seconds: 90, what: "the diamonds");
        Assert.Equal(2, refused);
    }

    private static string MakeRole(GameServer server)
    {
        using ServerClient client = new ServerClient(server);
        client.Register("rowan", "porridge").GetAwaiter().GetResult();
        client.CreateRole("Rowan").GetAwaiter().GetResult();
        return client.Uid;
    }

    /// <summary>
    /// Opening a session for a role that has one already ends the older one, as if somebody had
    /// logged in elsewhere.
    /// </summary>
    private static void ComeIn(GameServer server, string role) => server.World.Sessions.Open(role).GetAwaiter().GetResult();

    /// <summary>
    /// Reads the private field _values by its name, so renaming it in KeyValueStore breaks this at
    /// run time and not at compile time. Sorting by key makes two snapshots equal whenever their
    /// contents are, whatever the order of the dictionary.
    /// </summary>
    private static string Kept(Device device) =>
        string.Join('\n', ((Dictionary<string, string>)typeof(Dravo.Engine.KeyValueStore).GetField("_values", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(device.Store)!)
            .Where(static one => !s_ofPresses.Any(one.Key.Contains)).OrderBy(static one => one.Key, StringComparer.Ordinal));
}
