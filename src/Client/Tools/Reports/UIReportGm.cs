using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>The battles of any player, for those who look into complaints.</summary>
[Screen("ReportGmUI")]
public sealed class UIReportGm : XUI
{
    private static readonly Dictionary<string, string> s_lists = new()
    {
        ["twm"] = "TwmReportUI",
        ["arena"] = "ArenaReportTestUI",
        ["castle"] = "CastleReportUI",
        ["king_arena"] = "BattleReportUI",
    };

    public static void Show() => UIMgr.instance.ShowUI("ReportGmUI");

    public override void OnStart()
    {
        base.OnStart();
        foreach (string mode in s_lists.Keys) xButton(mode).SetListener(() => ShowReport(xWidget<InputField>("reportPlayerID")!.Text, mode));
    }

    /// <param name="playerID">Empty for one's own.</param>
    public static void ShowReport(string playerID, string mode) =>
        GlobalManager.main_actor?.GetTestController()?.ExecTestCmd(JsonTree.Create("name", "combatReport", "id", playerID, "mode", mode), reply =>
        {
            if (!s_lists.TryGetValue(mode, out string? screen)) return;
            UIMgr.instance.ShowUI(screen, JsonTree.Create(
                "mode", mode, "reports", reply.GetObject(reply.HaveProperty("info.reports") ? "info.reports" : "info"), "test_uid", reply.GetString("info.uid")));
        });
}
