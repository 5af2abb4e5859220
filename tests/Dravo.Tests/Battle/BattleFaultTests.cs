/*
 * Battles are played through a real client and server while something breaks between them: a line
 * that fails for one chosen request, a killed server process, a refused request or a second login.
 * A typical case enters a level, causes the fault, expects a certain message box, answers it, and
 * then lets GoHome wait for the rewards and the city. What was won is read from the main actor's
 * record, so a player has to be logged in before Record or Wins is used. A fault is mended before
 * the box is answered, because the answer sends the request again.
 */
using Dravo.Server;
using Dravo.Tests.Net;

namespace Dravo.Tests.Battle;

/// <summary>
/// What can go wrong between a battle's start and its rewards: the player is told, nothing that was won is lost or paid
/// twice, and there is always a way back into the city.
/// </summary>
[Collection("client")]
[TakesLong]
public sealed class BattleFaultTests : IDisposable
{
    /// <summary>
    /// Start of a path into the player's record. The level id and a member follow, as in
    /// 1101.pass_count.
    /// </summary>
    private const string Levels = "mainline.areas.1.dungeons.11.levels.";
    private const string Victory = "LevelCombatSuccessUI";

    /// <summary>
    /// Data folder of the server process. It outlives a kill, so a restarted server finds the
    /// account again; xUnit makes a new instance, and so a new folder, for each test.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-faults-").FullName;

    private static JsonTree Record => GlobalManager.main_actor!.GetPropController()!.__GetJsonTree();

    /// <summary>
    /// Read from the record at each use, so a value from before the battle has to be kept in a
    /// local.
    /// </summary>
    private static int Wins => Record.GetInt($"{Levels}1101.pass_count");

    /// <summary>
    /// Runs after the test method, whose using has by then ended the server process that works in
    /// the folder.
    /// </summary>
    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_win_on_a_bad_line_is_reported_again_and_paid_once()
    {
        using PlayingClient player = new PlayingClient();
        using FaultyServer line = new FaultyServer(player.Server.Url) { Aim = "mainline/leave" };
        // The client has already logged in directly; from here its requests pass through the
        // faulty line, which disturbs only those that match Aim.
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        int coins = ConfigManager.tables.Row<LevelsRow>("1101")!.Money;
        foreach ((string name, Action breakLine, Action mendLine) in line.WaysToFail())
        {
            (int wins, int money) = (Wins, Record.GetInt("money"));
            player.Game.EnterLevel("1101");
            breakLine();
            player.Game.ExpectBox("s_network_exception_try_again");
            // The line must work before the answer, or the repeated request would fail too and
            // bring the box back.
            mendLine();
            player.Game.ClickAnswer(0);
            GoHome(player.Game);
            // Win and money may each rise once: starting from 2 wins and 100 coins with a prize of
            // 50, 3 and 150 are right, while 200 would be a double payment. The name stands in the
            // tuple so that a failure tells which way broke.
            Assert.Equal((name, wins + 1, money + coins), (name, Wins, Record.GetInt("money")));
        }
    }

    [Fact]
    public void A_win_that_the_server_refuses_is_told_and_leads_home()
    {
        using PlayingClient player = new PlayingClient();
        player.Command("activateAllMainline");
        player.Game.EnterLevel("1102");
        // Level 1102 has been entered lawfully. Removing the record of 1101 behind the client's
        // back makes the server refuse the report of the win.
        CloseSecondLevel(player.Server);
        player.Game.ExpectBox("s_level_not_activate");
        player.Game.ClickAnswer(0);
        player.Game.WaitForState(GlobalManager.SN_CITY);
        // A second, ordinary win shows that the refusal left the client able to play.
        player.Game.EnterLevel("1101");
        GoHome(player.Game);
    }

    [Fact]
    public void A_server_killed_during_a_battle_still_pays_for_the_win_when_it_is_back()
    {
        using ServerProcess server = ServerProcess.Start(_folder);
        FaultRoadTests.MakeAccount(server.Url);
        using GameDriver game = new GameDriver(GameServer.ConfigurationFor(server.Url));
        game.LogIn("rowan", "porridge");

        game.EnterLevel("1101");
        // The server is gone and back before the battle is over, so the win is reported with no
        // question to the player.
        server.Restart();
        GoHome(game);
        Assert.Equal(1, Wins);

        game.EnterLevel("1101");
        // Here the server is still down when the win is reported. The box has to appear, and the
        // retry succeeds only because the restart comes before the answer.
        server.Kill();
        game.ExpectBox("s_network_exception_try_again");
        server.Restart();
        game.ClickAnswer(0);
        GoHome(game);
        Assert.Equal(2, Wins);
    }

