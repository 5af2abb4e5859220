/*
 * Tests the march at three depths: through the screens and a fought battle, through requests that
 * are checked in the player's record, and through the price formula alone. Tests that play start
 * with blood_battle/reset, so that levels count from 1. What a battle leaves behind is kept under
 * blood_battle in the record: the current level, the match of each level and the state of each
 * hero, which the next battle and the next line-up read. The last test puts a faulty line between
 * client and server to see that a win is counted once.
 */
using Dravo.Server;

namespace Dravo.Tests.Challenges;

/// <summary>The march: wounds that come along, a box at the end of a battle, and a new beginning.</summary>
[Collection("client")]
[TakesLong]
public sealed class MarchTests
{
    [Fact]
    public void A_battle_of_the_march_leaves_wounds_that_the_next_one_begins_with()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = playing.Game;
        playing.Ask("blood_battle/reset", JsonTree.Create("mode", 1));
        playing.Do(SampleScenes.City());
        Roads.Open("BloodBattleUI");
        game.WaitFor("BloodBattleUI");
        game.Until(() => game.Widget("BloodBattleUI", "LevelList").ChildCount == 15, what: "the levels");
        // Taken before the battle, so that the win can be checked as a difference, whatever the
        // sample player owns already.
        int yawns = playing.Record.GetInt("b_score");
        game.Click("BloodBattleUI", "LevelList/0");
        game.Click("BloodBattleHeroListUI", "GoNext");
        game.WaitFor("AdjustTeamUI");
        // The six strongest are set straight into the screen instead of being picked by hand; the
        // battle is really fought and has to be won.
        UIAdjustTeam.SetTeam([.. playing.Actor.GetHeroController()!.OrderByDescending(HeroController.GetCombatPower).Take(6)], null);
        game.Click("AdjustTeamUI", "GoNext");
        game.Until(() => UIMgr.instance.IsUIActive("BloodBattleSuccessBoxUI"), seconds: 300, what: "the win");
        // The box shows up later than the screen that holds it, and a click before that would find
        // nothing to open.
        game.Until(() => game.Widget("BloodBattleSuccessBoxUI", "Box").ActiveSelf, what: "the box");
        game.Click("BloodBattleSuccessBoxUI", "Box");
        game.WaitFor("BloodBattleSuccessUI");
        Assert.Equal(yawns + 12, playing.Record.GetInt("b_score"));
        Assert.Equal(2, playing.Record.GetInt("blood_battle.current_challenge_level"));
        JsonTree states = playing.Record.GetSubJsonTree("blood_battle.hero_state")!;
        // Each of the six who fought has a state, hurt or not.
        Assert.Equal(6, states.Count);
        Assert.Contains(states.Values.OfType<JsonTree>(), static state => state.GetString("S") == "H");
        game.Click("BloodBattleSuccessUI", "GoNext");
        game.WaitFor("BloodBattleUI");

