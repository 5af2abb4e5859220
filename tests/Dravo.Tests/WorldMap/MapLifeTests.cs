/*
 * Plays marches and rallies against a real server over its client protocol, and restarts that
 * server whenever time has to pass. Pass ends the server, sets _now and starts a new one on the
 * same folder and port, so what a test sees afterwards has survived on disk. Owner makes the
 * players, March, Win and Refresh send the requests of a march, and StateOf and AssertAllHome read
 * the outcome. Times are computed from _now or from times in the replies, and RunDue is called
 * under the world's Gate.
 */
using Dravo.Bench;
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.WorldMap;

/// <summary>Every state of every kind of march, with a server that ends after each step and starts again. Nobody is lost on the road.</summary>
[TakesLong]
public sealed class MapLifeTests : IDisposable
{
    private static readonly DateTime s_start = new(2030, 3, 4, 10, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// One folder for all servers of a test: it carries the players and marches across the
    /// restarts.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-map-").FullName;
    private readonly List<ServerClient> _clients = [];
    private GameServer _server;
    /// <summary>
    /// The time given to the next server as StandsAt. Pass alone changes it, so a test can add to
    /// it without asking the server.
    /// </summary>
    private DateTime _now = s_start;

    /// <summary>
    /// Field and property initialisers run before this body, so folder, time and port are set when
    /// the first server starts.
    /// </summary>
    public MapLifeTests() => _server = Start();

    /// <summary>
    /// Clients go before their server, and the server before the folder it works in. The errors are
    /// checked last, so a failing check still leaves nothing behind on the disk.
    /// </summary>
    public void Dispose()
    {
        _clients.ForEach(static client => client.Dispose());
        _server.Dispose();
        Directory.Delete(_folder, recursive: true);
        Assert.Equal(0, _server.Errors);
    }

    [Fact]
    public async Task A_rally_goes_through_all_its_states_and_everybody_brings_home_his_share()
    {
        ServerClient leader = await Owner("Rowan"), friend = await Owner("Tilda");
        await leader.Do("guild/createGuild", ("name", "The Map"), ("logo", "guild_logo_1"));
        var gid = leader.Record.GetString("guild.gid");
        // Must come before the friend's request, which nobody accepts by hand here.
        await leader.Do("guild/setAutoJoin", ("auto_join", true));
        await friend.Do("guild/requestJoin", ("gid", gid));
        var mine = (await leader.Do("castle/getUnionMineList")).GetSubJsonTreeList("list")[^1].GetString("uid");

        var rally = (await leader.Do("castle/createJijie", ("target_uid", mine), ("time_type", 1), ("teams", Teams(leader)))).GetString("relation_uid");
        Assert.Equal(ATTACK_STATE.GATHER, await StateOf(leader, rally));
        JsonTree joined = await friend.Do("castle/JoinRally", ("jijie_uid", rally), ("teams", Teams(friend)));
        var march = joined.GetString("relation_uid");
        // The friend gets a march of his own with his uid in its name, apart from the leader's
        // rally, so the two states can be followed separately.
        Assert.Contains(friend.Uid, march);
        Assert.Single(joined.GetSubJsonTree("rally.relations")!);
        Assert.Equal(ATTACK_STATE.MARCH_JOIN_RALY, await StateOf(friend, march));
        // Teams names the same first hero again, and he is already on his way to the rally; the
        // refusal is about the hero, not the field.
        Assert.Equal("s_hero_not_ready", await friend.Try("castle/startOutCastle", ("castle_uid", Field(friend).Uid), ("teams", Teams(friend))));

        await Pass(joined.GetTime("relation.arrive_time"));
        Assert.Equal(ATTACK_STATE.ARRIVE, await StateOf(friend, march));
        // The same property is read twice, with a fresh request in between, because its meaning
        // moves on: while the rally gathers, arrive_time is when it sets out, and once it has set
        // out, it is when it reaches the mine.
        await Pass((await Refresh(leader, rally)).GetTime("arrive_time"));
        Assert.Equal(ATTACK_STATE.START_OUT, await StateOf(leader, rally));
        await Pass((await Refresh(leader, rally)).GetTime("arrive_time"));
        Assert.Equal(ATTACK_STATE.ARRIVE, await StateOf(leader, rally));

        JsonTree fight = await leader.Do("castle/attackStart", ("relation_uid", rally));
        // At least two heroes in the formation show that the friend's team fights along with the
        // leader's.
        Assert.True(fight.GetSubJsonTree("a_player.formation")!.Count >= 2);
        await Win(leader, rally, fight);
        // The leader's victory moves the friend's march too, without any request from the friend.
        Assert.Equal((ATTACK_STATE.GUARD, ATTACK_STATE.GUARD), (await StateOf(leader, rally), await StateOf(friend, march)));
        JsonTree report = (await leader.Do("battleReportMgr/req_getModeReportSummaryList", ("mode", "castle"))).GetSubJsonTreeList("reports")[0];
        // Shares are keyed by the partner's uid. The 35 points in the report are the same 35 that
        // each record must show once everybody is home.
        JsonTree share = report.GetSubJsonTree($"a_player.rally_resource.partner_resources.{friend.Uid}")!;
        Assert.Equal(("Tilda", 35), (share.GetString("name"), share.GetInt("union_score")));
        Assert.Equal("The Map", (await friend.Do("castle/getUnionMineList")).GetSubJsonTreeList("list")[^1].GetString("owner_name"));

        await Pass((await Refresh(leader, rally)).GetTime("guard_end_time"));
        Assert.Equal((ATTACK_STATE.RETURN_HOME, ATTACK_STATE.RETURN_HOME), (await StateOf(leader, rally), await StateOf(friend, march)));
        // Half an hour is enough for the way back from the mine.
        await Pass(_now.AddMinutes(30));
        foreach (ServerClient client in _clients)
        {
            await AssertAllHome(client);
            Assert.Equal(35, client.Record.GetInt("union_score"));
        }
    }

    [Fact]
    public async Task A_field_a_cave_and_a_castle_are_reached_and_left_again()
    {
        ServerClient player = await Owner("Rowan"), other = await Owner("Tilda");
        await player.Do("test/execCmd", ("name", "activateAllHeros"));
        await player.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 40));
        List<string> heroes = player.Record.GetSubJsonTree("hero")!.GetKeys();
        Land field = Field(player);
        // Noted before anybody leaves; the last check on the stores adds yield and loot to it.
        var wood = player.Record.GetInt(field.Kind);

