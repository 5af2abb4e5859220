/*
 * Checks on the server, without any windows, which battle reports are kept and who may read them.
 * Do returns the reply of a request, while Try gives a code such as "ok" or "s_no_right". The
 * first class lists testers in its options and fills the reports with test/execCmd; the second
 * lists none and checks the rights.
 */
using Dravo.Server;

namespace Dravo.Tests.Modes;

/// <summary>What was fought is kept for those who may look at it.</summary>
public sealed class ReportTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Neighbours = 10 })
{
    private static async Task<List<JsonTree>> List(ServerClient client, string mode) =>
        (await client.Do("/battleReportMgr/req_getModeReportSummaryList", ("mode", mode))).GetSubJsonTreeList("reports");

    [Fact]
    public async Task A_player_keeps_his_latest_reports_of_each_mode()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        List<JsonTree> reports = [];
        string first = "";
        // Each round adds reports; five of them are enough to pass the limit of 30 and push out
        // the oldest.
        for (int round = 0; round < 5; round++)
        {
            await client.Do("test/execCmd", ("name", "growSample"), ("stage", "middle"));
            reports = await List(client, "arena");
            // The newest stands first, so the last entry of the first round is the oldest report
            // listed then.
            if (round == 0) first = reports[^1].GetString("uid");
        }
        Assert.Equal(30, reports.Count);
        Assert.Equal(reports.Select(report => report.GetTime("time")).OrderDescending(), reports.Select(report => report.GetTime("time")));
        Assert.All(reports, report => Assert.Equal(client.Uid, report.GetString("a_player.uid")));
        Assert.Empty(await List(client, "friend"));

        JsonTree detail = await client.Do("battleReportMgr/req_getReport", ("report_uid", reports[0].GetString("uid")));
        Assert.Equal(reports[0].GetString("result"), detail.GetString("result"));
        Assert.NotEmpty(detail.GetSubJsonTreeList("battles")[0].GetSubJsonTree("b_player.team")!.Keys);
        // A report pushed out of the list can't be had by its uid either.
        Assert.Equal("s_report_gone", await client.Try("battleReportMgr/req_getReport", ("report_uid", first)));
    }
}

/// <summary>The same among players who are no testers.</summary>
public sealed class PrivateReportTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = [], Neighbours = 0 })
{
    [Fact]
    public async Task Nobody_reads_the_list_of_somebody_else()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        Assert.Equal("ok", await client.Try("battleReportMgr/req_getReportSummaryList2", ("mode", "friend"), ("player_uid", client.Uid)));
        // Only the uid differs from the request before, so the refusal depends on whose list is
        // asked for.
        Assert.Equal("s_no_right", await client.Try("battleReportMgr/req_getReportSummaryList2", ("mode", "friend"), ("player_uid", "r1")));
    }
}
