/*
 * Tests the tower on its screens: climbing a floor, opening the box of an area, floors with three
 * teams, and the guide on the way back. BabelUI shows the floor after babel.level, so the tests
 * read or set that number and wait for the title or the ten floors before they click. Climb takes
 * a player from the city to the end of a fought battle, won or lost, and leaves the verdict to its
 * caller. Areas are ten floors each, with the box kept under the number of the top floor.
 */
namespace Dravo.Tests.Challenges;

/// <summary>The tower from its door to the box on top of an area.</summary>
[Collection("client")]
[TakesLong]
public sealed class TowerTests
{
    [Fact]
    public void A_floor_is_climbed_once_and_its_area_opens_a_box()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = playing.Game;
        // The floor to be climbed is the one above the level reached, and the item is counted
        // beforehand to check the reward as a difference.
        int floor = playing.Record.GetInt("babel.level") + 1, halos = playing.Actor.GetItemController()!.GetItemCount("5045");
        playing.Do(SampleScenes.City());
        Climb(playing);
        game.WaitFor("LevelCombatSuccessUI");
        Assert.Equal(floor, playing.Record.GetInt("babel.level"));
        Assert.Equal(halos + 5, playing.Actor.GetItemController()!.GetItemCount("5045"));
        Assert.InRange(playing.Record.GetFloat($"babel.levels.{floor}"), 1, 300);
        game.Until(() => game.Widget("LevelCombatSuccessUI", "FuncBtns").ActiveSelf, what: "the way back");
        game.Click("LevelCombatSuccessUI", "Back");

