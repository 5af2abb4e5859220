/*
 * Runs made-up lessons through GuideManager and checks its state, the screens it opens and whether
 * the battle is held. Teach writes a lesson called "test" into the configuration tables with its
 * steps from 9001 on, StartGuide begins it, and the tests let game time pass and look. Other tests
 * need no lesson and put the hand on a widget through UIGuideClick or GuideHand. Each test that
 * starts a lesson sets isMuted to false beforehand, and Teach has to come before StartGuide.
 */
namespace Dravo.Tests.Guide;

/// <summary>How one lesson runs from row to row.</summary>
[Collection("client")]
public sealed class GuideManagerTests
{
    /// <summary>
    /// The number at the end goes up by one and the underscore right before it falls away, while
    /// earlier ones stay: 12_3 gives 124, a_b_7 gives a_b8. A name without a number has no
    /// successor, and neither has the largest int, which could not be raised; both give an empty
    /// name.
    /// </summary>
    [Theory]
    [InlineData("41", "42")]
    [InlineData("12_3", "124")]
    [InlineData("a_b_7", "a_b8")]
    [InlineData("last", "")]
    [InlineData("2147483647", "")]
    public void The_next_step_follows_from_the_name_of_this_one(string step, string next) => Assert.Equal(next, GuideManager.NextStep(step));

    [Fact]
    public void A_new_level_that_had_to_wait_is_told_before_what_it_opens()
    {
        using PlayingClient player = new PlayingClient();
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        // The reward screen is open while the level changes, so the news of the level has to wait
        // until it closes.
        Screens.OpenSample("SampleRewardUI");
        player.Game.WaitFor("SampleRewardUI");
        player.Command("setHeroLevel", "level", 11); // the tower has opened a level before
        // Read after the level has risen and before the record is set to 0: the window that comes
        // late must still show what the player had at that moment.
        int stamina = player.Record.GetInt("stamina");
        player.Game.Run(1);
        player.Record.SetInt("stamina", 0); // spent before it is told
        UIMgr.instance.CloseUI("SampleRewardUI");
        player.Game.Run(1);
        // Both windows are due by now. The level comes first and alone, and the new feature
        // follows when that window has been closed.
        Assert.Equal((true, false), (UIMgr.instance.IsUIActive("LevelUpUI"), UIMgr.instance.IsUIActive("NewFunctionUI")));
        Assert.Equal($"{stamina}", player.Game.TextOf("LevelUpUI", "Stamina/curValue"));
        UIMgr.instance.CloseUI("LevelUpUI");
        player.Game.WaitFor("NewFunctionUI");
        Assert.Equal("Chair Tower", player.Game.TextOf("NewFunctionUI", "Name"));
    }

    [Fact]
    public void A_lesson_passes_over_what_it_does_not_know_jumps_and_ends_after_the_step_in_which_it_was_cancelled()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        GuideManager guide = GuideManager.instance;
        guide.isMuted = false;
        Teach(
            JsonTree.Create("command", "Wait"), // commands are spelt exactly
            JsonTree.Create("command", "check_and_goto", "goto_condition", "is_auto_battle", "goto_id", "9008"),
            JsonTree.Create("command", "wait", "second", 3f),
            JsonTree.Create("command", "never reached"));
        // The two callbacks add different amounts, so the sum tells who was called: 1 means the
        // first lesson ended once, while 10 or 11 would show that the second start was accepted,
        // too.
        int over = 0;

