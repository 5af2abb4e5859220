/*
 * Enters battles with a real client and works the battle screen by clicks, then compares the
 * screen with the state of the battle. StartBattle enters a mainline level, and LeaveBattle goes
 * out through the pause dialog and waits for the city, so that another battle can follow. Where a
 * test needs a certain death it calls OnDeath on the fighter instead of waiting for the fight.
 * Battle, Team and Buttons are read anew at each use and so follow the current battle.
 */
namespace Dravo.Tests.Modes;

/// <summary>What the player can do during a battle, by real clicks.</summary>
[Collection("client")]
public sealed class CombatScreenTests : IDisposable
{
    private const string First = "1101";
    /// <summary>
    /// The tests that enter this later level first open the mainline by a command.
    /// </summary>
    private const string Boss = "1108";
    private const string Screen = "CombatUI";

    private readonly PlayingClient _playing = new();

    private GameDriver Game => _playing.Game;

    /// <summary>
    /// Throws off nothing by itself: between battles it is null, and the first use of a member
    /// fails.
    /// </summary>
    private static BattleState Battle => GlobalManager.instance.currentBattleState!;

    private static FormationController Team => Battle.aPlayerFormation;

    public void Dispose() => _playing.Dispose();

    [Fact]
    public void By_hand_a_rage_skill_waits_for_the_tap()
    {
        _playing.Command("activateAllMainline");
        _playing.Command("setHeroLevel", "level", 12);
        StartBattle(Boss);
        // Turns the automatic use off, since otherwise a full ring would be spent before anybody
        // taps.
        Game.Click(Screen, "AutoBtn");
        Assert.False(Battle.IsTeamAutoUseActiveSkill);
        // Filled inside the condition below, which is asked again until some button is ready.
        XActiveSkillButton ready = null!;
        Game.Until(() => (ready = Buttons.FirstOrDefault(static b => b.IsReady)!) is not null, what: "a full ring");
        // A further second with a full ring shows that nobody uses the skill unasked.
        Game.Run(1);
        Assert.Equal(1000, ready.GetHeroObj()!.GetCombatController()!.GetRage());

        Game.Click(Screen, $"SkillBtnList/{ready.Object.Name}");
        Assert.True(ready.GetHeroObj()!.GetCombatController()!.GetRage() < 1000);
        Assert.False(ready.IsReady);

        Game.Click(Screen, "AutoBtn");
        Assert.True(Battle.IsTeamAutoUseActiveSkill);
    }

    [Fact]
    public void The_battle_takes_the_chosen_speed_and_keeps_it_for_the_next()
    {
        StartBattle();
        Game.Click(Screen, "TimeScale");
        Assert.Equal(1.5f, Game.World.Clock.TimeScale);
        Assert.Equal("x 1.5", Game.TextOf(Screen, "time_speed"));
        LeaveBattle();
        // The higher speed belongs to the battle; the city runs at normal speed again.
        Assert.Equal(1, Game.World.Clock.TimeScale);

        StartBattle();
        // Nothing was clicked in this battle, so the speed comes from the choice made in the last
        // one. The next click leads back to 1.
        Assert.Equal(1.5f, Game.World.Clock.TimeScale);
        Game.Click(Screen, "TimeScale");
        Assert.Equal(1, Game.World.Clock.TimeScale);
    }

    [Fact]
    public void At_a_higher_speed_the_clock_tells_every_second_too()
    {
        StartBattle();
        Game.Click(Screen, "TimeScale");
        List<int> seconds = [];
        // Four seconds of frames at speed 1.5 are about six seconds of battle.
        for (int frame = 0; frame < 4 / GameDriver.Frame; frame++)
        {
            Game.Step();
            int now = (int)TimeSpan.ParseExact(Game.TextOf(Screen, "MaxTime"), @"mm\:ss", System.Globalization.CultureInfo.InvariantCulture).TotalSeconds;
            // The text is read each frame but noted just when it changes.
            if (seconds.Count == 0 || seconds[^1] != now) seconds.Add(now);
        }
        // Six seconds show five to seven different numbers, depending on where in a second the
        // reading begins and ends.
        Assert.InRange(seconds.Count, 5, 7);
        // The numbers must fall by exactly one, as in 80, 79, 78; a skipped second would break the
        // row.
        Assert.Equal(Enumerable.Range(0, seconds.Count).Select(i => seconds[0] - i), seconds);
    }

