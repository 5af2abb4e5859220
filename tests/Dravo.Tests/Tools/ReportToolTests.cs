/*
 * Checks the testers' tools for battle reports and for filling the world map, through their
 * windows and, for the search by name or number, through the server's commands. All tests work
 * with a player of the middle stage, made anew for each test and closed by Dispose. The test of
 * the map form depends on its order: it divides a total, fails with a bad radius, succeeds with a
 * good one, and then opens the form again to see what was kept.
 */
namespace Dravo.Tests.Tools;

/// <summary>Testers look at anybody's battles and fill the world map again; others can't.</summary>
[Collection("client")]
public sealed class ReportToolTests : IDisposable
{
    private readonly PlayingClient _player = new(SamplePlayer.Middle);

    public void Dispose() => _player.Dispose();

    [Fact]
    public void Each_mode_opens_its_own_list_of_reports()
    {
        (string Mode, string Screen, int Reports)[] cases =
            [("twm", "TwmReportUI", 8), ("arena", "ArenaReportTestUI", 0), ("castle", "CastleReportUI", 2), ("king_arena", "BattleReportUI", 0)];
        UIReportGm.Show();
        // A complaint names its player by what his own page shows.
        string[] own = ["", _player.Record.GetString("name"), _player.Record.GetString("id")];
        int asked = 0;
        foreach ((string mode, string screen, int reports) in cases)
        {
            // The ways to name a player take turns: nothing for twm, the name for arena, the id
            // for castle, and nothing again for king_arena, as 3 % 3 is 0.
            _player.Game.Widget("ReportGmUI", "reportPlayerID").GetComponent<InputField>()!.Text = own[asked++ % own.Length];
            _player.Game.Click("ReportGmUI", mode);
            _player.Game.WaitFor(screen);
            // The mode stands on both sides only so that a failure tells which one it was.
            Assert.Equal((mode, reports), (mode, _player.Game.Widget(screen, "report_list").GetComponent<XList>()!.count));
            UIMgr.instance.CloseUI(screen);
            _player.Game.Run(0.5f);
        }
    }

    /// <summary>Somebody may call himself by another one's number.</summary>
    [Fact]
    public async Task A_number_means_whoever_has_it_and_capitals_matter_to_nobody()
    {
        using ServerClient reader = await ServerClient.InWorld(_player.Server, $"{_player.Record.GetInt("id") + 2}"), meant = await ServerClient.InWorld(_player.Server, "Meant");
        // The reader's name is the player's id plus 2, which is Meant's own number as long as ids
        // are given out one by one in the order of joining. Only Meant is grown, so reports found
        // under that number show that the id wins over the name.
        await meant.Do("test/execCmd", ("name", "growSample"), ("stage", SamplePlayer.Middle));
        foreach (string asked in (string[])[reader.Record.GetString("name"), "meant"])
            Assert.NotEmpty((await reader.Do("test/execCmd", ("name", "combatReport"), ("mode", "castle"), ("id", asked))).GetSubJsonTreeList("info"));
    }

    [Fact]
    public void Players_are_shared_out_over_the_ranges_and_kept_for_the_next_time()
    {
        GameDriver game = _player.Game;
        OpenRefresh();
        Assert.Equal(("0", ""), (Field("TotalPlayerNum").Text, Field("Radius").Text));
        // The total is divided among 12 rows without remainder and then written back as what is
        // really handed out: 100 / 12 gives 8 each and 96 in all. 5 / 12 would give 0, but each
        // row gets at least 1, which makes 12.
        foreach ((string total, string each, string sum) in (ReadOnlySpan<(string, string, string)>)[("100", "8", "96"), ("5", "1", "12")])
        {
            Field("TotalPlayerNum").Text = total;
            game.Click("RefreshResourceTestUI", "Apply");
            Assert.Equal((each, sum), (Row(0).Text, Field("TotalPlayerNum").Text));
        }
        // Empty rows are allowed and count as 0, which Row(1) shows after the form is opened
        // again. The radius x is no number and has to stop the whole form.
        for (int i = 0; i < 12; i++) Row(i).Text = "";
        (Row(0).Text, Row(8).Text, Field("Radius").Text) = ("3", "0", "x");
        game.Click("RefreshResourceTestUI", "OK");
        game.ForgetErrors("FormatException");
        // The default of -1 comes back only if nothing is stored under this key, so a form that
        // fails must not have saved its rows.
        Assert.Equal(-1, game.World.Device.Store.GetInt("refresh_test_ui_10_19", -1));

        Field("Radius").Text = "64";
        game.Click("RefreshResourceTestUI", "OK");
        game.Until(() => UIMgr.instance.IsUIActive("AutoHiddenMessageUI"), what: "the answer");
        UIMgr.instance.CloseUI("RefreshResourceTestUI");
        game.Run(1);
        // The window is closed and shown again, so these values come from what was kept and not
        // from fields still open.
        OpenRefresh();
        Assert.Equal(("3", "0", "0", "64"), (Row(0).Text, Row(1).Text, Row(8).Text, Field("Radius").Text));
    }

    /// <summary>
    /// Looks the window up on every call, because the test closes and reopens it and a field held
    /// from before would belong to the old one.
    /// </summary>
    private static InputField Row(int index) =>
        UIMgr.instance.FindUI("RefreshResourceTestUI")!.GetWidget<XList>("List")![index].Object.GetComponentInChildren<InputField>()!;

    private InputField Field(string name) => _player.Game.Widget("RefreshResourceTestUI", name).GetComponent<InputField>()!;

    private void OpenRefresh()
    {
        UIRefreshResourceTest.Show();
        _player.Game.WaitFor("RefreshResourceTestUI");
    }
}
