/*
 * Plays the client as a new player would and checks where the hand leads him, when it keeps away
 * and how its words are closed. In the longer tests Follow lets a GuidedPlayer press what the hand
 * shows until a condition holds, and returns the presses in order, written as screen and widget,
 * such as MainUI-Hero. InCity, Untaught, Winner, TooWeak and JustBeforeTheHand prepare a player,
 * while LineUp, Fight and Lose change his situation. When isMuted is switched matters throughout,
 * since it decides from when on the hand may come.
 */
namespace Dravo.Tests.Guide;

/// <summary>The lessons as a new player meets them.</summary>
[Collection("client"), TakesLong]
public sealed class LessonTests
{
    [Fact]
    public void Every_row_of_the_guides_tables_finds_its_widget_on_the_real_screen()
    {
        // What a button is for may be over, or not yet come, so one of two players must see it.
        Assert.Empty(Lost(SamplePlayer.New).Intersect(Lost(SamplePlayer.Middle)));
    }

    /// <summary>
    /// Points the hand at the widget of each row that names one and collects those for which it has
    /// not come up after three steps. Screens are closed again after each row, so that none hides
    /// the next; a fight is a state of the game and not just a screen, so it is left by going home.
    /// </summary>
    private static List<string> Lost(string stage)
    {
        using PlayingClient player = new PlayingClient(stage);
        GoHome(player);
        if (stage == SamplePlayer.New) player.Do(SamplePlayer.SetLevel(3)); // nobody can learn more than his level allows
        player.Command("activateAllHeros");
        LineUp(player, "100"); // Bram, whose face the first fight's lesson shows
        List<string> lost = [];
        foreach (GuideListRow step in ConfigManager.tables.Rows<GuideListRow>().Where(static row => row.WidgetPath.Length > 0))
        {
            string screen = step.Ui, path = GuideManager.instance.GetWidgetpath(step, new JsonTree());
            if (screen == "CombatUI") Fight(player);
            else if (screen == "AdjustTeamUI") UIAdjustTeam.ShowAdjustTeamUI(player.Actor.GetMainlineController()!.team!, static _ => { }, null);
            else if (screen.Length > 0) Screens.OpenSample(screen);
            if (screen.Length > 0) player.Game.WaitFor(screen);
            if (step.Second > 0) player.Game.Run(step.Second);
            UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", screen, "widget_path", path, "words", step.Words), null);
            player.Game.Step(3);
            if (!UIMgr.instance.IsUIActive("GuideClickUI")) lost.Add($"{screen}: {step.WidgetPath}");
            UIMgr.instance.CloseUI("GuideClickUI");
            UIMgr.instance.CloseUI(screen);
            if (screen == "CombatUI") GoHome(player);
        }
        return lost;
    }

    /// <summary>
    /// Picks the player's heroes by id and keys the team by their uid. An id that he doesn't own is
    /// passed over silently, so callers must have activated the hero before. The update is answered
    /// later, and going on without waiting would let a fight begin with the old team.
    /// </summary>
    private static void LineUp(PlayingClient player, params string[] heroes)
    {
        JsonTree team = new JsonTree();
        foreach (JsonTree hero in player.Actor.GetHeroController()!)
            if (heroes.Contains(hero.GetString("id"))) team[hero.GetString("uid")] = hero;
        bool isSaved = false;
        player.Actor.GetMainlineController()!.UpdateTeam(team, _ => isSaved = true);
        player.Game.Until(() => isSaved, what: "the team");
    }

    /// <summary>Some 160 on average, with all that makes heroes stronger on the way.</summary>
    private const int MostClicks = 180;

    /// <summary>Longer without a fight, and it feels like work.</summary>
    private const int MostGrowth = 30;

    /// <summary>What one hears more often soon sounds like a machine.</summary>
    private const double MostOfOneSound = 0.1;

    /// <summary>Presses of skills don't count: they are what the game is about.</summary>
    [Fact]
    public void Who_does_only_what_the_hand_shows_is_at_level_10_after_few_clicks()
    {
        using PlayingClient player = InCity();
        using Listener listener = new Listener();
        MainlineController campaign = player.Actor.GetMainlineController()!;
        SkillController skills = player.Actor.GetSkillController()!;

        List<string> clicked = Follow(player.Game, () => player.Record.GetInt("level") >= 10, seconds: 2400);
        int clicks = clicked.Count(static click => !click.StartsWith("CombatUI", StringComparison.Ordinal));
        Assert.True(clicks <= MostClicks, $"{clicks} clicks: {string.Join(", ", clicked)}");
        // The growth is counted from each press of MainUI-Hero to the next way back out of the
        // hero list: presses 4 and 19 give 15. Without a way back the difference is negative and
        // loses to the zeros of the other presses. The lower bound of 1 makes sure that the hand
        // has led to the heroes and back at least once.
        Assert.InRange(LongestGrowth(clicked), 1, MostGrowth);
        Assert.InRange(clicked.Count(static click => click.StartsWith("LevelCombatFailUI", StringComparison.Ordinal)), 0, 1);

        // Reaching the level is not enough: on the way the hand must also have had a skill raised
        // and the team filled to four heroes or more.
        Assert.Contains(player.Actor.GetHeroController()!.SelectMany(skills.GetSkillList), static skill => skill.GetInt("level") > 1);
        Assert.InRange(campaign.team!.Count, 4, 6);
        (string sound, double share) = listener.Shares().First();
        Assert.True(share <= MostOfOneSound, $"{share:0.00} of all that a new player hears is {sound}");
        // Whoever was lucky has won all fights and never been sent to the invitations.
        Screens.OpenSample("LotteryUI");
        Follow(player.Game, () => player.Record.GetBool("guide.first_invitation"), seconds: 60);
        Assert.All((string[])["skill", "invitation"], lesson => Assert.True(player.Record.GetBool("guide.first_" + lesson), lesson));
    }

