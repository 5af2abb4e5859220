/*
 * Plays the hub, the hero pages and the shop windows against a real server. Open and Click act and
 * then let the game run for a moment, while whatever depends on the server's answer is awaited
 * with Until. Values that an action will change, such as a price or a preview, are read before it
 * and compared afterwards. Records such as a hero's JsonTree are fetched once and read again
 * later, because the client updates them in place.
 */
using Dravo.Bench;

namespace Dravo.Tests.City;

/// <summary>The screens between battles, with a real player on a real server.</summary>
[Collection("client")]
public sealed class HubTests
{
    private static string TextOf(string screen, string label) => UIMgr.instance.FindUI(screen)!.GetWidget<Label>(label)!.Text;

    /// <summary>
    /// Gives the game 0.3 seconds to react. That is enough for a window to open, but an answer of
    /// the server needs an Until after it.
    /// </summary>
    private static void Click(PlayingClient player, string screen, string path)
    {
        UiInput.Current!.Click(player.Game.Widget(screen, path));
        player.Game.Run(0.3f);
    }

    /// <summary>
    /// Without parameters the screen receives an empty tree instead of null.
    /// </summary>
    private static void Open(PlayingClient player, string screen, JsonTree? ps = null)
    {
        UIMgr.instance.ShowUI(screen, ps ?? new JsonTree());
        player.Game.Run(0.5f);
    }

    [Fact]
    public void The_hub_follows_what_the_player_gains()
    {
        using PlayingClient player = new PlayingClient();
        Open(player, "MainUI");
        Assert.Equal("Rowan", TextOf("MainUI", "name"));
        Assert.Equal(player.Record.GetString("t_cp"), TextOf("MainUI", "power"));
        // The way to the ranks is hidden from a new player and appears with level 10 below.
        Assert.False(UIMgr.instance.FindUI("MainUI")!.FindSubObjectRecursive("RankUI")!.ActiveSelf);

        player.Command("setHeroLevel", "level", 10);
        player.Game.Run(2);
        Assert.Equal("10", TextOf("MainUI", "LevelArea"));
        Assert.True(UIMgr.instance.FindUI("MainUI")!.FindSubObjectRecursive("RankUI")!.ActiveSelf);
        Assert.True(UIMgr.instance.IsUIActive("LevelUpUI"));
        Assert.Equal("10", TextOf("LevelUpUI", "curValue"));
        player.Game.Click("LevelUpUI", "HeroLevelLimit");
        player.Game.Run(0.5f);
        Assert.False(UIMgr.instance.IsUIActive("LevelUpUI"));

        int before = player.Record.GetInt("money");
        player.Command("addItem", "id", "5001", "count", 1);
        Assert.True(player.Record.GetInt("money") >= before);
    }

    [Fact]
    public void Coins_spent_while_a_gain_is_still_counted_are_gone()
    {
        using PlayingClient player = new PlayingClient();
        Open(player, "MainUI");
        PropController properties = player.Actor.GetPropController()!;
        properties.SetInt("money", 50_000, fireEvent: true);
        player.Game.Run(0.2f);
        // A change of another property arrives in the middle of the count and must not disturb it.
        properties.SetInt("diamond", 1, fireEvent: true);
        // Proves that the label is still counting. Had it arrived at 50,000, the rest would say
        // nothing about an interrupted count.
        Assert.NotEqual("50,000", player.Game.TextOf("MainUI", "MoneyBar"));
        properties.SetInt("money", 40, fireEvent: true);
        player.Game.Run(1);
        // The first count must not run on and write its 50,000 over the newer 40.
        Assert.Equal("40", player.Game.TextOf("MainUI", "MoneyBar"));
    }

    /// <summary>A new player has no food and doesn't know yet where it lies.</summary>
    [Fact]
    public void Whoever_has_no_food_hears_where_it_is_found()
    {
        using PlayingClient player = new PlayingClient();
        player.Game.Run(2);
        JsonTree hero = player.Actor.GetHeroController()!.First();
        Open(player, "HeroListUI", JsonTree.Create("hero", hero));
        Click(player, "HeroListUI", "level_up");
        // The last box stands for the last entry of s_expFruits. As the player owns none, the
        // click leads to the places where it is found.
        UiInput.Current!.Click(UIMgr.instance.FindUI("SimpleLevelUpUI")!.FindSubObjectRecursive("exp_list")!.GetComponentsInChildren<XViewBox>().Last().Object);
        player.Game.WaitFor("ItemOutputUI");
        Assert.Equal(Goods.NameOf(ItemController.s_expFruits[^1]), player.Game.TextOf("ItemOutputUI", "ItemName"));
    }

