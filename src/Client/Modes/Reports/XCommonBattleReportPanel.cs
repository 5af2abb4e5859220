namespace Dravo.Client;

/// <summary>The row of a report in all modes but the castle's: who met whom, and how it ended for side A.</summary>
public sealed class XCommonBattleReportPanel : XUIBehaviour, IBattleReportPanel
{
    private JsonTree m_report = JsonTree.Empty;
    private string m_reader = "";

    public void SetReport(XUI parent, JsonTree report)
    {
        m_report = report;
        // Testers look at the reports of others.
        m_reader = parent.OpenedWith.GetString("test_uid") is { Length: > 0 } other ? other : GlobalManager.main_actor?.GetPropController()?.GetString("uid") ?? "";
        UpdateUI();
    }

    public void UpdateUI()
    {
        xLabel("time")!.Text = LocalizationMgr.FormatMoment(m_report.GetTime("time"), "g");
        foreach (string side in (string[])["a_player", "b_player"])
            __update_player(m_report.GetSubJsonTree(side) ?? JsonTree.Empty, Object.FindSubObjectRecursive(side)!);
        xLabel("result")!.ShowOutcome(m_report.GetString("result") == "success");
        string uid = m_report.GetString("uid");
        xButton("play_back").SetListener(() => UIBattleReportDetail.Show(uid));
    }

    private void __update_player(JsonTree player, SceneObject panel)
    {
        Label name = panel.GetWidget<Label>("name")!;
        name.SetActorName(player.GetString("name"));
        name.TextColour = player.GetString("uid") == m_reader ? BattleOutcome.Good : null;
    }
}
