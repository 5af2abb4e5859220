/*
 * Restarts the server in the middle of a battle in three modes and checks that the result is
 * booked exactly once. For each mode the test notes the old value, starts a battle and calls
 * FightOn, which waits for the start, restarts the server, forces the end and waits for the end
 * screen. The modes share one client and one team and run one after the other.
 */
namespace Dravo.Tests.Challenges;

/// <summary>The server is gone for a moment while somebody fights.</summary>
[Collection("client")]
[TakesLong]
public sealed class AwayServerTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-away-").FullName;

    /// <summary>
    /// The client is disposed when the test method ends, before xUnit calls this, so the folder is
    /// deleted only after its user has gone.
    /// </summary>
    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void What_was_won_meanwhile_counts_once()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Middle, folder: _folder);
        GameDriver game = playing.Game;
        JsonTree team = new JsonTree();
        // The six with the highest combat power; the same team serves the babel floor and the
        // march.
        foreach (JsonTree hero in playing.Actor.GetHeroController()!.OrderByDescending(HeroController.GetCombatPower).Take(6)) team[hero.GetString("uid")] = new JsonTree();

        int floor = playing.Record.GetInt("babel.level");
        playing.Ask("formation/update_mode_formation", JsonTree.Create("mode", "babel", "formation", JsonTree.Create("0", JsonTree.Create("heroes", team))));
        playing.Actor.GetBabelController()!.StartBattle(floor + 1);
        FightOn("LevelCombatSuccessUI");
        Assert.Equal(floor + 1, playing.Record.GetInt("babel.level"));

        playing.Ask("blood_battle/reset", JsonTree.Create("mode", 1));
        int yawns = playing.Record.GetInt("b_score");
        BloodBattleController march = playing.Actor.GetBloodBattleController()!;
        march.CheckInitCurrentLevel(_ => march.StartBattle(team));
        FightOn("BloodBattleSuccessBoxUI");
        // Both values are exact: a result booked twice would give more than 12 points or a level
        // beyond 2.
        Assert.Equal((yawns + 12, 2), (playing.Record.GetInt("b_score"), march.Cur_Level));

        int tries = playing.Record.GetInt("endless.times");
        playing.Actor.GetEndlessController()!.EnterLevel(1);
        FightOn("LevelCombatFailUI");
        // The lost fight takes a single try, although its end is reported to a server that has
        // restarted since.
        Assert.Equal(tries - 1, playing.Record.GetInt("endless.times"));

        void FightOn(string end)
        {
            game.Until(static () => GlobalManager.instance.isBattleStart, what: $"the battle before {end}");
            playing.RestartServer();
            BattleState battle = GlobalManager.instance.currentBattleState!;
            // The side named first wins. Only the endless battle is lost, which is why its caller
            // waits for LevelCombatFailUI.
            if (battle is EndlessBattleState) battle.MarkGameOver(battle.GetBPlayer, battle.GetAPlayer);
            else battle.MarkGameOver(battle.GetAPlayer, battle.GetBPlayer);
            game.WaitFor(end);
            UIMgr.instance.CloseUI(end);
        }
    }
}