        guide.StartGuide("test", new JsonTree(), () => over++);
        game.Run(1);
        guide.CancelGuide();
        guide.StartGuide("test", new JsonTree(), () => over += 10);
        game.Run(1);
        // Two seconds have passed, and the wait of three still runs. A cancelled lesson stays in
        // CANCEL until its current step is over, and takes no new lesson meanwhile. Two seconds
        // later the wait has ended, the callback has run and the last row was left out.
        Assert.Equal((GuideManager.STATE.CANCEL, 0), (guide.state, over));
        game.Run(2);
        Assert.Equal((GuideManager.STATE.IDLE, 1), (guide.state, over));
        game.ExpectErrors("unknown guide command:Wait");
    }

    [Fact]
    public void A_lesson_in_a_battle_waits_for_the_enemy_shows_him_and_holds_the_fight_while_somebody_speaks()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        game.EnterLevel("1101");
        BattleState battle = game.Root.currentBattleState!;
        SceneObject enemy = battle.bPlayerFormation!.First();
        string id = enemy.GetPropController()!.GetString("id");
        // The enemy's attack is switched off before the camera moves to him and on again after his
        // words. The last row waits for the death of his team, so the lesson can only end after
        // the fight has really been fought; hence the 120 seconds below.
        Teach(
            JsonTree.Create("command", "wait_for_see_monster", "hero_id", id),
            JsonTree.Create("command", "set_team_attack", "camp", "2", "is_attack", false),
            JsonTree.Create("command", "wait_pan_cam_to_hero", "hero_id", id, "camp", "2"),
            JsonTree.Create("command", "closeup_cam_to_hero", "hero_id", id, "camp", "2"),
            JsonTree.Create("command", "guide_ui_hero_dialog", "hero_id", id, "words", "s_ok"),
            JsonTree.Create("command", "move_cam_to_formation"),
            JsonTree.Create("command", "set_team_attack", "camp", "2", "is_attack", true),
            JsonTree.Create("command", "wait_for_team_die", "camp", "2"));
        bool isOver = false;
        GuideManager.instance.isMuted = false;
        GuideManager.instance.StartGuide("test", new JsonTree(), () => isOver = true);

        game.WaitFor("HeroDialogUI");
        Assert.True(game.Widget("HeroDialogUI", "EnemyHero").ActiveSelf);
        Assert.True(battle.IsPause());
        game.ClickBeside("HeroDialogUI");
        game.Until(() => isOver, seconds: 120, what: "the end of the lesson");
        Assert.True(battle.bPlayerFormation!.IsAllDead());
    }

    [Fact]
    public void A_lesson_and_the_player_s_own_pause_do_not_let_go_of_what_the_other_holds()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        game.EnterLevel("1101");
        BattleState battle = game.Root.currentBattleState!;
        game.Until(() => battle.battleState == BATTLE_STATE.START, what: "the fight");
        // The resume_battle row is the trap: it comes while the player's own pause is open, and
        // must not let go of that pause.
        Teach(JsonTree.Create("command", "wait", "second", 1f), JsonTree.Create("command", "resume_battle"), JsonTree.Create("command", "guide_ui_say", "words", "s_ok"));
        GuideManager.instance.isMuted = false;
        GuideManager.instance.StartGuide("test", new JsonTree(), null);
        UIBattlePause.Show();
        // Three seconds are more than the one that the lesson waits, yet the battle still stands
        // and the words have not come. They appear once the player goes on.
        game.Run(3);
        Assert.Equal((true, false), (battle.IsPause(), UIMgr.instance.IsUIActive("GuideDialogUI")));
        game.Click("BattlePauseUI", "ContinueBtn");

        game.WaitFor("GuideDialogUI");
        // Losing the focus brings the pause window up again, now while the words hold the battle.
        // Its button gives back only the player's hold, so the battle runs again when the words
        // are closed, too.
        game.World.TellFocus(false);
        game.Click("BattlePauseUI", "ContinueBtn");
        game.Run(1.5f);
        Assert.True(battle.IsPause());
        game.Click("GuideDialogUI", "SayArea");
        game.Run(0.5f);
        Assert.False(battle.IsPause());
    }

    [Fact]
    public void Enter_presses_what_the_hand_points_at_in_a_fight_that_waits_for_it()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        game.EnterLevel("1101");
        BattleState battle = game.Root.currentBattleState!;
        // A guide_ui_click row holds the battle from the moment the hand is shown until its widget
        // has been pressed. Here Enter does the pressing.
        Teach(JsonTree.Create("command", "guide_ui_click", "ui", "CombatUI", "widget_path", "SkillBtnList.100", "words", "s_ok"));
        GuideManager.instance.isMuted = false;
        GuideManager.instance.StartGuide("test", new JsonTree(), null);
        game.WaitFor("GuideClickUI");
        Assert.True(battle.IsPause());

        game.Press(Key.Enter);
        game.Run(1);
        Assert.Equal((false, false), (UIMgr.instance.IsUIActive("GuideClickUI"), battle.IsPause()));
    }

    [Fact]
    public void Whoever_wins_before_a_lesson_about_the_fight_has_begun_is_not_told_to_press_a_face()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        game.EnterLevel("1101");
        BattleState battle = game.Root.currentBattleState!;
        Teach(JsonTree.Create("command", "wait", "second", 1f), JsonTree.Create("command", "guide_ui_click", "ui", "CombatUI", "widget_path", "SkillBtnList.100", "words", "s_ok"));
        GuideManager.instance.isMuted = false;
        GuideManager.instance.StartGuide("test", new JsonTree(), null);
        // The fight ends during the first second's wait, so the click row begins when there is no
        // fight left to point at. The lesson must then end by itself, and a hand for another
        // screen would be allowed.
        battle.OnBattleOver(battle.GetBPlayer, battle.GetAPlayer);
        game.Run(2);
        Assert.Equal((GuideManager.STATE.IDLE, false), (GuideManager.instance.state, UIGuideClick.Shown?.GetString("ui") == "CombatUI"));
    }

    [Fact]
    public void The_hand_on_a_lesson_s_words_leads_on_and_a_click_before_anybody_could_read_them_does_not()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        GuideManager guide = GuideManager.instance;
        guide.isMuted = false;
        Teach(JsonTree.Create("command", "guide_ui_say", "words", "s_ok"), JsonTree.Create("command", "wait", "second", 5f));
        guide.StartGuide("test", new JsonTree(), null);
        game.Until(static () => PlayerHand.IsReady("GuideDialogUI"), what: "the words");
        // Clicks in the very moment in which the words are ready. That is too early to count, so
        // the window must still be there half a second later.
        UiInput.Current!.Click(game.Widget("GuideDialogUI", "GoOn"));
        game.Run(0.5f);
        Assert.True(UIMgr.instance.IsUIActive("GuideDialogUI"));

        GuideHand.instance.ShowNextClick("GuideDialogUI");
        game.Click("GuideClickUI", "Btn");
        game.Run(0.5f);
        // The wait of five seconds that follows the words is running now. IN_GUIDE therefore shows
        // that the hand's click led to the next row and did not end the lesson.
        Assert.Equal((false, GuideManager.STATE.IN_GUIDE), (UIMgr.instance.IsUIActive("GuideDialogUI"), guide.state));
    }

    [Fact]
    public void A_lesson_does_not_wait_for_a_hand_in_whose_place_another_has_come()
    {
        using PlayingClient player = new PlayingClient();
        player.Game.EnterLevel("1101");
        Teach(JsonTree.Create("command", "guide_ui_click", "ui", "CombatUI", "widget_path", "SkillBtnList.100", "words", "s_ok"));
        GuideManager.instance.isMuted = false;
        GuideManager.instance.StartGuide("test", new JsonTree(), null);
        player.Game.WaitFor("GuideClickUI");
        // The second hand takes the place of the lesson's own, whose press can't come any more.
        // The lesson has to give up its row, end and release the battle; otherwise the fight would
        // stand still for good.
        UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", "CombatUI", "widget_path", "SkillBtnList.100"), null);
        player.Game.Run(0.5f);
        Assert.Equal((GuideManager.STATE.IDLE, false), (GuideManager.instance.state, player.Game.Root.currentBattleState!.IsPause()));
    }

    /// <summary>An open question stays above all that opens by itself, but for the hand that shows the answer.</summary>
    [Fact]
    public void The_hand_lies_over_the_question_that_it_points_at()
    {
        using PlayingClient player = new PlayingClient();
        UIMgr.instance.ShowOKMessageBox("s_ok", static () => { });
        player.Game.WaitFor("MessageBox");
        UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", "MessageBox", "widget_path", "btnList.0"), null);
        player.Game.WaitFor("GuideClickUI");
        // Compared with the highest panel anywhere within the message box, not just with the box
        // itself, so no part of it can cover the hand.
        Assert.True(UIMgr.GetDepth(UIMgr.instance.FindUI("GuideClickUI")!) > UIMgr.GetPanelMaxDepth(UIMgr.instance.FindUI("MessageBox")!, null));
    }

    [Fact]
    public void The_hand_brings_a_hero_into_view_who_stands_far_down_in_the_list()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        Screens.OpenSample("HeroListUI");
        player.Game.WaitFor("HeroListUI");
        // The last hero must be virtual at first, that is without an element of his own on the
        // screen. If he were in view already, the test would say nothing about scrolling.
        XVirtualList.VirtualElement last = player.Game.Widget("HeroListUI", "MyHeroList").GetComponent<XVirtualList>()!.VES[^1];
        Assert.True(last.IsVirtual());
        UIGuideClick.ShowGuideClickUI(JsonTree.Create("ui", "HeroListUI", "widget_path", "MyHeroList." + last.userdata!.As<HeroRecord>().Id), null);
        player.Game.Click("GuideClickUI", "Btn");
        Assert.Same(last.userdata, UIMgr.instance.FindUI("HeroListUI")!.GetComponent<UIHeroList>()!.Chosen);
    }

    [Fact]
    public void The_hand_lets_go_of_a_button_whose_work_is_done()
    {
        using PlayingClient player = new PlayingClient();
        GuideManager.instance.isMuted = false;
        Screens.OpenSample("LotteryUI");
        player.Game.WaitFor("LotteryUI");
        GuideHand.instance.ShowNextClick("LotteryUI");
        player.Game.Run(0.3f);
        Assert.Equal("lottery_money.buy", UIGuideClick.Shown?.GetString("widget_path"));

        // Both values change without an event, so nobody tells the hand that its button has
        // nothing left to do. It has to look again by itself, within 0.3 seconds.
        player.Actor.GetPropController()!.SetBool("lottery.has_invited", true, fireEvent: false);
        player.Actor.GetPropController()!.SetInt("lottery.common.free_times", 0, fireEvent: false);
        player.Game.Run(0.3f);
        Assert.NotEqual("lottery_money.buy", UIGuideClick.Shown?.GetString("widget_path"));
    }

    /// <summary>
    /// Writes the lesson "test" and its rows, numbered without a gap from 9001, since each step is
    /// found by raising the number of the one before. Three rows become 9001 to 9003, and 9004 is
    /// removed so that the lesson ends there. The tables have to be unfrozen first, and each row's
    /// columns are laid out as key, value, key, value for MadeRow.
    /// </summary>
    private static void Teach(params JsonTree[] rows)
    {
        JsonTree lessons = ConfigManager.tables.Table<GuideTypeRow>(), steps = ConfigManager.tables.Table<GuideListRow>();
        (lessons.frozen, steps.frozen) = (false, false);
        lessons["test"] = MadeRow.Of<GuideTypeRow>("test", "first_id", "9001");
        steps.Remove($"{9001 + rows.Length}"); // of a longer lesson of another test
        for (int i = 0; i < rows.Length; i++) steps[$"{9001 + i}"] = MadeRow.Of<GuideListRow>($"{9001 + i}", [.. rows[i].SelectMany(static column => new[] { column.Key, column.Value })]);
    }
}
