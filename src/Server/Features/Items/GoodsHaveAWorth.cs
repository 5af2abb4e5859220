namespace Dravo.Server.Features;

/// <summary>Whatever shops sell is priced by its worth, in a currency: one thing without would close the shop, or keep players out of the game.</summary>
[DataCheck]
internal sealed class GoodsHaveAWorth : IDataCheck
{
    public void Run(GameData data, Report report)
    {
        GameTables tables = data.Tables;
        foreach (ShopRow shop in tables.Rows<ShopRow>())
            if (shop.IgCurrency.Count * 3 < shop.IgGroup.Count) report.Error("shop", shop.Id, "ig_currency names no currency for its last shelf");
        IEnumerable<string> shelves = tables.Rows<ShopRow>().SelectMany(static shop => shop.IgGroup.Where(static (_, i) => i % 3 == 0)).Append(SpareShelf.Stock).Distinct();
        foreach (string shelf in shelves)
            Check("item_group", shelf, tables.Row<ItemGroupRow>(shelf)?.Items.Where(static (_, i) => i % 3 == 0) ?? []);
        foreach (VipRow rank in tables.Rows<VipRow>()) Check("vip", rank.Id, rank.PackageItemList.Where(static (_, i) => i % 2 == 0));

        void Check(string table, string row, IEnumerable<string> things)
        {
            foreach (string thing in things)
                if (tables.Row<WorthRow>(thing) is not { Diamonds.Count: > 0 }) report.Error(table, row, $"sells {thing}, which has no row in table worth to price it by");
        }
    }
}
