/*
 * Goes through the campaign's screens by their buttons and compares what they show with the
 * player's record. Where a test needs levels already won, Win tells the server so without a
 * battle, or a tester's command opens everything. WinAndGoOn adds one real battle that is ended by
 * hand, for the tests of where the player lands afterwards. Answers and windows take game time, so
 * a test waits for them before it reads or clicks.
 */
namespace Dravo.Tests.Campaign;

/// <summary>What the campaign gives without a fight, by the buttons of its screens.</summary>
[Collection("client")]
public sealed class CampaignScreenTests
{
    [Fact]
    public void A_boss_is_swept_until_his_tries_run_out_and_more_are_bought()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        playing.Command("activateAllMainline");
        int diamonds = playing.Record.GetInt("diamond");
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("sub_ui", "1108"));
        game.WaitFor("LevelInfoUI");
        Assert.Equal("3/3", game.TextOf("LevelInfoUI", "ChallengeTimes/Value"));

        game.Click("LevelInfoUI", "MultiSweeps");
        game.WaitFor("SweepsLevelRewardUI");
        Assert.Equal(3, playing.Record.GetInt("mainline.areas.1.dungeons.11.levels.1108.cur_times"));
        // The rewards appear one by one, and Close only shows after them; counting the rows
        // earlier would find too few.
        game.Until(() => game.Widget("SweepsLevelRewardUI", "Close").ActiveSelf, what: "the last reward");
        Assert.Equal(3, game.Widget("SweepsLevelRewardUI", "RewardList").ChildCount);
        // The sweeps have raised the player's level, but that window has to wait until the rewards
        // are closed.
        Assert.False(UIMgr.instance.IsUIActive("LevelUpUI"));
        game.Click("SweepsLevelRewardUI", "Close");
        game.ClickBeside("LevelUpUI");

        Assert.Equal("0/3", game.TextOf("LevelInfoUI", "ChallengeTimes/Value"));
        game.Click("LevelInfoUI", "BuyTimes");
        game.Click("RestockUI", "Sure");
        game.Until(() => !UIMgr.instance.IsUIActive("RestockUI"), what: "the purchase");
        Assert.Equal("3/3", game.TextOf("LevelInfoUI", "ChallengeTimes/Value"));
        Assert.Equal(diamonds - 10, playing.Record.GetInt("diamond"));
    }

    [Fact]
    public void Whoever_clicks_on_where_once_more_stands_pays_for_one_more_sweep()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        playing.Command("activateAllMainline");
        string ticket = playing.Actor.GetMainlineController()!.sweepsTicketItemID;
        playing.Command("addItem", "id", ticket, "count", 100);
        // Counts afresh at each call, so the same function serves before and after a sweep.
        int Tickets() => playing.Actor.GetItemController()!.GetItemCount(ticket);
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("sub_ui", "1101"));
        game.WaitFor("LevelInfoUI");
        int before = Tickets();
        game.Click("LevelInfoUI", "Sweeps");
        game.WaitFor("SweepsLevelRewardUI");
        game.Run(1);
        Assert.Equal(before - 1, Tickets());
        // Four touches within 1.6 seconds pay for one sweep only: the count goes from before - 1
        // to before - 2, not to before - 5.
        for (int click = 0; click < 4; click++)
        {
            // The touch goes to the place on the screen where the button stands, whatever is shown
            // there at the moment.
            game.Touch(PlayerHand.PlaceOf(game.Widget("SweepsLevelRewardUI", "againBtn")));
            game.Run(0.4f);
        }
        Assert.Equal(before - 2, Tickets());
        game.Run(1);
        // After a pause the same place works again, so the touches above were ignored only for a
        // while.
        game.Touch(PlayerHand.PlaceOf(game.Widget("SweepsLevelRewardUI", "againBtn")));
        game.Run(1);
        Assert.Equal(before - 3, Tickets());
    }

    [Theory]
    [InlineData(5120, 1440)]
    [InlineData(720, 1280)]
    public void All_places_of_a_land_are_in_the_picture_however_long_or_high_the_window_is(int width, int height)
    {
        using PlayingClient playing = new PlayingClient();
        foreach (string screen in (string[])["LevelMapUI", "MainLineUI", "WorldMapUI"])
        {
            Screens.OpenSample(screen);
            playing.Game.WaitFor(screen);
            // The size changes while the screen is already open, so its lands have to adapt, for
            // which the steps below give them time.
            World.Current.Screen.TellSize(width, height);
            playing.Game.Step(5);
            // Lands that are switched off are looked at too, but not those whose parent is hidden.
            foreach (XLand land in UIMgr.instance.FindUI(screen)!.GetComponentsInChildren<XLand>(includeInactive: true).Where(static land => land.Object.Parent!.ActiveInHierarchy))
            {
                land.Object.SetActive(true);
                playing.Game.Step(2);
                foreach (SceneObject place in land.Object.Children)
                {
                    // Measured in the land's own coordinates from its middle: in a land 1000 wide
                    // a place must lie less than 470 to either side, which leaves a margin of 30.
                    Vector3 aside = Vector3.Abs(land.Object.InverseTransformPoint(place.Position));
                    Assert.True(aside.X < land.Width / 2 - 30 && aside.Y < land.Height / 2 - 30, $"{screen} {land.picture} {place.Name} at {place.LocalPosition} of {land.Width} x {land.Height}");
                }
            }
            // Without this the next screen would open in the odd size instead of being changed to
            // it.
            World.Current.Screen.TellSize(Screen.DesignWidth, Screen.DesignHeight);
        }
    }

    /// <summary>Its file may be damaged, and other lands are on the same page.</summary>
    [Fact]
    public void A_land_without_its_places_still_has_room_for_a_level_at_each()
    {
        using PlayingClient playing = new PlayingClient();
        XLand land = new SceneObject("land", UiRoot.Current!.Object).AddComponent<XLand>();
        (land.Width, land.Height) = (Screen.DesignWidth, Screen.DesignHeight);
        land.picture = "atlantis";
        // Announced before the first PutAt, as the missing places are reported in the log.
        playing.Game.ExpectErrors("atlantis.json");
        Widget level = new SceneObject("level", land.Object).AddComponent<Widget>();
        // One widget is moved from place to place and its position read after each move. Sixteen
        // different positions mean that no two places fall together.
        Assert.Equal(16, Enumerable.Range(0, 16).Select(place =>
        {
            land.PutAt(place, level);
            return level.Object.Position;
        }).Distinct().Count());
    }

    [Theory]
    [InlineData("1107", "LevelInfoUI")]
    [InlineData("1208", "LevelMapUI")] // the next land waits for a higher level
    public void After_a_first_win_the_way_leads_to_the_next_fight_or_else_to_the_map(string level, string next)
    {
        using PlayingClient playing = new PlayingClient();
        GuideManager.instance.isMuted = true;
        WinAndGoOn(playing, level, static () => { });
        playing.Game.WaitFor(next);
        playing.Game.Run(2);
        // The map comes first on either way, so its being there proves little for 1208. Only after
        // two more seconds is it plain that no level window follows.
        Assert.Equal(next == "LevelInfoUI", UIMgr.instance.IsUIActive("LevelInfoUI"));
    }

    /// <summary>After the first fight of a new land, say, with his first invitation still to write.</summary>
    [Fact]
    public void A_new_player_who_is_wanted_at_home_is_there_at_once()
    {
        using PlayingClient playing = new PlayingClient();
        playing.Do(SamplePlayer.SetLevel(8));
        GuideManager.instance.isMuted = true;
        // The guide stays silent during the earlier wins and on the way into the battle, and may
        // speak again just before the end, so that it is the guide who calls the player home.
        WinAndGoOn(playing, "1201", static () => GuideManager.instance.isMuted = false);
        playing.Game.WaitForState(GlobalManager.SN_CITY);
        playing.Game.Run(2);
        Assert.False(UIMgr.instance.IsUIActive("LevelMapUI"));
        Assert.True(UIMgr.instance.IsUIActive("MainUI"));
    }

    /// <summary>
    /// Ends on the click on Back, so the caller has to wait for whatever comes next. The action
    /// runs while the battle is still on.
    /// </summary>
    private static void WinAndGoOn(PlayingClient playing, string level, Action beforeTheEnd)
    {
        GameDriver game = playing.Game;
        // Wins every level listed before this one, in the order of the table. An id that isn't in
        // the table would win them all.
        foreach (LevelsRow row in ConfigManager.tables.Rows<LevelsRow>().TakeWhile(row => row.Id != level)) Win(playing, row);
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("sub_ui", level));
        game.WaitFor("LevelInfoUI");
        game.EnterLevel(level);
        game.Run(1);
        beforeTheEnd();
        BattleState battle = game.Root.currentBattleState!;
        // Ends the running battle without fighting it out; with side A named first it leads to the
        // screen of success.
        battle.OnBattleOver(battle.GetAPlayer, battle.GetBPlayer);
        // The buttons show later than the screen they are on, and a click before that would find
        // nothing to press.
        game.Until(() => UIMgr.instance.IsUIActive("LevelCombatSuccessUI") && game.Widget("LevelCombatSuccessUI", "FuncBtns").ActiveSelf, what: "the ways on");
        game.Run(2);
        game.Click("LevelCombatSuccessUI", "Back");
    }

    [Fact]
    public void The_way_to_a_level_that_is_still_closed_leads_through_the_next_one()
    {
        using PlayingClient player = new PlayingClient();
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        Roads.Open("level", JsonTree.Create("param_1", "1208"));
        player.Game.WaitFor("LevelInfoUI");
        // A new player has won nothing, so the way to 1208 opens 1101, the first level he can
        // fight.
        Assert.Equal(MainlineController.GetLevelName("1101"), player.Game.Widget("LevelInfoUI", "Title/lbl").GetComponent<Label>()!.Text);
    }

    [Fact]
    public void A_lesson_that_leads_from_the_list_to_the_heroes_leaves_nothing_over_them()
    {
        using PlayingClient playing = new PlayingClient();
        Win(playing, ConfigManager.tables.Need<LevelsRow>("1101"));
        playing.Game.Run(1);
        // The screens are cleared and the guide is let loose only now, so that the lesson starts
        // from the list of levels.
        UIMgr.instance.ResetAllUI();
        GuideManager.instance.isMuted = false;
        UIMgr.instance.ShowUI("DungeonUI", JsonTree.Create("areaID", "1", "dungeonID", "11"));
        playing.Game.WaitFor("HeroListUI");
        Assert.False(UIMgr.instance.IsUIActive("SystemBar"));
    }

    /// <summary>The things that a level drops lie in a row of their own. Whoever turns the wheel over them still wants to see the next level.</summary>
    [Fact]
    public void The_list_of_levels_moves_also_where_a_row_of_things_is()
    {
        using PlayingClient playing = new PlayingClient();
        UIMgr.instance.ShowUI("DungeonUI", JsonTree.Create("areaID", "1", "dungeonID", "11"));
        playing.Game.WaitFor("DungeonUI");
        SceneObject thing = playing.Game.Widget("DungeonUI", "LevelList/0/ItemList/0");
        // From the same thing two views must be found: the list around it for up and down, its own
        // row for sideways.
        Assert.True(ScrollView.At(thing, isSideways: false)!.CanMoveVertically);
        Assert.True(ScrollView.At(thing, isSideways: true)!.CanMoveHorizontally);
    }

    /// <summary>
    /// Speaks to the server only, so no battle and no screen is involved. The level has to be open
    /// already, and entering must come before leaving.
    /// </summary>
    private static void Win(PlayingClient playing, LevelsRow row)
    {
        JsonTree level = JsonTree.Create("area_id", row.AreaId, "dungeon_id", row.DungeonId, "level_id", row.Id);
        // A copy is sent, because the result is written into the same tree afterwards and doesn't
        // belong in this request.
        playing.Ask("/mainline/enter", level.Clone());
        level.SetString("result", "success");
        playing.Ask("/mainline/leave", level);
    }

    /// <summary>A land without a picture or places would be told in the log.</summary>
    [Fact]
    public void Every_dungeon_has_its_levels_on_a_map()
    {
        using PlayingClient playing = new PlayingClient();
        playing.Command("activateAllMainline");
        foreach (DungeonsRow row in ConfigManager.tables.Rows<DungeonsRow>())
        {
            // The area is the dungeon's id without its last digit: "11" lies in area "1".
            UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("areaID", row.Id[..^1], "dungeonID", row.Id));
            playing.Game.Run(0.3f);
            SceneObject levels = playing.Game.Widget("LevelMapUI", "LevelList");
            Assert.Equal(row.LevelIds.Count, levels.ChildCount);
            // Single throws unless the map has exactly one boss.
            XLineLevel boss = levels.GetComponentsInChildren<XLineLevel>().Single(static level => level.isBoss);
            Assert.NotEqual("", boss.Object.GetComponentInChildren<XModelPreviewer>()!.ResPath);
        }
    }

    [Fact]
    public void Whoever_has_lost_to_a_boss_reads_how_to_get_past_him()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        playing.Command("activateAllMainline");
        game.EnterLevel("1108");
        // The answer to a lost fight is handed over directly, so the defeat doesn't hang on how
        // the battle would go.
        playing.Actor.GetMainlineController()!.OnLeaveMainlineReturn("fail", new JsonTree());
        game.WaitFor("LevelCombatFailUI");
        game.Until(() => game.Widget("LevelCombatFailUI", "Back").ActiveInHierarchy, what: "the way back");
        game.Click("LevelCombatFailUI", "Back");
        game.Until(static () => UIMgr.instance.IsUIActive("SceneLoadingUI"), what: "the way home");
        Assert.Equal(Localization.Get("s_tip_5"), game.TextOf("SceneLoadingUI", "name"));
    }

    [Fact]
    public void Stars_open_the_boxes_of_an_area_once()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        playing.Command("activateAllMainline");
        UIMgr.instance.ShowUI("MainLineUI");
        game.WaitFor("MainLineUI");
        int stamps = playing.Actor.GetItemController()!.GetItemCount("5021");
        game.Click("MainLineUI", "BoxList/Box0");
        game.Click("TakeBabelBigBoxRewardUI", "OK");
        game.Until(() => !UIMgr.instance.IsUIActive("TakeBabelBigBoxRewardUI"), what: "the rewards");
        Assert.Equal(stamps + 5, playing.Actor.GetItemController()!.GetItemCount("5021"));

        game.Click("MainLineUI", "BoxList/Box0");
        game.WaitFor("TakeBabelBigBoxRewardUI");
        // An opened box can still be looked into, but its button is locked, so it can't pay twice.
        Assert.False(game.Widget("TakeBabelBigBoxRewardUI", "OK").GetComponent<Button>()!.IsInteractable);
    }

    [Fact]
    public void A_new_area_is_where_the_player_goes_on()
    {
        using PlayingClient playing = new PlayingClient();
        string first = Title();
        playing.Command("setHeroLevel", "level", 40);
        playing.Command("activateAllMainline");
        // Title closes the page after reading it, so the second call opens it afresh and it has to
        // choose the area again.
        Assert.NotEqual(first, Title());

        string Title()
        {
            UIMgr.instance.ShowUI("MainLineUI");
            playing.Game.WaitFor("MainLineUI");
            playing.Game.Run(1);
            string title = playing.Game.TextOf("MainLineUI", "XLabel");
            UIMgr.instance.CloseUI("MainLineUI");
            return title;
        }
    }

    /// <summary>The way into the campaign remembers the page that was seen last.</summary>
    [Fact]
    public void The_stars_on_a_map_lead_to_the_boxes_of_its_own_area()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = playing.Game;
        playing.Command("activateAllMainline");
        UIMgr.instance.ShowUI("MainLineUI");
        game.WaitFor("MainLineUI");
        game.Run(1);
        // Makes sure that the page remembers another area; otherwise the stars would seem to lead
        // to area 1 even if they did nothing.
        Assert.False(IsAt("1"));
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("areaID", "1", "dungeonID", "11"));
        game.Click("LevelMapUI", "stars");
        game.WaitFor("MainLineUI");
        game.Until(() => IsAt("1"), what: "the area of the map");

        game.Run(1);
        game.Click("MainLineUI", "NextBtn");
        game.Until(() => IsAt("2"), what: "the next area");
        UIMgr.instance.ShowUI("LevelMapUI", JsonTree.Create("areaID", "2", "dungeonID", "21"));
        game.Click("LevelMapUI", "Close");
        game.WaitFor("MainLineUI");
        game.Run(1);
        // The same for the other way back: closing a map of area 2 must return to area 2.
        Assert.True(IsAt("2"));

        // The hyphen belongs to the comparison: "1-" doesn't match a title that starts with "10-".
        bool IsAt(string area) => game.TextOf("MainLineUI", "XLabel").StartsWith(area + "-", StringComparison.Ordinal);
    }

    [Fact]
    public void A_closed_box_says_how_many_stars_really_open_it()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        // Written into the client's record alone, without a fight and without telling the
        // listeners, before the page is opened.
        playing.Actor.GetPropController()!.SetInt("mainline.areas.1.dungeons.11.levels.1101.star_level", 3, fireEvent: false);
        UIMgr.instance.ShowUI("MainLineUI");
        game.Click("MainLineUI", "BoxList/Box1");
        game.WaitFor("TakeBabelBigBoxRewardUI");
        // The text has to name all 45 stars; 42, what is left after the three above, would fail.
        Assert.Equal(Localization.Get("s_can_not_open_area_box", 45), game.TextOf("TakeBabelBigBoxRewardUI", "HeadLabel"));
    }
}