    /// <summary>Clicks from the way to the heroes to the way back. What follows a defeat begins elsewhere.</summary>
    private static int LongestGrowth(List<string> clicked) => clicked.Select((click, begin) => click == "MainUI-Hero" ? clicked.IndexOf("HeroListUI-BackToLastUI", begin) - begin : 0).Max();

    /// <summary>One of them has just come and is hungry, the others could practise, and old buttons wait for all.</summary>
    [Fact]
    public void After_a_lost_fight_the_hand_leads_first_to_the_table_and_back_when_the_team_is_stronger()
    {
        using PlayingClient player = Untaught(level: 9);
        // The guest gets exactly as many fragments as his activation costs, and is then activated
        // through the server like any other hero.
        ObjectRow guest = ConfigManager.tables.Need<ObjectRow>("118");
        player.Command("addItem", "id", guest.FragmentId, "count", guest.ActivateItemCount);
        player.Ask("hero/activate", JsonTree.Create("id", guest.Id));
        player.Command("addItem", "id", ItemController.s_expFruits[0], "count", 90);
        LineUp(player, "139", "100", guest.Id);
        // Measured after the team has been lined up, so only growth counts and not the newcomer
        // himself. A team of 1000 has to end above 1080.
        int power = player.Actor.GetMainlineController()!.GetTeamCombatPower();
        Lose(player);

        // Remembers that the hero list was open at some time. MainUI in front counts as the end
        // only after that, or a pass through the city on the way to the heroes would end the run.
        bool hasGrown = false;
        List<string> clicked = Follow(player.Game, () => (hasGrown |= UIMgr.instance.IsUIActive("HeroListUI")) && UIMgr.instance.FrontUI?.uiName == "MainUI", seconds: 200);
        Assert.Equal("LevelCombatFailUI-GoToHeroLevelUp", clicked[0]);
        Assert.True(player.Actor.GetMainlineController()!.GetTeamCombatPower() > power * 1.08);
    }

    [Fact]
    public void Whoever_leaves_his_second_try_is_led_to_his_heroes_all_the_same()
    {
        using PlayingClient player = Untaught(level: 9);
        player.Command("addItem", "id", ItemController.s_expFruits[0], "count", 90);
        LineUp(player, "139", "100");
        player.Record.SetBool("lottery.has_invited", true);
        Lose(player);
        player.Game.WaitFor("LevelCombatFailUI");
        player.Game.Run(2);
        player.Game.Click("LevelCombatFailUI", "Retry");
        player.Game.WaitFor("CombatUI");
        // The second try is broken off through the pause window, so no second defeat is reported.
        // What the hand knows of the first one must outlast this and still lead to the heroes, not
        // into a third fight.
        UIBattlePause.Show();
        player.Game.Click("BattlePauseUI", "ExitBtn");
        player.Game.WaitForState(GlobalManager.SN_CITY);
        Assert.DoesNotContain("LevelInfoUI-Combat", Follow(player.Game, static () => UIMgr.instance.IsUIActive("HeroListUI"), seconds: 60));
    }

    /// <summary>The others are hungry, too, but what they need can wait until the boss has fallen.</summary>
    [Fact]
    public void Whoever_is_strong_enough_to_try_again_is_not_sent_home_first()
    {
        using PlayingClient player = Winner(levels: 15);
        player.Do(SamplePlayer.SetLevel(9));
        player.Command("addItem", "id", ItemController.s_expFruits[0], "count", 90);
        LineUp(player, "139");
        Fight(player, "1208");
        player.Game.Run(1);
        BattleState battle = player.Game.Root.currentBattleState!;
        // Ends the fight at once. With BPlayer as the first argument the player has lost, and
        // LevelCombatFailUI follows.
        battle.OnBattleOver(battle.GetBPlayer, battle.GetAPlayer);
        player.Game.WaitFor("LevelCombatFailUI");
        player.Game.Run(1);
        GoHome(player);
        // All his heroes take the place of the single one who lost. That alone makes the team
        // strong enough, so the hand must go straight to the fight without a visit to the hero
        // list.
        LineUp(player, [.. player.Actor.GetHeroController()!.Select(static hero => hero.GetString("id"))]);
        Assert.DoesNotContain("MainUI-Hero", Follow(player.Game, static () => UIMgr.instance.IsUIActive("CombatUI"), seconds: 100));
    }

