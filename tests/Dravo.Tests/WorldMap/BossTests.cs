/*
 * Plays fights against world and guild bosses by sending requests straight to a server, without
 * windows or a battle: the damage is simply a number in the request that ends a fight. Grown makes
 * a player, Boss or the guild's list gives the boss, and Fight or Rally sends start and end in
 * that order. The tests set the server's clock themselves, so days, marches and prizes come when
 * it is moved, mostly followed by a sync. Results are read from the replies and from the records
 * on the server.
 */
using System.Globalization;
using Dravo.Server;

namespace Dravo.Tests.WorldMap;

/// <summary>Many fight one boss at once, and all agree on what is left of him.</summary>
public sealed class BossTests() : ServerTests(new ServerOptions { PasswordRounds = 1, Testers = ["*"], Seed = 1 })
{
    private const int Fighters = 50;

    [Fact]
    public async Task Fifty_fighters_see_the_same_health_the_same_ranking_and_their_prizes()
    {
        // Set before anybody joins, and early enough that all the fights fall into one day.
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day).AddHours(4);
        List<ServerClient> players = [];
        for (var i = 0; i < Fighters; i++) players.Add(await Grown($"Fighter {i}"));
        JsonTree boss = await Boss(players[0]);
        var before = boss.GetInt("state.hp");
        // All fifty fight at once, though each one's start is answered before his end is sent. A
        // blow lost between two others would leave the boss too much health.
        await Task.WhenAll(players.Select((player, i) => Fight(player, boss.GetString("uid"), damage: 1000 + i)));

        List<JsonTree> seen = [.. await Task.WhenAll(players.Select(player => player.Do("monster/getWorldBossDetailInfo", ("boss_uid", boss.GetString("uid")))))];
        // The blows run from 1000 to 1049 and make 51,225 together.
        var left = before - Enumerable.Range(0, Fighters).Sum(static i => 1000 + i);
        Assert.All(seen, info => Assert.Equal(left, info.GetInt("state.hp")));
        // Compares the ranking as text, so one distinct value means the same fighters in the same
        // order for everybody.
        Assert.Single(seen.Select(static info => info.GetJson("attackers")).Distinct());
        // No two blows are equal, so there are no shared ranks: fifty players, fifty ranks.
        Assert.Equal(Fighters, seen.Select(static info => info.GetInt("my_info.rank")).Distinct().Count());
        // The index is the player's place in the list, from which his damage was made: number 7
        // must find 1007.
        Assert.All(seen.Index(), one => Assert.Equal(1000 + one.Index, one.Item.GetInt("my_info.dmg_hp")));
        // The last one has hit hardest with 1049 and the first least with 1000; the smaller rank
        // is the better one.
        Assert.True(seen[^1].GetInt("my_info.rank") < seen[0].GetInt("my_info.rank"));

        // A second result for the same fight counts for nothing.
        Assert.True((await players[0].Do("monster/attackWorldBossOver", ("boss_uid", boss.GetString("uid")), ("hp_dmg", 5000))).GetBool("repeat_request"));