        game.WaitFor("BabelUI");
        // Whole division gives the top of the last finished area: from floor 27 it is 20, whose
        // box is entry 20 / 10 - 1 = 1 of the list.
        int top = floor / 10 * 10;
        game.Until(() => game.Widget("BabelUI", "info/title").GetComponent<Label>()!.Text.EndsWith($" {floor + 1}"), what: "the next floor");
        ScrollView areas = game.Widget("BabelUI", "panel").GetComponentInChildren<ScrollView>()!;
        // The list is pushed far beyond its end and drawn back at once, which puts it at its edge.
        // Taking the box must not make it jump from there.
        areas.Move(new Vector2(0, 999));
        areas.Restrict(instant: true);
        float place = areas.Object.LocalPosition.Y;
        game.Click("BabelUI", $"list/{top / 10 - 1}/Box");
        game.Click("TakeBabelBigBoxRewardUI", "OK");
        game.Until(() => !UIMgr.instance.IsUIActive("TakeBabelBigBoxRewardUI"), what: "the box");
        Assert.True(playing.Record.GetBool($"babel.big_rewards.{top}"));
        Assert.Equal(place, areas.Object.LocalPosition.Y);
    }

    /// <summary>Two of three battles decide, each with a team of its own and whole heroes.</summary>
    [Fact]
    public void Three_teams_fight_for_a_large_floor()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        GameDriver game = playing.Game;
        List<string> fights = [];
        // Collects each announced end of a climb, to see below that it comes once and not after
        // every battle.
        UIMgr.instance.eventService.SetEventListener("bebel_combat_over", null, e => fights.Add(e.ps!.GetString("result")), false);
        playing.Actor.GetBabelController()!.StartBattle(80);
        HashSet<int> battles = [];
        game.Until(() =>
        {
            // The condition is asked again and again while waiting, and notes each battle number
            // on the way; the set keeps repeated ones from counting.
            if (GlobalManager.instance.currentBattleState is { } battle) battles.Add(battle.BattleNo);
            return fights.Count > 0;
        }, seconds: 1200, what: "the end of the climb");
        // Two battles are enough if one side wins both, otherwise a third decides.
        Assert.InRange(battles.Count, 2, 3);
        Assert.Single(fights);
        UIBattleReport.Show("babel");
        game.WaitFor("BattleReportUI");
        // However many battles there were, the climb has a single report.
        Assert.Equal(1, game.Widget("BattleReportUI", "report_list").ChildCount);
    }

    [Fact]
    public void Whoever_climbs_for_the_first_time_finds_the_campaigns_team_ready()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        playing.Command("setHeroLevel", "level", 10);
        // The jump in level brings up these two screens, which are awaited and closed in turn so
        // that neither lies over the tower.
        foreach (string news in (string[])["LevelUpUI", "NewFunctionUI"])
        {
            game.WaitFor(news);
            UIMgr.instance.CloseUI(news);
        }
        UIBabel.Show();
        game.Until(() => game.Widget("BabelUI", "list2").ChildCount == 10, what: "the floors");
        game.Click("BabelUI", "btn");
        // No team has been chosen for the tower; that Confirm leads into the battle shows that one
        // was there.
        game.Click("BabelSelectHeroListUI", "btn_Confirm");
        game.WaitForState(GlobalManager.SN_BABEL);
    }

    /// <summary>The guide's hand knows the way through the campaign only.</summary>
    [Fact]
    public void Whoever_comes_back_from_a_floor_is_not_shown_out()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        playing.Do(SamplePlayer.SetLevel(10));
        // These two lessons are marked as learned, so they cannot step in once the guide speaks
        // again.
        foreach (string lesson in (string[])["first_battle", "new_Babel"]) playing.Record.SetBool("guide." + lesson, true);
        playing.Do(SampleScenes.City());
        UIBabel.Show();
        game.WaitFor("BabelUI");
        game.Until(() => game.Widget("BabelUI", "list2").ChildCount == 10, what: "the floors");
        game.Click("BabelUI", "btn");
        game.Click("BabelSelectHeroListUI", "btn_Confirm");
        game.WaitForState(GlobalManager.SN_BABEL);
        game.Run(10);
        // The guide may speak only from here on, with the battle running, so that it does not
        // interfere with the clicks before.
        GuideManager.instance.isMuted = false;
        BattleState battle = game.Root.currentBattleState!;
        // Ends the battle for the first player, which brings the success screen without a fight to
        // the end.
        battle.OnBattleOver(battle.GetAPlayer, battle.GetBPlayer);
        game.WaitFor("LevelCombatSuccessUI");
        game.WaitFor("GuideClickUI");
        // The hand may show the way out of the success screen once. Back at the tower it must stay
        // away, and five seconds give it time to appear if it were going to.
        game.Click("GuideClickUI", "Btn");
        game.WaitFor("BabelUI");
        game.Run(5);
        Assert.False(UIMgr.instance.IsUIActive("GuideClickUI"));
    }

    /// <summary>
    /// Floor 79 is held by one team, floors 80 and 90 by three.
    /// </summary>
    [Theory]
    [InlineData(79, 1)]
    [InlineData(80, 3)]
    [InlineData(90, 3)]
    public void Everybody_who_waits_on_a_floor_is_seen(int floor, int teams)
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        // The tower opens on the floor after the level reached, so the level is set one lower in
        // the client's record.
        playing.Record.SetObject("babel.level", floor - 1);
        UIBabel.Show();
        playing.Game.WaitFor("BabelUI");
        playing.Game.Until(() => playing.Game.Widget("BabelUI", "info/title").GetComponent<Label>()!.Text.EndsWith($" {floor}"), what: "the floor");
        Assert.Equal(teams, Enumerable.Range(0, 3).Count(group => playing.Game.Widget("BabelUI", $"info/group_{group}").ActiveSelf));
    }

    [Fact]
    public void The_top_of_an_area_gives_its_box_as_well()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = playing.Game;
        // The last finished area, counted from 0: a level of 37 gives area 2 with floor 30 on top.
        // The player must have passed floor 10, or the area would be negative.
        int area = playing.Record.GetInt("babel.level") / 10 - 1, top = (area + 1) * 10;
        Assert.False(playing.Record.GetBool($"babel.big_rewards.{top}"));
        UIBabel.Show();
        game.WaitFor("BabelUI");
        game.Click("BabelUI", $"list/{area}");
        // The box is clicked only after the title shows the area's top floor; until then list2 may
        // still hold the floors of another area.
        game.Until(() => game.TextOf("BabelUI", "info/title").EndsWith($" {top}", StringComparison.Ordinal), what: "the area's last floor");
        game.Click("BabelUI", "list2/10/top");
        game.Click("TakeBabelBigBoxRewardUI", "OK");
        game.Until(() => playing.Record.GetBool($"babel.big_rewards.{top}"), what: "the box");
        // The same place is clicked again: with the box taken, it shows what was inside instead of
        // offering it.
        game.Click("BabelUI", "list2/10/top");
        game.WaitFor("BabelBigBoxRewardUI");
    }

    /// <summary>With the best heroes, some of whom stand in other teams.</summary>
    private static void Climb(PlayingClient playing)
    {
        GameDriver game = playing.Game;
        game.Click("MainUI", "PveEntryUI");
        game.Click("PveEntryUI", "Babel/join");
        game.WaitFor("BabelUI");
        game.Until(() => game.Widget("BabelUI", "list2").ChildCount == 10, what: "the floors");
        game.Click("BabelUI", "btn");
        game.Click("BabelSelectHeroListUI", "s_hero_area/Group_0/Ajuest");
        game.WaitFor("AdjustTeamUI");
        UIAdjustTeam.SetTeam([.. playing.Actor.GetHeroController()!.OrderByDescending(HeroController.GetCombatPower).Take(6)], null);
        game.Click("AdjustTeamUI", "OK");
        // The battle is confirmed only when the controller holds all six, or it could start with
        // the team from before.
        game.Until(() => playing.Actor.GetBabelController()!.team.Count == 6, what: "the team");
        game.Click("BabelSelectHeroListUI", "btn_Confirm");
        game.Until(() => game.Root.currentState?.name == GlobalManager.SN_BABEL, what: "the battle");
        // Defeat ends the wait as well, so that a lost climb fails at the caller's next check and
        // not after 400 seconds.
        game.Until(() => UIMgr.instance.IsUIActive("LevelCombatSuccessUI") || UIMgr.instance.IsUIActive("LevelCombatFailUI"), seconds: 400, what: "the end");
    }
}
