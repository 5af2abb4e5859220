/*
 * Drives the growth screens through a playing client and compares what they show with what the
 * controllers and the server's records say. Walk is the shared path: it opens a screen, presses
 * its button until the road is complete or the goods run short, and checks the promised power
 * after every step. The other tests cover what a walk can't: clocks running out, closed features,
 * pages under other windows, shortages, and runs interrupted by closing a screen or restarting the
 * server. Each test builds its own PlayingClient, prepares it with commands, and in most cases
 * enters the city before a screen is shown. UIMgr.instance and ConfigManager.tables are shared
 * statics, so the class runs in the "client" collection.
 */
using System.Globalization;

namespace Dravo.Tests.Heroes;

/// <summary>Every way to grow is walked to its end in its own screen, as a player would.</summary>
[Collection("client"), TakesLong]
public sealed class GrowthRoadTests
{
    /// <summary>
    /// Upper bound for the steps of one walk, so that a button which changes the hero without ever
    /// reaching an end fails the test instead of looping forever.
    /// </summary>
    private const int LongestRoad = 120;
    /// <summary>
    /// Goods handed out before a walk or a form is begun, in amounts that should outlast it.
    /// </summary>
    private static readonly string[] s_materials = ["G", "invite_knight_m", "5044", "5045", "5046", "5047", "5048"];

    [Fact]
    public void Each_system_keeps_its_promises_from_the_first_step_to_the_last()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        // Level, quality and stamina are raised first so that they don't stop a walk before its
        // road ends.
        player.Command("setHeroLevel", "level", 100);
        player.Command("setHeroQuality", "quality", 7);
        player.Command("did", "id", "pay", "of", "stamina", "count", 1_000_000);
        HeroController heroes = player.Actor.GetHeroController()!;
        // Outfits and mounts are measured on the master hero, the other roads on hero 100, because
        // Walk compares the promise with the power of the hero it is given.
        JsonTree guest = heroes.GetHeroByID("100")!, host = heroes.GetMasterHero()!;
        player.Do(SampleScenes.City());

        // The memory rows name their own costs. Ids of three characters or fewer are left out, and
        // Distinct keeps a good needed by several rows from being added more than once.
        foreach (string item in ConfigManager.tables.Rows<MemoryRow>().SelectMany(static row => row.NeedItem).Where(static id => id.Length > 3).Append("G").Append("invite_knight_m").Distinct())
            player.Command("addItem", "id", item, "count", 1_000_000);
        // Memories are activated one by one from the step after the hero's present one. If he
        // stands at level 4, the first request is for 5, and the loop ends with HighestLevel
        // included.
        for (int step = QualitySteps.LevelOf(QualityStep.Of(guest), ConfigManager.tables) + 1; step <= QualitySteps.HighestLevel; step++)
            player.Ask("memory/activate", JsonTree.Create("hero_uid", guest.GetString("uid"), "memory_id", $"{step}"));