        // Seven hours into the day the prizes are due. The first player syncs here and again in
        // the loop, so Single would also notice a second letter for the same boss.
        _server.Clock.StandsAt += TimeSpan.FromHours(3);
        await players[0].Do("sync/slowSync");
        foreach (ServerClient player in players)
        {
            await player.Do("sync/slowSync");
            Assert.Single(_server.World.Records.Get(player.Uid).Tree.GetSubJsonTreeList("private.mails"), static letter => letter.GetString("id") == "world_boss");
            player.Dispose();
        }
    }

    /// <summary>Whoever reads the report may speak another language than whoever has fought.</summary>
    [Fact]
    public async Task A_report_names_the_boss_and_the_fight_by_texts_of_the_game()
    {
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day).AddHours(4);
        using ServerClient player = await Grown("Rowan");
        JsonTree boss = await Boss(player);
        await player.Do("monster/attackWorldBossStart", ("boss_uid", boss.GetString("uid")), ("team", Team(player)));
        // Sends the name of the fight as a player's own language has it. The checks below want the
        // key "s_world_boss" in its place.
        await player.Do("monster/attackWorldBossOver", ("boss_uid", boss.GetString("uid")), ("hp_dmg", 600_000), ("result", "fail"), ("hero_state", new JsonTree()),
            ("report", Trees.Of(("combat_name", "Weltboss"))));

        // The list holds only summaries; the uid from it leads to the whole report with its
        // battles.
        JsonTree report = Assert.Single((await player.Do("battleReportMgr/req_getModeReportSummaryList", ("mode", "world_boss"))).GetSubJsonTreeList("reports"));
        JsonTree battle = Assert.Single((await player.Do("battleReportMgr/req_getReport", ("report_uid", report.GetString("uid")))).GetSubJsonTreeList("battles"));
        Assert.StartsWith("s_world_boss_", report.GetString("b_player.name"));
        // The length of the battle must come from the server's tables, as the report that was sent
        // says nothing of it.
        Assert.Equal(("s_world_boss", _server.World.Tables.Misc.BossBattleTime), (battle.GetString("combat_name"), battle.GetInt("max_battle_time")));
    }

    /// <summary>As on a player's own computer, which is off when he leaves.</summary>
    [Fact]
    public async Task Prizes_come_though_nobody_was_awake_when_he_left_and_the_next_one_is_here()
    {
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day).AddHours(4);
        using ServerClient player = await Grown("Rowan");
        await Fight(player, (await Boss(player)).GetString("uid"), damage: 1000);
        // Two days pass without a single request, so no sync falls between the end of that boss
        // and the next one. Still exactly one letter must come.
        _server.Clock.StandsAt += TimeSpan.FromDays(2);
        Assert.Single(await PrizesOf(player));
    }

    [Fact]
    public async Task Where_only_the_best_are_paid_the_others_get_no_letter()
    {
        string folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;
        // With this row only the first place is paid, namely 10; the second gets nothing, as the
        // checks at the end show.
        string content = OtherContent.WithRows(folder, "misc", "world_boss_places", static misc => misc["world_boss_places"] = new List<string> { "1", "10" });
        // The block ends the server before the folder with its content is deleted.
        using (GameServer server = GameServer.Start(new ServerOptions { ContentFolder = content, PasswordRounds = 1, Testers = ["*"], Seed = 1 }))
        {
            server.Clock.StandsAt = server.Clock.StartOf(server.Clock.Day).AddHours(4);
            using ServerClient weak = await Grown("Rowan", server), strong = await Grown("Fenna", server);
            JsonTree boss = await Boss(weak);
            await Fight(weak, boss.GetString("uid"), damage: 300);
            // The health was read before the weak one's 300, so this blow is 300 more than the
            // boss has left.
            await Fight(strong, boss.GetString("uid"), damage: boss.GetInt("state.hp"));
            server.Clock.StandsAt += TimeSpan.FromHours(5);
            Assert.Empty(await PrizesOf(weak));
            Assert.Equal(10, Assert.Single(await PrizesOf(strong)).GetInt("w_boss_score"));
            Assert.Equal(0, server.Errors);
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task Heroes_who_fell_rest_until_tomorrow_and_nobody_fights_without_end()
    {
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day).AddHours(4);
        using ServerClient player = await Grown("Rowan");
        var uid = (await Boss(player)).GetString("uid");
        // The same first hero that Team sends, so the next start asks for exactly the one who
        // fell.
        var hero = player.Record.GetSubJsonTree("hero")!.Keys[0];
        await Fight(player, uid, 10, fallen: hero);
        // Try gives the key of the refusal, so the test sees the reason and not merely that it
        // failed.
        Assert.Equal("s_hero_not_ready", await player.Try("monster/attackWorldBossStart", ("boss_uid", uid), ("team", Team(player))));
        _server.Clock.StandsAt += TimeSpan.FromDays(1);
        // A new day brings its own boss, so the uid is asked for again.
        uid = (await Boss(player)).GetString("uid");
        // Three fights a day are allowed and the fourth is refused. The one of the day before no
        // longer counts, or the third would fail already.
        for (var fight = 0; fight < 3; fight++) await Fight(player, uid, 10);
        Assert.Equal("s_boss_times_used_up", await player.Try("monster/attackWorldBossStart", ("boss_uid", uid), ("team", Team(player))));
    }

    /// <summary>Rallies and direct fights share the tries of a day, and whoever leaves a boss unharmed gets nothing.</summary>
    [Fact]
    public async Task A_guild_boss_pays_for_blows_and_only_so_often_a_day()
    {
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day).AddHours(4);
        using ServerClient player = await Grown("Rowan");
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1000));
        await player.Do("guild/createGuild", ("name", "Three Tries"), ("logo", "guild_logo_1"));
        string boss = (await player.Do("monster/getUnionBossList")).GetSubJsonTreeList("list")[0].GetString("uid");
        // What he has before the fights, so that the sum at the end shows only what they brought.
        int sugar = player.Record.GetInt("union_score");

        // The first of three tries. It brings nothing, yet it is used up like the others.
        Assert.Equal(0, await Rally(player, boss, damage: 0));
        int earned = await Rally(player, boss, damage: 500);
        // The third try, this time without a rally and again without a blow.
        await player.Do("monster/attackUnionBossStart", ("boss_uid", boss), ("team", Team(player)));
        Assert.Equal(0, (await player.Do("monster/attackUnionBossOver", ("boss_uid", boss), ("hp_dmg", 0), ("hero_state", new JsonTree()))).GetInt("union_score"));
        // The score may have grown only by what the second try earned; the pair also makes sure
        // that this was more than 0, as otherwise the sum would prove nothing.
        Assert.Equal((true, sugar + earned), (earned > 0, player.Record.GetInt("union_score")));

        // One rally and one direct fight more are both refused, so both draw on the same count.
        Assert.Equal("s_boss_times_used_up", await player.Try("monster/attackUnionBossStart", ("boss_uid", boss), ("team", Team(player))));
        Assert.Equal("s_boss_times_used_up", await player.Try("castle/createJijie", ("target_uid", boss), ("time_type", 0), ("teams", Trees.Of(("0", Team(player))))));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Whoever_is_dismissed_during_his_fight_is_paid_for_it(bool isRally)
    {
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day).AddHours(4);
        using ServerClient leader = await Grown("Rowan"), member = await Grown("Bram");
        await leader.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1000));
        await leader.Do("guild/createGuild", ("name", "Short Visit"), ("logo", "guild_logo_1"));
        // Lets the request to join that follows take effect at once, without the leader's consent.
        await leader.Do("guild/setAutoJoin", ("auto_join", true));
        await member.Do("guild/requestJoin", ("gid", leader.Record.GetString("guild.gid")));
        string boss = (await member.Do("monster/getUnionBossList")).GetSubJsonTreeList("list")[0].GetString("uid");
        // Passed to Rally it runs between the start and the end of the battle; the direct fight
        // calls it at the same point.
        Task Dismiss() => leader.Do("guild/kickMember", ("mem_uid", member.Uid));
        if (isRally)
        {
            Assert.True(await Rally(member, boss, 500, Dismiss) > 0);
            return;
        }
        await member.Do("monster/attackUnionBossStart", ("boss_uid", boss), ("team", Team(member)));
        await Dismiss();
        // A reply without a score counts as 0 and so fails the check.
        Assert.True((await member.Do("monster/attackUnionBossOver", ("boss_uid", boss), ("hp_dmg", 500), ("hero_state", new JsonTree()))).GetInt("union_score", 0) > 0);
    }

    /// <summary>A small guild meets a smaller boss, and the last blow may be a neighbour's while nobody looks.</summary>
    [Fact]
    public async Task Whoever_fights_in_the_morning_hears_in_the_evening_that_the_guild_has_won()
    {
        // A fixed day and not the current one, so that what the neighbours do does not change with
        // the day the test is run.
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.DayOf(new DateTime(2031, 3, 3, 12, 0, 0, DateTimeKind.Utc))).AddHours(2);
        using ServerClient player = await Grown("Rowan");
        // The smallest of the guilds that take anybody in. The list is read before he joins, so
        // its number of members does not include him.
        JsonTree guild = (await player.Do("guild/listGuilds")).GetSubJsonTreeList("list").Where(static guild => guild.GetBool("auto_join")).MinBy(static guild => Members(guild))!;
        await player.Do("guild/requestJoin", ("gid", guild.GetString("uid")));
        List<bool> stood = [];
        for (int day = 0; day < 10; day++)
        {
            JsonTree boss = (await player.Do("monster/getUnionBossList")).GetSubJsonTreeList("list")[0];
            JsonTree health = boss.GetSubJsonTree("hero_state")!.Values.OfType<JsonTree>().Single();
            // His fair share of one fight, with himself added to the members. With 120,000 health
            // and 3 others it is 120,000 / 3 / 4 = 10,000, so his three fights take a quarter.
            // Division rounds down, so he never takes more than his share.
            int fair = health.GetInt("max_hp") / 3 / (Members(guild) + 1);
            for (int fight = 0; fight < 3; fight++)
            {
                await player.Do("monster/attackUnionBossStart", ("boss_uid", boss.GetString("uid")), ("team", Team(player)));
                await player.Do("monster/attackUnionBossOver", ("boss_uid", boss.GetString("uid")), ("hp_dmg", fair), ("result", "fail"), ("hero_state", new JsonTree()));
            }
            // Notes for each day whether the boss still stands after his three fights. Only then
            // is a later victory one that the neighbours have brought about.
            stood.Add(!(await player.Do("monster/getUnionBossList")).GetSubJsonTreeList("list")[0].GetBool("kill"));
            _server.Clock.StandsAt += TimeSpan.FromDays(1);
            await player.Do("sync/slowSync");
        }
        int letters = _server.World.Records.Get(player.Uid).Tree.GetSubJsonTreeList("private.mails").Count(static letter => letter.GetString("id") == "union_boss");
        Assert.DoesNotContain(false, stood);
        // The neighbours need not win every day, but on at least three of ten. More than ten
        // letters would mean that some day was told twice.
        Assert.InRange(letters, 3, 10);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // somebody has looked at the new day's boss meanwhile
    public async Task A_fight_against_the_guilds_boss_may_last_past_the_end_of_the_day(bool isNextHere)
    {
        // One minute before the day ends; the two minutes added later lead one minute into the
        // next.
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 1).AddMinutes(-1);
        using ServerClient player = await Grown("Rowan");
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1000));
        await player.Do("guild/createGuild", ("name", "Night Shift"), ("logo", "guild_logo_1"));
        string boss = (await player.Do("monster/getUnionBossList")).GetSubJsonTreeList("list")[0].GetString("uid");
        await player.Do("monster/attackUnionBossStart", ("boss_uid", boss), ("team", Team(player)));
        _server.Clock.StandsAt += TimeSpan.FromMinutes(2);
        await player.Do("sync/slowSync");
        // Asking for the list brings up the boss of the new day, while the fight still goes on
        // under the uid of the old one.
        if (isNextHere) await player.Do("monster/getUnionBossList");

        JsonTree end = await player.Do("monster/attackUnionBossOver", ("boss_uid", boss), ("hp_dmg", 500), ("result", "fail"), ("hero_state", new JsonTree()));

        // The blow counts in full and is paid in score and money, although its day is over.
        Assert.Equal((500, true, true), (end.GetInt("damage"), end.GetInt("union_score") > 0, end.GetInt("money") > 0));
        // The second end of the same fight is known as a repetition even on the new day.
        Assert.True((await player.Do("monster/attackUnionBossOver", ("boss_uid", boss), ("hp_dmg", 500))).GetBool("repeat_request"));
    }

    [Fact]
    public async Task So_may_the_fight_of_a_rally()
    {
        // Three hours are left, because Rally moves the clock on to each arrival and the battle
        // still has to begin on this day.
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 1).AddHours(-3);
        using ServerClient player = await Grown("Rowan");
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 1000));
        await player.Do("guild/createGuild", ("name", "Night Shift"), ("logo", "guild_logo_1"));
        string boss = (await player.Do("monster/getUnionBossList")).GetSubJsonTreeList("list")[0].GetString("uid");
        // The function runs after the battle has begun and before its end is sent. Day is read
        // only then, so the clock lands one minute into the day after the start.
        int earned = await Rally(player, boss, damage: 500, async () =>
        {
            _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 1).AddMinutes(1);
            await player.Do("sync/slowSync");
        });
        Assert.True(earned > 0);
        Assert.Equal(0, player.Record.GetInt("boss.union_boss")); // all fights of the new day are left
    }

    // Takes the number before the slash: "7/30" gives 7.
    private static int Members(JsonTree guild) => int.Parse(guild.GetString("mc").Split('/')[0], CultureInfo.InvariantCulture);

    // Takes a rally from its call to the end of its battle and gives the score it earned. The
    // battle always ends as "fail" with the given damage, and `meanwhile` runs while it is under
    // way. It moves the server's clock: to each arrival, and by half an hour at the end.
    private async Task<int> Rally(ServerClient player, string boss, int damage, Func<Task>? meanwhile = null)
    {
        string rally = (await player.Do("castle/createJijie", ("target_uid", boss), ("time_type", 0), ("teams", Trees.Of(("0", Team(player)))))).GetString("relation_uid");
        // Each refresh tells when the present leg ends, and the clock goes one second past that.
        // The second refresh therefore already answers with the arrival of the next leg.
        for (int leg = 0; leg < 2; leg++)
            _server.Clock.StandsAt = (await player.Do("castle/refreshMyRelation", ("relation_uid", rally))).GetTime("relation.arrive_time").AddSeconds(1);
        // The end of the battle has to name this report, so its uid is kept.
        string report = (await player.Do("castle/attackStart", ("relation_uid", rally))).GetString("report_uid");
        if (meanwhile is not null) await meanwhile();
        JsonTree end = await player.Do("castle/endOneBattle", ("relation_uid", rally), ("report_uid", report), ("result", "fail"), ("hp_dmg", damage), ("all_over", true), ("hero_state", new JsonTree()));
        _server.Clock.StandsAt += TimeSpan.FromMinutes(30);
        return end.GetInt("union_score");
    }

    // A team of one: the first hero in the record, so the same one each time. The player needs at
    // least one hero.
    private static JsonTree Team(ServerClient player) => Trees.Of((player.Record.GetSubJsonTree("hero")!.Keys[0], new JsonTree()));

    // Start and end of one fight against a world boss. Without `fallen` the end reports no hero's
    // state; with it that hero comes out with no health, which keeps him from fighting again that
    // day.
    private static async Task Fight(ServerClient player, string boss, int damage, string fallen = "")
    {
        await player.Do("monster/attackWorldBossStart", ("boss_uid", boss), ("team", Team(player)));
        JsonTree states = fallen.Length == 0 ? new JsonTree() : Trees.Of((fallen, Trees.Of(("hp", 0), ("hp_percent", 0f))));
        await player.Do("monster/attackWorldBossOver", ("boss_uid", boss), ("hp_dmg", damage), ("result", "fail"), ("hero_state", states));
    }

    // The first boss in the list at the server's present time, so it has to be asked for again
    // after a change of day.
    private static async Task<JsonTree> Boss(ServerClient player) => (await player.Do("monster/getWorldBossList")).GetSubJsonTreeList("boss_list")[0];

    // Syncs before it asks for the mail, so that prizes already due have arrived. Other letters
    // are left out.
    private static async Task<List<JsonTree>> PrizesOf(ServerClient player)
    {
        await player.Do("sync/slowSync");
        await player.Do("sync/slowSync");
        return (await player.Do("mail/getMails")).GetSubJsonTreeList("mails").FindAll(static letter => letter.GetString("id") == "world_boss");
    }

    // A player in the world whose heroes are raised to level 40. Without `server` he joins the one
    // of the base class. Whoever calls this has to dispose of the client.
    private async Task<ServerClient> Grown(string name, GameServer? server = null)
    {
        ServerClient client = await ServerClient.InWorld(server ?? _server, name);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 40));
        return client;
    }
}