    [Fact]
    public void A_hero_is_fed_as_far_as_the_preview_said()
    {
        using PlayingClient player = new PlayingClient();
        player.Command("setHeroLevel", "level", 10);
        player.Command("addItem", "id", "5004", "count", 5);
        player.Command("activateAllHeros");
        // The same tree is read again after the meal and then holds the new level.
        JsonTree hero = player.Actor.GetHeroController()!.GetHeroByID("101")!;
        player.Game.Run(2);
        Open(player, "HeroListUI", JsonTree.Create("hero", hero));
        Click(player, "HeroListUI", "level_up");
        Assert.True(UIMgr.instance.IsUIActive("SimpleLevelUpUI"));
        SceneObject meals = UIMgr.instance.FindUI("SimpleLevelUpUI")!.FindSubObjectRecursive("exp_list")!;
        SceneObject apple = meals.GetComponentsInChildren<XViewBox>().First().Object;
        // Three of the five are chosen. Until the window is left this is a preview, and the level
        // in HeroListUI already follows it.
        for (int i = 0; i < 3; i++) UiInput.Current!.Click(apple);
        // Must be read before the meal is sent, or it would no longer be the preview's promise.
        string shown = TextOf("HeroListUI", "tl_level");
        // A click beside the window ends the choice and sends the meal; two of the five must be
        // left.
        UIMgr.instance.FindUI("SimpleLevelUpUI")!.GetComponent<XUI>()!.OnClickScreen();
        player.Game.Until(() => player.Actor.GetItemController()!.GetItemCount("5004") == 2, what: "the meal");
        player.Game.Run(0.5f);
        Assert.Equal(shown, "Lv." + hero.GetInt("level"));
        Assert.Equal(4, hero.GetInt("level"));
        // Tips leave one after the other.
        bool Floats(string tip) => UIMgr.instance.FindUI("FlowTipUI")!.GetComponentsInChildren<Label>().Any(label => label.Text == tip);
        player.Game.Until(() => Floats("300"), what: "the tip of the meal");
        player.Game.Until(() => Floats(Localization.Get("s_use_exp_item_level_up", 1, 4)), what: "the tip of the new level");
    }

    [Fact]
    public void A_hero_with_enough_invitations_joins_and_is_presented()
    {
        using PlayingClient player = new PlayingClient();
        HeroController heroes = player.Actor.GetHeroController()!;
        // The filter lets everybody through, so this is the first hero whom the player doesn't
        // own.
        ObjectRow stranger = heroes.GetNoActivateHeros(static _ => true)[0];
        // Exactly as many as joining costs, which also tests the limit itself.
        player.Command("addItem", "id", stranger.FragmentId, "count", stranger.ActivateItemCount);
        Open(player, "HeroIntroUI", stranger);
        Click(player, "HeroIntroUI", "activate_hero");
        player.Game.Until(() => heroes.IsOwnHero(stranger.Id), what: "the hero");
        player.Game.WaitFor("GetHeroUI");
        SceneObject card = UIMgr.instance.FindUI("GetHeroUI")!.FindSubObjectRecursive("Content")!;
        player.Game.Run(0.5f);
        // The card stays hidden while the hero makes his entrance.
        Assert.False(card.ActiveInHierarchy);
        player.Game.Click("GetHeroUI", "Previewer"); // who has seen the bow need not wait for its end
        player.Game.Run(0.7f);
        Assert.True(card.ActiveInHierarchy);
    }

