namespace Dravo.Server.Players;

/// <summary>What passing time does to a record. It happens when the record is next touched, by whomever.</summary>
internal static class Days
{
    private const string Begun = $"{PlayerWriter.Hidden}.day";

    /// <summary>Begins the role's day if it hasn't yet. A clock that was set back begins none, or all limits would start again.</summary>
    public static void BeginDay(this PlayerWriter player)
    {
        var day = player.World.Clock.Day;
        if (player.Int(Begun) >= day) return;
        player.Set(Begun, day);
        foreach (Module module in player.World.Endpoints.Modules) module.StartDay(player);
    }

    /// <summary>Brings a role who may have been away for long to the present moment. A neighbour is never away.</summary>
    public static void BringUpToDate(this PlayerWriter player)
    {
        if (player.Role.IsNeighbour) return;
        player.BeginDay();
        Regeneration.BringUpToDate(player);
    }
}