    [Fact]
    public void Whoever_was_beaten_with_empty_chairs_fills_them_and_fights_again_if_that_is_enough()
    {
        using PlayingClient player = Untaught(level: 8);
        player.Command("activateAllHeros");
        LineUp(player, "139", "100");
        // The level's page is opened before the fight, so the way back from the defeat leads there
        // and not to the city. The list below shows the whole path: back, change the team, fight.
        player.Actor.GetMainlineController()!.ShowLevelUI("", false);
        player.Game.WaitFor("LevelInfoUI");
        Lose(player);
        List<string> clicked = Follow(player.Game, () => player.Actor.GetMainlineController()!.team!.Count == 6 && UIMgr.instance.IsUIActive("CombatUI"), seconds: 60);
        Assert.Equal(["LevelCombatFailUI-Back", "LevelInfoUI-ChangeTeam", "LevelInfoUI-Combat"], clicked.FindAll(static click => click.StartsWith("Level", StringComparison.Ordinal)));
    }

    /// <summary>Nobody waits at home, and nothing that would help them.</summary>
    [Fact]
    public void Before_a_fight_that_he_would_lose_a_new_player_sweeps_an_old_level_and_feeds_his_heroes_with_one_press_each()
    {
        using PlayingClient player = TooWeak();
        player.Actor.GetMainlineController()!.ShowLevelUI("", false);
        List<string> clicked = Follow(player.Game, static () => UIMgr.instance.IsUIActive("CombatUI"), seconds: 400);
        // Sweeping must occur, and before the first feeding. If the heroes were never fed, IndexOf
        // would give -1 and the comparison would fail, so both steps are required.
        Assert.True(clicked.IndexOf("LevelInfoUI-MultiSweeps") is >= 0 and var sweep && sweep < clicked.IndexOf("HeroListUI-level_up"), string.Join(", ", clicked));
        // Each opening of the table must go with one press on the food: three visits, three
        // presses.
        Assert.Equal(clicked.Count(static click => click == "HeroListUI-level_up"), clicked.Count(static click => click.StartsWith("SimpleLevelUpUI-exp_list", StringComparison.Ordinal)));
    }

    /// <summary>He could press it for ever.</summary>
    [Fact]
    public void Nobody_is_led_to_sweeps_for_which_his_rank_is_too_low()
    {
        using PlayingClient player = TooWeak();
        // One rank below the one that the configuration asks for, so the test stays at the border
        // when that number changes. Everything else that sweeping needs is there.
        player.Record.SetInt("vip_level", ConfigManager.misc.MainlineMultiSweepsVip - 1);
        player.Actor.GetMainlineController()!.ShowLevelUI("", false);
        Assert.DoesNotContain("LevelInfoUI-MultiSweeps", Follow(player.Game, static () => UIMgr.instance.IsUIActive("CombatUI"), seconds: 100));
    }

    /// <summary>For his next fight, but with all that it takes to sweep old levels.</summary>
    private static PlayingClient TooWeak()
    {
        // The order counts: the levels are won first, then every hero he owns is lined up, and the
        // items for sweeping come last, so that only strength is lacking.
        PlayingClient player = Winner(levels: 15);
        LineUp(player, [.. player.Actor.GetHeroController()!.Select(static hero => hero.GetString("id"))]);
        player.Command("addItem", "id", ConfigManager.misc.SweepsUseItemId, "count", 20);
        player.Record.SetBool("lottery.has_invited", true); // friends who came then would win the fight
        return player;
    }

    [Fact]
    public void Whoever_has_left_friends_at_home_calls_them_before_he_practises()
    {
        using PlayingClient player = Winner(levels: 8);
        player.Command("activateAllHeros");
        // Only one hero is in the team though all have been activated. Sweeping would be possible,
        // too, with 20 items in the bag, so the test sees which of the two the hand prefers.
        LineUp(player, "100");
        player.Command("addItem", "id", ConfigManager.misc.SweepsUseItemId, "count", 20);
        player.Record.SetBool("lottery.has_invited", true);
        player.Actor.GetMainlineController()!.ShowLevelUI("", false);
        List<string> clicked = Follow(player.Game, () => player.Actor.GetMainlineController()!.team!.Count == 6, seconds: 200);
        Assert.DoesNotContain("LevelInfoUI-MultiSweeps", clicked);
    }

    /// <summary>
    /// Wins the first levels of the table by telling the server of entering and of leaving with
    /// success, without a fight on the screen. Escape cancels the lesson that begins in the city,
    /// which would otherwise hold the player. Levels are taken in the table's order, so a player
    /// can't have won a later one without those before it.
    /// </summary>
    private static PlayingClient Winner(int levels)
    {
        PlayingClient player = InCity();
        player.Game.WaitFor("GuideClickUI");
        player.Game.Press(Key.Escape);
        foreach (LevelsRow won in ConfigManager.tables.Rows<LevelsRow>().Take(levels))
        {
            JsonTree fight = JsonTree.Create("area_id", won.AreaId, "dungeon_id", won.DungeonId, "level_id", won.Id, "result", "success");
            player.Ask("mainline/enter", fight);
            player.Ask("mainline/leave", fight);
        }
        return player;
    }

