/*
 * Follows gift packages from the offer in a player's record to the payment page and back to his
 * items. Choose tells the server which package is wanted and orders it under a product that names
 * just the price, and Till then opens or pays the page. The tests check that a page keeps to its
 * own package, that limits hold across pages, refreshes and days, and that nothing can be ordered
 * that isn't on offer. The last one turns to the fund and the letters by which it pays.
 */
using Dravo.Server;
using Dravo.Tests.Payments;

namespace Dravo.Tests.Activities;

public sealed class GiftPackageTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 3, Testers = ["*"] })
{
    // The first package of that price, leaving out those sold once unless they are asked for. It
    // throws when none is on offer.
    private static JsonTree Offer(ServerClient client, int price, bool once = false) =>
        client.Record.GetSubJsonTree("gift_package.package")!.Values.OfType<JsonTree>().First(offer => offer.GetInt("price_type") == price && offer.GetBool("once") == once);

    // An item may lie in several entries, so their counts are added up. Somebody who has none of
    // it owns 0.
    private static int Owned(ServerClient client, string item) =>
        client.Record.GetSubJsonTree("items")!.Values.OfType<JsonTree>().Where(one => one.GetString("id") == item).Sum(static one => one.GetInt("count"));

    /// <summary>Presses the price of a package, and returns the payment page.</summary>
    private async Task<string> Choose(ServerClient client, int price, string id)
    {
        // Comes before the order, because the product names the price and not the package: hello
        // and the daily package are both gift_package_1.
        await client.Do("gift_package/wantToBuy", ("package_id", id));
        return await client.Order(_server.Url, $"gift_package_{price}", id);
    }

    private async Task Buy(ServerClient client, int price, string id) => Assert.Contains("Thank you", await Till.Pay(await Choose(client, price, id)));

    private string Localized(string package) => GameTexts.ReadEnglish(_server.World.Content.Folder).GetString(_server.World.Tables.Need<GiftPackageRow>(package).Name);

    [Fact]
    public async Task What_was_chosen_comes_even_when_other_packages_are_offered_by_then()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        JsonTree chosen = Offer(client, 3);
        // Item and count take turns in this list: items[0] is the first item and items[1] how many
        // of it there are. It is read now, since the refresh below puts another package in this
        // place.
        List<string> items = chosen.GetStringList("items");
        string id = chosen.GetString("id");
        string page = await Choose(client, 3, id);
        // Without a GD the refresh is refused; with the one added next it goes through.
        Assert.Equal("s_error_no_enough_items", await client.Try("gift_package/refresh"));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "GD"), ("count", 1));
        await client.Do("gift_package/refresh");
        Assert.NotEqual(id, Offer(client, 3).GetString("id"));
        // Read after the refresh and before the payment, so the difference is what the paid
        // package brought.
        int before = Owned(client, items[0]);
        Assert.Contains("Thank you", await Till.Pay(page));
        Assert.Equal(items, (await client.Do("pay/queryOrderResult")).GetSubJsonTreeList("rewards")[0].GetStringList("item_list"));
        Assert.Equal(before + int.Parse(items[1]), Owned(client, items[0]));
        // The package now on offer at this price isn't the one that was paid, so it must not be
        // marked as bought.
        Assert.False(Offer(client, 3).GetBool("buy"));
    }

    [Fact]
    public async Task Once_is_once_and_twice_a_day_is_twice()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        string daily = Offer(client, 1).GetString("id");
        // Both cost the same. Each page names its own package, and one that is sold once isn't sold on a second page.
        string hello = await Choose(client, 1, "hello"), again = await Choose(client, 1, "hello"), other = await Choose(client, 1, daily);
        Assert.Contains(Localized("hello"), await Till.Open(hello));
        Assert.Contains(Localized(daily), await Till.Open(other));
        Assert.Contains("Thank you", await Till.Pay(hello));
        // Both pages were made before either was paid, so the limit has to be checked again at the
        // payment and not just when a package is chosen.
        Assert.Contains("Sold out", await Till.Pay(again));
        Assert.Equal("s_error_input", await client.Try("gift_package/wantToBuy", ("package_id", "hello")));
        Assert.Contains("Thank you", await Till.Pay(other));
        // The second purchase of the day, after the page paid just above. The third request is
        // then refused.
        await Buy(client, 1, daily);
        Assert.Equal("s_error_input", await client.Try("gift_package/wantToBuy", ("package_id", daily)));
        // Nor does the bell bring it back to be bought again.
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "GD"), ("count", 30));
        // Refreshes until the same package comes up again. How many turns that takes depends on
        // the draw, which is why he was given a stock of GD. Its two purchases of today must still
        // count when it is back.
        do await client.Do("gift_package/refresh");
        while (Offer(client, 1).GetString("id") != daily);
        Assert.Equal("s_error_input", await client.Try("gift_package/wantToBuy", ("package_id", daily)));
        // On the next day the package sold once is gone from the offers, and what stands at the
        // lowest price can be wanted again.
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 1);
        await client.Do("mail/getMails");
        Assert.DoesNotContain(client.Record.GetSubJsonTree("gift_package.package")!.Values.OfType<JsonTree>(), static offer => offer.GetString("id") == "hello");
        await client.Do("gift_package/wantToBuy", ("package_id", Offer(client, 1).GetString("id")));
    }

    /// <summary>Of each price one is on sale. A changed client can name any other.</summary>
    [Fact]
    public async Task Only_what_is_offered_can_be_ordered()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        List<string> offered = client.Record.GetSubJsonTree("gift_package.package")!.Values.OfType<JsonTree>().Select(static offer => offer.GetString("id")).ToList();
        // Goes through the whole table and orders without choosing first. Each order names the
        // price that belongs to its package, so a refusal comes from the package not being on
        // offer and not from a wrong price.
        foreach (GiftPackageRow row in _server.World.Tables.Rows<GiftPackageRow>())
            Assert.Equal(offered.Contains(row.Id) ? "ok" : "s_error_input", await client.Try("pay/start_pay",
                ("sku", Trees.Of(("id", $"gift_package_{row.PriceType}"), ("gift_package_id", row.Id))), ("c_order_id", $"{client.Uid}_c-9-{row.Id}")));
    }

    /// <summary>The fund pays for thirty days, also for those on which nobody looked in.</summary>
    [Fact]
    public async Task The_fund_sends_what_it_owes()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 20));
        await client.Do("test/execCmd", ("name", "did"), ("id", "recharge"), ("of", "fund"), ("count", 300));
        int letters = client.Record.GetInt("mail_count");
        // Forty days on, ten more than the fund pays for, with no request in between. Everything
        // owed has to come at once.
        _server.Clock.StandsAt = _server.Clock.StartOf(_server.Clock.Day + 40);
        await client.Do("activity/getActivityShowList");
        List<JsonTree> mails = (await client.Do("mail/getMails")).GetSubJsonTreeList("mails");
        // 1,500 diamonds over thirty days come to 50 a day on average, and the ten days beyond add
        // nothing. Letters about anything else are left out of the sum.
        Assert.Equal(1500, mails.Where(static one => one.GetString("ps_0") == "s_act_fund").Sum(static one => one.GetInt("diamond")));
    }
}
