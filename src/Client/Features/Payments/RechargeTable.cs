namespace Dravo.Client;

/// <summary>The rows of "recharge" that are sold here. Their prices are all that may change, once somebody knows the price in the player's country.</summary>
public static class RechargeTable
{
    public static IEnumerable<JsonTree> Rows => (ConfigManager.GetConfig("recharge") ?? JsonTree.Empty).Values.OfType<JsonTree>()
        .Where(static row => row.GetString("recharge_shop_id") == UserPlatformMgr.instance.curRechargeShopID);

    /// <summary>A row by its id, or by the name under which a store sells it.</summary>
    public static JsonTree? Find(string id) => ConfigManager.tables.Row<RechargeRow>(id) ?? FindTag(id);

    public static JsonTree? FindTag(string tag) => tag.Length == 0 ? null : Rows.FirstOrDefault(row => row.GetString("tag") == tag);

    /// <summary>The name under which a store sells it.</summary>
    public static string StoreId(JsonTree row) => row.GetString("tag") is { Length: > 0 } tag ? tag : row.GetString("id");

    /// <summary>What the player reads as price.</summary>
    public static string PriceOf(JsonTree row) =>
        row.GetString("show_price") is { Length: > 0 } shown ? shown : $"{row.GetString("unit")} {row.GetString("price")}";

    public static void SetPrice(JsonTree row, params ReadOnlySpan<(string Name, object Value)> parts)
    {
        row.frozen = false;
        foreach ((string name, object value) in parts) row[name] = value;
        row.frozen = true;
    }

    /// <summary>Where no store names its price, it is written as in the player's country.</summary>
    public static void WritePrices()
    {
        foreach (JsonTree row in Rows)
            if (row.GetString("show_price").Length == 0)
                SetPrice(row, ("show_price", LocalPrice.Write(row.GetFloat("price"), row.GetString("unit"), World.Current.Device.Region)));
    }
}