    /// <summary>One level below the player nobody is called to it, but who sits there wants to eat.</summary>
    [Fact]
    public void At_a_table_that_the_player_has_opened_himself_the_hand_points_at_the_food_first()
    {
        using PlayingClient player = Untaught(level: 2);
        player.Command("addItem", "id", ItemController.s_expFruits[0], "count", 20);
        player.Command("activateAllHeros");
        // A hero at level 1 beside a player at level 2 has just one level to gain. The run ends
        // when he has it, and the very first press must already be the food.
        JsonTree hero = player.Actor.GetHeroController()!.First(static hero => hero.GetInt("level") == 1);
        UIMgr.instance.ShowUI("SimpleLevelUpUI", JsonTree.Create("hero", hero));
        player.Game.WaitFor("SimpleLevelUpUI");
        GuideManager.instance.isMuted = false;
        Assert.Equal("SimpleLevelUpUI-exp_list.0", Follow(player.Game, () => hero.GetInt("level") == 2, seconds: 60)[0]);
    }

    /// <summary>Bram, say, whom the first boss is not after, but another one.</summary>
    [Fact]
    public void Whoever_was_left_at_home_for_one_boss_is_led_back_into_a_full_team()
    {
        using PlayingClient player = InCity();
        player.Game.WaitFor("GuideClickUI");
        player.Game.Press(Key.Escape);
        player.Do(SamplePlayer.SetLevel(8));
        player.Command("activateAllHeros");
        // Six chairs are taken and hero 100 is not among them. The run ends when he is in the
        // team, and the count of six afterwards shows that he has replaced somebody.
        LineUp(player, "139", "118", "126", "135", "116", "131");
        Screens.OpenSample("LevelInfoUI");
        Follow(player.Game, () => player.Actor.GetMainlineController()!.GetOwnTeamHeros().Exists(static hero => hero.GetString("id") == "100"), seconds: 60);
        Assert.Equal(6, player.Actor.GetMainlineController()!.team!.Count);
    }

    [Fact]
    public void A_guest_whose_invitation_is_whole_comes_before_anything_else_among_the_heroes()
    {
        using PlayingClient player = InCity();
        player.Game.WaitFor("GuideClickUI");
        player.Game.Press(Key.Escape);
        ObjectRow guest = ConfigManager.tables.Need<ObjectRow>("118");
        player.Command("addItem", "id", guest.FragmentId, "count", guest.ActivateItemCount);
        Screens.OpenSample("HeroListUI");
        bool hasFriends = false;
        // The hero list is in front from the start, so this alone can't mean that all is done.
        // hasFriends keeps in mind that FetterChangeUI has been open, and only the return after
        // that ends the run.
        List<string> clicked = Follow(player.Game, () => (hasFriends |= UIMgr.instance.IsUIActive("FetterChangeUI")) && UIMgr.instance.FrontUI?.uiName == "HeroListUI", seconds: 60);
        Assert.Equal(["HeroListUI-MyHeroList.118", "HeroIntroUI-activate_hero", "GetHeroUI-Close", "FetterChangeUI-ScreenModalShade"], clicked);
    }

    [Fact]
    public void Of_a_screen_that_the_player_opens_himself_he_hears_one_sentence_once_and_is_not_shown_out_after_it()
    {
        using PlayingClient player = new PlayingClient();
        GoHome(player);
        // With the first lesson noted as learnt, nothing but the bag's own words can begin in this
        // test.
        player.Record.SetBool("guide.first_battle", true);
        GuideManager.instance.isMuted = false;
        player.Game.Run(0.5f);
        player.Game.Click("MainUI", "Item");
        player.Game.WaitFor("GuideDialogUI");
        player.Game.WaitFor("GuideClickUI");
        player.Game.Click("GuideClickUI", "Btn");
        // The note that a lesson is over comes from the server some time after the click. Only
        // when it has arrived does the second opening of the bag test what it should.
        player.Game.Until(() => player.Record.GetBool("guide.first_bag"), what: "the server's note");
        player.Game.Run(5);
        Assert.False(UIMgr.instance.IsUIActive("GuideClickUI"));
        player.Game.Click("PacketUI", "BackToLastUI");
        player.Game.Click("MainUI", "Item");
        player.Game.WaitFor("PacketUI");
        player.Game.Run(1);
        // The page is open and a second has passed: the words would have come by now if the lesson
        // were told again.
        Assert.False(UIMgr.instance.IsUIActive("GuideDialogUI"));
    }

    /// <summary>Where a picture takes a second, a click falls between any two of them.</summary>
    [Fact]
    public void Words_about_a_screen_come_with_it_and_are_not_closed_by_a_click_that_was_not_meant_for_them()
    {
        using PlayingClient player = new PlayingClient();
        GoHome(player);
        player.Record.SetBool("guide.first_battle", true);
        GuideManager.instance.isMuted = false;
        UIMgr.instance.ShowUI("PacketUI");
        for (int pictures = 0; pictures < 2; pictures++)
        {
            // One step of a whole second stands for a slow picture. Press and release are both
            // reported before the next step, so the second pass finds out whether the first click
            // has closed the words. Only after another second does a click on them count.
            player.Game.World.Step(1);
            Assert.True(UIMgr.instance.IsUIActive("GuideDialogUI"));
            Vector2 place = new Vector2(640, 400);
            player.Game.World.Input.Report(new InputEvent(InputKind.PointerDown, place));
            player.Game.World.Input.Report(new InputEvent(InputKind.PointerUp, place));
        }
        player.Game.Run(1);
        player.Game.Click("GuideDialogUI", "SayArea");
        player.Game.Until(() => player.Record.GetBool("guide.first_bag"), what: "the server's note");
    }

