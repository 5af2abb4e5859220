/*
 * Lets neighbours attack a wall and lead a rally on a server that is given a fight program, and
 * checks that each battle leaves a recording. Both tests move the clock to the moment the fight is
 * due and then hand over to AssertWatched, which syncs, waits for the single report and opens it.
 * The clock must have reached the arrival before that call, or no report will come.
 */
using Dravo.Desktop;
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.WorldMap;

/// <summary>Fights that neighbours lead are truly fought, and whoever was there can watch them.</summary>
[TakesLong]
public sealed class WatchedFightTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1, FightProgram = FightProgram.CommandLine })
{
    private DateTime Now
    {
        get => _server.Clock.UtcNow;
        set => _server.Clock.StandsAt = value;
    }

    [Fact]
    public async Task A_visitor_fights_on_the_wall()
    {
        using ServerClient player = await Owner("Rowan");
        lock (_server.World.Gate) _server.World.Transactions.RunDue(call => call.Other(player.Uid).Set("wood", 90_000));
        await player.Do("sync/slowSync");
        DateTime visit = _server.World.Records.Get(player.Uid).Tree.GetTime("private.next_raid");
        Now = visit.AddMinutes(-1);
        await player.Do("sync/slowSync"); // he is at home
        Now = visit;
        // Exactly one visitor is expected, since the next line takes its arrival as the time of
        // the fight.
        JsonTree march = Assert.Single((await player.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!.Values.OfType<JsonTree>());
        Now = march.GetTime("arrive_time");
        await AssertWatched(player);
    }

    [Fact]
    public async Task A_neighbours_rally_takes_its_friends_along()
    {
        using ServerClient player = await Owner("Rowan");
        // A guild with auto_join takes the player in at once, so its rally can be read right after
        // the request.
        JsonTree guild = (await player.Do("guild/listGuilds")).GetSubJsonTreeList("list").First(static guild => guild.GetBool("auto_join"));
        await player.Do("guild/requestJoin", ("gid", guild.GetString("uid")));
        JsonTree rally = Assert.Single((await player.Do("castle/getAllJijie")).GetSubJsonTree("rallies")!.Values.OfType<JsonTree>());
        var hero = player.Record.GetSubJsonTree("hero")!.Keys[0];
        var joined = (await player.Do("castle/JoinRally", ("jijie_uid", rally.GetString("uid")), ("teams", Trees.Of(("0", Trees.Of((hero, new JsonTree()))))))).GetString("relation_uid");
        // It would be a long way to the meeting place.
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "5059"), ("count", 1));
        await player.Do("castle/accelerate", ("relation_uid", joined), ("item_id", "5059"));
        // The first arrive_time ends the gathering, and the second, readable only from then on,
        // ends the march.
        for (int leg = 0; leg < 2; leg++) Now = (await player.Do("castle/getAllJijie")).GetTime($"rallies.{rally.GetString("uid")}.arrive_time");
        Now += TimeSpan.FromSeconds(10);
        await AssertWatched(player);
        var state = (ATTACK_STATE)(await player.Do("castle/refreshMyRelation", ("relation_uid", joined))).GetInt("relation.state");
        // Who wins is left to the fight: the team stays as a guard after a victory and goes home
        // after a defeat.
        Assert.Contains(state, new[] { ATTACK_STATE.GUARD, ATTACK_STATE.RETURN_HOME });
    }

    private static async Task AssertWatched(ServerClient player)
    {
        await player.Do("sync/slowSync");
        List<JsonTree> reports = [];
        // The fight takes place aside.
        await Soon.Until(async () =>
        {
            reports = (await player.Do("battleReportMgr/req_getModeReportSummaryList", ("mode", "castle"))).GetSubJsonTreeList("reports");
            return reports.Count > 0;
        }, "the report");
        // The list holds summaries; the battles are in the full report, which is fetched by its
        // uid.
        JsonTree report = await player.Do("battleReportMgr/req_getReport", ("report_uid", Assert.Single(reports).GetString("uid")));
        // Needed before the next check, because Assert.All passes on an empty list.
        Assert.NotEmpty(report.GetSubJsonTreeList("battles"));
        Assert.All(report.GetSubJsonTreeList("battles"), static battle => Assert.NotEmpty(battle.GetString("seq.data")));
    }

    private async Task<ServerClient> Owner(string name)
    {
        // Sets the clock before the player enters, so that his first visit is planned from a known
        // time.
        Now = new DateTime(2030, 3, 4, 10, 0, 0, DateTimeKind.Utc);
        ServerClient client = await ServerClient.InWorld(_server, name);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 25));
        await client.Do("castle/castleInit");
        return client;
    }
}
