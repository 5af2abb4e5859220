namespace Dravo.Tests.Payments;

[Collection("client")]
public sealed class PurchaseTests
{
    [Fact]
    public void From_the_shop_to_the_browser_and_back()
    {
        using PlayingClient player = new PlayingClient();
        using Browser browser = new Browser();
        GameDriver game = player.Game;
        player.Do(CityMgr.instance.EnterCityAsync(new()));
        UserPlatformMgr.instance.SelectPayPlatformAdapter(); // as after a login
        int before = player.Record.GetInt("diamond");

        UIRechargeShop.Show();
        game.WaitFor("RechargeShopUI");
        game.Click("RechargeShopUI", "inventory/3");
        game.Click("RechargeDetailsUI", "buy");
        game.Until(() => browser.Page is not null, what: "the payment page");
        Assert.Contains("costs no real money", browser.Read());
        browser.Press("pay");
        game.World.TellFocus(true);

        game.Until(() => player.Record.GetInt("diamond") > before, what: "the diamonds");
        // 60 and the gift of the first time.
        Assert.Equal((before + 90, 60, 1), (player.Record.GetInt("diamond"), player.Record.GetInt("vip_exp"), player.Record.GetInt("pay.history.times")));
        // The shop no longer promises the gift.
        game.Until(() => !game.TextOf("RechargeShopUI", "inventory/3/gift_desc").Contains("30"), what: "the new list");
    }
}
