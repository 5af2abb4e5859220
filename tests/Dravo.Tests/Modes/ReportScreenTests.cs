/*
 * Drives the windows around battle reports: the list, the detail page with its look button, and
 * the replay that starts there. Recorded fights a small battle without a screen and returns its
 * record; the tests wrap that in a report tree and hand it to UIBattleReportDetail.Show, so they
 * need no stored report. Replays are left by their end, by the player or by an error, and each way
 * has to lead back to the City. xUnit builds the class anew for each test, so each has its own
 * PlayingClient, which Dispose ends.
 */
namespace Dravo.Tests.Modes;

[Collection("client")]
public sealed class ReportScreenTests : IDisposable
{
    /// <summary>
    /// Detail page first: the loop that closes both goes in this order, from the page on top to the
    /// list beneath it.
    /// </summary>
    private static readonly string[] s_reports = ["BattleReportDetailUI", "BattleReportUI"];

    private readonly PlayingClient _player = new(SamplePlayer.Middle);

    public void Dispose() => _player.Dispose();

    /// <summary>
    /// Members alternate between a name and its value.
    /// </summary>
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
        // The sample player's battle has its button, but it is off; the tests that click it bring
        // a battle from Recorded.
        Assert.False(game.Widget("BattleReportDetailUI", "btn_look").GetComponent<Button>()!.IsInteractable);
    }

    [Fact]
    public void Whoever_closes_a_report_is_in_the_city_again()
    {
        GameDriver game = _player.Game;
        game.Root.GotoState("City", false, null);
        game.WaitForState("City");
        game.WaitFor("MainUI");
        UIBattleReport.Show("arena");
        game.Click("BattleReportUI", "report_list/0/play_back");
        game.Click("BattleReportDetailUI", "Close");
        game.Run(1);
        // In order: the detail page is closed, the city's main window is active, and no message
        // box has come up. Closing the page must take away that page only, so the list is checked
        // as well.
        Assert.Equal((false, true, false), (UIMgr.instance.IsUIActive("BattleReportDetailUI"), UIMgr.instance.IsUIActive("MainUI"), UIMgr.instance.IsUIActive("MessageBox")));
        Assert.True(UIMgr.instance.IsUIActive("BattleReportUI"), "the list is gone");
    }

    /// <summary>Somebody has sent a record that his game never made: watching it costs a message, never the game.</summary>
    [Theory]
    [InlineData("scene_name", "nowhere")]
    [InlineData("battle_index", "z")]
    [InlineData("seq.data", "eJyrVipOLVSyio6tBQAS5QN4")] // nothing ever happens in it
    public void A_forged_record_ends_nobodys_game(string member, string value)
    {
        GameDriver game = _player.Game;
        JsonTree record = Recorded();
        // Each row spoils one member of a record that is otherwise sound, so a failure points to
        // that member.
        record.SetString(member, value);
        game.Root.GotoState("City", false, null);
        game.WaitForState("City");
        UIBattleReport.Show("arena");
        game.WaitFor("BattleReportUI");
        UIBattleReportDetail.Show(Tree("result", "success", "battles", new List<object?> { record }));
        // The second click needs the detail page to be usable after the first attempt, so an
        // attempt that left the client stuck would show here.
        for (int i = 0; i < 2; i++) game.Click("BattleReportDetailUI", "btn_look");
        game.Run(5);
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
        game.WaitForState("City");

        // Nor does the report come again by itself.
        foreach (string report in s_reports)
        {
            game.Click(report, "Close");
            game.Run(0.5f);
        }
        // Opens another window and leaves it again, because the way back to MainUI is where a
        // report still remembered would turn up.
        UIMgr.instance.ShowUI("ArenaUI");
        game.WaitFor("ArenaUI");
        game.Press(Key.Escape);
        game.WaitFor("MainUI");
        Assert.DoesNotContain(s_reports, UIMgr.instance.IsUIActive);
    }

    [Fact]
    public void A_recorded_battle_is_watched_from_its_report()
    {
        GameDriver game = _player.Game;
        JsonTree record = Recorded();
        game.Root.GotoState("City", false, null);
        game.WaitForState("City");
        UIBattleReportDetail.Show(Tree("result", "success", "battles", new List<object?> { record }));
        game.Click("BattleReportDetailUI", "btn_look");
        game.Until(static () => GlobalManager.instance is { isPlayback: true, isBattleStart: true }, what: "the replay");
        game.Run(2);
        Assert.True(game.Root.isPlayback);
        Assert.False(UIMgr.instance.IsUIActive("BattleReportDetailUI"));

        // Its scene can't be had any more: that ends the replay, not the game.
        game.Root.currentState!.OnNetworkError(Tree("error", "the level can't be loaded"), null);
        // The error handler was called by hand, so no level really has to fail to load; the state
        // it belongs to must still find its way to the City.
        game.WaitForState("City");
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
    }

    [Theory]
    [InlineData("ArenaUI")]
    [InlineData("PveEntryUI", "BabelUI", "BattleReportUI")] // windows over each other
    public void Whoever_has_watched_a_battle_is_back_on_the_screen_that_its_report_came_from(params string[] screens)
    {
        GameDriver game = _player.Game;
        JsonTree record = Recorded();
        game.Root.GotoState("City", false, null);
        game.WaitForState("City");
        // Waiting for each window before the next one opens fixes the order in which they lie over
        // each other.
        foreach (string screen in screens)
        {
            UIMgr.instance.ShowUI(screen);
            game.WaitFor(screen);
        }
        UIBattleReportDetail.Show(Tree("result", "success", "battles", new List<object?> { record }));
        game.Click("BattleReportDetailUI", "btn_look");
        game.Until(static () => UIMgr.instance.IsUIActive("PlaybackResultUI"), seconds: 200, what: "the end");
        game.Click("PlaybackResultUI", "PlayAgain");
        // The result window has to be seen gone first; otherwise the next wait would be met by its
        // first showing, and the second run would never be watched.
        game.Until(static () => !UIMgr.instance.IsUIActive("PlaybackResultUI"), what: "the second time");
        game.Until(static () => UIMgr.instance.IsUIActive("PlaybackResultUI"), seconds: 200, what: "the second end");
        game.Click("PlaybackResultUI", "Close");
        game.WaitForState("City");
        // Every window of the pile must be back, not only the one that was on top.
        foreach (string screen in screens) game.WaitFor(screen);
        game.WaitFor("BattleReportDetailUI");
    }

    /// <summary>A match ends with its report, while its last battle is still there.</summary>
    [Fact]
    public void Whoever_has_watched_a_battle_of_the_match_that_he_has_just_fought_can_watch_the_next()
    {
        GameDriver game = _player.Game;
        JsonTree record = Recorded();
        game.Root.GotoState("City", false, null);
        game.WaitFor("MainUI");
        // This battle is still running when the report opens, so the replay starts out of a battle
        // and not out of the City as in the other tests.
        game.Root.StartBattle("arena", HeadlessBattle.Between(HeadlessBattle.Side("a", 30, "100"), HeadlessBattle.Side("b", 30, "100")));
        game.WaitFor("CombatUI");
        UIBattleReportDetail.Show(Tree("result", "success", "battles", new List<object?> { record }));
        game.Click("BattleReportDetailUI", "btn_look");
        game.WaitFor("PlaybackCombatUI");
        game.Until(static () => GlobalManager.instance is { isPlayback: true, isBattleStart: true }, what: "the replay");
        game.Press(Key.Escape);
        // Answer 0 leaves the replay. It has to end in the City with the report open again, where
        // the next battle can be chosen, and not in the fight that it replaced.
        game.ClickAnswer(0);
        game.WaitForState("City");
        game.WaitFor("BattleReportDetailUI");
    }

    [Fact]
    public void The_result_is_told_from_side_A()
    {
        string me = _player.Record.GetString("uid");
        JsonTree Report(string uid, string time, string a, string b) =>
            Tree("uid", uid, "time", time, "result", "fail", "a_player", Tree("uid", a, "name", a), "b_player", Tree("uid", b, "name", b));
        // The older report is handed in first, so finding "new" in row 0 proves that the list
        // sorts by time and doesn't keep the given order.
        UIMgr.instance.ShowUI("BattleReportUI", Tree("mode", "friend", "reports", new List<object?>
            { Report("old", "2026-01-01 10:00:00", "x", "y"), Report("new", "2026-01-02 10:00:00", "x", me) }));
        _player.Game.WaitFor("BattleReportUI");
        Widget first = _player.Game.Widget("BattleReportUI", "report_list").GetComponent<XList>()![0];
        Label own = first.Object.FindSubObjectRecursive("b_player")!.GetWidget<Label>("name")!;
        Label other = first.Object.FindSubObjectRecursive("a_player")!.GetWidget<Label>("name")!;
        // The stored "fail" is the result of side A, so x has lost and the player on side B has
        // won. The label therefore still tells of a failure, while the player's own name has the
        // colour of a good outcome.
        Assert.Equal((me, BattleOutcome.Good, Localization.Get("s_combat_fail")), (own.Text, own.TextColour, first.GetWidget<Label>("result")!.Text));
        Assert.NotEqual(own.TextColour, other.TextColour);
    }

    private static JsonTree Recorded()
    {
        JsonTree fight = HeadlessBattle.Between(HeadlessBattle.Side("a", 30, ["100", "110"]), HeadlessBattle.Side("b", 30, ["101"]), 1);
        // Has to be set before Start, or there would be no request to record when the fight
        // begins.
        fight.SetBool("need_record", true);
        fight.SetString("scene_name", "jingjichang");
        FieldBattleState battle = HeadlessBattle.Start(fight, false);
        while (battle.battleState == BATTLE_STATE.START) battle.StepOnce();
        // Going through text gives the caller a tree of its own, so the forging test can change a
        // member without touching the recorder's data.
        return Dravo.Rules.JsonTree.Parse(PlaybackRecorder.instance.GetPlaybackData().ToString())!;
    }
}
