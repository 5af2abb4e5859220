/*
 * Tests the goblin's shop, the vip packages and the res_exchange shelf through requests to a
 * server whose clock the tests move. Goods are read from the client's record, which follows the
 * answers, so a list taken earlier stands for what an old dialog still shows. Money and diamonds
 * are noted before a step and compared after it, which also catches refused requests that take
 * something.
 */
using Dravo.Server;

namespace Dravo.Tests.Items;

public sealed class ShopTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 5, Testers = ["*"] })
{
    // Reads the record at the moment of the call; after a restock or a new day it has to be called
    // again to see the new goods.
    private static List<JsonTree> GoodsOf(ServerClient client, string shop = "goblin") => client.Record.GetSubJsonTreeList($"shop.{shop}.items");

    // The count goes in pieces, not batches: a good of five pieces is bought with count 5, and
    // total_price is the price of all five together.
    private static (string, object?)[] Purchase(JsonTree good, int batches = 1) =>
        [("mall", "goblin"), ("shop_id", "goblin"), ("item_id", good.GetString("id")), ("count", batches * good.GetInt("count")), ("total_price", good.GetInt("total_price"))];

    [Fact]
    public async Task A_good_is_paid_once_and_gone_until_the_next_ones_come()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "G"), ("count", 1_000_000));
        await client.Do("shop/openShop", ("mall", "goblin"));
        List<JsonTree> goods = GoodsOf(client);
        Assert.Equal((12, 12), (goods.Count, goods.DistinctBy(static good => good.GetString("id")).Count()));
        // Currency 1 is paid from "money", the field compared below.
        JsonTree cheap = goods.First(static good => good.GetInt("currency") == 1);
        var money = client.Record.GetInt("money");
        // The usual count is taken out before the odd one is added, so the body carries a single
        // count. Nothing, less than nothing, two batches and the largest int must all be refused.
        foreach (var count in (object[])[0, -3, 2 * cheap.GetInt("count"), int.MaxValue])
            Assert.NotEqual("ok", await client.Try("shop/buyItem", [.. Purchase(cheap).Where(static part => part.Item1 != "count"), ("count", count)]));
        Assert.True((await client.Do("shop/buyItem", Purchase(cheap))).GetBool("result"));
        // One price has gone since the start, which also proves that the four refused attempts
        // took nothing.
        Assert.Equal(money - cheap.GetInt("total_price"), client.Record.GetInt("money"));
        Assert.Equal("s_shop_sold_out", await client.Try("shop/buyItem", Purchase(cheap)));

        _server.Clock.Shift = TimeSpan.FromDays(1);
        // Only these two shops must be among the refreshed ones; others may be named as well.
        Assert.Superset(new HashSet<string> { "goblin", "vip_shop" }, (await client.Do("sync/slowSync")).GetStringList("sync.shop.refreshed_shop_list").ToHashSet());
        Assert.DoesNotContain(GoodsOf(client), static good => good.GetBool("sold"));
    }

    /// <summary>The dialog shows an offer of yesterday: nothing is paid, and the new goods are there.</summary>
    [Fact]
    public async Task An_offer_that_is_over_sells_nothing()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "G"), ("count", 1_000_000));
        await client.Do("shop/openShop", ("mall", "goblin"));
        // Kept from before the day changes, as the open dialog would keep it.
        JsonTree old = GoodsOf(client)[0];
        var money = client.Record.GetInt("money");
        _server.Clock.Shift = TimeSpan.FromDays(1);
        // The request itself makes the server notice the new day, so the old offer gets a false
        // result and the record receives twelve new goods.
        Assert.False((await client.Do("shop/buyItem", Purchase(old))).GetBool("result"));
        Assert.Equal(money, client.Record.GetInt("money"));
        Assert.Equal(12, GoodsOf(client).Count);
    }

    [Fact]
    public async Task New_goods_become_dearer_and_packages_need_their_rank()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 10_000));
        await client.Do("shop/openShop", ("mall", "goblin"));
        var diamonds = client.Record.GetInt("diamond");
        // The price of a restock climbs from 20 to 80 and stays there for the sixth, 300 in all.
        foreach (var price in (int[])[20, 20, 40, 60, 80, 80])
        {
            await client.Do("shop/restock", ("shop_id", "goblin"));
            // The expected balance is lowered inside the assertion, so each round starts from the
            // sum the last one left.
            Assert.Equal(diamonds -= price, client.Record.GetInt("diamond"));
        }
        // A client hears of new goods minutes after their hour. Who asks for them in between gets them for nothing.
        _server.Clock.Shift = TimeSpan.FromDays(1);
        // No request has been sent since the clock moved, so the record still holds yesterday's
        // goods.
        List<string> old = GoodsOf(client).ConvertAll(static good => good.GetString("id"));
        await client.Do("shop/restock", ("shop_id", "goblin"));
        // The same request cost 80 a moment ago; now that new goods are due it costs nothing.
        Assert.Equal(diamonds, client.Record.GetInt("diamond"));
        Assert.NotEqual(old, GoodsOf(client).ConvertAll(static good => good.GetString("id")));
        // The rank is set in a transaction on the server, not by a request of this client, so
        // slowSync has to fetch it before the packages are read.
        await _server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", call => call.Player.Set("vip_level", 1));
        await client.Do("sync/slowSync");
        JsonTree package = client.Record.GetSubJsonTree("vip_shop.package.1")!;
        await client.Do("vip_shop/buy", ("package_id", "1"));
        // The expected price is worked out by Prices.Discounted from the package as the client
        // sees it. The balance still counts from the six paid restocks.
        Assert.Equal(diamonds - Prices.Discounted(package.GetInt("need_diamond"), package.GetFloat("discount")), client.Record.GetInt("diamond"));
        Assert.Equal("s_buy_times_used_up", await client.Try("vip_shop/buy", ("package_id", "1")));
        // Package 2 is refused at rank 1 and sold at rank 4 further down.
        Assert.Equal("s_error_input", await client.Try("vip_shop/buy", ("package_id", "2")));
        await _server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", call => call.Player.Set("vip_level", 4));
        // Read anew, because package 1 has been paid for since the last reading.
        diamonds = client.Record.GetInt("diamond");
        await client.Do("vip_shop/buy", ("package_id", "2"));
        package = client.Record.GetSubJsonTree("vip_shop.package.2")!;
        // The discount shown to the client has to be the one in row 2 of the table.
        Assert.Equal(_server.World.Tables.Row<VipShopDiscountRow>("2")!.Discount, package.GetFloat("discount"));
        Assert.Equal(diamonds - Prices.Discounted(package.GetInt("need_diamond"), package.GetFloat("discount")), client.Record.GetInt("diamond"));
    }

    [Fact]
    public async Task Whoever_has_learnt_everything_is_offered_no_advice()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "5019"), ("count", 10_000));
        // Set before the first restock, so that no goods chosen for a lower level get into the
        // set.
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 100));
        HashSet<string> seen = [];
        // Goods are drawn by chance, so one look would prove little: forty restocks are gathered.
        for (var time = 0; time < 40; time++)
        {
            await client.Do("shop/restock", ("shop_id", "goblin"));
            seen.UnionWith(GoodsOf(client).Select(static good => good.GetString("id")));
        }
        // Guards the next check: an empty or wrongly read set would contain no advice either.
        Assert.Contains("ticket_luck", seen);
        Assert.DoesNotContain(seen, static good => good.StartsWith("advice_"));
    }

    [Fact]
    public async Task A_locked_offer_of_the_spare_shelf_stays()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // The shelf opens with the level; a player without it gets "s_feature_no_open".
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 30));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "G"), ("count", 1_000_000));
        // Offer 2 is locked and offer 1 bought, so that one refresh can show both outcomes.
        var kept = client.Record.GetString("res_exchange.package.2.id");
        await client.Do("res_exchange/lockPackage", ("id", kept));
        await client.Do("res_exchange/exchange", ("id", client.Record.GetString("res_exchange.package.1.id")));
        // The id is read again from the record, and the offer stays in its place after the sale,
        // marked as bought.
        Assert.Equal("s_shop_sold_out", await client.Try("res_exchange/exchange", ("id", client.Record.GetString("res_exchange.package.1.id"))));
        // Seven hours are enough for new offers to be due.
        _server.Clock.Shift = TimeSpan.FromHours(7);
        await client.Do("sync/slowSync");
        Assert.Equal(kept, client.Record.GetString("res_exchange.package.2.id"));
        // Offer 1 is no longer marked as bought, so the shelf really was refilled and offer 2
        // stayed because of its lock.
        Assert.False(client.Record.GetBool("res_exchange.package.1.buy"));
    }
}
