namespace Dravo.Server.Features;

/// <summary>What lies in a shop for one player. It is drawn anew at the shop's hours, or whenever he pays for that.</summary>
internal static class ShopStock
{
    private const int Equipment = 2;

    public static string PathOf(string shop) => $"shop.{shop}";

    /// <summary>Lays out new goods if their hour has come; true when it had.</summary>
    public static bool Renew(PlayerWriter player, string shop)
    {
        ShopRow row = player.Tables.Need<ShopRow>(shop);
        (int period, string path) = (Renewal.Last(player.World.Clock, row.RefreshTime), $"{PlayerWriter.Hidden}.shop.{shop}");
        if (player.Int(path) == period && player.Has($"{PathOf(shop)}.items")) return false;
        player.Set(path, period);
        LayOut(player, shop);
        return true;
    }

    public static void LayOut(PlayerWriter player, string shop)
    {
        ShopRow row = player.Tables.Need<ShopRow>(shop);
        List<string> shelves = row.IgGroup;
        List<int> currencies = row.IgCurrency;
        List<JsonTree> goods = [];
        for (int i = 0; i + 2 < shelves.Count; i += 3)
            foreach ((string item, int count) in Take(player, shelves[i], int.Parse(shelves[i + 1]), goods))
                goods.Add(Price(player, row, item, count, currencies[i / 3], int.Parse(shelves[i + 2]), goods.Count));
        player.SetMissing($"{PathOf(shop)}.restock_times", 0);
        player.Set($"{PathOf(shop)}.items", goods);
    }

    public static int DiamondsToPoints(PlayerWriter player, ShopRow shop, int currency, double diamonds)
    {
        double price = currency switch
        {
            Shops.Diamonds => diamonds,
            1 => diamonds / player.Tables.InDiamonds("money", player.Int("level")),
            _ => diamonds * shop.Points,
        };
        return Math.Max(1, Neat(price));
    }

    /// <summary>Nobody likes to pay 1,837 coins.</summary>
    public static int Neat(double price)
    {
        double step = price < 100 ? 1 : Math.Pow(10, Math.Floor(Math.Log10(price)) - 1);
        return (int)Math.Min(int.MaxValue / 1000, Math.Ceiling(price / step - 1e-6) * step);
    }

    /// <summary>
    /// Different things from a shelf, none that lies there already, no equipment that the player can't wear or has outgrown, and no advice for
    /// somebody who has learnt everything.
    /// </summary>
    private static IEnumerable<(string Item, int Count)> Take(PlayerWriter player, string shelf, int number, List<JsonTree> taken)
    {
        List<string> triples = player.Tables.Need<ItemGroupRow>(shelf).Items;
        List<(string Item, int Count)> stock = [];
        for (int i = 0; i + 2 < triples.Count; i += 3) stock.Add((triples[i], int.Parse(triples[i + 1])));
        int best = stock.Where(good => IsEquipment(player, good.Item)).Select(good => LevelOf(player, good.Item))
            .Where(level => level <= player.Int("level")).DefaultIfEmpty(0).Max();
        stock.RemoveAll(good => taken.Exists(other => other.GetString("id") == good.Item) || (IsEquipment(player, good.Item) && LevelOf(player, good.Item) != best));
        if (player.Int("level") >= player.Tables.Misc.ActorMaxLevel) stock.RemoveAll(good => player.Tables.Row<ItemRow>(good.Item)?.SubType == Inventory.ExperienceCard);
        for (; number > 0 && stock.Count > 0; number--)
        {
            int chosen = player.World.Dice.Below(stock.Count);
            yield return stock[chosen];
            stock.RemoveAt(chosen);
        }
    }

    // Half of the goods of a cheap shelf are reduced by twice as much, so that there is something to find.
    private static JsonTree Price(PlayerWriter player, ShopRow shop, string item, int count, int currency, int percent, int place)
    {
        float discount = percent < 100 && player.World.Dice.Chance(0.5) ? (2 * percent - 100) / 100f : 1;
        if (IsEquipment(player, item)) discount *= Activities.FactorOf(player, ACTIVITY_TYPE.BUY_GEAR_DISCOUNT);
        double worth = count * player.Tables.InDiamonds(item, player.Int("level")) * discount;
        return Trees.Of(("id", item), ("count", count), ("currency", currency), ("total_price", DiamondsToPoints(player, shop, currency, worth)),
            ("discount", discount), ("sold", false), ("group", $"{place:00}"));
    }

    private static bool IsEquipment(PlayerWriter player, string item) => player.Tables.Row<ItemRow>(item)?.Type == Equipment;

    private static int LevelOf(PlayerWriter player, string item) => player.Tables.Row<ItemRow>(item)?.LimitLevel ?? 0;
}