    [Fact]
    public void A_fight_rests_while_the_server_does_not_answer()
    {
        using PlayingClient player = new PlayingClient();
        using FaultyServer line = new FaultyServer(player.Server.Url) { Aim = "sync/slowSync" };
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        (string _, Action breakLine, Action mendLine) = line.WaysToFail().First();
        player.Game.EnterLevel("1101");
        player.Game.Until(static () => GlobalManager.instance.isBattleStart, what: "the battle");
        // The box is an old friend now, the window of the pause isn't: it mustn't cover the question.
        UIMgr.instance.ShowOKCancelMessageBox("s_retry", null, null);
        player.Game.ClickAnswer(0);
        breakLine();
        // Sent by hand, so that the request at which the line is aimed fails in the middle of the
        // fight.
        GlobalManager.requestMgr.Request("sync/slowSync", new JsonTree(), null);
        player.Game.ExpectBox("s_network_exception_try_again");
        Assert.True(GlobalManager.instance.currentBattleState!.IsPause());
        mendLine();
        player.Game.ClickAnswer(0);
        // The answered question doesn't resume the fight. It stays paused until the player
        // continues, and GoHome would wait in vain without this click.
        player.Game.Click("BattlePauseUI", "ContinueBtn");
        GoHome(player.Game);
    }

    [Fact]
    public void Escape_before_the_first_picture_of_a_fight_asks_nobody_to_leave_the_game()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        player.Actor.GetMainlineController()!.EnterMainlineLevel(JsonTree.Create("area_id", "1", "dungeon_id", "11", "level_id", "1101"));
        player.Game.Until(static () => UIMgr.instance.IsUIActive("SceneLoadingUI"), what: "the way there");
        // Key up and key down are reported before each step, so every step sees a fresh press and
        // not one key held down. It begins under the loading screen and ends when the combat
        // window has started.
        while (!UIMgr.instance.IsUIStarted(UIMgr.instance.FindUI("CombatUI")))
        {
            player.Game.World.Input.Report(new InputEvent(InputKind.KeyUp, Key: Key.Escape));
            player.Game.World.Input.Report(new InputEvent(InputKind.KeyDown, Key: Key.Escape));
            player.Game.Step();
        }
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
    }

    [Fact]
    public void What_is_asked_beside_a_fight_may_be_refused_and_the_fight_goes_on()
    {
        using PlayingClient player = new PlayingClient();
        player.Game.EnterLevel("1101");
        player.Game.Until(static () => GlobalManager.instance.isBattleStart, what: "the battle");
        // The request doesn't belong to this level, so the server refuses it. Asked silently and
        // beside the fight, it may only bring a passing message.
        Dravo.Client.Server.Ask("endless/useskill", null, AskOptions.Silent | AskOptions.Beside);
        player.Game.Until(static () => UIMgr.instance.IsUIActive("AutoHiddenMessageUI"), what: "the refusal");
        GoHome(player.Game);
        Assert.Equal(1, Wins);
    }

    [Fact]
    public void Who_logs_in_elsewhere_during_a_battle_hears_why_it_ends_and_can_come_back()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, IsHurried = true });
        string role = FaultRoadTests.MakeAccount(server.Url);
        using GameDriver game = new GameDriver(server);
        game.LogIn("rowan", "porridge");
        // Noted before entering. After the second login the stamina must be one lower: the server
        // charged the entry once, and the broken battle neither refunds nor repeats it.
        int stamina = Record.GetInt("stamina");
        game.EnterLevel("1101");
        LogInElsewhere(server, role);
        game.ExpectBox("s_error_login_by_other_devices");
        game.ClickAnswer(0);
        game.WaitForState(GlobalManager.SN_PLATFORM_LOGIN);
        game.LogIn("rowan", "porridge");
        Assert.Equal(stamina - 1, Record.GetInt("stamina"));
        game.EnterLevel("1101");
        GoHome(game);
    }

    /// <summary>
    /// Changes the record inside a server transaction for this player and waits for it, so the
    /// level is gone before the test goes on.
    /// </summary>
    private static void CloseSecondLevel(GameServer server) =>
        server.World.Transactions.Run(Record.GetString("uid"), new RequestBody(new JsonTree()), "close", static call => call.Player.Remove($"{Levels}1101")).Wait();

    /// <summary>
    /// Opens a second session for the same role, which pushes the client out of its own.
    /// </summary>
    private static void LogInElsewhere(GameServer server, string role) => server.World.Sessions.Open(role).Wait();

    /// <summary>Waits for the win and its rewards.</summary>
    private static void GoHome(GameDriver game)
    {
        // Callers come here while the fight is still going on, so the 100 seconds cover it as
        // well. The window is checked first, as its buttons can't be looked up before it is there;
        // they become active only when the rewards have been shown.
        game.Until(static () => PlayerHand.IsReady(Victory) && PlayerHand.Find(Victory, "FuncBtns").ActiveSelf, seconds: 100, what: "the rewards");
        game.Click(Victory, "Back");
        game.WaitForState(GlobalManager.SN_CITY);
    }
}
