/*
 * Shows a player's castle on the map, whole or burning, and leads to that player's castle screen.
 */
namespace Dravo.Client;

[MapPlace(nameof(CASTLE_TYPE.PLAYER))]
internal sealed class CastlePlace : MapPlace
{
    public override string Icon(string kind, int row, int level, string face) => face;

    public override void Open(string uid) => UIPlayerCastle.Show(uid, main: false);

    public override void Draw(XMapItem tile, JsonTree place)
    {
        // Both must hold: a castle still marked broken looks whole again once broken_time has
        // passed, and also when no time was told, as DateTime.MinValue is never later.
        bool isBroken = place.GetBool("broken") && place.GetTime("broken_time", DateTime.MinValue) > GlobalManager.serverUTCTime;
        tile.ShowCastle(isBroken ? "chengbao_2" : "chengbao_1");
        if (isBroken) tile.Show("fire");
        bool isOwn = place.GetString("uid") == GlobalManager.main_actor?.GetPropController()?.GetString("uid");
        tile.Write($"[{(isOwn ? "00FF00" : "EBEB07")}]{WidgetEx.LevelOf(place.GetInt("lvl"))} {place.GetString("name")}[-]");
        if (CastleController.IsCastleInProtect(place)) tile.Show("protect");
    }
}
