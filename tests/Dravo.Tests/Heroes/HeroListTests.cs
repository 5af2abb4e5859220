/*
 * Drives the hero pages of a playing client as a hand would, with wheel, clicks, presses and
 * typing, and compares what the labels show with the record and tables. Most tests go through
 * Open, which brings up the list from a clean city scene, and then step the game so that input and
 * redrawing take effect. The list keeps a cell for each row but gives a real element only to some,
 * so tests must tell virtual cells from drawn ones.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Dravo.Engine.Text;

namespace Dravo.Tests.Heroes;

/// <summary>The page of heroes under the player's hand.</summary>
[Collection("client")]
public sealed partial class HeroListTests
{
    [Fact]
    public void Whoever_has_scrolled_down_and_picks_a_class_sees_its_heroes()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        XVirtualList list = Open(player).GetWidget<XVirtualList>("MyHeroList")!;
        // The wheel acts on what lies under the pointer, so the hand is put over the list first.
        player.Game.PointAt(PlayerHand.PlaceOf(ScrollView.At(list.Object)!.Object.Parent!));
        for (int i = 0; i < 40; i++)
        {
            player.Game.World.Input.Report(new InputEvent(InputKind.Scroll, player.Game.World.Input.PointerPosition, Amount: -1));
            player.Game.Step();
        }
        // Proves that the list has really moved: the first row has lost its element. Otherwise the
        // filter would be tried on a list still at its top.
        Assert.True(list.VES[0].IsVirtual());
        foreach (string talent in (string[])["4", "6"])
        {
            player.Game.Click("HeroListUI", "allBtn");
            player.Game.Click("HeroFilterUI", talent);
            player.Game.Run(0.5f);
            string wanted = Localization.Get(HeroController.GetClassName(int.Parse(talent, CultureInfo.InvariantCulture)));
            // Virtual cells have no element to read a label from, so only drawn ones are compared.
            string[] shown = [.. list.VES.Where(static cell => !cell.IsVirtual()).Select(static cell => cell.real_element!.GetWidget<Label>("class")!.Text)];
            // Needed because Assert.All also passes on an empty list, which is just what a wrong
            // scroll position would show.
            Assert.NotEmpty(shown);
            Assert.All(shown, one => Assert.Equal(wanted, one));
        }
    }

    /// <summary>Cards go from row to row while a list is scrolled or filled anew, also the one below the finger.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(12)]
    public void Nobody_is_chosen_whom_the_hand_has_not_pressed(int turns)
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        SceneObject page = Open(player);
        XVirtualList list = page.GetWidget<XVirtualList>("MyHeroList")!;
        player.Game.PointAt(PlayerHand.PlaceOf(ScrollView.At(list.Object)!.Object.Parent!));
        // Down and up again, so that cards have already changed rows before one is pressed.
        Turn(-1.5f, 1);
        Turn(1.5f, 1);
        JsonTree pressed = list.VES[1].userdata!, before = page.GetComponent<UIHeroList>()!.Chosen!;
        player.Game.PressAt(PlayerHand.PlaceOf(list.VES[1].real_element!.FindSubObjectRecursive("hero_viewbox")!));
        Turn(-1, turns);
        // Makes the list fill itself anew while the finger is still down, so the card under it may
        // be given to another row.
        player.Actor.GetPropController()!.FirePropertyChangeEvent("items");
        player.Game.Step(2);
        player.Game.LetGo();
        // Without scrolling, the press counts despite the refill and picks the row that was
        // pressed. After twelve turns it was a scroll, and the earlier choice stays. Same compares
        // references, so an equal copy would not do.
        Assert.Same(turns == 0 ? pressed : before, page.GetComponent<UIHeroList>()!.Chosen);

        void Turn(float wheel, int times)
        {
            for (int i = 0; i < times; i++)
            {
                player.Game.World.Input.Report(new InputEvent(InputKind.Scroll, player.Game.World.Input.PointerPosition, Amount: wheel));
                player.Game.Step();
            }
        }
    }

    [Fact]
    public void Each_gem_slot_that_a_level_opens_is_on_the_page()
    {
        using PlayingClient player = new PlayingClient();
        SceneObject page = Open(player);
        foreach ((string row, List<int> levels) in new[] { ("atk_gems", ConfigManager.misc.AtkGemNeedLevels), ("def_gems", ConfigManager.misc.DefGemNeedLevels) })
            Assert.Equal(levels.Count, page.FindSubObjectRecursive(row)!.GetComponentsInChildren<XViewBox>().Count);
    }

    [Fact]
    public void A_word_on_a_hero_is_as_long_as_the_tables_allow()
    {
        using PlayingClient player = new PlayingClient();
        JsonTree values = ConfigManager.tables.Table("misc");
        values.frozen = false;
        // The second number is the upper limit: 300 letters are typed and 200 remain.
        values["hero_appraise_content_limit"] = new List<object?> { 2, 200 };
        UIEvaluate.Show("100");
        player.Game.WaitFor("EvaluateUI");
        player.Game.Type("EvaluateUI", "words", new string('a', 300));
        Assert.Equal(200, player.Game.Widget("EvaluateUI", "words").GetComponent<InputField>()!.Text.Length);
    }

    /// <summary>Neighbours' words are keys of texts, those of players never.</summary>
    [Fact]
    public void A_word_on_a_hero_stays_as_a_player_wrote_it()
    {
        using PlayingClient player = new PlayingClient();
        // The player's text is chosen to look like a text key, so it would be translated if it
        // were treated like a neighbour's.
        player.Ask("hero_appraise/appraise", JsonTree.Create("hero_id", "100", "text", "s_ok"));
        UIEvaluate.Show("100");
        player.Game.Until(static () => UIMgr.instance.IsUIActive("EvaluateUI")); // whoever waits for it by name wants no such words
        XList words = player.Game.Widget("EvaluateUI", "layout").GetComponent<XList>()!;
        // Waits for more than one row, so that neighbours' words are there to compare with.
        player.Game.Until(() => words.count > 1);
        List<string> read = [.. words.Select(static row => MarkedText.Parse(row.GetWidget<Label>("text")!.Text).Plain)];
        // Neighbours' keys have been turned into texts by now, so the player's own word is the
        // only one left that begins like a key.
        Assert.Equal("s_ok", Assert.Single(read, static text => text.StartsWith("s_", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_hero_power_rolls_to_its_new_value()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        Label shown = Open(player).GetWidget<Label>("powerValue")!;
        // The page does not say whose power it shows, so the hero is found by the number itself.
        HeroRecord hero = player.Actor.GetHeroController()!.First(hero => WidgetEx.Digits(HeroController.GetCombatPower(hero)) == shown.Text);
        int power = HeroController.GetCombatPower(hero);
        // Lowered first and given two seconds to settle, so that the rise afterwards has a long
        // way to roll. The hero must have stood at the player's level before, or the last check
        // could not find the old power again.
        player.Command("setHeroLevel", "hero_uid", hero.Uid, "level", 1);
        player.Game.Run(2);
        Assert.NotEqual(WidgetEx.Digits(power), shown.Text);
        player.Command("setHeroLevel", "hero_uid", hero.Uid, "level", player.Record.GetInt("level"));
        HashSet<string> seen = [];
        for (int i = 0; i < 45; i++)
        {
            seen.Add(shown.Text);
            player.Game.Step();
        }
        // A jump straight to the end would show two values at most; more than ten within 45 steps
        // means that it rolled.
        Assert.True(seen.Count > 10, string.Join(' ', seen));
        Assert.Equal(WidgetEx.Digits(power), shown.Text);
    }

    [Fact]
    public void A_level_brings_what_the_page_has_told()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        Open(player);
        player.Game.WaitFor("HeroDetailUI");
        List<string> words = [.. UIMgr.instance.FindUI("HeroDetailUI")!.GetComponentsInChildren<Label>().Select(static label => label.Text)];
        string power = player.Game.TextOf("HeroListUI", "powerValue");
        HeroRecord hero = player.Actor.GetHeroController()!.First(hero => WidgetEx.Digits(HeroController.GetCombatPower(hero)) == power);
        // Raised on a copy, so the page and the player's hero keep their level while the gain is
        // reckoned.
        JsonTree grown = hero.Tree.CopyTrees();
        grown["level"] = hero.Level + 1;
        // Shares of the whole, such as those of outfits, come on top of it.
        (JsonTree now, JsonTree then) = (HeroStrength.Of(hero, ConfigManager.tables).Amounts, HeroStrength.Of(grown, ConfigManager.tables).Amounts);
        foreach (string name in (string[])["attack", "max_hp"])
        {
            // The amount stands in the label that follows the one with its name, so this relies on
            // the order of labels on the page.
            string told = words[words.FindIndex(word => word.Contains(Localization.Get(name + "_grow"))) + 1];
            // The tolerance leaves room for rounding in the shown number.
            Assert.Equal(then.GetFloat(name) - now.GetFloat(name), float.Parse(Colours().Replace(told, ""), CultureInfo.InvariantCulture), 0.06f);
        }
    }

    /// <summary>
    /// Takes out marks in square brackets, so "[x]12.5" becomes "12.5" and can be parsed.
    /// </summary>
    [GeneratedRegex(@"\[[^\]]*\]")]
    private static partial Regex Colours();

    /// <summary>
    /// Resets the pages before showing the list, so nothing left open from the scene lies over it,
    /// and returns only once the page is up.
    /// </summary>
    private static SceneObject Open(PlayingClient player)
    {
        player.Do(SampleScenes.City());
        UIMgr.instance.ResetAllUI();
        UIMgr.instance.ShowUI("HeroListUI");
        player.Game.WaitFor("HeroListUI");
        return UIMgr.instance.FindUI("HeroListUI")!;
    }
}
