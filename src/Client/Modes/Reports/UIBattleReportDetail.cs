using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>The battles of a report with the teams of both sides. Those that were recorded can be watched again.</summary>
[Screen("BattleReportDetailUI")]
public sealed class UIBattleReportDetail : XUI
{
    private const string Won = "success";

    private JsonTree m_report = JsonTree.Empty;

    /// <summary>The battle that has just ended, if the report was opened there.</summary>
    private BattleState? m_after;

    public static void Show(string report_uid) =>
        Server.Ask("/battleReportMgr/req_getReport", JsonTree.Create("report_uid", report_uid), static reply => Show(reply));

    public static void Show(JsonTree ps) => UIMgr.instance.ShowUI("BattleReportDetailUI", ps);

    [Sample]
    private static void OpenSample() => Server.Ask("/battleReportMgr/req_getModeReportSummaryList", JsonTree.Create("mode", "arena"), static reply =>
    {
        if (reply.GetSubJsonTreeList("reports") is [.., var first]) Show(first.GetString("uid"));
        else Show(new JsonTree());
    });

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_report = e.ps;
        m_after = GlobalManager.instance.currentBattleState;
        UpdateUI();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // Anywhere else the screen below is still there; and a replay that was started from here must go on.
        if (!GlobalManager.isQuitting && m_after is { } battle && battle == GlobalManager.instance.currentState) battle.ReturnToLastUI();
    }

    private void UpdateUI()
    {
        List<JsonTree> battles = m_report.GetSubJsonTreeList("battles");
        // It may be read by the other side. A guild has won or lost as a whole, whoever fought first for it.
        string name = m_report.GetString("a_name") is { Length: > 0 } told ? told : battles.FirstOrDefault()?.GetString("a_player.name") ?? "";
        xLabel("title")!.Text = Localization.Get(
            m_report.GetString("result") == Won ? "s_reports_won" : "s_reports_lost",
            name.StartsWith("s_", StringComparison.Ordinal) ? Localization.Get(name) : MarkedText.Escape(name));
        XList list = xWidget<XList>("vedio_list")!;
        list.ResetScroll();
        list.Fill([.. battles.Index()], Fill);
    }

    private static void Fill(Widget row, (int Index, JsonTree Item) one)
    {
        (int number, JsonTree battle) = one;
        SceneObject sides = row.Object.FindSubObjectRecursive("vs_area")!;
        __update_player(true, battle.GetSubJsonTree("a_player") ?? JsonTree.Empty, sides.Find("a_player")!, battle);
        __update_player(false, battle.GetSubJsonTree("b_player") ?? JsonTree.Empty, sides.Find("b_player")!, battle);
        row.GetWidget<Label>("battle_index")!.SetInt(number + 1);
        Button watch = row.GetWidget<Button>("btn_look")!;
        watch.IsInteractable = battle.HaveProperty("seq");
        watch.SetListener(() => Watch(battle));
    }

    /// <summary>The way back from a replay leads to the reports. Some records can't be played, and he presses again.</summary>
    private static void Watch(JsonTree battle)
    {
        // After a match its last battle still is the newest screen. It goes with the battle, and would take along what stands over it.
        if (UIMgr.instance.FindUI("CombatUI") is { } fought) UIOpenRecordMgr.instance.RemoveUIRecord(fought);
        foreach (string name in (ReadOnlySpan<string>)["GuildMatchRoomDetailUI", "BattleReportUI", "BattleReportDetailUI"])
            if (UIMgr.instance.FindUI(name)?.GetComponent<XUI>() is { } ui && ui.IsActive() && !UIOpenRecordMgr.instance.IsInHistoryList(ui))
                UIOpenRecordMgr.instance.AddUIRecord(ui.Object, ui.OpenedWith);
        PlaybackMgr.instance.StartPlayback(battle);
    }

    private static void __update_player(bool is_a, JsonTree player, SceneObject panel, JsonTree battle)
    {
        panel.GetWidget<Label>("name")!.SetActorName(player.GetString("name"));
        panel.GetWidget<Label>("result")!.ShowOutcome(is_a == (battle.GetString("result") == Won));
        panel.GetWidget<XHeroViewList>("team")!.hero_list =
            HeroController.ConvertToHeroList(player.GetSubJsonTree("team.heroes") ?? player.GetSubJsonTree("team"));
    }
}
