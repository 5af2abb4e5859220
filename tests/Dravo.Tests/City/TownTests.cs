/*
 * Sends town requests to a server whose clock stands where the test puts it, and compares the
 * player's record with the config tables. Owner starts each player at the same moment with the
 * castle opened; after that a test moves Now and sends requests. Do is used for requests that
 * should succeed, Try for the message of a refusal. Where no request leads to the state needed,
 * Change and Run write it in a transaction. Time has no effect by itself here: its results are
 * seen when a later request settles them.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.City;

/// <summary>The castle on the server: prices, times and yields, and what time does to it.</summary>
public sealed class TownTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 })
{
    // A fixed moment, so that finishing times can be compared to the second.
    private static readonly DateTime s_start = new(2030, 3, 4, 10, 0, 0, DateTimeKind.Utc);

    // Setting this pins the clock, and += moves it on from where it stands. Between two requests
    // no time passes unless a test says so.
    private DateTime Now
    {
        get => _server.Clock.UtcNow;
        set => _server.Clock.StandsAt = value;
    }

    private GameTables Tables => _server.World.Tables;

    [Fact]
    public async Task A_building_costs_takes_and_gives_what_its_table_says()
    {
        using ServerClient player = await Owner("Rowan");
        // The row of the level to be reached holds the price and the time, so the step from 1 to 2
        // reads row 2.
        NatureTempleRow next = Tables.Need<NatureTempleRow>("2");
        JsonTree reply = await player.Do("nature_temple/upgradeNatureTemple");
        Assert.Equal(2000 - next.WoodConsume, player.Record.GetInt("wood"));
        Assert.Equal(s_start.AddSeconds(next.NeedTime), reply.GetTime("cd"));
        // One second before the end the check must change nothing; one second later the same check
        // must raise the level.
        Now += TimeSpan.FromSeconds(next.NeedTime - 1);
        await player.Do("nature_temple/checkUpgradeFinish");
        Assert.Equal(1, player.Record.GetInt("nature_temple.level"));
        Now += TimeSpan.FromSeconds(1);
        await player.Do("nature_temple/checkUpgradeFinish");
        Assert.Equal((2, false), (player.Record.GetInt("nature_temple.level"), player.Record.GetBool("nature_temple.in_cd")));

        // The sync at this hour settles what has grown so far, so the three hours that follow are
        // measured alone, at the yield of level 2.
        Now = s_start.AddHours(1);
        await player.Do("sync/slowSync");
        var wood = player.Record.GetInt("wood");
        Now += TimeSpan.FromHours(3);
        await player.Do("sync/slowSync");
        Assert.Equal(wood + 3 * next.GetWood, player.Record.GetInt("wood"));
        // A month away fills the Larder and no more.
        Now += TimeSpan.FromDays(30);
        await player.Do("sync/slowSync");
        Assert.Equal(Tables.Need<StoreRow>("1").WoodCapacity, player.Record.GetInt("wood"));
    }

    [Fact]
    public async Task Two_builders_work_and_a_third_building_waits()
    {
        using ServerClient player = await Owner("Rowan");
        await player.Do("town/updateStoreLevel");
        Assert.Equal("s_build_is_upgrading", await player.Try("town/updateStoreLevel"));
        // The first stones of the tower are laid at once.
        await player.Do("prison/upgradeLevel");
        Assert.Equal(1, player.Record.GetInt("prison.level"));
        // With the store still being built, this takes the second builder; the tower, done at
        // once, has not kept one.
        await player.Do("altar/upgradeAltar");
        Assert.Equal("s_build_queue_full", await player.Try("castle_wall/upgradeCastleWall"));
        // No check is sent for the two that are done: the order for the wall has to settle them
        // itself before it looks for a free builder.
        Now += TimeSpan.FromMinutes(1);
        await player.Do("castle_wall/upgradeCastleWall");
        Assert.Equal((2, 2), (player.Record.GetInt("town.store.level"), player.Record.GetInt("altar.level")));
    }

    [Fact]
    public async Task Whoever_is_in_a_hurry_pays_the_servers_price_and_nothing_for_what_is_over()
    {
        using ServerClient player = await Owner("Rowan");
        // With the buildings at level 6, the next wall is row 7.
        await Change(player, record => TownBuilding.All.ToList().ForEach(building => record.Set($"{building.Path}.level", 6)));
        await Change(player, static record => record.Set("diamond", 1000));
        CityWallRow next = Tables.Need<CityWallRow>("7");
        await player.Do("castle_wall/upgradeCastleWall");
        Assert.Equal("s_error_no_enough_diamond", await player.Try("castle_wall/speedUpUpgrade", ("diamond", 0)));
        // The client claims a price of 0 here too, but this path ignores the claim and takes what
        // the server works out.
        await player.Do("speed_up/speedUp", ("speed_up_type", 3), ("cost_type", 2), ("params", Trees.Of(("diamond", 0))));
        // The clock has not moved since the order, so the price is that of the whole building
        // time.
        var price = TownPrices.Upgrade(Tables, next.NeedTime);
        Assert.True(price > 0);
        Assert.Equal((7, 1000 - price), (player.Record.GetInt("castle_wall.level"), player.Record.GetInt("diamond")));
        // The same once more finds nothing to hurry.
        await player.Do("speed_up/speedUp", ("speed_up_type", 3), ("cost_type", 2), ("params", Trees.Of(("diamond", 0))));
        Assert.Equal(1000 - price, player.Record.GetInt("diamond"));
    }

    [Fact]
    public async Task Hurt_heroes_heal_with_broth_or_slowly_by_themselves()
    {
        using ServerClient player = await Owner("Rowan");
        var hero = player.Record.GetSubJsonTree("hero")!.Keys[0];
        await Change(player, record => record.SetHealth(hero, 0.0001f));
        // A ten-thousandth of the health would round to nothing, yet a hero who is not down shows
        // at least 1 hp.
        Assert.Equal(1, (await player.Do("castle/getAllHeroState")).GetInt($"{hero}.hp"));
        await Change(player, record => record.SetHealth(hero, 0.5f));
        Assert.Equal(0.5f, (await player.Do("castle/getAllHeroState")).GetFloat($"{hero}.hp_percent"), 3);
        // Rest brings back a hundredth of the health an hour: 0.5 becomes 0.52 after two.
        Now += TimeSpan.FromHours(2);
        Assert.Equal(0.52f, (await player.Do("castle/getAllHeroState")).GetFloat($"{hero}.hp_percent"), 3);
        await player.Do("altar/startHeal", ("produceCount", 0), ("hero_uids", new List<string> { hero }));
        Assert.Equal("s_heal_is_running", await player.Try("altar/finishHeal"));
        Now = player.Record.GetTime("altar.heal_finish_time");
        await player.Do("altar/finishHeal");
        Assert.Equal(1f, (await player.Do("castle/getAllHeroState")).GetFloat($"{hero}.hp_percent"));
        Assert.Empty(player.Record.GetSubJsonTree("altar.heal_hero_list")!);
    }

    [Fact]
    public async Task Broth_heals_what_it_was_paid_for_and_nobody_who_is_away()
    {
        using ServerClient player = await Owner("Rowan");
        await player.Do("test/execCmd", ("name", "activateAllHeros"));
        List<string> heroes = player.Record.GetSubJsonTree("hero")!.GetKeys();
        (string scratched, string marching) = (heroes[0], heroes[1]);
        await Change(player, record =>
        {
            // The marching hero has to make up the price, so he gets much health and lacks half of
            // it. The other lacks a thousandth, too little to show once the wood is given back.
            record.Set($"hero.{marching}.n_cp.max_hp", 10_000);
            record.SetHealth(scratched, 0.999f);
            record.SetHealth(marching, 0.5f);
        });
        var wood = player.Record.GetInt("wood");
        await player.Do("altar/startHeal", ("produceCount", 0), ("hero_uids", new List<string> { scratched, marching }));
        Assert.True(player.Record.GetInt("wood") < wood);
        // Both changes come after the payment: one hero is hurt worse, the other leaves, and
        // neither may gain from it.
        await Change(player, record =>
        {
            record.SetHealth(scratched, 0.05f);
            record.SetAbsence(marching, "start_out");
        });
        // Nothing has been cooked for whoever left at once.
        Assert.Equal(wood, player.Record.GetInt("wood"));
        Assert.Equal([scratched], player.Record.GetSubJsonTree("altar.heal_hero_list")!.GetKeys());
        Now = player.Record.GetTime("altar.heal_finish_time");
        await player.Do("altar/finishHeal");
        JsonTree states = await player.Do("castle/getAllHeroState");
        // Only the thousandth he lacked when he paid is healed, so he stays close to 0.05; healing
        // him fully would give 1.
        Assert.InRange(states.GetFloat($"{scratched}.hp_percent"), 0.05f, 0.1f);
        // Away from home he gets neither broth nor rest.
        Assert.Equal(0.5f, states.GetFloat($"{marching}.hp_percent"), 2);
    }

    [Fact]
    public async Task Whoever_has_come_home_in_the_night_has_rested_by_the_morning()
    {
        using ServerClient player = await Owner("Rowan");
        var hero = player.Record.GetSubJsonTree("hero")!.Keys[0];
        // The land must have no holder, so the march does not meet another player's claim.
        Land field = Land.Today(_server.World, player.Record.GetString("nation_id"), false, "wood", 1, 30).First(land => LandBook.Holder(_server.World, land) is null);
        var march = (await player.Do("castle/startOutCastle", ("castle_uid", field.Uid), ("teams", Trees.Of(("0", Trees.Of((hero, new JsonTree()))))))).GetString("relation_uid");
        await Change(player, record => record.SetHealth(hero, 0.5f));
        // No request is sent between the withdrawal and five hours after the arrival. The rest
        // must still count from the arrival: 0.5 and five hundredths make 0.55.
        Now = (await player.Do("castle/withdraw", ("relation_uid", march))).GetTime("relation.arrive_time").AddHours(5);
        Assert.Equal(0.55f, (await player.Do("castle/getAllHeroState")).GetFloat($"{hero}.hp_percent"), 3);
    }

    [Fact]
    public async Task Nobody_guards_the_wall_who_is_away_and_wounds_come_along()
    {
        using ServerClient player = await Owner("Rowan");
        using ServerClient visitor = await Owner("Tilda");
        await player.Do("test/execCmd", ("name", "activateAllHeros"));
        List<string> heroes = player.Record.GetSubJsonTree("hero")!.GetKeys();
        (string hurt, string away) = (heroes[0], heroes[1]);
        // Both are put on the wall while at home; only afterwards does one leave, so the server
        // has to drop him when the team is looked at.
        await player.Do("town/updateTownDefenseTeam", ("team", Trees.Of((hurt, new JsonTree()), (away, new JsonTree()))));
        await Change(player, record =>
        {
            record.SetHealth(hurt, 0.5f);
            record.SetAbsence(away, "start_out");
        });
        JsonTree guards = (await visitor.Do("castle/getCastleDetailInfo", ("castle_uid", player.Uid))).GetSubJsonTree("pk_data")!;
        // In the data for a fight the defender's heroes carry "o-" before their id, here and in
        // hero_state.
        Assert.Equal([$"o-{hurt}"], guards.GetSubJsonTree("formation.0.heroes")!.GetKeys());
        Assert.Equal(0.5f, guards.GetFloat($"hero_state.o-{hurt}.hp_percent"), 2);
        // With the last one down, the others get up.
        await Change(player, record => record.SetHealth(hurt, 0));
        guards = (await visitor.Do("castle/getCastleDetailInfo", ("castle_uid", player.Uid))).GetSubJsonTree("pk_data")!;
        // One chosen guard is down and the other is away, so the server fills the wall with six
        // others.
        Assert.Equal(6, guards.GetSubJsonTree("formation.0.heroes")!.Count);
    }

    [Fact]
    public async Task Lessons_and_drills_make_heroes_stronger_and_lessons_can_be_forgotten()
    {
        using ServerClient player = await Owner("Rowan");
        await Change(player, static record =>
        {
            // Two points pay for exactly two lessons, and the 50 diamonds are what forgetting them
            // costs.
            record.Set("town.college.point", 2);
            record.Set("diamond", 50);
        });
        var power = player.Record.GetInt("t_cp");
        // Lesson 2001 is refused until 2000 has been learned, though there are points enough.
        Assert.Equal("s_town_skill_last_level", await player.Try("town/updateCollegeSkill", ("skill_id", "2001")));
        await player.Do("town/updateCollegeSkill", ("skill_id", "2000"));
        await player.Do("town/updateCollegeSkill", ("skill_id", "2001"));
        Assert.Equal("s_college_res_point_not_enough", await player.Try("town/updateCollegeSkill", ("skill_id", "2000")));
        Assert.True(player.Record.GetInt("t_cp") > power);
        await player.Do("town/resetCollegeSkill");
        // Forgetting gives back both points and takes the strength away again, down to the value
        // before the first lesson.
        Assert.Equal((power, 2, 0), (player.Record.GetInt("t_cp"), player.Record.GetInt("town.college.point"), player.Record.GetInt("diamond")));

        await player.Do("war_temple/upgradeWarTempleSkill", ("skill_id", "1001"));
        Assert.Equal("s_drill_is_running", await player.Try("war_temple/upgradeWarTempleSkill", ("skill_id", "1002")));
        Now = player.Record.GetTime("war_temple.skill.cd");
        await player.Do("war_temple/checkUpgradeSkillFinish");
        Assert.Equal(1, player.Record.GetInt("war_temple.skill.skills.1001.level"));
    }

    [Fact]
    public async Task A_guest_laughs_once_a_day_and_leaves_in_time()
    {
        using ServerClient captor = await Owner("Rowan");
        using ServerClient owner = await Owner("Tilda");
        var hero = owner.Record.GetSubJsonTree("hero")!.Keys[0];
        await Run(captor, call =>
        {
            // Without a tower nobody can be held. This refusal leaves the hero free, so the second
            // try in the same call can succeed.
            Assert.False(PotatoTower.Capture(call, call.Player, call.Other(owner.Uid), hero));
            call.Player.Set("prison.level", 1);
            Assert.True(PotatoTower.Capture(call, call.Player, call.Other(owner.Uid), hero));
        });
        Assert.Equal(10, (await captor.Do("prison/torture", ("hero_uid", hero))).GetInt("stamina"));
        Assert.Equal("s_tickled_today", await captor.Try("prison/torture", ("hero_uid", hero)));
        await owner.Do("sync/slowSync");
        // The owner's own record notes the captivity, and a sync before the time is up must leave
        // the note there.
        Assert.True(owner.Record.HaveProperty($"prison.captive.{hero}"));
        Now += TimeSpan.FromHours(Tables.Need<PrisonRow>("1").CaptiveKeepTime);
        await owner.Do("sync/slowSync");
        Assert.False(owner.Record.HaveProperty($"prison.captive.{hero}"));
        // The captor has not synced since, so his request has to notice by itself that the time is
        // over.
        Assert.Equal("s_guest_has_left", await captor.Try("prison/torture", ("hero_uid", hero)));
    }

    [Fact]
    public async Task A_kettle_makes_the_box_of_what_was_put_in()
    {
        using ServerClient player = await Owner("Rowan");
        // Two eggs, so that the second opening fails because the kettle is full and not for want
        // of an egg.
        await player.Do("test/execCmd", ("name", "addItem"), ("id", "brew_egg"), ("count", 2));
        await player.Do("alchemy/openAlchemyBox", ("slot_id", 1), ("item_id", "brew_egg"));
        Assert.Equal("s_alchemy_slot_full", await player.Try("alchemy/openAlchemyBox", ("slot_id", 1), ("item_id", "brew_egg")));
        Assert.Equal("s_alchemy_not_ready", await player.Try("alchemy/getAlchemyBox", ("slot_id", 1)));
        Now = player.Record.GetTime("alchemy.slots.1.cd");
        // The list holds an id followed by its count, both as text.
        Assert.Equal(["brew_box_3", "1"], (await player.Do("alchemy/getAlchemyBox", ("slot_id", 1))).GetStringList("item_list"));
        Assert.False(player.Record.HaveProperty("alchemy.slots.1"));
    }

    /// <summary>Both do the same things; only one of them looks in every hour, also while the clock is wrong.</summary>
    [Fact]
    public async Task A_month_in_many_steps_is_the_same_month_as_in_few()
    {
        using ServerClient often = await Owner("Rowan");
        using ServerClient seldom = await Owner("Tilda");
        // A fixed seed makes each run draw the same hours, delays and orders.
        Dice chance = new Dice(7);
        // At hour 50 the clock falls between 48.5 and 49.5, so it can run backwards from the step
        // before. The server must neither pay twice for such time nor lose it.
        for (var hour = 1; hour <= 30 * 24; hour++)
        {
            // Now and then the clock is an hour and a half behind.
            Now = s_start.AddHours(hour).AddSeconds(chance.Below(3600)) - (hour % 50 == 0 ? TimeSpan.FromHours(1.5) : TimeSpan.Zero);
            await often.Do("sync/slowSync");
            if (chance.Below(5) > 0) continue;
            var (path, body) = Choose(chance);
            // Refusals have to match as well: the player who was not seen for hours must be
            // brought up to date before the order is judged.
            Assert.Equal(await often.Try(path, body), await seldom.Try(path, body));
        }
        // This lies after the last step, which ends within an hour of day 30, so both are settled
        // at the same moment.
        Now = s_start.AddDays(31);
        await often.Do("sync/slowSync");
        await seldom.Do("sync/slowSync");
        string[] parts = ["wood", "water", "crystal", "diamond", "t_cp", "town", "castle_wall", "altar", "war_temple", "nature_temple", "prison"];
        Assert.Equal(parts.Select(part => often.Record.GetJson(part)), parts.Select(part => seldom.Record.GetJson(part)));
        // Two castles in which nothing was built would be equal too; the sum shows that the month
        // had work in it.
        Assert.True(TownBuilding.All.Sum(building => often.Record.GetInt($"{building.Path}.level")) > 20);
    }

    // Five draws in eight order a building, the other three a lesson, a drill or a hurry. Many
    // orders will be refused, which is wanted, as refusals are compared too.
    private static (string Path, (string, object?)[] Body) Choose(Dice chance) => chance.Below(8) switch
    {
        0 => ("town/updateCollegeSkill", [("skill_id", chance.Below(2) == 0 ? "1000" : "1001")]),
        1 => ("war_temple/upgradeWarTempleSkill", [("skill_id", $"{1001 + chance.Below(3)}")]),
        2 => ("speed_up/speedUp", [("speed_up_type", 1 + chance.Below(8)), ("cost_type", 2)]),
        _ => (TownBuilding.All[chance.Below(TownBuilding.All.Count)].UpgradeUrl, []),
    };

    // Sets the clock back to the start, so a second owner has to be made before the test moves
    // Now. The EXP opens the castle's features, and the sync settles the record before anything is
    // measured.
    private async Task<ServerClient> Owner(string name)
    {
        Now = s_start;
        ServerClient client = await ServerClient.InWorld(_server, name);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "EXP"), ("count", 9000));
        await client.Do("sync/slowSync");
        return client;
    }

    // Writes past the rules of the requests, then enters again so that the client goes on from the
    // changed record.
    private async Task Change(ServerClient client, Action<Dravo.Server.Players.PlayerWriter> change)
    {
        await Run(client, call => change(call.Player));
        await client.Enter();
    }

    // Runs the work as a transaction of this client with an empty request; through call.Other it
    // can write to a second player as well.
    private Task Run(ServerClient client, Action<PlayerCall> work) => _server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", work);
}
