/*
 * Opens the main screen for a fresh player before each test, clicks or holds the stamina bar, and
 * compares the texts on the screen with the player's record. The purchase test follows one chain
 * of windows from the bar to the confirmation and back. The tests of the countdown first enter a
 * level on the server, so that there is a next point to wait for.
 */
namespace Dravo.Tests.Items;

/// <summary>The stamina on the resource bar: what it tells, and how it gets more.</summary>
[Collection("client")]
public sealed class StaminaTests : IDisposable
{
    private readonly PlayingClient _player = new();

    public StaminaTests()
    {
        UIMgr.instance.ShowUI("MainUI");
        _player.Game.WaitFor("MainUI");
    }

    public void Dispose() => _player.Dispose();

    [Fact]
    public void A_click_leads_to_the_purchase_of_three_at_once()
    {
        GameDriver game = _player.Game;
        int stamina = _player.Record.GetInt("stamina");
        game.Click("MainUI", "StaminaBar");
        game.WaitFor("BuyEnergyOrStaminaUI");
        Assert.Equal(("0/4", "30"), (game.TextOf("BuyEnergyOrStaminaUI", "buy_times"), game.TextOf("BuyEnergyOrStaminaUI", "diamond_count/value")));
        game.Click("BuyEnergyOrStaminaUI", "buyThree");
        game.WaitFor("ThreeBuyMoneConfirmUI");
        // The price rises on the way: two purchases at 30 and a third at 45 make 105, and three
        // times 120 stamina make 360.
        Assert.Equal(("X 105", "X 360"), (game.TextOf("ThreeBuyMoneConfirmUI", "cost_currency"), game.TextOf("ThreeBuyMoneConfirmUI", "get_currency")));
        game.Click("ThreeBuyMoneConfirmUI", "Buy");
        game.Until(() => _player.Record.GetInt("vip.buy_stamina_times") == 3, what: "three purchases");
        // The player begins with 300 diamonds, so 195 are left.
        Assert.Equal((stamina + 360, 300 - 30 - 30 - 45), (_player.Record.GetInt("stamina"), _player.Record.GetInt("diamond")));
        Assert.Equal(("3/4", "45"), (game.TextOf("BuyEnergyOrStaminaUI", "buy_times"), game.TextOf("BuyEnergyOrStaminaUI", "diamond_count/value")));
        // Only one is left.
        game.Run(0.5f);
        game.Click("BuyEnergyOrStaminaUI", "buyThree");
        game.WaitFor("ThreeBuyMoneConfirmUI");
        // With three of four purchases used, the same button offers just the last one: 45 diamonds
        // for 120 stamina.
        Assert.Equal(("X 45", "X 120"), (game.TextOf("ThreeBuyMoneConfirmUI", "cost_currency"), game.TextOf("ThreeBuyMoneConfirmUI", "get_currency")));
    }

    [Theory]
    [InlineData("wood")]
    [InlineData("crystal")]
    public void What_the_town_lacks_is_what_is_sold(string resource)
    {
        XResourceNeed.Buy(resource);
        _player.Game.WaitFor("BuyMoneyUI");
        Assert.Equal(Localization.Get("s_buy_" + resource), _player.Game.TextOf("BuyMoneyUI", "name"));
    }

    [Fact]
    public void Holding_the_number_tells_when_the_next_point_comes_and_buys_nothing()
    {
        GameDriver game = _player.Game;
        _player.Ask("/mainline/enter", Dravo.Rules.JsonTree.Create("level_id", "1101"));
        game.Hold("MainUI", "StaminaBar/num_area", seconds: 1, () =>
        {
            Assert.True(UIMgr.instance.IsUIActive("StaminaTipUI"));
            // The hold lasts a second, so the count may have moved on by a second or two before it
            // is read.
            Assert.Contains(game.TextOf("StaminaTipUI", "restore_time/Value"), (string[])["06:00", "05:59", "05:58"]);
        });
        game.Run(0.5f);
        Assert.False(UIMgr.instance.IsUIActive("StaminaTipUI"));
        // Letting go after a hold must not count as a click, which would open the purchase.
        Assert.False(UIMgr.instance.IsUIActive("BuyEnergyOrStaminaUI"));
    }

    [Fact]
    public void A_count_that_was_cut_short_leaves_no_old_number()
    {
        _player.Ask("/mainline/enter", Dravo.Rules.JsonTree.Create("level_id", "1101"));
        UIMgr.instance.CloseUI("MainUI");
        // The level changes while the screen is closed, so the reopened bar must take both numbers
        // from the record and not from its interrupted count.
        _player.Command("setHeroLevel", "level", 2);
        UIMgr.instance.ShowUI("MainUI");
        _player.Game.Run(1);
        Assert.Equal($"{_player.Record.GetInt("stamina")}/{_player.Record.GetInt("property_cd.stamina.max_value")}", _player.Game.TextOf("MainUI", "StaminaBar"));
    }
}
