namespace Dravo.Client;

/// <summary>A row in the list of reports; modes that tell more have one of their own.</summary>
public interface IBattleReportPanel
{
    void SetReport(XUI parent, JsonTree report);
}