    /// <summary>A lesson that waits for a screen with a misspelt name would never begin.</summary>
    [Fact]
    public void Every_lesson_waits_for_something_that_happens()
    {
        using PlayingClient player = new PlayingClient();
        // These moments are not screens. Any other check_time must be the name of a UI template,
        // or nothing would ever set the lesson off.
        string[] moments = ["city", "dungeon_ui_show", "mainline_ui_show", "hero_list_ui_show", "mainline_pass", "mainline_fail", "enter_level", "endless_enter"];
        Assert.All(ConfigManager.tables.Rows<GuideTypeRow>().SelectMany(static row => row.CheckTime),
            moment => Assert.True(moments.Contains(moment) || Dravo.Engine.Ui.UiTemplates.Has(moment), moment));
    }

    [Fact]
    public void A_skipped_lesson_holds_nobody_and_never_comes_back()
    {
        using PlayingClient player = new PlayingClient();
        GuideManager.instance.isMuted = false;
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitFor("GuideClickUI");
        player.Game.Press(Key.Escape);
        // Skipping counts as learning: the server notes the lesson although no step was carried
        // out. Back in the city, where it began, it must not start again.
        player.Game.Until(() => player.Record.GetBool("guide.first_battle"), what: "the server's note");
        player.Game.Click("LevelInfoUI", "Close");
        player.Game.Click("LevelMapUI", "Close");
        player.Game.WaitFor("MainUI");
        player.Game.Run(1);
        Assert.Equal(GuideManager.STATE.IDLE, GuideManager.instance.state);
    }

    [Fact]
    public void Whoever_leaves_a_fight_before_its_lesson_hears_it_in_the_next()
    {
        using PlayingClient player = InCity();
        player.Game.WaitFor("GuideClickUI");
        player.Game.Press(Key.Escape);
        player.Game.Until(() => player.Record.GetBool("guide.first_battle"), what: "the server's note");
        Fight(player);
        // The fight's own lesson has begun here. Leaving the fight ends it without a note, so
        // first_rage is still false below and the next fight begins the lesson anew.
        Assert.True(GuideManager.instance.IsInGuide());
        player.Game.Click("CombatUI", "PauseBtn");
        player.Game.Click("BattlePauseUI", "ExitBtn");
        player.Game.WaitForState("City");
        Assert.Equal(GuideManager.STATE.IDLE, GuideManager.instance.state);
        Fight(player);
        player.Game.WaitFor("GuideClickUI");
        Assert.False(player.Record.GetBool("guide.first_rage"));
    }

    [Fact]
    public void A_click_on_the_hand_itself_opens_what_it_points_at_and_not_what_lies_below_it()
    {
        using PlayingClient player = new PlayingClient();
        GoHome(player);
        player.Game.WaitFor("MainUI");
        UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", "MainUI", "widget_path", "Daily"), null);
        player.Game.WaitFor("GuideClickUI");
        // FromBelow is a part of the hand's own screen. The press lands on the hand and not on
        // MainUI, and the task page opens only if the hand passes it on to the Daily button.
        player.Game.Click("GuideClickUI", "FromBelow");
        player.Game.WaitFor("DailyTaskUI");
    }

    /// <summary>The locked tab leads back to the first page and says why.</summary>
    [Fact]
    public void A_page_that_comes_with_a_message_does_not_cover_the_words()
    {
        using PlayingClient player = new PlayingClient();
        GoHome(player);
        UIMgr.instance.ShowUI("HeroListUI");
        player.Game.WaitFor("HeroDetailUI");
        UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", "HeroListUI", "widget_path", "FuncTab/Skill", "words", "s_ok"), null);
        player.Game.WaitFor("GuideClickUI");
        // The clicks go to the page under the hand and bring HeroDetailUI up once more, after the
        // hand. A page that opens later must still get a lower depth than the words.
        foreach (string tab in (string[])["Memory", "Rune"]) player.Game.Click("HeroListUI", $"FuncTab/{tab}");
        player.Game.WaitFor("HeroDetailUI");
        player.Game.Run(0.5f);
        Assert.True(Depth("GuideClickUI") > Depth("HeroDetailUI"));

        static int Depth(string screen) => UIMgr.GetPanelMaxDepth(UIMgr.instance.FindUI(screen)!, null);
    }

    [Fact]
    public void The_words_beside_the_hand_hide_neither_the_hand_nor_a_price()
    {
        using PlayingClient player = new PlayingClient();
        GoHome(player);
        Screens.OpenSample("LotteryUI");
        player.Game.WaitFor("LotteryUI");
        UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", "LotteryUI", "widget_path", "lottery_money.buy", "words", "s_guide_first_invitation_1"), null);
        player.Game.WaitFor("GuideClickUI");
        player.Game.Run(0.5f);
        Vector3[] words = Corners("GuideClickUI", "SayArea");
        Assert.True(IsFree(Corners("GuideClickUI", "FromBelow")));
        Assert.All((string[])["once", "ten"], price => Assert.True(IsFree(Corners("LotteryUI", "lottery_money/lbl_money_count_" + price))));

        // Two rectangles are apart if one ends before the other begins, in either direction.
        // Corner 0 holds the smaller values and corner 2 the larger: words from x 100 to 300 leave
        // a price from 320 to 400 free, because 320 > 300. Edges that just touch count as covered.
        bool IsFree(Vector3[] part) => part[2].X < words[0].X || part[0].X > words[2].X || part[2].Y < words[0].Y || part[0].Y > words[2].Y;

        Vector3[] Corners(string screen, string part) => player.Game.Widget(screen, part).GetComponent<Dravo.Engine.Ui.Widget>()!.WorldCorners;
    }

