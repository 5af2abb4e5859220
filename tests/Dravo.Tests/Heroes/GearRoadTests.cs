/*
 * Drives the real client screens against a running server and checks what the player sees and what
 * his heroes become. Each test opens a PlayingClient, which is disposed at its end, and then works
 * by clicks, waits and commands that hand out levels and items. Screens answer over several
 * frames, so a click is followed by a wait for a window, a state or a condition before anything is
 * asserted. The managers behind the screens are static and shared, which is why the tests sit in
 * one collection and do not run beside each other.
 */
namespace Dravo.Tests.Heroes;

/// <summary>The way of a player who makes a hero stronger, from the hero list through the screens behind it.</summary>
[Collection("client"), TakesLong]
public sealed class GearRoadTests
{
    [Fact]
    public void A_hero_is_dressed_enchanted_and_set_with_gems()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = player.Game;
        JsonTree hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        string uid = hero.GetString("uid");
        // Everything is taken off first, so that the power kept next is that of the bare hero and
        // every slot opens the list of pieces.
        for (int slot = 1; slot <= Equipment.Slots; slot++)
            if (EquipController.GetEquip(hero, slot).Count > 0) player.Ask("equip/remove", JsonTree.Create("hero_uid", uid, "slot_id", slot));
        int bare = hero.GetInt("t_cp");
        GuideController points = player.Actor.GetGuideController()!;
        Assert.True(points.IsHeroEquipsNeedHandle(uid));

        UIMgr.instance.ShowUI("HeroListUI", JsonTree.Create("hero", hero));
        game.WaitFor("HeroListUI");
        for (int slot = 1; slot <= Equipment.Slots; slot++)
        {
            game.Click("HeroListUI", $"equip/equip_{slot}");
            // BestPiece waits for the list before it names a row, and as an argument it is worked
            // out before the click.
            game.Click("EquipListUI", BestPiece(game));
            // Waits for both the piece and the closing of the list; with the list still open, the
            // click on the next slot could meet the old window.
            game.Until(() => EquipController.GetEquip(hero, slot).Count > 0 && !UIMgr.instance.IsUIActive("EquipListUI"), what: $"the piece in slot {slot}");
        }
        Assert.True(hero.GetInt("t_cp") > bare);

