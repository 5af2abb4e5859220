/*
 * Checks the settings window and what is reached from it: portraits, leaving the game, the
 * language, and messages that are still waiting when the player goes back to the login. Most tests
 * start inside the game with a PlayingClient; the one about languages starts its own server and
 * driver, because it goes through the login again and again. EmptyPurse and Change alter the
 * player on the server and bring the result to the client.
 */
using Dravo.Server;
using Dravo.Server.Players;

namespace Dravo.Tests.Account;

[Collection("client")]
public sealed class SettingsTests
{
    [Fact]
    public void Escape_leads_from_the_portraits_back_to_the_settings()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        UIMgr.instance.ShowUI("SettingUI");
        game.Click("SettingUI", "change_pp");
        game.WaitFor("PPUI");
        game.Press(Key.Escape);
        game.WaitFor("SettingUI");
        Assert.False(UIMgr.instance.IsUIActive("PPUI"));
    }

    [Fact]
    public void Whoever_stays_in_the_game_after_all_is_back_in_the_settings()
    {
        using PlayingClient playing = new PlayingClient();
        UIMgr.instance.ShowUI("SettingUI");
        playing.Game.Click("SettingUI", "exit_game");
        playing.Game.WaitFor("MessageBox");
        // The settings must be gone while the question is open, or the last wait would be met by a
        // window that had never closed.
        Assert.False(UIMgr.instance.IsUIActive("SettingUI"));
        playing.Game.ClickAnswer(1);
        playing.Game.WaitFor("SettingUI");
    }

    [Fact]
    public void Whoever_changes_the_language_reads_the_new_one_each_time()
    {
        using GameServer server = GameServer.Start(new ServerOptions { ServesTexts = true });
        using GameDriver game = new GameDriver(server);
        // Each change of language ends at the login again, so the button there is read once before
        // the first change and once after each.
        game.ReachLogin();
        List<string> read = [game.TextOf("PlatformLoginUI", "enter_game")];
        foreach (string language in (string[])["German", "French", "English"])
        {
            game.Click("PlatformLoginUI", "select_language");
            game.Click("SelectLangUI", $"lang_list/{LocalizationMgr.GetLanguageList().FindIndex(one => one.GetString("lang") == language)}");
            game.Click("SelectLangUI", "Ok");
            game.ClickAnswer(0);
            game.ReachLogin();
            read.Add(game.TextOf("PlatformLoginUI", "enter_game"));
        }
        // Four texts were read: the first one, then German, French and English. Three different
        // ones with the last equal to the first mean that each language has its own text and that
        // the game began in English.
        Assert.Equal((3, read[0]), (read.Distinct().Count(), read[^1]));
    }

    [Fact]
    public void What_was_still_to_be_told_goes_with_the_player()
    {
        using PlayingClient playing = new PlayingClient();
        bool isTold = false;
        Screens.OpenSample("NewFunctionUI");
        playing.Game.WaitFor("NewFunctionUI");
        // The sample window is still open, so this has to wait its turn. Going to the login must
        // drop it: a second later it has still not been told.
        FetterController.TellInTurn(() => isTold = true);
        playing.Game.Root.GotoState(GlobalManager.SN_PLATFORM_LOGIN, true, null);
        playing.Game.WaitFor("PlatformLoginUI");
        playing.Game.Run(1);
        Assert.False(isTold);
    }

    [Fact]
    public void A_portrait_is_paid_for_once()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        string free = playing.Record.GetString("head_id");
        // A portrait that costs diamonds and asks for no skin, so that the price alone stands in
        // the way.
        ActorIconRow wanted = ConfigManager.tables.Rows<ActorIconRow>().First(static row => row is { Diamond: > 0, NeedSkin.Length: 0 });
        // Bought, changed for the free one, and put on again. The purse must fall by the price,
        // then by 0; the third time it is already empty, and wearing the portrait at all is the
        // proof.
        foreach (string portrait in (string[])[wanted.Id, free, wanted.Id])
        {
            int purse = playing.Record.GetInt("diamond");
            UIChangePP.Show(portrait);
            playing.Game.Click("ChangePPUI", "sure");
            playing.Game.Until(() => playing.Record.GetString("head_id") == portrait, what: portrait);
            // Leaves time for a payment that shows in the record later than the portrait does.
            playing.Game.Run(0.5f);
            if (purse == 0) continue;
            Assert.Equal(portrait == wanted.Id ? wanted.Diamond : 0, purse - playing.Record.GetInt("diamond"));
            if (portrait != free) continue;
            // Who has nothing left can still wear what he owns.
            EmptyPurse(playing);
        }
    }

    private static void EmptyPurse(PlayingClient playing)
    {
        // The change is made on the server, so the client has to sync and then wait until its own
        // record says 0.
        Change(playing, static player => player.Set("diamond", 0));
        GlobalManager.requestMgr.SyncPlayerData();
        playing.Game.Until(() => playing.Record.GetInt("diamond") == 0, what: "an empty purse");
    }

    /// <summary>
    /// Runs the change as a transaction of this player with an empty request. Wait blocks until it
    /// is done, so that a sync sent afterwards finds the new value.
    /// </summary>
    private static void Change(PlayingClient playing, Action<PlayerWriter> change) =>
        playing.Server.World.Transactions.Run(playing.Record.GetString("uid"), new RequestBody(new JsonTree()), "", call => change(call.Player)).Wait();
}
