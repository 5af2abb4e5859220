/*
 * Plays the server's growth systems through a test client and checks that the power foretold
 * before a step is the power the record holds after it. Most tests start with Grown, which gives a
 * strong hero and a full bag, then send requests by their path and read the hero back with Hero. A
 * promise is worked out on the test's side, by changing a hero and asking HeroStrength for its
 * power, and is compared with t_cp in the record. Time is moved by hand, through a test command or
 * the server's clock, so forms run out without waiting.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.Heroes;

/// <summary>Every system by which heroes grow keeps what its screen promises.</summary>
[TakesLong]
public sealed class GrowthTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"] })
{
    // The hero whose power and looks are checked for outfit, mount and title, while the other
    // systems are checked on hero 100.
    private const string Host = "139";

    // Path and Body make the request, with Body given the hero's uid. Raised foretells the hero
    // after one step without asking the server. Steps is how many steps in a row are checked, so
    // the tables must offer at least that many from where Grown leaves the hero. Hero is the id of
    // the one whose power is compared.
    private sealed record GrowthSystem(string Path, Func<string, (string, object?)[]> Body, Func<JsonTree, GameTables, JsonTree> Raised, int Steps, string Hero = "100");

    // The keys are the names of the theory's cases. The memory row leaves memory_id empty because
    // the right value depends on how far the hero is at that moment; Filled puts it in just before
    // sending. Both form rows use one path and differ in form_id alone.
    private static readonly Dictionary<string, GrowthSystem> s_systems = new()
    {
        ["awakening"] = new("awake/breach", static _ => [("hero_id", "100")], Awakenings.Raised, 2),
        ["halo"] = new("aureole/upgradeAureoleStar", static uid => [("hero_uid", uid)], Aureoles.Raised, 7),
        ["comfort"] = new("sacrifice/sacrifice", static uid => [("hero_uid", uid), ("res_name", "wood")], static (hero, _) => Comforts.Raised(hero, "wood"), 2),
        ["form"] = new("hero_form/reqActivateHeroForm", static uid => [("hero_uid", uid), ("form_id", "1")], static (hero, _) => HeroForms.Changed(hero, "1", 1), 1),
        ["quick form"] = new("hero_form/reqActivateHeroForm", static uid => [("hero_uid", uid), ("form_id", "2")], static (hero, _) => HeroForms.Changed(hero, "2", 1), 1),
        ["memory"] = new("memory/activate", static uid => [("hero_uid", uid), ("memory_id", "")], NextMemory, 3),
        ["mount"] = new("ride/levelup", static _ => [("mount_type", "502")], NextMount, 3, Host),
        ["outfit"] = new("skin/upgradeSkin", static _ => [("skin_id", "2")], static (hero, _) => Belongings.Changed(hero, "outfits.2", hero.GetInt("belongings.outfits.2") + 1), 3, Host),
        ["title"] = new("title/activateTitle", static _ => [("id", "1")], static (hero, _) => Belongings.Changed(hero, "title", "1"), 1, Host),
    };

    // Only names go to the theory, and each case looks its delegates up by name. A new entry in
    // the dictionary is therefore tested without further work.
    public static TheoryData<string> Systems => [.. s_systems.Keys];

    private GameTables Tables => _server.World.Tables;

    [Theory]
    [MemberData(nameof(Systems))]
    public async Task The_power_shown_before_a_step_is_the_power_after_it(string name)
    {
        GrowthSystem system = s_systems[name];
        using ServerClient client = await Grown();
        // Each round begins with the hero as the last one left him, so the foretelling is also
        // tried on heroes already raised.
        for (var step = 0; step < system.Steps; step++)
        {
            JsonTree hero = Hero(client, system.Hero);
            // Worked out before the request, from the client's present record and the server's own
            // tables.
            var promised = HeroStrength.PowerOf(system.Raised(hero, Tables), Tables);
            var before = hero.GetInt("t_cp");
            // The loop below repeats the request until t_cp moves, since one step may take several
            // payments, as awakening does. A step without gain would give it nothing to wait for,
            // so that is ruled out first. The repeats are filled from the hero as he was before
            // the step and so ask for the same one.
            Assert.True(promised > before, $"{name} gives nothing");
            while (Hero(client, system.Hero).GetInt("t_cp") == before) await client.Do(system.Path, Filled(system.Body(hero.GetString("uid")), hero));
            Assert.Equal(promised, Hero(client, system.Hero).GetInt("t_cp"));
        }
    }

    // A rehearsal has two stages: the first request only leaves its result under xilian.prop_temp,
    // with the hero's power unchanged, and saveXilian then puts it on the hero. Five rounds show
    // that the promise also holds on top of results kept earlier.
    [Fact]
    public async Task A_rehearsal_changes_the_hero_as_promised_once_it_is_kept()
    {
        using ServerClient client = await Grown();
        var uid = Hero(client).GetString("uid");
        for (var time = 0; time < 5; time++)
        {
            var before = Hero(client).GetInt("t_cp");
            await client.Do("xilian/xilian", ("hero_uid", uid), ("type", 1), ("times", 1), ("save_condition", new List<object?> { 0 }));
            Assert.Equal(before, Hero(client).GetInt("t_cp"));
            // The waiting result is keyed by the hero's uid and is read before the save, while it
            // is still only a trial.
            var promised = HeroStrength.PowerOf(Rehearsals.Raised(Hero(client), client.Record.GetSubJsonTree($"xilian.prop_temp.{uid}")!, Tables), Tables);
            await client.Do("xilian/saveXilian", ("hero_uid", uid));
            Assert.Equal(promised, Hero(client).GetInt("t_cp"));
        }
    }

    // One request asks for 100 rehearsals but the coins pay for fewer, so the server does as many
    // as it can. With 100 coins and a price of 30, that would be three tries and 10 coins left
    // over.
    [Fact]
    public async Task Many_rehearsals_keep_what_was_asked_for_and_end_with_the_coins()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 90));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "G"), ("count", 300_000));
        var uid = Hero(client).GetString("uid");
        // The price depends on the band of the hero's level, so the 90 here must match the level
        // set above.
        var price = Rehearsals.Price(Tables.Need<XilianRow>("1"), Rehearsals.BandOf(90, Tables)!, 1);
        var coins = client.Record.GetInt("money");
        // With 100 or more affordable tries the coins would not be what ends the run, and with
        // fewer than two it would hardly be a series. Changed prices or starting coins show up
        // here rather than in the sums below.
        Assert.InRange(coins / price, 2, 99);

        List<JsonTree> tries = (await client.Do("xilian/xilian", ("hero_uid", uid), ("type", 1), ("times", 100), ("save_condition", new List<object?> { 2 }))).GetSubJsonTreeList("record");
        Assert.Equal((coins / price, coins % price), (tries.Count, client.Record.GetInt("money")));
        // Under this condition a try is kept exactly when its attack is above zero; a try that
        // brings zero or less is dropped.
        Assert.All(tries, one => Assert.Equal(one.GetInt("xilian.attack") > 0, one.GetBool("is_save")));
        // The hero starts without rehearsed attack, so the kept tries alone must add up to his
        // total.
        var gained = tries.Where(one => one.GetBool("is_save")).Sum(one => one.GetInt("xilian.attack"));
        Assert.Equal(gained, Hero(client).GetInt("xilian.attack"));
        // Entering again shows that the sum was stored with the player and not just told to the
        // client.
        await client.Enter();
        Assert.Equal(gained, Hero(client).GetInt("xilian.attack"));
        // What is left is coins % price, which is less than one try costs, so now the request is
        // refused as a whole.
        Assert.Equal("s_error_no_enough_money", await client.Try("xilian/xilian", ("hero_uid", uid), ("type", 1), ("times", 100), ("save_condition", new List<object?> { 2 })));
        // Diamonds are never spent on fewer than were asked for.
        Assert.Equal("s_error_no_enough_diamond", await client.Try("xilian/xilian", ("hero_uid", uid), ("type", 3), ("times", 100), ("save_condition", new List<object?> { 2 })));
    }

    // Two activations in a row pay for two days. After 86,460 seconds the first day is over by a
    // minute and the form still gives power; after 172,860 seconds the second is over too, and the
    // power is back at its old value.
    [Fact]
    public async Task A_form_ends_after_its_day_and_takes_its_power_along()
    {
        using ServerClient client = await Grown();
        (string, object?)[] festive = [("hero_uid", Hero(client).GetString("uid")), ("form_id", "1")];
        var before = Hero(client).GetInt("t_cp");
        await client.Do("hero_form/reqActivateHeroForm", festive);
        await client.Do("hero_form/reqActivateHeroForm", festive);
        await client.Do("test/execCmd", ("name", "modify_time"), ("seconds", 86_400 + 60));
        await client.Do("hero_form/reqUpgradeHeroForm", festive);
        Assert.True(Hero(client).GetInt("t_cp") > before, "a second day was paid");
        await client.Do("test/execCmd", ("name", "modify_time"), ("seconds", 86_400));
        // The client has asked nothing since the clock moved, so it enters anew to get a record
        // without the ended form.
        await client.Enter();
        Assert.Equal(("", before), (Hero(client).GetString("form.cur_id"), Hero(client).GetInt("t_cp")));
    }

    // The owner sends nothing after putting the forms on; only a friend's requests reach the
    // server. The forms are put on an hour apart, so they end at different times. At the friend's
    // first request 26 hours have passed for hero 100 and 25 for the host, more than the one day
    // each was given.
    [Fact]
    public async Task Others_meet_an_absent_hero_without_the_form_that_has_ended()
    {
        using ServerClient client = await Grown(), friend = await ServerClient.InWorld(_server, "Tilda");
        var before = Hero(client).GetInt("t_cp");
        foreach (var hero in (string[])["100", Host])
        {
            await client.Do("hero_form/reqActivateHeroForm", ("hero_uid", Hero(client, hero).GetString("uid")), ("form_id", "1"));
            _server.Clock.Shift += TimeSpan.FromHours(1);
        }
        for (var day = 0; day < 2; day++)
        {
            _server.Clock.Shift += TimeSpan.FromDays(1);
            await friend.Do("mail/getMails");
        }
        // Read from the server's world, because the owner's client has had no answer since the
        // forms ended. The uids do not change, so they can still come from the client's copy.
        JsonTree record = _server.World.Records.Get(client.Uid).Tree;
        Assert.Equal((before, ""), (record.GetSubJsonTree($"hero.{Hero(client).GetString("uid")}")!.GetInt("t_cp"), record.GetString($"hero.{Hero(client, Host).GetString("uid")}.form.cur_id")));
    }

    // Guards against ends being handled in the order in which forms were put on. Hero 100 gets
    // three days, 72 hours, and the host gets one day 25 hours later. At hour 50 the host's form
    // is 25 hours old and gone, while the earlier one has 22 hours left.
    [Fact]
    public async Task A_form_ends_before_one_that_was_put_on_earlier_for_longer()
    {
        using ServerClient client = await Grown(), friend = await ServerClient.InWorld(_server, "Tilda");
        for (var day = 0; day < 3; day++) await PutOn("100");
        await Pass(25);
        await PutOn(Host);
        await Pass(25);
        Assert.Equal(("1", ""), (FormOf("100"), FormOf(Host)));

        Task PutOn(string hero) => client.Do("hero_form/reqActivateHeroForm", ("hero_uid", Hero(client, hero).GetString("uid")), ("form_id", "1"));

        // Moving the clock does nothing by itself to a record; the friend's request afterwards
        // gives the server the occasion to end what is due.
        Task Pass(int hours)
        {
            _server.Clock.Shift += TimeSpan.FromHours(hours);
            return friend.Do("mail/getMails");
        }

        string FormOf(string hero) => _server.World.Records.Get(client.Uid).Tree.GetString($"hero.{Hero(client, hero).GetString("uid")}.form.cur_id");
    }

    // The stored strength is spoilt together with the mark of the tables it was reckoned with.
    // Entering must then reckon it anew, for the total power as well as for a single amount.
    [Fact]
    public async Task Whoever_comes_back_finds_his_heroes_as_strong_as_new_tables_make_them()
    {
        using ServerClient client = await Grown();
        (string hero, var power, var attack) = ($"hero.{Hero(client).GetString("uid")}", Hero(client).GetInt("t_cp"), Hero(client).GetFloat("n_cp.attack"));
        await _server.World.Transactions.RunFor(client.Uid, call =>
        {
            call.Player.Set("private.tables", "older ones");
            // One is far from the true values, so an entry that leaves the stored strength alone
            // cannot pass.
            call.Player.Set($"{hero}.t_cp", 1);
            call.Player.Set($"{hero}.n_cp.attack", 1f);
        });
        await client.Enter();
        Assert.Equal((power, attack), (Hero(client).GetInt("t_cp"), Hero(client).GetFloat("n_cp.attack")));
    }

    // Outfit, mount and title belong to the player but must reach the hero's figure. The outfit
    // has to be gained with upgradeSkin before selectSkin can put it on.
    [Fact]
    public async Task Everybody_sees_outfit_mount_and_title_on_the_figure_that_fights()
    {
        using ServerClient client = await Grown();
        await client.Do("skin/upgradeSkin", ("skin_id", "2"));
        await client.Do("skin/selectSkin", ("skin_id", "2"));
        await client.Do("ride/levelup", ("mount_type", "502"));
        await client.Do("title/activateTitle", ("id", "1"));
        // Built from the hero's record as for a fight, so this checks what others see and not
        // merely what the player owns.
        JsonTree fighter = BattleHero.Of(Hero(client, Host));
        Assert.Equal(("outfit_captain", "war_ram", "s_title_1"), (fighter.GetString("res_path"), fighter.GetString("ride_path"), fighter.GetString("name")));
        Assert.Single(fighter.GetSubJsonTree("ride_skill")!.Keys);
        await client.Do("skin/pullOffSkin");
        // Without an outfit the figure falls back to the look its own table row gives.
        Assert.Equal(Tables.Need<ObjectRow>(Host).ResPath, Hero(client, Host).GetString("res_path"));
    }

    // A deed counts only if its task was set before and the level is the one asked for: the first
    // win at 1108 comes too early, and the one at 1208 is elsewhere. After waking, the deed is
    // used up and a second try has to wait again.
    [Fact]
    public async Task A_promised_deed_at_a_heros_side_wakes_him_once()
    {
        using ServerClient client = await Grown();
        var uid = Hero(client).GetString("uid");
        for (var paid = 0; paid < 2; paid++) await client.Do("awake/breach", ("hero_id", "100"));
        await client.Do("test/execCmd", ("name", "did"), ("id", "mainline.win"), ("of", "1108"));
        Assert.Equal("s_awake_task_waits", await client.Try("awake/doAwake", ("hero_uid", uid)));
        await client.Do("awake/setCurrentTask", ("task_id", "1001"));
        await client.Do("test/execCmd", ("name", "did"), ("id", "mainline.win"), ("of", "1208"));
        Assert.Equal("s_awake_task_waits", await client.Try("awake/doAwake", ("hero_uid", uid)));
        await client.Do("test/execCmd", ("name", "did"), ("id", "mainline.win"), ("of", "1108"));
        await client.Do("awake/doAwake", ("hero_uid", uid));
        // The star came from the deed, so the two breaches paid at the start are still there and
        // count towards the next one.
        Assert.Equal((2, 2), (Hero(client).GetInt("awake.star"), Hero(client).GetInt("awake.breach")));
        Assert.Equal("s_awake_task_waits", await client.Try("awake/doAwake", ("hero_uid", uid)));
        while (Hero(client).GetInt("awake.star") == 2) await client.Do("awake/breach", ("hero_id", "100"));
        // A star reached by paying uses up the breaches, so the count begins again at zero.
        Assert.Equal(0, Hero(client).GetInt("awake.breach"));
    }

    // Here the deed is done but doAwake is not called before stones are given. The star must come
    // from the deed and leave the stones to the next star; had they paid for it, the breach count
    // would be back at zero instead of equal to the number given.
    [Fact]
    public async Task Stones_given_after_the_deed_count_towards_the_star_after_it()
    {
        using ServerClient client = await Grown();
        await client.Do("awake/setCurrentTask", ("task_id", "1001"));
        await client.Do("test/execCmd", ("name", "did"), ("id", "mainline.win"), ("of", "1108"));
        var given = 0;
        for (; Hero(client).GetInt("awake.star") < 2; given++) await client.Do("awake/breach", ("hero_id", "100"));
        Assert.Equal(given, Hero(client).GetInt("awake.breach"));
        // The deed has already brought its star, so it cannot be claimed a second time.
        Assert.Equal("s_awake_task_waits", await client.Try("awake/doAwake", ("hero_uid", Hero(client).GetString("uid"))));
        await client.Do("awake/breach", ("hero_id", "100"));
    }

    // Task 1001 is finished for hero 100 but not yet claimed when task 1021 is set for hero 102.
    // Claiming the first must leave the second in place, or the win at 1308 would count for
    // nothing and hero 102 could not wake.
    [Fact]
    public async Task A_deed_under_way_goes_on_when_another_hero_wakes()
    {
        using ServerClient client = await Grown();
        await client.Do("test/execCmd", ("name", "activateAllHeros"));
        foreach (var (task, level) in ((string, string)[])[("1001", "1108"), ("1021", "1308")])
        {
            await client.Do("awake/setCurrentTask", ("task_id", task));
            // Falls between setting the second task and doing its deed, the one moment at which
            // the running task could be lost.
            if (task == "1021") await client.Do("awake/doAwake", ("hero_uid", Hero(client).GetString("uid")));
            await client.Do("test/execCmd", ("name", "did"), ("id", "mainline.win"), ("of", level));
        }
        await client.Do("awake/doAwake", ("hero_uid", Hero(client, "102").GetString("uid")));
        Assert.Equal("", client.Record.GetString("awake.current_task_id"));
    }

    // Tests the edge of what is asked: 49 gifts are refused, and the fiftieth earns the title.
    [Fact]
    public async Task Titles_are_earned_by_deeds_and_only_then_worn()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "did"), ("id", "friend.gift"), ("count", 49));
        Assert.Equal("s_title_not_earned", await client.Try("title/activateTitle", ("id", "5")));
        await client.Do("test/execCmd", ("name", "did"), ("id", "friend.gift"), ("count", 1));
        await client.Do("title/activateTitle", ("id", "5"));
        Assert.Equal("5", client.Record.GetString("title.activated"));
    }

    [Fact]
    public async Task Whoever_had_done_enough_before_less_was_asked_for_gets_his_title()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // The count is already at the target while the status is still empty, a state that no
        // further deed would bring to an end. Entering has to notice it.
        JsonTree whole = JsonTree.Create("value", _server.World.Tables.Row<TitleRow>("10")!.TargetValue, "status", "");
        await _server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", call => call.Player.Set("title.title_list.10", whole));
        await client.Enter();
        await client.Do("title/activateTitle", ("id", "10"));
    }

    [Fact]
    public async Task Friends_are_tied_when_both_have_joined_and_grow_with_the_weaker_one()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        Assert.Null(Hero(client).GetSubJsonTree("fetter.101"));
        await client.Do("test/execCmd", ("name", "activateAllHeros"));
        Assert.Equal((1, 1), (Hero(client).GetInt("fetter.101.level"), Hero(client, "101").GetInt("fetter.100.level")));
        // Worked on copies, so the qualities set here touch neither the client's record nor the
        // later checks.
        JsonTree grand = Hero(client).CopyTrees();
        grand.SetInt("quality", 7);
        // One strong hero is not enough: the friend's quality holds the bond at level 1 until it
        // is raised as well, as the next check does.
        Assert.Equal(1, Bonds.Of(grand, [Hero(client, "101")], Tables).GetInt("101.level"));
        JsonTree friend = Hero(client, "101").CopyTrees();
        friend.SetInt("quality", 5);
        Assert.Equal(2, Bonds.Of(grand, [friend], Tables).GetInt("101.level"));

        // Each step that is promised brings something, and after the last one nothing more comes.
        FetterRow bond = Tables.Rows<FetterRow>().First(static row => row.HeroId == "100" || row.TriggerHeroId == "100");
        EffectRow effect = Tables.Need<EffectRow>(bond.EffectId);
        List<(QualityStep Step, int Level)> rises = [.. Bonds.Rises(bond.EffectId, Tables)];
        // The rises must run from 2 to the highest level without a gap; a highest level of 5 gives
        // 2, 3, 4, 5.
        Assert.Equal(Enumerable.Range(2, effect.MaxLevel - 1), rises.Select(static rise => rise.Level));
        Assert.All(rises, rise => Assert.True(GrownValue.At(effect, Bonds.LevelOf(rise.Step)) > GrownValue.At(effect, rise.Level - 1)));
    }

    // The record keys heroes by uid, so the table id is searched for among the values. It throws
    // if the player does not have the hero.
    private static JsonTree Hero(ServerClient client, string id = "100") =>
        client.Record.GetSubJsonTree("hero")!.Values.OfType<JsonTree>().First(hero => hero.GetString("id") == id);

    private static JsonTree NextMount(JsonTree hero, GameTables tables)
    {
        // The record holds the id of the mount's present row. Without such a row own is null, and
        // Mounts.Next is asked for the step that comes first.
        RideRow? own = tables.Row<RideRow>(hero.GetString("belongings.mounts.502"));
        return Belongings.Changed(hero, "mounts.502", Mounts.Next("502", own, tables)!.Id);
    }

    // Raises a copy, since the hero passed in is the client's own record and is needed unchanged
    // for the request. Quality and sub-quality move together as one step; at the highest step
    // there is no next one and this throws.
    private static JsonTree NextMemory(JsonTree hero, GameTables tables)
    {
        JsonTree raised = hero.CopyTrees();
        QualityStep next = QualitySteps.After(QualityStep.Of(hero), tables)!.Value;
        raised.SetInt("quality", next.Quality);
        raised.SetInt("sub_quality", next.SubQuality);
        return raised;
    }

    // Replaces memory_id with the level after the hero's present one, so a hero at level 8 asks
    // for "9". Other parts pass through unchanged.
    private (string, object?)[] Filled((string Key, object? Value)[] body, JsonTree hero) =>
        [.. body.Select(part => part.Key == "memory_id" ? (part.Key, $"{QualitySteps.LevelOf(QualityStep.Of(hero), Tables) + 1}") : part)];

    /// <summary>A player for whom everything is open, with a bag full of whatever any step takes.</summary>
    private async Task<ServerClient> Grown()
    {
        ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 90));
        await client.Do("test/execCmd", ("name", "setHeroQuality"), ("quality", 7));
        // Materials are picked by the start of their id, so new ones with the same start land in
        // the bag without a change here.
        IEnumerable<string> materials = Tables.Rows<ItemRow>().Select(static row => row.Id).Where(static id => id.StartsWith("50", StringComparison.Ordinal));
        foreach (var id in (string[])["G", "invite_knight_m", .. materials])
            await client.Do("test/execCmd", ("name", "addItem"), ("id", id), ("count", 1_000_000));
        await client.Do("test/execCmd", ("name", "did"), ("id", "pay"), ("of", "stamina"), ("count", 100_000));
        return client;
    }
}
