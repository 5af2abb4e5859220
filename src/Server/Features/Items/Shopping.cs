/*
 * Serves two kinds of stock in the player's record: goods of shops, which ShopStock lays out under
 * "shop.", and VIP packages under "vip_shop.package". Requests that show or sell something renew
 * the stock first, so they act on present goods and prices. Packages keep their full price and
 * their discount apart, which lets FollowRank change the discount alone when the rank rises.
 */
namespace Dravo.Server.Features;

/// <summary>The shops: goods, new goods for diamonds, and packages by VIP rank.</summary>
internal sealed class Shopping : Module
{
    private const int Packages = 6;
    private const string PackageShop = "vip_shop";

    /// <summary>Shows a mall; whatever has come into its hour is laid out anew.</summary>
    [Endpoint("shop/openShop")]
    private void Open(PlayerCall call)
    {
        List<string> shops = ShopsOf(call, call.Body.GetString("mall"));
        // Only a mall with a single shop is refused as closed. In a larger one closed shops are
        // laid out too, and Buy checks the chosen shop again.
        Refusal.When(shops.Count == 1 && !IsOpen(call, shops[0]), "s_shop_closed");
        foreach (string shop in shops) ShopStock.Renew(call.Player, shop);
        if (shops.Count > 1) RenewPackages(call.Player);
    }

    /// <summary>
    /// Sells whole batches. "result" is false, and nothing is paid, when the good is gone or costs something else by now: then the
    /// client has the present goods.
    /// </summary>
    [Endpoint("shop/buyItem")]
    private void Buy(PlayerCall call)
    {
        (string shop, string id, int count) = (call.Body.GetString("shop_id"), call.Body.GetString("item_id"), call.Body.GetInt("count"));
        // The mall's list is searched first, because IsOpen needs a row for the shop and the name
        // comes from the client.
        Refusal.Unless(ShopsOf(call, call.Body.GetString("mall")).Contains(shop) && IsOpen(call, shop), "s_error_input");
        call.Reply["result"] = false;
        bool isNew = ShopStock.Renew(call.Player, shop);
        // There are goods by now: Renew either found them or has just laid them out.
        List<JsonTree> goods = call.Player.Tree(ShopStock.PathOf(shop))!.GetSubJsonTreeList("items");
        GoodRecord? good = goods.Find(one => one.GetString("id") == id);
        if (isNew || good is null || (call.Body.Has("total_price") && call.Body.GetInt("total_price") != good.TotalPrice)) return;
        Refusal.When(good.Sold, "s_shop_sold_out");
        (int batch, int currency) = (good.Tree.GetInt("count", 1), good.CurrencyId);
        // The count is in pieces, the price for a batch. With batches of 5, a count of 15 pays
        // three times the price and 12 is refused; 0 and negative counts are refused as well.
        Refusal.Unless(count > 0 && count % batch == 0 && count / batch <= Shops.MostBatches(call.Tables, currency, call.Player.Int("vip_level")), "s_error_input");
        call.Player.Pay(call.Tables.Need<CurrencyRow>($"{currency}").Property, checked(count / batch * good.Tree.GetInt("total_price", 1)));
        call.Player.GiveItem(id, count);
        // Writes the whole list back with only the bought entry replaced by a copy that is marked
        // as sold.
        call.Player.Set($"{ShopStock.PathOf(shop)}.items", goods.ConvertAll(one => one == good.Tree ? Sold(one) : one));
        call.Player.Did("shop.buy", count / batch, shop);
        call.Reply["result"] = true;
    }

    [Endpoint("shop/restock")]
    private void Restock(PlayerCall call)
    {
        string shop = call.Body.GetString("shop_id");
        ShopRow? row = call.Tables.Row<ShopRow>(shop);
        // The row is tested first, as IsOpen needs one.
        Refusal.Unless(row is not null && IsOpen(call, shop), "s_error_input");
        // Their hour has come while the shop was open: nobody pays for what he gets anyway.
        if (ShopStock.Renew(call.Player, shop)) return;
        string path = $"{ShopStock.PathOf(shop)}.restock_times";
        // The price goes by the restocks already counted, so the counter is raised only after
        // paying. LayOut sets it only when it is missing, and so keeps the count.
        call.Player.Pay(call.Tables.Need<CurrencyRow>(row!.RefreshCurrency).Property, Shops.RestockPrice(row, call.Player.Int(path)));
        ShopStock.LayOut(call.Player, shop);
        call.Player.AddToday(path);
    }

    [Endpoint("vip_shop/buy")]
    private void BuyPackage(PlayerCall call)
    {
        RenewPackages(call.Player);
        string path = $"{PackageShop}.package.{call.Body.GetString("package_id")}";
        // The id becomes part of a path, and a dot would lead deeper into the record: "1.items"
        // would mean the items of package 1 and not a package.
        JsonTree? package = call.Body.GetString("package_id").Contains('.') ? null : call.Player.Tree(path);
        Refusal.Unless(package is not null && call.Player.Int("vip_level") >= package.GetInt("need_vip_level", 0), "s_error_input");
        Refusal.Unless(package!.GetInt("times", 0) < package.GetInt("max_times", 0), "s_buy_times_used_up");
        List<string> items = package.GetStringList("items");
        call.Player.Pay("diamond", Prices.Discounted(package.GetInt("need_diamond", 0), package.GetFloat("discount", 1)));
        call.Player.Add($"{path}.times", 1);
        call.Player.GiveItems(items);
        call.Player.Did("shop.buy", of: "vip");
    }

