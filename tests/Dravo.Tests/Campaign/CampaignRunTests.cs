/*
 * Lets TestManager play the campaign by itself and watches it through the game's log, the player's
 * record and the global state. One run has a strong team and must reach the last boss; the other
 * has the new player's own team and must end in a defeat.
 */
namespace Dravo.Tests.Campaign;

/// <summary>The testers' own run: one battle after the other, as far as the team gets.</summary>
[Collection("client")]
public sealed class CampaignRunTests
{
    [Fact]
    public void Strong_heroes_play_through_all_three_lands_of_the_first_area()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        playing.Command("activateAllHeros");
        playing.Command("setHeroLevel", "level", 60);
        playing.Command("setHeroQuality", "quality", 5);
        LineUpSix(game);
        TestManager.instance.TestMainline();
        // A defeat ends the wait as well, so a lost run fails at once below, with its last log
        // lines, and not only after 6000 seconds.
        game.Until(() => IsWon(playing) || game.LogLines[^1] == "level battle failed", seconds: 6000, what: "the last boss of the area");
        Assert.True(IsWon(playing), string.Join('\n', game.LogLines.TakeLast(4)));
        Assert.Equal(1, playing.Record.GetInt("mainline.areas.1.dungeons.11.levels.1101.pass_count"));
    }

    [Fact]
    public void A_run_that_ends_in_a_defeat_leads_back_to_the_city()
    {
        using PlayingClient playing = new PlayingClient();
        TestManager.instance.time_scale = 3;
        TestManager.instance.TestMainline();
        playing.Game.Until(() => GlobalManager.instance.isBattleStart, what: "the first battle");
        playing.Game.Run(1);
        // The speed has to reach the clock of the battle, and the end of the run has to set it
        // back to 1.
        Assert.Equal(3, playing.Game.World.Clock.TimeScale);
        playing.Game.Until(() => playing.Game.LogLines.Contains("level battle failed"), seconds: 2000, what: "a defeat");
        playing.Game.WaitForState(GlobalManager.SN_CITY);
        Assert.Equal((false, 1f), (TestManager.instance.isTesting, playing.Game.World.Clock.TimeScale));
    }

    private static void LineUpSix(GameDriver game)
    {
        JsonTree team = new JsonTree();
        foreach (JsonTree hero in GlobalManager.main_actor!.GetHeroController()!.Take(6)) team[hero.GetString("uid")] = hero;
        bool isSaved = false;
        // The answer comes by callback while the game runs, so the run must not start before it is
        // there.
        GlobalManager.main_actor!.GetMainlineController()!.UpdateTeam(team, _ => isSaved = true);
        game.Until(() => isSaved, what: "the team");
    }

    private static bool IsWon(PlayingClient playing) => playing.Record.GetInt("mainline.areas.1.dungeons.13.levels.1308.pass_count") == 1;
}