        // The next battle takes them up where they are.
        BloodBattleController march = playing.Actor.GetBloodBattleController()!;
        // The dotted path reaches into the tree of one hero: uid, then S. A hero marked H can
        // still fight and carries his remaining health in hp.
        string hurt = states.Keys.First(uid => states.GetString(uid + ".S") == "H");
        int health = states.GetInt(hurt + ".hp");
        bool isMatched = false;
        march.CheckInitCurrentLevel(_ => isMatched = true);
        game.Until(() => isMatched, what: "an opponent");
        // The hurt hero goes alone, so he is sure to be on the field when he is looked up by uid.
        march.StartBattle(JsonTree.Create(hurt, new JsonTree()));
        game.Until(() => GlobalManager.instance.isBattleStart, what: "the next battle");
        // Health is read as soon as the battle has started; any longer wait would let blows change
        // the number.
        Assert.Equal(health, GlobalManager.instance.currentBattleState!.GetHeroByUID(hurt)!.GetCombatController()!.GetHP());
    }

    [Fact]
    public void Whoever_has_fainted_does_not_stand_in_the_next_line_up()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        playing.Ask("blood_battle/reset", JsonTree.Create("mode", 1));
        string[] team = [.. playing.Actor.GetHeroController()!.Take(3).Select(static hero => hero.GetString("uid"))];
        playing.Record.SetObject("mode_form.blood.0.heroes", JsonTree.Create(team[0], new JsonTree(), team[1], new JsonTree(), team[2], new JsonTree()));
        // Three cases in one team: the first hero is marked D, the second H with a tenth of his
        // health, and the third has no state at all.
        playing.Record.SetObject("blood_battle.hero_state", JsonTree.Create(team[0], JsonTree.Create("S", "D"), team[1], JsonTree.Create("S", "H", "hp_percent", 0.1f)));
        // Only the first is left out. Both sides are sorted because the order of the keys is of no
        // concern here.
        Assert.Equal(team[1..].Order(), playing.Actor.GetBloodBattleController()!.team.Keys.Order());
    }

    /// <summary>Every second battle brings a keepsake, swept or fought.</summary>
    [Fact]
    public void Where_the_player_has_been_he_sweeps()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        ItemController items = playing.Actor.GetItemController()!;
        // Which of the four keepsakes comes is left open, so their counts are added up and only
        // the total is compared.
        int Keepsakes() => new[] { "5031", "5032", "5033", "5034" }.Sum(items.GetItemCount);
        playing.Ask("blood_battle/reset", JsonTree.Create("mode", 1));
        int before = Keepsakes();
        playing.Ask("blood_battle/sweepsAll");
        // The sweep goes from level 1 to level 5, which is four battles; with a keepsake in every
        // second one that makes two.
        Assert.Equal((5, before + 2), (playing.Record.GetInt("blood_battle.current_challenge_level"), Keepsakes()));
        // Whoever stood there has a name and a face, though nobody has fought.
        Assert.Equal(4, Enumerable.Range(1, 4).Select(level => playing.Record.GetString($"blood_battle.levels.{level}.match.name")).Where(static name => name.Length > 0).Distinct().Count());
    }

    /// <summary>He came so far when the server had more neighbours.</summary>
    [Fact]
    public async Task Whoever_sweeps_needs_nobody_in_his_way()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 3 });
        using ServerClient player = await ServerClient.InWorld(server);
        // The values go straight into the stored player, outside of any request, because eight
        // levels could not have been reached by playing with only three neighbours about.
        await server.World.Transactions.RunOutside(call =>
        {
            foreach ((string name, int value) in new[] { ("level", 60), ("vip_level", 15), ("diamond", 10_000), ("blood_battle.top_level", 8) }) call.Other(player.Uid).Set(name, value);
        });
        // One reward for each of the eight levels swept, and the march stands on the one after
        // them, 8 + 1 = 9.
        Assert.Equal(8, (await player.Do("blood_battle/sweepsAll")).GetSubJsonTree("rewards")!.Count);
        Assert.Equal(9, player.Record.GetInt("blood_battle.current_challenge_level"));
        await player.Do("blood_battle/checkAndMatchCurrentLevelArmy"); // and he can march on
    }

    [Theory]
    [InlineData(3, 40, 36, 5, 10, 421)]
    [InlineData(1, 20, 36, 5, 10, 198)]
    public void Money_grows_with_the_battle_and_the_player(int battle, int level, float f1, float f2, float f3, int expected)
    {
        using GameDriver game = new GameDriver();
        game.Step();
        FormulaValues formula = ConfigManager.tables.Formula;
        // The factors are compared first, so that a changed table shows here and is not taken for
        // an error in the calculation.
        Assert.Equal((f1, f2, f3), (formula.BloodMoneyFactor1, formula.BloodMoneyFactor2, formula.BloodMoneyFactor3));
        Assert.Equal(expected, Prices.MarchMoney(ConfigManager.tables, battle, level));
    }

    /// <summary>
    /// The win's request is spoiled twice, and the client has to repeat it until the server's
    /// answer gets through.
    /// </summary>
    [Fact]
    public void A_win_that_the_line_swallows_is_told_again_and_counts_once()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = playing.Game;
        playing.Ask("blood_battle/reset", JsonTree.Create("mode", 1));
        using FaultyServer line = new FaultyServer(playing.Server.Url) { Aim = "blood_battle/leave" };
        // The client turns to the faulty line only after the reset has gone the straight way. Aim
        // confines the faults to blood_battle/leave, so matching and entering are not disturbed.
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        // The first attempt reaches the server but its reply is lost, the second is lost on the
        // way there, and the third gets through. The server therefore hears of the same win twice.
        line.Spoil(Fault.LostReply, Fault.LostRequest);
        int yawns = playing.Record.GetInt("b_score");
        JsonTree team = new JsonTree();
        foreach (JsonTree hero in playing.Actor.GetHeroController()!.OrderByDescending(HeroController.GetCombatPower).Take(6)) team[hero.GetString("uid")] = new JsonTree();
        BloodBattleController march = playing.Actor.GetBloodBattleController()!;
        // The battle is started from within the callback, as there is no opponent before it.
        march.CheckInitCurrentLevel(_ => march.StartBattle(team));
        game.Until(static () => UIMgr.instance.IsUIActive("MessageBox"), seconds: 300, what: "the end of the battle");
        // One round for each fault: the box asks, the first answer tries again, and half a second
        // passes before the next box is looked for.
        for (int tries = 0; tries < 2; tries++)
        {
            game.ExpectBox("s_network_exception_try_again");
            game.ClickAnswer(0);
            game.Run(0.5f);
        }
        game.WaitFor("BloodBattleSuccessBoxUI");
        // Counted twice, the win would have brought 24 and level 3 instead of 12 and level 2.
        Assert.Equal((yawns + 12, 2), (playing.Record.GetInt("b_score"), march.Cur_Level));
        game.ClickBeside("BloodBattleSuccessBoxUI");
        game.WaitFor("BloodBattleSuccessUI");
    }
}
