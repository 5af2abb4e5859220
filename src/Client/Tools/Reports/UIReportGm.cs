/*
 * Serves two tasks of player support in one window: looking up a player's battle reports and
 * answering letters. Both go to the server as test commands. OnShow fetches the letters and fills
 * one row for each, and sending an answer fetches them again through ListLetters. ShowReport is
 * static and needs no open window; it sends the mode and the player's ID, then hands the reply to
 * the screen that s_lists names for that mode.
 */
using Dravo.Engine.Text;

namespace Dravo.Client;

/// <summary>For those who look after players: the battles of any of them, and the letters that wait for an answer.</summary>
[Screen("ReportGmUI")]
public sealed class UIReportGm : XUI
{
    /// <summary>
    /// Each key is at once the mode sent to the server and the name of a button in this window, so
    /// a new entry needs a button of the same name.
    /// </summary>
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
        // The field is read at the click, not here, so the ID that stands there then is the one
        // used.
        foreach (string mode in s_lists.Keys) xButton(mode).SetListener(() => ShowReport(xWidget<InputField>("reportPlayerID")!.Text, mode));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        ListLetters();
    }

    private void ListLetters() => Ask("test/execCmd", JsonTree.Create("name", "lettersToUs"), reply =>
        xWidget<XList>("letters")!.Fill(reply.GetSubJsonTreeList("letters"), ShowLetter));

    private void ShowLetter(Widget row, JsonTree letter)
    {
        row.GetWidget<Label>("title")!.SetTyped(letter.GetString("title"));
        row.GetWidget<Label>("from")!.Text = MarkedText.Escape($"{letter.GetString("name")}, {XDateEx.GetLoginTimeDesc(GlobalManager.serverUTCTime, letter.GetTime("time"))}");
        row.GetWidget<Label>("text")!.SetTyped(letter.GetString("text"));
        InputField answer = row.GetWidget<InputField>("answer")!;
        // Rows are filled again after each answer, so text typed for one letter must not stay for
        // the next.
        answer.Text = "";
        row.GetWidget<Button>("send")!.SetListener(() => Ask("test/execCmd",
            JsonTree.Create("name", "answerLetter", "number", letter.GetInt("number"), "text", answer.Text), ListLetters));
    }

    /// <param name="playerID">Empty for one's own.</param>
    public static void ShowReport(string playerID, string mode) =>
        GlobalManager.main_actor?.GetTestController()?.ExecTestCmd(JsonTree.Create("name", "combatReport", "id", playerID, "mode", mode), reply =>
        {
            if (!s_lists.TryGetValue(mode, out string? screen)) return;
            // The reports lie either in info.reports or directly in info, depending on the reply;
            // the next screen gets them as "reports" in both cases.
            UIMgr.instance.ShowUI(screen, JsonTree.Create(
                "mode", mode, "reports", reply.GetObject(reply.HaveProperty("info.reports") ? "info.reports" : "info"), "test_uid", reply.GetString("info.uid")));
        });
}
