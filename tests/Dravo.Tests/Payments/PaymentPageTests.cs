/*
 * Plays the payment page against a server without the game around it: a client places an order,
 * Till opens or pays its page, and pay/queryOrderResult hands out what was paid. The tests check
 * that an order is sold once, only to the one who made it, and only while no payment service is
 * configured. Refusals are read from the text of the page or from the code that Try returns, and
 * the client's record shows what was really credited.
 */
using System.Net;
using Dravo.Server;

namespace Dravo.Tests.Payments;

public sealed class PaymentPageTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Neighbours = 0 })
{
    // Orders and pays in one go. Tests that need the time between the two, or the same page twice,
    // call Order and Pay themselves.
    private async Task<string> Buy(ServerClient client, string product) => await Till.Pay(await client.Order(_server.Url, product));

    /// <summary>Whoever has a month card may buy the second one; each pays out once a day.</summary>
    [Fact]
    public async Task What_is_bought_is_there_and_what_is_sold_once_is_sold_once()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        Assert.Contains("Thank you", await Buy(client, "card"));
        // Ordered while the fund could still be bought. Its page therefore exists when the first
        // fund is paid, and the limit has to be checked again at payment.
        string twin = await client.Order(_server.Url, "fund");
        Assert.Contains("Thank you", await Buy(client, "fund"));
        Assert.Contains("Sold out", await Till.Pay(twin));
        // After the purchase even a new order is turned down, before there is any page.
        Assert.Equal("s_bought", await client.Try("pay/start_pay", ("sku", Trees.Of(("id", "fund"))), ("c_order_id", $"{client.Uid}_c-2-1")));
        // Both purchases arrive in one answer, in the order of payment and without the unpaid
        // twin. Asking takes them away, so the next question finds nothing.
        List<JsonTree> told = (await client.Do("pay/queryOrderResult")).GetSubJsonTreeList("rewards");
        Assert.Equal(["card", "fund"], told.Select(static one => one.GetString("recharge_id")));
        Assert.Equal("s_pay_nothing_yet", await client.Try("pay/queryOrderResult"));

        // Read after the purchases, so that the difference is the card's daily payment alone: 60
        // diamonds, with 29 of its days left after the first.
        int diamonds = client.Record.GetInt("diamond");
        await client.Do("task/takeReward", ("task_type", "1800"));
        Assert.Equal("s_error_input", await client.Try("task/takeReward", ("task_type", "1800")));
        Assert.Equal((diamonds + 60, 29), (client.Record.GetInt("diamond"), client.Record.GetInt("tasks.1800.avail_times")));

        // 300 points are the second rank.
        Assert.Equal(2, client.Record.GetInt("vip_level"));
        // The package of the reached rank is sold once, and that of rank 3 is refused as too
        // early, not as bad input.
        await client.Do("vip/buyVipPackage", ("vip_level", 2));
        Assert.Equal("s_bought", await client.Try("vip/buyVipPackage", ("vip_level", 2)));
        Assert.Equal("s_vip_package_is_for_later", await client.Try("vip/buyVipPackage", ("vip_level", 3)));
    }

    /// <summary>Some clients tell only what they want. Each of their wishes is sold once, whatever the page calls the order.</summary>
    [Fact]
    public async Task A_wish_without_a_name_belongs_to_the_next_order_of_its_product()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // The second round shows that the first order has used up its own wish and no more.
        foreach (var order in (string[])["c-9-1", "c-9-2"])
        {
            // The page is built by hand because the wish below names only the product. The order
            // name appears in the page's address alone.
            string page = Till.PageOf(_server.Url, client.Uid, $"{client.Uid}_{order}", "diamonds_60");
            await client.Do("pay/start_pay", ("sku", Trees.Of(("id", "diamonds_60"))));
            Assert.Contains("Thank you", await Till.Pay(page));
            // Paying the same page again must not pass as a new order, although its product is the
            // same.
            Assert.DoesNotContain("Thank you", await Till.Pay(page));
            // The reward carries the name from the page, which is how the nameless wish got one.
            Assert.Equal($"{client.Uid}_{order}", Assert.Single((await client.Do("pay/queryOrderResult")).GetSubJsonTreeList("rewards")).GetString("c_order_id"));
        }
    }

    /// <summary>The game's own platform takes orders without a page.</summary>
    [Fact]
    public async Task The_own_platform_sells_each_order_once_to_its_owner()
    {
        using ServerClient client = await ServerClient.InWorld(_server), other = await ServerClient.InWorld(_server, "Other");
        string order = $"{client.Uid}_c-3-1";
        await client.Do("pay/start_pay", ("sku", Trees.Of(("id", "diamonds_60"))), ("c_order_id", order));
        (string, object?)[] wish = [("userdata", Trees.Of(("c_order_id", order)).ToString()), ("price", 1)];
        // The stranger tries first, while the order is still unpaid. His refusal can then only
        // come from the order not being his.
        Assert.Equal("s_pay_refused", await other.Try("qarvoUserMgr/pay", wish));
        Assert.Equal("ok", await client.Try("qarvoUserMgr/pay", wish));
        Assert.Equal("s_pay_refused", await client.Try("qarvoUserMgr/pay", wish));
        Assert.Single((await client.Do("pay/queryOrderResult")).GetSubJsonTreeList("rewards"));
    }

    /// <summary>The till of a game that plays for itself is closed wherever somebody takes money.</summary>
    [Theory]
    [InlineData("channel_key")]
    [InlineData("google_public_key")]
    public async Task Nothing_is_free_where_a_payment_service_is_configured(string key)
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0, Configuration = Trees.Of((key, "a key")) });
        using ServerClient client = await ServerClient.InWorld(server);
        // Ordering still works with a key configured; it is the payment that is refused.
        string page = await client.Order(server.Url, "diamonds_60");
        // The second address is the same order at another page, which must be closed as well.
        foreach (string way in (string[])[page, page.Replace("till?info", "wap?welmoa")]) Assert.Contains("Nothing is sold here", await Till.Pay(way));
        Assert.Equal("s_pay_nothing_yet", await client.Try("pay/queryOrderResult"));
    }

    /// <summary>Nobody gets what he hasn't ordered in the game, whatever somebody writes into an address.</summary>
    [Fact]
    public async Task Only_orders_made_in_the_game_are_known()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        string page = await client.Order(_server.Url, "diamonds_60");
        // The payment is sent as if from a foreign site and is forbidden. The page still opens as
        // an order afterwards, so the attempt hasn't used it up.
        Assert.Equal(nameof(HttpStatusCode.Forbidden), await Till.Pay(page, "https://elsewhere.example"));
        Assert.Contains("Your order", await Till.Open(page));
        // Four order names with two players each: a well-formed name that was never ordered, a
        // foreign one, an empty one and a mere dot all get the same answer.
        foreach (string order in (string[])[$"{client.Uid}_c-9-9", "nobody_c-1-1", "", "."])
            foreach (string uid in (string[])[client.Uid, "nobody"])
                Assert.Contains("This order is unknown", await Till.Pay(Till.PageOf(_server.Url, uid, order, "diamonds_320")));
        foreach (string info in (string[])["", "%%%", "bm90IGpzb24="]) Assert.Contains("This order is unknown", await Till.Open($"{_server.Url}/pay/till?info={info}"));
        // An empty signature must be refused even though no key is configured.
        Assert.Equal("s_pay_refused", await Till.Open($"{_server.Url}/pay/callback?&orderId=1&price=x&callbackInfo=&sign="));
        Assert.Equal(0, client.Record.GetInt("recharge_diamond"));
    }
}
