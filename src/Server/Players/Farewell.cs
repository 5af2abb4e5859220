namespace Dravo.Server.Players;

/// <summary>A role leaves its nation.</summary>
internal static class Farewell
{
    /// <summary>Every feature lets go of the role, in the work that takes it away.</summary>
    public static void SayGoodbye(this PlayerWriter player)
    {
        foreach (Module module in player.World.Endpoints.Modules) module.Leave(player.Call!, player);
    }
}
