namespace Dravo.Client;

/// <summary>Reports that a tester has asked for.</summary>
[Screen("TwmReportUI"), Screen("ArenaReportTestUI"), Screen("CastleReportUI")]
public sealed class UITestReports : UIBattleReport;
