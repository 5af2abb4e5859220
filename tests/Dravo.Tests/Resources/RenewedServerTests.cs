/*
 * Stops a server under a running client and starts another one with changed content in its place.
 * The client learns of the change from its next request, shows a box and goes back to the login,
 * where it loads what is new. The tests follow what must survive that way: account, castle, unsent
 * words and a fight under way. Options settles the port and data folder once per test, so a
 * successor started from the same options has the same address and the same players.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Resources;

/// <summary>The server gets new tables while somebody plays.</summary>
[Collection("client")]
public sealed class RenewedServerTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Nothing is done for him before, so nobody pays another price than he has read. A text alone reaches him, too.</summary>
    [Theory]
    [InlineData("tables/misc/misc.json", "\"hero_max_star\": 7", "\"hero_max_star\": 8")]
    [InlineData("text/connection.en.json", "The server does not answer.", "The server is asleep.")]
    public void Who_stays_meanwhile_gets_what_is_new_and_his_castle(string file, string old, string renewed)
    {
        ServerOptions options = Options();
        GameServer server = GameServer.Start(options);
        using GameDriver game = new GameDriver(server);
        Begin(game);
        int answers = 0;
        Ask();
        Assert.Equal(1, answers);
        Open("GMMailUI");
        // These words are never sent before the server changes; they must be there again after the
        // new login.
        game.Type("GMMailUI", "content", "The soup is cold");
        Whisper(server);
        // The private page is opened only once the chat knows a last writer, so that there is
        // somebody to answer.
        game.Until(static () => !GlobalManager.main_actor!.GetChatController()!.LastWriter().IsEmpty(), what: "the whisper");
        Open("ChatMainUI");
        game.Click("ChatMainUI", "category/private");
        game.Type("ChatMainUI", "speak_area/words", "Who has salt?");

        // The old server has to let go of the port and the data folder before the other one takes
        // them over.
        server.Dispose();
        using GameServer other = GameServer.Start(options with { ContentFolder = OtherContent.With(_folder, file, old, renewed) });
        // This is the first request that meets the new server. It brings the box instead of
        // sending the words, which is why they are still in the field later on.
        game.Click("ChatMainUI", "send");
        game.ExpectBox("s_server_renewed");
        game.ClickAnswer(0);
        game.ReachLogin();
        game.LogIn("rowan", "porridge");
        Assert.Equal("Rowan", GlobalManager.main_actor!.GetMainActorController()!.actor_name);
        // One line serves both cases: it joins the star limit from the tables with the connection
        // text. For the tables it must contain "hero_max_star": 8, for the text the new sentence.
        Assert.Contains(renewed, $"\"hero_max_star\": {ConfigManager.tables.Misc.HeroMaxStar}{Localization.Get("s_network_exception_try_again")}");
        Ask();
        Assert.Equal(2, answers);
        Open("GMMailUI");
        Assert.Equal("The soup is cold", TextOf("GMMailUI", "content"));
        Open("ChatMainUI");
        // The active speak area shows that the private talk is open again without another click on
        // its category.
        Assert.Equal(("Who has salt?", true), (TextOf("ChatMainUI", "speak_area/words"), game.Widget("ChatMainUI", "speak_area").ActiveInHierarchy));
        game.Click("ChatMainUI", "send");
        game.Run(2);
        // Once sent, the words are used up: after a reset of the screens the field must come back
        // empty, not with the draft again.
        UIMgr.instance.ResetAllUI();
        Open("ChatMainUI");
        Assert.Equal("", TextOf("ChatMainUI", "speak_area/words"));

        void Open(string screen)
        {
            UIMgr.instance.ShowUI(screen);
            game.WaitFor(screen);
        }

        string TextOf(string screen, string field) => game.Widget(screen, field).GetComponent<InputField>()!.Text;

        // Counts answers, not requests: the counter moves only when the callback runs, so 2 after
        // the change proves that the renewed client is served again.
        void Ask()
        {
            Dravo.Client.Server.Ask("/sync/slowSync", null, () => answers++);
            game.Run(2);
        }
    }

    /// <summary>By the old tables he would see another fight than the server.</summary>
    [Fact]
    public void Whoever_fights_meanwhile_ends_his_fight_but_begins_no_other_one()
    {
        ServerOptions options = Options();
        GameServer server = GameServer.Start(options);
        using GameDriver game = new GameDriver(server);
        Begin(game);
        GlobalManager.main_actor!.GetMainlineController()!.EnterMainlineLevel(JsonTree.Create("area_id", "1", "dungeon_id", "11", "level_id", "1101"));
        game.WaitFor("CombatUI");

        server.Dispose();
        using GameServer other = GameServer.Start(options with { ContentFolder = OtherContent.With(_folder, "tables/misc/misc.json", "\"hero_max_star\": 7", "\"hero_max_star\": 8") });
        BattleState battle = game.Root.currentBattleState!;
        // Ends the fight by hand as a defeat, after the server has changed. The fail screen must
        // still come; only "Retry", which would begin another fight, leads to the box.
        battle.OnBattleOver(battle.GetBPlayer, battle.GetAPlayer);
        game.WaitFor("LevelCombatFailUI");
        game.Run(2);
        game.Click("LevelCombatFailUI", "Retry");
        game.WaitFor("MessageBox");
        game.ClickAnswer(0);
        game.ReachLogin();
    }

    /// <summary>It sends no packs with each request.</summary>
    [Fact]
    public async Task A_game_of_an_earlier_version_hears_of_new_tables_when_it_looks_in()
    {
        using GameServer server = GameServer.Start(Options());
        using ServerClient client = await ServerClient.InWorld(server);
        // The client names the tables it holds. The server's own mark gives false, another text
        // gives true.
        foreach (string tables in new[] { server.World.Content.Data.Mark, "earlier ones" })
            Assert.Equal(tables == "earlier ones", (await client.Do("sync/slowSync", ("tables", tables))).GetBool("has_new_tables"));
    }

    [Fact]
    public void Who_has_looked_at_the_page_of_a_newer_program_can_play_on_with_his()
    {
        using GameServer server = GameServer.Start(new ServerOptions { ContentFolder = OtherContent.With(_folder, "server/notice.txt", "12.3.1", "12.4.0") });
        using GameDriver game = new GameDriver(server);
        // The first answer looks at the page, the second plays on with the present program, and
        // the login must follow.
        game.ClickAnswer(0);
        game.Run(1);
        game.ClickAnswer(1);
        game.ReachLogin();
    }

    /// <summary>
    /// Signs up a second player over a client of its own, then puts the whisper straight into the
    /// world. The gate is held for that, because the server is running meanwhile.
    /// </summary>
    private static void Whisper(GameServer server)
    {
        using ServerClient other = new ServerClient(server);
        other.Register().GetAwaiter().GetResult();
        other.CreateRole("Marigold").GetAwaiter().GetResult();
        string uid = GlobalManager.main_actor!.GetPropController()!.GetString("uid");
        lock (server.World.Gate) server.World.Transactions.RunDue(call => call.Whisper(other.Uid, uid, "Psst"));
    }

    private ServerOptions Options() =>
        new() { PasswordRounds = 10, Neighbours = 0, DataFolder = Path.Combine(_folder, "data"), Port = Loopback.FreePort(), ServesTexts = true };

    private static void Begin(GameDriver game)
    {
        game.ReachLogin();
        game.Click("PlatformLoginUI", "switch_account");
        game.Register("rowan", "porridge");
        game.ReadStory();
        game.CreateRole("Rowan");
    }
}
