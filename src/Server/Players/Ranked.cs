namespace Dravo.Server.Players;

internal static class Ranked
{
    /// <summary>Enters a role's points into a board. Neighbours have their places there by the day.</summary>
    public static void SetScore(this PlayerWriter player, string board, long points)
    {
        if (player.World.Roles.FindPerson(player.Uid) is not null) player.Call?.SetScore(board, player.Uid, points);
    }
}