    [Fact]
    public void The_hand_does_not_come_between_a_press_and_its_release()
    {
        using PlayingClient player = JustBeforeTheHand();
        Vector2 button = PlayerHand.PlaceOf(PlayerHand.Find("MainUI", "Campaign"));
        // The finger stays down for six seconds, long enough for the hand to come. If it came in
        // between, the release would meet the hand and not the button, and the campaign would not
        // open.
        player.Game.World.Input.Report(new InputEvent(InputKind.PointerDown, button));
        player.Game.Run(6);
        player.Game.World.Input.Report(new InputEvent(InputKind.PointerUp, button));
        player.Game.WaitFor("MainLineUI");
    }

    [Fact]
    public void While_the_server_thinks_the_hand_shows_no_button_that_cannot_be_pressed()
    {
        using PlayingClient player = JustBeforeTheHand();
        // The loading screen takes all presses, so the hand has to wait however long the answer
        // takes. Once it is hidden, the hand must come within two seconds.
        UINetworkLoading.Show();
        player.Game.Run(3);
        Assert.Null(UIGuideClick.Shown);
        UINetworkLoading.Hide();
        player.Game.Run(2);
        Assert.NotNull(UIGuideClick.Shown);
    }

    /// <summary>He would begin a fight before its warning comes.</summary>
    [Fact]
    public void Whoever_is_quicker_than_the_hand_finds_it_on_the_next_page_as_soon_as_others()
    {
        using PlayingClient player = JustBeforeTheHand();
        player.Game.Click("MainUI", "mail_box");
        player.Game.WaitFor("MailBoxUI");
        player.Game.Run(2);
        Assert.NotNull(UIGuideClick.Shown);
    }

    /// <summary>Something is marked that isn't there, or can't be taken.</summary>
    [Fact]
    public void Nobody_is_led_a_second_time_to_a_page_on_which_there_was_nothing_to_do()
    {
        using PlayingClient player = JustBeforeTheHand();
        // Marks an achievement that doesn't exist, so the Target button calls although its page
        // has nothing to offer. The hand may go there to look, but exactly once before it leads on
        // to a fight.
        player.Actor.GetGuideController()!.SetRedPromptState("actor.achievement.odd", true);
        List<string> clicked = Follow(player.Game, static () => UIMgr.instance.IsUIActive("CombatUI"), seconds: 100);
        Assert.Single(clicked, "MainUI-Target");
    }

    /// <summary>He has seen the hand, and knows better at once.</summary>
    [Fact]
    public void Whoever_leaves_the_hands_way_for_a_page_of_his_own_is_not_shown_out_of_it()
    {
        using PlayingClient player = JustBeforeTheHand();
        // The bag's words are noted as heard, so any hand that comes up there could only be one
        // that shows him out.
        player.Record.SetBool("guide.first_bag", true);
        player.Game.WaitFor("GuideClickUI");
        player.Game.Click("GuideClickUI", "Btn");
        player.Game.WaitFor("MailBoxUI");
        player.Game.Run(0.5f);
        player.Game.Click("MailBoxUI", "Close");
        player.Game.Run(0.5f);
        player.Game.Click("MainUI", "Item");
        player.Game.WaitFor("PacketUI");
        player.Game.Run(2);
        // No hand at all and a hand without a widget are both fine here; only one that points at
        // something would be leading him away.
        Assert.Equal("", UIGuideClick.Shown?.GetString("widget_path") ?? "");
    }

    /// <summary>He wants to know why, and the hand waits with its advice.</summary>
    [Fact]
    public void Whoever_looks_something_up_in_a_fight_or_after_it_may_read_it_in_peace()
    {
        using PlayingClient player = Untaught(level: 1);
        Fight(player);
        player.Game.Run(2);
        // The guide is unmuted only two seconds into the fight, so the fight's lesson doesn't
        // begin and hold the battle before the player looks anything up.
        GuideManager.instance.isMuted = false;
        UIBuffBook.Show();
        Read("BuffBookUI");
        BattleState battle = player.Game.Root.currentBattleState!;
        battle.OnBattleOver(battle.GetBPlayer, battle.GetAPlayer);
        player.Game.WaitFor("GuideClickUI");
        player.Game.Click("LevelCombatFailUI", "CombatStat");
        Read("CombatStatUI");
        player.Game.WaitFor("GuideClickUI");

        // Ten seconds are far more than the hand needs elsewhere, so its absence means that it
        // waits. The page is then closed, and the next steps check that the hand comes back.
        void Read(string page)
        {
            player.Game.WaitFor(page);
            player.Game.Run(10);
            Assert.Null(UIGuideClick.Shown);
            player.Game.Click(page, "Close");
        }
    }