    [Fact]
    public void A_missing_item_leads_to_the_level_that_drops_it()
    {
        using PlayingClient player = new PlayingClient();
        Open(player, "MainUI");
        Assert.Equal(Localization.Get("s_level_1101"), TextOf("MainUI", "Note"));
        UIItemOutput.ShowItemOutputUI("5032");
        // The list of levels is filled after the window has opened, so it needs a moment before
        // its first row can be clicked.
        player.Game.Run(0.5f);
        SceneObject levels = UIMgr.instance.FindUI("ItemOutputUI")!.FindSubObjectRecursive("DropLevelList")!;
        UiInput.Current!.Click(levels.Child(0).GetComponentsInChildren<Button>()[^1].Object); // "Go", behind the level's picture
        player.Game.Until(() => UIMgr.instance.IsUIActive("LevelMapUI"), what: "the map");
    }

    [Fact]
    public void Stamina_is_bought_at_the_price_that_was_asked()
    {
        using PlayingClient player = new PlayingClient();
        (int diamonds, int stamina) = (player.Record.GetInt("diamond"), player.Record.GetInt("stamina"));
        player.Actor.GetMainActorController()!.BuyStamina();
        player.Game.Run(0.5f);
        // Price and gain come from the table, so new numbers there need no change here. BuyStamina
        // is the cost in diamonds, BuyStaminaCount the stamina received.
        BuyResourceRow price = MainActorController.GetBuyResourceCfg(0)!;
        Assert.Contains($"{price.BuyStamina}", TextOf("MessageBox", "Message"));
        Click(player, "MessageBox", "btnList/0");
        player.Game.Until(() => player.Record.GetInt("stamina") > stamina, what: "stamina");
        // Compares both at once: the player pays what the message named and receives what the row
        // grants.
        Assert.Equal((diamonds - price.BuyStamina, stamina + price.BuyStaminaCount),
            (player.Record.GetInt("diamond"), player.Record.GetInt("stamina")));
    }

    [Fact]
    public void A_quiet_city_costs_little_and_makes_no_garbage()
    {
        using PlayingClient player = new PlayingClient();
        player.Do(SampleScenes.City());
        // Lets everything that happens once after arriving in the city come to an end before it is
        // measured.
        player.Game.Run(40);
        // Ten frames may not allocate a single byte.
        Assert.Equal(0, Quiet.Bytes(() => player.Game.Step(10)));
        // Takes the best of twenty rounds of ten frames, so that other work on the machine doesn't
        // spoil the result. A round of 15 milliseconds counts as 1.5 a frame.
        double frame = Enumerable.Range(0, 20).Min(_ =>
        {
            double start = ThreadClock.Milliseconds;
            player.Game.Step(10);
            return (ThreadClock.Milliseconds - start) / 10;
        });
        Assert.True(frame < 2, $"{frame:0.00} ms a frame");
    }

    [Fact]
    public void Skills_and_memories_rise_from_the_pages_of_the_hero_list()
    {
        using PlayingClient player = new PlayingClient();
        player.Command("setHeroLevel", "level", 10);
        player.Command("addItem", "id", "5032", "count", 50);
        JsonTree hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        GuideController guide = player.Actor.GetGuideController()!;
        // The point on the hero must be lit while there is something to raise.
        Assert.True(guide.IsHeroSkillNeedHandle(hero.GetString("uid")));
        player.Game.Run(2);
        // The second parameter names the page on which the list opens.
        Open(player, "HeroListUI", JsonTree.Create("hero", hero, "param_1", "Skill"));
        string skill = player.Actor.GetSkillController()!.GetSkillList(hero)[0].GetString("skill_id");
        Click(player, "SkillUI", "level_up");
        player.Game.Until(() => hero.GetInt($"skill.{skill}.level") == 2, what: "the lesson");
        Click(player, "SkillUI", "AddSkillMax");
        Click(player, "MessageBox", "btnList/0");
        // How many lessons are taken at once is left open; it has to be more than the single one
        // before.
        player.Game.Until(() => hero.GetInt($"skill.{skill}.level") > 2, what: "many lessons");

        Click(player, "HeroListUI", "FuncTab/Memory");
        // Kept before the step, because the forecast is to be compared with the value that the
        // hero really has afterwards.
        float promised = hero.GetFloat("next_cp.max_hp");
        Click(player, "MemoryUI", "take");
        player.Game.Until(() => UIMgr.instance.IsUIActive("HeroQualityLevelupUI"), what: "the celebration");
        Assert.Equal((2, promised), (hero.GetInt("quality"), hero.GetFloat("cp.max_hp")));
    }
}
