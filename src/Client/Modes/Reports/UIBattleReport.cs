/*
 * Lists the battle reports of one mode. Both forms of Show ask the server through Open, and its
 * reply becomes the e.ps from which OnShow takes the mode and the reports. OnShow picks the row
 * template for the mode, and each row fills itself through IBattleReportPanel.
 */
namespace Dravo.Client;

/// <summary>The player's battles of one mode, the latest first.</summary>
[Screen("BattleReportUI")]
public class UIBattleReport : XUI
{
    private const string Castle = "castle";

    private string m_mode = "";
    private List<JsonTree> m_myReports = [];
    private SceneObject? common_panel;
    private SceneObject? castel_panel;

    public UIBattleReport() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="shown">Runs when the list is there.</param>
    public static void Show(string mode, Action? shown = null) => Open("/battleReportMgr/req_getModeReportSummaryList", JsonTree.Create("mode", mode), shown);

    public static void Show(string actor_uid, string mode) =>
        Open("/battleReportMgr/req_getReportSummaryList2", JsonTree.Create("mode", mode, "player_uid", actor_uid));

    [Sample]
    private static void OpenSample() => Show("arena");

    public override void OnStart()
    {
        base.OnStart();
        // Taken before OnShow puts another template into the list; read later, it could be the
        // castle one.
        common_panel = xWidget<XList>("report_list")!.element;
        castel_panel = UiTemplates.CreatePrototype("castle_report");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_mode = e.ps.GetString("mode");
        // Sorted here, so the order of the reply doesn't matter, save that reports of equal time
        // keep it.
        m_myReports = [.. e.ps.GetSubJsonTreeList("reports").OrderByDescending(static report => report.GetTime("time"))];
        XList list = xWidget<XList>("report_list")!;
        list.ResetScroll();
        // Must come before AddElement, which builds the rows from this template.
        if (__get_template() is { } template) list.element = template;
        list.Clear();
        foreach (JsonTree report in m_myReports) list.AddElement()!.Object.GetComponent<IBattleReportPanel>()!.SetReport(this, report);
        list.Layout(false);
        xSubObject("nothing")!.SetActive(m_myReports.Count == 0);
    }

    private static void Open(string path, JsonTree body, Action? shown = null) => Server.Ask(path, body, reply =>
    {
        UIMgr.instance.ShowUI("BattleReportUI", reply);
        // Runs only after the reply has come and ShowUI was called.
        shown?.Invoke();
    });

    private SceneObject? __get_template() => m_mode == Castle ? castel_panel : common_panel;
}