        game.Click("HeroListUI", "equip/equip_2");
        game.WaitFor("EquipOnInfoUI");
        game.Click("EquipOnInfoUI", "EnchantBtn");
        game.WaitFor("EquipEnchantUI");
        player.Command("addItem", "id", "G", "count", 1_000_000);
        foreach (string item in (string[])["5041", "5042", "5043"]) player.Command("addItem", "id", item, "count", 99);
        player.Command("addItem", "id", "5003", "count", 3);
        // Shows the window again for slot 2 after the gifts, so that it starts from the bag as it
        // is now.
        UIEquipEnchant.Show(uid, 2);
        game.Step(3);
        // Nothing is eaten that nobody has chosen.
        int before = EquipController.GetEquip(hero, 2).GetInt("enhance_level");
        // With nothing chosen, the foreseen level is the present one.
        Assert.Equal($"+{before}", game.TextOf("EquipEnchantUI", "nextLevels"));
        game.Click("EquipEnchantUI", "AutoSelectBtn");
        string foreseen = game.TextOf("EquipEnchantUI", "nextLevels");
        // The automatic choice aims at one level more, even though the gifts may be worth several.
        Assert.Equal($"+{before + 1}", foreseen);
        game.Click("EquipEnchantUI", "OKBtn");
        game.Until(() => EquipController.GetEquip(hero, 2).GetInt("enhance_level") > before, what: "the enchantment");
        // The level shown before the click has to be the level the server gave, not merely a
        // higher one.
        Assert.Equal(foreseen, $"+{EquipController.GetEquip(hero, 2).GetInt("enhance_level")}");
    }

    [Fact]
    public void What_a_better_rune_promises_is_what_all_runes_give_then()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        GameDriver game = player.Game;
        foreach (string rune in (string[])["rune_bite_1", "rune_bite_2"]) player.Command("addItem", "id", rune, "count", 1);
        JsonTree hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        UIInstallRune.Show(hero, 0);
        game.WaitFor("InstallRuneUI");
        // Level 1 goes into the empty slot and level 2 on top of it, so the promise is tested both
        // from nothing and from a rune.
        for (int level = 1; level <= 2; level++)
        {
            // Read before the click, as value1 is the promise and moves on once the rune is in.
            // Afterwards value0, the present value, must show the same text.
            string promised = Told("value1");
            game.Click("InstallRuneUI", "GoInstall");
            game.Until(() => Runes.In(hero, 0, ConfigManager.tables)?.Quality == level && Told("value0") == promised, what: $"{promised} of level {level}");
        }

        // Looks up the window at every call and reads the first row of its attribute list, so the
        // wait above sees fresh text.
        string Told(string label) => UIMgr.instance.FindUI("InstallRuneUI")!.FindSubObjectRecursive("AttrList")!.GetComponent<XList>()![0].GetWidget<Label>(label)!.Text;
    }

    [Fact]
    public void Enchanting_chooses_no_piece_that_is_as_good_or_that_somebody_could_wear()
    {
        using PlayingClient player = new PlayingClient();
        player.Command("setHeroLevel", "level", 90);
        player.Command("addItem", "id", "G", "count", 1_000_000);
        string uid = player.Actor.GetHeroController()!.GetHeroByID("100")!.GetString("uid");
        ItemController bag = player.Actor.GetItemController()!;
        player.Command("addItem", "id", "harbour_armour", "count", 1);
        // One harbour_armour is worn in slot 2 and becomes the piece to be enchanted; the ones
        // given next are the candidates for food.
        player.Ask("equip/gear", JsonTree.Create("hero_uid", uid, "item_uid", bag.GetItemByID("harbour_armour")!.GetString("uid"), "slot_id", 2));
        foreach (string good in (string[])["harbour_armour", "giant_armour", "kitchen_guardian"]) player.Command("addItem", "id", good, "count", 3);
        // Nine pieces lie in the bag and none may be chosen, so the foreseen level stays at 0.
        Assert.Equal("+0", Foreseen());
        player.Command("addItem", "id", "5003", "count", 3);
        // The counter-check: with real food in the bag the same button does choose something, so
        // the +0 above does not come from a button without effect.
        Assert.NotEqual("+0", Foreseen());

        // Shows the window anew at every call, which makes the automatic choice start from the
        // present bag.
        string Foreseen()
        {
            UIEquipEnchant.Show(uid, 2);
            player.Game.WaitFor("EquipEnchantUI");
            player.Game.Click("EquipEnchantUI", "AutoSelectBtn");
            return player.Game.TextOf("EquipEnchantUI", "nextLevels");
        }
    }

    /// <summary>Everybody has gems long before there is a place for one, and their texts name this level.</summary>
    [Fact]
    public void Body_armour_tells_beforehand_of_the_level_that_makes_room_for_a_gem()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        JsonTree hero = player.Actor.GetHeroController()!.First();
        // The promise stands at level 5 alone: the place opens at level 6, at 4 that is still two
        // steps away, and at 6 it is already there.
        Assert.Equal([false, true, false], new[] { 4, 5, 6 }.Select(IsRoomPromised));

        bool IsRoomPromised(int level)
        {
            // Changes the client's own tree without asking the server, which is enough for a text
            // that is worked out on the client.
            EquipController.GetEquip(hero, 2).SetInt("enhance_level", level);
            UIEquipEnchant.Show(hero.GetString("uid"), 2);
            player.Game.WaitFor("EquipEnchantUI");
            return player.Game.TextOf("EquipEnchantUI", "promise").Contains("Room for gems +1", StringComparison.Ordinal);
        }
    }

    [Fact]
    public void A_hero_shows_each_skill_at_a_click_and_then_catches_his_breath()
    {
        using PlayingClient player = new PlayingClient();
        player.Actor.GetSkillController()!.StartHeroSkillPreview("101");
        player.Game.WaitForState(GlobalManager.SN_SKILL);
        player.Game.WaitFor("CombatUI");
        XList skills = player.Game.Widget("CombatUI", "skill_list").GetComponent<XList>()!;
        player.Game.Until(() => skills.count > 0, what: "skills to show");
        // The names are sorted first, so the order of the boxes on the screen does not matter.
        Assert.Equal(["1012", "1013", "1014", "1015"], skills.children.Select(static box => box.Object.Name).Order());
        // Passes for a hidden list as well as for one that is not there.
        Assert.False(player.Game.Widget("CombatUI", "SkillBtnList") is { ActiveInHierarchy: true });

        XSkillCD pause = skills.children.First(static box => box.Object.Name == "1014").GetWidget<XSkillCD>("skill_cd")!;
        player.Game.Click("CombatUI", "skill_list/1014/vb");
        player.Game.Step();
        // One step after the click the pause must already run; the next line gives it eight
        // seconds to end.
        Assert.True(pause.isColding);
        player.Game.Until(() => !pause.isColding, seconds: 8, what: "the end of the pause");
    }

    [Fact]
    public void Skill_points_can_be_bought_while_some_are_missing()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        player.Command("setHeroLevel", "level", 3);
        (int points, int most) = (player.Record.GetInt("skill_points"), player.Record.GetInt("max_skill_points"));
        // The test needs a player with at least one point and at least one missing: the text shown
        // is checked against a real number, and buying has something to fill up.
        Assert.InRange(points, 1, most - 1);
        UIMgr.instance.ResetAllUI();
        UIMgr.instance.ShowUI("HeroListUI", JsonTree.Create("hero", player.Actor.GetHeroController()!.GetHeroByID("100"), "param_1", "Skill"));
        game.WaitFor("SkillUI");
        Assert.Equal($"{points}/1", game.TextOf("SkillUI", "need_points/value"));
        SkillController skills = player.Actor.GetSkillController()!;
        // The purchase asks first; the step lets the box appear, and answer 0 agrees to it.
        skills.BuySkillPoints();
        game.Step();
        game.ClickAnswer(0);
        game.Until(() => game.TextOf("SkillUI", "need_points/value") == $"{most}/1", what: "all skill points");
        // With all points there, a second purchase must neither open a box nor count: buy_sp_times
        // stays at 1.
        skills.BuySkillPoints();
        game.Step();
        Assert.Equal(1, player.Record.GetInt("vip.buy_sp_times"));
        Assert.False(UIMgr.instance.IsUIActive("MessageBox"));
    }

    /// <summary>The first button that is bright: pieces for later levels stand above it.</summary>
    private static string BestPiece(GameDriver game)
    {
        game.WaitFor("EquipListUI");
        // Finds the row by the style of its button. Without a bright one FindIndex gives -1, and
        // the path then names no piece.
        return $"equipList/{game.Widget("EquipListUI", "equipList").GetComponent<XList>()!.ToList().FindIndex(static row => row.Object.FindSubObjectRecursive("button")!.GetComponent<Widget>()!.Style == "button.primary.small")}/button";
    }

    /// <summary>The request is carried out, its answer gets lost, and the player is impatient.</summary>
    [Fact]
    public void Putting_on_gear_on_a_bad_line_loses_and_doubles_nothing()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        using FaultyServer line = new FaultyServer(player.Server.Url) { Aim = "equip" };
        GameDriver game = player.Game;
        JsonTree hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        // The slots are emptied while the client still talks to the server directly; the faulty
        // line is put in between only after the pieces have been counted.
        for (int slot = 1; slot <= Equipment.Slots; slot++)
            if (EquipController.GetEquip(hero, slot).Count > 0) player.Ask("equip/remove", JsonTree.Create("hero_uid", hero.GetString("uid"), "slot_id", slot));
        int pieces = Pieces();
        UIMgr.instance.ShowUI("HeroListUI", JsonTree.Create("hero", hero));
        game.WaitFor("HeroListUI");
        ResourceManager.SetCurrentServerConfig(JsonTree.Create("server_url", line.Url));
        line.Spoil(Fault.LostReply);
        game.IsImpatient = true;
        game.Click("HeroListUI", "equip/equip_2");
        // The path is kept, because the same button is pressed twice.
        string armour = BestPiece(game);
        game.Click("EquipListUI", armour);
        // The impatient second press on the same button, sent before any answer is awaited.
        player.Do(PlayerHand.Click(game.Widget("EquipListUI", armour)));
        game.ExpectBox("s_network_exception_try_again");
        // Answer 0 sends the request again, although the server has carried it out already. The
        // repetition must end with the armour worn once.
        game.ClickAnswer(0);
        game.Until(() => EquipController.GetEquip(hero, 2).Count > 0, what: "the armour");
        // Leaves time for a late answer to do damage before the pieces are counted again.
        game.Run(1);
        Assert.Equal(pieces, Pieces());

        // Adds the pieces in the bag and the filled slots of all heroes. Moving a piece from one
        // to the other keeps the sum, so a difference means that one was lost or doubled.
        int Pieces() => player.Actor.GetItemController()!.GetItems(ITEM_TYPE.EQUIP).Sum(static item => item.GetInt("count"))
            + player.Actor.GetHeroController()!.Sum(static one => Enumerable.Range(1, Equipment.Slots).Count(slot => EquipController.GetEquip(one, slot).Count > 0));
    }

    /// <summary>The show's end leads home, away from a choice that is half made.</summary>
    [Theory]
    [InlineData("a_hero_box", "ChangeHeroUI")]
    [InlineData("change_b_team", "AdjustTeamUI")]
    public void A_show_waits_while_the_player_chooses_who_comes_next(string button, string choice)
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        player.Actor.GetSkillController()!.StartHeroSkillPreview("101");
        game.Until(static () => GlobalManager.instance.isBattleStart, what: "the show");
        game.Click("CombatUI", button);
        game.WaitFor(choice);
        // Lets the window settle before the clock is read, so that the comparison begins with the
        // show already halted.
        game.Run(1);
        BattleState show = GlobalManager.instance.currentBattleState!;
        float time = show.useBattleTimeF;
        game.Run(5);
        // Exact equality is meant: the battle clock must not move at all while the choice is open.
        Assert.Equal(time, show.useBattleTimeF);
        UIMgr.instance.CloseUI(choice);
        game.Run(2);
        Assert.True(show.useBattleTimeF > time);
    }

    [Fact]
    public void Whoever_begins_to_choose_at_the_last_blow_is_sent_home_only_when_he_has_chosen_nothing()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        player.Actor.GetSkillController()!.StartHeroSkillPreview("101");
        game.Until(static () => GlobalManager.instance.isBattleStart, what: "the show");
        game.Run(1);
        BattleState show = GlobalManager.instance.currentBattleState!;
        // Ends the battle by hand, so that the choice is opened in the short time between the last
        // blow and the way home.
        show.MarkGameOver(show.GetAPlayer, show.GetBPlayer);
        game.Step(2);
        game.Touch(PlayerHand.PlaceOf(game.Widget("CombatUI", "change_b_team")));
        // Long enough for the way home to have begun; the open window must have held it back.
        game.Run(10);
        Assert.True(UIMgr.instance.IsUIActive("AdjustTeamUI"));
        // Closing without a choice releases the end that was held back, and the player lands in
        // the city.
        game.Click("AdjustTeamUI", "Close");
        game.WaitForState(GlobalManager.SN_CITY);
    }

    [Fact]
    public void A_hero_who_is_not_there_yet_takes_over_and_the_others_stay()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        player.Actor.GetSkillController()!.StartHeroSkillPreview(SkillController.GenerateAHeroData("101"), ["132"], ["136", "124"]);
        game.WaitForState(GlobalManager.SN_SKILL);
        game.Click("CombatUI", "a_hero_box");
        game.WaitFor("ChangeHeroUI");
        Assert.True(game.Widget("ChangeHeroUI", "hero_list/101/selected").ActiveSelf);
        // Takes the first hero the player does not own yet; with all heroes activated there would
        // be none, and the test would fail here.
        string other = player.Actor.GetHeroController()!.GetNoActivateHeros(static _ => true)[0].Id;
        game.Click("ChangeHeroUI", "hero_list/" + other);
        game.Click("ChangeHeroUI", "Ok");
        game.Until(() => SkillController.Main_hero.GetString("id") == other, what: "the other hero");
        // The newcomer gets level 80, and both teams keep their members and their order.
        Assert.Equal((80, "132", "136 124"), (SkillController.Main_hero.GetInt("level"), string.Join(' ', SkillController.A_team), string.Join(' ', SkillController.B_team)));
        game.Until(static () => !UIMgr.instance.IsUIActive("ChangeHeroUI") && GlobalManager.instance.isBattleStart, what: "the next show");
        // The static choice alone proves little, so the hero is also looked for in the formation
        // that really fights.
        Assert.Contains(GlobalManager.instance.currentBattleState!.aPlayerFormation.Heros, hero => hero.GetPropController()!.GetString("id") == other);
    }
}
