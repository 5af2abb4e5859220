namespace Dravo.Client;

/// <summary>The city's wall.</summary>
public sealed class CastleWallController : XSmartBehaviour
{
    /// <summary>What a wall of that level adds to the properties of its defenders.</summary>
    public static JsonTree GetCastleWallAddPercentCP(int level) =>
        JsonTree.Create("dmg_decr", ConfigManager.tables.Row<CityWallRow>(level)?.DmgDecr ?? 0);
}
