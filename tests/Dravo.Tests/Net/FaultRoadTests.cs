/*
 * Breaks the road between client and server at chosen moments and checks what the player is told
 * and what he has paid. In FaultyServer, Aim picks the requests concerned, Spoil sets the next
 * faults, Held keeps answers back until its task ends and Passed counts the requests that went
 * through. Where a stray request would upset this, AwaitQuiet runs before the client is turned to
 * the line. Other tests end the session at the server, kill its process or damage files on the
 * disk.
 */
using Dravo.Server;

namespace Dravo.Tests.Net;

/// <summary>
/// What can go wrong between a player and the server, met by the whole client: the player is told what to do, and nothing
/// is lost or paid twice.
/// </summary>
[Collection("client")]
public sealed class FaultRoadTests : IDisposable
{
    /// <summary>
    /// What one renaming costs. A repeated request must take it once, even if the server had
    /// already carried out the first.
    /// </summary>
    private const int PriceOfAName = 50;

    /// <summary>
    /// xUnit makes a new instance for each test, so each has its own folder. The using variables of
    /// a test end before Dispose runs, so clients and servers are gone when the folder is deleted.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-faults-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_purchase_on_a_bad_line_is_offered_again_and_paid_once()
    {
        using PlayingClient player = new PlayingClient();
        using FaultyServer line = new FaultyServer(player.Server.Url) { Aim = "rename" };
        player.Command("addItem", "id", "5019", "count", 1000);
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));

        int diamonds = player.Record.GetInt("diamond");
        foreach ((string name, Action breakLine, Action mendLine) in line.WaysToFail())
        {
            // The line breaks after the page is filled in and just before the confirming click, so
            // the fault meets the renaming itself.
            Rename(player.Game, name, breakLine);
            player.Game.ExpectBox("s_network_exception_try_again");
            // Mended before the player answers the box, so that his second try gets through.
            mendLine();
            player.Game.ClickAnswer(0);
            player.Game.Until(() => player.Record.GetString("name") == name, what: $"the new name after: {name}");
            // The expected purse sinks by 50 with each way to fail: from 1000 it would be 950,
            // then 900. The name is compared along with it so that a failure shows which way it
            // was.
            Assert.Equal((name, diamonds -= PriceOfAName), (name, player.Record.GetInt("diamond")));
        }
    }

    /// <summary>Nobody is asked to try again after a look in, yet what its lost answer told must not be missing for ever.</summary>
    [Fact]
    public void What_a_lost_answer_told_is_told_again()
    {
        using PlayingClient player = new PlayingClient();
        using FaultyServer line = new FaultyServer(player.Server.Url) { Aim = "slowSync" };
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        int honor = player.Record.GetInt("honor");
        foreach ((string name, Action breakLine, Action mendLine) in line.WaysToFail())
        {
            breakLine();
            // Changes the record from the server's side, as if somebody else had acted. The lock
            // on Gate keeps the server's other work on the world out meanwhile.
            lock (player.Server.World.Gate) player.Server.World.Transactions.RunDue(call => call.Other(player.Record.GetString("uid")).Add("honor", 5));
            player.Game.Run(1); // the client hears that there is news, and asks
            mendLine();
            // A request about something else has to be enough to bring the honour whose answer was
            // lost.
            Dravo.Client.Server.Ask("property_cd/sync");
            player.Game.Until(() => player.Record.GetInt("honor") == honor + 5, what: $"the honour after: {name}");
            // The next round expects exactly 5 more, so an honour told twice and added twice would
            // be noticed.
            honor += 5;
        }
    }

    /// <summary>The server can't give all answers again for ever.</summary>
    [Fact]
    public void What_a_lost_answer_told_is_known_though_a_hundred_others_have_come_since()
    {
        using PlayingClient player = new PlayingClient();
        AwaitQuiet(player.Game);
        // Two entries, one to stay and one to be removed later, since a lost removal must reach
        // the client just like a lost value.
        Change(static role => role.Set("trial", JsonTree.Create("kept", 1, "gone", 1)));
        player.Game.Until(() => player.Record.HaveProperty("trial.gone"), what: "the first change");
        // Quiet once more, so that the next slowSync is the one the second change calls for.
        AwaitQuiet(player.Game);
        TaskCompletionSource late = new TaskCompletionSource();
        using FaultyServer line = new FaultyServer(player.Server.Url) { Aim = "slowSync", Held = late.Task };
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        line.Spoil(Fault.LostReply);
        Change(static role => { role.Add("honor", 5); role.Remove("trial.gone"); });
        player.Game.Until(() => line.Passed == 1, what: "the look in");
        // Requests from here on are answered at once, while the look in that has already passed
        // still waits for late.
        line.Held = Task.CompletedTask;
        // More than the hundred others of the test's name, so the server can't rely on having kept
        // the old answer.
        for (int i = 0; i < 110; i++) player.Ask("mail/getMails");
        // The client doesn't know yet that an answer is lost, so the 110 must not have brought the
        // change. Honour is read here for the same reason: it still lacks the 5.
        Assert.True(player.Record.HaveProperty("trial.gone"));
        int honor = player.Record.GetInt("honor");
        late.SetResult();
        player.Game.Run(1);
        // The loss has just come to light, and the next request has to bring both the honour and
        // the removal.
        player.Ask("mail/getMails");
        player.Game.Until(() => player.Record.GetInt("honor") == honor + 5, what: "the honour");
        Assert.Equal((1, false), (player.Record.GetInt("trial.kept"), player.Record.HaveProperty("trial.gone")));

        void Change(Action<Dravo.Server.Players.PlayerWriter> change)
        {
            lock (player.Server.World.Gate) player.Server.World.Transactions.RunDue(call => change(call.Other(player.Record.GetString("uid"))));
        }
    }

    [Fact]
    public void Another_try_can_be_asked_for_while_a_second_answer_is_still_on_its_way()
    {
        using PlayingClient player = new PlayingClient();
        AwaitQuiet(player.Game);
        // One end for each request, so that the test decides which answer comes back first.
        TaskCompletionSource lost = new TaskCompletionSource(), late = new TaskCompletionSource();
        using FaultyServer line = new FaultyServer(player.Server.Url) { Held = lost.Task };
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        line.Spoil(Fault.LostReply);
        int answers = 0;
        // Beside lets the second question go out while this one is still on its way; the test
        // needs both under way at once.
        Dravo.Client.Server.Ask("property_cd/sync", null, () => answers++, options: AskOptions.Silent | AskOptions.Beside);
        player.Game.Until(() => line.Passed == 1, what: "the first request");
        // A request keeps the task it met when it passed, so the first still waits for lost and
        // the second will wait for late.
        line.Held = late.Task;
        Dravo.Client.Server.Ask("property_cd/sync", null, () => answers++);
        player.Game.Until(() => line.Passed == 2, what: "the second request");
        lost.SetResult();
        player.Game.ExpectBox("s_network_exception_try_again");
        // Lets the repeated first request be answered at once after the click.
        line.Held = Task.CompletedTask;
        player.Game.ClickAnswer(0);
        player.Game.Step(3);
        // The box is gone, but the loading sign has to stay for the second request, which late
        // still holds back.
        Assert.Equal((false, true), (UIMgr.instance.IsUIActive("MessageBox"), UIMgr.instance.IsUIActive("NetworkLoadingUI")));
        late.SetResult();
        player.Game.Until(() => answers == 2, what: "both answers");
        player.Game.Step(3);
        Assert.False(UIMgr.instance.IsUIActive("NetworkLoadingUI"));
    }

    /// <summary>Looks in run beside other requests, so an answer can be older than what the player sees already.</summary>
    [Fact]
    public void An_overtaken_answer_brings_only_what_is_new()
    {
        using PlayingClient player = new PlayingClient();
        AwaitQuiet(player.Game);
        TaskCompletionSource end = new TaskCompletionSource();
        using FaultyServer line = new FaultyServer(player.Server.Url) { Held = end.Task };
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        int answers = 0;
        // Counts each sync that arrives, which tells the second answer from the first even though
        // they come in reverse order.
        player.Actor.GetEventController()!.SetEventListener("slow_sync", null, _ => answers++, once: false);

        Change(static role => { role.Set("honor", 5); role.Set("stone", 8); role.Set("trial", JsonTree.Create("early", 1, "late", 1)); role.Set("gone", 1); });
        player.Game.Until(() => line.Passed == 1, what: "the first look in");
        // Just the first look in stays held, so the second overtakes it.
        line.Held = Task.CompletedTask;
        Change(static role => { role.Set("honor", 6); role.Set("trial.late", 2); role.Remove("gone"); });
        player.Game.Until(() => answers == 1, what: "the second answer");
        Assert.Equal(6, player.Record.GetInt("honor"));
        end.SetResult();
        player.Game.Until(() => answers == 2, what: "the first answer");

        JsonTree record = player.Record;
        // The older answer says honor 5, trial.late 1 and gone 1, the newer one 6, 2 and removed.
        // After both, the newer values have to stand, while stone 8 and trial.early 1, which the
        // second change left alone, have to be there as well.
        Assert.Equal((6, 8, 1, 2, false), (record.GetInt("honor"), record.GetInt("stone"), record.GetInt("trial.early"), record.GetInt("trial.late"), record.HaveProperty("gone")));

        void Change(Action<Dravo.Server.Players.PlayerWriter> change)
        {
            lock (player.Server.World.Gate) player.Server.World.Transactions.RunDue(call => change(call.Other(player.Record.GetString("uid"))));
        }
    }

    [Fact]
    public void Who_loses_the_session_hears_why_and_finds_everything_after_the_next_login()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, IsHurried = true });
        string role = MakeAccount(server.Url);
        using GameDriver game = new GameDriver(server);
        (string Message, Action End)[] cases =
        [
            ("s_error_session_expired", () => server.World.Sessions.Close(role)),
            ("s_error_login_by_other_devices", () => server.World.Sessions.Open(role).Wait()),
        ];
        game.LogIn("rowan", "porridge");
        foreach ((string message, Action end) in cases)
        {
            end();
            // The client learns of the lost session from the answer to a request, so one is sent
            // at once.
            GlobalManager.requestMgr.SyncPlayerData();
            game.ExpectBox(message);
            game.ClickAnswer(0);
            game.WaitForState(GlobalManager.SN_PLATFORM_LOGIN);
            // Time for a second box, which must not come: the reason is told once.
            game.Run(1);
            Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
            Assert.False(GlobalManager.main_actor.IsAlive());
            // Shows that nothing was lost, and gives the next case a session to end.
            game.LogIn("rowan", "porridge");
            Assert.Equal("Rowan", GlobalManager.main_actor!.GetPropController()!.GetString("name"));
        }
    }

    /// <summary>He isn't led into a city in which nobody lives.</summary>
    [Fact]
    public void Who_loses_the_session_while_his_castle_is_built_stays_at_the_door()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, IsHurried = true });
        string role = MakeAccount(server.Url);
        using GameDriver game = new GameDriver(server);
        game.BeginLogIn("rowan", "porridge");
        // The actor is there, but the city isn't reached yet; the session has to end within this
        // gap.
        game.Until(static () => GlobalManager.main_actor.IsAlive(), what: "the player");
        server.World.Sessions.Close(role);
        game.ExpectBox("s_error_session_expired");
        game.ClickAnswer(0);
        game.WaitForState(GlobalManager.SN_PLATFORM_LOGIN);
        // A login that went on regardless would have led him into the city by now.
        game.Run(2);
        Assert.Equal(GlobalManager.SN_PLATFORM_LOGIN, game.Root.currentState!.name);
        game.LogIn("rowan", "porridge");
    }

    /// <summary>The lesson ends with its screens, and that has to be told to nobody.</summary>
    [Fact]
    public void Who_loses_the_session_within_a_lesson_reads_it_once()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, IsHurried = true });
        string role = MakeAccount(server.Url);
        using GameDriver game = new GameDriver(server);
        game.LogIn("rowan", "porridge");
        GuideManager.instance.isMuted = false;
        GlobalManager.main_actor!.GetGuideController()!.OnMainUIShow();
        game.WaitFor("GuideClickUI");
        // Ends the session while the lesson's page is open, so that the way back to the login has
        // to close the lesson too.
        server.World.Sessions.Close(role);
        GlobalManager.requestMgr.SyncPlayerData();
        game.ExpectBox("s_error_session_expired");
        game.ClickAnswer(0);
        game.WaitForState(GlobalManager.SN_PLATFORM_LOGIN);
        // What the ending lesson still asks of the server would bring a second box within this
        // time.
        game.Run(4);
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
    }

    [Fact]
    public void A_server_killed_within_a_request_takes_up_the_thread_when_it_is_back()
    {
        using ServerProcess server = ServerProcess.Start(_folder);
        MakeAccount(server.Url);
        using FaultyServer line = new FaultyServer(server.Url) { Aim = "rename" };
        using GameDriver game = new GameDriver(GameServer.ConfigurationFor(server.Url));
        game.LogIn("rowan", "porridge");
        // Turned to the line after the login, which therefore runs undisturbed.
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        PropController player = GlobalManager.main_actor!.GetPropController()!;
        int diamonds = player.GetInt("diamond");

        // The server carries out the renaming, but its answer is lost. The second try meets a dead
        // process and the third a restarted one, which has to know from its folder that the work
        // is done and take the 50 diamonds once in all.
        line.Spoil(Fault.LostReply);
        Rename(game, "Corin");
        game.ExpectBox("s_network_exception_try_again");
        server.Kill();
        game.ClickAnswer(0);
        game.ExpectBox("s_network_exception_try_again");
        server.Restart();
        game.ClickAnswer(0);
        game.Until(() => player.GetString("name") == "Corin", what: "the new name");
        Assert.Equal(diamonds - PriceOfAName, player.GetInt("diamond"));
    }

    [Fact]
    public void A_client_that_starts_before_its_server_gets_in_when_the_player_tries_again()
    {
        using GameServer server = GameServer.Start();
        using FaultyServer line = new FaultyServer(server.Url);
        line.Refuse();
        using GameDriver game = new GameDriver(GameServer.ConfigurationFor(line.Url));
        game.WaitFor("MessageBox");
        Assert.StartsWith(Localization.Get("s_network_exception_try_again"), game.TextOf("MessageBox", "Message"));
        line.Answer();
        int clicks = 0;
        // Clicks until the login page is ready, five times at most, so that a client that stays
        // stuck gives a wrong number instead of an endless loop. One click has to do.
        for (; !PlayerHand.IsReady("PlatformLoginUI") && clicks < 5; clicks++)
        {
            game.ClickAnswer(0);
            game.Run(0.5f); // the box goes
            game.Until(() => PlayerHand.IsReady("PlatformLoginUI") || PlayerHand.IsReady("MessageBox"), what: "the login");
        }
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Packs_that_were_damaged_on_the_disk_are_fetched_again()
    {
        using GameServer server = GameServer.Start();
        // The first client is closed before its files are touched; it is here just to fill the
        // folder.
        using (GameDriver first = new GameDriver(server, new Device(_folder))) first.WaitFor("PlatformLoginUI");
        string[] packs = Directory.GetFiles(Path.Combine(_folder, "downloads"));
        Assert.NotEmpty(packs);
        foreach (string pack in packs)
        {
            byte[] bytes = File.ReadAllBytes(pack);
            // Turns over all bits of the middle byte. The length stays the same, so the damage
            // shows in the contents alone.
            bytes[bytes.Length / 2] ^= 0xFF;
            File.WriteAllBytes(pack, bytes);
        }
        using GameDriver second = new GameDriver(server, new Device(_folder));
        second.WaitFor("PlatformLoginUI");
        // A row that can be read shows that the tables came from whole packs, not merely that the
        // login page appeared.
        Assert.NotNull(ConfigManager.tables.Row<ObjectRow>("139"));
    }

    /// <returns>The id of the account's role.</returns>
    internal static string MakeAccount(string server)
    {
        using ServerClient client = new ServerClient(server);
        client.Register("rowan", "porridge").Wait();
        client.CreateRole("Rowan").Wait();
        return client.Uid;
    }

    /// <summary>What a client asks for when it has started would meet the faults that are meant for others. A busy server takes its time for it.</summary>
    private static void AwaitQuiet(GameDriver game)
    {
        // The line may look idle before the client's first requests have begun, so time passes
        // first and the state is asked afterwards.
        game.Run(2);
        game.Until(static () => !GlobalManager.requestMgr.isAwaited && GlobalManager.requestMgr.m_netState == NET_STATE.IDLE, what: "a quiet line");
    }

    /// <param name="meanwhile">Happens just before the request.</param>
    private static void Rename(GameDriver game, string name, Action? meanwhile = null)
    {
        // Goes through the page up to the confirming click and returns without waiting for the
        // answer, so the caller has to wait for the new name or for a box.
        UIChangeName.ShowActor();
        game.WaitFor("ChangeNameUI");
        game.Type("ChangeNameUI", "change_name", name);
        game.Click("ChangeNameUI", "sure");
        game.WaitFor("MessageBox");
        meanwhile?.Invoke();
        game.ClickAnswer(0);
    }
}