    /// <summary>A purchase may raise the rank while the shop is open.</summary>
    public override void Notice(PlayerWriter player, Deed deed)
    {
        if (deed.Name == Deeds.Recharged) FollowRank(player);
    }

    /// <summary>A client that looks in hears which of the shops he has seen have new goods.</summary>
    public override void LookIn(PlayerCall call, JsonTree news)
    {
        // Opening a shop writes its key here, so these are the shops the player has had goods
        // from. The table is asked first, because Renew needs a row. The filter itself lays out
        // the new goods.
        List<string> renewed = call.Player.Keys("shop").FindAll(shop => call.Tables.Row<ShopRow>(shop) is not null && ShopStock.Renew(call.Player, shop));
        // Whoever has no packages yet doesn't get them here; openShop or a purchase makes the
        // first ones.
        if (call.Player.Has($"{PackageShop}.package") && RenewPackages(call.Player)) renewed.Add(PackageShop);
        if (renewed.Count > 0) news["shop"] = Trees.Of(("refreshed_shop_list", renewed));
    }

    [TesterCommand("refresh_vip_shop")]
    private void RenewPackagesNow(PlayerCall call)
    {
        // Forgets the period for which packages were made, so the call below makes them anew and
        // sets their times back to 0.
        call.Player.Remove($"{PlayerWriter.Hidden}.{PackageShop}");
        RenewPackages(call.Player);
    }

    private static List<string> ShopsOf(PlayerCall call, string mall)
    {
        // An unknown mall and an empty one are refused alike, so callers can count on at least one
        // shop.
        List<string> shops = call.Tables.Row<MallRow>(mall)?.ShopList ?? [];
        Refusal.When(shops.Count == 0, "s_error_input");
        return shops;
    }

    private static bool IsOpen(PlayerCall call, string shop) =>
        Shops.IsOpen(call.Tables.Need<ShopRow>(shop), call.Player.Int("level"), call.Player.Int("vip_level"));

    private static JsonTree Sold(ItemRow good)
    {
        JsonTree sold = good.Tree.Clone();
        sold["sold"] = true;
        return sold;
    }

    /// <summary>The first ranks have a package each, sold at its worth less the discount of the player's own rank.</summary>
    /// <returns>Whether there are new ones.</returns>
    private static bool RenewPackages(PlayerWriter player)
    {
        (int period, string path) = (Renewal.Last(player.World.Clock, player.Tables.Misc.VipShopRefreshTime), $"{PlayerWriter.Hidden}.{PackageShop}");
        // Within the same period the packages and their times stay, and only the discount is
        // brought up to date.
        if (player.Int(path) == period && player.Has($"{PackageShop}.package"))
        {
            FollowRank(player);
            return false;
        }
        player.Set(path, period);
        // Leaves out the first row of the table and makes a package for each of the next six.
        foreach (VipRow row in player.Tables.Rows<VipRow>().Skip(1).Take(Packages))
        {
            (int rank, List<string> items) = (row.Level, row.PackageItemList);
            // Reckoned with the player's level at this moment and kept until the next renewal.
            // Neat then rounds it up, for example from 1,837 to 1,900.
            double worth = Bag.Pairs(items).Sum(item => item.Count * player.Tables.InDiamonds(item.Id, player.Int("level")));
            player.Set($"{PackageShop}.package.{rank}", Trees.Of(("id", $"{rank}"), ("name", $"s_vip_package_{rank}"), ("type", rank), ("need_vip_level", rank),
                ("need_diamond", ShopStock.Neat(worth)), ("discount", DiscountOf(player)), ("items", items), ("times", 0), ("max_times", 1)));
        }
        return true;
    }

    /// <summary>Whoever has risen since pays what his new rank pays.</summary>
    private static void FollowRank(PlayerWriter player)
    {
        float discount = DiscountOf(player);
        foreach (string rank in player.Keys($"{PackageShop}.package"))
            if (player.Float($"{PackageShop}.package.{rank}.discount") != discount) player.Set($"{PackageShop}.package.{rank}.discount", discount);
    }

    /// <summary>
    /// Takes the first row whose range ends at the player's rank or above, so the rows must stand
    /// in rising order. With "0-3" and "4-6", rank 5 passes the first and gets the second. A single
    /// number works as its own end, an unreadable end is passed over, and without a match the
    /// discount is 1.
    /// </summary>
    private static float DiscountOf(PlayerWriter player)
    {
        foreach (VipShopDiscountRow row in player.Tables.Rows<VipShopDiscountRow>())
        {
            string[] range = row.VipLevelRange.Split('-', StringSplitOptions.TrimEntries);
            if (int.TryParse(range[^1], out int last) && player.Int("vip_level") <= last) return row.Discount;
        }
        return 1;
    }
}
