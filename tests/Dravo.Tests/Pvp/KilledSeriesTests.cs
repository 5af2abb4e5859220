/*
 * Fights an arena series of three battles against a server in a process of its own, which is
 * restarted after each result. Only what the server has stored can then reach the report, which is
 * made when the series is ended and must hold all battles in order.
 */
using Dravo.Server;

namespace Dravo.Tests.Pvp;

/// <summary>The server dies after each battle of a series: its report tells of all of them.</summary>
[TakesLong]
public sealed class KilledSeriesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task No_battle_is_missing_in_the_report()
    {
        using ServerProcess process = ServerProcess.Start(_folder);
        using ServerClient client = await process.Connect();
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await client.Enter();
        // The uids from before the series are kept, so that the one new report can be told apart
        // at the end.
        List<string> before = await Reports();
        string opponent = (await client.Do("arena/openArenaView")).GetSubJsonTreeList("match")[0].GetString("uid");
        string contest = (await client.Do("arena/startCombat", ("opponent_uid", opponent))).GetString("report_uid");
        (string, object?)[] battle = [("opponent_uid", opponent), ("report_uid", contest), ("result", "success")];
        for (int fought = 0; fought < 3; fought++)
        {
            // The answer is awaited before the restart, so the server has accepted this battle
            // when it goes down.
            await client.Do("arena/oneBattleOver", [.. battle, ("report", Trees.Of(("battle_index", fought)))]);
            process.Restart();
        }
        await client.Do("arena/endCombat", battle);

        // Single also fails if the restarts led to two reports or to none.
        JsonTree kept = await client.Do("battleReportMgr/req_getReport", ("report_uid", (await Reports()).Except(before).Single()));
        Assert.Equal([0, 1, 2], kept.GetSubJsonTreeList("battles").ConvertAll(static one => one.GetInt("battle_index")));

        async Task<List<string>> Reports() =>
            (await client.Do("battleReportMgr/req_getModeReportSummaryList", ("mode", "nobility"))).GetSubJsonTreeList("reports").ConvertAll(static one => one.GetString("uid"));
    }
}
