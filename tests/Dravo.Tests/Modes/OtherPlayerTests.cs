/*
 * Asks the server for another player's formation, turns the reply into a battle side and lets it
 * fight the player's own mainline team without a screen. The reply comes through a callback, so
 * the client has to be stepped until it is there before anything is built from it.
 */
namespace Dravo.Tests.Modes;

/// <summary>Teams of other players, as the server sends them, can be looked at and fought.</summary>
[Collection("client")]
public sealed class OtherPlayerTests
{
    [Theory]
    [InlineData("n1-3", "nobility")]
    [InlineData("", "arena")]
    public void A_team_that_was_looked_at_can_be_fought_even_ones_own(string uid, string mode)
    {
        using PlayingClient client = new PlayingClient();
        JsonTree? player = null;
        // An empty uid stands for the player's own, which is known only once the client runs.
        JsonTree body = JsonTree.Create("uid", uid.Length > 0 ? uid : client.Record.GetString("uid"), "mode", mode);
        GlobalManager.requestMgr.Request("/modelViewMgr/viewPlayerModeFormation", body, (_, _, _, reply) => player = reply);
        client.Game.Until(() => player is not null, what: "the other player");
        Assert.Equal("s_nation_1", player!.GetString("server_name"));

        JsonTree other = BattleHelper.InitPkDataByServerFormation(player, 0);
        Assert.Equal((player.GetString("uid"), player.GetString("name"), player.GetInt("level")), (other.GetString("uid"), other.GetString("name"), other.GetInt("level")));
        JsonTree own = BattleHelper.InitMainPlayerPkDataByFormation("mainline", 0);
        // Both teams enter one battle, so their keys must differ even where the player meets
        // himself.
        Assert.Empty(own.GetSubJsonTree("team")!.Keys.Intersect(other.GetSubJsonTree("team")!.Keys));
        FieldBattleState battle = HeadlessBattle.Fight(HeadlessBattle.Between(own, other));
        Assert.Equal(BATTLE_STATE.END, battle.battleState);
        Assert.True(battle.useBattleTimeF > 1, "nobody fought");
    }
}
