namespace Dravo.Client;

/// <summary>The list of what has happened on the map.</summary>
public static class CastleReports
{
    [Road("castle_reports", Feature = "WorldMapUI")]
    private static void Open() => UIBattleReport.Show("castle", static () => GlobalManager.main_actor?.GetCastleController()?.MarkReportsSeen());
}
