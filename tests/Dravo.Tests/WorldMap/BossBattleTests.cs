/*
 * Plays fights against bosses through the windows of a running client, with a server behind it
 * that the tests can reach directly. Each test brings the player to the city, opens the list of
 * bosses, goes on to the boss and the choice of a team, and ends in the city again. What counts is
 * read from the windows and from the player's record. Since client and server need time to answer,
 * the steps wait for a window, a state or a value before they go on.
 */
using Dravo.Server.Features;

namespace Dravo.Tests.WorldMap;

/// <summary>Bosses through the screens: what a team hits counts for everybody.</summary>
[Collection("client")]
[TakesLong]
public sealed class BossBattleTests
{
    [Fact]
    public void A_team_fights_a_world_boss_and_a_guild_boss_and_both_keep_their_wounds()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = playing.Game;
        // The shift is the gap between now and five minutes into the next day of the server: four
        // hours before that day begins, it would be 4 h 5 min. The sync comes after it, so that it
        // is answered by the new time.
        playing.Server.Clock.Shift = playing.Server.Clock.StartOf(playing.Server.Clock.Day + 1).AddMinutes(5) - playing.Server.Clock.UtcNow;
        playing.Ask("sync/slowSync");
        playing.Do(SampleScenes.City());

        Roads.Open("WorldBossUI");
        game.Click("WorldBossUI", "list/0/move");
        game.WaitFor("WorldBossCastleUI");
        // Health and score are read before the fight, as the checks afterwards are about the
        // difference.
        int health = Health();
        int trophies = playing.Record.GetInt("w_boss_score");
        game.Click("WorldBossCastleUI", "btn");
        Fight(GlobalManager.SN_WORLD_BOSS);
        Assert.True(playing.Record.GetInt("w_boss_score") > trophies);
        // The window is opened anew, so that Health reads what the boss has left now and not what
        // was shown before the fight.
        Roads.Open("WorldBossUI");
        game.Click("WorldBossUI", "list/0/move");
        game.WaitFor("WorldBossCastleUI");
        Assert.InRange(health - Health(), 20_000, 1_000_000);
        Assert.NotEqual(Localization.Get("s_temporary_have_rank"), game.TextOf("WorldBossCastleUI", "my_rank"));
        game.Press(Key.Escape);
        game.WaitFor("WorldBossUI"); // where he has chosen him
        UIMgr.instance.CloseUI("WorldBossUI");

        Roads.Open("union_boss");
        game.Click("UnionBossListUI", "list/0/move");
        game.Click("UnionBossCastleUI", "btn");
        Fight(GlobalManager.SN_UNION_BOSS);
        Assert.Equal(40, playing.Record.GetInt("union_score"));

        // Reads from the window and not from the server, so WorldBossCastleUI has to be open.
        int Health() => UIMgr.instance.FindUI("WorldBossCastleUI")!.GetComponent<UIWorldBossCastle>()!.GetBossInfo().GetInt("state.hp");

        // Goes from the choice of a team through the whole battle back to the city. `state` names
        // the battle that must begin; both kinds of boss end in the same result window.
        void Fight(string state)
        {
            game.WaitFor("AdjustTeamUI");
            // The six strongest by combat power, so that the damage is large enough for the check
            // of the boss's health.
            UIAdjustTeam.SetTeam([.. playing.Actor.GetHeroController()!.OrderByDescending(HeroController.GetCombatPower).Take(6)], null);
            game.Click("AdjustTeamUI", "GoNext");
            game.Until(() => game.Root.currentState?.name == state, what: "the battle");
            // Nobody beats him alone.
            const string end = "UnionBossResultUI";
            game.Until(() => UIMgr.instance.IsUIActive(end), seconds: 400, what: "the end");
            Assert.NotEqual("0", game.TextOf(end, "Damage/Value"));
            Assert.NotEqual("–", game.TextOf(end, "Rank/Value"));
            game.Click(end, "CombatStat");
            game.WaitFor("CombatStatUI");
            UIMgr.instance.CloseUI("CombatStatUI");
            game.Click(end, "FuncBtns");
            game.WaitForState(GlobalManager.SN_CITY);
        }
    }

    /// <summary>At once: the boss may be gone before he fights again.</summary>
    [Fact]
    public void Whoever_walks_away_has_hit_him_all_the_same()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = playing.Game;
        playing.Server.Clock.Shift = playing.Server.Clock.StartOf(playing.Server.Clock.Day + 1).AddMinutes(5) - playing.Server.Clock.UtcNow;
        playing.Ask("sync/slowSync");
        playing.Do(SampleScenes.City());
        Roads.Open("WorldBossUI");
        game.Click("WorldBossUI", "list/0/move");
        game.Click("WorldBossCastleUI", "btn");
        game.WaitFor("AdjustTeamUI");
        game.Click("AdjustTeamUI", "GoNext");
        // He may leave only after a blow has landed; before that his score would rightly stay at 0
        // and the last wait would run out.
        game.Until(() => GlobalManager.instance.currentBattleState is GeneralBattleState { Damage: > 0 }, seconds: 60, what: "the first blow");
        UIBattlePause.OnExit();
        game.WaitForState(GlobalManager.SN_CITY);
        // The score comes from the server some time after the city is back, so it is waited for
        // and not checked at once.
        game.Until(() => UIMgr.instance.IsUIActive("WorldBossCastleUI") && game.TextOf("WorldBossCastleUI", "my_score") != "0", what: "his hits");
    }

    /// <summary>He has fought for them, so he reads what it has brought.</summary>
    [Fact]
    public async Task Whoever_is_dismissed_from_the_guild_during_the_fight_sees_it_out_and_comes_home()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = playing.Game;
        playing.Do(SampleScenes.City());
        playing.WakeUp(); // late in the day neighbours have beaten the first boss
        Roads.Open("union_boss");
        game.Click("UnionBossListUI", "list/0/move");
        game.Click("UnionBossCastleUI", "btn");
        game.WaitFor("AdjustTeamUI");
        UIAdjustTeam.SetTeam([.. playing.Actor.GetHeroController()!.OrderByDescending(HeroController.GetCombatPower).Take(6)], null);
        game.Click("AdjustTeamUI", "GoNext");
        // The dismissal has to fall into the battle, so it waits until that has begun.
        game.Until(() => game.Root.currentState?.name == GlobalManager.SN_UNION_BOSS, what: "the battle");
        string uid = playing.Record.GetString("uid");
        // Runs on the server as a transaction of its own, past the client. The player's uid serves
        // twice: to find his guild and to name whom it dismisses.
        await playing.Server.World.Transactions.RunOutside(call => Guild.Of(call.World, uid)!.Dismiss(call, call.Other(uid)));
        game.Until(() => UIMgr.instance.IsUIActive("UnionBossResultUI"), seconds: 400, what: "the end");
        Assert.NotEqual("0", game.TextOf("UnionBossResultUI", "Damage/Value"));
        game.Click("UnionBossResultUI", "FuncBtns");
        game.WaitForState(GlobalManager.SN_CITY);
        // Goes on for a while in the city, so that whatever the dismissal still causes after the
        // return happens within the test.
        game.Run(2);
    }
}
