namespace Dravo.Rules;

/// <summary>Which shops serve whom.</summary>
public static class Shops
{
    public const int Diamonds = 2;

    public static bool IsOpen(ShopRow row, int level, int vipLevel) => level >= row.OpenLevel || vipLevel >= row.VipOpenLevel;

    /// <summary>The most batches of a good that are sold at once. Only diamonds buy more than one.</summary>
    public static int MostBatches(GameTables tables, int currency, int vipLevel) =>
        currency == Diamonds ? Math.Max(1, tables.Row<VipRow>(vipLevel)?.ShopBuyMaxNum ?? 1) : 1;

    /// <summary>What new goods cost after so many restocks today.</summary>
    public static int RestockPrice(JsonTree shop, int restocks)
    {
        List<int> prices = shop.GetIntList("refresh_cost");
        return prices.Count == 0 ? 0 : prices[Math.Min(prices.Count - 1, restocks)];
    }
}