        // One gathers, one comes back half-way, one fights for somebody's stores.
        var gatherer = await March(player, field.Uid, heroes[0]);
        var lazy = await March(player, Land.Today(_server.World, "1", false, "crystal", 15, 40).First(land => LandBook.Holder(_server.World, land) is null).Uid, heroes[1]);
        var raider = await March(player, other.Uid, heroes[2]);
        // The fourth hero is free, so it is the three marches already out that cause the refusal.
        Assert.Equal("s_castle_work_queue_is_max", await player.Try("castle/startOutCastle", ("castle_uid", field.Uid), ("teams", Team(heroes[3]))));
        Assert.All(await Task.WhenAll(StateOf(player, gatherer), StateOf(player, lazy), StateOf(player, raider)), static state => Assert.Equal(ATTACK_STATE.START_OUT, state));
        DateTime before = (await Refresh(player, raider)).GetTime("arrive_time");
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "5057"), ("count", 1));
        await player.Do("castle/accelerate", ("relation_uid", raider), ("item_id", "5057"));
        Assert.NotEqual(before, (await Refresh(player, raider)).GetTime("arrive_time"));
        // Ten seconds out mean about ten seconds back, so twelve after the recall are enough to be
        // home. The march is gone then, and its state reads as 0.
        await Pass(_now.AddSeconds(10));
        await player.Do("castle/withdraw", ("relation_uid", lazy));
        await Pass(_now.AddSeconds(12));
        Assert.Equal((ATTACK_STATE)0, await StateOf(player, lazy));

        await Pass(_now.AddMinutes(20));
        await Win(player, gatherer, await player.Do("castle/attackStart", ("relation_uid", gatherer)));
        Assert.Equal(ATTACK_STATE.GUARD, await StateOf(player, gatherer));
        // Worked out before the raid is won, because the victory takes these stores away.
        var loot = Castles.Loot(new Dravo.Server.Players.PlayerWriter(_server.World.Records.Get(other.Uid), _server.World), "wood");
        await Win(player, raider, await player.Do("castle/attackStart", ("relation_uid", raider)));
        // A raider does not stay: he turns round at once, where the gatherer above stays on guard.
        Assert.Equal(ATTACK_STATE.RETURN_HOME, await StateOf(player, raider));
        // Whoever was robbed has some peace.
        Assert.True(_server.World.Records.Get(other.Uid).Tree.GetTime("town.protect_time") > _now.AddHours(7));
        JsonTree beaten = LandView.Castle(_server.World, _server.World.Roles.Find(other.Uid)!), own = LandView.Castle(_server.World, _server.World.Roles.Find(player.Uid)!);
        Assert.True(beaten.GetBool("broken") && beaten.GetTime("broken_time") > _now.AddHours(7) && !own.GetBool("broken"));

        // The whole time of gathering, and half an hour for the way home.
        await Pass(_now + field.Gathering + TimeSpan.FromMinutes(30));
        await AssertAllHome(player);
        // The loot is wood, so it counts only if the field gave wood as well. It is a lower bound,
        // as the player may earn more meanwhile.
        Assert.True(player.Record.GetInt(field.Kind) >= wood + field.Yield + (field.Kind == "wood" ? loot : 0));

        // Testers need not wait for the next day.
        Assert.True(LandBook.IsEmpty(_server.World, field));
        // The field has just been gathered empty. A count of 0 for the range leaves it so, and 1
        // fills it again; the other way round, the first pass would prove nothing about filling.
        foreach (var (players, isEmpty) in new[] { (0, true), (1, false) })
        {
            JsonTree range = Trees.Of(("castle", Trees.Of(("1_40", players))));
            await player.Do("test/execCmd", ("name", "forceRefreshResourceAsync"), ("stat", range), ("radius", ""));
            Assert.Equal(isEmpty, LandBook.IsEmpty(_server.World, field));
        }
    }

    [Fact]
    public async Task Who_is_pushed_off_a_field_keeps_what_he_has_gathered()
    {
        ServerClient first = await Owner("Rowan"), second = await Owner("Tilda");
        Land field = Field(first);
        var march = await March(first, field.Uid, Hero(first));
        await Pass(_now.AddMinutes(20));
        await Win(first, march, await first.Do("castle/attackStart", ("relation_uid", march)));
        // Changes the record directly, as no request here would wound a hero on guard. Gate is
        // held for the whole call, and the health is read back through the view of the field as a
        // fraction, 0.4 for 40 percent.
        lock (_server.World.Gate)
            _server.World.Transactions.RunDue(call =>
            {
                call.Other(first.Uid).SetHealth(Hero(first), 0.4f);
                Assert.Equal(0.4f, LandView.Health(call, "1", field.Uid).GetFloat($"{Hero(first)}.hp_percent"), 0.01f); // whoever looks for fields sees it
            });
        // Half the time of gathering should leave about half the yield in the first team's load.
        // With a yield of 1000, the check at the end would accept 450 to 550.
        await Pass(_now + field.Gathering / 2);
        var attack = await March(second, field.Uid, Hero(second));
        JsonTree fight = await second.Do("castle/attackStart", ("relation_uid", attack));
        // The holder of the field is the defender, b_player, although Rowan takes no part in the
        // fight himself.
        Assert.Equal("Rowan", fight.GetString("b_player.name"));
        await Win(second, attack, fight);
        Assert.Equal((ATTACK_STATE.RETURN_HOME, ATTACK_STATE.GUARD), (await StateOf(first, march), await StateOf(second, attack)));
        Assert.InRange((await Refresh(first, march)).GetInt($"load.{field.Kind}"), field.Yield * 0.45, field.Yield * 0.55);
    }

    /// <summary>Whoever switches off his machine when things go badly gets no second try.</summary>
    [Fact]
    public async Task A_fight_that_was_left_is_lost()
    {
        ServerClient player = await Owner("Rowan");
        var march = await March(player, Field(player).Uid, Hero(player));
        await Pass(_now.AddMinutes(20));
        await player.Do("castle/attackStart", ("relation_uid", march));
        // Entering again while the fight is still open settles it as lost: the team turns home,
        // and the same march cannot attack once more.
        await player.Enter();
        Assert.Equal(ATTACK_STATE.RETURN_HOME, await StateOf(player, march));
        Assert.Equal("s_march_not_there", await player.Try("castle/attackStart", ("relation_uid", march)));
    }

    [Fact]
    public async Task A_week_away_is_caught_up_with_at_once()
    {
        for (var i = 0; i < 5; i++)
        {
            ServerClient player = await Owner($"Rowan {i}");
            await March(player, Field(player).Uid, Hero(player));
            await player.Do("sync/slowSync");
        }
        await Pass(_now.AddDays(7));
        // Measured before anybody enters, since an earlier touch would leave less of the week to
        // catch up with. The quickest of the five must stay below 100 ms, so one slow run does not
        // fail the test, and the message shows all the times.
        List<double> times = _clients.ConvertAll(player => TimeToCatchUp(player.Uid));
        Assert.True(times.Min() < 100, $"{string.Join(", ", times)} ms");
        foreach (ServerClient player in _clients)
        {
            await player.Enter();
            await AssertAllHome(player);
        }
    }

    /// <summary>Milliseconds that the rules need for all the time since he was last touched.</summary>
    private double TimeToCatchUp(string uid)
    {
        // The lock is taken before the clock is read, so waiting for it is not part of the result.
        // Asking for the player with call.Other is all the work that is measured.
        lock (_server.World.Gate)
        {
            double start = ThreadClock.Milliseconds;
            _server.World.Transactions.RunDue(call => call.Other(uid));
            return ThreadClock.Milliseconds - start;
        }
    }

    private static string Hero(ServerClient client) => client.Record.GetSubJsonTree("hero")!.Keys[0];

    /// <summary>
    /// The tree for one team: team number "0", below it the hero's id with an empty tree.
    /// </summary>
    private static JsonTree Team(string hero) => Trees.Of(("0", Trees.Of((hero, new JsonTree()))));

    private static JsonTree Teams(ServerClient client) => Team(Hero(client));

    /// <summary>
    /// The first wood field of his nation that nobody holds and that still has something to gather.
    /// As soon as a march takes it, a further call may give another one, so tests that need the
    /// same field keep the Land.
    /// </summary>
    private Land Field(ServerClient client) =>
        Land.Today(_server.World, client.Record.GetString("nation_id"), false, "wood", 15, 40).First(land => LandBook.Holder(_server.World, land) is null && !LandBook.IsEmpty(_server.World, land));

    private static async Task<string> March(ServerClient client, string place, string hero) =>
        (await client.Do("castle/startOutCastle", ("castle_uid", place), ("teams", Team(hero)))).GetString("relation_uid");

    /// <summary>
    /// Reports a victory without playing the battle. The report_uid must come from the attackStart
    /// of this march, and the empty hero_state reports no wounds.
    /// </summary>
    private static async Task Win(ServerClient client, string march, JsonTree fight) => await client.Do("castle/endOneBattle",
        ("relation_uid", march), ("report_uid", fight.GetString("report_uid")), ("result", "success"), ("all_over", true), ("hero_state", new JsonTree()));

    /// <summary>
    /// When the reply has no relation, because the march is over, this gives an empty tree instead
    /// of null, and StateOf then gives 0.
    /// </summary>
    private static async Task<JsonTree> Refresh(ServerClient client, string march) =>
        (await client.Do("castle/refreshMyRelation", ("relation_uid", march))).GetSubJsonTree("relation") ?? new JsonTree();

    private static async Task<ATTACK_STATE> StateOf(ServerClient client, string march) => (ATTACK_STATE)(await Refresh(client, march)).GetInt("state");

    /// <summary>
    /// Looks from three sides, as a march could vanish and still leave something behind: the list
    /// of marches, the work queue and the absence flags of each hero. Values that are not trees are
    /// passed over.
    /// </summary>
    private static async Task AssertAllHome(ServerClient client)
    {
        Assert.Empty((await client.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!);
        Assert.False((await client.Do("castle/isWorkQueueFull")).GetBool("is_full"));
        foreach (JsonTree state in (await client.Do("castle/getAllHeroState")).Values.OfType<JsonTree>())
            Assert.DoesNotContain(true, new[] { "start_out", "guarding", "go_home" }.Select(absence => state.GetBool(absence)));
    }

    /// <summary>The server ends, time passes, and it starts again.</summary>
    private Task Pass(DateTime until)
    {
        // The old server must end first, because the new one takes over its folder and its port.
        // Its errors are checked here, as _server points to the next one afterwards.
        _server.Dispose();
        Assert.Equal(0, _server.Errors);
        _now = until;
        _server = Start();
        return Task.CompletedTask;
    }

    private GameServer Start()
    {
        // It begins at that time: one that goes back first takes it for a wrong date, and nobody keeps his field.
        return GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10, Testers = ["*"], Seed = 1, Port = Port, StandsAt = _now });
    }

    /// <summary>
    /// Chosen once per test, so that the clients made before a restart find the new server at the
    /// same place.
    /// </summary>
    private int Port { get; } = Loopback.FreePort();

    /// <summary>
    /// Clients are kept in _clients, which Dispose closes and some tests walk through, so a test
    /// need not dispose of them. castleInit comes last, once level and items are set.
    /// </summary>
    private async Task<ServerClient> Owner(string name)
    {
        ServerClient client = await ServerClient.InWorld(_server, name);
        _clients.Add(client);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 25));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "GD"), ("count", 500));
        await client.Do("castle/castleInit");
        return client;
    }
}
