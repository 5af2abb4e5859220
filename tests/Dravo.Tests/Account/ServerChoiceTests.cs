/*
 * Plays the choice of servers through the client's own windows: founding a second castle, turning
 * back, coming upon a server that is gone, and moving a castle for good. A test makes its own
 * PlayingClient, loads the global data first, and then clicks through the GameDriver while
 * checking the player's record. OpenServers must come before Choose, since Choose clicks in the
 * window that OpenServers has opened and filled. The tests use singletons such as UIMgr.instance
 * and share the "client" collection, so xUnit doesn't run them side by side.
 */
namespace Dravo.Tests.Account;

[Collection("client")]
public sealed class ServerChoiceTests
{
    [Fact]
    public void The_player_founds_a_second_castle_on_another_server_and_goes_back_to_the_first()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        player.Do(GlobalDataMgr.instance.GlobalDataStartUp());
        // Kept now, because after the change of server the record speaks of the other castle.
        string first = player.Record.GetString("name");

        OpenServers(player);
        Assert.Equal("1-10", game.TextOf("SelectServerUI", "arenaNations/0"));
        Assert.Contains(first, game.TextOf("SelectServerUI", "curSelect/Name"));
        Choose(game, "s_nation_3");
        // There is no castle on server 3 yet, so the choice leads to the making of a character and
        // not straight into the city.
        game.WaitFor("ActorCreateUI");
        game.Type("ActorCreateUI", "name", "Second");
        game.Click("ActorCreateUI", "create");
        game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal(("Second", "3"), (player.Record.GetString("name"), player.Record.GetString("nation_id")));