    /// <summary>He looks for what he can find there.</summary>
    [Fact]
    public void Whoever_has_practised_in_an_old_level_is_not_shown_out_of_the_next_that_he_opens()
    {
        using PlayingClient player = Winner(levels: 3);
        player.StartAgain();
        player.Record.SetBool("guide.first_skill", true);
        Fight(player, "1102");
        player.Game.Run(1);
        BattleState battle = player.Game.Root.currentBattleState!;
        // Here APlayer comes first, the other way round than in Lose, so the fight ends in the
        // player's favour.
        battle.OnBattleOver(battle.GetAPlayer, battle.GetBPlayer);
        Follow(player.Game, static () => UIMgr.instance.FrontUI?.uiName == "LevelInfoUI", seconds: 60);
        player.Game.Click("LevelInfoUI", "Close");
        player.Game.Run(1);
        // The player closes the page to which the hand had led him and opens an old level himself.
        // Twelve seconds without a hand show that his practice is over and the new page is his own
        // choice.
        player.Actor.GetMainlineController()!.ShowLevelUI("1101", false);
        player.Game.WaitFor("LevelInfoUI");
        player.Game.Run(12);
        Assert.Null(UIGuideClick.Shown);
    }

    /// <summary>On a slow machine, or with a finger on the button.</summary>
    [Fact]
    public void Words_about_a_page_that_has_closed_meanwhile_wait_until_it_opens_again()
    {
        using PlayingClient player = JustBeforeTheHand();
        // The finger is held down in a corner while the page opens and closes, and the words can't
        // come meanwhile. After the release they must not speak of a page that is gone, nor be
        // used up: when the page opens again, they come.
        player.Game.PressAt(new Vector2(5, 5));
        UIMgr.instance.ShowUI("PacketUI");
        player.Game.WaitFor("PacketUI");
        player.Game.Run(1);
        UIMgr.instance.CloseUI("PacketUI");
        player.Game.Run(1);
        player.Game.LetGo();
        player.Game.Run(1);
        Assert.False(UIMgr.instance.IsUIActive("GuideDialogUI"));
        Assert.False(GuideManager.instance.IsInGuide());
        UIMgr.instance.ShowUI("PacketUI");
        player.Game.WaitFor("GuideDialogUI");
    }

    [Fact]
    public void Whoever_opens_a_page_again_before_the_server_has_noted_its_words_does_not_hear_them_twice()
    {
        using PlayingClient player = JustBeforeTheHand();
        UIMgr.instance.ShowUI("PacketUI");
        player.Game.WaitFor("GuideDialogUI");
        player.Game.Run(1);
        player.Game.Press(Key.Enter);
        player.Game.Until(static () => !GuideManager.instance.IsInGuide(), what: "the end of the lesson");
        // Makes sure that the test has caught the gap: the lesson is over, but the server's note
        // isn't here yet. CheckGuide must therefore know from something other than the record that
        // the words have been heard.
        Assert.False(player.Record.GetBool("guide.first_bag"));
        player.Actor.GetGuideController()!.CheckGuide("PacketUI");
        Assert.False(GuideManager.instance.IsInGuide());
    }

    /// <summary>His friends are at home, and the boss is about to say something.</summary>
    [Fact]
    public void Enter_begins_no_fight_with_the_wrong_team_while_somebody_takes_breath_to_speak()
    {
        using PlayingClient player = Winner(levels: 7);
        player.StartAgain();
        player.Command("activateAllHeros");
        LineUp(player, "100");
        player.Record.SetBool("lottery.has_invited", true);
        player.Record.SetBool("guide.first_skill", true);
        Follow(player.Game, static () => UIMgr.instance.FrontUI?.uiName == "LevelInfoUI", seconds: 200);
        // A lesson is begun by hand on the level's page, and the hand is taken away. For a moment
        // neither hand nor words are there, while the button that starts the fight lies open.
        GuideManager.instance.StartGuide("first_bag", JsonTree.Empty, null);
        UIMgr.instance.CloseUI("GuideClickUI");
        player.Game.Run(1);
        Assert.Null(UIGuideClick.Shown);
        // In that gap Enter must not fall through to the page's own bright button. Five seconds
        // later there is still no battle.
        player.Game.Press(Key.Enter);
        player.Game.Run(5);
        Assert.Null(player.Game.Root.currentBattleState);
    }

    /// <summary>The bright button of the city opens the campaign, but a letter waits.</summary>
    [Fact]
    public void Whoever_presses_Enter_before_the_hand_has_come_is_shown_what_it_means()
    {
        using PlayingClient player = JustBeforeTheHand();
        player.Game.Press(Key.Enter);
        player.Game.Run(0.2f);
        // The first Enter only makes the hand come at once, within 0.2 seconds, and presses
        // nothing. The second presses what it points at.
        Assert.Equal("mail_box", UIGuideClick.Shown?.GetString("widget_path"));
        player.Game.Press(Key.Enter);
        player.Game.WaitFor("MailBoxUI");
    }

