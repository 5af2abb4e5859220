/*
 * Opens the list of battle reports and reads its first row, where the newest report has to be. The
 * first test opens the list as the arena does and goes on to the detail page; the second hands the
 * screen two reports made by hand. xUnit builds the class anew for each test, so each has its own
 * client, which Dispose closes.
 */
using Dravo.Engine.Ui;

namespace Dravo.Tests.BattleFlow;

[Collection("client")]
public sealed class ReportScreenTests : IDisposable
{
    private readonly PlayingClient _player = new(SamplePlayer.Middle);

    public void Dispose() => _player.Dispose();

    private static JsonTree Tree(params object?[] members) => Dravo.Rules.JsonTree.Create(members);

    [Fact]
    public void The_latest_report_stands_first_and_leads_to_its_battles()
    {
        GameDriver game = _player.Game;
        UIBattleReport.Show("arena");
        game.WaitFor("BattleReportUI");
        XList rows = game.Widget("BattleReportUI", "report_list").GetComponent<XList>()!;
        Assert.Equal(8, rows.count);
        Assert.Equal(_player.Record.GetString("name"), rows[0].Object.FindSubObjectRecursive("a_player")!.GetWidget<Label>("name")!.Text);
        game.Click("BattleReportUI", "report_list/0/play_back");
        game.WaitFor("BattleReportDetailUI");
        Assert.Equal("1", game.TextOf("BattleReportDetailUI", "battle_index"));
        Assert.False(game.Widget("BattleReportDetailUI", "btn_look").GetComponent<Button>()!.IsInteractable);
    }

    [Fact]
    public void The_result_is_told_from_side_A()
    {
        string me = _player.Record.GetString("uid");
        JsonTree Report(string uid, string time, string a, string b) =>
            Tree("uid", uid, "time", time, "result", "fail", "a_player", Tree("uid", a, "name", a), "b_player", Tree("uid", b, "name", b));
        // The older report is handed over first, so the newer one reaches row 0 only if the screen
        // puts them in order of time.
        UIMgr.instance.ShowUI("BattleReportUI", Tree("mode", "friend", "reports", new List<object?>
            { Report("old", "2026-01-01 10:00:00", "x", "y"), Report("new", "2026-01-02 10:00:00", "x", me) }));
        _player.Game.WaitFor("BattleReportUI");
        Widget first = _player.Game.Widget("BattleReportUI", "report_list").GetComponent<XList>()![0];
        Label own = first.Object.FindSubObjectRecursive("b_player")!.GetWidget<Label>("name")!;
        Label other = first.Object.FindSubObjectRecursive("a_player")!.GetWidget<Label>("name")!;
        // "fail" is side A's result. The player stands on side B and has won, so his name has the
        // good colour while the row still tells of a defeat.
        Assert.Equal((me, BattleOutcome.Good, Localization.Get("s_combat_fail")), (own.Text, own.TextColour, first.GetWidget<Label>("result")!.Text));
        Assert.NotEqual(own.TextColour, other.TextColour);
    }
}
