/*
 * Follows whole purchases from the game to the payment page in the browser and back to the
 * player's record. One test returns to the game by focus, the other never does and relies on the
 * server to bring the news. Both need a pay adapter, which a login would choose and which they
 * select themselves.
 */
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
        // The comparison below is relative, as the player may own diamonds already.
        int before = player.Record.GetInt("diamond");

        UIRechargeShop.Show();
        game.WaitFor("RechargeShopUI");
        game.Click("RechargeShopUI", "inventory/3");
        game.Click("RechargeDetailsUI", "buy");
        game.Until(() => browser.Page is not null, what: "the payment page");
        Assert.Contains("costs no real money", browser.Read());
        browser.Press("pay");
        // Stands for the player's return from the browser, after which the game asks what was
        // paid.
        game.World.TellFocus(true);

        game.Until(() => player.Record.GetInt("diamond") > before, what: "the diamonds");
        // 60 and the gift of the first time.
        Assert.Equal((before + 90, 60, 1), (player.Record.GetInt("diamond"), player.Record.GetInt("vip_exp"), player.Record.GetInt("pay.history.times")));
        // The shop no longer promises the gift.
        game.Until(() => !game.TextOf("RechargeShopUI", "inventory/3/gift_desc").Contains("30"), what: "the new list");
    }

    /// <summary>Some browsers open beside the game, which then never learns that the player is back.</summary>
    [Fact]
    public void The_server_tells_what_was_paid_while_nobody_asked()
    {
        using PlayingClient player = new PlayingClient();
        using Browser browser = new Browser();
        UserPlatformMgr.instance.SelectPayPlatformAdapter();
        // The gateway has to be running before the payment, since no focus is told here and the
        // news must come from the server.
        player.Game.Until(() => player.Actor.GetGatewayController()!.isStarted, what: "the gateway");
        player.Actor.GetPayController()!.RequestPay(RechargeTable.Find("basket_guests")!);
        player.Game.Until(() => browser.Page is not null, what: "the payment page");
        // The page's address carries the order as JSON in Base64, escaped for a URL. It is undone
        // in reverse: cut off "?info=", unescape, then decode.
        string order = XUtil.Base64Decode(XUtil.UrlDecode(browser.Page!.Query["?info=".Length..]));
        string id = JsonTree.Parse(order)!.GetString("c_order_id");
        browser.Press("pay");
        // The controller drops the order once it is settled, so its absence marks the end of the
        // purchase.
        player.Game.Until(() => player.Actor.GetPayController()!.GetOrder(id) is null, what: "the end of the order");
        Assert.Equal(1, player.Record.GetInt("pay.history.basket_guests.times"));
    }
}
