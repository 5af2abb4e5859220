/*
 * Plays ladder fights through the client's own windows and requests and compares the rank and the
 * tries left, as TwmController holds them, before and after. Challenge starts a battle and hands
 * back its state once it runs; Win builds on it, waits for the end and leads the client back to
 * the city, so that another fight can follow. Where a test needs a change behind the player's
 * back, it writes to the rival's record in a server transaction or moves the server's clock. The
 * client learns of such changes when it asks the server again, hence the calls of /twm/syncData
 * before the ladder is read.
 */
using Dravo.Desktop;
using Dravo.Server;

namespace Dravo.Tests.Pvp;

/// <summary>The ladder through its real screens: a place is won, lost while the player is away, and can be won back.</summary>
[Collection("client")]
[TakesLong]
public sealed class LadderTests
{
    /// <summary>
    /// The steps build on each other: the win gives the rival a place to want back, the lone
    /// defender lets him have it, his attack leaves the report that is replayed, and the last win
    /// needs him on the list again.
    /// </summary>
    [Fact]
    public void A_player_climbs_is_overtaken_watches_the_replay_and_takes_revenge()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete, FightProgram.CommandLine);
        TwmController ladder = player.Actor.GetTwmController()!;
        UITwm.Show();
        player.Game.WaitFor("TwmUI");
        int before = ladder.rank, tries = ladder.challenge_times;
        // The stored twm.rank counts from 0 and ladder.rank from 1, hence the added 1: beating an
        // opponent stored at 41 must bring the player to place 42. The first opponent has to be
        // placed better than the player, or the check for a smaller rank fails.
        JsonTree opponent = ladder.GetMatchedActorList()[0];
        (string rival, int place) = (opponent.GetString("uid"), opponent.GetInt("twm.rank") + 1);
        Win(player, rival);
        Assert.Equal(place, ladder.rank);
        Assert.True(ladder.rank < before);
        Assert.Equal(tries - 1, ladder.challenge_times);

        // He comes back for his place. To be sure that he gets it, the player defends it alone.
        JsonTree best = player.Record.GetSubJsonTree("mode_form.arena.0.heroes")!.CopyTrees();
        // The full team was copied above, before this request replaces it, so that it can line up
        // again for the revenge.
        string weakest = ladder.GetAttackTeamHeros().MinBy(HeroController.GetCombatPower)!.GetString("uid");
        player.Ask("formation/update_mode_formation", JsonTree.Create("mode", "arena", "formation",
            JsonTree.Create("0", JsonTree.Create("heroes", JsonTree.Create(weakest, new JsonTree())))));
        int high = ladder.rank;
        player.Server.Clock.Shift += TimeSpan.FromHours(10);
        // A larger rank is a worse place, so the loop ends when the place is lost. It asks the
        // server at every turn, because ladder.rank changes in the client with what the server
        // answers.
        player.Game.Until(() =>
        {
            player.Ask("/twm/syncData");
            return ladder.rank > high;
        }, seconds: 60, what: "the rival's revenge");

        JsonTree? reports = null;
        Dravo.Client.Server.Ask("/battleReportMgr/req_getModeReportSummaryList", JsonTree.Create("mode", "arena"), reply => reports = reply);
        player.Game.Until(() => reports is not null);
        // The player has attacked this rival too, so the report is chosen by its attacker:
        // a_player is the rival only where he came for his place.
        JsonTree lost = reports!.GetSubJsonTreeList("reports").Find(report => report.GetString("a_player.uid") == rival)!;
        // The ladder asks for its best three whenever something has changed, and a touch at that moment is lost.
        UIMgr.instance.ResetAllUI();
        UIBattleReportDetail.Show(lost.GetString("uid"));
        player.Game.WaitFor("BattleReportDetailUI");
        player.Game.Click("BattleReportDetailUI", "btn_look");
        // The player's own battle has ended as well, so END alone proves nothing; IsPlayBackState
        // tells the replay from it.
        player.Game.Until(() => GlobalManager.instance.currentBattleState is { IsPlayBackState: true, battleState: BATTLE_STATE.END }, seconds: 60, what: "the replay");

        // StartCombat is given his uid below, so he must still be among the opponents on offer.
        Assert.Contains(ladder.GetMatchedActorList(), one => one.GetString("uid") == rival);
        player.Ask("formation/update_mode_formation", JsonTree.Create("mode", "arena", "formation", JsonTree.Create("0", JsonTree.Create("heroes", best))));
        Win(player, rival);
        // The winner takes the place of the beaten. The rival holds the one that he took, so the
        // player must be back on exactly that place.
        Assert.Equal(high, ladder.rank);
    }

    /// <summary>Nobody falls before the time is up, and the opponent lines up anew meanwhile: a defeat like any other.</summary>
    [Fact]
    public async Task Time_that_runs_out_is_a_defeat_whatever_the_opponent_does_meanwhile()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        TwmController ladder = player.Actor.GetTwmController()!;
        UITwm.Show();
        player.Game.WaitFor("TwmUI");
        (int place, int tries) = (ladder.rank, ladder.challenge_times);
        string rival = ladder.GetMatchedActorList()[0].GetString("uid");
        // The battle has to be running before the rival's team is changed, for the test is about a
        // change in the midst of it.
        BattleState battle = Challenge(player, rival);
        await player.Server.World.Transactions.Run(player.Record.GetString("uid"), new RequestBody(new JsonTree()), "", call =>
            call.Other(rival).Set("mode_form.arena.0.heroes", JsonTree.Create(call.Other(rival).Keys("hero")[^1], new JsonTree())));
        // The rival's record now names a single hero, but the battle goes on with the six it began
        // with.
        Assert.Equal(6, battle.bPlayerFormation!.Count());
        // A few seconds of the battle may have passed by now, so 5 either way are allowed.
        Assert.Equal(ConfigManager.misc.ArenaMaxBattleTime, battle.remainingBattleTime, 5f);
        while (battle.battleState == BATTLE_STATE.START)
        {
            // Both sides are healed after every half second of play, so that nobody falls and the
            // clock alone can end the battle. The loop stops as soon as the state is no longer
            // START.
            foreach (SceneObject hero in battle.GetAllHeros()) hero.GetCombatController()!.FillHp(false);
            player.Game.Run(0.5f);
        }
        player.Game.WaitFor("LevelCombatFailUI");
        player.Game.Click("LevelCombatFailUI", "Back");
        player.Game.WaitForState(GlobalManager.SN_CITY);
        // The defeat costs one try and no place.
        Assert.Equal((place, tries - 1), (ladder.rank, ladder.challenge_times));
    }

    /// <summary>The best placed stands first. While the player chooses his team, two of them change places.</summary>
    [Fact]
    public void A_player_fights_whom_he_has_challenged()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        // With ranks 10 and 20, the swap below makes them 20 and 10, and the redrawn list puts the
        // second opponent where the first one stood. The battle must still be against the first,
        // whose button was pressed, so the choice has to hold on to the person and not to his
        // position.
        TwmController ladder = player.Actor.GetTwmController()!;
        UITwm.Show();
        player.Game.WaitFor("TwmUI");
        (JsonTree first, JsonTree second) = (ladder.GetMatchedActorList()[0], ladder.GetMatchedActorList()[1]);
        player.Game.Click("TwmUI", "opponent1/challenge");
        player.Game.WaitFor("AdjustTeamUI");
        (int high, int low) = (first.GetInt("twm.rank"), second.GetInt("twm.rank"));
        first.SetInt("twm.rank", low);
        second.SetInt("twm.rank", high);
        // Redraws the list beneath the team window, for changing the two ranks alone doesn't show
        // the new order.
        UIMgr.instance.OnEvent("TwmUI", "UpdateUI", null);
        player.Game.Click("AdjustTeamUI", "GoNext");
        player.Game.Until(() => GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START }, what: "the battle");
        Assert.Equal(first.GetString("name"), GlobalManager.instance.currentBattleState!.GetBPlayer!.GetPropController()!.GetString("name"));
    }

    /// <summary>
    /// Cuts the rival's team down to one hero and expects the list to follow in both the power and
    /// the faces shown. Then it does the same to the player's own team and expects the opponents on
    /// offer to stay about as strong.
    /// </summary>
    [Fact]
    public async Task An_opponent_stands_on_the_list_as_strong_as_the_fight_finds_him()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        TwmController ladder = player.Actor.GetTwmController()!;
        player.Ask("/twm/syncData");
        (string rival, int power) = (ladder.GetMatchedActorList()[0].GetString("uid"), ladder.GetMatchedActorList()[0].GetInt("t_cp"));
        await player.Server.World.Transactions.Run(player.Record.GetString("uid"), new RequestBody(new JsonTree()), "", call =>
            call.Other(rival).Set("mode_form.arena.0.heroes", JsonTree.Create(call.Other(rival).Keys("hero")[^1], new JsonTree())));
        player.Ask("/twm/syncData");
        // The sync has to refresh the opponents on offer without drawing others: were the rival
        // gone, Find would give null and the next line would fail.
        JsonTree shown = ladder.GetMatchedActorList().Find(one => one.GetString("uid") == rival)!;
        Assert.InRange(shown.GetInt("t_cp"), 1, power - 1);
        Assert.Single(shown.GetSubJsonTree("formation.0.heroes")!.Keys);

        // Nobody meets weaker ones by lining up a weak team.
        List<int> strong = Powers();
        player.Ask("formation/update_mode_formation", JsonTree.Create("mode", "arena", "formation",
            JsonTree.Create("0", JsonTree.Create("heroes", JsonTree.Create(ladder.GetAttackTeamHeros().MinBy(HeroController.GetCombatPower)!.GetString("uid"), new JsonTree())))));
        // Other people may be drawn, so the sums are compared roughly: after 300, 400 and 500 the
        // new three must have more than 600 together.
        Assert.True(Powers().Sum() > strong.Sum() / 2);

        // Draws new opponents at each call and gives their powers, so the two calls above compare
        // two different draws.
        List<int> Powers()
        {
            player.Ask("twm/matchOpponents");
            return ladder.GetMatchedActorList().ConvertAll(static one => one.GetInt("t_cp"));
        }
    }

    /// <summary>What is sent for a battle that was never begun, or twice, moves nobody.</summary>
    [Fact]
    public void Results_count_once_and_only_for_battles_that_were_begun()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        TwmController ladder = player.Actor.GetTwmController()!;
        player.Ask("/twm/syncData");
        string rival = ladder.GetMatchedActorList()[0].GetString("uid");
        JsonTree won = JsonTree.Create("opponent_uid", rival, "result", "success");
        int place = ladder.rank;
        // No startCombat has gone before, so this victory must be ignored.
        player.Ask("twm/endCombat", won);
        Assert.Equal(place, ladder.rank);
        player.Ask("twm/startCombat", JsonTree.Create("opponent_uid", rival));
        // Read after startCombat, so the comparison at the end shows that none of the results sent
        // from here on takes a try.
        int tries = ladder.challenge_times;
        // A battle has been begun, but against somebody else. The result must move nobody, nor may
        // it use up the begun battle, for the right one has to count just below.
        player.Ask("twm/endCombat", JsonTree.Create("opponent_uid", "n1-7", "result", "success"));
        Assert.Equal(place, ladder.rank);
        player.Ask("twm/endCombat", won);
        Assert.True(ladder.rank < place);
        place = ladder.rank;
        // The same victory once more: the first report has closed the battle, so place and tries
        // stay as they are.
        player.Ask("twm/endCombat", won);
        Assert.Equal((place, tries), (ladder.rank, ladder.challenge_times));
    }

    /// <summary>
    /// Works for battles that the player's team really wins, since it waits for the reward window.
    /// It leaves the client in the city with the reward closed, as the next challenge or window
    /// needs it.
    /// </summary>
    private static void Win(PlayingClient player, string rival)
    {
        BattleState battle = Challenge(player, rival);
        player.Game.Until(() => battle.battleState == BATTLE_STATE.END, seconds: 200, what: "the end of the battle");
        // Whoever closes the game while the winners cheer has won.
        player.Game.Until(() => player.Server.World.Records.Get(player.Record.GetString("uid")).Tree.HaveProperty("private.contest.seen"), seconds: 1, what: "the news of it");
        player.Game.WaitFor("TwmRewardUI");
        // The prompt isn't there after every victory, so it is closed if it is open, before the
        // button of the reward window is clicked.
        if (UIMgr.instance.IsUIActive("TwmRankPromptUI")) UIMgr.instance.CloseUI("TwmRankPromptUI");
        player.Game.Click("TwmRewardUI", "Back");
        player.Game.WaitForState(GlobalManager.SN_CITY);
    }

    /// <summary>
    /// Returns when the fighting has begun. A replay seen before may still be the current battle
    /// state, so playbacks are passed over; otherwise the caller could be handed the old battle.
    /// </summary>
    private static BattleState Challenge(PlayingClient player, string rival)
    {
        player.Actor.GetTwmController()!.StartCombat(rival);
        player.Game.Until(() => GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START, IsPlayBackState: false }, what: "the battle");
        return GlobalManager.instance.currentBattleState!;
    }
}
