/*
 * Plays four modes with a player who has finished them and checks what each still offers at its
 * end: the tower's last floor, a completed march, the last wave of the watch and the last level of
 * the campaign. Each test owns a PlayingClient, opens the mode from the city and waits with
 * GameDriver for each screen or state before it acts. Battles are ended by decree, not fought:
 * WinBattle needs a running battle, and GoHome then leads from the success screen back to the
 * mode.
 */
namespace Dravo.Tests.Challenges;

/// <summary>Whoever has come to the end of a mode can still do there whatever makes sense.</summary>
[Collection("client")]
[TakesLong]
public sealed class LastFloorTests
{
    [Fact]
    public void On_top_of_the_tower_one_climbs_for_the_time()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        GameDriver game = playing.Game;
        int highest = ConfigManager.misc.BabelMaxLevel;
        playing.Command("fullBabelLevel");
        playing.Do(SampleScenes.City());
        UIBabel.Show();
        game.WaitFor("BabelUI");
        // The space before the number matters: without it a last floor of 80 would also match a
        // title that ends in 180.
        game.Until(() => game.TextOf("BabelUI", "info/title").EndsWith($" {highest}", StringComparison.Ordinal), what: "the last floor");
        game.Click("BabelUI", "btn");
        game.Click("BabelSelectHeroListUI", "btn_Confirm");
        // Two wins decide the climb. BattleNo has to equal the loop's number, or the second pass
        // could end the first battle once more while it is still the current one.
        for (int battle = 1; battle <= 2; battle++)
        {
            game.Until(() => GlobalManager.instance.isBattleStart && GlobalManager.instance.currentBattleState!.BattleNo == battle, what: "a battle");
            WinBattle();
        }
        GoHome(game, "BabelUI");
        // Winning the last floor again must leave the level where it was, not raise it past
        // BabelMaxLevel.
        Assert.Equal(highest, playing.Record.GetInt("babel.level"));
    }

    [Fact]
    public void A_march_that_is_over_begins_anew_the_next_day_and_is_swept()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        GameDriver game = playing.Game;
        BloodBattleController march = playing.Actor.GetBloodBattleController()!;
        playing.Ask("blood_battle/reset", JsonTree.Create("mode", 1));
        playing.Do(SampleScenes.City());
        JsonTree team = new JsonTree();
        // The team is a tree keyed by hero uid; the empty tree under each key is enough to send
        // the hero in.
        foreach (HeroRecord hero in playing.Actor.GetHeroController()!.OrderByDescending(HeroController.GetCombatPower).Take(6)) team[hero.Uid] = new JsonTree();
        while (!march.IsAllLevelPass)
        {
            bool isMatched = false;
            // The opponent arrives through the callback, so StartBattle has to wait until
            // isMatched is set. The flag is new in each round, or the second round would start
            // without waiting.
            march.CheckInitCurrentLevel(_ => isMatched = true);
            game.Until(() => isMatched, what: "an opponent");
            march.StartBattle(team);
            game.Until(static () => GlobalManager.instance.isBattleStart, what: "a battle");
            WinBattle();
            game.WaitFor("BloodBattleSuccessBoxUI");
        }
        playing.Do(SampleScenes.City());
        playing.WakeUp();
        Roads.Open("BloodBattleUI");
        game.WaitFor("BloodBattleUI");
        game.Click("BloodBattleUI", "Reset/ResetBtn");
        game.Click("BloodBattleResetUI", "ResetNormal");
        game.ExpectBox("s_make_sure_reset_blood_battle");
        game.ClickAnswer(0);
        // Sweeping is tried only after the march stands at level 1 again, so that passing all
        // levels below is owed to the sweep and not to the battles above.
        game.Until(() => march.Cur_Level == 1, what: "the new march");
        game.Run(1);
        game.Click("BloodBattleUI", "Sweeps/SweepsBtn");
        game.WaitFor("SweepsLevelRewardUI");
        Assert.True(march.IsAllLevelPass);
    }

    [Fact]
    public void After_the_last_guests_the_next_watch_begins_a_little_earlier()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        GameDriver game = playing.Game;
        playing.Do(SampleScenes.City());
        // A start wave of 59 makes wave 60 the first to be watched, just as the 45 kept at the end
        // leads to wave 46 after Retry.
        playing.Command("setEndlessStartWave", "level", 59);
        playing.Actor.GetEndlessController()!.EnterLevel(1);
        game.Until(static () => GlobalManager.instance.currentBattleState?.bPlayerFormation?.Heros.Count > 0, seconds: 100, what: "the last guests");
        game.Run(1);
        // The loop runs over a copy, because a death that takes a guest out of Heros would break
        // an enumeration of the list itself.
        foreach (SceneObject guest in GlobalManager.instance.currentBattleState!.bPlayerFormation!.Heros.ToArray()) guest.GetBehaviorController()!.__goDeath();
        game.WaitFor("EndlessEndUI");
        // The next start lies 15 waves before the last one reached: 60 - 15 = 45.
        Assert.Equal((60, 45), (playing.Record.GetInt("endless.wave_max"), playing.Record.GetInt("endless.start_wave")));
        game.Until(() => game.Widget("EndlessEndUI", "FuncBtns").ActiveSelf, what: "the buttons");
        game.Click("EndlessEndUI", "Retry");
        game.Until(static () => GlobalManager.instance is { isBattleStart: true, currentBattleState: EndlessBattleState { Wave: 46 } }, what: "the next watch");
    }

    [Fact]
    public void Behind_the_last_level_of_the_campaign_the_map_stays()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        GameDriver game = playing.Game;
        playing.Do(SampleScenes.City());
        playing.Actor.GetMainlineController()!.ShowLevelUI("", true);
        game.Click("LevelInfoUI", "Combat");
        game.Until(static () => GlobalManager.instance.isBattleStart, what: "the battle");
        WinBattle();
        GoHome(game, "LevelMapUI");
        UIMgr.instance.CloseUI("LevelInfoUI");
        game.Click("LevelMapUI", "NextBtn");
        // NextBtn has no further map to turn to, so a message is the whole answer.
        game.WaitFor("AutoHiddenMessageUI");
    }

    /// <summary>
    /// Ends the current battle for the first player. Callers wait for isBattleStart first, since
    /// currentBattleState must not be null here.
    /// </summary>
    private static void WinBattle()
    {
        BattleState battle = GlobalManager.instance.currentBattleState!;
        battle.MarkGameOver(battle.GetAPlayer, battle.GetBPlayer);
    }

    /// <summary>
    /// The success screen is there before its buttons are, so Back is clicked only once FuncBtns is
    /// active; screen names where Back leads.
    /// </summary>
    private static void GoHome(GameDriver game, string screen)
    {
        game.WaitFor("LevelCombatSuccessUI");
        game.Until(() => game.Widget("LevelCombatSuccessUI", "FuncBtns").ActiveSelf, what: "the way back");
        game.Click("LevelCombatSuccessUI", "Back");
        game.WaitFor(screen);
    }
}
