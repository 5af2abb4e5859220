using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.WorldMap;

/// <summary>Teams on their way, from the gate to the Larder.</summary>
public sealed class MarchTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 })
{
    private static readonly DateTime s_start = new(2030, 3, 4, 10, 0, 0, DateTimeKind.Utc);

    private DateTime Now
    {
        get => _server.Clock.UtcNow;
        set => _server.Clock.StandsAt = value;
    }

    [Fact]
    public async Task A_team_marches_fights_gathers_and_brings_home_what_the_field_yields()
    {
        using ServerClient player = await Owner("Rowan");
        var hero = player.Record.GetSubJsonTree("hero")!.Keys[0];
        Land field = Land.Today(_server.World, player.Record.GetString("nation_id"), false, "wood", 1, 30).First(land => LandBook.Holder(_server.World, land) is null);
        JsonTree team = Trees.Of(("0", Trees.Of((hero, new JsonTree()))));
        JsonTree march = (await player.Do("castle/startOutCastle", ("castle_uid", field.Uid), ("teams", team))).GetSubJsonTree("relation")!;
        var uid = march.GetString("uid");
        Assert.Equal((int)ATTACK_STATE.START_OUT, march.GetInt("state"));
        Assert.Equal("s_march_not_there", await player.Try("castle/attackStart", ("relation_uid", uid)));
        Now = march.GetTime("arrive_time");
        var report = (await player.Do("castle/attackStart", ("relation_uid", uid))).GetString("report_uid");
        await player.Do("castle/endOneBattle", ("relation_uid", uid), ("report_uid", report), ("result", "success"), ("all_over", true),
            ("hero_state", Trees.Of((hero, Trees.Of(("hp_percent", 0.5f))))));
        Assert.Equal((int)ATTACK_STATE.GUARD, await StateOf(player, uid));
        Now += field.Gathering;
        Assert.Equal((int)ATTACK_STATE.RETURN_HOME, await StateOf(player, uid));
        var wood = player.Record.GetInt("wood");
        Now += TimeSpan.FromMinutes(15);
        Assert.Equal(0, await StateOf(player, uid));
        Assert.InRange(player.Record.GetInt("wood") - wood, field.Yield, field.Yield + 200);
        Assert.False((await player.Do("castle/getAllHeroState")).GetBool($"{hero}.go_home"));
    }

    private static async Task<int> StateOf(ServerClient player, string uid) =>
        (await player.Do("castle/refreshMyRelation", ("relation_uid", uid))).GetInt("relation.state");

    private async Task<ServerClient> Owner(string name)
    {
        Now = s_start;
        ServerClient client = await ServerClient.InWorld(_server, name);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "EXP"), ("count", 9000));
        await client.Do("castle/castleInit");
        return client;
    }
}
