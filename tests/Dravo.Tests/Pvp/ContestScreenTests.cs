namespace Dravo.Tests.Pvp;

/// <summary>Contests of several battles, played through their real screens.</summary>
[Collection("client")]
[TakesLong]
public sealed class ContestScreenTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-contests-").FullName;

    private static BattleState? Battle => GlobalManager.instance.currentBattleState is { battleState: BATTLE_STATE.START } battle ? battle : null;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_noble_challenge_goes_on_when_the_server_is_back_and_costs_one_ticket()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle, folder: _folder);
        NobilityArenaController arena = player.Actor.GetArenaController()!;
        UIArena.Show();
        player.Game.WaitFor("ArenaUI");
        (int tickets, int stars) = (arena.challenge_times, arena.stars_weekly);
        player.Game.Click("ArenaUI", "opponent_list/0/start");
        player.Game.Click("BabelSelectHeroListUI", "btn_Confirm");
        foreach (bool isWon in (bool[])[true, false, true])
        {
            player.Game.Until(() => Battle is not null, what: "a battle");
            player.RestartServer();
            End(Battle!, isWon);
        }
        player.Game.WaitFor("ArenaRewardUI");
        player.Game.Run(4);
        player.Game.Click("ArenaRewardUI", "Back");
        player.Game.WaitForState(GlobalManager.SN_CITY);
        player.Game.WaitFor("ArenaUI");
        Assert.Equal((tickets - 1, stars + 2), (arena.challenge_times, arena.stars_weekly));
    }

    private static void End(BattleState battle, bool isWon)
    {
        if (isWon) battle.MarkGameOver(battle.GetAPlayer, battle.GetBPlayer);
        else battle.MarkGameOver(battle.GetBPlayer, battle.GetAPlayer);
    }
}
