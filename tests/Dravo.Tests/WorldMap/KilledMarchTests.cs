/*
 * Plays one march for a field against a real server process that is restarted after each important
 * answer. The local Do sends a step and restarts the process, so the next step can build only on
 * what the data folder holds. Steps sent through player.Do, such as preparations, clock changes
 * and the last questions, cause no restart. At the end the march must be gone, the hero free, the
 * wood brought once and the item spent.
 */
using Dravo.Server;

namespace Dravo.Tests.WorldMap;

/// <summary>The server dies after each step of a march, right after its answer: the team comes home, and brings everything once.</summary>
[TakesLong]
public sealed class KilledMarchTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    /// <summary>
    /// The test has disposed of its process and client by the time this runs, so nobody writes to
    /// the folder any more.
    /// </summary>
    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Nobody_is_lost_on_the_road()
    {
        using ServerProcess process = ServerProcess.Start(_folder);
        using ServerClient player = await process.Connect();
        await player.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 25));
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "5057"), ("count", 1));
        await player.Do("castle/castleInit");
        JsonTree field = JsonTree.Empty;
        // Asks again until the answer holds a wood field without an owner; an answer without one
        // leaves the tree empty and the loop goes on.
        while (field.Count == 0)
            field = (await player.Do("castle/searchCastle", ("types", new List<string> { "wood" }), ("level", 20))).GetSubJsonTreeList("info").Find(static one => one.GetString("owner_uid").Length == 0) ?? JsonTree.Empty;
        // Taken before the march, to measure the gain at the end. It must be at least one load and
        // less than two: for a field of 500, from 500 to 999.
        var wood = player.Record.GetInt("wood");
        var hero = player.Record.GetSubJsonTree("hero")!.Keys[0];

        var march = (await Do("castle/startOutCastle", ("castle_uid", field.GetString("uid")), ("teams", Trees.Of(("0", Trees.Of((hero, new JsonTree()))))))).GetString("relation_uid");
        // Spends the only item of this kind, and the last check makes sure that no restart has
        // given it back.
        await Do("castle/accelerate", ("relation_uid", march), ("item_id", "5057"));
        await Pass(TimeSpan.FromMinutes(20));
        var report = (await Do("castle/attackStart", ("relation_uid", march))).GetString("report_uid");
        (string, object?)[] won = [("relation_uid", march), ("report_uid", report), ("result", "success"), ("all_over", true), ("hero_state", new JsonTree())];
        Assert.False((await Do("castle/endOneBattle", won)).GetBool("repeat_request"));
        // The same end of battle is told a second time, after a restart. The server must know it
        // as a repetition, so its memory of it has to come from the folder.
        Assert.True((await Do("castle/endOneBattle", won)).GetBool("repeat_request"));
        await Pass(TimeSpan.FromSeconds(field.GetInt("remain_sec")));
        await Do("castle/refreshMyRelation", ("relation_uid", march));
        await Pass(TimeSpan.FromMinutes(20));

        Assert.Empty((await player.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!);
        JsonTree state = (await player.Do("castle/getAllHeroState")).GetSubJsonTree(hero) ?? JsonTree.Empty;
        Assert.DoesNotContain(true, new[] { "start_out", "guarding", "go_home" }.Select(absence => state.GetBool(absence)));
        // The garden grows meanwhile.
        Assert.InRange(player.Record.GetInt("wood") - wood, field.GetInt("wood"), 2 * field.GetInt("wood") - 1);
        Assert.DoesNotContain(player.Record.GetSubJsonTreeList("items"), static item => item.GetString("id") == "5057");

        // Restarts only after the reply has come, so a step that was answered must already be
        // kept.
        async Task<JsonTree> Do(string path, params (string, object?)[] body)
        {
            JsonTree reply = await player.Do(path, body);
            process.Restart();
            return reply;
        }

        async Task Pass(TimeSpan time) => await player.Do("test/execCmd", ("name", "modify_time"), ("seconds", (int)time.TotalSeconds));
    }
}
