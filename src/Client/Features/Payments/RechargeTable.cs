namespace Dravo.Client;

/// <summary>The rows of "recharge" that are sold here. Their prices are all that may change, once somebody knows the price in the player's country.</summary>
public static class RechargeTable
{
    public static IEnumerable<RechargeRow> Rows => ConfigManager.tables.Rows<RechargeRow>()
        .Where(static row => row.RechargeShopId == UserPlatformMgr.instance.curRechargeShopID);

    /// <summary>A row by its id, or by the name under which a store sells it.</summary>
    public static RechargeRow? Find(string id) => ConfigManager.tables.Row<RechargeRow>(id) ?? FindTag(id);

    public static RechargeRow? FindTag(string tag) => tag.Length == 0 ? null : Rows.FirstOrDefault(row => row.Tag == tag);

    /// <summary>The name under which a store sells it.</summary>
    public static string StoreId(RechargeRow row) => row.Tag is { Length: > 0 } tag ? tag : row.Id;

    /// <summary>What the player reads as price.</summary>
    public static string PriceOf(RechargeRow row) =>
        row.ShowPrice is { Length: > 0 } shown ? shown : $"{row.Unit} {row.Price}";

    public static void SetPrice(RechargeRow row, params ReadOnlySpan<(string Name, object Value)> parts)
    {
        row.Tree.frozen = false;
        foreach ((string name, object value) in parts) row.Tree[name] = value;
        row.Tree.frozen = true;
    }

    /// <summary>Where no store names its price, it is written as in the player's country.</summary>
    public static void WritePrices()
    {
        foreach (RechargeRow row in Rows)
            if (row.ShowPrice.Length == 0)
                SetPrice(row, ("show_price", LocalPrice.Write(row.Price, row.Unit, World.Current.Device.Region)));
    }
}