    [Fact]
    public void A_paused_battle_stands_still_and_who_leaves_it_wins_nothing()
    {
        StartBattle();
        Game.Click(Screen, "PauseBtn");
        Game.WaitFor("BattlePauseUI");
        float before = Battle.useBattleTimeF;
        Game.Run(3);
        // Exactly equal, since not even one frame may count while the dialog is open.
        Assert.Equal(before, Battle.useBattleTimeF);
        bool hadSound = SettingMgr.sound_on;
        Game.Click("BattlePauseUI", "SettingSounds");
        Assert.NotEqual(hadSound, SettingMgr.sound_on);

        Game.Click("BattlePauseUI", "ContinueBtn");
        Game.Run(1);
        Assert.True(Battle.useBattleTimeF > before);

        LeaveBattle();
        Assert.Equal(0, _playing.Record.GetInt($"mainline.areas.1.dungeons.11.levels.{First}.pass_count"));
        // A battle that was left must not bar the way into the same level.
        StartBattle();
    }

    /// <summary>What can wait waits; in a fight against others nobody is asked to give up.</summary>
    [Theory]
    [InlineData("mainline", true)]
    [InlineData("arena", false)]
    public void A_glance_at_another_window_holds_only_what_can_wait(string mode, bool waits)
    {
        if (mode == "mainline") StartBattle();
        else Game.Root.StartBattle(mode, JsonTree.Create("level", 1));
        // The focus may go only once the fight has begun, or there would be nothing to hold.
        Game.Until(static () => GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START }, what: "the battle");
        Game.World.TellFocus(false);
        Game.Run(0.5f);
        // The mainline opens its pause dialog; the arena opens neither that nor a question.
        Assert.Equal((waits, false), (UIMgr.instance.IsUIActive("BattlePauseUI"), UIMgr.instance.IsUIActive("MessageBox")));
    }

    [Fact]
    public void Nobody_is_asked_whether_to_leave_a_fight_that_is_over()
    {
        BattleParameters fight = HeadlessBattle.Between(HeadlessBattle.Side("a", 30, "100", "110"), HeadlessBattle.Side("b", 30, "101", "111"));
        fight.SceneName = "jingjichang";
        Game.Root.StartBattle("arena", fight);
        Game.Until(static () => GlobalManager.instance.isBattleStart, what: "the battle");
        // In this mode the same call asks a question in a message box instead of showing the pause
        // dialog.
        UIBattlePause.Show();
        Game.WaitFor("MessageBox");
        Game.Run(1);
        // The question must not stop the fight, which goes on behind it.
        Assert.True(UIMgr.instance.IsUIActive("MessageBox") && GlobalManager.instance.isBattleStart);
        Game.Until(static () => GlobalManager.instance.isBattleEnd, seconds: 100, what: "the end");
        Game.Run(0.5f);
        // Nobody has answered; the end of the battle itself has to take the question away.
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
    }

    /// <summary>The dialog may go by other roads than its buttons, and the battle may end while somebody still thinks.</summary>
    [Fact]
    public void A_closed_dialog_holds_nothing_and_a_late_answer_leaves_nothing()
    {
        StartBattle();
        Game.Click(Screen, "PauseBtn");
        Game.WaitFor("BattlePauseUI");
        // Closes the dialog without its continue button, so the pause must be lifted by the
        // closing and not by the button.
        UIMgr.instance.CloseUI("BattlePauseUI");
        Game.Run(0.5f);
        Assert.False(Battle.IsPause());

        Game.Until(static () => GlobalManager.instance.isBattleEnd, seconds: 100, what: "the end");
        // Both calls come after the end, as from a slow player. They must neither hide the win nor
        // lead out of the mainline.
        UIBattlePause.Show();
        UIBattlePause.OnExit();
        Game.WaitFor("LevelCombatSuccessUI");
        Assert.Equal(GlobalManager.SN_MAINLINE, Game.Root.currentState!.name);
    }

    [Fact]
    public void Once_more_fights_the_same_level_again()
    {
        StartBattle();
        Game.Until(static () => UIMgr.instance.IsUIActive("LevelCombatSuccessUI"), seconds: 100, what: "the win");
        // The buttons appear later than the window, so a click has to wait for them.
        Game.Until(() => Game.Widget("LevelCombatSuccessUI", "FuncBtns").ActiveSelf, what: "the ways on");
        Game.Click("LevelCombatSuccessUI", "Retry");
        Game.Until(static () => GlobalManager.instance.isBattleStart, what: "the second battle");
        Game.WaitFor(Screen);
        Assert.False(UIMgr.instance.IsUIActive("LevelCombatSuccessUI"));
        Assert.Equal(First, Battle.LevelID);
        Assert.Equal(Team.Count, Buttons.Count);
        // The buttons must belong to the fighters of the new battle and not to those of the last
        // one.
        Assert.All(Buttons, static button => Assert.False(button.GetHeroObj().IsNullOrDead()));
    }

    [Fact]
    public void The_screen_follows_the_fight()
    {
        StartBattle();
        Assert.Equal(Team.Count, Buttons.Count);
        // The screen keeps places for more enemies than there are, so just the active ones are
        // counted.
        Assert.Equal(Battle.bPlayerFormation!.Count, Game.Widget(Screen, "defense").Children.Count(static o => o.ActiveSelf));
        Game.Until(() => Battle.bPlayerFormation!.GetHp() < Battle.bPlayerFormation.GetMaxHp() / 2, what: "half the enemies' health");
        // Without the cast the division of whole numbers would give 0.
        float share = (float)Battle.bPlayerFormation.GetHp() / Battle.bPlayerFormation.GetMaxHp();
        // Compared to two decimals, as the bar holds a rounded share.
        Assert.Equal(share, Game.Widget(Screen, "BHpBar").GetComponentInChildren<Slider>()!.Value, 2);
    }

    [Fact]
    public void Whoever_gets_up_again_has_his_colours_back()
    {
        _playing.Command("activateAllMainline");
        StartBattle(Boss);
        SceneObject hero = Team.First();
        // The button is found by its fighter, so the face is surely that of the hero who falls
        // below.
        XTextureWithMask face = Buttons.Find(button => button.GetHeroObj() == hero)!.Object.GetComponentInChildren<XViewBox>()!.icon!.GetComponent<XTextureWithMask>()!;
        hero.GetBehaviorController()!.OnDeath(null);
        Assert.True(face.IsGrey);
        // Goes straight into the state of rising again, with no skill or healer needed.
        hero.GetBehaviorController()!.GotoState("Reborn", JsonTree.Create("base_value_added", 0.5f));
        Assert.False(face.IsGrey);
    }

    [Fact]
    public void The_book_of_effects_outlives_a_fighter_and_not_the_fight()
    {
        _playing.Command("activateAllMainline");
        StartBattle(Boss);
        Game.Click(Screen, "buffBook");
        Game.WaitFor("BuffBookUI");
        SceneObject fallen = Team.First();
        fallen.GetBehaviorController()!.OnDeath(null);
        // Dying is not enough: the entry in the open book must outlast the object of its fighter.
        Game.Until(() => fallen.IsDestroyed, what: "the grave");
        Game.Click("BuffBookUI", "list/0");
        Assert.True(UIMgr.instance.IsUIActive("BuffBookUI"));
        // The copy keeps the loop whole even if a death takes a fighter out of the formation.
        foreach (SceneObject enemy in Battle.bPlayerFormation!.ToArray()) enemy.GetBehaviorController()!.OnDeath(null);
        Game.Until(static () => GlobalManager.instance.isBattleEnd, what: "the last blow");
        Game.Until(static () => !UIMgr.instance.IsUIActive("BuffBookUI"), seconds: 1, what: "the closed book");
        UIBuffBook.Show(); // its button is still there while the screen fades
        Game.Run(1);
        Assert.False(UIMgr.instance.IsUIActive("BuffBookUI"));
    }

    [Fact]
    public void The_book_of_effects_closes_also_when_it_was_opened_with_the_last_blow()
    {
        StartBattle();
        Game.Click(Screen, "buffBook");
        // Follows the click with no wait for the window, so the book may still be opening when the
        // battle ends.
        foreach (SceneObject enemy in Battle.bPlayerFormation!.ToArray()) enemy.GetBehaviorController()!.OnDeath(null);
        Game.Until(static () => GlobalManager.instance.isBattleEnd, what: "the last blow");
        Game.Run(1);
        Assert.False(UIMgr.instance.IsUIActive("BuffBookUI"));
    }

    /// <summary>The last blow often falls in a great skill, which holds all but one and darkens the field.</summary>
    [Fact]
    public void After_a_last_blow_in_a_great_skill_everybody_cheers_in_the_light()
    {
        _playing.Command("activateAllMainline");
        _playing.Command("setHeroLevel", "level", 12);
        StartBattle(Boss);
        // The enemies have to fall while the field is frozen and dark, so the test waits for just
        // that moment.
        Game.Until(static () => CombatFreezeManager.instance!.IsCombatFreezeState(), what: "a great skill");
        foreach (SceneObject enemy in Battle.bPlayerFormation!.ToArray()) enemy.GetBehaviorController()!.OnDeath(null);
        Game.Run(0.5f);
        Assert.False(GlobalManager.root.FindSubObjectRecursive("DimmerPlane")!.ActiveSelf);
        Assert.All(Battle.GetAllHeros(), static fighter =>
        {
            var clip = fighter.GetComponentInChildren<Animation>()!.Current!;
            // The dead must play their death and the living their win. A time above 0.3 after half
            // a second shows that the clip really runs and is not held at its start.
            Assert.Equal((fighter.IsDead() ? "Death" : "Win", true), (clip.Name, clip.Enabled && clip.Time > 0.3f));
        });
    }

    [Fact]
    public void Whoever_falls_to_the_poison_of_somebody_long_gone_has_fainted()
    {
        _playing.Command("activateAllMainline");
        StartBattle(Boss);
        SceneObject[] foes = [.. Battle.bPlayerFormation!];
        foes[0].GetBehaviorController()!.OnDeath(Team.First());
        // With a killer who is there, the log names both.
        Assert.Contains(Localization.Get("s_b_kill_a", NameOf(foes[0]), NameOf(Team.First())), Game.TextOf(Screen, "log2"));
        // The first foe is the killer of the next one below, and by then his object must be gone.
        Game.Until(() => foes[0].IsDestroyed, what: "the grave");
        string name = NameOf(foes[1]);
        foes[1].GetBehaviorController()!.OnDeath(foes[0]);
        // A destroyed killer can't be named, so the log tells only that the victim has fallen.
        Assert.Contains(Localization.Get("s_dead", name), Game.TextOf(Screen, "log2"));

        static string NameOf(SceneObject fighter) => Localization.Get(fighter.GetPropController()!.GetString("name2"));
    }

    /// <summary>
    /// Places without a hero are inactive and left out, so the count can be compared with the team.
    /// </summary>
    private List<XActiveSkillButton> Buttons =>
        [.. Game.Widget(Screen, "SkillBtnList").Children.Where(static o => o.ActiveSelf).Select(static o => o.GetComponent<XActiveSkillButton>()!)];

    private void StartBattle(string level = First) => Game.EnterLevel(level);

    private void LeaveBattle()
    {
        Game.Click(Screen, "PauseBtn");
        Game.Click("BattlePauseUI", "ExitBtn");
        // The state changes before the main screen is there, so both are waited for.
        Game.WaitForState(GlobalManager.SN_CITY);
        Game.WaitFor("MainUI");
    }
}
