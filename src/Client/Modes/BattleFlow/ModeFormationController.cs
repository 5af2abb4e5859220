namespace Dravo.Client;

/// <summary>The player's saved teams, by mode.</summary>
public sealed class ModeFormationController : XSmartBehaviour
{
    /// <summary>The saved team with the player's hero records, or none.</summary>
    public JsonTree? GetHeroTeam(string mode, int index) => null;
}