    [Fact]
    public void A_boss_speaks_before_and_after_his_battle_and_a_land_ends_with_a_supper()
    {
        using PlayingClient player = new PlayingClient();
        GoHome(player);
        GuideManager.instance.isMuted = false;
        const string area = "mainline.areas.1.dungeons", levels = $"{area}.13.levels";
        for (int level = 1101; level <= 1108; level++) Win($"{area}.11.levels.{level}");
        Win($"{area}.12.levels.1201"); // nothing is left to be said before
        Win($"{levels}.1307");
        // With 1307 won, the boss's two lines come before his battle. Once 1308 is won, the map's
        // next showing brings his one line after it, the one after that the four lines of the
        // supper, and then nothing is left.
        Assert.Equal(2, Lines(player));
        Win($"{levels}.1308");
        Assert.Equal(1, Lines(player));
        Assert.Equal(4, Lines(player));
        Assert.Equal(0, Lines(player));

        // He has pressed "Once more" each time.
        void Win(string level)
        {
            player.Record.SetBool($"{level}.pass", true);
            player.Record.SetInt($"{level}.pass_count", 2);
        }
    }

    /// <summary>What is said when the map of a dungeon comes.</summary>
    private static int Lines(PlayingClient player)
    {
        // Clicks through everything that is said after the map's moment has been reported, until
        // no lesson runs any more. Texts are kept in a set, so a line that comes twice counts
        // once, and 0 means that no lesson has begun.
        GuideManager guide = GuideManager.instance;
        HashSet<string> lines = [];
        player.Actor.GetGuideController()!.OnMainlineDungeonUIShow();
        while (guide.IsInGuide())
        {
            player.Game.WaitFor("HeroDialogUI");
            lines.Add(PlayerHand.Find("HeroDialogUI", "Words").GetComponentInChildren<Label>()!.Text);
            player.Game.Click("HeroDialogUI", "NextBtn");
            player.Game.Run(1);
        }
        player.Game.Run(1);
        return lines.Count;
    }

    /// <summary>
    /// The guide is unmuted before the city is entered, so the first lesson begins on arrival. That
    /// is why several callers wait for GuideClickUI and press Escape before anything else.
    /// </summary>
    private static PlayingClient InCity()
    {
        PlayingClient player = new PlayingClient();
        GuideManager.instance.isMuted = false;
        GoHome(player);
        return player;
    }

    /// <summary>Somebody who has cancelled his first lesson. The hand stays away until he has lost.</summary>
    private static PlayingClient Untaught(int level)
    {
        // Escape has to come while the lesson is running, and muting only after it. Level, heroes
        // and items can then be changed without a lesson that starts in between.
        PlayingClient player = InCity();
        player.Game.WaitFor("GuideClickUI");
        player.Game.Press(Key.Escape);
        GuideManager.instance.isMuted = true;
        player.Do(SamplePlayer.SetLevel(level));
        return player;
    }

    /// <summary>In the city, where a letter waits to be pointed at.</summary>
    private static PlayingClient JustBeforeTheHand()
    {
        // The two notes are set while nothing can begin yet, and the guide is unmuted last. After
        // 0.2 seconds the hand is due but not there; the check makes sure that callers really
        // start in this gap, on which their tests depend.
        PlayingClient player = new PlayingClient();
        GoHome(player);
        player.Record.SetBool("guide.first_battle", true);
        player.Record.SetBool("lottery.has_invited", true);
        GuideManager.instance.isMuted = false;
        player.Game.Run(0.2f);
        Assert.Null(UIGuideClick.Shown);
        return player;
    }

    /// <summary>
    /// Waits for the state only. MainUI may come a little later, so whoever needs it at once has to
    /// wait for it himself.
    /// </summary>
    private static void GoHome(PlayingClient player)
    {
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
    }

    /// <summary>
    /// The dungeon is read from the first two digits of the level, so 1208 lies in dungeon 12. The
    /// area is fixed to 1, and levels of other areas can't be entered this way.
    /// </summary>
    private static void Fight(PlayingClient player, string level = "1101")
    {
        player.Actor.GetMainlineController()!.EnterMainlineLevel(JsonTree.Create("area_id", "1", "dungeon_id", level[..2], "level_id", level));
        player.Game.WaitFor("CombatUI");
    }

    /// <summary>Without a lesson, which would hold the fight. Afterwards the hand is there again.</summary>
    private static void Lose(PlayingClient player)
    {
        // Expects a muted guide, as Untaught leaves it. The fight runs for ten seconds without its
        // lesson, and unmuting must come before the end of the battle, so that the guide learns of
        // the defeat and the hand can answer it.
        Fight(player);
        player.Game.Run(10);
        GuideManager.instance.isMuted = false;
        BattleState battle = player.Game.Root.currentBattleState!;
        battle.OnBattleOver(battle.GetBPlayer, battle.GetAPlayer);
    }

    /// <returns>What was clicked.</returns>
    private static List<string> Follow(GameDriver game, Func<bool> isThere, float seconds)
    {
        // The limit is game time on the unscaled clock. If it runs out, the test fails and names
        // every press so far, which shows where the hand went in circles or stood still.
        double end = game.World.Clock.UnscaledTime + seconds;
        List<string> clicked = [];
        Routine play = game.Root.StartRoutine(new GuidedPlayer(Note).Play(isThere));
        while (!play.IsDone)
        {
            game.Step();
            Assert.True(game.World.Clock.UnscaledTime < end, "the guide has led to " + string.Join(", ", clicked));
        }
        return clicked;

        // Is run for each press that the hand asks for and only writes it down. It ends without
        // waiting for a frame, so the noting doesn't slow the player.
        System.Collections.IEnumerator Note(string what)
        {
            clicked.Add(what);
            yield break;
        }
    }
}