        OpenServers(player);
        Choose(game, "s_nation_1");
        // The player still stands in a city when he chooses. Waiting for SN_CITY alone could be
        // met by the city he is leaving, so the way through SN_ENTER_SERVER is awaited first.
        game.WaitForState(GlobalManager.SN_ENTER_SERVER);
        game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal((first, "1"), (player.Record.GetString("name"), player.Record.GetString("nation_id")));
    }

    [Fact]
    public void Whoever_only_looks_at_another_server_goes_home_again()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        player.Do(GlobalDataMgr.instance.GlobalDataStartUp());
        string name = player.Record.GetString("name");
        OpenServers(player);
        Choose(game, "s_nation_3");
        // Nothing has been founded at this point. Going back must therefore end in the old castle,
        // with name and nation_id as they were.
        game.Click("ActorCreateUI", "BackToLastUI");
        game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal((name, "1"), (player.Record.GetString("name"), player.Record.GetString("nation_id")));
    }

    /// <summary>The game has gone on while its server began anew with a shorter list.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nobody_is_led_to_a_server_that_has_left_the_list(bool isInhabited)
    {
        using PlayingClient player = new PlayingClient();
        player.Do(GlobalDataMgr.instance.GlobalDataStartUp());
        // A clone, so that entry 3 keeps its own values while the copy becomes server 9 under both
        // of its ids.
        JsonTree left = GlobalDataMgr.instance.GetData("nation")!.GetSubJsonTree("3")!.Clone();
        foreach (string name in (string[])["uid", "nation_id"]) left.SetString(name, "9");
        left.SetInt("order", 0);
        // Puts server 9 into the client's list alone. The next line makes sure that the client
        // would now go there; without that, the wait for "1" further down would prove nothing.
        GlobalDataMgr.instance.UpdateProp(JsonTree.Create("nation", JsonTree.Create("9", left)));
        Assert.Equal("9", NationMgr.instance.GetLastCanEnterNation()!.GetString("nation_id"));
        // The two cases differ in what the server still lists. Kept, 9 stays in the data after the
        // new start; otherwise it vanishes. The client must fall back to server 1 either way.
        if (isInhabited) player.Server.World.Nations.Keep(["9"]);
        player.StartAgain();
        player.Game.Until(static () => NationMgr.instance.GetLastCanEnterNation()!.GetString("nation_id") == "1", what: "the list of today");
        Assert.Equal(isInhabited, GlobalDataMgr.instance.GetData("nation")!.ContainsKey("9"));
    }

    [Fact]
    public void Whoever_has_moved_reads_it_before_he_stands_at_the_door()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        player.Do(GlobalDataMgr.instance.GlobalDataStartUp());
        player.Do(SamplePlayer.SetLevel(65));
        // Written straight into the server's world, hence under its gate. The client learns of the
        // diamonds through the sync that follows.
        lock (player.Server.World.Gate) player.Server.World.Transactions.RunDue(call => call.Other(player.Record.GetString("uid")).Set("diamond", 500));
        GlobalManager.requestMgr.SyncPlayerData();
        UIMgr.instance.ShowUI("ImmigrationSelectServerUI");
        game.Click("ImmigrationSelectServerUI", "NationList/0");
        game.Click("ImmigrationSelectServerUI", "ok_btn");
        // The first answer agrees to the move, the second closes the message of success. The login
        // may come only after that second click.
        game.ClickAnswer(0);
        game.ExpectBox("s_immigration_success");
        game.ClickAnswer(0);
        game.ReachLogin();
    }

    /// <summary>The other castle would lose its guild, though the move is refused.</summary>
    [Fact]
    public void Nobody_is_asked_for_his_other_castle_while_his_guild_keeps_him()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        player.Do(GlobalDataMgr.instance.GlobalDataStartUp());
        // Both belong to the first castle and are read before the second is founded. The uid later
        // gives that castle its diamonds and its guild.
        string uid = player.Record.GetString("uid"), first = player.Record.GetString("name");
        OpenServers(player);
        Choose(game, "s_nation_2");
        game.WaitFor("ActorCreateUI");
        game.Type("ActorCreateUI", "name", "Second");
        game.Click("ActorCreateUI", "create");
        game.WaitForState(GlobalManager.SN_CITY);
        OpenServers(player);
        Choose(game, "s_nation_1");
        game.WaitForState(GlobalManager.SN_ENTER_SERVER);
        game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal(first, player.Record.GetString("name"));
        player.Do(SamplePlayer.SetLevel(65));
        lock (player.Server.World.Gate)
            player.Server.World.Transactions.RunDue(call =>
            {
                call.Other(uid).Set("diamond", 500);
                Dravo.Server.Features.GuildChanges.Found(call, call.Other(uid), "The Anchor", "guild_logo_1");
            });
        GlobalManager.requestMgr.SyncPlayerData();
        UIMgr.instance.ShowUI("ImmigrationSelectServerUI");
        XList nations = game.Widget("ImmigrationSelectServerUI", "NationList").GetComponent<XList>()!;
        // The castles' names reach the rows later than the rows themselves, so the row is looked
        // for by name until it is there. Its index then becomes part of the path to click.
        game.Until(() => nations.children.Exists(static one => one.GetWidget<Label>("Name")!.Text.Contains("Second", StringComparison.Ordinal)), what: "his other castle");
        game.Click("ImmigrationSelectServerUI", $"NationList/{nations.children.FindIndex(static one => one.GetWidget<Label>("Name")!.Text.Contains("Second", StringComparison.Ordinal))}");
        game.Click("ImmigrationSelectServerUI", "ok_btn");
        game.ClickAnswer(0);
        // Something that must not appear can't be waited for. Two seconds give the window time to
        // come up if it were going to.
        game.Run(seconds: 2);
        Assert.False(UIMgr.instance.IsUIActive("DeleteCharacterUI"));
        // Leaving the guild is the one thing that changes. The same row is still chosen, so
        // pressing ok again must now bring the question about the other castle.
        Dravo.Client.Server.Ask("guild/leaveGuild");
        game.Click("ImmigrationSelectServerUI", "ok_btn");
        game.ClickAnswer(0);
        game.WaitFor("DeleteCharacterUI");
    }

    /// <summary>The castles come a little later than the servers on which they stand. Till then nobody can go on and found another one.</summary>
    private static void OpenServers(PlayingClient player)
    {
        UIMgr.instance.ShowUI("SelectServerUI");
        player.Game.WaitFor("SelectServerUI");
        player.Game.Until(() =>
        {
            bool isListed = player.Game.TextOf("SelectServerUI", "curSelect/Name").Contains(player.Record.GetString("name"));
            // Checked at each look and not just at the end: a button that shows before the
            // castle's name, or stays hidden after it, fails at once.
            Assert.Equal(isListed, PlayerHand.Find("SelectServerUI", "ok_btn").ActiveSelf);
            return isListed;
        }, what: "the player's castle");
    }

    /// <summary>
    /// Takes the key of a server's name, such as "s_nation_3", and clicks the first row whose label
    /// begins with the translated text. The beginning is enough, as a label may go on after it. If
    /// no row fits, the index is -1 and the path leads to no row.
    /// </summary>
    private static void Choose(GameDriver game, string nation)
    {
        XList list = game.Widget("SelectServerUI", "NationList").GetComponent<XList>()!;
        int index = list.children.FindIndex(one => one.GetWidget<Label>("Name")!.Text.StartsWith(Localization.Get(nation), StringComparison.Ordinal));
        game.Click("SelectServerUI", $"NationList/{index}");
        game.Click("SelectServerUI", "ok_btn");
    }
}
