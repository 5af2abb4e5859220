namespace Dravo.Tests.Campaign;

[Collection("client")]
public sealed class LeftBattleTests
{
    /// <summary>A lost fight costs one stamina; the rest is there before the player wants to enter again.</summary>
    [Fact]
    public void Who_leaves_a_battle_can_enter_the_next_one()
    {
        using PlayingClient player = new PlayingClient();
        int stamina = player.Record.GetInt("stamina");
        player.Game.EnterLevel("1101");
        Assert.True(player.Record.GetInt("stamina") < stamina - 1);
        UIBattlePause.Show();
        player.Game.Click("BattlePauseUI", "ExitBtn");
        player.Game.WaitForState(GlobalManager.SN_CITY);
        player.Game.Until(() => player.Record.GetInt("stamina") == stamina - 1, what: "the stamina");
        player.Game.EnterLevel("1101");
    }
}
