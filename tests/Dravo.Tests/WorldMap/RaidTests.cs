/*
 * Drives a server whose clock the tests set by hand through raids on castles: those of neighbours,
 * whom the server sends, and those of a second player. Owner puts a player with a castle and
 * 90,000 wood into the world at a fixed start, and Visitor moves the clock to the raid planned in
 * private.next_raid and returns the march. From there a test sets the clock to the march's
 * arrive_time and syncs, since setting the clock does not by itself tell the player's record
 * anything. Owner turns the clock back to the start, so players have to be created before time is
 * moved.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.WorldMap;

/// <summary>Neighbours come for what lies in the Larder, within limits, and never under an umbrella.</summary>
public sealed class RaidTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 })
{
    private static readonly DateTime s_start = new(2030, 3, 4, 10, 0, 0, DateTimeKind.Utc);

    // Reads and sets the server's clock. A value set here holds until the next one, so the time
    // between two requests is just what the test adds.
    private DateTime Now
    {
        get => _server.Clock.UtcNow;
        set => _server.Clock.StandsAt = value;
    }

    [Fact]
    public async Task A_neighbour_is_seen_coming_fights_and_leaves_a_report()
    {
        using ServerClient player = await Owner("Rowan");
        JsonTree march = await Visitor(player);
        Assert.NotEqual(player.Uid, march.GetString("a_uid"));
        // Whoever looks at his teams pays for it, whichever way he asks.
        Assert.Equal("s_march_not_there", await player.Try("castle/getTeamContrast", ("uid", march.GetString("uid"))));
        Assert.Equal("ok", await player.Try("castle/getRelationTeam", ("relation_uid", march.GetString("uid"))));

        // Both are read before the fight, because the loot is worked out from what lies in the
        // castle now and would come out differently once some of it is gone.
        var (wood, most) = (player.Record.GetInt("wood"), Loot(player));
        Now = march.GetTime("arrive_time");
        await player.Do("sync/slowSync");
        List<JsonTree> reports = [];
        // The fight takes place aside.
        await Soon.Until(async () =>
        {
            reports = (await player.Do("battleReportMgr/req_getModeReportSummaryList", ("mode", "castle"))).GetSubJsonTreeList("reports");
            return reports.Count > 0;
        }, "the report");
        JsonTree side = Assert.Single(reports).GetSubJsonTree("a_player")!;
        // A raid that was beaten off takes nothing, so either outcome of the fight passes as long
        // as the report agrees with the stock.
        var lost = side.GetString("desc") == "s_report_robbed" ? most : 0;
        await player.Do("sync/slowSync");
        // Leaves room for up to 50 wood gained in the meantime: with a loot of 1000 the stock may
        // fall by 950 to 1000, and with none it may rise by up to 50.
        Assert.InRange(wood - player.Record.GetInt("wood"), lost - 50, lost);
        Assert.Empty((await player.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!);
    }

    [Fact]
    public async Task A_player_is_seen_coming_until_he_turns_round()
    {
        using ServerClient owner = await Owner("Rowan");
        using ServerClient raider = await Owner("Fenna");
        // A team is a tree of slots, each with hero ids as keys. Here slot 0 holds the raider's
        // first hero.
        JsonTree team = Trees.Of(("0", Trees.Of((raider.Record.GetSubJsonTree("hero")!.Keys[0], new JsonTree()))));
        string march = (await raider.Do("castle/startOutCastle", ("castle_uid", owner.Uid), ("teams", team))).GetString("relation_uid");
        await owner.Do("sync/slowSync");
        Assert.NotEmpty(owner.Record.GetString("castle.visitor"));
        JsonTree seen = Assert.Single((await owner.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!.Values.OfType<JsonTree>());
        // The defender sees the march under the same uid that the raider was given, so both can
        // ask for it by that uid.
        Assert.Equal((march, raider.Uid), (seen.GetString("uid"), seen.GetString("a_uid")));
        Now = seen.GetTime("arrive_time");
        Assert.Equal((int)ATTACK_STATE.ARRIVE, (await owner.Do("castle/refreshMyRelation", ("relation_uid", march))).GetInt("relation.state"));
        await raider.Do("castle/withdraw", ("relation_uid", march));
        // A march that turned round is gone for the defender at once, though the clock has not
        // moved since its arrival.
        Assert.Null((await owner.Do("castle/refreshMyRelation", ("relation_uid", march))).GetSubJsonTree("relation"));
        Assert.Empty((await owner.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!);
        Assert.Empty(owner.Record.GetString("castle.visitor"));
    }

    /// <summary>As long as one stands at the door, no neighbour comes by.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_fight_may_wait_over_night_but_not_for_ever(bool isRally)
    {
        using ServerClient owner = await Owner("Rowan");
        using ServerClient raider = await Owner("Fenna");
        await raider.Do("test/execCmd", ("name", "addItem"), ("id", "GD"), ("count", 500));
        await raider.Do("guild/createGuild", ("name", "The Door"), ("logo", "guild_logo_1"));
        JsonTree team = Trees.Of(("0", Trees.Of((raider.Record.GetSubJsonTree("hero")!.Keys[0], new JsonTree()))));
        // Carries the arguments of both commands: castle_uid names the target for a plain march,
        // target_uid and time_type belong to the rally.
        string march = (await raider.Do(isRally ? "castle/createJijie" : "castle/startOutCastle", ("castle_uid", owner.Uid), ("target_uid", owner.Uid), ("time_type", 0), ("teams", team))).GetString("relation_uid");
        // A refresh gives the end of the current leg only. A plain march has one; a rally first
        // gathers and then marches, so its second arrive_time can be read only when the clock
        // stands at the first.
        for (var leg = isRally ? 2 : 1; leg > 0; leg--) Now = (await raider.Do("castle/refreshMyRelation", ("relation_uid", march))).GetTime("relation.arrive_time");
        await raider.Do("castle/attackStart", ("relation_uid", march));
        // The fight is begun and never ended. After 16 hours it still stands at the door; 32 hours
        // more make 48, and by then it has to be gone for both sides.
        Now += TimeSpan.FromHours(16);
        Assert.True(await IsSeen());
        Now += TimeSpan.FromHours(32);
        Assert.False(await IsSeen());
        if (isRally) Assert.DoesNotContain(march, (await raider.Do("castle/getAllJijie")).GetSubJsonTree("rallies")!.Keys);
        await raider.Enter();
        Assert.Empty((await raider.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!);
        // The raider learns by letter what became of his march: exactly one with the id "waited",
        // naming the owner of the castle.
        Assert.Single((await raider.Do("mail/getMails")).GetSubJsonTreeList("mails"), static letter => letter.GetString("id") == "waited" && letter.GetString("ps_0") == "Rowan");

        async Task<bool> IsSeen() => (await owner.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!.ContainsKey(march);
    }

    [Fact]
    public async Task Nobody_attacks_under_an_umbrella()
    {
        using ServerClient player = await Owner("Rowan");
        JsonTree march = await Visitor(player);
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "5022"), ("count", 1));
        await player.Do("castle/buyProtect");
        var wood = player.Record.GetInt("wood");
        // Five seconds past the arrival, so that a fight would be due if the umbrella did not
        // prevent it.
        Now = march.GetTime("arrive_time").AddSeconds(5);
        await player.Do("sync/slowSync");
        // Fights run beside the requests, and a report that must not come cannot be waited for.
        // The pause gives a wrongly started fight time to show.
        await Task.Delay(100);
        Assert.Empty((await player.Do("battleReportMgr/req_getModeReportSummaryList", ("mode", "castle"))).GetSubJsonTreeList("reports"));
        // Not an exact match, since the stock may grow while the march is on its way.
        Assert.True(player.Record.GetInt("wood") >= wood);
    }

    /// <summary>However often the server is started without him.</summary>
    [Fact]
    public async Task Who_stays_away_costs_nothing_and_is_visited_soon_after_he_comes_back()
    {
        using ServerClient player = await Owner("Rowan");
        await player.Do("sync/slowSync");
        // The sequence number stands for changes to the record: if it is the same after three days
        // of catching up, nothing was written for the absent player.
        var changes = _server.World.Records.Get(player.Uid).Sequence;
        for (var day = 0; day < 3; day++)
        {
            Now += TimeSpan.FromDays(1);
            await _server.World.Due.CatchUp();
        }
        Assert.Equal(changes, _server.World.Records.Get(player.Uid).Sequence);
        await player.Do("sync/slowSync");
        // The old date has long passed, so the sync must plan a new one, at most two and a half
        // hours ahead: back at 10:00, he is visited by 12:30.
        Assert.InRange(_server.World.Records.Get(player.Uid).Tree.GetTime("private.next_raid"), Now, Now.AddMinutes(150));
    }

    [Fact]
    public async Task Nobody_comes_while_the_computer_sleeps()
    {
        using ServerClient player = await Owner("Rowan");
        await player.Do("sync/slowSync");
        DateTime visit = _server.World.Records.Get(player.Uid).Tree.GetTime("private.next_raid");
        // He is at home a minute before the visit, so what keeps the neighbour away is the leap of
        // more than eight hours and not the player's absence.
        Now = visit.AddMinutes(-1);
        await player.Do("sync/slowSync");
        Now = visit.AddHours(8);
        // Catching up comes before the player's first request, as the overdue visit has to lapse
        // without his help.
        await _server.World.Due.CatchUp();
        Assert.Empty((await player.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!);
        Assert.Empty((await player.Do("battleReportMgr/req_getModeReportSummaryList", ("mode", "castle"))).GetSubJsonTreeList("reports"));
    }

    /// <summary>However many neighbours live around them.</summary>
    [Fact]
    public async Task Two_people_find_each_others_castles()
    {
        using ServerClient one = await Owner("Rowan");
        using ServerClient other = await Owner("Fenna");
        List<string> guards = other.Record.GetSubJsonTree("hero")!.GetKeys();
        // Wounds the other player's guards to 0.4, which sets his castle apart from those of the
        // neighbours, whose guards are unhurt. Changes to records are made as a transaction under
        // the world's gate.
        lock (_server.World.Gate) _server.World.Transactions.RunDue(call => guards.ForEach(hero => call.Other(other.Uid).SetHealth(hero, 0.4f)));
        // Asking for level 20 must also find the other owner, who is at level 25.
        List<JsonTree> found = (await one.Do("castle/searchCastle", ("types", new List<string> { "player" }), ("level", 20))).GetSubJsonTreeList("info");
        Assert.Contains(found, castle => castle.GetString("uid") == other.Uid);
        Assert.DoesNotContain(found, castle => castle.GetString("uid") == one.Uid);
        Assert.True(found.Count > 1);
        Assert.All(found, castle => Assert.Equal(castle.GetString("uid") == other.Uid ? 0.4f : 1, Health(castle.GetSubJsonTree("hero_state")!), 0.01f));

        // Beginners have no castle yet, and nobody pays to read that they don't live here.
        int first = _server.World.Tables.Need<FeatureRow>("WorldMapUI").LimitLevel[0];
        // Integer division rounds down to a multiple of ten: a first level of 17 would ask for 10,
        // and castles from 10 to 16 must then be missing from the answer.
        found = (await one.Do("castle/searchCastle", ("types", new List<string> { "player" }), ("level", first / 10 * 10))).GetSubJsonTreeList("info");
        Assert.All(found, castle => Assert.InRange(castle.GetInt("lvl"), first, 200));
    }

    [Fact]
    public async Task Beginners_find_an_umbrella_open_every_morning()
    {
        using ServerClient player = await Owner("Rowan", level: 20);
        for (var day = 0; day < 2; day++)
        {
            Assert.True(player.Record.GetTime("town.protect_time") > Now);
            Now += TimeSpan.FromDays(1);
            await player.Do("sync/slowSync");
        }
        // The level rises before the next day begins, so that the following morning finds a player
        // who is no beginner any more and opens no umbrella for him.
        await player.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 25));
        Now += TimeSpan.FromDays(1);
        await player.Do("sync/slowSync");
        Assert.True(player.Record.GetTime("town.protect_time") <= Now);
    }

    private int Loot(ServerClient player) => Castles.Loot(new Dravo.Server.Players.PlayerWriter(_server.World.Records.Get(player.Uid), _server.World), "wood");

    /// <summary>Waits until somebody is on his way.</summary>
    private async Task<JsonTree> Visitor(ServerClient player)
    {
        // The first sync comes before next_raid is read, so that a visit is planned by then.
        await player.Do("sync/slowSync");
        DateTime visit = _server.World.Records.Get(player.Uid).Tree.GetTime("private.next_raid");
        Now = visit.AddMinutes(-1);
        await player.Do("sync/slowSync"); // he is at home
        Now = visit;
        // Fails unless exactly one march is under way, so a test never goes on with the wrong
        // visitor.
        return Assert.Single((await player.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!.Values.OfType<JsonTree>());
    }

    // The mean over the heroes, in parts of one. Average throws on an empty sequence, so a castle
    // without guards fails the test instead of passing as healthy.
    private static float Health(JsonTree states) => states.Values.OfType<JsonTree>().Average(static state => state.GetFloat("hp_percent"));

    private async Task<ServerClient> Owner(string name, int level = 25)
    {
        Now = s_start;
        ServerClient client = await ServerClient.InWorld(_server, name);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", level));
        // Enough wood for a raid to take a share of, set directly in the record and not earned.
        lock (_server.World.Gate) _server.World.Transactions.RunDue(call => call.Other(client.Uid).Set("wood", 90_000));
        await client.Do("castle/castleInit");
        return client;
    }
}