        Walk(player, "SkinUI", new JsonTree(), host, "growth");
        Walk(player, "MountUI", new JsonTree(), host, "growth");
        // Follows the mount walk, so the skills are taught on mounts that have already been
        // raised.
        TeachATrick(player);
        Walk(player, "HeroFormUI", JsonTree.Create("hero_uid", guest.GetString("uid"), "form_id", "1"), guest, "growth");
        Walk(player, "AureoleMainUI", guest, guest, "growth");
        // The same screen is walked once per resource, the resource name being the prefix of the
        // widgets that Walk reads.
        foreach (string good in Comforts.Resources) Walk(player, "SacrificeUI", JsonTree.Create("hero_uid", guest.GetString("uid")), guest, good);
    }

    /// <summary>
    /// Checks that a mount skill reads differently at level 2 than at level 1, then buys one
    /// improvement and compares the coins spent with the price on the button.
    /// </summary>
    private static void TeachATrick(PlayingClient player)
    {
        GameDriver game = player.Game;
        UIMgr.instance.ShowUI("MountUI");
        game.WaitFor("MountUI");
        (int coins, int herbs) = (Goods.Owned("money"), Goods.Owned("5047"));
        // Several rows share a skill, since a mount has a row per level, so one row per skill is
        // enough.
        foreach (RideRow mount in ConfigManager.tables.Rows<RideRow>().DistinctBy(static row => row.SkillId))
        {
            SkillRecord trick = JsonTree.Create("id", mount.SkillId, "level", 1);
            // The record made by hand holds just id and level; the table row is attached as its
            // prototype to supply the remaining fields.
            trick.Tree.prototype = ConfigManager.tables.Row<SkillRow>(mount.SkillId);
            string before = UIMount.Described(trick);
            trick.Level = 2;
            Assert.NotEqual(before, UIMount.Described(trick));
        }
        // Read before the click, because the button may show the price of the next level
        // afterwards.
        string price = game.TextOf("MountUI", "teach/Value");
        game.Click("MountUI", "teach");
        // The drop in herbs is the sign that the answer has arrived. Comparing the coins before
        // that would find nothing spent.
        game.Until(() => Goods.Owned("5047") < herbs, what: "a better trick");
        Assert.Equal(price, WidgetEx.Digits(coins - Goods.Owned("money")));
        UIMgr.instance.CloseUI("MountUI");
        game.Step();
    }

    /// <summary>
    /// Covers a worn form from its running clock through its end to its next level.
    /// </summary>
    [Fact]
    public void The_time_of_a_form_runs_and_the_page_follows_its_end()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = player.Game;
        player.Command("setHeroQuality", "quality", 7);
        foreach (string item in s_materials) player.Command("addItem", "id", item, "count", 1_000_000);
        JsonTree hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        player.Ask("hero_form/reqActivateHeroForm", JsonTree.Create("hero_uid", hero.GetString("uid"), "form_id", "1"));
        player.Do(SampleScenes.City());
        UIHeroForm.Show(hero.GetString("uid"), "1");
        game.WaitFor("HeroFormUI");
        // The text is taken twice with game time between; a clock that stands still would give the
        // same text.
        string before = State();
        game.Run(2.5f);
        Assert.NotEqual(before, State());

        // Puts the end one minute into the past in the client's own tree, so the test needn't wait
        // for the real end. The "o" format with the invariant culture keeps the text independent
        // of the machine's settings.
        hero.SetString("form.cur_overtime", GlobalManager.serverUTCTime.AddMinutes(-1).ToString("o", CultureInfo.InvariantCulture));
        game.Until(() => game.TextOf("HeroFormUI", "growth/take/Text") == Localization.Get("s_hero_form_put_on"), what: "the end of the form");
        Assert.Equal(Localization.Get("s_hero_form_level", 1), State());
        // A form that nobody wears can be improved, too.
        game.Click("HeroFormUI", "wear");
        // One step lets the question appear before it is answered.
        game.Step();
        game.ClickAnswer(0);
        game.Until(() => HeroFormController.GetHeroFormLevel(hero, "1") == 2, what: "a better form");

        // Reads the first entry of the shelf anew at each call, so the value is never a remembered
        // one.
        string State() => game.Widget("HeroFormUI", "shelf").GetComponent<XList>()![0].GetWidget<Label>("state")!.Text;
    }

    /// <summary>Screen, button and what opens, and the feature that must be open; "" for none.</summary>
    private static readonly (string Screen, string Button, string Opens, string Feature)[] s_doors =
    [
        ("HeroListUI", "heroAwake", "HeroAwakeUI", "awak"), ("HeroListUI", "heroForm", "HeroFormUI", ""), ("HeroListUI", "FuncTab/Karma", "KarmaUI", ""),
        ("HeroListUI", "FuncTab/Memory", "MemoryUI", ""), ("HeroListUI", "FuncTab/Strengthen", "StrengthenUI", ""),
        ("ActorDetailUI", "Skin", "SkinUI", "SkinUI"), ("ActorDetailUI", "ride", "MountUI", "MountUI"), ("ActorDetailUI", "titles", "TitleUI", ""),
    ];

    /// <summary>
    /// Runs with a new and a more advanced player so that doors are met in different states of
    /// progress.
    /// </summary>
    [Theory]
    [InlineData(SamplePlayer.New)]
    [InlineData(SamplePlayer.Middle)]
    public void Each_door_opens_or_says_when_it_will(string stage)
    {
        using PlayingClient player = new PlayingClient(stage);
        player.Do(SampleScenes.City());
        foreach ((string screen, string button, string opens, string feature) in s_doors)
        {
            // Clears what the previous door opened; otherwise a window or message left over could
            // satisfy the wait for the next one.
            UIMgr.instance.ResetAllUI();
            UIMgr.instance.ShowUI(screen);
            player.Game.WaitFor(screen);
            player.Game.Click(screen, button);
            // An empty feature name means the door has no condition. For the others the controller
            // decides whether the page or the passing message is expected, so the table needs no
            // knowledge of the player's stage.
            bool isOpen = feature.Length == 0 || player.Actor.GetFeatureController()!.IsFeatureOpen(feature);
            player.Game.Until(() => UIMgr.instance.IsUIActive(isOpen ? opens : "AutoHiddenMessageUI"), what: $"{opens} behind {button}");
        }
    }

    /// <summary>
    /// Holds the list of gains to the combat power: the parts must add up exactly for each hero, at
    /// three stages of a player's progress.
    /// </summary>
    [Theory]
    [InlineData(SamplePlayer.New)]
    [InlineData(SamplePlayer.Middle)]
    [InlineData(SamplePlayer.Complete)]
    public void All_that_growth_gives_now_adds_up_to_the_power_shown(string stage)
    {
        using PlayingClient player = new PlayingClient(stage);
        // Collects the roads that give something to at least one hero, across the whole party.
        HashSet<string> giving = [];
        foreach (JsonTree hero in player.Actor.GetHeroController()!)
        {
            List<HeroGain> gains = HeroGains.Of(hero, ConfigManager.tables);
            giving.UnionWith(gains.Where(static gain => gain.Power > 0).Select(static gain => gain.Road));
            // A road needs a text under "s_road_" plus its name, and may not take power away.
            Assert.All(gains, static gain => Assert.True(gain.Power >= 0 && LocalizationMgr.Exists("s_road_" + gain.Road), gain.Road));
            Assert.Equal(HeroController.GetCombatPower(hero), gains.Sum(static gain => gain.Power));
            // The last road takes what roundings leave, and that is next to nothing.
            float skills = hero.GetSubJsonTree("skill")!.Values.OfType<JsonTree>().Where(static skill => skill.GetBool("usable"))
                .Sum(static skill => ConfigManager.tables.Row<SkillLevelupRow>(skill.GetInt("level"))?.Level2power ?? 0);
            // Relies on the skills road being last in the list, since it absorbs the difference
            // between the rounded parts and the rounded total. If usable skills are worth 300, a
            // last gain from 298 to 302 passes.
            Assert.InRange(gains.Last().Power - skills, -2, 2);
        }
        // Only the complete player is expected to draw on this many roads; the names found are
        // printed when there are fewer.
        if (stage == SamplePlayer.Complete) Assert.True(giving.Count >= 14, string.Join(' ', giving));
    }

    /// <summary>Page, where it tells, and the road that it tells of.</summary>
    private static readonly (string Screen, string Label, string Road)[] s_pages =
    [
        ("EquipOnInfoUI", "now_power", "Equipment"), ("GemBoxUI", "now_power", "Gems"), ("KarmaUI", "now_power", "Bonds"), ("MemoryUI", "now_power", HeroGains.Memories),
        ("AureoleMainUI", "now_power", "Aureoles"), ("RuneUI", "power/new", "Runes"), ("RefineUI", "now/new", "Rehearsals"),
    ];

    /// <summary>
    /// Compares the number on a page with the gain computed for the same road, so that page and
    /// list can't drift apart.
    /// </summary>
    [Fact]
    public void Each_page_tells_what_its_road_gives_now()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        JsonTree hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        foreach ((string screen, string label, string road) in s_pages)
        {
            // These two pages need a slot besides the hero and have their own Show; the others
            // take the hero as their parameter.
            if (screen == "EquipOnInfoUI") UIEquipOnInfo.Show(hero.GetString("uid"), 1);
            else if (screen == "GemBoxUI") UIGemBox.Show(hero, GemController.GetGemIdByIndex(hero, "A", 1), "A", 1);
            else UIMgr.instance.ShowUI(screen, hero);
            player.Game.WaitFor(screen);
            int power = HeroGains.Of(road, hero, ConfigManager.tables).Power;
            // Rules out a road that gives nothing, where a page showing zero would agree without
            // proving much.
            Assert.True(power > 0, road);
            Assert.Equal(WidgetEx.Digits(power), player.Game.TextOf(screen, label));
            UIMgr.instance.CloseUI(screen);
            player.Game.Step();
        }
    }

    /// <summary>
    /// Feeds a hero one fruit and expects exactly one sleeping skill to wake and be announced.
    /// </summary>
    [Fact]
    public void Whoever_is_fed_until_a_skill_wakes_shows_it()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Command("addItem", "id", ItemController.s_expFruits[^1], "count", 1);
        // First throws when no hero has a sleeping skill, so the sample player must hold one. The
        // list is taken before the meal to be compared with the one after it.
        JsonTree hero = player.Actor.GetHeroController()!.First(static hero => SkillController.Asleep(hero).Count > 0);
        List<string> asleep = SkillController.Asleep(hero);
        player.Do(SampleScenes.City());
        UIMgr.instance.ShowUI("SimpleLevelUpUI", JsonTree.Create("hero", hero));
        player.Game.WaitFor("SimpleLevelUpUI");
        SceneObject meals = UIMgr.instance.FindUI("SimpleLevelUpUI")!.FindSubObjectRecursive("exp_list")!;
        // The meal of the last kind is the fruit added above, so the last box in the list is
        // clicked.
        UiInput.Current!.Click(meals.GetComponentsInChildren<XViewBox>().Last().Object);
        // The click on the screen finishes the meal; the window for the new skill is awaited after
        // it.
        UIMgr.instance.FindUI("SimpleLevelUpUI")!.GetComponent<XUI>()!.OnClickScreen();
        player.Game.WaitFor("NewSkillActivateUI");
        // Except leaves the skills that were asleep before and are not now. Single fails both when
        // none woke and when several did.
        string woken = Assert.Single(asleep.Except(SkillController.Asleep(hero)));
        Assert.Equal(Localization.Get(ConfigManager.tables.Row<SkillRow>(woken)!.Name), player.Game.TextOf("NewSkillActivateUI", "Name"));
    }

    /// <summary>
    /// Leaving the meal page for another screen must not lose what was already fed.
    /// </summary>
    [Fact]
    public void Whoever_goes_to_look_for_more_food_has_fed_his_hero()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        string apple = ItemController.s_expFruits[0];
        ItemController bag = player.Actor.GetItemController()!;
        player.Command("setHeroLevel", "level", 10);
        player.Command("addItem", "id", apple, "count", 1);
        player.Do(SampleScenes.City());
        JsonTree hero = player.Actor.GetHeroController()!.First();
        int eaten = hero.GetInt("exp");
        UIMgr.instance.ShowUI("SimpleLevelUpUI", JsonTree.Create("hero", hero));
        game.WaitFor("SimpleLevelUpUI");
        // The bag is counted once at the start and the loop runs one click further than that: with
        // 1 apple, left is 1 and then 0, so there are two clicks. The extra one finds no apple and
        // leads to the sources.
        for (int left = bag.GetItemCount(apple); left >= 0; left--) game.Click("SimpleLevelUpUI", "exp_list/0");
        game.WaitFor("ItemOutputUI");
        // The list may hold inactive buttons, so the first active one is touched; it must lead to
        // the level map.
        game.Touch(PlayerHand.PlaceOf(game.Widget("ItemOutputUI", "Sources").GetComponentsInChildren<Button>().First(static button => button.Object.ActiveInHierarchy).Object));
        game.WaitFor("LevelMapUI");
        // The bag is checked after the change of screen, since the meal may be settled with the
        // server at that point.
        game.Until(() => bag.GetItemCount(apple) == 0, what: "the meal");
        Assert.True(hero.GetInt("exp") > eaten);
    }

    [Fact]
    public void Whoever_has_neither_halo_nor_rehearsals_sees_the_ranking_and_the_last_page_comes_again()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        GameDriver game = player.Game;
        player.Do(SampleScenes.City());
        HeroRecord hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        // An empty open state stands for a hero with no page unlocked, so the click on the halo
        // tab must leave the ranking in place.
        UIStrengthen.Show(hero, new JsonTree());
        game.WaitFor("HeroRankUI");
        game.Click("StrengthenUI", "FuncTab/aureole");
        game.Run(0.5f);
        Assert.Equal((true, false), (UIMgr.instance.IsUIActive("HeroRankUI"), UIMgr.instance.IsUIActive("AureoleMainUI")));

        // With the hero's real state the same click now changes the page, and the ranking has to
        // give way.
        UIStrengthen.Show(hero, UIStrengthen.OpenStateOf(hero));
        game.WaitFor("HeroRankUI");
        game.Click("StrengthenUI", "FuncTab/aureole");
        game.WaitFor("AureoleMainUI");
        Assert.False(UIMgr.instance.IsUIActive("HeroRankUI"));
    }

    /// <summary>"Level up" stands beside both pages.</summary>
    [Fact]
    public void A_hero_who_rises_opens_his_locks_and_strengthens_his_bonds_in_open_pages()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = player.Game;
        player.Do(SampleScenes.City());
        // Level 1 keeps the rehearsals locked and the bonds weak, so that the rise to 60 has
        // something to change.
        player.Command("setHeroLevel", "level", 1);
        HeroRecord hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        UIMgr.instance.ShowUI("KarmaUI", hero);
        game.WaitFor("KarmaUI");
        // Look is called before and after the rise on the same open page, and the two sets of what
        // it finds must differ.
        MidstOfIt bonds = new MidstOfIt(game, "KarmaUI");
        HashSet<string> weak = bonds.Look();
        // Opened over the bonds page, which stays open beneath and has to follow the rise as well.
        UIStrengthen.Show(hero, UIStrengthen.OpenStateOf(hero));
        game.WaitFor("StrengthenUI");
        SceneObject rehearsals = game.Widget("StrengthenUI", "FuncTab/refine").FindSubObjectRecursive("lock")!;
        Assert.True(rehearsals.ActiveSelf);
        player.Command("setHeroLevel", "level", 60);
        game.Until(() => !rehearsals.ActiveSelf, what: "open rehearsals");
        Assert.NotEqual(weak, bonds.Look());
    }

    /// <summary>
    /// The two pages show the power under different labels, hence the second argument.
    /// </summary>
    [Theory]
    [InlineData("RefineUI", "power/new")]
    [InlineData("AureoleMainUI", "power/old")]
    public void A_page_under_another_window_follows_what_happens_there(string page, string label)
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Command("setHeroQuality", "quality", 7);
        foreach (string item in s_materials) player.Command("addItem", "id", item, "count", 1_000_000);
        JsonTree hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        player.Do(SampleScenes.City());
        UIMgr.instance.ShowUI(page, hero);
        player.Game.WaitFor(page);
        string before = player.Game.TextOf(page, label);
        // Sent directly and not through the page, so the page can learn of it only from the
        // changed record.
        player.Ask("hero_form/reqActivateHeroForm", JsonTree.Create("hero_uid", hero.GetString("uid"), "form_id", "1"));
        player.Game.Run(0.5f);
        // The first check proves that the page was redrawn, the second that it now shows the right
        // number. Equality alone would also pass if the form had given no power.
        Assert.NotEqual(before, player.Game.TextOf(page, label));
        Assert.Equal(WidgetEx.Digits(HeroController.GetCombatPower(hero)), player.Game.TextOf(page, label));
    }

    [Fact]
    public void The_hero_list_follows_a_point_that_changes_while_it_is_open()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        JsonTree hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        UIMgr.instance.ShowUI("HeroListUI", JsonTree.Create("hero", hero));
        player.Game.WaitFor("HeroListUI");
        // Both directions are tried, since a point that appears might still fail to go out.
        foreach (bool isMarked in (bool[])[true, false])
        {
            player.Actor.GetGuideController()!.SetRedPromptState($"actor.hero.{hero.GetString("uid")}.awake", isMarked);
            player.Game.Run(0.2f);
            Assert.Equal(isMarked, player.Game.Widget("HeroListUI", "heroAwake/point").ActiveSelf);
        }
    }

    /// <summary>
    /// At the highest level the page says so in place of the experience, and the button answers
    /// with a message without opening the meal page.
    /// </summary>
    [Fact]
    public void Nobody_feeds_a_hero_who_can_rise_no_further()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Command("setHeroLevel", "level", 100);
        player.Do(SampleScenes.City());
        UIMgr.instance.ShowUI("HeroListUI", JsonTree.Create("hero", player.Actor.GetHeroController()!.GetHeroByID("100")!));
        player.Game.WaitFor("HeroListUI");
        Assert.Equal(Localization.Get("s_max_level"), player.Game.TextOf("HeroListUI", "exp_value"));
        player.Game.Click("HeroListUI", "level_up");
        player.Game.WaitFor("AutoHiddenMessageUI");
        Assert.False(UIMgr.instance.IsUIActive("SimpleLevelUpUI"));
    }

    /// <summary>
    /// Both buttons, the single try and the run, must report the same shortage.
    /// </summary>
    [Theory]
    [InlineData("take")]
    [InlineData("more")]
    public void Who_has_too_little_reads_how_much_and_of_what(string button)
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = player.Game;
        player.Do(SampleScenes.City());
        // Three breaches are made first to use up the material, so that the page opens with too
        // little of it.
        for (int breach = 0; breach < 3; breach++) player.Ask("awake/breach", JsonTree.Create("hero_id", "100"));
        UIHeroAwake.Show("100");
        game.WaitFor("HeroAwakeUI");
        // The label reads owned and needed in brackets. From "(2/5)" the brackets are trimmed and
        // the split gives 2 and 5, so the lack is 3.
        string[] share = game.Widget("HeroAwakeUI", "needs").GetComponentInChildren<XItemNeed>()!.Object.GetWidget<Label>("value")!.Text.Trim('(', ')').Split('/');
        int lack = int.Parse(share[1], CultureInfo.InvariantCulture) - int.Parse(share[0], CultureInfo.InvariantCulture);
        Assert.True(lack > 0);
        game.Click("HeroAwakeUI", button);
        game.WaitFor("AutoHiddenMessageUI");
        Assert.Equal($"You need {lack} more: {Goods.NameOf("5040")}.", game.TextOf("AutoHiddenMessageUI", "Label"));
    }

    /// <summary>
    /// A run started with "more" goes on by itself, and two things end it: closing the screen, or
    /// reaching the next star.
    /// </summary>
    [Fact]
    public void A_run_of_breaches_ends_with_the_star_or_with_the_screen()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = player.Game;
        player.Command("addItem", "id", "5040", "count", 1000);
        JsonTree hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        int star = HeroController.GetHeroStar(hero);
        player.Do(SampleScenes.City());
        UIHeroAwake.Show("100");
        game.WaitFor("HeroAwakeUI");
        game.Click("HeroAwakeUI", "more");
        // Two breaches show that the run repeats; one could come from the click itself.
        game.Until(() => hero.GetInt("awake.breach") >= 2, what: "two breaches");
        UIMgr.instance.CloseUI("HeroAwakeUI");
        // A request already under way may still be answered after the screen closes, so the count
        // is taken after this pause. The longer pause that follows must then add nothing.
        game.Run(1);
        int breach = hero.GetInt("awake.breach");
        game.Run(2);
        Assert.Equal((star, breach), (HeroController.GetHeroStar(hero), hero.GetInt("awake.breach")));

        UIHeroAwake.Show("100");
        game.WaitFor("HeroAwakeUI");
        game.Click("HeroAwakeUI", "more");
        game.WaitFor("HeroStarUpgradeUI");
        // Reaching the star resets the breaches to zero, and the star window replaces the page.
        Assert.Equal((star + 1, 0), (HeroController.GetHeroStar(hero), hero.GetInt("awake.breach")));
        Assert.False(UIMgr.instance.IsUIActive("HeroAwakeUI"));
    }

    /// <summary>
    /// Results of a rehearsal that wait to be saved must survive both a server restart and the
    /// closing of the page.
    /// </summary>
    [Fact]
    public void A_long_rehearsal_outlives_the_server_and_the_screen()
    {
        // The records need a folder of their own to be read again after the restart; it is deleted
        // only once the client has been disposed.
        string folder = Directory.CreateTempSubdirectory("rehearsal").FullName;
        using (PlayingClient player = new PlayingClient(SamplePlayer.Complete, folder: folder))
        {
            GameDriver game = player.Game;
            JsonTree hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
            player.Do(SampleScenes.City());
            UIMgr.instance.ShowUI("RefineFastUI", hero);
            game.WaitFor("RefineFastUI");
            game.Click("RefineFastUI", "times/3");
            game.Click("RefineFastUI", "porp_refine");
            game.Click("RefineFastUI", "attack_refine");
            string before = XilianController.GetXilianProp(hero).ToString();
            game.Click("RefineFastUI", "fastRefine");
            // The text of the stored rehearsals serves as the sign of change, whichever property
            // was touched.
            game.Until(() => XilianController.GetXilianProp(hero).ToString() != before, what: "the last try");
            // The server is restarted only when no request is awaited, so that none is cut off
            // halfway.
            game.Until(static () => !GlobalManager.requestMgr.isAwaited, what: "a quiet line");
            player.RestartServer();
            game.Run(1);
            if (UIMgr.instance.IsUIActive("MessageBox")) game.ClickAnswer(0); // something else was asked meanwhile
            UIMgr.instance.CloseUI("RefineFastUI");
            string kept = XilianController.GetXilianProp(hero).ToString();
            // Compares client and server as text, which proves that the restarted server still
            // holds the same pending result.
            Assert.Equal(kept, player.Server.World.Records.Get(player.Record.GetString("uid")).Tree.GetSubJsonTree($"hero.{hero.GetString("uid")}.xilian")!.ToString());
            // Saving must be accepted by the restarted server and change the rehearsal record, so
            // the pending result was still usable.
            player.Ask("xilian/saveXilian", JsonTree.Create("hero_uid", hero.GetString("uid")));
            Assert.NotEqual(kept, XilianController.GetXilianProp(hero).ToString());
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Walks one road to its end. The growth argument is the prefix of the widgets "complete",
    /// "take" and "power/new", and the hero is the one whose power the page promises.
    /// </summary>
    private static void Walk(PlayingClient player, string screen, JsonTree parameters, JsonTree hero, string growth)
    {
        foreach (string item in s_materials) player.Command("addItem", "id", item, "count", 1_000_000);
        GameDriver game = player.Game;
        UIMgr.instance.ShowUI(screen, parameters);
        game.WaitFor(screen);
        // The walk stops when the complete sign is visible or when the button reports a shortage,
        // so both count as an end.
        int steps = 0;
        // What the castle grows runs out before its comforts do.
        for (; !game.Widget(screen, growth + "/complete").ActiveInHierarchy && !game.Widget(screen, growth + "/take").GetComponent<XPriceButton>()!.isShort; steps++)
        {
            Assert.True(steps < LongestRoad, $"{screen} has no end");
            // Must be read before the click, as the page moves on to the following step
            // afterwards.
            string promised = game.TextOf(screen, growth + "/power/new");
            // The whole record is compared as text, so the wait works for every road without
            // knowing which field it changes.
            string before = hero.ToString();
            game.Click(screen, growth + "/take");
            game.Step();
            // Some steps ask for confirmation; the first answer accepts it.
            if (UIMgr.instance.IsUIActive("MessageBox")) game.ClickAnswer(0);
            game.Until(() => hero.ToString() != before, what: $"step {steps + 1} of {screen}");
            Assert.Equal(promised, WidgetEx.Digits(HeroController.GetCombatPower(hero)));
        }
        // At least three steps are demanded, so a page that opens complete or short of goods
        // doesn't pass for a walked road.
        Assert.True(steps > 2, $"{screen} took {steps} steps");
        UIMgr.instance.CloseUI(screen);
        game.Step();
    }
}
